// What single windows are: styles, values, text, shown, enabled.
#include <algorithm>
#include <cstring>

#include "platform/text/text_conversion.h"
#include "platform/text/wide_text.h"
#include "platform/windows/input.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/painting.h"
#include "platform/windows/visible_text.h"
#include "platform/windows/window_record.h"
#include "platform/windows/window_tree.h"

namespace {

// Stores the new value before WM_STYLECHANGED goes out, so a procedure that reads its style while
// handling the message already finds the new one. The message is sent and the window repainted
// even when the value is the same as before.
void ChangeStyle(Window& window, int index, DWORD value) {
    DWORD& style = index == GWL_STYLE ? window.style : window.exStyle;
    // XOR leaves just the bits that differ: going from 0x50000000 to 0x40000000 gives 0x10000000,
    // which is WS_VISIBLE.
    const DWORD changed = style ^ value;
    style = value;
    // The index has to be tested too, since the same bit in the extended style does not mean
    // visible. When visibility flips, the parent's area under the window needs painting as well.
    if (index == GWL_STYLE && changed & WS_VISIBLE) {
        InvalidateParentUnder(window, window.place);
        TheDesktop().layoutChanged = true;
    }
    CallWindow(window.handle, WM_STYLECHANGED, static_cast<WPARAM>(index), 0);
    InvalidateWindow(window);
}

// The sign is tested first because the sum is unsigned, and a negative index would wrap around in
// it. The whole value must fit: with 16 extra bytes and an 8-byte LONG_PTR, index 8 is accepted
// and 9 is not.
bool IsInExtra(const Window& window, int index) {
    return index >= 0 && index + sizeof(LONG_PTR) <= window.extra.size();
}

// ShowWindow uses this for top-level windows too. It writes the style bit directly, so
// WM_STYLECHANGED is not sent on this path.
void ShowChild(Window& window, bool show) {
    window.style = show ? window.style | WS_VISIBLE : window.style & ~WS_VISIBLE;
    TheDesktop().layoutChanged = true;
    if (show)
        InvalidateWindow(window);
    else
        InvalidateParentUnder(window, window.place);
}

// Any command not excluded here counts as activating, even SW_HIDE, so the caller has to rule out
// hiding first.
bool TakesActivation(const Window& window, int how) {
    return !window.IsChild() && !(window.exStyle & WS_EX_NOACTIVATE) && how != SW_SHOWNA &&
           how != SW_SHOWNOACTIVATE && how != SW_SHOWMINNOACTIVE;
}

// Goes depth first. A hidden window ends its whole branch, while a shown child without text only
// loses its own line: its children are still listed, one step deeper.
void DescribeWindow(const Window& window, int depth, std::string& list) {
    if (!window.IsShown()) return;
    const std::string text = ToUtf8(VisibleText(window.handle));
    if (depth == 0 || !text.empty()) {
        // Depth 0 is indented by two blanks, depth 1 by four. The id is cut to its low 16 bits, so
        // an id of -1 appears as 65535.
        list.append(2 + 2 * depth, ' ') += ToUtf8(window.type->name) + " " +
                                           std::to_string(window.id & 0xFFFF) + " \"" + text + "\"";
        if (window.style & WS_DISABLED) list += " (disabled)";
        if (window.handle == GetActiveWindow()) list += " (active)";
        list += "\n";
    }
    for (const Window* child : window.children) DescribeWindow(*child, depth + 1, list);
}

}  // namespace

bool Window::IsShown() const {
    return style & WS_VISIBLE;
}

bool Window::IsMirrored() const {
    return exStyle & WS_EX_LAYOUTRTL;
}

// The named indexes are all negative and so cannot collide with offsets into the extra bytes. An
// answer of 0 may be a stored zero, an index out of range or a dead handle; callers cannot tell
// them apart.
LONG_PTR GetWindowLongPtrW(HWND handle, int index) {
    const Window* window = FindWindowRecord(handle);
    if (!window) return 0;
    switch (index) {
        case GWL_STYLE:
            return window->style;
        case GWL_EXSTYLE:
            return window->exStyle;
        case GWL_ID:
            return window->id;
        case GWL_USERDATA:
            return window->userData;
        case GWLP_WNDPROC:
            return reinterpret_cast<LONG_PTR>(window->procedure);
    }
    LONG_PTR value = 0;
    // Copied bytewise because the offset need not be aligned for a LONG_PTR.
    if (IsInExtra(*window, index)) std::memcpy(&value, &window->extra[index], sizeof value);
    return value;
}

LONG_PTR SetWindowLongPtrW(HWND handle, int index, LONG_PTR value) {
    Window* window = FindWindowRecord(handle);
    if (!window) return 0;
    // Has to be read before the switch, which overwrites the value.
    const LONG_PTR before = GetWindowLongPtrW(handle, index);
    switch (index) {
        case GWL_STYLE:
        case GWL_EXSTYLE:
            ChangeStyle(*window, index, static_cast<DWORD>(value));
            break;
        case GWL_ID:
            window->id = value;
            break;
        case GWL_USERDATA:
            window->userData = value;
            break;
        case GWLP_WNDPROC:
            window->procedure = reinterpret_cast<WNDPROC>(value);
            break;
        default:
            // An index that does not fit writes nothing, and the answer is then 0.
            if (IsInExtra(*window, index)) std::memcpy(&window->extra[index], &value, sizeof value);
    }
    return before;
}

