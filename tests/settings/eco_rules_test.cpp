// Rules of eco printing, whose values come from the printer's description or from the device.
#include "tests/settings/rules_fixture.h"

namespace {

// Rows given to Expect describe settings, a machine and what must be left after the rules have
// run; they cover when eco printing counts as none, when the device's values are imposed, and what
// outranks them. The tests after the table call Validate or WriteBlock themselves, for cases that
// need an earlier state, a mode or a single block. The status that the device reports steers most
// of it: with 1 its values are imposed, with 0 or 2 they are not. This profile, which says what
// counts as saving, is the common ground of nearly all cases.
constexpr LPCWSTR kEcoOptions =
    u"<feature name='EcoOptions'><default name='LayoutOptions' value='1'/>"
    u"<default name='ColorMode' value='1'/><default name='TonerSave' value='1'/>"
    u"<default name='SkipBlankPages' value='1'/><item name='Nup' value='TRUE'/></feature>";

TEST_F(ConstraintRules, EcoPrinting) {
    // The rows address single fields of the layout by their offset, so one can change while its
    // neighbours are watched.
    const ConstraintField pages{kFeatureLayoutOptions,
                                offsetof(LayoutOptionsData, PagesPerSideIndex)};
    // With this field at 15 and a booklet folded in sets, a device that says only LayoutOptions=3
    // must leave the 15, the fold and the page order alone. Filling the whole layout from the
    // device would reset them.
    const ConstraintField sheetsPerSet{kFeatureLayoutOptions,
                                       offsetof(LayoutOptionsData, SheetsPerSet)};
    const ConstraintField bookletOrder{kFeatureLayoutOptions,
                                       offsetof(LayoutOptionsData, BookletPageOrder)};
    // Nothing here saves, so the type falls to none when the device reports status 0. When the
    // device reports no status at all, the type stays as the user chose it.
    const Settings costly = {{pages, 0}, {kFeatureTonerSave, 1}};
    // Toner 2 is the only saving value here, and it is enough to keep the type.
    const Settings savingToner = {{pages, 0}, {kFeatureTonerSave, 2}};
    // Against the costly settings this gives toner 2, several pages a side and page index 2. Its
    // ColorMode=1 is not among the features expected to be reported.
    const Texts device = {u"device/eco@status=1", u"device/eco@TonerSave=2",
                          u"device/eco@ColorMode=1", u"device/eco@PagesPerSideIndex=2",
                          u"device/eco@LayoutOptions=1"};
    // The status that the settings remember from the device. It tells imposed values from the
    // user's own: with 1 remembered and 2 reported now, toner 2 goes back to 0 and the 2 is
    // remembered, whereas a toner of 1 in a row that sets no status stays.
    const ConstraintField status{kFeatureEcoPrinting, offsetof(EcoPrintingData, DeviceStatus)};
    // Asks for duplex and for skipping blank pages but names no layout. A document printed on both
    // sides along the short edge keeps that edge, since it saves already, and only the skipping is
    // added.
    const Texts twoSided = {u"device/eco@status=1", u"device/eco@Duplex=1",
                            u"device/eco@ColorMode=1", u"device/eco@SkipBlankPages=1"};
    // The common profile does not count duplex as saving, so the rows about two-sided printing add
    // it with this text.
    const LPCWSTR withDuplex =
        u"<feature name='EcoOptions' merge='true'><default name='Duplex' value='1'/></feature>";
    // Paper 27 rules out duplex, and this outranks the device: duplex ends up off, even if it was
    // on before, while the skipping of blank pages from the same device is still taken over.
    const LPCWSTR envelope = u"<forbid name='Duplex' by='PaperSize' when='27'/>";
    // With this feature gone from the profile, the rows that start with eco printing on expect it
    // among the reported features, together with the reason for turning it off.
    const LPCWSTR noPage = u"<remove name='EcoPrinting'/>";
    // Works on a copy, so each row starts from the same costly or saving list.
    const auto with = [](Settings settings, WORD type) {
        settings.push_back({kFeatureEcoPrinting, type});
        return settings;
    };
    // A row holds its name, the settings before, the machine, a number, the values after, the
    // reported features and the reasons. The machine's lists are profile, facts, a third one and
    // the locked features; those left off at the end are empty. A locked type becomes the
    // printer's default even if the device's status is 0, but toner then keeps the user's value.
    Expect({
        {u"a type that saves nothing is none",
         with(costly, kEcoPrinting),
         {{kEcoOptions}, {u"device/eco@status=0"}},
         0,
         {{kFeatureEcoPrinting, kEcoNone}},
         {},
         {}},
        {u"but stays while a silent device leaves all to the user",
         with(costly, kEcoPrinting),
         {{kEcoOptions}},
         0,
         {{kFeatureEcoPrinting, kEcoPrinting}},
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
         {{kEcoOptions, noPage}, device},
         0,
         {{kFeatureTonerSave, 2}, {kFeatureLayoutOptions, kLayoutNup}, {pages, 2}},
         {kFeatureLayoutOptions, kFeatureTonerSave, kFeatureEcoPrinting},
         {kReasonEcoTurnOff}},
        {u"what saves already may differ from the device",
         with(savingToner, kEcoPrinting),
         {{kEcoOptions, noPage},
          {u"device/eco@status=1", u"device/eco@TonerSave=1", u"device/eco@ColorMode=1",
           u"device/eco@PagesPerSideIndex=2"}},
         0,
         {{kFeatureTonerSave, 2}, {kFeatureLayoutOptions, kLayoutNup}},
         {kFeatureLayoutOptions, kFeatureEcoPrinting},
         {kReasonEcoTurnOff}},
        {u"the printer's default is what the device says now",
         {{kFeatureEcoPrinting, kEcoPrinterDefault}, {status, 1}, {kFeatureTonerSave, 1}},
         {{kEcoOptions}, device},
         0,
         {{kFeatureEcoPrinting, kEcoPrinterDefault}, {kFeatureTonerSave, 2}},
         {},
         {}},
        {u"of a layout the device tells only the kind and the pages per side",
         {{status, 1},
          {kFeatureLayoutOptions, kLayoutBooklet},
          {field::kFoldMethod, kFoldInSets},
          {sheetsPerSet, 15},
          {bookletOrder, kOrderDownThenLeft}},
         {{kEcoOptions}, {u"device/eco@status=1", u"device/eco@LayoutOptions=3"}},
         0,
         {{kFeatureLayoutOptions, kLayoutBooklet},
          {field::kFoldMethod, kFoldInSets},
          {sheetsPerSet, 15},
          {bookletOrder, kOrderDownThenLeft}},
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
        {u"nor does one whose default is to print as usual",
         {{kFeatureEcoPrinting, kEcoPrinterDefault}, {kFeatureTonerSave, 1}},
         {{kEcoOptions},
          {u"device/eco@status=2", u"device/eco@TonerSave=2"},
          {},
          {kFeatureEcoPrinting}},
         0,
         {{kFeatureTonerSave, 1}, {kFeatureColorMode, 1}},
         {},
         {}},
        {u"the lock holds for the type all the same",
         with(savingToner, kEcoPrinting),
         {{kEcoOptions}, {u"device/eco@status=0"}, {}, {kFeatureEcoPrinting}},
         0,
         {{kFeatureEcoPrinting, kEcoPrinterDefault}, {kFeatureTonerSave, 2}},
         {},
         {}},
        {u"what the device imposed goes when it stops",
         {{status, 1}, {kFeatureTonerSave, 2}},
         {{kEcoOptions},
          {u"device/eco@status=2", u"device/eco@TonerSave=2"},
          {},
          {kFeatureEcoPrinting}},
         0,
         {{status, 2}, {kFeatureTonerSave, 0}},
         {},
         {}},
        {u"an envelope stays one-sided",
         {{status, 1}, {kFeaturePaperSize, 27}},
         {{kEcoOptions, withDuplex, envelope}, twoSided},
         0,
         {{kFeatureDuplex, kDuplexOff}, {kFeatureSkipBlankPages, 1}},
         {},
         {}},
        {u"also where the device decides, and it was two-sided before",
         {{status, 1}, {kFeaturePaperSize, 27}, {kFeatureDuplex, kDuplexLongEdge}},
         {{kEcoOptions, withDuplex, envelope}, twoSided, {}, {kFeatureEcoPrinting}},
         0,
         {{kFeatureDuplex, kDuplexOff}, {kFeatureSkipBlankPages, 1}},
         {kFeatureDuplex, kFeaturePaperSize},
         {}},
        {u"duplex and skipping are imposed",
         {{kFeatureEcoPrinting, kEcoPrinting}, {kFeatureLayoutOptions, kLayoutNup}},
         {{kEcoOptions, withDuplex, noPage}, twoSided},
         0,
         {{kFeatureDuplex, kDuplexLongEdge}, {kFeatureSkipBlankPages, 1}},
         {kFeatureDuplex, kFeatureSkipBlankPages, kFeatureEcoPrinting},
         {kReasonEcoTurnOff}},
        {u"duplex and layout that save already are kept",
         {{kFeatureDuplex, kDuplexShortEdge}, {kFeatureLayoutOptions, kLayoutNup}, {pages, 4}},
         {{kEcoOptions, withDuplex, noPage}, twoSided},
         0,
         {{kFeatureDuplex, kDuplexShortEdge}, {pages, 4}, {kFeatureSkipBlankPages, 1}},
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

// The user leaves the layouts that save: he gets back the one that he had, not the device's.
TEST_F(ConstraintRules, EcoPrintingReturnsToTheLayoutBefore) {
    // The device prescribes index 2, so that its value can be told from the 4 of the layout
    // before.
    Change({{kEcoOptions, u"<remove name='EcoPrinting'/>"},
            {u"device/eco@status=1", u"device/eco@PagesPerSideIndex=2"}});
    const ConstraintField pages{kFeatureLayoutOptions,
                                offsetof(LayoutOptionsData, PagesPerSideIndex)};
    const CDevModeHolder defaults = Make();
    // The state that the user comes from: several pages a side, with an index unlike the device's.
    const CDevModeHolder before = Make({{kFeatureLayoutOptions, kLayoutNup}, {pages, 4}});
    // The state after the user's choice: a poster, with eco printing still on.
    const CDevModeHolder settings =
        Make({{kFeatureEcoPrinting, kEcoPrinting}, {kFeatureLayoutOptions, kLayoutPoster}});
    // Both pointers are bare and have to be set before Validate; defaults is declared earlier than
    // the settings and so outlives them.
    settings->SetDefaultDevMode(defaults.Get());
    settings->SetScratchDevMode(defaults.Get());
    // The last two arguments name the feature that the user has just changed and the state before
    // it. Without that state there would be no earlier layout to return to.
    settings->Validate(nullptr, nullptr, nullptr, nullptr, nullptr, kFeatureLayoutOptions,
                       before.Get());
    EXPECT_TRUE(settings->IsNupLayout());
    // A 2 here would mean that the device's layout was taken instead of the user's own.
    EXPECT_EQ(ReadField(settings.Get(), pages), 4);
}

// A user without rights may look at a document, and leaves it as it is.
TEST_F(ConstraintRules, LookingChangesNothing) {
    // Toner 2 from a device with status 1 gives the rules something to impose, so an unchanged
    // document is the work of the mode.
    Change({{kEcoOptions}, {u"device/eco@status=1", u"device/eco@TonerSave=2"}});
    const CDevModeHolder defaults = Make();
    const CDevModeHolder settings = Make({{kFeatureEcoPrinting, kEcoNone}});
    settings->SetDefaultDevMode(defaults.Get());
    settings->SetScratchDevMode(defaults.Get());
    // Has to come before Validate, which reads the mode to decide whether it may change anything.
    settings->SetMode(1);
    // No feature and no earlier state are passed, as nothing was chosen by the user; false means
    // that the settings were left alone.
    EXPECT_FALSE(settings->Validate(nullptr, nullptr, nullptr, nullptr, nullptr, 0, nullptr));
}

// Its block holds no posters, so writing it leaves what the layout says of them.
TEST_F(ConstraintRules, EcoPrintingKeepsPosters) {
    const ConstraintField sheets{kFeatureLayoutOptions, offsetof(LayoutOptionsData, PosterIndex)};
    const ConstraintField overlap{kFeatureLayoutOptions,
                                  offsetof(LayoutOptionsData, PosterOverlap)};
    Change({{kEcoOptions}});
    // Both numbers are set beforehand, because a field that was zero from the start could not show
    // that it had been overwritten.
    const CDevModeHolder settings = Make({{sheets, 3}, {overlap, 70}});
    // Starts as zeros and gets only the kind and the pages per side, so a plain copy over the
    // layout would carry zeros into other fields.
    EcoPrintingData eco{};
    eco.Layout.Type = kLayoutNup;
    eco.Layout.PagesPerSideIndex = 2;
    // Writing one feature reaches another here: the kind of layout in this block is read back
    // below from the layout feature.
    WriteBlock(settings.Get(), kFeatureEcoPrinting, eco);
    EXPECT_EQ(ReadField(settings.Get(), kFeatureLayoutOptions), kLayoutNup);
    // Index 3 and overlap 70 must outlast the write even though the layout is no longer a poster;
    // they are there again if the user goes back to one.
    EXPECT_EQ(ReadField(settings.Get(), sheets), 3);
    EXPECT_EQ(ReadField(settings.Get(), overlap), 70);
}

}  // namespace
