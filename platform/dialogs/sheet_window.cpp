/*
 * Runs a property sheet: a dialog with tabs and buttons that shows one page dialog at a time. The
 * constructor makes the window, whose WM_INITDIALOG creates the children; Run then activates a
 * page and loops until the dialog has a result. Clicks, keys and PSM_ messages end in the same few
 * methods: ChangeTo leads from page to page, Apply asks the pages to save. A page's own code runs
 * during each notification and may change pages_ or active_, so the loops that notify pages go
 * over a copy of the list and ask Holds again.
 */
#include "platform/dialogs/sheet_window.h"

#include <algorithm>
#include <utility>

#include "platform/controls/button.h"
#include "platform/controls/tab_control.h"
#include "platform/dialogs/dialog_record.h"
#include "platform/drawing/regions.h"
#include "platform/windows/input.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/window_place.h"
#include "platform/windows/window_tree.h"

namespace {

// Dialog units. Pages are as far from the sheet's left edge as from its right one, so that a sheet
// can be trimmed to its only page.
constexpr int kSideMargin = 7;
constexpr int kTopMargin = 4;
constexpr int kButtonGap = 4;
constexpr int kAboveButtons = 5;
constexpr int kBelowButtons = 6;
constexpr int kButtonWidth = 50;
constexpr int kButtonHeight = 14;

// Posted by the sheet to itself when it may have been left without an active page.
constexpr UINT kShowSomePage = 0x8001;

struct SheetButton {
    int id;
    LPCWSTR text;
};
// Creation and placing follow this order, so it is also the order from left to right.
constexpr SheetButton kButtons[] = {
    {IDOK, u"OK"},
    {IDCANCEL, u"Cancel"},
    {ID_APPLY_NOW, u"&Apply"},
    {IDHELP, u"Help"},
};

}  // namespace

SheetWindow::SheetWindow(const PROPSHEETHEADERW& header, std::vector<Page> pages)
    : header_(header), pages_(std::move(pages)) {
    // The first page's template lends the sheet whatever is not replaced below, so pages must not
    // be empty.
    DialogTemplate layout = pages_.front()->layout;
    layout.items.clear();
    layout.title = header.pszCaption ? header.pszCaption : u"";
    layout.style = WS_POPUP | WS_CAPTION | WS_SYSMENU | DS_MODALFRAME;
    layout.exStyle = WS_EX_DLGMODALFRAME | WS_EX_CONTROLPARENT | (layout.exStyle & WS_EX_LAYOUTRTL);
    // Procedure gets this with WM_INITDIALOG and sets window_ during the call, which is why the
    // return value is not needed.
    CreateDialogFrom(layout, header.hwndParent, Procedure, reinterpret_cast<LPARAM>(this));
}

SheetWindow::~SheetWindow() {
    DestroyWindow(window_);
}

LONG_PTR SheetWindow::Run() {
    if (!window_) return -1;
    // A copy, since a page's dialog procedure may add or remove pages while its window is made.
    for (const Page& page : std::vector(pages_))
        if (page->Has(PSP_PREMATURE)) CreatePageWindow(*page);
    // Start page 9 of 3 becomes index 2; the loop below then tries 2, 0 and 1.
    const int start =
        static_cast<int>(std::min<std::size_t>(header_.nStartPage, pages_.size() - 1));
    // A page that refuses leaves its place to the next one.
    for (std::size_t i = 0; i < pages_.size() && !active_; ++i)
        ChangeTo(static_cast<int>((start + i) % pages_.size()));
    if (!active_) return -1;

    CenterWindow(window_);
    // A page may have ended the dialog while it was being activated; then the sheet stays hidden
    // and the loop's condition for stopping already holds.
    if (!DialogResult(window_)) ShowWindow(window_, SW_SHOW);
    FocusControl(GetNextDlgTabItem(active_ ? active_->window : window_, nullptr, FALSE));
    RunModalLoop(
        window_, header_.hwndParent, [&] { return DialogResult(window_).has_value(); }, Filter);
    // 1 after OK and 0 otherwise, whatever number a page gave to EndDialog.
    return result_;
}

// ---- messages

