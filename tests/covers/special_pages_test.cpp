// Special pages: the list, the editor below it, and what the settings say to both.
#include <cstring>

#include "blocks/cover_blocks.h"
#include "blocks/layout_blocks.h"
#include "tests/support/kit_fixture.h"
#include "tests/support/setting_words.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

int Id(int localId) {
    return FeatureShelf::Control(0, localId);
}
const int kList = Id(11);
const int kUp = Id(12);
const int kDown = Id(13);
const int kAdd = Id(14);
const int kUpdate = Id(15);
const int kDelete = Id(16);
const int kReset = Id(17);
const int kKind = Id(19);
const int kBefore = Id(20);
const int kAfter = Id(21);
const int kInsertPages = Id(22);
const int kExceptionPages = Id(25);
const int kSource = Id(29);
const int kType = Id(31);
// The pictures for printing and two-sided printing are 60 and 80. Each number stands just in front
// of its choices, as 40 does before Cover(0), which is 41.
const int kPicture = Id(40);
int Cover(int index) {
    return Id(41 + index);
}
int Printing(int index) {
    return Id(61 + index);
}
int Duplex(int index) {
    return Id(81 + index);
}

// "2 | Inserted sheet | Source: Tray 2, Type: Thick", the chosen one with a mark in front.
std::vector<std::string> ReadList() {
    std::vector<std::string> lines;
    for (int row = 0; row < static_cast<int>(RowsOf(kList).size()); ++row) {
        // The selection is part of the text, so a list with the right rows but another one chosen
        // doesn't match.
        std::string line = row == SelectedRow(kList) ? "> " : "";
        line += ToUtf8(CellText(kList, row, 0));
        for (const int column : {1, 2}) line += " | " + ToUtf8(CellText(kList, row, column));
        lines.push_back(line);
    }
    return lines;
}

// Which of Up, Down, Add, Change, Delete and Defaults can be pressed.
std::string ReadButtons() {
    std::string buttons;
    // Letters come in this order: "AXR" means that Add, Delete and Defaults are enabled while Up,
    // Down and Change are not.
    for (const auto& [id, letter] :
         {std::pair(kUp, 'U'), std::pair(kDown, 'D'), std::pair(kAdd, 'A'), std::pair(kUpdate, 'C'),
          std::pair(kDelete, 'X'), std::pair(kReset, 'R')})
        if (IsEnabled(id)) buttons += letter;
    return buttons;
}

// A test first queues its steps and checks, then calls Run, which opens the page and plays them.
// What the page reported and stored is in the two fields afterwards.
class SpecialPages : public KitTest {
protected:
    void Run(const CDevModeHolder& settings, std::vector<DWORD> ids = {kFeatureSpecialPages}) {
        ScriptedPage page(printer, *settings.Get(), ids);
        // Ok is queued here, so everything a test wants done on the page must be queued before it
        // calls Run.
        user.Ok();
        EXPECT_TRUE(page.Run());
        reports = page.TakeReports();
        // The block is copied out, because a test may pass settings that are gone when Run
        // returns.
        pages = ReadBlock<SpecialPagesData>(settings.Get(), kFeatureSpecialPages);
    }
    void ExpectList(std::vector<std::string> lines) {
        // The lines are captured by value, since the check runs much later, when the argument no
        // longer exists.
        user.Do([lines] { EXPECT_EQ(ReadList(), lines); });
    }
    void ExpectButtons(const char* buttons) {
        // Only the pointer is captured here, so the text must live until Run is over, as string
        // literals do.
        user.Do([=] { EXPECT_EQ(ReadButtons(), buttons); });
    }

    std::vector<std::string> reports;
    SpecialPagesData pages{};
};

TEST_F(SpecialPages, CoversAreAddedChangedAndDeleted) {
    // In an empty list there is nothing to move, change or delete, so Add stands alone.
    ExpectButtons("A");
    // Front and back cover are one choice and bring one report, but two rows in the list.
    user.Click(Cover(2));
    user.Click(Printing(3));
    user.Choose(kSource, u"Tray 2");
    user.Click(kAdd);
    ExpectList(
        {"> Front cover | Cover | Source: Tray 2, Type: Plain, Printing on the covers: Print "
         "both sides",
         "Back cover | Cover | Source: Tray 2, Type: Plain, Printing on the covers: Print both "
         "sides"});
    ExpectButtons("XR");
    // The back cover alone is a change of the covers that are there, so Change is offered and Add
    // is not.
    user.Click(Cover(1));
    ExpectButtons("CXR");
    user.Click(kUpdate);
    user.Do([] { EXPECT_EQ(RowsOf(kList).size(), 1u); });
    // The answer is queued before the click that brings up the question. No keeps the row and
    // makes no report, which is why only three reports come in the end.
    user.AnswerBox(IDNO);
    user.Click(kDelete);
    user.AnswerBox(IDYES);
    user.Click(kDelete);
    ExpectList({});
    ExpectButtons("A");
    Run(Settings());
    EXPECT_THAT(reports, ElementsAre("SpecialPages: Front and back cover",
                                     "SpecialPages: Back cover", "SpecialPages:"));
    EXPECT_EQ(pages.Cover.Mode, kCoverNone);
}

