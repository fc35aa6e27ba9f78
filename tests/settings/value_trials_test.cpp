// What happens to a value before it is chosen, and what follows it after.
#include "tests/settings/settings_fixture.h"

namespace {

// Both cases are tables whose rows change the printer first and then make settings for it, since
// settings are made for the configuration loaded at that time. The first table asks what would
// become of a value and checks that asking leaves the settings untouched. The second names a
// feature as changed and checks which other settings follow, which features are reported and
// whether anything was written. A list that already holds an entry is passed in both, to show that
// old entries don't survive.
class ValueTrials : public SettingsTest {};

TEST_F(ValueTrials, TellWhetherAValueWouldLast) {
    constexpr LPCWSTR eco =
        u"<feature name='EcoOptions'><default name='ColorMode' value='1'/>"
        u"<default name='Duplex' value='1'/><default name='TonerSave' value='1'/>"
        u"<default name='Quality' value='1'/><default name='SkipBlankPages' value='1'/>"
        u"<default name='LayoutOptions' value='1'/><item name='Nup' value='TRUE'/></feature>";
    // A rule works against its own name, not against the setting it depends on. Duplex 1 is
    // refused once PaperType is 3. PaperType 3 may be chosen while Duplex is 1, and then changes
    // the others.
    const PrinterChanges thick = {
        {u"<forbid name='Duplex' values='1 2' by='PaperType' when='3'/>",
         u"<forbid name='PaperSource' values='2' by='PaperSize' when='11'/>",
         u"<forbid name='CoverOption' values='2' by='CoverPage' when='1'/>"}};
    // The same eco defaults, with a status for the device. For ColorMode 1 this turns kValueFree
    // into kValueChangesOthers.
    const PrinterChanges answering = {{eco}, {u"device/eco@status=0"}};
    // Passed by its address in the value column, so it has to live as long as the table. Its 2 and
    // 11 meet the rule that forbids PaperSource 2 with PaperSize 11, hence the refusal.
    const AdvancedTrayOptionEntry tray{2, 11, 0, 0};
    const struct {
        DWORD id;
        // Wide enough for a pointer, which one row needs.
        LONGLONG value;
        Settings settings;
        PrinterChanges printer;
        DWORD result;
    } cases[] = {
        {kFeatureDuplex, 1, {}, thick, kValueFree},
        {kFeatureDuplex, 1, {{kFeaturePaperType, 3}}, thick, kValueRefused},
        {kFeaturePaperType, 3, {{kFeatureDuplex, 1}}, thick, kValueChangesOthers},
        {kFeatureCoverOption, 2, {}, thick, kValueRefused},  // covers are switched on for the trial
        {kFeatureCoverOption, 3, {}, thick, kValueFree},
        {199, reinterpret_cast<LONGLONG>(&tray), {}, thick, kValueRefused},
        {kFeatureCopies, 3, {}, thick, kValueFree},  // nobody asks for it
        {kFeatureSpecialPages, 1, {}, thick, kValueFree},
        {kFeatureSpecialPages, 0, {{kFeatureLayoutOptions, 3}}, thick, kValueRefused},
        // Eco printing uses gray and several pages a side.
        {kFeatureColorMode, 0, {{kFeatureEcoPrinting, 1}}, {{eco}}, kValueRuledByEco},
        {kFeatureColorMode, 1, {{kFeatureEcoPrinting, 1}}, answering, kValueChangesOthers},
        {kFeatureColorMode, 1, {{kFeatureEcoPrinting, 1}}, {{eco}}, kValueFree},
        {kFeatureLayoutOptions, 1, {{kFeatureEcoPrinting, 1}}, {{eco}}, kValueRuledByEco},
        {kFeatureDuplex, 2, {{kFeatureEcoPrinting, 1}}, {{eco}}, kValueRuledByEco},
        {kFeatureTonerSave, 2, {{kFeatureEcoPrinting, 1}}, {{eco}}, kValueRuledByEco},
        {kFeatureQuality, 2, {{kFeatureEcoPrinting, 1}}, {{eco}}, kValueRuledByEco},
        {kFeatureQuality, 1, {{kFeatureEcoPrinting, 1}}, answering, kValueChangesOthers},
        {kFeatureSkipBlankPages, 1, {{kFeatureEcoPrinting, 1}}, {{eco}}, kValueRuledByEco},
        {kFeatureColorMode, 0, {}, {{eco}}, kValueFree},  // the copies just follow
    };
    for (std::size_t i = 0; i < std::size(cases); ++i) {
        const auto& test = cases[i];
        SCOPED_TRACE(testing::Message() << "case " << i << ", feature " << test.id);
        // Loads the row's printer before any settings are made, and takes back the changes of the
        // row before.
        Change(test.printer);
        const CDevModeHolder defaults = Make();
        const CDevModeHolder settings = Make(test.settings);
        // The defaults serve as fallback and as scratch at once, so a trial that wrote to its
        // scratch settings for good would spoil its own fallback.
        settings->SetDefaultDevMode(defaults.Get());
        settings->SetScratchDevMode(defaults.Get());
        const DWORD before = settings->ComputeChecksum();
        FeatureReasonList reasons;
        // Left over on purpose: the trial has to empty the list before it adds its own reasons.
        reasons.Add(kReasonSetHDD);
        EXPECT_EQ(settings->TryFeatureValue(test.id, test.value, &reasons), test.result);
        EXPECT_FALSE(reasons.Contains(kReasonSetHDD));
        // The trial may switch things on for itself, as it does with the covers, but has to leave
        // the settings as they were.
        EXPECT_EQ(settings->ComputeChecksum(), before);
    }
}

TEST_F(ValueTrials, SettingsFollowAChangedOne) {
    // Both fields are needed for the tray's paper to count. With PaperSource 2 alone, PaperType
    // stays 0. With kTrayPaper set as well, the page is fitted to the paper held in the tray.
    const Settings tray = {{kFeaturePaperSource, 2}, {field::kTrayPaper, 1}};
    const Texts firstTray = {u"PaperSource TRAY1=1"};
    // Each rule has a row where it works and mostly one where it must not. PaperSize 27 brings
    // PaperType 8, but a locked PaperType stays 0 and isn't reported. Source 1 turns the page to
    // landscape, unless a rule forbids that source for the paper size.
    const struct {
        DWORD changed;
        Settings settings;
        PrinterChanges printer;
        // Checked field by field, so a row names only what matters to it. Features missing here
        // can still be caught by the reported list.
        Settings expected;
        // The exact contents of the list, in this order. An empty one means that nothing follows.
        std::vector<DWORD> reported;
    } cases[] = {
        {kFeaturePaperSource,
         {{kFeaturePaperSource, 1}},
         {{}, {}, firstTray},
         {{kFeatureOrientation, kLandscape}},
         {kFeatureOrientation}},
        {kFeaturePaperSource,
         {{kFeaturePaperSource, 1}},
         {{u"<forbid name='PaperSource' values='1' by='PaperSize' when='9'/>"}, {}, firstTray},
         {{kFeatureOrientation, kPortrait}},
         {}},
        {kFeaturePaperSource,
         {{kFeaturePaperSource, 0}},
         {},
         {{kFeatureOrientation, kPortrait}},
         {}},
        {kFeaturePaperSource,
         tray,
         {},
         {{kFeatureScaling, kScalingFitToPage}, {field::kFittedSize, 11}, {kFeaturePaperType, 3}},
         {kFeatureScaling, kFeaturePaperType}},
        {kFeaturePaperSource, {{kFeaturePaperSource, 2}}, {}, {{kFeaturePaperType, 0}}, {}},
        {kFeaturePaperSize,
         {{kFeaturePaperSize, 27}},
         {},
         {{kFeaturePaperType, 8}},
         {kFeaturePaperType}},
        {kFeaturePaperSize,
         {{kFeaturePaperSize, 27}},
         {{}, {}, {}, {kFeaturePaperType}},
         {{kFeaturePaperType, 0}},
         {}},
        {kFeaturePaperSize, {{kFeaturePaperSize, 11}}, {}, {{kFeaturePaperType, 0}}, {}},
        {kFeatureStapler,
         {{field::kStaplePosition, 2}},
         {},
         {{field::kPunchPosition, 2}},
         {kFeatureHolePunching}},
        {kFeatureStapler,
         {{field::kStaplePosition, 2}},
         {{}, {}, {}, {kFeatureHolePunching}},
         {{field::kPunchPosition, 0}},
         {}},
        {kFeatureHolePunching,
         {{field::kPunchPosition, 2}},
         {},
         {{field::kStaplePosition, 2}},
         {kFeatureStapler}},
        {kFeatureScaling,
         tray,
         {},
         {{field::kFittedSize, 11}},
         {kFeatureScaling, kFeaturePaperType}},
        {kFeaturePrintMode,
         {{kFeaturePrintMode, kJobStorePrint}},
         {{}, {u"device@support=2", u"device/response=<response kind='10' value='4'/>"}},
         {{field::kUserBox, 1}},
         {kFeaturePrintMode}},
        {kFeaturePreviewDevice, {{kFeatureOutputBin, 2}}, {}, {}, {kFeatureOutputBin}},
        {kFeatureCopies, {}, {}, {}, {}},
    };
    // In every row tray 2 holds size 11 and type 3. These are the numbers that come back as
    // kFittedSize and PaperType in the rows that use the tray's paper.
    const AdvancedTrayOptionEntry held{2, 11, 3, 0};
    for (std::size_t i = 0; i < std::size(cases); ++i) {
        const auto& test = cases[i];
        SCOPED_TRACE(testing::Message() << "case " << i << ", feature " << test.changed);
        Change(test.printer);
        const CDevModeHolder before = Make();
        const CDevModeHolder settings = Make(test.settings);
        settings->SetFeatureData(kFeatureAdvancedTrayOptions, &held, sizeof(held));
        FeatureIdList reported;
        // No row expects Copies, so this entry shows whether the list was emptied first.
        reported.Add(kFeatureCopies);
        const bool written = settings->ValidateExtra(&reported, test.changed, before.Get());
        // The result tells whether settings were written, not whether something was reported. For
        // kFeaturePreviewDevice the two differ: OutputBin is listed, since it is 2 here and not in
        // the settings from before, yet the result is false.
        EXPECT_EQ(written, !test.reported.empty() && test.changed != kFeaturePreviewDevice);
        EXPECT_EQ(ListOf(reported), test.reported);
        for (const Setting& setting : test.expected)
            EXPECT_EQ(ReadField(settings.Get(), setting.field), setting.value)
                << "feature " << setting.field.feature;
    }
}

}  // namespace
