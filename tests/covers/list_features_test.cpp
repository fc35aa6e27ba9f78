// First and last page, covers and sheets between transparencies: frames with lists in them.
#include "blocks/cover_blocks.h"
#include "tests/support/kit_fixture.h"
#include "tests/support/setting_words.h"

namespace {

// The lists of a feature, from the top.
int List(int index) {
    // Local controls 13, 15, 17, 19 and 21 are List(0) to List(4), so the number between two lists
    // is never returned here. An index names a fixed control even on a model that lacks it:
    // GetDlgItem then finds nothing.
    return FeatureShelf::Control(0, 13 + 2 * index);
}

// One row is one test: the printer to open, the feature to show, the words put into the settings
// beforehand, the user's steps and the reports they must bring, in order.
struct Use {
    const char* name;
    LPCWSTR printer;
    DWORD id;
    std::vector<SettingWords> settings;
    // It runs before the page does and only queues steps. Checks of controls therefore belong
    // inside user.Do, which runs them while the page is open.
    std::function<void(ScriptedUser&)> act;
    std::vector<std::string> reports;
};

// GoogleTest finds this by the type of its argument and prints the name of a failing row instead
// of the bytes of the struct.
void PrintTo(const Use& use, std::ostream* out) {
    *out << use.name;
}

class ListFeatures : public KitTest, public testing::WithParamInterface<Use> {};

TEST_P(ListFeatures, ChooseWhatTheirListsSay) {
    PrinterConfigurator& own = *host.FindPrinter(GetParam().printer);
    defaults = CDevModeHolder(host.CreateDevMode(&own, nullptr, true));
    scratch = CDevModeHolder(host.CreateDevMode(&own, nullptr, false));
    // The page changes a copy. The defaults and the scratch settings must be set on it before the
    // page is made, and neither is local, so they outlive the copy that points to them.
    CDevModeHolder settings(defaults->Clone(defaults.Get(), kPlainCopy));
    settings->SetDefaultDevMode(defaults.Get());
    settings->SetScratchDevMode(scratch.Get());
    // The words go in before the page opens, so it already shows them when the first step runs.
    for (const SettingWords& setting : GetParam().settings) PutWords(*settings.Get(), setting);
    ScriptedPage page(own, *settings.Get(), {GetParam().id});
    GetParam().act(user);
    // Ok is queued behind the steps of the row, so it closes the page only after the last of them.
    user.Ok();
    EXPECT_TRUE(page.Run());
    // The whole list is compared: a report too many, a missing one or two in the wrong order fail
    // the test.
    EXPECT_EQ(page.TakeReports(), GetParam().reports);
}

const Use kUses[] = {
    {"TheFirstPageHasATypeWhenItHasASource",
     u"c1",
     kFeatureFirstPage,
     {},
     [](ScriptedUser& user) {
         // Without a source of its own the first page has no type to choose, so the second list is
         // there but disabled.
         user.Do([] {
             EXPECT_EQ(SelectedText(List(0)), u"As the other pages");
             EXPECT_FALSE(IsEnabled(List(1)));
         });
         user.Choose(List(0), u"Tray 2");
         user.Choose(List(1), u"Thick");
         // Going back drops the type as well: Thick was chosen a step earlier, yet the last report
         // is "FirstPage:" with nothing behind it.
         user.Choose(List(0), u"As the other pages");
         user.Do([] { EXPECT_FALSE(IsEnabled(List(1))); });
     },
     {"FirstPage: Paper source: Tray 2", "FirstPage: Paper source: Tray 2, Paper type: Thick",
      "FirstPage:"}},
    {"TheLastPageHasASourceAlone",
     u"c1",
     kFeatureLastPage,
     {},
     [](ScriptedUser& user) {
         user.Choose(List(0), u"Tray 1");
         // The second list doesn't exist on this page at all, which is more than being disabled.
         user.Do([] { EXPECT_EQ(GetDlgItem(ActivePage(), List(1)), nullptr); });
     },
     {"LastPage: Paper source: Tray 1"}},
    {"SheetsBetweenTransparencies",
     u"c1",
     kFeatureTransparencySeparator,
     {{kFeaturePaperType, {5}}, {kFeaturePaperSource, {6}}},
     [](ScriptedUser& user) {
         user.Do([] { EXPECT_FALSE(IsEnabled(List(1))); });
         user.Choose(List(0), u"Blank sheets");
         // Tray 1 in the first report was not chosen by the user: it comes along with the blank
         // sheets. This step then replaces it, which brings the second report.
         user.Choose(List(1), u"Tray 2");
     },
     {"TransparencySeparator: Sheets: Blank sheets, Paper source: Tray 1",
      "TransparencySeparator: Sheets: Blank sheets, Paper source: Tray 2"}},
    {"CoversWithAPaperOfTheirOwn",
     u"c1",
     kFeatureCoverPage,
     {},
     [](ScriptedUser& user) {
         // With no cover the lists below are hidden, not just disabled.
         user.Do([] {
             EXPECT_TRUE(IsShown(List(0)));
             EXPECT_FALSE(IsShown(List(1)) || IsShown(List(4)));
         });
         user.Choose(List(0), u"Front cover");
         // The size has to be chosen before the printing, because "Print outside" disables this
         // list. The A3 stays in the report that follows.
         user.Choose(List(2), u"A3 (297 x 420 mm)");
         user.Choose(List(1), u"Print outside");
         user.Do([] {
             EXPECT_FALSE(IsEnabled(List(2))) << "the pages decide on the size";
             EXPECT_TRUE(IsEnabled(List(3)));
         });
         user.Choose(List(0), u"None");
         user.Do([] { EXPECT_FALSE(IsShown(List(1))); });
     },
     {"CoverPage: Sheets: Front cover, Printing: Leave blank, Paper size: A4 (210 x 297 mm), "
      "Paper source: Automatic, Paper type: Plain",
      "CoverPage: Sheets: Front cover, Printing: Leave blank, Paper size: A3 (297 x 420 mm), "
      "Paper source: Automatic, Paper type: Plain",
      "CoverPage: Sheets: Front cover, Printing: Print outside, Paper size: A3 (297 x 420 mm), "
      "Paper source: Automatic, Paper type: Plain",
      "CoverPage:"}},
    {"RowsThatTheModelLacksLeaveNoGap",
     u"m1",
     kFeatureCoverPage,
     {{kFeatureCoverPage, {kCoverFront}}},
     [](ScriptedUser& user) {
         // This model has no third list, so the fourth must move up into its place. If List(0)
         // stood at 20 and List(1) at 45, List(3) would have to be at 70 and List(4) at 95.
         user.Do([] {
             EXPECT_EQ(GetDlgItem(ActivePage(), List(2)), nullptr);
             // The distance is measured on the page itself, so the check holds for other fonts and
             // row heights.
             const int step = PlaceOf(List(1)).top - PlaceOf(List(0)).top;
             EXPECT_EQ(PlaceOf(List(3)).top - PlaceOf(List(1)).top, step);
             EXPECT_EQ(PlaceOf(List(4)).top - PlaceOf(List(3)).top, step);
         });
         user.Choose(List(4), u"Thick");
     },
     {"CoverPage: Paper type: Thick"}},
};
// The row's name becomes the end of the test's name, so names must be unique and consist of
// letters, digits and underscores. The prefix is left empty.
INSTANTIATE_TEST_SUITE_P(, ListFeatures, testing::ValuesIn(kUses),
                         [](const auto& test) { return std::string(test.param.name); });

// The record says how long and wide the chosen paper is.
TEST_F(KitTest, ACoverKnowsItsPaper) {
    const CDevModeHolder settings = Settings();
    // A front cover is set first, since the list of sizes is hidden while there is none.
    PutWords(*settings.Get(), {kFeatureCoverPage, {kCoverFront}});
    ScriptedPage page(printer, *settings.Get(), {kFeatureCoverPage});
    user.Choose(List(2), u"A3 (297 x 420 mm)");
    user.Ok();
    EXPECT_TRUE(page.Run());
    // The length is in tenths of a millimetre: 420 mm are 4200. It may be read only after Run,
    // which is when the queued choice takes place.
    EXPECT_EQ(ReadBlock<CoverPageData>(settings.Get(), kFeatureCoverPage).Size.Length, 4200);
}

// What can't be chosen is marked in the open list.
TEST_F(KitTest, TheFirstPageTellsWhichTraysAndTypesFit) {
    const CDevModeHolder settings = Settings();
    ScriptedPage page(printer, *settings.Get(), {kFeatureFirstPage});
    user.OpenCombo(List(0));
    user.Do([] {
        // A row with an image of 0 or more is marked. The comparison works both ways: the envelope
        // feeder must be marked and no other row may be.
        for (const Row& row : RowsOf(List(0)))
            EXPECT_EQ(row.image >= 0, row.text == u"Envelope feeder") << ToUtf8(row.text);
    });
    user.Press(VK_ESCAPE);
    // Which types fit depends on the source, so a tray is chosen before the list of types is
    // opened.
    user.Choose(List(0), u"Tray 2");
    user.OpenCombo(List(1));
    user.Do([] {
        std::vector<std::string> marked;
        for (const Row& row : RowsOf(List(1)))
            if (row.image >= 0) marked.push_back(ToUtf8(row.text));
        // The names are gathered from the top of the list, so their order is checked too.
        EXPECT_THAT(marked, testing::ElementsAre("Transparency", "Labels", "Envelope"));
    });
    user.Press(VK_ESCAPE);
    user.Ok();
    EXPECT_TRUE(page.Run());
}

}  // namespace