TEST_F(SpecialPages, SheetsArePutBetweenPages) {
    user.Choose(kKind, u"Inserted sheet");
    user.Do([] {
        EXPECT_FALSE(IsShown(Cover(0)) || IsShown(Printing(0)) || IsShown(Duplex(0)));
        // Sheets start out before the first page, where no page numbers are needed.
        EXPECT_FALSE(IsEnabled(kInsertPages));
    });
    user.Click(kAdd);
    ExpectButtons("XR");  // the list has this paper
    user.Click(kAfter);
    // The x is refused with a balloon and 52 stays in the field: the sheet added next stands at
    // page 52.
    user.Enter(kInsertPages, u"52x");
    user.Do([] { EXPECT_EQ(BalloonOf(kInsertPages).value().title, u"Page numbers only"); });
    user.Click(kAdd);
    user.Choose(kType, u"Thick");
    ExpectButtons("ACXR");
    // Change is offered while the editor has the page of the chosen row. At 51 the Thick sheet
    // would be a new one, so Add alone is left; with no page, neither is.
    user.Enter(kInsertPages, u"51");
    ExpectButtons("AXR");
    user.Enter(kInsertPages, u"");
    ExpectButtons("XR");
    // One click adds a sheet for each page, and the first new one becomes the chosen row. The
    // Plain sheet at 52 stays beside the Thick one.
    user.Enter(kInsertPages, u"7,52");
    user.Click(kAdd);
    ExpectList({"Before the first page | Inserted sheet | Source: Automatic, Type: Plain",
                "> 7 | Inserted sheet | Source: Automatic, Type: Thick",
                "52 | Inserted sheet | Source: Automatic, Type: Plain",
                "52 | Inserted sheet | Source: Automatic, Type: Thick"});
    user.Click(kBefore);
    ExpectButtons("XR");  // the list has this paper, though at another page
    user.PickRow(kList, 3);
    // Sheets trade places only within the same page: row 3 can go up to row 2, both at 52, but not
    // past row 1 at page 7. Add is enabled, as the same sheet may follow a page twice.
    ExpectButtons("UAXR");
    user.Click(kUp);
    ExpectButtons("DAXR");
    user.Choose(kSource, u"Tray 1");
    user.Click(kUpdate);
    Run(Settings());
    // Before the first page, at 7 and twice at 52 makes four. The moved Thick sheet, now from Tray
    // 1, is third, and the Plain one it passed is fourth.
    EXPECT_EQ(CountInserts(pages), 4);
    EXPECT_EQ(pages.Inserts[2].Type, 3);
    EXPECT_EQ(pages.Inserts[2].Source, 1);
    EXPECT_EQ(pages.Inserts[2].Page, 52);
    EXPECT_EQ(pages.Inserts[3].Type, 0);
}

TEST_F(SpecialPages, PagesArePrintedOnOtherPaper) {
    user.Choose(kKind, u"Other paper");
    user.Enter(kExceptionPages, u"3-9");
    user.Click(Duplex(1));
    user.Click(kAdd);
    ExpectButtons("XR");
    user.Choose(kSource, u"Tray 2");
    // The pages are still those of the chosen row, so other paper for them is a change, not an
    // addition.
    ExpectButtons("CXR");
    user.Click(kUpdate);
    // Page 5 is cut out of 3-9, which leaves 3-4 and 6-9 on the old paper. The last report
    // therefore counts three.
    user.Enter(kExceptionPages, u"5");
    user.Choose(kType, u"Thick");
    user.Click(kAdd);
    ExpectList({"3-4 | Other paper | Source: Tray 2, Type: Plain, Two-sided printing: One-sided",
                "> 5 | Other paper | Source: Tray 2, Type: Thick, Two-sided printing: One-sided",
                "6-9 | Other paper | Source: Tray 2, Type: Plain, Two-sided printing: One-sided"});
    Run(Settings());
    EXPECT_THAT(reports, ElementsAre("SpecialPages: Other paper: 1", "SpecialPages: Other paper: 1",
                                     "SpecialPages: Other paper: 3"));
    EXPECT_EQ(int{pages.Exceptions[2].FirstPage}, 6);
}

