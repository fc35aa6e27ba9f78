// What a control tells its parent, and when: for every class the same action by the user and by
// code. The driver's handlers are written for exactly these sequences.
#include <gmock/gmock.h>

#include "platform/controls/button.h"
#include "platform/controls/combo_box_ex.h"
#include "platform/controls/custom_draw.h"
#include "platform/controls/edit.h"
#include "platform/controls/list_box.h"
#include "platform/controls/static_text.h"
#include "platform/controls/tab_control.h"
#include "platform/controls/track_bar.h"
#include "platform/controls/up_down.h"
#include "platform/scripted_user/queries.h"
#include "platform/scripted_user/steps.h"
#include "platform/windows/input.h"
#include "tests/support/probe_window.h"

using testing::ElementsAre;

namespace {

// Every control under test gets this id. The functions in the case table capture nothing and find
// their control by it.
constexpr int kId = 100;

LRESULT Tell(HWND control, UINT message, WPARAM wParam = 0, LPARAM lParam = 0) {
    return SendMessageW(control, message, wParam, lParam);
}
// Takes strings and structures by address, which spares the callers the cast to LPARAM.
LRESULT Tell(HWND control, UINT message, WPARAM wParam, const void* record) {
    return Tell(control, message, wParam, reinterpret_cast<LPARAM>(record));
}

// One event as a word, with what the control answers at that very moment.
struct EventName {
    const char16_t* className;
    UINT code;
    const char* name;
    // The message sent to the control when the event arrives; its answer follows the name, so
    // "change 2" means that the text already has two characters. 0 records the name alone.
    UINT question;
};
// The class is part of the key because codes repeat between classes: BN_CLICKED and STN_CLICKED
// are both 0, CBN_SELCHANGE and LBN_SELCHANGE both 1.
constexpr EventName kCommands[] = {
    {u"Button", BN_CLICKED, "clicked", BM_GETCHECK},
    {u"Static", STN_CLICKED, "clicked", 0},
    {u"Edit", EN_SETFOCUS, "focus", 0},
    {u"Edit", EN_UPDATE, "update", WM_GETTEXTLENGTH},
    {u"Edit", EN_CHANGE, "change", WM_GETTEXTLENGTH},
    {u"ComboBoxEx32", CBN_DROPDOWN, "dropdown", CB_GETCURSEL},
    {u"ComboBoxEx32", CBN_SELENDOK, "selendok", CB_GETCURSEL},
    {u"ComboBoxEx32", CBN_SELCHANGE, "selchange", CB_GETCURSEL},
    {u"ComboBoxEx32", CBN_EDITCHANGE, "editchange", WM_GETTEXTLENGTH},
    {u"ListBox", LBN_SELCHANGE, "selchange", LB_GETCURSEL},
};

std::string NameOf(HWND control, UINT code) {
    for (const EventName& event : kCommands)
        if (event.code == code && IsOfClass(control, event.className))
            return event.question ? std::string(event.name) + " " +
                                        std::to_string(Tell(control, event.question))
                                  : event.name;
    // A code missing from the table still enters the record by its number, so an unexpected
    // command fails the comparison instead of getting lost.
    return "command " + std::to_string(code);
}

// Stands in for the driver's window: it writes down what its one child reports, in order, as a
// list of words that a test compares as a whole. On request it destroys the child in the middle of
// a report.
class Parent {
public:
    Parent() {
        // The handler keeps a pointer to this object, so a Parent has to stay where it was
        // constructed.
        desktop_.root.answer = [this](UINT message, WPARAM wParam,
                                      LPARAM lParam) -> std::optional<LRESULT> {
            Note(message, wParam, lParam);
            // The parent only listens and gives no result of its own. The tab control, for one,
            // still goes on from "changing" to "change".
            return std::nullopt;
        };
    }

    HWND Add(std::u16string_view className, DWORD style) {
        const int height = className == u"ListBox" ? 80 : 24;
        // The class name is passed on as a bare pointer, so the view must end in a null character,
        // as the literals of the case table do. The text has 16 characters, and the lengths
        // expected of the edits count from there.
        return CreateWindowExW(WS_EX_NOPARENTNOTIFY, className.data(), u"text at creation",
                               WS_CHILD | WS_VISIBLE | style, 20, 20, 160, height, desktop_.root,
                               ChildId(kId), nullptr, nullptr);
    }

    // Empties the record as it returns it, so each call covers just what came since the one
    // before.
    std::string Heard() { return std::exchange(heard_, ""); }

