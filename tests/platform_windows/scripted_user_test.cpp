/*
 * Tests the scripted user itself: it fills in a sample dialog, answers boxes and file dialogs,
 * rests the mouse on controls and picks rows. Steps are queued and do nothing until a modal loop
 * or the user's own Run plays them in order, so a test queues them before the call that blocks.
 * What the steps did is read from the dialog's settings, from the records of shown boxes, or from
 * queries made inside a Do step. A step that cannot be done and a loop without an answer end in
 * two different exceptions.
 */
#include "platform/scripted_user/steps.h"

#include <gmock/gmock.h>

#include "platform/controls/list_view.h"
#include "platform/machine/clock.h"
#include "platform/machine/machine.h"
#include "platform/scripted_user/queries.h"
#include "platform/windows/input.h"
#include "tests/support/probe_window.h"
#include "tests/support/sample_dialog.h"

using testing::HasSubstr;

namespace {

TEST(ScriptedUser, OperatesEveryKindOfControlByRealInput) {
    const ObjectCounts before = CountObjects();
    SampleDialog dialog;
    ScriptedUser user;
    // Typed text goes to the control with the focus, so the click has to come before Type.
    user.Click(SampleDialog::kName);
    user.Type(u"Ada");
    user.Choose(SampleDialog::kPaper, u"Letter");
    user.Click(u"Staple");
    user.Click(SampleDialog::kLandscape);
    // Three steps up and one down make a net two, which ends at "copies 3".
    user.StepUp(SampleDialog::kArrows, 3);
    user.StepDown(SampleDialog::kArrows);
    user.Slide(SampleDialog::kDarkness, 8);
    // The settings count rows from 0 and the labels from 1: "Preset 17" is reported as preset 16
    // and "Tray 3" as tray 2.
    user.PickRow(SampleDialog::kPresets, u"Preset 17");
    user.PickTab(u"Changes");
    user.PickRow(SampleDialog::kTrays, u"Tray 3");
    // The point inside the control selects the part of the date that the 7 is typed into, which is
    // the day.
    user.Click(SampleDialog::kDate, {10, 10});
    user.Type(u"7");
    user.Ok();
    EXPECT_EQ(dialog.Run(), IDOK);
    EXPECT_EQ(dialog.settings,
              "name Ada, paper 3, staple 1, landscape 1, copies 3, darkness 8, preset 16, tab 1, "
              "tray 2, day 7");
    EXPECT_EQ(CountObjects(), before);
}

TEST(ScriptedUser, NamesTheStepThatCannotBeDone) {
    // The first three rows fail in a step. The last two run out of steps, once with the dialog
    // itself open and once with a box on top of it.
    const struct {
        std::function<void(ScriptedUser&)> step;
        const char* reason;
    } cases[] = {
        {[](ScriptedUser& user) { user.Click(u"Print"); },
         "Step 1, click \"Print\": there is no such control"},
        {[](ScriptedUser& user) { user.Choose(SampleDialog::kPaper, u"B7"); },
         "there is no such row"},
        {[](ScriptedUser& user) { user.Slide(SampleDialog::kDarkness, 50); },
         "the slider stops at 10"},
        {[](ScriptedUser&) {}, "Printing Preferences"},
        {[](ScriptedUser& user) {
             user.Do([] { MessageBoxW(GetActiveWindow(), u"Overwrite?", u"Presets", MB_YESNO); });
         },
         "Overwrite?"},
    };
    for (const auto& row : cases) {
        const ObjectCounts before = CountObjects();
        SampleDialog dialog;
        // A new user for each case, so the numbering in the messages starts at step 1 again.
        ScriptedUser user;
        row.step(user);
        try {
            dialog.Run();
            ADD_FAILURE() << "went on without: " << row.reason;
        } catch (const StepFailed& problem) {
            EXPECT_THAT(problem.what(), HasSubstr(row.reason));
            // Checked in the other direction too: the row's text may hold the whole message, step
            // number included, while Reason() is just its last part.
            EXPECT_THAT(row.reason, HasSubstr(problem.Reason()));
        } catch (const UnansweredLoop& problem) {
            EXPECT_THAT(problem.what(), HasSubstr(row.reason));
        }
        EXPECT_EQ(CountObjects(), before);
    }
}

TEST(ScriptedUser, AnswersBoxesAndFileDialogsAndRemembersWhatTheyShowed) {
    ScriptedUser user;
    // The answer must be waiting before MessageBoxW is called, because that call does not return
    // without one.
    user.AnswerBox(IDYES);
    EXPECT_EQ(MessageBoxW(nullptr, u"Overwrite?", u"Presets", MB_YESNO | MB_ICONQUESTION), IDYES);
    EXPECT_EQ(user.ShownBoxes().at(0).text, u"Overwrite?");
    EXPECT_EQ(user.ShownBoxes().at(0).type, MB_YESNO | MB_ICONQUESTION);

    WCHAR path[MAX_PATH] = u"";
    OPENFILENAMEW request{};
    request.lStructSize = sizeof request;
    // A filter is a list of strings closed by an empty one; the literal's own terminator supplies
    // the second null.
    request.lpstrFilter = u"Presets\0*.ucs\0";
    request.lpstrFile = path;
    request.nMaxFile = MAX_PATH;
    // Answers are used up in the order they were given: the first request gets the path, the
    // second is cancelled.
    user.AnswerFile(u"C:\\Windows\\office.ucs");
    user.CancelFile();
    EXPECT_TRUE(GetSaveFileNameW(&request));
    EXPECT_EQ(std::u16string(path), u"C:\\Windows\\office.ucs");
    EXPECT_FALSE(GetSaveFileNameW(&request));
    // The length is given because of the null in the middle: 7 characters, the null and 5 more
    // make 13.
    EXPECT_EQ(user.ShownFileDialogs().at(1).filter, std::u16string(u"Presets\0*.ucs", 13));
    EXPECT_TRUE(user.AllUsed());
}

TEST(ScriptedUser, LetsTimePassOnlyByItsStepsAndSeesTheTipOfWhatItRestsOn) {
    SampleDialog dialog;
    ScriptedUser user;
    HWND tip = nullptr;
    // The dialog's window exists only while Run is active, so the tip has to be made inside a
    // step.
    user.Do([&] {
        const HWND window = GetActiveWindow();
        tip = CreateWindowExW(0, u"tooltips_class32", nullptr, 0, 0, 0, 0, 0, window, nullptr,
                              nullptr, nullptr);
        TOOLINFOW tool{};
        tool.cbSize = kToolInfoSize;
        tool.uFlags = TTF_SUBCLASS | TTF_IDISHWND;
        tool.hwnd = window;
        tool.uId = reinterpret_cast<UINT_PTR>(GetDlgItem(window, SampleDialog::kPaper));
        tool.lpszText = u"Size of the paper";
        SendMessageW(tip, TTM_ADDTOOLW, 0, reinterpret_cast<LPARAM>(&tool));
        EXPECT_EQ(TipsOf(window).size(), 1u);
    });
    const ULONGLONG start = GetTickCount64();
    user.MoveTo(SampleDialog::kPaper);
    user.Do([&] {
        // Opening the dialog and moving the mouse have taken no time at all.
        EXPECT_EQ(GetTickCount64(), start);
        EXPECT_FALSE(TipNow());
    });
    user.Rest();
    user.Do([] { EXPECT_EQ(TipNow().value().text, u"Size of the paper"); });
    user.Wait(60000);
    user.Do([&] {
        EXPECT_FALSE(TipNow());
        // Of the 60600 milliseconds, 60000 come from Wait and the other 600 from Rest.
        EXPECT_EQ(GetTickCount64(), start + 60600);
    });
    user.Cancel();
    dialog.Run();
}

TEST(ScriptedUser, ScrollsAListViewToTheRowItPicks) {
    const ProbeDesktop desktop;
    const HWND view = CreateWindowExW(0, u"SysListView32", u"", WS_CHILD | WS_VISIBLE | LVS_REPORT,
                                      0, 0, 200, 100, desktop.root, ChildId(1), nullptr, nullptr);
    LVCOLUMNW column{};
    column.mask = LVCF_WIDTH | LVCF_TEXT;
    column.cx = 100;
    column.pszText = const_cast<LPWSTR>(u"Page");
    SendMessageW(view, LVM_INSERTCOLUMNW, 0, reinterpret_cast<LPARAM>(&column));
    for (int i = 0; i < 40; ++i) {
        std::u16string text = ToWide("page " + std::to_string(i));
        LVITEMW row{};
        row.mask = LVIF_TEXT | LVIF_PARAM;
        row.iItem = i;
        row.pszText = text.data();
        // Ten times the index, so that reading back row 3 gives 30 and cannot be mistaken for its
        // position.
        row.lParam = i * 10;
        SendMessageW(view, LVM_INSERTITEMW, 0, reinterpret_cast<LPARAM>(&row));
    }
    ScriptedUser user;
    // Goes far down, then to the row just above, a little further up and nearly to the top, so the
    // view has to scroll in both directions.
    for (const int row : {25, 24, 20, 3}) {
        user.PickRow(1, ToWide("page " + std::to_string(row)));
        // No dialog is open here, so the user plays its queued steps itself.
        user.Run();
        EXPECT_EQ(SelectedRow(1), row);
    }
    EXPECT_EQ(RowsOf(1).at(3).data, 30);
}

TEST(ScriptedUser, ReadsALayoutInDialogUnitsAtAnyResolution) {
    for (const int dpi : {96, 144}) {
        // A new machine for each resolution, set up before the dialog is built. The expected
        // numbers stay the same because they are dialog units, not pixels.
        MachineScope machine;
        machine->screen.dpi = dpi;
        SampleDialog dialog;
        ScriptedUser user;
        user.Do([] {
            const RECT place = PlaceOf(SampleDialog::kStaple);
            EXPECT_EQ(place.left, 14);
            EXPECT_EQ(place.top, 60);
            EXPECT_EQ(place.right, 144);
            EXPECT_EQ(place.bottom, 72);
        });
        user.CloseBox();
        EXPECT_EQ(dialog.Run(), IDCANCEL);
    }
}

}  // namespace
