/*
 * Checks dialogs from three sides: how dialog units become pixels, how a dialog is worked by keys
 * alone, and how a message box behaves when no script answers for it. The keyboard and message box
 * tests queue all their key presses first, since RunDialog and MessageBoxW play them and return
 * only once the dialog has ended. Checks in the middle are therefore queued as steps too. The
 * clicks that the dialog procedure hears collect in a static list, which is compared at the end.
 */
#include <gmock/gmock.h>

#include "platform/controls/button.h"
#include "platform/dialogs/dialog_units.h"
#include "platform/dialogs/dialog_window.h"
#include "platform/dialogs/message_box.h"
#include "platform/drawing/device_context.h"
#include "platform/machine/machine.h"
#include "platform/scripted_user/queries.h"
#include "platform/scripted_user/steps.h"
#include "platform/windows/input.h"
#include "platform/windows/painting.h"
#include "platform/windows/window_tree.h"
#include "tests/support/dialog_bytes.h"
#include "tests/support/probe_window.h"

using testing::ElementsAre;

namespace {

LONG_PTR NoAnswers(HWND, UINT message, WPARAM, LPARAM) {
    // TRUE for WM_INITDIALOG leaves the first focus to the dialog; everything else goes unhandled.
    return message == WM_INITDIALOG;
}

struct Units {
    int dpi;
    RECT units;
    RECT pixels;
};

TEST(DialogUnits, FollowTheFontOfTheTemplate) {
    // Four horizontal units make the font's base width, eight vertical ones its base height. At 96
    // dpi the base is 6 x 13, so 7 across gives 10.5 and rounds to 11, and 7 down gives 11.375 and
    // stays 11. Negative halves go away from zero: -7 becomes -11. At 144 dpi the base is 9 x 19.
    const Units cases[] = {
        {96, {4, 8, 8, 16}, {6, 13, 12, 26}},
        {96, {7, 7, 257, 14}, {11, 11, 386, 23}},  // halves go up
        {96, {-7, 0, 1, 1}, {-11, 0, 2, 2}},
        {144, {4, 8, 8, 16}, {9, 19, 18, 38}},
    };
    for (const auto& [dpi, units, pixels] : cases) {
        MachineScope machine;
        // Has to be set before the dialog is created, for its base units depend on it.
        machine->screen.dpi = dpi;
        const TemplateBytes bytes = DialogBytes(200, 100);
        const ProbeDesktop desktop;
        const HWND dialog =
            CreateDialogIndirectParamW(nullptr, bytes.Get(), desktop.root, NoAnswers, 0);
        ASSERT_TRUE(dialog);
        RECT rect = units;
        EXPECT_TRUE(MapDialogRect(dialog, &rect));
        EXPECT_THAT((std::vector{rect.left, rect.top, rect.right, rect.bottom}),
                    ElementsAre(pixels.left, pixels.top, pixels.right, pixels.bottom))
            << "at " << dpi;
    }
    RECT rect{4, 8, 8, 16};
    // Without a dialog there are no base units: the call fails and leaves the rectangle untouched.
    EXPECT_FALSE(MapDialogRect(nullptr, &rect));
    EXPECT_EQ(rect.right, 8);
}

TEST(DialogUnits, AreThoseOfTheStockFontToo) {
    const HDC context = GetDC(nullptr);
    SelectObject(context, GetStockObject(DEFAULT_GUI_FONT));
    const SIZE units = MeasureBaseUnits(context);
    ReleaseDC(nullptr, context);
    EXPECT_EQ(units.cx, 6);
    EXPECT_EQ(units.cy, 13);
}

// Everything in it can be reached by keys alone.
class Keyboard : public testing::Test {
protected:
    enum { kName = 100, kFirst, kSecond, kThird, kShare, kOff, kMore };

    Keyboard() {
        DialogTemplate layout{};
        layout.style = WS_POPUP | WS_CAPTION;
        layout.cx = 200;
        layout.cy = 150;
        constexpr DWORD kStop = WS_CHILD | WS_VISIBLE | WS_TABSTOP;
        // WS_GROUP on the first radio button and on the check box bounds the group of three. The
        // caption has no tab stop, its "&&" stands for a plain ampersand, and its letter leads to
        // the edit that follows it. The disabled button must be passed over by Tab.
        layout.items = {
            {0, WS_CHILD | WS_VISIBLE, 0, 0, 50, 10, 90, u"Static", u"&Name && more:"},
            {0, kStop, 50, 0, 50, 10, kName, u"Edit", u"text"},
            {0, kStop | BS_AUTORADIOBUTTON | WS_GROUP, 0, 20, 50, 10, kFirst, u"Button", u"&First"},
            {0, kStop | BS_AUTORADIOBUTTON, 0, 30, 50, 10, kSecond, u"Button", u"&Second"},
            {0, kStop | BS_AUTORADIOBUTTON, 0, 40, 50, 10, kThird, u"Button", u"Third"},
            {0, kStop | BS_AUTOCHECKBOX | WS_GROUP, 0, 50, 50, 10, kShare, u"Button", u"S&hare"},
            {0, kStop | WS_DISABLED, 0, 60, 50, 10, kOff, u"Button", u"Off"},
            {0, kStop, 0, 70, 50, 10, kMore, u"Button", u"&More"},
            {0, kStop, 0, 80, 50, 10, IDOK, u"Button", u"OK"},
            {0, kStop, 50, 80, 50, 10, IDCANCEL, u"Button", u"Cancel"},
        };
        // The list is static because the dialog procedure has no object to write to, so it would
        // otherwise keep the clicks of the test before.
        heard.clear();
        dialog_ = CreateDialogFrom(layout, nullptr, Procedure, 0);
        SendMessageW(GetDlgItem(dialog_, kSecond), BM_SETCHECK, BST_CHECKED, 0);
    }
    static LONG_PTR Procedure(HWND dialog, UINT message, WPARAM wParam, LPARAM) {
        if (message == WM_COMMAND && HIWORD(wParam) == BN_CLICKED) heard.push_back(LOWORD(wParam));
        // The id of the button becomes the result of RunDialog. Escape arrives here as IDCANCEL.
        if (message == WM_COMMAND && (LOWORD(wParam) == IDOK || LOWORD(wParam) == IDCANCEL))
            EndDialog(dialog, LOWORD(wParam));
        return message == WM_INITDIALOG;
    }
    int Focused() const { return GetDlgCtrlID(GetFocus()); }