    int endsControlAt = -1;  // the number of the notification that the control doesn't outlive

private:
    void Note(UINT message, WPARAM wParam, LPARAM lParam) {
        std::string event;
        if (message == WM_COMMAND) {
            EXPECT_EQ(LOWORD(wParam), kId);
            event = NameOf(reinterpret_cast<HWND>(lParam), HIWORD(wParam));
        }
        // The position is asked of the bar because the message carries one only for the two thumb
        // codes.
        if (message == WM_HSCROLL)
            event = "scroll " + std::to_string(LOWORD(wParam)) + " at " +
                    std::to_string(Tell(reinterpret_cast<HWND>(lParam), TBM_GETPOS));
        if (message == WM_NOTIFY) {
            // NMHDR is the first member of every notification record. The code has to be known
            // before the pointer may be read as a larger one such as NMUPDOWN.
            const auto& header = *reinterpret_cast<const NMHDR*>(lParam);
            if (header.code == UDN_DELTAPOS)
                event =
                    "delta " + std::to_string(reinterpret_cast<const NMUPDOWN*>(lParam)->iDelta);
            if (header.code == NM_RELEASEDCAPTURE) event = "released";
            if (header.code == TCN_SELCHANGING) event = "changing";
            if (header.code == TCN_SELCHANGE)
                event = "change " + std::to_string(Tell(header.hwndFrom, TCM_GETCURSEL));
        }
        // Messages that got no name above leave no trace and don't count towards endsControlAt.
        if (event.empty()) return;
        if (!heard_.empty()) heard_ += ", ";
        heard_ += event;
        // Destroys the control while it is still inside its own notification. The count starts at
        // 0, so the default of -1 never matches.
        if (count_++ == endsControlAt) DestroyWindow(GetDlgItem(desktop_.root, kId));
    }