// Goes through a message so that the window's procedure decides what its text is. A null text is
// replaced, so the handler gets a pointer it can read.
BOOL SetWindowTextW(HWND window, LPCWSTR text) {
    return static_cast<BOOL>(
        SendMessageW(window, WM_SETTEXT, 0, reinterpret_cast<LPARAM>(text ? text : u"")));
}

int GetWindowTextW(HWND window, LPWSTR text, int room) {
    if (!text || room <= 0) return 0;
    // Leaves a terminated string in the buffer even if nobody answers the message.
    text[0] = 0;
    return static_cast<int>(SendMessageW(window, WM_GETTEXT, static_cast<WPARAM>(room),
                                         reinterpret_cast<LPARAM>(text)));
}

int GetWindowTextLengthW(HWND window) {
    return static_cast<int>(SendMessageW(window, WM_GETTEXTLENGTH, 0, 0));
}

std::u16string WindowText(HWND window) {
    // One more than the length, for the terminator that WM_GETTEXT writes: a text of 5 gets a
    // buffer of 6 and is then cut to the 5 characters reported as copied. The cut matters because
    // WM_GETTEXTLENGTH may answer more than the real length.
    std::u16string text(static_cast<std::size_t>(GetWindowTextLengthW(window)) + 1, u'\0');
    text.resize(static_cast<std::size_t>(
        GetWindowTextW(window, text.data(), static_cast<int>(text.size()))));
    return text;
}

// A name that is too long is cut: "Button" with room for 4 gives "But" and the answer 3. The
// terminator is added by hand since copy() writes none.
int GetClassNameW(HWND handle, LPWSTR name, int room) {
    const Window* window = FindWindowRecord(handle);
    if (!window || !name || room <= 0) return 0;
    const std::size_t length = window->type->name.copy(name, static_cast<std::size_t>(room) - 1);
    name[length] = 0;
    return static_cast<int>(length);
}

bool IsOfClass(HWND handle, std::u16string_view name) {
    const Window* window = FindWindowRecord(handle);
    return window && EqualNoCase(window->type->name, name);
}

// Answers whether the window was shown before, not whether the call worked. The record is held
// because the messages sent here may end the window.
BOOL ShowWindow(HWND handle, int how) {
    const std::shared_ptr<Window> window = HoldWindow(handle);
    if (!window) return FALSE;
    const bool before = window->IsShown();
    const bool show = how != SW_HIDE;
    if (show != before) {
        // Sent before the style bit changes, so the handler still sees the old state.
        CallWindow(handle, WM_SHOWWINDOW, show, 0);
        ShowChild(*window, show);
    }
    // Outside the test for a change on purpose: showing a window that is already visible can still
    // activate it.
    if (show && TakesActivation(*window, how)) SetActiveWindow(handle);
    if (!show && before) {
        if (handle == GetActiveWindow()) ActivateNext(handle);
        // Asked only after the activation has been passed on, since that may have moved the focus
        // already. Focus left inside the hidden window goes to its parent, or to nobody for a
        // top-level window.
        const HWND focus = GetFocus();
        if (focus && (focus == handle || IsChild(handle, focus)))
            SetFocus(window->parent ? window->parent->handle : nullptr);
    }
    return before;
}

BOOL IsWindowVisible(HWND handle) {
    const Window* window = FindWindowRecord(handle);
    while (window && window->IsShown() && window->parent) window = window->parent;
    // The climb stops at the first hidden window or at the top, and this test tells which of the
    // two it was.
    return window && window->IsShown();
}

BOOL EnableWindow(HWND handle, BOOL enable) {
    const std::shared_ptr<Window> window = HoldWindow(handle);
    if (!window) return FALSE;
    const bool wasDisabled = window->style & WS_DISABLED;
    // The two flags have opposite senses, so unequal means that the window is already as wanted:
    // disabled (true) and enable FALSE (false) returns at once. The toggle of WS_DISABLED below
    // relies on this check.
    if (wasDisabled != static_cast<bool>(enable)) return wasDisabled;
    // Comes while the window is still enabled, so that it can end a drag or a menu before it loses
    // input.
    if (!enable) CallWindow(handle, WM_CANCELMODE, 0, 0);
    window->style ^= WS_DISABLED;
    TheDesktop().layoutChanged = true;
    if (!enable && GetFocus() == handle) SetFocus(nullptr);
    // A dialog that opens while a button is held needs the mouse.
    if (!enable && (GetCapture() == handle || IsChild(handle, GetCapture()))) ReleaseCapture();
    CallWindow(handle, WM_ENABLE, enable ? 1 : 0, 0);
    if (window->IsChild())
        RedrawWindow(handle, nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_FRAME);
    return wasDisabled;
}

// Looks at the window's own bit alone; a disabled parent makes no difference here.
BOOL IsWindowEnabled(HWND handle) {
    const Window* window = FindWindowRecord(handle);
    return window && !(window->style & WS_DISABLED);
}

// Hidden top-level windows add nothing to the list, so "none" can also mean that windows exist but
// none is shown.
std::string ListOpenWindows() {
    std::string list;
    for (const HWND handle : TopLevelWindows()) DescribeWindow(*FindWindowRecord(handle), 0, list);
    return list.empty() ? "  none\n" : list;
}
