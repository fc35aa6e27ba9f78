// What a user does with the settings of a document.
#include <algorithm>

#include "blocks/finishing_blocks.h"
#include "blocks/job_blocks.h"
#include "blocks/layout_blocks.h"
#include "platform/windows/input.h"
#include "platform/windows/input_events.h"
#include "platform/windows/window_place.h"
#include "settings/rules/field_copies.h"
#include "tests/support/sheet_fixture.h"

namespace {

// Plays a user's work on the document's property sheet and checks tips, greyed controls, focus and
// the settings that the application gets back. Steps on user are queued and run only when
// ShowDocument opens the sheet; it returns true after OK or Apply and false after a plain Cancel.
// Settings stay in the fixture between shows, so a second show starts from what the first one
// left. Lambdas given to Do outlive the helper that queued them and so copy what they need, unless
// it lives until the show ends.
class DocumentSheet : public SheetTest {};

TEST_F(DocumentSheet, ChangesOnSeveralPagesReachTheApplication) {
    user.PickTab(u"Paper");
    user.Choose(Field(u"Paper type"), u"Recycled");
    user.Do([] { EXPECT_TRUE(CanApply()); });
    user.Apply();
    user.Do([] { EXPECT_FALSE(CanApply()); });

    // Saving toner has its own density: the setting above follows, and the user reads why.
    user.PickTab(u"Quality");
    user.Click(u"Dark");
    user.Do([] { EXPECT_FALSE(TipNow()); });
    // The later choice wins: Toner saving stays On, the earlier Dark goes back to Normal, which is
    // 0 in the settings, and the tip names both the clash and the change.
    user.Click(u"On");
    user.Do([] {
        EXPECT_TRUE(CanApply());
        EXPECT_TRUE(IsChecked(u"Normal"));
        EXPECT_FALSE(IsEnabled(u"Dark"));
        ASSERT_TRUE(TipNow());
        EXPECT_EQ(TipNow()->text,
                  u"These settings don’t go together:\n  Print density: Dark\n  Toner saving: On\n"
                  u"These were changed:\n  Print density: Normal");
    });
    user.Click(u"More settings…");
    user.Do([] { EXPECT_FALSE(TipNow()) << "on top of the popup"; });
    user.Cancel();
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_EQ(Value(kFeaturePaperType), 1);
    EXPECT_EQ(Value(kFeaturePrintDensity), 0);
    EXPECT_EQ(Value(kFeatureTonerSave), 2);
}

TEST_F(DocumentSheet, ConflictTipsSpeakOfWhatTheUserCanSee) {
    // An empty text stands for no tip. Only the pointer is copied into the step, so callers must
    // pass text that lives until the show, such as a literal.
    const auto expectTip = [this](const char* text) {
        user.Do([=] { EXPECT_EQ(TipNow() ? ToUtf8(TipNow()->text) : "", text); });
    };
    // Runs the steps queued so far and cancels the sheet, so the next part doesn't inherit this
    // one's changes.
    const auto play = [this] {
        user.Cancel();
        ShowDocument();
    };
    user.PickTab(u"Paper");
    user.Click(u"Collate copies");
    user.PickTab(u"Finishing");
    // Collate was on, so the click above has turned it off; numbering needs it and turns it back
    // on.
    user.Click(u"Number the copies");
    expectTip(
        "These settings don’t go together:\n  Collate copies: Off\n  Number the copies\n"
        "These were changed:\n  Collate copies: On");
    play();

    // It stays while the list under the mouse renews its own tip, until the next change.
    user.PickTab(u"Finishing");
    user.Choose(Field(u"Staples"), u"2 staples");
    user.Choose(Field(u"Holes"), u"4 holes");
    user.Choose(Field(u"Edge"), u"Top");
    user.Do([] {
        ASSERT_TRUE(TipNow());
        EXPECT_THAT(ToUtf8(TipNow()->text),
                    testing::HasSubstr("These were changed:\n  Holes: Off"));
    });
    user.Choose(Field(u"Edge"), u"Left");
    expectTip("");
    play();

    // Typing is one change: its second digit doesn't take away what the first one has told.
    user.PickTab(u"Quality");
    user.Enter({u"Edit", 0}, u"7");
    user.PickTab(u"Paper");
    user.Click(u"Copies…");
    // The field sees 3 first and then 30. The clash arises at the 3, and the tip must still stand
    // after the 0.
    user.Enter(Field(u"In greyscale (0 to 999)"), u"30");
    user.Do([] {
        ASSERT_TRUE(TipNow());
        EXPECT_THAT(ToUtf8(TipNow()->text), testing::HasSubstr("Colour of single pages"));
    });
    user.Cancel();
    play();

    // Fields without effect go back: the number of pages of a single one, the type of no sheet.
    user.Choose(Field(u"Layout"), u"Several pages per side");
    user.Choose(Field(u"Layout"), u"One page per side");
    user.PickTab(u"Paper");
    user.Enter(Field(u"Scale"), u"50");
    expectTip("");
    user.PickTab(u"Covers");
    user.Click(u"First and last page…");
    user.Choose(Field(u"Paper source"), u"Tray 2");
    user.Choose(Field(u"Paper type"), u"Glossy");
    user.Choose(Field(u"Paper source"), u"As the other pages");
    expectTip("");
    user.Cancel();
    play();

    control.Variant(u"c1", u"simplex");
    // Load has to come after Variant to pick the variant up, and Release drops the settings that
    // were made for the model before it.
    printer.Load();
    settings.Release();
    user.Choose(Field(u"Layout"), u"Booklet, already arranged");
    user.Do([] {
        ASSERT_TRUE(TipNow());
        EXPECT_THAT(ToUtf8(TipNow()->text), testing::HasSubstr("Two-sided printing, by hand\n"));
    });
    play();
}

TEST_F(DocumentSheet, AChangeReachesSettingsOnOtherPages) {
    user.PickTab(u"Finishing");
    user.Choose(Field(u"Staples"), 1);
    user.PickTab(u"Paper");
    user.Choose(Field(u"Paper type"), u"Transparency");
    user.PickTab(u"Finishing");
    user.Do([] { EXPECT_EQ(SelectedRow(Field(u"Staples")), 0); });
    user.Cancel();
    ShowDocument();
}

TEST_F(DocumentSheet, CancelGivesBackWhatCame) {
    user.PickTab(u"Paper");
    user.Choose(Field(u"Paper type"), u"Recycled");
    user.Ok();
    EXPECT_TRUE(ShowDocument());

    // Back at the document's value there is nothing to apply.
    user.PickTab(u"Paper");
    user.Choose(Field(u"Paper type"), u"Thick");
    user.Do([] { EXPECT_TRUE(CanApply()); });
    user.Choose(Field(u"Paper type"), u"Recycled");
    user.Do([] { EXPECT_FALSE(CanApply()); });
    user.Choose(Field(u"Paper type"), u"Thick");
    user.Cancel();
    EXPECT_FALSE(ShowDocument());
    EXPECT_EQ(Value(kFeaturePaperType), 1);
}

TEST_F(DocumentSheet, WithoutPermissionNothingChanges) {
    constexpr ConstraintField percentage{kFeatureScaling, offsetof(ScalingData, Percentage)};
    settings.Attach(host.CreateDevMode(&printer, nullptr, true));
    // Written straight into the settings, past the range of the field. Showing the page must not
    // bend it to what the field can hold, as 900 has to come out again.
    WriteFeatureWord(settings.Get(), percentage, 900);
    user.PickTab(u"Paper");
    user.Do([] { EXPECT_FALSE(IsEnabled(Field(u"Paper type")) || CanApply()); });
    user.Ok();
    EXPECT_FALSE(ShowDocument(DM_NOPERMISSION));
    EXPECT_EQ(ReadField(settings.Get(), percentage), 900) << "though the field can't show it";
}

TEST_F(DocumentSheet, TheAdvancedSheetHasNoFavourites) {
    user.Do([] { EXPECT_EQ(RowsOf({u"SysTabControl32", 0}).front().text, u"Layout"); });
    user.Cancel();
    ShowDocument(DM_ADVANCED);
}

TEST_F(DocumentSheet, PopupsGiveTheirSettingsToThePage) {
    user.PickTab(u"Paper");
    // Several buttons bear the name Defaults, so this one is found by its neighbour.
    const ControlName resetPopup = Button(u"Defaults", Nearest::Behind, u"Output…");
    user.Do([=] { EXPECT_FALSE(IsEnabled(resetPopup)); });
    user.Click(u"Output…");
    user.Do([] { EXPECT_EQ(PageCount(), 2) << "without the page that has nothing to show"; });
    user.PickTab(u"Pages");
    user.Click(u"Skip blank pages");
    user.Cancel();
    user.Do([=] { EXPECT_FALSE(CanApply()); });

    user.Click(u"Output…");
    user.PickTab(u"Pages");
    user.Do([] { EXPECT_FALSE(IsChecked(u"Skip blank pages")); });
    user.Click(u"Skip blank pages");
    user.Ok();
    user.Do([=] {
        EXPECT_TRUE(CanApply());
        EXPECT_TRUE(IsEnabled(resetPopup));
    });
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_EQ(Value(kFeatureSkipBlankPages), 1);

    user.PickTab(u"Paper");
    user.AnswerBox(IDYES);
    user.Click(resetPopup);
    user.Do([=] { EXPECT_FALSE(IsEnabled(resetPopup)); });
    user.Click(u"Output…");
    user.Choose(Field(u"Staples"), u"1 staple");  // is on a page of its own too
    user.Ok();
    user.Do([=] { EXPECT_TRUE(IsEnabled(resetPopup)); });
    user.AnswerBox(IDYES);
    user.Click(resetPopup);
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_EQ(Value(kFeatureSkipBlankPages), 0);
    EXPECT_EQ(ReadBlock<StaplerData>(settings.Get(), kFeatureStapler).Kind, 0);
}

TEST_F(DocumentSheet, HelpSpeaksOfWhatTheUserIsAt) {
    user.PickTab(u"Paper");
    control.Record();
    user.Click(u"Collate copies");
    user.Press(VK_F1);
    user.PickTab(u"Quality");
    user.Click(u"More settings…");
    user.Help();
    user.Cancel();
    user.Click(u"Printer status");
    user.Cancel();
    ShowDocument();
    EXPECT_THAT(control.GetCalls(u"ShowHelp"),
                testing::ElementsAre(u"ShowHelp(collate, 0)", u"ShowHelp(true-type-mode, 0)"));
    EXPECT_THAT(control.GetCalls(u"LaunchStatusMonitor"), testing::SizeIs(1));
}

// A name that fills its field is followed by the job's password.
TEST_F(DocumentSheet, TheJobMonitorLearnsTheUserAndNoPassword) {
    settings.Attach(host.CreateDevMode(&printer, nullptr, true));
    auto job = ReadBlock<PrintHoldData>(settings.Get(), kFeaturePrintHold);
    // Fills the array to its last character, so no terminator is left inside it.
    std::ranges::fill(job.UserName, u'u');
    std::ranges::fill(job.Password, u'p');
    WriteBlock(settings.Get(), kFeaturePrintHold, job);
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    CRegistryHandler monitor(&printer, u"", 0, u"SampleJobsJM");
    // 21 is the length of the field. Reading on to the next terminator would append the p's of the
    // password.
    EXPECT_EQ(monitor.GetString(printer.GetPrinterName()), std::u16string(21, u'u'));
}

TEST_F(DocumentSheet, DevelopersSeeWhatApplyingChanges) {
    control.SetAttribute(u"Debug", {}, u"SHOWDMCHANGES", u"true");
    user.AnswerBox(IDOK);
    user.PickTab(u"Paper");
    user.Click(u"Collate copies");
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_THAT(ToUtf8(user.ShownBoxes().front().text), testing::HasSubstr("dmCollate"));
}

TEST_F(DocumentSheet, ResetButtonsAskAndCoverTheirPart) {
    user.PickTab(u"Paper");
    // Both buttons are called Defaults: the one before Collate copies resets the group with the
    // paper type, the other one the whole page.
    const ControlName resetGroup = Button(u"Defaults", Nearest::Before, u"Collate copies");
    const ControlName resetPage =
        Button(u"Defaults", Nearest::Before, u"Open the settings on this page");
    user.MoveTo(resetPage);
    user.Rest();
    user.Do([=] {
        EXPECT_FALSE(IsEnabled(resetGroup) || IsEnabled(resetPage));
        ASSERT_TRUE(TipNow());
        EXPECT_EQ(TipNow()->text, u"Everything on this page is at its default.");
    });
    user.Choose(Field(u"Paper type"), u"Recycled");
    user.Click(u"Collate copies");

    // No and Cancel must both leave Recycled in place. Each click brings a box, so each gets an
    // answer of its own.
    for (const int answer : {IDNO, IDCANCEL}) {
        user.AnswerBox(answer);
        user.Click(resetGroup);
        user.Do([] { EXPECT_EQ(SelectedText(Field(u"Paper type")), u"Recycled"); });
    }
    user.AnswerBox(IDYES);
    user.Click(resetGroup);
    user.Do([=] {
        EXPECT_EQ(SelectedText(Field(u"Paper type")), u"Plain");
        // Collate stands outside the group: it is still off after the group's reset, and on again
        // only after that of the page.
        EXPECT_FALSE(IsChecked(u"Collate copies"));
        EXPECT_FALSE(IsEnabled(resetGroup));
        EXPECT_TRUE(IsEnabled(resetPage));
    });
    user.AnswerBox(IDYES);
    user.Click(resetPage);
    user.Do([=] {
        EXPECT_TRUE(IsChecked(u"Collate copies"));
        EXPECT_FALSE(IsEnabled(resetPage));
        EXPECT_FALSE(CanApply());
    });
    user.Cancel();
    EXPECT_FALSE(ShowDocument());
}

TEST_F(DocumentSheet, OpensOnThePageThatTheUserChose) {
    const std::u16string box = u"Open the settings on this page";
    // On the page that opens by default the box is ticked and greyed: another page takes over only
    // when its own box is ticked.
    user.Do([=] { EXPECT_TRUE(IsChecked(box) && !IsEnabled(box)); });
    user.PickTab(u"Quality");
    user.Click(box);
    // The choice of the page is no print setting: it outlasts the Cancel.
    user.Cancel();
    ShowDocument();

    user.Do([=] { EXPECT_TRUE(WindowText(ActivePage()) == u"Quality" && IsChecked(box)); });
    // Unticking Quality makes Layout the opening page again, which the ticked box there and the
    // next show confirm.
    user.Click(box);
    user.PickTab(u"Layout");
    user.Do([=] { EXPECT_TRUE(IsChecked(box)); });
    user.Cancel();
    ShowDocument();

    user.Do([] { EXPECT_EQ(WindowText(ActivePage()), u"Layout"); });
    user.Cancel();
    ShowDocument();
}

TEST_F(DocumentSheet, CanBeUsedByKeyboardAlone) {
    const auto expectFocus = [this](LPCWSTR text) {
        user.Do([=] { EXPECT_EQ(WindowText(GetFocus()), text); });
    };
    // Past whatever lies between.
    const auto tabTo = [&](LPCWSTR text) {
        // The number of stops between isn't known when the steps are queued, so each press decides
        // at play time and does nothing once the focus has arrived. Twenty is the limit; if that
        // isn't enough, expectFocus fails.
        for (int press = 0; press < 20; ++press)
            user.Do([=] {
                if (WindowText(GetFocus()) != text) FeedKey(VK_TAB, true);
            });
        expectFocus(text);
    };
    user.PickTab(u"Colour");
    user.Press(VK_TAB, {.control = true});
    tabTo(u"Printer default");
    // One step below Printer default, which gives the 1 expected for kFeatureTonerSave; On was 2
    // in an earlier test.
    user.Press(VK_DOWN);
    tabTo(u"More settings…");
    user.Press(VK_SPACE);
    // The popup opens with the focus on its first setting, so one step selects As bitmaps, value
    // 1.
    user.Press(VK_DOWN);
    expectFocus(u"As bitmaps");
    // Enter confirms the popup alone; Alt+A then applies on the sheet, so the Escape further down
    // has nothing left to undo.
    user.Press(VK_RETURN);
    user.Press('A', {.alt = true});
    user.Do([] { EXPECT_FALSE(CanApply()); });
    tabTo(u"Printer status");
    user.Press(VK_TAB);
    expectFocus(u"OK");
    user.Press(VK_ESCAPE);
    EXPECT_TRUE(ShowDocument()) << "it was applied";
    EXPECT_EQ(Value(kFeatureTonerSave), 1);
    EXPECT_EQ(Value(kFeatureTrueTypeMode), 1);
}

class MonochromeSheet : public SheetTest {
protected:
    MonochromeSheet() : SheetTest(u"m1") {}
};

// An emptied field gets its smallest number when it is left, also by Enter.
TEST_F(MonochromeSheet, EnterPrintsNoErasedDigits) {
    user.Enter(Field(u"Copies (1 to 99)"), u"25");
    // 25 becomes 2 and then nothing. The result must be 1, the smallest number, and not the 2 that
    // the field held last.
    user.Press(VK_BACK);
    user.Press(VK_BACK);
    user.Press(VK_RETURN);
    EXPECT_TRUE(ShowDocument());
    EXPECT_EQ(Value(kFeatureCopies), 1);
}

// A button that greys itself leaves the keyboard to the next control, or to the list that it has
// changed.
TEST_F(DocumentSheet, TheFocusLeavesWhatIsDisabled) {
    const auto expectFocus = [this](ControlName control) {
        user.Do([=] { EXPECT_EQ(GetFocus(), control.Find()) << control.Description(); });
    };
    user.PickTab(u"Paper");
    user.Click(u"Collate copies");
    user.Apply();
    expectFocus(IDOK);
    user.AnswerBox(IDYES);
    user.Click(Button(u"Defaults", Nearest::Before, u"Open the settings on this page"));
    expectFocus(u"Open the settings on this page");

    const ControlName pages{u"SysListView32", 0};
    user.PickTab(u"Covers");
    user.Click(u"Add");
    expectFocus(pages);
    // Without Alt, a dialog takes a letter as a mnemonic if the focused control doesn't want
    // characters. Here the a would then press Apply, and CanApply would turn false.
    user.Type(u"a");
    user.Do([] { EXPECT_TRUE(CanApply()) << "a letter is for the list"; });
    user.AnswerBox(IDYES);
    user.Click(u"Delete");
    expectFocus(pages);
    user.Cancel();
    ShowDocument();
}

TEST_F(DocumentSheet, HighPagesFollowWheelAndKeyboard) {
    control.Variant(u"c1", u"more");
    printer.Load();
    const auto top = [] { return RectInParent(ControlName(u"As outlines").Find()).top; };
    LONG start = 0;
    user.PickTab(u"More settings");
    user.Click(u"As outlines");
    // Captured by reference, as start gets its value only while the steps run; both it and top
    // outlive the ShowDocument below.
    user.Do([&] { start = top(); });
    user.Wheel(-1);
    user.Do([&] {
        RECT visible{};
        GetClientRect(ActivePage(), &visible);
        EXPECT_LT(top(), start);
        EXPECT_LE(start - top(), visible.bottom) << "a step passes over no setting";
    });
    user.Wheel(1);
    user.Do([&] {
        const auto scroll = [&](WORD code, WORD position = 0) {
            // WM_VSCROLL wants the code in the low word of wParam and the position in the high
            // word. The result is the distance scrolled from the top: a drag to 40 gives 40 and a
            // line up then 39, so a line is one pixel.
            SendMessageW(ActivePage(), WM_VSCROLL, MAKELPARAM(code, position), 0);
            return start - top();
        };
        EXPECT_EQ(top(), start);
        EXPECT_EQ(scroll(SB_THUMBTRACK, 40), 40);
        EXPECT_EQ(scroll(SB_LINEUP), 39);
        // The distance of one page down. The check of SB_PAGEUP holds only if the page is high
        // enough that this step isn't cut short at the end.
        const LONG step = scroll(SB_PAGEDOWN) - 39;
        const LONG end = scroll(SB_BOTTOM);
        EXPECT_EQ(scroll(SB_LINEDOWN), end);
        EXPECT_EQ(scroll(SB_PAGEUP), end - step);
        EXPECT_EQ(scroll(SB_TOP), 0);
    });
    // Thirty presses must leave the focus on a control low enough for the page to have scrolled,
    // or the check against start fails.
    for (int i = 0; i < 30; ++i) user.Press(VK_TAB);
    user.Do([&] {
        EXPECT_LT(top(), start);
        RECT page{};
        RECT focus{};
        GetWindowRect(ActivePage(), &page);
        GetWindowRect(GetFocus(), &focus);
        EXPECT_TRUE(focus.top >= page.top && focus.bottom <= page.bottom);
    });
    user.Cancel();
    ShowDocument();
}

}  // namespace