    ProbeDesktop desktop_;
    std::string heard_;
    int count_ = 0;
};

// Gives three rows to the classes that have rows and leaves other controls as they are. Nothing
// gets selected in a combo box, which is why the cases expect "dropdown -1".
void FillRows(HWND control) {
    for (const char16_t* text : {u"zero", u"one", u"two"}) {
        if (IsOfClass(control, u"ListBox")) Tell(control, LB_ADDSTRING, 0, text);
        if (IsOfClass(control, u"ComboBoxEx32")) {
            COMBOBOXEXITEMW item{};
            item.mask = CBEIF_TEXT;
            item.iItem = -1;
            item.pszText = const_cast<LPWSTR>(text);
            Tell(control, CBEM_INSERTITEMW, 0, &item);
        }
        if (IsOfClass(control, u"SysTabControl32")) {
            TCITEMW item{};
            item.mask = TCIF_TEXT;
            item.pszText = const_cast<LPWSTR>(text);
            // An index beyond the last tab appends, so the tabs keep the order of the texts.
            Tell(control, TCM_INSERTITEMW, 99, &item);
        }
    }
}

struct Case {
    const char* name;
    const char16_t* className;
    DWORD style;
    // Only queues steps; they happen when the test calls Run(). Being a plain function pointer, it
    // lets the whole table be constexpr.
    void (*byUser)(ScriptedUser& user);
    const char* heard;
    void (*byCode)(HWND control);
    const char* heardFromCode;
};

// GoogleTest finds this overload by the type's namespace and prints the name of a case instead of
// its raw bytes.
void PrintTo(const Case& row, std::ostream* out) {
    *out << row.name;
}

// Actions by code are mostly silent. The exceptions are BM_CLICK, which acts like a click, and a
// new text for a single-line edit or for the edit of a combo box.
constexpr Case kCases[] = {
    {"PushButton", u"Button", BS_PUSHBUTTON, [](ScriptedUser& user) { user.Click(kId); },
     "clicked 0", [](HWND button) { SetWindowTextW(button, u"new"); }, ""},
    {"ButtonLeftBeforeRelease", u"Button", BS_AUTOCHECKBOX,
     [](ScriptedUser& user) {
         // The control is 24 pixels high, so the button is released well below it and no click
         // results.
         user.Drag(kId, {5, 5}, {5, 90});
     },
     "", [](HWND button) { Tell(button, BM_CLICK); }, "clicked 1"},
    {"CheckBox", u"Button", BS_AUTOCHECKBOX,
     [](ScriptedUser& user) {
         // The box has its new state before the parent hears of the click: 1 after the mouse, 0
         // after the space bar.
         user.Click(kId);
         user.Press(VK_SPACE);
     },
     "clicked 1, clicked 0", [](HWND button) { Tell(button, BM_SETCHECK, BST_CHECKED); }, ""},
    {"RadioButton", u"Button", BS_AUTORADIOBUTTON, [](ScriptedUser& user) { user.Click(kId); },
     "clicked 1", [](HWND button) { Tell(button, BM_SETCHECK, BST_CHECKED); }, ""},
    {"Picture", u"Static", SS_ICON | SS_NOTIFY, [](ScriptedUser& user) { user.Click(kId); },
     "clicked", [](HWND text) { SetWindowTextW(text, u"new"); }, ""},
    {"Text", u"Static", SS_LEFT, [](ScriptedUser& user) { user.Click(kId); }, "",
     [](HWND text) { SetWindowTextW(text, u"new"); }, ""},

    {"Edit", u"Edit", ES_AUTOHSCROLL,
     [](ScriptedUser& user) {
         // The click brings the focus. With all text selected, "a" replaces the 16 characters and
         // leaves 1, "b" makes 2, backspace 1, the arrow key reports nothing, and the three pasted
         // characters make 4 in a single change.
         user.Click(kId);
         user.Press('A', {.control = true});
         user.Type(u"ab");
         user.Press(VK_BACK);
         user.Press(VK_LEFT);
         user.Paste(u"cde");
     },
     "focus, update 1, change 1, update 2, change 2, update 1, change 1, update 4, change 4",
     [](HWND edit) {
         SetWindowTextW(edit, u"12");
         // The same text once more is reported once more; the edit doesn't compare it with the old
         // one.
         SetWindowTextW(edit, u"12");
         Tell(edit, EM_SETSEL, 0, -1);
     },
     "update 2, change 2, update 2, change 2"},
    {"EditWithLimit", u"Edit", ES_AUTOHSCROLL,
     [](ScriptedUser& user) {
         // Room for two more characters than the 16 from creation: "1" and "2" are reported, "3"
         // is refused in silence. The limit binds only the user, as the 23 characters set by code
         // show.
         user.Do([] { Tell(ControlName(kId).Find(), EM_LIMITTEXT, 18); });
         user.Click(kId);
         user.Type(u"123");
     },
     "focus, update 17, change 17, update 18, change 18",
     [](HWND edit) { SetWindowTextW(edit, u"a text beyond the limit"); }, "update 23, change 23"},
    {"ReadOnlyEdit", u"Edit", ES_READONLY,
     [](ScriptedUser& user) {
         user.Click(kId);
         user.Type(u"1");
     },
     "focus", [](HWND edit) { Tell(edit, EM_SETREADONLY, FALSE); }, ""},
    {"EditOfSeveralLines", u"Edit", ES_MULTILINE,
     [](ScriptedUser& user) {
         // The user's typing is reported as in a single-line edit, but a text set by code is not.
         user.Click(kId);
         user.Type(u"1");
     },
     "focus, update 17, change 17", [](HWND edit) { SetWindowTextW(edit, u"new"); }, ""},

    {"ComboBox", u"ComboBoxEx32", CBS_DROPDOWNLIST,
     [](ScriptedUser& user) { user.Choose(kId, u"two"); }, "dropdown -1, selendok 2, selchange 2",
     [](HWND combo) {
         Tell(combo, CB_SETCURSEL, 1);
         // There is no row 7. The failed selection is as silent as the valid one and the removal
         // of all rows.
         Tell(combo, CB_SETCURSEL, 7);
         Tell(combo, CB_RESETCONTENT);
     },
     ""},
    {"ComboBoxByMouse", u"ComboBoxEx32", CBS_DROPDOWNLIST,
     [](ScriptedUser& user) {
         user.OpenCombo(kId);
         // The list is a window of its own without the combo box's id, so it is found as the front
         // top-level window. The point lies in its second row, row 1.
         user.Click(ControlName("the list", [](HWND) { return TopLevelWindows().front(); }),
                    {9, 25});
     },
     "dropdown -1, selendok 1, selchange 1", [](HWND) {}, ""},
    {"ComboBoxGivenUp", u"ComboBoxEx32", CBS_DROPDOWNLIST,
     [](ScriptedUser& user) {
         // Moving the highlight and giving up reports neither "selendok" nor "selchange".
         user.Highlight(kId, 1);
         user.Press(VK_ESCAPE);
     },
     "dropdown -1", [](HWND) {}, ""},
    {"ClosedComboBoxByKey", u"ComboBoxEx32", CBS_DROPDOWNLIST,
     [](ScriptedUser& user) {
         user.Do([] { SetFocus(ControlName(kId).Find()); });
         // From no selection the key leads to row 0. The key up then has nowhere to go and reports
         // nothing.
         user.Press(VK_DOWN);
         user.Press(VK_UP);
     },
     "selendok 0, selchange 0", [](HWND) {}, ""},
    {"ComboBoxWithEdit", u"ComboBoxEx32", CBS_DROPDOWN,
     [](ScriptedUser& user) {
         // The edit takes the chosen text between "selendok" and "selchange". That text is left
         // selected, so "x" replaces it and the length falls from 3 to 1.
         user.Choose(kId, u"one");
         user.Type(u"x");
     },
     "dropdown -1, selendok 1, editchange 3, selchange 1, editchange 1",
     [](HWND combo) {
         Tell(combo, CB_SETCURSEL, 2);
         SetWindowTextW(combo, u"typed");
     },
     "editchange 5"},

    {"ListBox", u"ListBox", LBS_NOTIFY | LBS_HASSTRINGS | WS_VSCROLL,
     [](ScriptedUser& user) {
         user.PickRow(kId, u"one");
         // Picking the row that is already selected reports nothing.
         user.PickRow(kId, u"one");
         user.Press(VK_UP);
     },
     "selchange 1, selchange 0", [](HWND list) { Tell(list, LB_SETCURSEL, 2); }, ""},
    {"TabControl", u"SysTabControl32", 0, [](ScriptedUser& user) { user.PickTab(u"two"); },
     "changing, change 2", [](HWND tabs) { Tell(tabs, TCM_SETCURSEL, 1); }, ""},

    {"SliderByKeys", u"msctls_trackbar32", 0,
     [](ScriptedUser& user) {
         user.Do([] {
             const HWND bar = ControlName(kId).Find();
             Tell(bar, TBM_SETRANGE, TRUE, MAKELPARAM(0, 10));
             Tell(bar, TBM_SETPOS, TRUE, 5);
             // Keys go to the window with the focus, so the bar needs it before the presses that
             // follow.
             SetFocus(bar);
         });
         // From 5 the arrows go to 4 and back to 5, the page keys to 3 and back to 5: a page is 2
         // in this range of 10.
         for (const int key : {VK_LEFT, VK_RIGHT, VK_PRIOR, VK_NEXT}) user.Press(key);
     },
     "scroll 0 at 4, scroll 1 at 5, scroll 2 at 3, scroll 3 at 5",
     [](HWND bar) { Tell(bar, TBM_SETPOS, TRUE, 3); }, ""},
    {"SliderByMouse", u"msctls_trackbar32", 0,
     [](ScriptedUser& user) {
         user.Do([] { Tell(ControlName(kId).Find(), TBM_SETRANGE, TRUE, MAKELPARAM(0, 4)); });
         // The drag reports code 5 at every position passed and code 4 on release. The click near
         // the right end of the 160 pixels then moves one page, from 2 to 3.
         user.Slide(kId, 2);
         user.Click(kId, {155, 12});
     },
     "scroll 5 at 1, scroll 5 at 2, scroll 4 at 2, released, scroll 3 at 3, released", [](HWND) {},
     ""},
    {"UpDown", u"msctls_updown32", 0,
     [](ScriptedUser& user) {
         user.StepUp(kId);
         // Each step makes a notification of its own, not one with a delta of -2.
         user.StepDown(kId, 2);
     },
     "delta 1, delta -1, delta -1", [](HWND upDown) { Tell(upDown, UDM_SETPOS, 0, 7); }, ""},
};

class ControlNotifications : public testing::TestWithParam<Case> {};

TEST_P(ControlNotifications, ComeInTheirOrder) {
    const Case& row = GetParam();
    // Each way gets a new parent and control, so the code starts from the same state as the user
    // did.
    for (const bool byUser : {true, false}) {
        Parent parent;
        const HWND control = parent.Add(row.className, row.style);
        ASSERT_TRUE(control);
        FillRows(control);
        EXPECT_EQ(parent.Heard(), "") << "while the control was made";
        if (byUser) {
            ScriptedUser user;
            row.byUser(user);
            user.Run();
            EXPECT_EQ(parent.Heard(), row.heard) << "by the user";
        } else {
            row.byCode(control);
            EXPECT_EQ(parent.Heard(), row.heardFromCode) << "by code";
        }
    }
}

// A choice may rebuild the page that it was made on.
TEST_P(ControlNotifications, MayBeTheLastOfTheirControl) {
    // Each round lets the control die one notification later, until a round has too few for that
    // and the control survives. The check box with its two clicks dies in rounds 0 and 1 and ends
    // the test in round 2.
    for (int last = 0;; ++last) {
        Parent parent;
        FillRows(parent.Add(GetParam().className, GetParam().style));
        // Set after the rows are filled in; filling is silent, so number 0 is the first answer to
        // the user.
        parent.endsControlAt = last;
        ScriptedUser user;
        GetParam().byUser(user);
        try {
            user.Run();
        } catch (const StepFailed&) {
            // The user finds no control any more.
        }
        if (ControlName(kId).Find()) return;
        // Only one window may be left, so an open list may not outlive its combo box.
        EXPECT_EQ(WindowCount(), 1);
    }
}

// The names become parts of test names, so each must be unique and made of letters and digits.
INSTANTIATE_TEST_SUITE_P(All, ControlNotifications, testing::ValuesIn(kCases),
                         [](const auto& info) { return std::string(info.param.name); });

}  // namespace
