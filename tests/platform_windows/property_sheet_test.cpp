/*
 * Drives PropertySheetW with pages that write every notification from a fixed list into one shared
 * string, and compares that string and the return value with what is expected. The steps of the
 * scripted user are queued first and run while the modal sheet is open. For the table of cycles, a
 * first step checks and removes the opening events, so that a row describes just what its own
 * steps cause. Handlers given to a page can refuse a request or change the sheet from inside a
 * notification. Further tests cover a loop that nobody answers, the place proposed to a page, and
 * a sheet without a page.
 */
#include "platform/dialogs/property_sheet.h"

#include <gmock/gmock.h>

#include "platform/scripted_user/queries.h"
#include "platform/scripted_user/steps.h"
#include "platform/windows/input.h"
#include "platform/windows/window_place.h"
#include "platform/windows/window_tree.h"
#include "tests/support/dialog_bytes.h"

namespace {

// Shared by all pages, because the order between pages is what the tests compare. It has to be
// emptied before each sheet.
std::string heard;

void Hear(const std::string& event) {
    if (!heard.empty()) heard += ", ";
    heard += event;
}

struct NotificationName {
    UINT code;
    const char* name;
};
// A code missing here is not written down, but it still reaches the page's answer.
constexpr NotificationName kNames[] = {{PSN_SETACTIVE, "enter"}, {PSN_KILLACTIVE, "leave"},
                                       {PSN_APPLY, "apply"},     {PSN_QUERYCANCEL, "may cancel"},
                                       {PSN_RESET, "reset"},     {PSN_HELP, "help"}};

// A page that writes down the sheet's notifications and answers one of them its own way.
class Page {
public:
    // The record points into this object: to the title, the template and the object itself. A Page
    // must therefore stay where it was built. The title has room for one digit, so number has to
    // lie between 0 and 9.
    Page(int number, DWORD flags) : number_(number) {
        record_.dwSize = sizeof record_;
        record_.dwFlags = PSP_DLGINDIRECT | PSP_USETITLE | flags;
        record_.pResource = bytes_.Get();
        title_ = u"Page " + std::u16string(1, static_cast<char16_t>(u'0' + number));
        record_.pszTitle = title_.c_str();
        record_.pfnDlgProc = Procedure;
        record_.lParam = reinterpret_cast<LPARAM>(this);
        handle = CreatePropertySheetPageW(&record_);
    }

    HPROPSHEETPAGE handle;
    // Null until WM_INITDIALOG, so it also tells whether the sheet has made the page yet.
    HWND window = nullptr;
    // Its return value becomes the page's reply to the sheet; without a function the reply is 0,
    // which agrees.
    std::function<LRESULT(UINT code)> answer;
    // May read or change the proposed position before the window takes it.
    std::function<void(WINDOWPOS&)> place;

private:
    static LONG_PTR Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
        if (message == WM_INITDIALOG) {
            const LPARAM page = reinterpret_cast<const PROPSHEETPAGEW*>(lParam)->lParam;
            SetWindowLongPtrW(window, DWLP_USER, page);
            reinterpret_cast<Page*>(page)->OnCreate(window);
            return TRUE;
        }
        // Messages that come before WM_INITDIALOG find null here and are left to the default
        // handling.
        auto* page = reinterpret_cast<Page*>(GetWindowLongPtrW(window, DWLP_USER));
        return page && page->OnMessage(message, wParam, lParam);
    }

    void OnCreate(HWND created) {
        window = created;
        Hear("make " + std::to_string(number_));
        // Gives the page a control that can take the focus. Its id, such as 101 for page 1, stays
        // below the limit that OnMessage sets for commands.
        CreateWindowExW(0, u"Edit", u"", WS_CHILD | WS_VISIBLE | WS_TABSTOP, 0, 0, 50, 20, window,
                        ChildId(100 + number_), nullptr, nullptr);
    }

    bool OnMessage(UINT message, WPARAM wParam, LPARAM lParam) {
        // The limit keeps out the page's own edit control, while the foreign buttons 5555 and 5556
        // pass.
        if (message == WM_COMMAND && LOWORD(wParam) > 1000)
            Hear("command " + std::to_string(LOWORD(wParam)) + " to " + std::to_string(number_));
        if (message == WM_WINDOWPOSCHANGING && place) place(*reinterpret_cast<WINDOWPOS*>(lParam));
        if (message != WM_NOTIFY) return false;
        const auto& notification = *reinterpret_cast<const PSHNOTIFY*>(lParam);
        // The name is written before the answer runs, so events caused by a handler follow the one
        // that caused them. A nonzero lParam marks an apply that comes from OK: "apply 1 to close"
        // against "apply 1" for the Apply button.
        for (const auto& [code, name] : kNames)
            if (notification.hdr.code == code)
                Hear(name + std::string(" ") + std::to_string(number_) +
                     (notification.lParam ? " to close" : ""));
        const HWND self = window;
        const LRESULT result = answer ? answer(notification.hdr.code) : 0;
        // A dialog procedure hands its result to the sender through DWLP_MSGRESULT; the returned
        // true only says that the message was handled.
        SetWindowLongPtrW(self, DWLP_MSGRESULT, result);
        return true;
    }