LONG_PTR SheetWindow::Procedure(HWND sheet, UINT message, WPARAM wParam, LPARAM lParam) {
    if (message == WM_INITDIALOG) {
        SetWindowLongPtrW(sheet, DWLP_USER, lParam);
        reinterpret_cast<SheetWindow*>(lParam)->window_ = sheet;
        reinterpret_cast<SheetWindow*>(lParam)->CreateChildren();
        return FALSE;
    }
    auto* self = reinterpret_cast<SheetWindow*>(GetWindowLongPtrW(sheet, DWLP_USER));
    LRESULT result = 0;
    if (!self || !self->OnMessage(message, wParam, lParam, result)) return FALSE;
    SetWindowLongPtrW(sheet, DWLP_MSGRESULT, result);
    return TRUE;
}

// Ctrl+Tab and Ctrl+Page go through the pages from wherever the focus is.
BOOL SheetWindow::Filter(HWND sheet, MSG* message) {
    if (message->message == WM_KEYDOWN && GetKeyState(VK_CONTROL) < 0) {
        const bool back =
            message->wParam == VK_PRIOR || (message->wParam == VK_TAB && GetKeyState(VK_SHIFT) < 0);
        const bool forth = message->wParam == VK_NEXT || message->wParam == VK_TAB;
        auto* self = reinterpret_cast<SheetWindow*>(GetWindowLongPtrW(sheet, DWLP_USER));
        if ((back || forth) && self && self->active_) {
            const int count = static_cast<int>(self->pages_.size());
            const int now = self->IndexOf(self->active_.get());
            // Back adds count - 1 instead of taking 1 away, so the sum never gets negative: from
            // page 0 of 3, (0 + 2) % 3 = 2. now is not -1, because an active page is one of
            // pages_.
            self->ChangeTo((now + (back ? count - 1 : 1)) % count);
            return TRUE;
        }
    }
    return IsDialogMessageW(sheet, message);
}

bool SheetWindow::OnMessage(UINT message, WPARAM wParam, LPARAM lParam, LRESULT& result) {
    switch (message) {
        case WM_COMMAND:
            OnCommand(LOWORD(wParam), wParam, lParam);
            return true;
        case WM_CLOSE:
            Cancel();
            return true;
        case WM_NOTIFY:
            if (reinterpret_cast<const NMHDR*>(lParam)->hwndFrom != tabs_) return false;
            result = OnTabNotification(*reinterpret_cast<const NMHDR*>(lParam));
            return true;
        case kShowSomePage:
            ShowSomePage();
            return true;
    }
    return OnSheetMessage(message, wParam, lParam, result);
}