// Fills both lists to their limits. The exceptions take two pages and leave one free (1-2, 4-5,
// 7-8), so none adjoins the next.
constexpr SpecialPagesData MakeFullLists() {
    SpecialPagesData pages{};
    for (int i = 0; i < kMaxInserts; ++i) pages.Inserts[i] = {0, 1, static_cast<WORD>(i + 1)};
    for (int i = 0; i < kMaxExceptions; ++i) {
        const WORD page = static_cast<WORD>(3 * i + 1);
        pages.Exceptions[i] = {0, 1, page, static_cast<WORD>(page + 1), 0};
    }
    return pages;
}

// Nothing is added in part, and nothing that was there gets lost.
TEST_F(SpecialPages, FullListsTakeNoMore) {
    const CDevModeHolder settings = Settings();
    const SpecialPagesData full = MakeFullLists();
    WriteBlock(settings.Get(), kFeatureSpecialPages, full);
    user.Choose(kKind, u"Inserted sheet");
    user.Click(kAfter);
    // A page without a sheet would need one more record, so Add is disabled.
    user.Enter(kInsertPages, u"900");
    ExpectButtons("XR");
    user.Choose(kKind, u"Other paper");
    user.Choose(kSource, u"Tray 2");
    // Page 3 lies free between 1-2 and 4-5, so other paper for it would need a record of its own.
    user.Enter(kExceptionPages, u"3");
    ExpectButtons("XR");
    // This range swallows the records it covers and so needs fewer of them than before. It is
    // possible even in a full list, but isn't added here.
    user.Enter(kExceptionPages, u"1-900");
    ExpectButtons("AXR");
    Run(settings);
    // Comparing all bytes shows that typing and choosing without Add or Change leaves the block
    // alone.
    EXPECT_EQ(std::memcmp(&pages, &full, sizeof(full)), 0);
}

TEST_F(SpecialPages, TheEditorShowsTheChosenRow) {
    const CDevModeHolder settings = Settings();
    SpecialPagesData given{};
    // The list sorts by page whatever the order of the records: the sheet at 0 is row 0, the
    // exception row 1, the sheet at 7 row 2 and the back cover row 3.
    given.Inserts[0] = {3, 2, 7};
    given.Inserts[1] = {0, 1, 0};  // tickets bring them in any order
    // A first page of 0 is shown as 1, so the field reads "1-4".
    given.Exceptions[0] = {2, 3, 0, 4, 9};
    given.Cover = {kCoverBack, 3, 3, 6, {}};
    WriteBlock(settings.Get(), kFeatureSpecialPages, given);
    user.Do([] {
        EXPECT_EQ(SelectedRow(kList), 0);
        EXPECT_TRUE(IsChecked(kBefore));
        EXPECT_EQ(SelectedText(kSource), u"Tray 1");
    });
    user.PickRow(kList, 1);
    user.Do([] {
        EXPECT_EQ(SelectedText(kKind), u"Other paper");
        EXPECT_EQ(TextOf(kExceptionPages), u"1-4");
        EXPECT_TRUE(IsChecked(Duplex(1))) << "one-sided stands for a mode that nobody knows";
    });
    user.PickRow(kList, 2);
    user.Do([] {
        EXPECT_TRUE(IsChecked(kAfter));
        EXPECT_EQ(TextOf(kInsertPages), u"7");
    });
    user.PickRow(kList, 3);
    user.Do([] {
        EXPECT_TRUE(IsChecked(Cover(1)) && IsChecked(Printing(2)));
        EXPECT_EQ(SelectedText(kSource), u"Multi-purpose tray");
    });
    Run(settings);
    EXPECT_THAT(reports, IsEmpty()) << "looking changes nothing";
}

TEST_F(SpecialPages, OddRangesOfTicketsCanBeChanged) {
    const CDevModeHolder settings = Settings();
    SpecialPagesData given{};
    // Zeros at either end are read with care: 0 to 4 is shown as 1-4, and 7 to 0 as page 7 alone.
    // Typed text differs here, where "5-0" means 1-5.
    given.Exceptions[0] = {0, 1, 0, 4, 0};
    given.Exceptions[1] = {0, 1, 7, 0, 0};
    WriteBlock(settings.Get(), kFeatureSpecialPages, given);
    user.Choose(kType, u"Thick");
    user.Click(kUpdate);
    ExpectList({"> 1-4 | Other paper | Source: Tray 1, Type: Thick, Two-sided printing: One-sided",
                "7 | Other paper | Source: Tray 1, Type: Plain, Two-sided printing: One-sided"});
    Run(settings);
}