    const int number_;
    const TemplateBytes bytes_ = DialogBytes(200, 100);
    std::u16string title_;
    PROPSHEETPAGEW record_{};
};

// Three pages; the last one is made with the sheet.
class Sheet {
public:
    Sheet() { heard.clear(); }

    // Blocks until the sheet ends. Without PSH_PROPSHEETPAGE in the flags, the header takes an
    // array of handles instead of page records.
    LONG_PTR Run(DWORD flags = 0) {
        HPROPSHEETPAGE handles[] = {one.handle, two.handle, three.handle};
        PROPSHEETHEADERW header{};
        header.dwSize = sizeof header;
        header.dwFlags = flags;
        header.pszCaption = u"Sheet";
        header.nPages = 3;
        header.phpage = handles;
        return PropertySheetW(&header);
    }

    // PSP_PREMATURE has page 3 made before it is shown, which is why the sheet opens with "make 3,
    // make 1, enter 1". Page 2 gets no window until someone goes to it.
    Page one{1, PSP_HASHELP}, two{2, 0}, three{3, PSP_PREMATURE};
    // Filled while the sheet is already running, by the row that replaces all pages.
    std::optional<Page> late;
};

// Answers one notification its own way, the first time.
void AnswerOnce(Page& page, UINT code, LRESULT result) {
    // The flag lives in the stored copy of the lambda, hence mutable. A second notification with
    // the same code gets 0, so a repeated OK or Cancel goes through.
    page.answer = [=, done = false](UINT asked) mutable {
        if (asked != code || done) return LRESULT{0};
        done = true;
        return result;
    };
}

struct Cycle {
    const char* name;
    void (*prepare)(Sheet& sheet, ScriptedUser& user);
    const char* heard;  // after the sheet has opened
    LONG_PTR result;
};
// Found by GoogleTest through its name, so that a failure shows the row's name instead of its
// bytes.
void PrintTo(const Cycle& row, std::ostream* out) {
    *out << row.name;
}

