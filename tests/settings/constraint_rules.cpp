// Settings that exclude each other: which one gives way, which one is named as the cause, and what
// the user is told of his last change.
#include "tests/settings/settings_fixture.h"

namespace {

// Tables of settings that can't stand together, each with the result that Validate has to reach.
// Expect sets up the printer of a case, builds the defaults, the fallback values and the given
// settings, validates, and compares the fields, the marked features and the reasons. It then
// validates again, since settled settings must not change any more. Tests that need a whole block,
// such as the entries of trays, or a conflict without a solution take the same steps by hand.
struct RuleCase {
    LPCWSTR name;
    // Only what differs from the plain settings that Make builds.
    Settings given;
    // Up to four lists in braces: rules in XML, values of the printer's environment, attributes of
    // features, and the features that are locked.
    PrinterChanges printer;
    DWORD changed;  // by the user
    // Only the fields named here are compared. A change to another field shows up at most through
    // the two lists below.
    Settings expected;
    // Compared whole and in order, so an extra feature fails the case as much as a missing one.
    // Where one setting yields to another, the one that gave way usually comes first and its cause
    // second.
    std::vector<DWORD> marked;
    std::vector<DWORD> reasons;
};

class ConstraintRules : public SettingsTest {
protected:
    // What settings fall back to differs from the defaults in these.
    Settings fallback;

