// Rules of eco printing, whose values come from the printer's description or from the device.
#include "tests/settings/rules_fixture.h"

namespace {

// Most cases are rows given to Expect: a name, the settings before, the machine, and then the
// values, features and reasons expected after the rules have run. Two further tests work on
// settings directly, one through Validate and one through WriteBlock. This profile is what nearly
// all of them share; it says which values count as saving, and the device's facts then decide
// whether such values are imposed on the settings.
constexpr LPCWSTR kEcoOptions =
    u"<feature name='EcoOptions'><default name='LayoutOptions' value='1'/>"
    u"<default name='ColorMode' value='1'/><default name='TonerSave' value='1'/>"
    u"<default name='SkipBlankPages' value='1'/><item name='Nup' value='TRUE'/></feature>";

TEST_F(ConstraintRules, EcoPrinting) {
    // An offset into the block lets a row set or check one field without giving the whole layout.
    const SettingField pages{kFeatureLayoutOptions, offsetof(LayoutOptionsData, PagesPerSideIndex)};
    // The two differ in the toner alone, so where a type survives with one and falls to none with
    // the other, the toner has decided it.
    const Settings costly = {{pages, 0}, {kFeatureTonerSave, 1}};
    const Settings savingToner = {{pages, 0}, {kFeatureTonerSave, 2}};
    // Imposed on the costly settings, these turn toner 1 into 2, page index 0 into 2 and the
    // layout into several pages a side. Toner that is 2 already stays 2 even when a device says 1,
    // because only values that do not save are replaced.
    const Texts device = {u"device/eco@status=1", u"device/eco@TonerSave=2",
                          u"device/eco@ColorMode=1", u"device/eco@PagesPerSideIndex=2",
                          u"device/eco@LayoutOptions=1"};
    // The settings come in by value, so appending the type leaves the shared lists as they were
    // for the next row.
    const auto with = [](Settings settings, WORD type) {
        settings.push_back({kFeatureEcoPrinting, type});
        return settings;
    };
    // The machine is given as profile, facts, a third list and the locked features. With eco
    // printing locked, the user's own type gives way to the printer's default and the device's
    // toner 2 replaces 1; when the status is 0, toner 1 stays.
    Expect({
        {u"a type that saves nothing is none",
         with(costly, kEcoPrinting),
         {{kEcoOptions}},
         0,
         {{kFeatureEcoPrinting, kEcoNone}},
         {},
         {}},
        {u"one saving value is enough",
         with(savingToner, kEcoPrinting),
         {{kEcoOptions}},
         0,
         {{kFeatureEcoPrinting, kEcoPrinting}},
         {},
         {}},
        // A driver without a page for eco printing takes what the device prescribes.
        {u"the device's values are imposed",
         with(costly, kEcoPrinting),
         {{kEcoOptions, u"<remove name='EcoPrinting'/>"}, device},
         0,
         {{kFeatureTonerSave, 2}, {kFeatureLayoutOptions, kLayoutNup}, {pages, 2}},
         {kFeatureLayoutOptions, kFeatureTonerSave, kFeatureEcoPrinting},
         {kReasonEcoTurnOff}},
        {u"what saves already may differ from the device",
         with(savingToner, kEcoPrinting),
         {{kEcoOptions, u"<remove name='EcoPrinting'/>"},
          {u"device/eco@status=1", u"device/eco@TonerSave=1", u"device/eco@ColorMode=1",
           u"device/eco@PagesPerSideIndex=2"}},
         0,
         {{kFeatureTonerSave, 2}, {kFeatureLayoutOptions, kLayoutNup}},
         {kFeatureLayoutOptions, kFeatureEcoPrinting},
         {kReasonEcoTurnOff}},
        {u"the printer's default is what the device says now",
         {{kFeatureEcoPrinting, kEcoPrinterDefault},
          {{kFeatureEcoPrinting, offsetof(EcoPrintingData, DeviceStatus)}, 1},
          {kFeatureTonerSave, 1}},
         {{kEcoOptions}, device},
         0,
         {{kFeatureEcoPrinting, kEcoPrinterDefault}, {kFeatureTonerSave, 2}},
         {},
         {}},
        {u"what the administrator locks is the device's",
         {{kFeatureEcoPrinting, kEcoPrinting}, {kFeatureTonerSave, 1}},
         {{kEcoOptions}, device, {}, {kFeatureEcoPrinting}},
         0,
         {{kFeatureEcoPrinting, kEcoPrinterDefault}, {kFeatureTonerSave, 2}},
         {},
         {}},
        {u"a device whose eco printing is off imposes nothing",
         {{kFeatureEcoPrinting, kEcoPrinterDefault}, {kFeatureTonerSave, 1}},
         {{kEcoOptions},
          {u"device/eco@status=0", u"device/eco@TonerSave=2"},
          {},
          {kFeatureEcoPrinting}},
         0,
         {{kFeatureTonerSave, 1}, {kFeatureColorMode, 1}},
         {},
         {}},
        {u"a preview without a framework",
         {{kFeatureEcoPrintingPreview, 1}},
         {{}, {u"environment@netSupported=0"}},
         0,
         {{kFeatureEcoPrintingPreview, 0}},
         {kFeatureEcoPrintingPreview},
         {}},
    });
}

// A user without rights may look at a document, and leaves it as it is.
TEST_F(ConstraintRules, LookingChangesNothing) {
    // The device would ask for toner 2, so there is something that the rules could change if the
    // mode did not hold them back.
    Change({{kEcoOptions}, {u"device/eco@status=1", u"device/eco@TonerSave=2"}});
    // Declared before the settings, which get its bare pointer, and so released after them.
    const CDevModeHolder defaults = Make();
    const CDevModeHolder settings = Make({{kFeatureEcoPrinting, kEcoNone}});
    settings->SetDefaultDevMode(defaults.Get());
    settings->SetScratchDevMode(defaults.Get());
    // The mode has to be set before Validate, whose false answer means that nothing was changed.
    settings->SetMode(1);
    EXPECT_FALSE(settings->Validate(nullptr, nullptr, nullptr, nullptr, nullptr, 0, nullptr));
}

// Its block holds no posters, so writing it leaves what the layout says of them.
TEST_F(ConstraintRules, EcoPrintingKeepsPosters) {
    const SettingField sheets{kFeatureLayoutOptions, offsetof(LayoutOptionsData, PosterIndex)};
    const SettingField overlap{kFeatureLayoutOptions, offsetof(LayoutOptionsData, PosterOverlap)};
    Change({{kEcoOptions}});
    // Values that the block below does not carry, set first so that a loss of either would show.
    const CDevModeHolder settings = Make({{sheets, 3}, {overlap, 70}});
    EcoPrintingData eco{};
    eco.Layout.Type = kLayoutNup;
    eco.Layout.PagesPerSideIndex = 2;
    // The block of eco printing brings a layout of its own, and writing it also changes the layout
    // feature. It has to be merged field by field: copying it whole would lose the 3 and the 70.
    WriteBlock(settings.Get(), kFeatureEcoPrinting, eco);
    EXPECT_EQ(ReadField(settings.Get(), kFeatureLayoutOptions), kLayoutNup);
    EXPECT_EQ(ReadField(settings.Get(), sheets), 3);
    EXPECT_EQ(ReadField(settings.Get(), overlap), 70);
}

}  // namespace
