/*
 * Plays a user's keys and clicks on edit fields and on the arrows beside them, then compares text,
 * caret, pixels and windows. Steps given to a ScriptedUser are queued and take effect in Run or in
 * the loop of a dialog, so a test can record them before the window exists. The typing cases share
 * one test body and the same initial text. The others look at drawing, dialogs, balloons and the
 * arrows' position.
 */
#include "platform/controls/edit.h"

#include <gmock/gmock.h>

#include "platform/controls/up_down.h"
#include "platform/dialogs/dialog_template.h"
#include "platform/dialogs/dialog_window.h"
#include "platform/drawing/text_drawing.h"
#include "platform/machine/machine.h"
#include "platform/scripted_user/queries.h"
#include "platform/scripted_user/steps.h"
#include "platform/windows/input.h"
#include "tests/support/control_page.h"

namespace {

constexpr int kEdit = 1;
constexpr int kArrows = 2;

// One row of the typing test. The field starts with "one two" and the caret at 0; style is added
// to the usual one. The caret counts UTF-16 units, so a line break counts as 2.
struct Typing {
    const char* name;
    DWORD style;
    void (*type)(ScriptedUser& user);
    const char16_t* text;
    int caret;
};
// Found by googletest through the type of its argument, so that a failure prints the name of the
// row.
void PrintTo(const Typing& row, std::ostream* out) {
    *out << row.name;
}

constexpr Typing kTyping[] = {
    {"InTheMiddle", 0,
     [](ScriptedUser& user) {
         // Home and one step to the right put the caret behind "o"; after the "X" it stands at 2.
         user.Press(VK_HOME);
         user.Press(VK_RIGHT);
         user.Type(u"X");
     },
     u"oXne two", 2},
    {"OverASelection", 0,
     [](ScriptedUser& user) {
         // A word is taken with the blank behind it: "one " is selected, and "1" replaces all four
         // characters.
         user.Press(VK_HOME);
         user.Press(VK_RIGHT, {.control = true, .shift = true});
         user.Type(u"1");
     },
     u"1two", 1},
    {"DeletingAWord", 0,
     [](ScriptedUser& user) {
         // The first key removes "one " and the second, without Control, just the "t".
         user.Press(VK_HOME);
         user.Press(VK_DELETE, {.control = true});
         user.Press(VK_DELETE);
     },
     u"wo", 0},
    {"CutAndPaste", 0,
     [](ScriptedUser& user) {
         // The double click selects "two", and cutting it leaves "one ". Pasting twice puts the
         // caret at 4 + 3 + 3 = 10.
         user.DoubleClick(kEdit);
         user.Press('X', {.control = true});
         user.Press(VK_END);
         user.Press('V', {.control = true});
         user.Press('V', {.control = true});
     },
     u"one twotwo", 10},
    {"OnlyTheFirstPastedLine", 0, [](ScriptedUser& user) { user.Paste(u"a\r\nb"); }, u"aone two",
     1},
    {"WholeCharacters", 0,
     [](ScriptedUser& user) {
         // This character takes two UTF-16 units. Left must pass both and Delete must remove both,
         // or half of it would remain in the text.
         user.Paste(u"\U0001F5A8");
         user.Press(VK_LEFT);
         user.Press(VK_DELETE);
     },
     u"one two", 0},
    {"SeveralLines", ES_MULTILINE,
     [](ScriptedUser& user) {
         // The caret is behind "x" in column 1. Up keeps the column, so "y" lands behind the first
         // "o".
         user.Press(VK_END);
         user.Press(VK_RETURN);
         user.Type(u"x");
         user.Press(VK_UP);
         user.Type(u"y");
     },
     u"oyne two\r\nx", 2},
    {"TakingBackWhatWasTyped", 0,
     [](ScriptedUser& user) {
         // Typing "xy" counts as one step. Control+Z removes both letters and leaves the deletions
         // before them as they are.
         user.Press(VK_END);
         user.Press(VK_BACK);
         user.Press(VK_BACK);
         user.Type(u"xy");
         user.Press('Z', {.control = true});
     },
     u"one t", 5},
    {"TakingBackTheTakingBack", 0,
     [](ScriptedUser& user) {
         // The second Control+Z reverses the first, so "two" returns and disappears again.
         user.DoubleClick(kEdit);
         user.Press(VK_DELETE);
         user.Press('Z', {.control = true});
         user.Press('Z', {.control = true});
     },
     u"one ", 4},
};

class EditTyping : public testing::TestWithParam<Typing> {};

TEST_P(EditTyping, LeavesTextAndCaret) {
    MachineScope machine;
    ControlPage page;
    const HWND edit = page.Add(u"Edit", u"one two", GetParam().style, {0, 0, 60, 60}, kEdit);
    // Keys go to the window with the focus, so it must be set before the steps run.
    SetFocus(edit);
    ScriptedUser user;
    GetParam().type(user);
    user.Run();
    EXPECT_EQ(TextOf(kEdit), GetParam().text);
    // The high word is the end of the selection, which is the caret when nothing is selected.
    EXPECT_EQ(HIWORD(Tell(edit, EM_GETSEL)), GetParam().caret);
}

// The names become part of the test names, where googletest accepts letters, digits and
// underscores but no blanks.
INSTANTIATE_TEST_SUITE_P(All, EditTyping, testing::ValuesIn(kTyping),
                         [](const auto& info) { return std::string(info.param.name); });

// Callers make the window as high as its text.
TEST(Edit, ShowsWholeLinesOnly) {
    ControlPage page;
    const int line = LineHeight(GetStockObject(DEFAULT_GUI_FONT));
    const HWND edit = page.Add(u"Edit", u"one\r\ntwo", ES_MULTILINE, {0, 0, 60, 2 * line}, kEdit);
    // Looks for a dark pixel below the first line, so the "one" above can't be mistaken for the
    // second line.
    const auto showsSecondLine = [&] {
        const Surface picture = WindowPicture(edit);
        for (int y = line; y < picture.Height(); ++y)
            for (int x = 0; x < picture.Width(); ++x)
                if (picture.At(x, y).red < 128) return true;
        return false;
    };
    EXPECT_TRUE(showsSecondLine());
    // One pixel less than two lines is enough to hide the second line as a whole.
    MoveWindow(edit, 0, 0, 60, 2 * line - 1, TRUE);
    EXPECT_FALSE(showsSecondLine());
}

TEST(Edit, HasOneGroundUpToItsBorder) {
    ControlPage page;
    const HWND edit = page.Add(u"Edit", u"", 0, {0, 0, 60, 20}, kEdit, WS_EX_CLIENTEDGE);
    const auto groundAt = [&](int x) { return ToColor(WindowPicture(edit).At(x, 10)); };
    const COLORREF writable = groundAt(30);
    EXPECT_EQ(groundAt(1), writable);
    // The new ground must reach the edge at column 1 as well as the middle at 30, without a strip
    // of the old colour.
    Tell(edit, EM_SETREADONLY, TRUE);
    EXPECT_NE(groundAt(1), writable);
    EXPECT_EQ(groundAt(1), groundAt(30));
}

// Enter belongs to the dialog, so that a text of several lines needs a key of its own.
TEST(Edit, BeginsALineByControlEnterInADialog) {
    constexpr int kComment = 100;
    DialogTemplate layout{.style = WS_POPUP | WS_VISIBLE, .cx = 100, .cy = 60};
    layout.items = {{0, WS_CHILD | WS_VISIBLE | WS_TABSTOP | ES_MULTILINE, 0, 0, 90, 40, kComment,
                     u"Edit", u"b"}};
    const auto ends = [](HWND dialog, UINT message, WPARAM wParam, LPARAM) -> LONG_PTR {
        return message == WM_COMMAND && LOWORD(wParam) == IDOK && EndDialog(dialog, IDOK);
    };
    std::u16string text;
    ScriptedUser user;
    user.Press(VK_HOME);
    user.Type(u"a");
    user.Press(VK_RETURN, {.control = true});
    // The text is read as a step, while the dialog is open, because its controls are gone once
    // RunDialog returns.
    user.Do([&] { text = TextOf(kComment); });
    const HWND dialog = CreateDialogFrom(layout, nullptr, ends, 0);
    // This step needs the handle and so is added after the dialog was made. It still runs last,
    // inside RunDialog, and ends the loop.
    user.Do([&] { SendMessageW(dialog, WM_COMMAND, IDOK, 0); });
    RunDialog(dialog, nullptr);
    EXPECT_EQ(text, u"a\r\nb");
}

TEST(Edit, KeepsItsBalloonUntilTheNextKey) {
    ControlPage page;
    const HWND edit = page.Add(u"Edit", u"", 0, {0, 0, 100, 20}, kEdit);
    SetFocus(edit);
    const EDITBALLOONTIP tip{sizeof tip, u"Title", u"Not this", 3};
    EXPECT_TRUE(Tell(edit, EM_SHOWBALLOONTIP, 0, &tip));
    ASSERT_TRUE(ShownBalloonTip(edit));
    EXPECT_EQ(ShownBalloonTip(edit)->text, u"Not this");
    // The balloon is a top-level window of its own beside the page, hence two.
    EXPECT_EQ(TopLevelWindows().size(), 2u);
    ScriptedUser user;
    // Home changes nothing in an empty field, so it is the key itself that closes the balloon and
    // not a new text.
    user.Press(VK_HOME);
    user.Run();
    EXPECT_FALSE(ShownBalloonTip(edit));
    EXPECT_EQ(TopLevelWindows().size(), 1u);
}

// The arrows take their room from the edit made before them and only tell what the user wants.
TEST(UpDown, ServesTheEditBeforeIt) {
    ControlPage page;
    const HWND edit = page.Add(u"Edit", u"12", 0, {20, 20, 80, 40}, kEdit);
    // Both get the same rectangle. UDS_AUTOBUDDY picks the control made just before, so the order
    // of the two calls matters, and the edit gives up its right part to the arrows.
    const HWND arrows =
        page.Add(u"msctls_updown32", u"", UDS_AUTOBUDDY | UDS_ARROWKEYS | UDS_ALIGNRIGHT,
                 {20, 20, 80, 40}, kArrows);
    EXPECT_EQ(RectInParent(edit).right, RectInParent(arrows).left);
    EXPECT_EQ(RectInParent(arrows).right, 80);

    int refused = 0;
    // Only UDN_DELTAPOS is answered. A result other than 0 forbids the step, and refused is
    // captured by reference so that a later step can switch it.
    page.root.answer = [&](UINT message, WPARAM, LPARAM lParam) -> std::optional<LRESULT> {
        if (message != WM_NOTIFY || reinterpret_cast<NMHDR*>(lParam)->code != UDN_DELTAPOS)
            return std::nullopt;
        return refused;
    };
    Tell(arrows, UDM_SETRANGE32, 0, 20);
    Tell(arrows, UDM_SETPOS, 0, 5);
    SetFocus(edit);
    ScriptedUser user;
    user.Press(VK_UP);
    user.StepUp(kArrows);
    user.Do([&] { refused = 1; });
    user.StepUp(kArrows);
    user.Run();
    // From 5 the Up key leads to 6 and the first click to 7; the refused click changes nothing.
    EXPECT_EQ(Tell(arrows, UDM_GETPOS), 7);
    // Without UDS_SETBUDDYINT the arrows don't write their position into the edit.
    EXPECT_EQ(TextOf(kEdit), u"12");
}

}  // namespace
