// Rules of paper, of the trays that feed it, and of pages with a paper of their own.
#include "tests/settings/rules_fixture.h"

namespace {

// Moves from the start of a paper size to the width inside it, within the same feature. The field
// passed in must be where a PaperSizeData begins, or the sum lands on some other value. It serves
// the document's paper and the cover's alike.
constexpr ConstraintField WidthOf(const ConstraintField& paper) {
    return {paper.feature, paper.offset + offsetof(PaperSizeData, Width)};
}

TEST_F(ConstraintRules, PaperAndOrientation) {
    // Used twice, to show both ways out of one conflict: rotation 90 turns to 0, or the paper
    // gives way when rotation is locked.
    const LPCWSTR rotation = u"<forbid name='Orientation' values='90' by='PaperSize' when='11'/>";
    // Names two sizes, because the type that takes over depends on the paper: type 3 becomes 0 for
    // size 11, but 8 for size 27.
    const LPCWSTR type = u"<forbid name='PaperType' values='3' by='PaperSize' when='11 27'/>";
    // Only the fields listed as expected are compared, while the marked features and the reasons
    // must match completely. The feature that gave way is marked first and its cause second, so a
    // lock turns the pair around. When the paper gives way, its measures have to follow: size 11
    // becomes 9, and the width goes from 1480 to 2100 with it. If the job is fitted to a paper,
    // the fitted size is judged, and kFeatureScaling is marked instead of the paper size.
    Expect({
        {u"a rotation that the paper can't have",
         {{field::kRotation, 90}, {kFeaturePaperSize, 11}},
         {{rotation}},
         0,
         {{field::kRotation, 0}, {kFeaturePaperSize, 11}},
         {kFeatureOrientation, kFeaturePaperSize},
         {}},
        {u"a locked rotation makes the paper give way",
         {{field::kRotation, 90}, {kFeaturePaperSize, 11}, {WidthOf(kFeaturePaperSize), 1480}},
         {{rotation}, {}, {}, {kFeatureOrientation}},
         0,
         {{field::kRotation, 90}, {kFeaturePaperSize, 9}, {WidthOf(kFeaturePaperSize), 2100}},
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

TEST_F(ConstraintRules, PaperSources) {
    // Bars source 2 for type 3, both for the document and for a first page with a type of its own.
    const LPCWSTR byType = u"<forbid name='PaperSource' values='2' by='PaperType' when='3'/>";
    const LPCWSTR byFeeder =
        u"<forbid name='PaperSource' values='4' by='OptionalMPManual' when='1'/>";
    const LPCWSTR byTray = u"<forbid name='PaperSource' values='2' by='OptionalTray2' when='0'/>";
    // The source is the value of the feature itself, and the type lies in a field beside it. Both
    // are given, so the case can tell which of the two changes.
    const Settings firstPage = {{kFeatureFirstPage, 2}, {field::PageType(kFeatureFirstPage), 3}};
    // In the first case source 2 can't feed type 3, so the source moves to 7 and the type stays.
    // Separators end at source 1 instead, since 7 isn't allowed for them. The rule about the
    // second tray names OptionalTray2, but the feature marked as the cause is
    // kFeatureOptionalTray, which stands for the trays together.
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
        {u"the first page keeps its own type, and gets another source for it",
         firstPage,
         {{byType}},
         0,
         {{kFeatureFirstPage, 7}, {field::PageType(kFeatureFirstPage), 3}},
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
    // Sets the fallback to a value that differs from the expected 0, so that a result taken from
    // the fallback would show. It holds for every later Expect in this test; the next test starts
    // with a new fixture and an empty one.
    fallback = {{kFeatureFirstPage, 1}};
    // The star bars every source for type 3. No other source can be found as in the table above,
    // so the first page loses its special treatment altogether.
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

TEST_F(ConstraintRules, TraysAndWhatTheyHold) {
    // The rule bars value 1 of the third tray while the second is missing, and 0 remains possible.
    const LPCWSTR onlyBehind =
        u"<forbid name='OptionalTray3' values='1' by='OptionalTray2' when='0'/>";
    // The trays share one feature, and the offset picks the tray: 4 is the third.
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
    // Tray 2 holds paper of size 11 and of any type. The members are the tray, the size, the type
    // and the short edge feed.
    const AdvancedTrayOptionEntry anyType{2, 11, kAnyPaper, 0};
    // The source is tray 2 in both rounds. Fitted to 11, the job prints on what the tray holds and
    // goes on following it; fitted to 1 it doesn't, and the field is cleared. Each round makes new
    // settings, because Validate changes them.
    for (const WORD fitted : {11, 1}) {
        const CDevModeHolder defaults = Make();
        const CDevModeHolder settings = Make({{kFeaturePaperSource, 2},
                                              {kFeatureScaling, kScalingFitToPage},
                                              {field::kFittedSize, fitted},
                                              {field::kTrayPaper, 1}});
        // One object serves as the defaults and as the fallback, as nothing here depends on a
        // difference between them. Both are set before Validate, the same order that Expect keeps.
        settings->SetDefaultDevMode(defaults.Get());
        settings->SetScratchDevMode(defaults.Get());
        // The size passed is in bytes and covers a single entry; the array further down passes
        // three entries in the same way.
        settings->SetFeatureData(kFeatureAdvancedTrayOptions, &anyType, sizeof(anyType));
        // Every list that Validate can fill is left out, which it must accept. Only its effect on
        // the settings is of interest here.
        settings->Validate(nullptr, nullptr, nullptr, nullptr, nullptr, 0, nullptr);
        EXPECT_EQ(ReadField(settings.Get(), field::kTrayPaper), fitted == 11);
    }

    // An entry of any paper has nothing that could conflict.
    const AdvancedTrayOptionEntry entries[] = {{1, 11, 3, 0}, {2, kAnyPaper, 3, 0}, {4, 9, 5, 1}};
    Change({{u"<forbid name='PaperSource' values='1' by='PaperSize' when='11'/>",
             u"<forbid name='PaperType' values='3' by='PaperSize' when='256'/>",
             u"<forbid name='PaperSource' values='4' by='PaperType' when='5'/>"}});
    const CDevModeHolder scratch = Make();
    const CDevModeHolder settings = Make();
    settings->SetDefaultDevMode(scratch.Get());
    settings->SetScratchDevMode(scratch.Get());
    settings->SetFeatureData(kFeatureAdvancedTrayOptions, entries, sizeof(entries));
    // Passed to Validate empty and looked at afterwards, to see that the changed entry was
    // recorded there as well.
    const CDevModeHolder counters = Make();
    FeatureIdList changed, reset, marked;
    FeatureReasonList reasons;
    settings->Validate(&changed, &reset, &marked, &reasons, counters.Get(), 0, nullptr);
    EXPECT_NE(counters->FindAdvancedTrayOption(1), nullptr) << "its name is told with the change";
    // Points into the array at the entry for tray 1. The other two are reached by index, which
    // relies on the entries keeping the order in which they were set.
    const auto* first = settings->FindAdvancedTrayOption(1);
    // This has to be ASSERT: the lines below read through the pointer, and EXPECT would go on with
    // a null one.
    ASSERT_NE(first, nullptr);
    EXPECT_EQ(first[0].Size, kAnyPaper);
    EXPECT_EQ(first[0].Type, 3);
    EXPECT_EQ(first[1].Type, 3);
    EXPECT_EQ(first[2].Size, 9);
    EXPECT_EQ(first[2].Type, kAnyPaper);
    EXPECT_EQ(first[2].ShortEdgeFeed, 1);
}

TEST_F(ConstraintRules, CoversAndSpecialPages) {
    // Type 5 is the document's paper in one case and the paper of the exception pages in another.
    const LPCWSTR noDuplex = u"<forbid name='Duplex' by='PaperType' when='5'/>";
    // Bars source 2 for size 11, and the cases that use it differ in what gives way. With
    // SpecialPages removed the cover keeps size 11 and its source moves to 7. Without that removal
    // the cover's size becomes 9, the rule no longer applies, and source 2 stays.
    const LPCWSTR coverSource = u"<forbid name='PaperSource' values='2' by='PaperSize' when='11'/>";
    // Cover mode 3 can't have option 2, so the option falls back to 1.
    const LPCWSTR byMode = u"<forbid name='CoverOption' values='2' by='CoverPage' when='3'/>";
    const Settings cover = {{kFeatureCoverPage, 1},
                            {field::kCoverOption, 1},
                            {field::kCoverSize, 11},
                            {field::kCoverSource, 2}};
    // One exception page: thick paper from tray 1, pages 2 to 3, both sides.
    constexpr std::size_t exception = offsetof(SpecialPagesData, Exceptions);
    // The offsets count from the start of the first exception: the type at 0, the source at 2, the
    // first and last page at 4 and 6, and the flag for both sides at 8. Type 5 is the one that the
    // duplex rule above excludes.
    const Settings exceptionPage = {{{kFeatureSpecialPages, exception}, 5},
                                    {{kFeatureSpecialPages, exception + 2}, 1},
                                    {{kFeatureSpecialPages, exception + 4}, 2},
                                    {{kFeatureSpecialPages, exception + 6}, 3},
                                    {{kFeatureSpecialPages, exception + 8, 1}, 1}};
    // A copy for each variant, so that every case adds its own conflict to the same exception
    // page.
    Settings withDuplex = exceptionPage;
    withDuplex.push_back({kFeatureDuplex, kDuplexPrinterDefault});
    // The same settings go through two printers. With language 2 long edge duplex stays in spite
    // of the rule against type 3; without that text duplex is switched off, and the paper type is
    // marked as the cause.
    Settings onThickPaper = exceptionPage;
    onThickPaper.insert(onThickPaper.end(),
                        {{kFeatureDuplex, kDuplexLongEdge}, {kFeaturePaperType, 3}});
    // Takes away the duplex unit, so that only turning by hand is left, which can't serve an
    // exception page.
    Settings withoutUnit = exceptionPage;
    withoutUnit.push_back({kFeatureDuplexUnit, 0});
    // The number after the printer is the feature that the user changed last. In this table
    // reasons are given only in cases that name one, and the last case names one and still gets
    // none. Covers of a locked feature can't simply be dropped: their source moves to 7, or the
    // booklet turns into single pages. Option 4 prints both sides, so a cover is checked by its
    // own type 3 and by size 9, and both reasons are told.
    Expect({
        {u"covers from a tray that can't feed them",
         cover,
         {{coverSource, u"<remove name='SpecialPages'/>"}},
         0,
         {{field::kCoverSource, 7}, {field::kCoverSize, 11}},
         {kFeatureCoverPage},
         {}},
        {u"covers among the special pages have no size of their own",
         cover,
         {{coverSource}},
         0,
         {{field::kCoverSource, 2}, {field::kCoverSize, 9}},
         {},
         {}},
        {u"covers are of the paper that the job is fitted to",
         {{kFeatureCoverPage, 1},
          {field::kCoverOption, 1},
          {kFeatureScaling, kScalingFitToPage},
          {field::kFittedSize, 11}},
         {{}, {}, {}, {kFeatureCoverPage}},
         0,
         {{field::kCoverSize, 11}},
         {},
         {}},
        {u"fixed covers come from another tray when theirs can't feed the paper",
         {{kFeatureCoverPage, 1},
          {field::kCoverOption, 1},
          {field::kCoverSource, 2},
          {kFeaturePaperSize, 11}},
         {{coverSource}, {}, {}, {kFeatureCoverPage, kFeatureSpecialPages}},
         0,
         {{field::kCoverSource, 7}, {field::kCoverSize, 11}, {kFeaturePaperSize, 11}},
         {},
         {}},
        {u"printed covers have the size of the pages",
         {{kFeatureCoverPage, 1},
          {field::kCoverOption, 2},
          {field::kCoverSize, 11},
          {WidthOf(field::kCoverSize), 1480}},
         {},
         0,
         {{field::kCoverSize, 9}, {WidthOf(field::kCoverSize), 2100}, {field::kCoverOption, 2}},
         {},
         {}},
        {u"the mode of covers excludes an option",
         {{kFeatureCoverPage, 3}, {field::kCoverOption, 2}},
         {{byMode}},
         kFeatureCoverOption,
         {{field::kCoverOption, 1}},
         {kFeatureCoverPage},
         {kReasonResetBackCover}},
        {u"a back cover is printed inside only where sheets can be turned",
         {{kFeaturePaperType, 5}, {kFeatureCoverPage, kCoverBack}, {field::kCoverOption, 3}},
         {{noDuplex}},
         kFeatureCoverOption,
         {{field::kCoverOption, 1}},
         {kFeatureCoverPage, kFeaturePaperType},
         {kReasonChangePaperType}},
        {u"both sides of a cover whose own type can't be turned",
         {{kFeatureCoverPage, kCoverFront}, {field::kCoverOption, 4}, {field::kCoverType, 3}},
         {{u"<forbid name='Duplex' values='2' by='PaperType' when='3'/>",
           u"<forbid name='Duplex' values='2' by='PaperSize' when='9'/>"}},
         kFeatureCoverOption,
         {{field::kCoverOption, 1}},
         {kFeaturePaperSize, kFeatureCoverPage},
         {kReasonChangePaperSize, kReasonChangeCoverPageType}},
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
        {u"exception pages have a say in duplex that the document's paper can't have",
         onThickPaper,
         {{u"<forbid name='Duplex' by='PaperType' when='3'/>"}, {u"@language=2"}},
         0,
         {{kFeatureDuplex, kDuplexLongEdge}},
         {},
         {}},
        {u"except in the printer's own language",
         onThickPaper,
         {{u"<forbid name='Duplex' by='PaperType' when='3'/>"}},
         0,
         {{kFeatureDuplex, kDuplexOff}},
         {kFeatureDuplex, kFeaturePaperType},
         {}},
        {u"exception pages that can't be turned",
         exceptionPage,
         {{noDuplex}},
         kFeatureSpecialPages,
         {{{kFeatureSpecialPages, exception}, 5}, {{kFeatureSpecialPages, exception + 7}, 0}},
         {kFeatureSpecialPages},
         {kReasonChangePaperType}},
        {u"nor can single pages be turned by hand",
         withoutUnit,
         {{}, {}, {u"DuplexManual FEATURES=true"}},
         kFeatureSpecialPages,
         {{{kFeatureSpecialPages, exception}, 5}, {{kFeatureSpecialPages, exception + 7}, 0}},
         {kFeatureSpecialPages},
         {}},
    });

    // The paper that default covers fall back to changes with the document's.
    fallback = {{kFeatureCoverPage, kCoverFront}, {field::kCoverOption, 1}};
    // Type 0 can't be used with size 27, so a cover that fell back to type 0 would start a new
    // conflict. The cover has to keep size 27 and type 8, the paper of the document, and nothing
    // is marked.
    Expect({
        {u"a default cover with an envelope and several pages per side",
         {{kFeatureCoverPage, kCoverFront},
          {field::kCoverOption, 1},
          {field::kCoverType, 8},
          {field::kCoverSource, 7},
          {kFeaturePaperSize, 27},
          {kFeaturePaperType, 8},
          {kFeatureLayoutOptions, kLayoutNup}},
         {{u"<forbid name='PaperType' values='0' by='PaperSize' when='27'/>"}},
         0,
         {{kFeatureCoverPage, kCoverFront}, {field::kCoverSize, 27}, {field::kCoverType, 8}},
         {},
         {}},
    });
    // The fallback itself now has option 4, the value that the case excludes. Taking it over would
    // change nothing, so the result has to come from elsewhere.
    fallback = {{kFeatureCoverPage, kCoverFront}, {field::kCoverOption, 4}};
    // The rule bars duplex for the document's size 27, which the cover shares. The cover stays and
    // its option goes from 4 to 1, with the paper size marked as the cause.
    Expect({
        {u"nor is it printed on both sides of paper that can't be turned",
         {{kFeatureCoverPage, kCoverFront}, {field::kCoverOption, 4}, {kFeaturePaperSize, 27}},
         {{u"<forbid name='Duplex' values='2' by='PaperSize' when='27'/>"}},
         0,
         {{field::kCoverOption, 1}},
         {kFeatureCoverPage, kFeaturePaperSize},
         {}},
    });
}

}  // namespace