// Page 2 is missing from most texts because a page without a window is neither applied nor reset.
// The result is 1 after OK and 0 after Cancel.
constexpr Cycle kCycles[] = {
    {"OkReachesOnlyPagesWithAWindow", [](Sheet&, ScriptedUser& user) { user.Ok(); },
     "leave 1, apply 1 to close, apply 3 to close", 1},
    {"CancelAsksTheActivePage", [](Sheet&, ScriptedUser& user) { user.Cancel(); },
     "may cancel 1, reset 1, reset 3", 0},
    {"EscIsCancel", [](Sheet&, ScriptedUser& user) { user.Press(VK_ESCAPE); },
     "may cancel 1, reset 1, reset 3", 0},
    {"TheCloseBoxIsCancel", [](Sheet&, ScriptedUser& user) { user.CloseBox(); },
     "may cancel 1, reset 1, reset 3", 0},
    {"EnterIsOk", [](Sheet&, ScriptedUser& user) { user.Press(VK_RETURN); },
     "leave 1, apply 1 to close, apply 3 to close", 1},
    {"ARefusedCancelKeepsTheSheet",
     [](Sheet& sheet, ScriptedUser& user) {
         // A nonzero reply keeps the sheet open before any page is reset, so the first Cancel
         // leaves no more than "may cancel 1".
         AnswerOnce(sheet.one, PSN_QUERYCANCEL, 1);
         user.Cancel();
         user.Ok();
     },
     "may cancel 1, leave 1, apply 1 to close, apply 3 to close", 1},
    {"ApplyKeepsTheSheetAndEntersAgain",
     [](Sheet& sheet, ScriptedUser& user) {
         user.Do([&] {
             EXPECT_FALSE(CanApply());
             // Whichever page sends it, the button is the sheet's.
             SendMessageW(CurrentSheet(), PSM_CHANGED, reinterpret_cast<WPARAM>(sheet.three.window),
                          0);
             EXPECT_TRUE(CanApply());
         });
         // Applying leaves the active page first and enters it again afterwards, since the sheet
         // stays open.
         user.Apply();
         user.Do([] { EXPECT_FALSE(CanApply()); });
         user.Cancel();
     },
     "leave 1, apply 1, apply 3, enter 1, may cancel 1, reset 1, reset 3", 0},
    {"ARefusedApplyStopsTheRest",
     [](Sheet& sheet, ScriptedUser& user) {
         // Page 1 refuses, so page 3 is not asked in the first round and page 1 is entered again.
         // The second OK finds the single refusal used up.
         AnswerOnce(sheet.one, PSN_APPLY, PSNRET_INVALID_NOCHANGEPAGE);
         user.Ok();
         user.Ok();
     },
     "leave 1, apply 1 to close, enter 1, leave 1, apply 1 to close, apply 3 to close", 1},
    {"ARefusingPageMayComeToTheFront",
     [](Sheet& sheet, ScriptedUser& user) {
         // PSNRET_INVALID moves the sheet to the page that refused, here index 2, whereas
         // PSNRET_INVALID_NOCHANGEPAGE leaves it where it was.
         AnswerOnce(sheet.three, PSN_APPLY, PSNRET_INVALID);
         user.Ok();
         user.Do([] { EXPECT_EQ(ActivePageIndex(), 2); });
         user.Cancel();
     },
     "leave 1, apply 1 to close, apply 3 to close, enter 3, may cancel 3, reset 1, reset 3", 0},
    {"APageIsMadeWhenItIsFirstShown",
     [](Sheet&, ScriptedUser& user) {
         user.PickTab(u"Page 2");
         user.PickTab(u"Page 1");
         // Control+Tab goes on from page 1 to page 2. That page already has its window, so "enter
         // 2" comes without another "make 2".
         user.Press(VK_TAB, {.control = true});
         user.Ok();
     },
     "leave 1, make 2, enter 2, leave 2, enter 1, leave 1, enter 2, "
     "leave 2, apply 1 to close, apply 2 to close, apply 3 to close",
     1},
    {"APageMayRefuseToBeLeft",
     [](Sheet& sheet, ScriptedUser& user) {
         // The refusal comes before page 3 hears anything, so the text has no "enter 3".
         AnswerOnce(sheet.one, PSN_KILLACTIVE, 1);
         user.PickTab(u"Page 3");
         user.Do([] { EXPECT_EQ(ActivePageIndex(), 0); });
         user.Cancel();
     },
     "leave 1, may cancel 1, reset 1, reset 3", 0},
    {"APageMayRefuseToBeEntered",
     [](Sheet& sheet, ScriptedUser& user) {
         // Page 1 has been left by the time page 3 refuses, so the sheet returns to it and "enter
         // 1" is heard again.
         AnswerOnce(sheet.three, PSN_SETACTIVE, -1);
         user.PickTab(u"Page 3");
         user.Do([] { EXPECT_EQ(ActivePageIndex(), 0); });
         user.Cancel();
     },
     "leave 1, enter 3, enter 1, may cancel 1, reset 1, reset 3", 0},
    {"APageIsTakenOutInItsOwnHandler",
     [](Sheet& sheet, ScriptedUser& user) {
         // Page 1 removes itself while it is being applied. Page 3 is still applied after it, and
         // then page 2 is made and entered in place of the one that went.
         sheet.one.answer = [&](UINT code) {
             if (code == PSN_APPLY)
                 SendMessageW(GetParent(sheet.one.window), PSM_REMOVEPAGE, 0,
                              reinterpret_cast<LPARAM>(sheet.one.handle));
             return 0;
         };
         // Apply is disabled until something reports a change, so the click needs this first.
         user.Do([] { SendMessageW(CurrentSheet(), PSM_CHANGED, 0, 0); });
         user.Apply();
         user.Do([&] {
             EXPECT_FALSE(IsWindow(sheet.one.window));
             EXPECT_EQ(PageCount(), 2);
             EXPECT_EQ(ActivePage(), sheet.two.window);
         });
         user.Ok();
     },
     "leave 1, apply 1, apply 3, make 2, enter 2, leave 2, apply 2 to close, apply 3 to close", 1},
    {"AllPagesMayGoAndNewOnesCome",
     [](Sheet& sheet, ScriptedUser& user) {
         user.Do([&] {
             const HWND window = CurrentSheet();
             // Index 0 each time, because the remaining pages move down after a removal.
             for (int i = 0; i < 3; ++i) SendMessageW(window, PSM_REMOVEPAGE, 0, 0);
             EXPECT_EQ(PageCount(), 0);
             sheet.late.emplace(4, PSP_PREMATURE);
             EXPECT_TRUE(SendMessageW(window, PSM_ADDPAGE, 0,
                                      reinterpret_cast<LPARAM>(sheet.late->handle)));
             // The premature page has its window as soon as PSM_ADDPAGE returns, not first at the
             // next turn of the message loop.
             EXPECT_TRUE(sheet.late->window);
         });
         user.Ok();
     },
     "make 4, enter 4, leave 4, apply 4 to close", 1},
    {"EndDialogFromAHandlerEndsTheSheet",
     [](Sheet& sheet, ScriptedUser& user) {
         sheet.one.answer = [&](UINT code) {
             // The 7 does not come out of PropertySheetW: the row expects 0, and no page hears a
             // reset.
             if (code == PSN_HELP) EndDialog(GetParent(sheet.one.window), 7);
             return 0;
         };
         user.Help();
     },
     "help 1", 0},
    {"ButtonsOfOthersSpeakToThePage",
     [](Sheet&, ScriptedUser& user) {
         user.Do([] {
             const HWND sheet = CurrentSheet();
             // With another id the Help button is no longer the sheet's own, so its click arrives
             // at the active page as a plain command instead of PSN_HELP.
             SetWindowLongPtrW(GetDlgItem(sheet, IDHELP), GWL_ID, 5555);
             CreateWindowExW(0, u"Button", u"Monitor", WS_CHILD | WS_VISIBLE, 0, 0, 40, 20, sheet,
                             ChildId(5556), nullptr, nullptr);
         });
         user.Click(5555);
         user.Click(5556);
         user.Cancel();
     },
     "command 5555 to 1, command 5556 to 1, may cancel 1, reset 1, reset 3", 0},
};