    // Reads fallback anew for every case, so a test has to fill it before it calls this. The
    // printer is set up before any settings are made, because the rules under test belong to it.
    void Expect(const std::vector<RuleCase>& cases) {
        for (const RuleCase& test : cases) {
            SCOPED_TRACE(ToUtf8(test.name));
            Change(test.printer);
            // What the printer fixes is its default too.
            Settings fixed;
            // Copies a given value into the defaults if its feature is locked. With the
            // orientation locked, {rotation 90, paper 11} makes defaults with rotation 90, while
            // the paper isn't copied. Without this, a locked setting would already differ from
            // what the printer prescribes.
            for (const Setting& setting : test.given)
                for (const CapabilityType id : test.printer.locked)
                    if (setting.field.feature == id) fixed.push_back(setting);
            const CDevModeHolder defaults = Make(fixed);
            const CDevModeHolder scratch = Make(fallback);
            const CDevModeHolder settings = Make(test.given);
            const CDevModeHolder counters = Make();
            // Both have to be attached before Validate, which takes from them what a setting
            // returns to.
            settings->SetDefaultDevMode(defaults.Get());
            settings->SetScratchDevMode(scratch.Get());
            FeatureIdList changed, reset, marked;
            FeatureReasonList reasons;
            // The lists of changed and reset features are handed over but not compared; the tables
            // speak of the marked ones and the reasons. The feature that the user changed decides
            // in many cases whether he is given a reason.
            settings->Validate(&changed, &reset, &marked, &reasons, counters.Get(), test.changed,
                               nullptr);
            for (const Setting& setting : test.expected)
                EXPECT_EQ(ReadField(settings.Get(), setting.field), setting.value)
                    << "feature " << setting.field.feature << " at " << setting.field.offset;
            EXPECT_EQ(ListOf(marked), test.marked);
            EXPECT_EQ(ListOf(reasons), test.reasons);

            // The second pass gets the settings that the first one left. False means that it found
            // nothing more to change, so the rules don't push a value back and forth. It also
            // shows that every list may be null.
            EXPECT_FALSE(settings->Validate(nullptr, nullptr, nullptr, nullptr, nullptr,
                                            test.changed, nullptr));
            EXPECT_TRUE(settings->NeedValidate(false));
        }
    }
};

TEST_F(ConstraintRules, PaperAndOrientation) {
    // A rule forbids the listed values of one feature while another has one of the values after
    // "when": here rotation 90 on paper 11. Several values are separated by blanks, as in the next
    // rule.
    const LPCWSTR rotation = u"<forbid name='Orientation' values='90' by='PaperSize' when='11'/>";
    const LPCWSTR type = u"<forbid name='PaperType' values='3' by='PaperSize' when='11 27'/>";
    // The first two cases are the same conflict with and without a lock. Normally the rotation
    // falls to 0 and the paper stays 11; with the orientation locked the rotation stays 90 and the
    // paper falls to 9. When pages are fitted to another paper, that paper counts for the type:
    // fitted size 11 rules out type 3 although the paper size was never set. On envelope 27 the
    // type becomes 8 and not the usual 0.
    Expect({
        {u"a rotation that the paper can't have",
         {{field::kRotation, 90}, {kFeaturePaperSize, 11}},
         {{rotation}},
         0,
         {{field::kRotation, 0}, {kFeaturePaperSize, 11}},
         {kFeatureOrientation, kFeaturePaperSize},
         {}},
        {u"a locked rotation makes the paper give way",
         {{field::kRotation, 90}, {kFeaturePaperSize, 11}},
         {{rotation}, {}, {}, {kFeatureOrientation}},
         0,
         {{field::kRotation, 90}, {kFeaturePaperSize, 9}},
         {kFeaturePaperSize, kFeatureOrientation},
         {}},
        {u"only landscape pages stand upside down",
         {{field::kRotation, 180}},
         {{}, {}, {u"Orientation LSROTATE=true"}},
         0,
         {{field::kRotation, 0}},
         {kFeatureOrientation},
         {}},
        {u"a type for the paper that the page is fitted to",
         {{kFeaturePaperType, 3}, {kFeatureScaling, kScalingFitToPage}, {field::kFittedSize, 11}},
         {{type}},
         0,
         {{kFeaturePaperType, 0}},
         {kFeaturePaperType, kFeatureScaling},
         {}},
        {u"a fixed type makes that paper give way",
         {{kFeaturePaperType, 3}, {kFeatureScaling, kScalingFitToPage}, {field::kFittedSize, 11}},
         {{type}, {}, {}, {kFeaturePaperType}},
         0,
         {{kFeaturePaperType, 3}, {field::kFittedSize, 9}},
         {kFeatureScaling, kFeaturePaperType},
         {}},
        {u"an envelope gets its own type",
         {{kFeaturePaperType, 3}, {kFeaturePaperSize, 27}},
         {{type}},
         0,
         {{kFeaturePaperType, 8}},
         {kFeaturePaperType, kFeaturePaperSize},
         {}},
    });
}

// Such settings go back to the printer's default, unless every option shows with its lock.
TEST_F(ConstraintRules, SettingsThatThePrinterFixes) {
    const Texts lock = {u"Finisher LOCK=true"};
    // Both cases lock the finisher at a value it doesn't have. The first one returns to 0 and is
    // marked; with the capability flag set, the 2 stays and nothing is marked.
    Expect({
        {u"a finisher that isn't there",
         {{kFeatureFinisher, 2}},
         {{}, {}, lock},
         0,
         {{kFeatureFinisher, 0}},
         {kFeatureFinisher},
         {}},
        {u"all options show",
         {{kFeatureFinisher, 2}},
         {{}, {u"flags@capability=1"}, lock},
         0,
         {{kFeatureFinisher, 2}},
         {},
         {}},
    });
}

// The printer has no second tray, and takes all paper from it: no pass can mend that.
TEST_F(ConstraintRules, PassesEndWhenNothingHelps) {
    // Both sides of the rule are locked, so neither may give way to the other.
    Change({{u"<forbid name='PaperSource' values='2' by='OptionalTray2' when='0'/>"},
            {},
            {},
            {kFeaturePaperSource, kFeatureOptionalTray}});
    // The default for the paper source is the forbidden value itself, so returning to it changes
    // nothing.
    const CDevModeHolder defaults = Make({{kFeaturePaperSource, 2}});
    // The tray is there in the fallback values but not in the settings, so the two disagree about
    // the very thing the rule asks for.
    const CDevModeHolder scratch = Make({{{kFeatureOptionalTray, 2}, 1}});
    const CDevModeHolder settings = Make({{kFeaturePaperSource, 2}});
    settings->SetDefaultDevMode(defaults.Get());
    settings->SetScratchDevMode(scratch.Get());
    // The conflict lasts through every pass, so Validate has to stop by itself. It returns true,
    // and NeedValidate below still asks for another check.
    EXPECT_TRUE(settings->Validate(nullptr, nullptr, nullptr, nullptr, nullptr, 0, nullptr));
    EXPECT_EQ(settings->GetPrivateData(), 1003u);
    EXPECT_TRUE(settings->NeedValidate(false));
}

TEST_F(ConstraintRules, PaperSources) {
    const LPCWSTR byType = u"<forbid name='PaperSource' values='2' by='PaperType' when='3'/>";
    const LPCWSTR byFeeder =
        u"<forbid name='PaperSource' values='4' by='OptionalMPManual' when='1'/>";
    const LPCWSTR byTray = u"<forbid name='PaperSource' values='2' by='OptionalTray2' when='0'/>";
    // Tray 2 for the first page only, with type 3 in that page's own field. The job's general
    // paper type is left alone, so the rule can be met only through this page.
    const Settings firstPage = {{kFeatureFirstPage, 2}, {field::PageType(kFeatureFirstPage), 3}};
    // A tray that can't be used gives way to source 7, which leaves the choice of tray open.
    // Separators can't have that: for them both 7 and the missing tray 2 become tray 1. The
    // missing feeder is given a reason even though the user changed nothing, while the other cases
    // stay silent.
    Expect({
        {u"a tray that can't feed the type",
         {{kFeaturePaperSource, 2}, {kFeaturePaperType, 3}},
         {{byType}},
         0,
         {{kFeaturePaperSource, 7}, {kFeaturePaperType, 3}},
         {kFeaturePaperSource, kFeaturePaperType},
         {}},
        {u"a missing feeder is told",
         {{kFeaturePaperSource, 4}},
         {{byFeeder}},
         0,
         {{kFeaturePaperSource, 7}},
         {kFeaturePaperSource},
         {kReasonSetMPManualFeeder}},
        {u"the first page has a type of its own",
         firstPage,
         {{byType}},
         0,
         {{kFeatureFirstPage, 0}},
         {kFeatureFirstPage},
         {}},
        {u"separators can't come from any tray",
         {{kFeatureTransparencySeparator, 1}, {field::kSeparatorSource, 7}},
         {},
         0,
         {{field::kSeparatorSource, 1}},
         {kFeatureTransparencySeparator},
         {}},
        {u"separators need a tray that is there",
         {{kFeatureTransparencySeparator, 1}, {field::kSeparatorSource, 2}},
         {{byTray}},
         0,
         {{field::kSeparatorSource, 1}},
         {kFeatureTransparencySeparator, kFeatureOptionalTray},
         {}},
    });
    // The star forbids every source for type 3, so the fallback value 1 can't be fed either. The
    // first page must then end at 0, like the other pages, and not at 1. The fixture is new for
    // each test, so this value doesn't reach the others.
    fallback = {{kFeatureFirstPage, 1}};
    Expect({
        {u"a first page that no tray can feed is like the others",
         firstPage,
         {{u"<forbid name='PaperSource' values='*' by='PaperType' when='3'/>"}},
         0,
         {{kFeatureFirstPage, 0}},
         {kFeatureFirstPage},
         {}},
    });
}

TEST_F(ConstraintRules, DuplexAndLayout) {
    // Both ways of printing on two sides are forbidden, which leaves 0.
    const LPCWSTR thick = u"<forbid name='Duplex' values='1 2' by='PaperType' when='3'/>";
    // This rule lists no values. In the case below it makes 1 fall to 0 while the border is set.
    const LPCWSTR border = u"<forbid name='SkipBlankPages' by='NupBorder' when='1'/>";
    // Two pages on a sheet in an order that runs upwards. On a portrait sheet they lie side by
    // side, so the order is corrected without marking anything or giving a reason.
    const Settings twoPages = {{kFeatureLayoutOptions, kLayoutNup},
                               {{kFeatureLayoutOptions, 2}, 1},
                               {{kFeatureLayoutOptions, 6}, kOrderUp}};
    // What gives way depends on which setting the other can't do without. A booklet that can't be
    // duplexed is dropped for single pages, whereas a preformatted one keeps its layout and sets
    // duplex to the short edge. A layout that fits its pages by itself resets the scaling from 80
    // to 100. Margins that differ on the back become the same when there is no back, and the user,
    // who has just changed the margin, is told to switch duplex on.
    Expect({
        {u"duplex on thick paper",
         {{kFeatureDuplex, 1}, {kFeaturePaperType, 3}},
         {{thick}},
         kFeatureDuplex,
         {{kFeatureDuplex, 0}, {kFeaturePaperType, 3}},
         {kFeatureDuplex, kFeaturePaperType},
         {kReasonChangePaperType}},
        {u"a booklet needs both sides",
         {{kFeatureLayoutOptions, kLayoutBooklet}, {kFeaturePaperType, 3}},
         {{u"<forbid name='Duplex' by='PaperType' when='3'/>"}},
         kFeatureLayoutOptions,
         {{kFeatureLayoutOptions, kLayoutSinglePage}},
         {kFeatureLayoutOptions, kFeaturePaperType},
         {}},
        {u"a document that is a booklet already needs the short edge",
         {{kFeatureLayoutOptions, kLayoutPreformattedBooklet}},
         {},
         0,
         {{kFeatureDuplex, kDuplexShortEdge}},
         {kFeatureDuplex, kFeatureLayoutOptions},
         {}},
        {u"two pages on a portrait sheet have no up and down",
         twoPages,
         {},
         0,
         {{{kFeatureLayoutOptions, 6}, kOrderLeftThenDown}},
         {},
         {}},
        {u"blank pages with a border aren't skipped",
         {{kFeatureSkipBlankPages, 1}, {field::kLayoutBorder, 1}},
         {{border}},
         0,
         {{kFeatureSkipBlankPages, 0}, {field::kLayoutBorder, 1}},
         {kFeatureSkipBlankPages, kFeatureLayoutOptions},
         {}},
        {u"a large paper is fitted to an ordinary one",
         {{kFeaturePaperSize, 66}},
         {},
         0,
         {{kFeatureScaling, kScalingFitToPage}},
         {kFeatureScaling, kFeaturePaperSize},
         {}},
        {u"a layout that fits its pages by itself needs no scaling",
         {{kFeatureLayoutOptions, kLayoutNup}, {field::kScalingPercentage, 80}},
         {{}, {}, {u"LayoutOptions FITPAGE=true"}},
         0,
         {{field::kScalingPercentage, 100}, {kFeatureLayoutOptions, kLayoutNup}},
         {kFeatureScaling},
         {kReasonSwitchOffNup}},
        {u"pages fitted to another paper by the printer",
         {{kFeatureScaling, kScalingFitToPage}, {field::kFittedSize, 11}},
         {{}, {}, {u"Scaling PSFITPAGE=true"}},
         0,
         {{kFeatureOutputOption, 1}},
         {kFeatureOutputOption, kFeatureScaling},
         {}},
        {u"different margins on the back need a back",
         {{kFeatureManualMargin, 1}, {field::kBindingSame, 0}},
         {},
         kFeatureManualMargin,
         {{field::kBindingSame, 1}},
         {kFeatureManualMargin, kFeatureDuplex},
         {kReasonSwitchOnDuplex}},
    });
}

TEST_F(ConstraintRules, Finishing) {
    const LPCWSTR finisher = u"<forbid name='Stapler' values='1 2' by='Finisher' when='0'/>";
    // Two rules for the same paper size, one for each direction in which it can be fed. Staples
    // are given up only if both apply.
    const LPCWSTR feeds[] = {u"<forbid name='Stapler' values='1' by='PaperSizeSEF' when='9'/>",
                             u"<forbid name='Stapler' values='1' by='PaperSizeLEF' when='9'/>"};
    const LPCWSTR cover = u"<forbid name='Offset' values='1' by='PaperType' when='5'/>";
    const LPCWSTR sorting = u"<forbid name='SortOptions' values='1' by='Finisher' when='0'/>";
    const LPCWSTR bin = u"<forbid name='OutputBin' values='1' by='Finisher' when='0'/>";
    // A percentage counts as scaling too: the last case below sets 80 percent, and this rule for
    // scaling 1 applies.
    const LPCWSTR binScaling = u"<forbid name='OutputBin' values='1' by='Scaling' when='1'/>";
    // The rule for the offset speaks of the paper type, but 5 is only the type of the cover. A
    // cover therefore has to be checked like the pages themselves.
    const Settings offsetCover = {
        {kFeatureOffset, 1}, {kFeatureCoverPage, 1}, {field::kCoverType, 5}};
    // With both feed rules the staples fall to 0. With one they stay at 1, because the paper could
    // still be fed the other way. That case is marked and explained if the staples are what the
    // user changed, and passes in silence if it was the number of copies. The cover shows the
    // effect of a lock again: the offset yields to the cover's type, unless it is fixed, in which
    // case the type returns to 0.
    Expect({
        {u"staples without a finisher",
         {{kFeatureStapler, 1}},
         {{finisher}},
         0,
         {{kFeatureStapler, 0}},
         {kFeatureStapler, kFeatureFinisher},
         {}},
        {u"staples on paper that fits in neither direction",
         {{kFeatureStapler, 1}},
         {{feeds[0], feeds[1]}},
         0,
         {{kFeatureStapler, 0}},
         {kFeatureStapler, kFeaturePaperSize},
         {}},
        {u"staples that could stand elsewhere stay, and the user is told",
         {{kFeatureStapler, 1}},
         {{feeds[1]}},
         kFeatureStapler,
         {{kFeatureStapler, 1}},
         {kFeatureStapler},
         {kReasonNotSupportedPaperSizeOrOrientation}},
        {u"he isn't told when he changed something else",
         {{kFeatureStapler, 1}},
         {{feeds[1]}},
         kFeatureCopies,
         {{kFeatureStapler, 1}},
         {},
         {}},
        {u"a cover of its own type",
         offsetCover,
         {{cover}},
         0,
         {{kFeatureOffset, 0}, {field::kCoverType, 5}},
         {kFeatureOffset, kFeatureCoverPage},
         {}},
        {u"a fixed offset makes the cover give way",
         offsetCover,
         {{cover}, {}, {}, {kFeatureOffset}},
         0,
         {{kFeatureOffset, 1}, {field::kCoverType, 0}},
         {kFeatureCoverPage, kFeatureOffset},
         {}},
        {u"sorting without a finisher",
         {{kFeatureSortOptions, 1}},
         {{sorting}},
         kFeatureSortOptions,
         {{kFeatureSortOptions, 0}},
         {kFeatureSortOptions, kFeatureFinisher},
         {kReasonSetMPFinisher}},
        {u"a bin without a finisher",
         {{kFeatureOutputBin, 1}},
         {{bin}},
         0,
         {{kFeatureOutputBin, 0}},
         {kFeatureOutputBin, kFeatureFinisher},
         {}},
        {u"a fixed bin that takes no scaled pages",
         {{kFeatureOutputBin, 1}, {field::kScalingPercentage, 80}},
         {{binScaling}, {}, {}, {kFeatureOutputBin}},
         0,
         {{kFeatureOutputBin, 1}, {field::kScalingPercentage, 100}},
         {kFeatureScaling, kFeatureOutputBin},
         {}},
    });
}

TEST_F(ConstraintRules, Copies) {
    // Total, colour and gray copies, in this order, used both for what is given and for what is
    // expected.
    const auto copies = [](WORD total, WORD color, WORD gray) {
        return Settings{
            {kFeatureCopies, total}, {kFeatureColorCopies, color}, {kFeatureGrayCopies, gray}};
    };
    // The total should equal colour plus gray, up to 99. Changing the total hands all 5 to colour,
    // the kind in use. Changing colour to 4 beside 3 gray raises the total to 7. With 60 and 60
    // the sum would be 120, so gray is cut to 99 - 60 = 39; with 120 colour copies, colour stops
    // at 99 and gray gets 0. A gray job moves its 2 colour copies over and prints all 5 in gray.
    Expect({
        {u"the number of copies goes to the kind in use",
         copies(5, 1, 0),
         {},
         kFeatureCopies,
         copies(5, 5, 0),
         {},
         {}},
        {u"more colour copies make the sum grow",
         copies(5, 4, 3),
         {},
         kFeatureColorCopies,
         copies(7, 4, 3),
         {},
         {}},
        {u"the sum has a limit",
         copies(99, 60, 60),
         {},
         kFeatureColorCopies,
         copies(99, 60, 39),
         {},
         {}},
        {u"colour copies alone beyond the limit",
         copies(99, 120, 5),
         {},
         kFeatureColorCopies,
         copies(99, 99, 0),
         {},
         {}},
        {u"gray copies for a gray job",
         {{kFeatureColorMode, 0},
          {kFeatureCopies, 5},
          {kFeatureColorCopies, 2},
          {kFeatureGrayCopies, 3}},
         {},
         0,
         copies(5, 0, 5),
         {kFeatureGrayCopies, kFeatureColorCopies, kFeatureColorMode},
         {}},
    });
}

TEST_F(ConstraintRules, TraysAndWhatTheyHold) {
    const LPCWSTR onlyBehind =
        u"<forbid name='OptionalTray3' values='1' by='OptionalTray2' when='0'/>";
    // The field at offset 4 is the one that the rule calls OptionalTray3. Tray 2 isn't set and
    // counts as missing, so tray 3 goes as well.
    Expect({
        {u"a tray can't stand on one that is missing",
         {{{kFeatureOptionalTray, 4}, 1}},
         {{onlyBehind}},
         0,
         {{{kFeatureOptionalTray, 4}, 0}},
         {kFeatureOptionalTray},
         {}},
    });

    // A job follows its tray while it prints on what the tray holds.
    Change({});
    // Tray 2 holds size 11 of any type, so only the size can tell whether a job fits it.
    const AdvancedTrayOptionEntry anyType{2, 11, kAnyPaper, 0};
    // The job prints on the paper it is fitted to, not on its paper size. Fitted to 11 it matches
    // the entry and keeps following the tray; fitted to 1 it doesn't, and the flag is cleared.
    for (const WORD fitted : {11, 1}) {
        const CDevModeHolder defaults = Make();
        const CDevModeHolder settings = Make({{kFeaturePaperSource, 2},
                                              {kFeatureScaling, kScalingFitToPage},
                                              {field::kFittedSize, fitted},
                                              {field::kTrayPaper, 1}});
        settings->SetDefaultDevMode(defaults.Get());
        settings->SetScratchDevMode(defaults.Get());
        settings->SetFeatureData(kFeatureAdvancedTrayOptions, &anyType, sizeof(anyType));
        settings->Validate(nullptr, nullptr, nullptr, nullptr, nullptr, 0, nullptr);
        EXPECT_EQ(ReadField(settings.Get(), field::kTrayPaper), fitted == 11);
    }

    // An entry of any paper has nothing that could conflict.
    const AdvancedTrayOptionEntry entries[] = {{1, 11, 3, 0}, {2, kAnyPaper, 3, 0}, {4, 9, 5, 1}};
    // The first rule meets entry 1, tray 1 with size 11: the size becomes any paper and type 3
    // stays. The third rule meets tray 4 with type 5: here the type is opened and size 9 stays.
    // Tray 2 keeps its type 3, since its size is open already.
    Change({{u"<forbid name='PaperSource' values='1' by='PaperSize' when='11'/>",
             u"<forbid name='PaperType' values='3' by='PaperSize' when='256'/>",
             u"<forbid name='PaperSource' values='4' by='PaperType' when='5'/>"}});
    const CDevModeHolder scratch = Make();
    const CDevModeHolder settings = Make();
    settings->SetDefaultDevMode(scratch.Get());
    settings->SetScratchDevMode(scratch.Get());
    settings->SetFeatureData(kFeatureAdvancedTrayOptions, entries, sizeof(entries));
    settings->Validate(nullptr, nullptr, nullptr, nullptr, nullptr, 0, nullptr);
    // Points at the first of the entries, and the other two are reached by counting on from it.
    // This works because the entries lie one after another in their block and keep the order in
    // which they were written.
    const auto* first = settings->FindAdvancedTrayOption(1);
    // The lines below read through this pointer, so the test has to stop here if tray 1 isn't
    // found.
    ASSERT_NE(first, nullptr);
    EXPECT_EQ(first[0].Size, kAnyPaper);
    EXPECT_EQ(first[0].Type, 3);
    EXPECT_EQ(first[1].Type, 3);
    EXPECT_EQ(first[2].Size, 9);
    EXPECT_EQ(first[2].Type, kAnyPaper);
    EXPECT_EQ(first[2].ShortEdgeFeed, 1);
}

TEST_F(ConstraintRules, CoversAndSpecialPages) {
    // A rule without values, used for pages that can't be turned at all.
    const LPCWSTR noDuplex = u"<forbid name='Duplex' by='PaperType' when='5'/>";
    const LPCWSTR coverSource = u"<forbid name='PaperSource' values='2' by='PaperSize' when='11'/>";
    const LPCWSTR byMode = u"<forbid name='CoverOption' values='2' by='CoverPage' when='3'/>";
    const Settings cover = {{kFeatureCoverPage, 1},
                            {field::kCoverOption, 1},
                            {field::kCoverSize, 11},
                            {field::kCoverSource, 2}};
    // One exception page: thick paper from tray 1, pages 2 to 3, both sides.
    constexpr std::size_t exception = offsetof(SpecialPagesData, Exceptions);
    // The offsets are those of the first exception in its block: type at 0, tray at 2, first page
    // at 4, last page at 6 and the two sides at 8. A change to the layout of the structure has to
    // be followed here by hand.
    const Settings exceptionPage = {{{kFeatureSpecialPages, exception}, 5},
                                    {{kFeatureSpecialPages, exception + 2}, 1},
                                    {{kFeatureSpecialPages, exception + 4}, 2},
                                    {{kFeatureSpecialPages, exception + 6}, 3},
                                    {{kFeatureSpecialPages, exception + 8, 1}, 1}};
    // The same exception, with duplex left to the printer.
    Settings withDuplex = exceptionPage;
    withDuplex.push_back({kFeatureDuplex, kDuplexPrinterDefault});
    // Covers are mended as gently as the conflict allows. A tray that can't feed size 11 becomes
    // source 7 and the size stays; printed covers take over the pages' size, so 11 becomes 9.
    // Against a booklet the covers go, unless they are locked, and then the booklet does. With an
    // exception page, duplex can't stay undecided and is set to off. If the exception's own type
    // can't be turned, it keeps type 5 and loses only its second side.
    Expect({
        {u"covers from a tray that can't feed them",
         cover,
         {{coverSource}},
         0,
         {{field::kCoverSource, 7}, {field::kCoverSize, 11}},
         {kFeatureCoverPage},
         {}},
        {u"printed covers have the size of the pages",
         {{kFeatureCoverPage, 1}, {field::kCoverOption, 2}, {field::kCoverSize, 11}},
         {},
         0,
         {{field::kCoverSize, 9}, {field::kCoverOption, 2}},
         {kFeatureCoverPage},
         {}},
        {u"the mode of covers excludes an option",
         {{kFeatureCoverPage, 3}, {field::kCoverOption, 2}},
         {{byMode}},
         kFeatureCoverOption,
         {{field::kCoverOption, 1}},
         {kFeatureCoverPage},
         {kReasonResetBackCover}},
        {u"a booklet has no covers of one side",
         {{kFeatureCoverPage, 1}, {kFeatureLayoutOptions, kLayoutBooklet}},
         {},
         0,
         {{kFeatureCoverPage, 0}},
         {kFeatureCoverPage, kFeatureLayoutOptions},
         {}},
        {u"fixed covers that are printed inside make the booklet give way",
         {{kFeatureCoverPage, 3},
          {field::kCoverOption, 3},
          {kFeatureLayoutOptions, kLayoutBooklet}},
         {{}, {}, {}, {kFeatureCoverPage}},
         0,
         {{field::kCoverOption, 3}, {kFeatureLayoutOptions, kLayoutSinglePage}},
         {kFeatureLayoutOptions, kFeatureCoverPage},
         {}},
        {u"exception pages leave no duplex to the printer",
         withDuplex,
         {{}, {u"@language=2"}},
         kFeatureDuplex,
         {{kFeatureDuplex, kDuplexOff}},
         {kFeatureDuplex, kFeatureSpecialPages},
         {kReasonRemoveExceptionPages}},
        {u"exception pages that can't be turned",
         exceptionPage,
         {{noDuplex}},
         kFeatureSpecialPages,
         {{{kFeatureSpecialPages, exception}, 5}, {{kFeatureSpecialPages, exception + 7}, 0}},
         {kFeatureSpecialPages},
         {kReasonChangePaperType}},
    });
}

TEST_F(ConstraintRules, ColourAndQuality) {
    // Copies of a gray job would become gray ones.
    const LPCWSTR oneKind = u"<remove name='GrayCopies'/>";
    // Quality 0 is ruled out by two or more pages on a sheet, so the case below has to move on to
    // 1.
    const LPCWSTR quality = u"<forbid name='Quality' values='0' by='LayoutOptions' when='1'/>";
    // The first two cases begin with the same gray job and a level of 60. Normally the level
    // returns to 50; if the levels are locked, the job turns to colour instead. The last two
    // differ mainly in what the user touched. If he asked for gray, the colour mode stays at 1 and
    // nothing is marked. If he changed the colour mode, it is forced to 0 and he is told to switch
    // the gray setting off.
    Expect({
        {u"a gray job has no colours to adjust",
         {{kFeatureColorMode, 0}, {{kFeatureAdjustmentLevels, 6}, 60}},
         {{oneKind}},
         kFeatureAdjustmentLevels,
         {{{kFeatureAdjustmentLevels, 6}, 50}, {kFeatureColorMode, 0}},
         {kFeatureAdjustmentLevels, kFeatureColorMode},
         {kReasonSetColor}},
        {u"fixed levels make the job a colour one",
         {{kFeatureColorMode, 0}, {{kFeatureAdjustmentLevels, 6}, 60}},
         {{oneKind}, {}, {}, {kFeatureAdjustmentLevels}},
         kFeatureColorMode,
         {{{kFeatureAdjustmentLevels, 6}, 60}, {kFeatureColorMode, 1}},
         {kFeatureColorMode, kFeatureAdjustmentLevels},
         {kReasonChangeColorAdjustmentSettings}},
        {u"a quality that the layout allows",
         {{kFeatureLayoutOptions, kLayoutNup}},
         {{quality}},
         kFeatureQuality,
         {{kFeatureQuality, 1}},
         {kFeatureQuality, kFeatureLayoutOptions},
         {kReasonSwitchOffNup}},
        {u"a document type against a compression that the printer fixes",
         {{kFeatureDocumentType, 1}, {kFeatureRasterCompression, 1}},
         {{}, {}, {}, {kFeatureRasterCompression}},
         kFeatureDocumentType,
         {{kFeatureDocumentType, 0}, {kFeatureRasterCompression, 1}},
         {kFeatureRasterCompression, kFeatureDocumentType},
         {}},
        {u"who asks for gray sees the colour mode follow elsewhere",
         {{kFeatureGrayscaleAlways, 1}},
         {{oneKind}},
         kFeatureGrayscaleAlways,
         {{kFeatureColorMode, 1}},
         {},
         {}},
        {u"always gray",
         {{kFeatureGrayscaleAlways, 1}, {kFeatureDocumentType, 1}},
         {{oneKind}},
         kFeatureColorMode,
         {{kFeatureColorMode, 0}, {kFeatureDocumentType, 0}},
         {kFeatureDocumentType, kFeatureGrayscaleAlways, kFeatureColorMode},
         {kReasonSwitchOffGrayscaleAlways}},
    });
}

TEST_F(ConstraintRules, StoredJobsAndPorts) {
    // Puts what the device supports and what it answered into the second list, the environment,
    // and leaves the rules empty.
    const auto device = [](LPCWSTR support, LPCWSTR response) {
        return PrinterChanges{{}, {support, response}};
    };
    const SettingField store{kFeaturePrintMode, offsetof(PrintHoldData, StoreFlag)};
    // Only the first character of the password is set and compared. Zero there makes it an empty
    // text.
    const SettingField password{kFeaturePrintMode, offsetof(PrintHoldData, Password)};
    // Also the expected result of one case: an answer that holds no responses must leave the
    // stored proof as it was.
    const Settings proof = {{kFeaturePrintMode, kJobProof}, {store, 1}};
    // A refused part is taken out and the kind of job stays: a proof loses its store flag, a
    // private job its password. Only the job that can't exist without the disk becomes a normal
    // one. Removing the password is marked, but no reason is given for it.
    Expect({
        {u"the device refuses stored proofs",
         proof,
         device(u"device@support=2", u"device/response=<response kind='3' value='2'/>"),
         0,
         {{kFeaturePrintMode, kJobProof}, {store, 0}},
         {kFeaturePrintMode},
         {kReasonSwitchOffSecureMode}},
        {u"the device keeps nothing on its disk",
         {{kFeaturePrintMode, kJobNormal}, {store, 1}},
         {{}, {u"device@support=8"}},
         0,
         {{store, 0}},
         {kFeaturePrintMode},
         {kReasonSwitchOffSecureMode}},
        {u"the device wants no password",
         {{kFeaturePrintMode, kJobPrivate}, {password, u'1'}},
         device(u"device@support=2", u"device/response=<response kind='4' value='4'/>"),
         0,
         {{kFeaturePrintMode, kJobPrivate}, {password, 0}},
         {kFeaturePrintMode},
         {}},
        {u"an answer without responses refuses nothing",
         proof,
         device(u"device@support=2", u"device/response="),
         0,
         proof,
         {},
         {}},
        {u"a job needs the disk",
         {{kFeaturePrintMode, kJobStore}},
         {{u"<forbid name='PrintMode' values='6' by='OptionalHDD' when='0'/>"}},
         0,
         {{kFeaturePrintMode, kJobNormal}},
         {kFeaturePrintMode, kFeatureOptionalHDD},
         {}},
        {u"a network port asks for no confirmation",
         {{field::kAccountingConfirm, 1}},
         {{}, {u"environment@networkPort=1", u"environment@networkPortRestricted=1"}},
         0,
         {{field::kAccountingConfirm, 0}},
         {kFeatureJobAccounting},
         {kReasonChangeNWPort}},
    });

    const CDevModeHolder settings = Make({{kFeaturePrinterMemory, 1}});
    const CDevModeHolder scratch = Make();
    settings->SetDefaultDevMode(scratch.Get());
    settings->SetScratchDevMode(scratch.Get());
    // The memory is named as the user's change, and the available memory has to follow it.
    settings->Validate(nullptr, nullptr, nullptr, nullptr, nullptr, kFeaturePrinterMemory, nullptr);
    // 262144 is more than a WORD can hold, so the whole block is read and not a single field.
    EXPECT_EQ(ReadBlock<AvailableMemoryData>(settings.Get(), kFeatureAvailableMemory).Available,
              262144u);
}

// The defaults listed here are the measure of what saves something. Toner saving 1 equals its
// default and saves nothing, while 2 in the test below does.
constexpr LPCWSTR kEcoOptions =
    u"<feature name='EcoOptions'><default name='LayoutOptions' value='1'/>"
    u"<default name='ColorMode' value='1'/><default name='TonerSave' value='1'/>"
    u"<default name='SkipBlankPages' value='1'/><item name='Nup' value='TRUE'/></feature>";

TEST_F(ConstraintRules, EcoPrinting) {
    // An index into the choices of pages per side, not the number of pages itself.
    const SettingField pages{kFeatureLayoutOptions, offsetof(LayoutOptionsData, PagesPerSideIndex)};
    // Nothing in these settings saves anything, whereas the next ones differ in the toner alone.
    const Settings costly = {{pages, 0}, {kFeatureTonerSave, 1}};
    const Settings savingToner = {{pages, 0}, {kFeatureTonerSave, 2}};
    // What the device reports: eco printing is on, with toner saving 2, a layout of several pages
    // and index 2 for their number.
    const Texts device = {u"device/eco@status=1", u"device/eco@TonerSave=2",
                          u"device/eco@ColorMode=1", u"device/eco@PagesPerSideIndex=2",
                          u"device/eco@LayoutOptions=1"};
    // Takes the settings by value, so the shared lists above stay as they are for the other cases.
    const auto with = [](Settings settings, WORD type) {
        settings.push_back({kFeatureEcoPrinting, type});
        return settings;
    };
    // Eco printing that saves nothing is set to none, and a single saving value keeps it. When the
    // device's values are imposed, the toner goes from 1 to 2 and the layout to several pages.
    // Toner 2 stays even if the device says 1, because it saves already. Under a lock the type
    // becomes the printer's default and takes the device's values. With status 0 nothing is taken
    // over: the toner stays at 1 although the device names 2.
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
    Change({{kEcoOptions}, {u"device/eco@status=1", u"device/eco@TonerSave=2"}});
    const CDevModeHolder defaults = Make();
    const CDevModeHolder settings = Make({{kFeatureEcoPrinting, kEcoNone}});
    settings->SetDefaultDevMode(defaults.Get());
    settings->SetScratchDevMode(defaults.Get());
    // Mode 1 is meant for looking only. It has to be set before Validate, which then reports that
    // it changed nothing.
    settings->SetMode(1);
    EXPECT_FALSE(settings->Validate(nullptr, nullptr, nullptr, nullptr, nullptr, 0, nullptr));
}

// Its block holds no posters, so writing it leaves what the layout says of them.
TEST_F(ConstraintRules, EcoPrintingKeepsPosters) {
    const SettingField sheets{kFeatureLayoutOptions, offsetof(LayoutOptionsData, PosterIndex)};
    const SettingField overlap{kFeatureLayoutOptions, offsetof(LayoutOptionsData, PosterOverlap)};
    Change({{kEcoOptions}});
    const CDevModeHolder settings = Make({{sheets, 3}, {overlap, 70}});
    // The block starts with zeros and gets only a layout type and an index for the pages.
    EcoPrintingData eco{};
    eco.Layout.Type = kLayoutNup;
    eco.Layout.PagesPerSideIndex = 2;
    // Writing this block also writes the layout options: the type arrives there, while sheets 3
    // and overlap 70 must survive. Replacing that block as a whole would lose them.
    WriteBlock(settings.Get(), kFeatureEcoPrinting, eco);
    EXPECT_EQ(ReadField(settings.Get(), kFeatureLayoutOptions), kLayoutNup);
    EXPECT_EQ(ReadField(settings.Get(), sheets), 3);
    EXPECT_EQ(ReadField(settings.Get(), overlap), 70);
}

}  // namespace