    HWND dialog_;
    static inline std::vector<int> heard;
};

TEST_F(Keyboard, TabVisitsEachControlAndEachRadioGroupOnce) {
    std::vector<int> visited;
    ScriptedUser user;
    // Seven stops are noted, each before its Tab: six different controls and then the edit again.
    // The last Tab goes on to the chosen radio button, and Shift+Tab comes back from there.
    for (int i = 0; i < 7; ++i) {
        user.Do([&] { visited.push_back(Focused()); });
        user.Press(VK_TAB);
    }
    user.Press(VK_TAB, {.shift = true});
    user.Do([&] { visited.push_back(Focused()); });
    user.Press(VK_ESCAPE);
    EXPECT_EQ(RunDialog(dialog_, nullptr), IDCANCEL);
    EXPECT_THAT(visited, ElementsAre(kName, kSecond, kShare, kMore, IDOK, IDCANCEL, kName, kName));
}

TEST_F(Keyboard, ArrowsChooseWithinAGroup) {
    ScriptedUser user;
    // Tab reaches the second button, which is checked. Down chooses the third, Down again wraps to
    // the first, and Up wraps back to the third, each with a click of its own.
    user.Press(VK_TAB);
    user.Press(VK_DOWN);
    user.Press(VK_DOWN);
    user.Do([&] { EXPECT_TRUE(IsChecked(kFirst)); });
    user.Press(VK_UP);
    // A radio button has the focus, so Return ends the dialog with IDOK, although the template
    // marks no button as the default.
    user.Press(VK_RETURN);
    EXPECT_EQ(RunDialog(dialog_, nullptr), IDOK);
    EXPECT_THAT(heard, ElementsAre(kThird, kFirst, kThird, IDOK));
}

TEST_F(Keyboard, LettersPressWhatTheyMark) {
    ScriptedUser user;
    user.Press('H', {.alt = true});
    user.Press('F', {.alt = true});
    user.Do([&] { EXPECT_EQ(Focused(), kFirst); });
    user.Press('N', {.alt = true});  // a caption leads to the control behind it
    user.Do([&] { EXPECT_EQ(Focused(), kName); });
    // S is also the letter of the second radio button; without Alt it must not press it.
    user.Type(u"s");  // only text while an edit has the focus, over what was selected
    user.Do([&] { EXPECT_EQ(TextOf(kName), u"s"); });
    user.Press('M', {.alt = true});
    user.Press(VK_RETURN);  // the button with the focus, not the default one
    user.Press(VK_ESCAPE);
    RunDialog(dialog_, nullptr);
    EXPECT_THAT(heard, ElementsAre(kShare, kFirst, kMore, kMore, IDCANCEL));
}

// Without a script's answer a box is a dialog of its own, and its buttons and keys work.
TEST(MessageBox, IsDrawnForARealUser) {
    struct {
        UINT type;
        int key;
        bool alt;
        int answer;
    } const cases[] = {
        {MB_OK | MB_ICONEXCLAMATION, VK_ESCAPE, false, IDOK},
        {MB_YESNO | MB_ICONQUESTION, VK_RETURN, false, IDYES},
        {MB_YESNO | MB_RTLREADING, 'N', true, IDNO},
    };
    // Taken before the first box and compared after the last, so a window or drawing object left
    // behind by any of them would show.
    const ObjectCounts before = CountObjects();
    for (const auto& [type, key, alt, answer] : cases) {
        ScriptedUser user;
        SetMessageBoxAnswers(nullptr);
        // Had Escape closed the question, the answer would not be the expected one. MB_OK is 0 and
        // lacks the bit, so there Escape is the key under test and yields IDOK.
        if (type & MB_YESNO) user.Press(VK_ESCAPE);  // a question must be answered
        user.Press(key, {.alt = alt});
        EXPECT_EQ(MessageBoxW(nullptr, u"A text\nof two lines", u"Caption", type), answer);
    }
    EXPECT_EQ(CountObjects(), before);
}

}  // namespace