bool SheetWindow::OnSheetMessage(UINT message, WPARAM wParam, LPARAM lParam, LRESULT& result) {
    const auto toAnswer = [](auto handle) { return reinterpret_cast<LRESULT>(handle); };
    switch (message) {
        case PSM_SETCURSEL: {
            // A handle in lParam goes before the index in wParam. An unknown handle gives -1, for
            // which PageAt has no page, so the answer stays 0.
            const int index = lParam ? IndexOfHandle(lParam) : static_cast<int>(wParam);
            result = PageAt(index) && ChangeTo(index);
            return true;
        }
        case PSM_ADDPAGE:
            // Works once per handle: the page leaves the list of loose pages here, and a second
            // try finds nothing.
            if (Page page = TakeSheetPage(reinterpret_cast<HPROPSHEETPAGE>(lParam))) {
                AddPage(std::move(page));
                result = TRUE;
            }
            return true;
        case PSM_REMOVEPAGE:
            RemovePage(lParam ? IndexOfHandle(lParam) : static_cast<int>(wParam));
            return true;
        case PSM_CHANGED:
        case PSM_UNCHANGED:
            SetChanged(message == PSM_CHANGED);
            result = TRUE;
            return true;
        case PSM_CANCELTOCLOSE:
            EnableWindow(GetDlgItem(window_, IDCANCEL), FALSE);
            SetWindowTextW(GetDlgItem(window_, IDOK), u"Close");
            return true;
        case PSM_QUERYSIBLINGS:
            // The first answer other than 0 wins and the pages after it are not asked. The copy
            // and Holds allow for a page that changes the list while it answers.
            for (const Page& page : std::vector(pages_))
                if (Holds(page) && !result)
                    result = SendMessageW(page->window, message, wParam, lParam);
            return true;
        case PSM_APPLY:
            result = Apply(false);
            return true;
        case PSM_PRESSBUTTON:
            Press(wParam);
            return true;
        case PSM_GETTABCONTROL:
            result = toAnswer(tabs_);
            return true;
        case PSM_GETCURRENTPAGEHWND:
            result = toAnswer(active_ ? active_->window : nullptr);
            return true;
        case PSM_SETTITLEW: {
            std::u16string title = lParam ? reinterpret_cast<LPCWSTR>(lParam) : u"";
            if (wParam & PSH_PROPTITLE) title += u" Properties";
            SetWindowTextW(window_, title.c_str());
            return true;
        }
        case PSM_HWNDTOINDEX: {
            const auto found = std::find_if(pages_.begin(), pages_.end(), [&](const Page& page) {
                return page->window && page->window == reinterpret_cast<HWND>(wParam);
            });
            result = found == pages_.end() ? -1 : found - pages_.begin();
            return true;
        }
        case PSM_INDEXTOHWND:
            result = toAnswer(PageAt(wParam) ? PageAt(wParam)->window : nullptr);
            return true;
        case PSM_PAGETOINDEX:
            result = IndexOfHandle(lParam);
            return true;
        case PSM_INDEXTOPAGE:
            result = toAnswer(PageAt(wParam) ? PageAt(wParam)->Handle() : nullptr);
            return true;
    }
    return false;
}

void SheetWindow::OnCommand(int id, WPARAM wParam, LPARAM lParam) {
    switch (id) {
        case IDOK:
            return Ok();
        case IDCANCEL:
            return Cancel();
        case ID_APPLY_NOW:
            Apply(false);
            return;
        case IDHELP:
            if (active_) Notify(*active_, PSN_HELP);
            return;
    }
    // A button that somebody added or gave another id speaks to the page.
    if (active_ && lParam) SendMessageW(active_->window, WM_COMMAND, wParam, lParam);
}

LRESULT SheetWindow::Notify(const SheetPage& page, UINT code, LPARAM detail) const {
    PSHNOTIFY notification{{window_, 0, code}, detail};
    return SendMessageW(page.window, WM_NOTIFY, 0, reinterpret_cast<LPARAM>(&notification));
}

// ---- window and children

void SheetWindow::CreateChildren() {
    const auto font = reinterpret_cast<WPARAM>(FindDialog(window_)->font);
    // Decided once, by the pages the sheet starts with: one added later brings no Help button.
    const bool hasHelp = std::any_of(pages_.begin(), pages_.end(),
                                     [](const Page& page) { return page->Has(PSP_HASHELP); });
    for (const SheetButton& button : kButtons) {
        if (button.id == IDHELP && !hasHelp) continue;
        if (button.id == ID_APPLY_NOW && header_.dwFlags & PSH_NOAPPLYNOW) continue;
        const DWORD disabled = button.id == ID_APPLY_NOW ? WS_DISABLED : 0;
        const HWND window =
            CreateWindowExW(WS_EX_NOPARENTNOTIFY, u"Button", button.text,
                            WS_CHILD | WS_VISIBLE | WS_TABSTOP | BS_PUSHBUTTON | disabled, 0, 0, 0,
                            0, window_, ChildId(static_cast<UINT>(button.id)), nullptr, nullptr);
        SendMessageW(window, WM_SETFONT, font, FALSE);
    }
    tabs_ = CreateWindowExW(WS_EX_NOPARENTNOTIFY, u"SysTabControl32", nullptr,
                            WS_CHILD | WS_VISIBLE | WS_TABSTOP, 0, 0, 0, 0, window_,
                            ChildId(kSheetTabControl), nullptr, nullptr);
    SendMessageW(tabs_, WM_SETFONT, font, FALSE);
    for (const Page& page : pages_) AddTab(*page);
    SendMessageW(tabs_, TCM_SETCURSEL, static_cast<WPARAM>(-1), 0);
    if (header_.dwFlags & PSH_USEHICON)
        SendMessageW(window_, WM_SETICON, 0, reinterpret_cast<LPARAM>(header_.hIcon));
    PlaceChildren();
    SetDefaultButton(window_, IDOK);
}

