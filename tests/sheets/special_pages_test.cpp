// Covers, sheets and pages on other paper among the other settings of a document, with the rules.
#include "blocks/cover_blocks.h"
#include "blocks/layout_blocks.h"
#include "platform/windows/input.h"
#include "tests/support/sheet_fixture.h"

namespace {

using testing::HasSubstr;

// Plays a user who adds, edits and deletes covers, inserted sheets and pages on other paper on the
// Covers page, and changes layout or paper on other pages in between. Checks inside user.Do run
// while the sheet is open and look at tips, selections and enabled controls. Checks after
// ShowDocument read the stored settings. Those settings last from one ShowDocument to the next
// within a test, so a second opening continues from the first. Changes to the printer model are
// made before the sheet opens.
const ControlName kList(u"SysListView32", 0);
const ControlName kKind = Field(u"Kind and place");
const ControlName kSource = Field(u"Source");
const ControlName kType = Field(u"Type");

std::string Tip() {
    return ToUtf8(TipNow() ? TipNow()->text : u"");
}

class SpecialPagesSheet : public SheetTest {
protected:
    // Reads the stored settings and not the open page, so edits show up here only after
    // ShowDocument has returned from an OK.
    SpecialPagesData Pages() {
        return ReadBlock<SpecialPagesData>(settings.Get(), kFeatureSpecialPages);
    }
    // The pointer has to rest on the disabled button first, since the reason is given in a tip.
    void ExpectRefused(LPCWSTR radio, const char* reason) {
        user.MoveTo(radio);
        user.Rest();
        user.Do([=] {
            EXPECT_FALSE(IsEnabled(radio));
            EXPECT_THAT(Tip(), HasSubstr(reason));
        });
    }
    // The rows of the open list that carry a sign.
    void ExpectSigns(const ControlName& list, std::vector<std::string> expected) {
        // The rows are read while the list is open. An image index below zero means no sign, and
        // Escape closes the list without choosing anything.
        user.OpenCombo(list);
        user.Do([=] {
            std::vector<std::string> marked;
            for (const Row& row : RowsOf(list))
                if (row.image >= 0) marked.push_back(ToUtf8(row.text));
            EXPECT_EQ(marked, expected);
        });
        user.Press(VK_ESCAPE);
    }
};

TEST_F(SpecialPagesSheet, ABookletTakesTheCoverAwayAndTellsWhy) {
    user.PickTab(u"Covers");
    user.Click(u"Add");
    user.PickTab(u"Layout");
    user.Choose(ControlName(u"ComboBoxEx32", 0), u"Booklet");
    user.Do([] { EXPECT_THAT(Tip(), HasSubstr("Front cover")); });
    user.PickTab(u"Covers");
    user.Do([] {
        EXPECT_TRUE(RowsOf(kList).empty());
        // With the cover gone and no longer possible, the editor has moved on to a kind that can
        // be added.
        EXPECT_EQ(SelectedText(kKind), u"Inserted sheet");
    });
    // The kind can still be picked, so that the user can find out why it is refused.
    user.Choose(kKind, u"Cover");
    user.Do([] { EXPECT_FALSE(IsEnabled(u"Add") || IsEnabled(kSource)); });
    ExpectRefused(u"Back cover", "Switch off booklet printing");
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_EQ(ReadBlock<LayoutOptionsData>(settings.Get(), kFeatureLayoutOptions).Type,
              kLayoutBooklet);
    EXPECT_EQ(Pages().Cover.Mode, kCoverNone);
}

TEST_F(SpecialPagesSheet, ACoverConstrainsOthersUntilItIsDeleted) {
    user.PickTab(u"Covers");
    user.Click(u"Print both sides");
    user.Click(u"Add");
    user.PickTab(u"Paper");
    user.Choose(Field(u"Paper size"), u"A3 (297 x 420 mm)");
    user.Do([] { EXPECT_EQ(Tip(), "") << "the cover follows"; });
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    // 8 is DMPAPER_A3: the cover has taken the paper size of the document without a tip.
    EXPECT_EQ(Pages().Cover.Size.Value, 8);
    // The first page has no setting of its own as long as a cover takes its place; deleting the
    // cover below enables it again.
    EXPECT_EQ(settings->GetFeatureState(kFeatureFirstPage, nullptr, kAllChecks), kStateDisabled);

    user.PickTab(u"Covers");
    // The answer is queued before the click because Delete asks for confirmation and waits for it.
    user.AnswerBox(IDYES);
    user.Click(u"Delete");
    user.PickTab(u"Paper");
    user.Choose(Field(u"Paper type"), u"Transparency");
    user.Do([] { EXPECT_EQ(Tip(), "") << "nothing is left of it to be corrected"; });
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_EQ(Pages().Cover.Mode, kCoverNone);
    EXPECT_EQ(settings->GetFeatureState(kFeatureFirstPage, nullptr, kAllChecks), kStateEnabled);
}

// Nor do the settings that any cover would change count against a single paper.
TEST_F(SpecialPagesSheet, SignsAndTipsTellRealConflicts) {
    settings.Attach(host.CreateDevMode(&printer, nullptr, true));
    WriteBlock(settings.Get(), kFeatureFirstPage, EndPageData{1, 0});
    user.PickTab(u"Covers");
    user.Click(u"Print outside");
    user.Choose(kSource, u"Tray 2");
    user.Do([] { EXPECT_EQ(Tip(), ""); });
    ExpectSigns(kSource, {});
    // Signs depend on what is chosen at the moment. With Tray 2 these three types conflict, while
    // no source conflicts with the current type.
    ExpectSigns(kType, {"Transparency", "Labels", "Envelope"});
    // Goes back first because Transparency, chosen next, is one of the types that conflict with
    // Tray 2.
    user.Choose(kSource, u"Automatic");
    user.Choose(kType, u"Transparency");
    ExpectRefused(u"Print both sides", "cover");
    user.Cancel();
    ShowDocument();
}

TEST_F(SpecialPagesSheet, AChoiceThatJumpsBackIsExplained) {
    user.PickTab(u"Covers");
    for (const LPCWSTR kind : {u"Cover", u"Inserted sheet", u"Other paper"}) {
        user.Choose(kKind, kind);
        user.Choose(kType, u"Transparency");
        user.Choose(kSource, u"Tray 2");
        user.Do([=] {
            // The source chosen last is the one that gives way: Transparency stays and Tray 2
            // turns into Automatic.
            EXPECT_EQ(SelectedText(kSource), u"Automatic") << ToUtf8(kind);
            EXPECT_THAT(Tip(), HasSubstr("These were changed"));
        });
    }
    // Nothing was added, so choices in the editor alone do not count as a change to the document.
    user.Do([] { EXPECT_FALSE(CanApply()); });
    user.Cancel();
    ShowDocument();
}

TEST_F(SpecialPagesSheet, SheetsFollowThePaperAndCanBeDeleted) {
    settings.Attach(host.CreateDevMode(&printer, nullptr, true));
    SpecialPagesData given = Pages();
    given.Inserts[0] = {0, 7, 1};
    given.Inserts[1] = {3, 2, 2};
    given.Exceptions[0] = {0, 7, 3, 3, 0};
    given.Exceptions[1] = {1, 7, 5, 6, 0};
    WriteBlock(settings.Get(), kFeatureSpecialPages, given);
    user.PickTab(u"Covers");
    // The higher row goes first, as deleting row 0 would move the others up. Row 2 is the first
    // exception and row 0 the first insert, so the second of each kind is left.
    for (const int row : {2, 0}) {
        user.PickRow(kList, row);
        user.AnswerBox(IDYES);
        user.Click(u"Delete");
    }
    user.PickTab(u"Paper");
    user.Choose(Field(u"Paper size"), u"A6 (105 x 148 mm)");
    user.PickTab(u"Covers");
    user.Do([] { EXPECT_EQ(SelectedText(kSource), u"Automatic") << "tray 2 can't feed it"; });
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    const SpecialPagesData pages = Pages();
    ASSERT_EQ(CountInserts(pages), 1);
    ASSERT_EQ(CountExceptions(pages), 1);
    EXPECT_EQ(pages.Inserts[0].Page, 2);
    // The insert that is left was given as {3, 2, 2}, without a 7, so its source was replaced when
    // the paper became A6.
    EXPECT_EQ(pages.Inserts[0].Source, 7);
    EXPECT_EQ(int{pages.Exceptions[0].FirstPage}, 5);
}

TEST_F(SpecialPagesSheet, AFixedCoverComesBackAndIsExplained) {
    control.AddConstraint(
        u"<feature name='DefaultDEVMODE' merge='true'><item name='CoverPage' COVER='1' "
        u"MODE='1' PAPERSOURCE='7'/></feature>");
    // The constraint supplies the cover and the lock keeps it: deleting it brings the row back,
    // and another type returns to Plain.
    control.SetAttribute(u"CoverPage", {}, u"LOCK", u"true");
    user.PickTab(u"Covers");
    user.AnswerBox(IDYES);
    user.Click(u"Delete");
    user.Do([] {
        EXPECT_EQ(RowsOf(kList).size(), 1u);
        EXPECT_THAT(Tip(), HasSubstr("administrator"));
    });
    user.Choose(kType, u"Recycled");
    user.Do([] {
        EXPECT_EQ(SelectedText(kType), u"Plain");
        EXPECT_THAT(Tip(), HasSubstr("administrator"));
    });
    // Other pages have nothing to do with it.
    user.Choose(kKind, u"Inserted sheet");
    user.Choose(kType, u"Transparency");
    user.Choose(kSource, u"Tray 2");
    user.Do([] {
        EXPECT_THAT(Tip(), testing::AllOf(HasSubstr("These were changed"),
                                          testing::Not(HasSubstr("administrator"))));
    });
    // Returning to the cover must not carry over the tip about the inserted sheet.
    user.Choose(kKind, u"Cover");
    user.Do([] { EXPECT_EQ(Tip(), "") << "the sheet's paper was no choice for the cover"; });
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_EQ(Pages().Cover.Mode, kCoverFront);
}

TEST_F(SpecialPagesSheet, APrinterWithoutCoversOffersASheet) {
    control.RemoveFeature(u"CoverPage");
    control.RemoveFeature(u"CoverOption");
    user.PickTab(u"Covers");
    user.Do([] {
        EXPECT_EQ(SelectedText(kKind), u"Inserted sheet");
        EXPECT_TRUE(IsEnabled(u"Add") && IsEnabled(kSource));
    });
    // The kind stays in the list with a sign, although the printer has no such feature.
    ExpectSigns(kKind, {"Cover"});
    user.Choose(kKind, u"Cover");
    user.Do([] { EXPECT_FALSE(IsEnabled(u"Add") || IsEnabled(kSource) || IsEnabled(kType)); });
    user.Cancel();
    ShowDocument();
}

}  // namespace
