// Which values a list offers.
#include "tests/settings/settings_fixture.h"

namespace {

using Values = std::vector<LONGLONG>;

// Needs nothing beyond SettingsTest; the name only groups the test.
class OfferedValues : public SettingsTest {};

TEST_F(OfferedValues, LeaveOutWhatIsExcludedNow) {
    // The rule names value 3 alone, so the rest of the list stays in its order: 0, 5, 8.
    const LPCWSTR german = u"<forbid name='PaperType' values='3' by='Lang' when='en'/>";
    const LPCWSTR tray = u"<forbid name='PaperSource' values='2' by='OptionalTray2' when='0'/>";
    // Unlike the tray rule above, this one takes its value away while the option is 1.
    const LPCWSTR feeder =
        u"<forbid name='PaperSource' values='4' by='OptionalMPManual' when='1'/>";
    const LPCWSTR bin = u"<forbid name='OutputBin' values='1 2' by='Finisher' when='0'/>";
    const LPCWSTR punch =
        u"<forbid name='HolePunching' values='3' by='OptionalHolePunch' when='0'/>";
    const LPCWSTR second = u"<forbid name='OptionalTray2' by='OptionalTray' when='0'/>";
    // With this flag the excluded values come back: paper sources grow from 7 and 1 to 7, 1, 2 and
    // 4, and hole punching regains 3. A source hidden by name stays out even then.
    const Texts allOptions = {u"flags@capability=1"};
    const Texts refusal = {u"device@support=2", u"device/response=<response kind='9' value='2'/>"};
    const struct {
        DWORD id;
        PrinterChanges printer;
        Values values;
    } cases[] = {
        {kFeaturePaperType, {{german}}, {0, 5, 8}},
        {176, {{german}}, {0, 5, 8}},  // covers
        {kFeaturePaperSource, {{tray, feeder}}, {7, 1}},
        {kFeaturePaperSource, {{tray, feeder}, allOptions}, {7, 1, 2, 4}},
        {kFeaturePaperSource, {{}, allOptions, {u"PaperSource.Tray1 HIDDEN=true"}}, {7, 2, 4}},
        {kFeatureAdvancedTrayOptions, {{}, allOptions}, {1, 2, 4}},
        {kFeatureOutputBin, {{bin}}, {0, 3}},
        {kFeatureHolePunching, {{punch}}, {0, 1, 2}},
        {kFeatureHolePunching, {{punch}, allOptions}, {0, 1, 2, 3}},
        {kFeatureOptionalTray2, {{second}}, {}},
        {kFeaturePrintMode,
         {{u"<forbid name='PrintMode' values='6' by='OptionalHDD' when='0'/>"}, refusal},
         {0, 2, 4, 8, 10}},
        {kFeatureCoverOption,
         {{u"<feature name='CoverOption' merge='true'>"
           u"<item name='None' value='0'/></feature>"}},
         {1, 2, 3, 4}},
        {kFeatureTransparencySeparatorSource, {{feeder}}, {7, 1, 2}},
        {kFeatureDuplexManual, {}, {}},
    };
    // The index in the trace tells apart rows that ask for the same feature.
    for (std::size_t i = 0; i < std::size(cases); ++i) {
        const auto& test = cases[i];
        SCOPED_TRACE(testing::Message() << "case " << i << ", feature " << test.id);
        Change(test.printer);
        ValueList values;
        // A value that no row expects. It must be gone afterwards, so the call has to replace the
        // contents of the list, even when it offers nothing.
        values.Add(99);
        // The return value is the number of values offered, zero included.
        EXPECT_EQ(Make()->GetVisibleOptions(test.id, &values), test.values.size());
        EXPECT_EQ(Values(values.begin(), values.end()), test.values);
    }
}

}  // namespace