// Makes the sheet as large as its largest page and its buttons need.
void SheetWindow::PlaceChildren() {
    const SIZE units = FindDialog(window_)->units;
    // Used as four numbers and not as a rectangle: left is the side margin, top the upper one,
    // right the gap between buttons and bottom the space above them.
    const RECT margins = ToPixels({kSideMargin, kTopMargin, kButtonGap, kAboveButtons}, units);
    const RECT button = ToPixels({0, 0, kButtonWidth, kButtonHeight}, units);
    std::vector<HWND> buttons;
    for (const SheetButton& known : kButtons)
        if (const HWND window = GetDlgItem(window_, known.id)) buttons.push_back(window);

    const int step = button.right + margins.right;
    // The row of buttons sets the least width. In dialog units, four of them take 4 * 54 - 4 =
    // 212, as no gap follows the last. The loop then widens this to the largest page.
    RECT page{0, 0, static_cast<LONG>(buttons.size()) * step - margins.right, 1};
    for (const Page& each : pages_)
        page = Bounds(page, ToPixels({0, 0, each->layout.cx, each->layout.cy}, units));
    const SIZE tabs = PlaceTabs(page, {margins.left, margins.top});

    const int top = margins.top + tabs.cy + margins.bottom;
    // Right-aligned: the last button ends at margins.left + tabs.cx, where the tabs end too.
    int left = margins.left + tabs.cx + margins.right - static_cast<int>(buttons.size()) * step;
    for (const HWND window : buttons) {
        MoveWindow(window, left, top, button.right, button.bottom, TRUE);
        left += step;
    }
    RECT sheet{0, 0, 2 * margins.left + tabs.cx,
               top + button.bottom + ToPixels({0, 0, 0, kBelowButtons}, units).bottom};
    AdjustWindowRectEx(&sheet, WindowStyle(window_), FALSE, WindowExStyle(window_));
    SetWindowPos(window_, nullptr, 0, 0, Width(sheet), Height(sheet),
                 SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
}

// Twice, because the width decides how many rows of tabs there are, and they how high all gets.
SIZE SheetWindow::PlaceTabs(const RECT& page, POINT place) const {
    RECT tabs{};
    for (int i = 0; i < 2; ++i) {
        // Starts from the page again, or the second pass would add the tabs' border twice.
        tabs = page;
        SendMessageW(tabs_, TCM_ADJUSTRECT, TRUE, reinterpret_cast<LPARAM>(&tabs));
        MoveWindow(tabs_, place.x, place.y, Width(tabs), Height(tabs), TRUE);
    }
    return {Width(tabs), Height(tabs)};
}

RECT SheetWindow::PageArea() const {
    RECT area = RectInParent(tabs_);
    SendMessageW(tabs_, TCM_ADJUSTRECT, FALSE, reinterpret_cast<LPARAM>(&area));
    return area;
}

// ---- pages

int SheetWindow::IndexOf(const SheetPage* page) const {
    const auto found = std::find_if(pages_.begin(), pages_.end(),
                                    [&](const Page& known) { return known.get() == page; });
    return found == pages_.end() ? -1 : static_cast<int>(found - pages_.begin());
}

int SheetWindow::IndexOfHandle(LPARAM handle) const {
    return IndexOf(reinterpret_cast<const SheetPage*>(handle));
}

SheetPage* SheetWindow::PageAt(LPARAM index) const {
    return index >= 0 && index < static_cast<LPARAM>(pages_.size()) ? pages_[index].get() : nullptr;
}

void SheetWindow::AddTab(const SheetPage& page) const {
    std::u16string title = page.Title();
    TCITEMW item{};
    item.mask = TCIF_TEXT;
    item.pszText = title.data();
    // At the end, like push_back in AddPage: tab i must belong to pages_[i], as selections are
    // passed on as indexes.
    SendMessageW(tabs_, TCM_INSERTITEMW, INT32_MAX, reinterpret_cast<LPARAM>(&item));
}

void SheetWindow::AddPage(Page page) {
    AddTab(*page);
    pages_.push_back(page);
    if (page->Has(PSP_PREMATURE)) CreatePageWindow(*page);
    // Matters if the sheet has no active page at the time: one is then looked for. Otherwise
    // ShowSomePage returns at once.
    PostMessageW(window_, kShowSomePage, 0, 0);
}

// A handler of the page may be running. Its window waits for that; another page becomes active when
// the handler is through, because the others may be about to go as well.
void SheetWindow::RemovePage(int index) {
    if (!PageAt(index)) return;
    // Keeps the page alive to the end of this method, after pages_ and active_ have let it go.
    const Page page = pages_[index];
    pages_.erase(pages_.begin() + index);
    SendMessageW(tabs_, TCM_DELETEITEM, static_cast<WPARAM>(index), 0);
    if (active_ == page) active_.reset();
    DestroyWindow(page->window);
    PostMessageW(window_, kShowSomePage, 0, 0);
}

bool SheetWindow::CreatePageWindow(SheetPage& page) {
    // Windows are made at first need and then kept, so input in a page survives a change to
    // another.
    if (page.window) return true;
    if (!page.Tell(PSPCB_CREATE)) return false;
    DialogTemplate layout = page.layout;
    // Whatever style the template asks for, the page becomes a hidden child without a caption;
    // Enter shows it.
    layout.style = (layout.style & ~(WS_POPUP | WS_CAPTION | WS_VISIBLE | DS_MODALFRAME)) |
                   WS_CHILD | DS_CONTROL;
    layout.exStyle |= WS_EX_CONTROLPARENT;
    // page.window is still null while WM_INITDIALOG runs, so the sheet can't yet find the page by
    // its window. lParam gives the page the sheet's copy of its struct, not the one its creator
    // passed in.
    page.window = CreateDialogFrom(layout, window_, page.data.pfnDlgProc,
                                   reinterpret_cast<LPARAM>(&page.data));
    if (!page.window) return false;
    // The page may change this one place in WM_WINDOWPOSCHANGING. It knows it by the flags, which
    // are 0 nowhere else. Pages come before what others have added to the sheet: Tab leads from a
    // page to their buttons and then to OK.
    const RECT area = PageArea();
    const RECT size =
        ToPixels({0, 0, page.layout.cx, page.layout.cy}, FindDialog(page.window)->units);
    SetWindowPos(page.window, tabs_, area.left, area.top, size.right, size.bottom, 0);
    return true;
}

// ---- the active page

// False: the page wants to keep its place.
bool SheetWindow::LeaveActive() {
    // Only asks: active_ stays set and the window visible until Enter puts another page there.
    return !active_ || Notify(*active_, PSN_KILLACTIVE) == 0;
}

bool SheetWindow::Enter(const Page& page) {
    if (!CreatePageWindow(*page) || !Holds(page)) return false;
    // -1 refuses. Holds is asked again after each step that runs the page's code, since that may
    // remove the page.
    if (Notify(*page, PSN_SETACTIVE) == -1 || !Holds(page)) return false;
    const Page before = std::exchange(active_, page);
    ShowWindow(page->window, SW_SHOW);
    // TCM_SETCURSEL sends no TCN_SELCHANGE, so this does not lead back into ChangeTo.
    SendMessageW(tabs_, TCM_SETCURSEL, static_cast<WPARAM>(IndexOf(page.get())), 0);
    EnableWindow(GetDlgItem(window_, IDHELP), page->Has(PSP_HASHELP));
    // The focus goes along, but stays with the tabs for who walks through them by keys.
    if (before && IsChild(before->window, GetFocus()))
        FocusControl(GetNextDlgTabItem(page->window, nullptr, FALSE));
    if (before && before != page) ShowWindow(before->window, SW_HIDE);
    return true;
}

// index must be valid: callers check it with PageAt or derive it from the size of pages_. The
// order is fixed: the old page agrees to go, then the new one gets its window and agrees to come,
// and only then do active_ and the tab change.
bool SheetWindow::ChangeTo(int index) {
    const Page page = pages_[index];
    if (page == active_) return true;
    if (LeaveActive()) {
        if (Holds(page) && Enter(page)) return true;
        // The old page has heard PSN_KILLACTIVE and may have agreed to go, so it has to hear that
        // it is active again.
        if (active_) Notify(*active_, PSN_SETACTIVE);
    }
    // The old page stays, and so does its tab.
    SendMessageW(tabs_, TCM_SETCURSEL, static_cast<WPARAM>(IndexOf(active_.get())), 0);
    return false;
}

LRESULT SheetWindow::OnTabNotification(const NMHDR& notification) {
    if (notification.code == TCN_SELCHANGE) {
        // The control has moved its selection before it sends this. If page 0 is active and the
        // change to 2 fails, ChangeTo sets the tab back from 2 to 0.
        const int index = static_cast<int>(SendMessageW(tabs_, TCM_GETCURSEL, 0, 0));
        if (PageAt(index)) ChangeTo(index);
    }
    return 0;
}

void SheetWindow::ShowSomePage() {
    // Several of these may be posted, one for each removed page; once one of them has found a
    // page, the rest do nothing.
    if (active_ || pages_.empty()) return;
    const LRESULT index = SendMessageW(tabs_, TCM_GETCURSEL, 0, 0);
    ChangeTo(PageAt(index) ? static_cast<int>(index) : 0);
}

// ---- buttons

// Only pages with a window have anything to apply. The first that refuses stops the rest.
bool SheetWindow::Apply(bool closing) {
    // The active page can check its input here; if it refuses, no page hears PSN_APPLY.
    if (!LeaveActive()) return false;
    bool agreed = true;
    for (const Page& page : std::vector(pages_)) {
        if (!page->window || !Holds(page)) continue;
        const LRESULT answer = Notify(*page, PSN_APPLY, closing);
        if (answer == PSNRET_NOERROR) continue;
        agreed = false;
        // Only PSNRET_INVALID brings the refusing page to the front. Say A is active, B answers so
        // and C comes after it: C is not asked and B is entered. Enter has sent B its
        // PSN_SETACTIVE, so the one below is skipped.
        if (answer == PSNRET_INVALID && Holds(page) && page != active_ && Enter(page)) return false;
        break;
    }
    if (agreed && closing) return true;
    if (agreed) SetChanged(false);
    // Makes up for the PSN_KILLACTIVE from LeaveActive, whether or not the pages agreed.
    if (active_) Notify(*active_, PSN_SETACTIVE);
    return agreed;
}

void SheetWindow::Ok() {
    if (!Apply(true)) return;
    result_ = 1;
    EndDialog(window_, result_);
}

void SheetWindow::Cancel() {
    if (active_ && Notify(*active_, PSN_QUERYCANCEL)) return;
    // Pages that never got a window have nothing to take back and are not told.
    for (const Page& page : std::vector(pages_))
        if (page->window && Holds(page)) Notify(*page, PSN_RESET);
    EndDialog(window_, 0);
}

// Goes straight to the command and does not look at the button, so PSBTN_HELP reaches the page
// even on a sheet without a Help button. Unknown numbers do nothing.
void SheetWindow::Press(WPARAM button) {
    struct Known {
        WPARAM button;
        int id;
    };
    constexpr Known kKnown[] = {{PSBTN_OK, IDOK},
                                {PSBTN_APPLYNOW, ID_APPLY_NOW},
                                {PSBTN_CANCEL, IDCANCEL},
                                {PSBTN_HELP, IDHELP}};
    for (const Known& known : kKnown)
        if (known.button == button) OnCommand(known.id, 0, 0);
}

void SheetWindow::SetChanged(bool changed) const {
    const HWND apply = GetDlgItem(window_, ID_APPLY_NOW);
    // A disabled window can't take keys, so the focus moves on before Apply is turned off.
    if (!changed && GetFocus() == apply) FocusControl(GetDlgItem(window_, IDOK));
    EnableWindow(apply, changed);
}