class SheetCycle : public testing::TestWithParam<Cycle> {};

TEST_P(SheetCycle, TellsThePagesInOrder) {
    const ObjectCounts before = CountObjects();
    Sheet sheet;
    ScriptedUser user;
    // Queued before the row's steps so that it runs first. It takes the opening events out of the
    // string; if it did not run, they would spoil the comparison after the sheet.
    user.Do([] { EXPECT_EQ(std::exchange(heard, ""), "make 3, make 1, enter 1"); });
    GetParam().prepare(sheet, user);
    EXPECT_EQ(sheet.Run(), GetParam().result);
    EXPECT_EQ(heard, GetParam().heard);
    EXPECT_EQ(CountObjects(), before);
}

// The row's name becomes part of the test's name, so it may contain only letters, digits and
// underscores and must be unique.
INSTANTIATE_TEST_SUITE_P(All, SheetCycle, testing::ValuesIn(kCycles),
                         [](const auto& info) { return std::string(info.param.name); });

TEST(PropertySheet, LeavesNothingBehindWhenNobodyAnswers) {
    const ObjectCounts before = CountObjects();
    Sheet sheet;
    ScriptedUser user;
    // No step answers this box, so its loop ends with an exception. That exception passes through
    // the sheet, which has to give up its windows on the way.
    user.Do([] { MessageBoxW(CurrentSheet(), u"Well?", u"", MB_YESNO); });
    EXPECT_THROW(sheet.Run(), UnansweredLoop);
    EXPECT_EQ(CountObjects(), before);
}

// A dialog is a sheet that its only page trims: the page keeps its height and moves into the
// corner.
TEST(PropertySheet, ProposesAPagesPlaceWithFlagsOfZero) {
    // No Sheet object is built here, so the string is emptied by hand.
    heard.clear();
    Page page(1, 0);
    std::vector<WINDOWPOS> proposed;
    page.place = [&](WINDOWPOS& place) {
        // Flags of zero mean that both position and size are proposed; calls that only move, size
        // or show the window are passed over.
        if (place.flags == 0) proposed.push_back(place);
    };
    ScriptedUser user;
    user.Do([&] {
        ASSERT_EQ(proposed.size(), 1u);
        // The width is 200 * 6 / 4 = 300, and the height 100 * 13 / 8 = 162.5, rounded up to 163.
        EXPECT_EQ(proposed[0].cx, 300);  // 200 x 100 dialog units of 6 x 13 pixels
        EXPECT_EQ(proposed[0].cy, 163);
        RECT sheet{};
        GetClientRect(CurrentSheet(), &sheet);
        // The margins left and right are equal. In a client area 320 wide, for example, x would be
        // 10, because 320 - 10 - 300 is 10 again.
        EXPECT_EQ(proposed[0].x, sheet.right - proposed[0].x - proposed[0].cx);
    });
    user.Cancel();
    PROPSHEETHEADERW header{};
    header.dwSize = sizeof header;
    header.dwFlags = PSH_NOAPPLYNOW;
    header.nPages = 1;
    header.phpage = &page.handle;
    EXPECT_EQ(PropertySheetW(&header), 0);
}

TEST(PropertySheet, WithoutAnyPageIsAnError) {
    HPROPSHEETPAGE none = nullptr;
    PROPSHEETHEADERW header{};
    header.dwSize = sizeof header;
    // The count says one page but its handle is null, so the sheet has nothing to show and reports
    // -1 instead of opening.
    header.nPages = 1;
    header.phpage = &none;
    EXPECT_EQ(PropertySheetW(&header), -1);
}

}  // namespace