TEST_F(SpecialPages, PicturesTakeTheNextChoice) {
    user.Click(kPicture);
    user.Do([] { EXPECT_TRUE(IsChecked(Cover(1))); });
    // With a back cover the picture skips Printing(1) and goes from the first choice to the third.
    user.Click(Id(60));
    user.Do(
        [] { EXPECT_TRUE(IsChecked(Printing(2))) << "nothing is printed inside a back cover"; });
    user.Choose(kKind, u"Inserted sheet");
    // Here the same picture switches from before to after, which also enables the field for the
    // pages.
    user.Click(kPicture);
    user.Do([] { EXPECT_TRUE(IsChecked(kAfter) && IsEnabled(kInsertPages)); });
    user.Choose(kKind, u"Other paper");
    user.Click(kPicture);
    user.Click(Id(80));
    user.Do([] { EXPECT_TRUE(IsChecked(Duplex(1))); });
    Run(Settings());
    EXPECT_THAT(reports, IsEmpty());
}

// Below the covers come their source, their type and what is printed on them.
TEST_F(SpecialPages, TheKeyboardGoesFromTopToBottom) {
    user.Click(Cover(0));
    user.Press(VK_DOWN);
    // Three tabs lead from the covers over source and type to the printing, where Down skips the
    // choice a back cover lacks. One tab back is the type, and Down makes it Recycled. The source
    // is only passed and stays Automatic.
    for (int i = 0; i < 3; ++i) user.Press(VK_TAB);
    user.Press(VK_DOWN);
    user.Press(VK_TAB, {.shift = true});
    user.Press(VK_DOWN);
    user.Do([] {
        EXPECT_TRUE(IsChecked(Cover(1)) && IsChecked(Printing(2)));
        EXPECT_EQ(SelectedText(kSource), u"Automatic");
        EXPECT_EQ(SelectedText(kType), u"Recycled");
    });
    Run(Settings());
}

// The paper is tried among the other settings, which stay as they are.
TEST_F(SpecialPages, TheEditorKeepsToWhatFits) {
    const CDevModeHolder settings = Settings();
    // The copy is made before the page opens, to be compared with the settings afterwards.
    const CDevModeHolder before(settings->Clone(settings.Get(), kPlainCopy));
    user.Choose(kKind, u"Other paper");
    user.Choose(kSource, u"Tray 2");
    // The type chosen last wins: the source gives way and falls back to Automatic. Of the
    // two-sided modes one-sided remains.
    user.Choose(kType, u"Transparency");
    user.Do([] {
        EXPECT_EQ(SelectedText(kSource), u"Automatic") << "trays can't feed it";
        EXPECT_TRUE(IsEnabled(Duplex(1)));
        EXPECT_FALSE(IsEnabled(Duplex(2)) || IsEnabled(Duplex(3)));
    });
    user.OpenCombo(kType);
    user.Do([] {
        for (const Row& row : RowsOf(kType))
            EXPECT_EQ(row.image >= 0, row.text == u"Envelope") << ToUtf8(row.text);
    });
    user.Press(VK_ESCAPE);
    Run(settings);
    // All bytes of the settings are compared, not just the special pages, since trying a paper
    // must not leave traces in other features.
    EXPECT_EQ(std::memcmp(settings->GetDevModePtr(), before->GetDevModePtr(), settings->GetSize()),
              0);
}

TEST_F(SpecialPages, DefaultsComeBackWhenTheUserWantsThem) {
    const CDevModeHolder settings = Settings();
    auto usual = ReadBlock<SpecialPagesData>(settings.Get(), kFeatureSpecialPages);
    // One sheet is there from the start, so Defaults must end with this row and not with an empty
    // list.
    usual.Inserts[0] = {0, 7, 1};
    WriteBlock(settings.Get(), kFeatureSpecialPages, usual);
    user.Click(kAdd);  // a sheet is there already, of the same paper
    user.Click(kBefore);
    user.Choose(kType, u"Thick");
    user.Click(kAdd);
    // No leaves all three rows, the first one and the two just added. Only Yes brings the single
    // sheet back.
    user.AnswerBox(IDNO);
    user.Click(kReset);
    user.Do([] { EXPECT_EQ(RowsOf(kList).size(), 3u); });
    user.AnswerBox(IDYES);
    user.Click(kReset);
    user.Do([] { EXPECT_EQ(RowsOf(kList).size(), 1u); });
    Run(settings);
    EXPECT_EQ(std::memcmp(&pages, &usual, sizeof(usual)), 0);
}

// A layout that excludes special pages disables all of them.
TEST_F(SpecialPages, OtherSettingsCanExcludeThem) {
    const CDevModeHolder settings = Settings();
    PutWords(*settings.Get(), {kFeatureLayoutOptions, {kLayoutPoster}});
    user.Do([] {
        // Even Add is disabled, which is otherwise enabled in an empty list.
        EXPECT_EQ(ReadButtons(), "");
        EXPECT_FALSE(IsEnabled(kKind) || IsEnabled(Cover(0)) || IsEnabled(kInsertPages));
    });
    Run(settings);
}

}  // namespace
