// What every window does with a message that its own procedure leaves alone.
#include <algorithm>

#include "platform/drawing/pens_and_brushes.h"
#include "platform/windows/input.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/painting.h"
#include "platform/windows/window_frame.h"
#include "platform/windows/window_place.h"
#include "platform/windows/window_record.h"
#include "platform/windows/window_tree.h"

namespace {

void SetText(Window& window, LPARAM text) {
    window.text = text ? reinterpret_cast<LPCWSTR>(text) : u"";
    if (!window.IsChild()) RepaintFrame(window.handle);
}

// Room counts characters and includes the closing zero, which copy does not write. With room 5 the
// text "Window" gives "Wind", a zero at index 4 and the answer 4; with no room or no buffer
// nothing is written.
LRESULT GetText(const Window& window, WPARAM room, LPARAM buffer) {
    if (!room || !buffer) return 0;
    auto* target = reinterpret_cast<LPWSTR>(buffer);
    const std::size_t length = window.text.copy(target, room - 1);
    target[length] = 0;
    return static_cast<LRESULT>(length);
}

// The class brush fills the client area. A class without a brush gets the answer 0, which tells
// the sender that the background is still to be drawn.
LRESULT Erase(const Window& window, HDC context) {
    const HBRUSH brush = window.type->data.hbrBackground;
    if (!brush) return 0;
    RECT client{};
    GetClientRect(window.handle, &client);
    FillRect(context, &client, brush);
    return 1;
}

// Turning redraw off only sets the flag; turning it on also asks the desktop for a paint pass, so
// that changes made meanwhile can show.
void SetRedraw(Window& window, bool redraw) {
    window.redraw = redraw;
    if (redraw) TheDesktop().needsPaint = true;
}

// WM_SIZE and WM_MOVE tell of places that WM_WINDOWPOSCHANGED has brought.
void TellPlace(const Window& window, const WINDOWPOS& position) {
    const HWND handle = window.handle;
    const SIZE size = ClientSize(window);
    if (!(position.flags & SWP_NOMOVE))
        SendMessageW(handle, WM_MOVE, 0,
                     MAKELPARAM(static_cast<WORD>(position.x), static_cast<WORD>(position.y)));
    if (!(position.flags & SWP_NOSIZE))
        SendMessageW(handle, WM_SIZE, 0, MAKELPARAM(size.cx, size.cy));
}

LRESULT SetIcon(Window& window, LPARAM icon) {
    const auto before = reinterpret_cast<LRESULT>(window.icon);
    window.icon = reinterpret_cast<HICON>(icon);
    RepaintFrame(window.handle);
    return before;
}

LRESULT SetClassCursor(const Window& window) {
    const HCURSOR cursor = window.type->data.hCursor;
    SetCursor(cursor ? cursor : LoadCursorW(nullptr, IDC_ARROW));
    return 0;
}

}  // namespace

// The record is held by a shared pointer for the whole call, because the messages sent below and
// DestroyWindow run handlers that may end the window. An unknown handle answers 0 to everything.
LRESULT DefWindowProcW(HWND handle, UINT message, WPARAM wParam, LPARAM lParam) {
    const std::shared_ptr<Window> window = HoldWindow(handle);
    if (!window) return 0;
    const HWND parent = window->parent ? window->parent->handle : nullptr;
    switch (message) {
        case WM_NCCREATE:
            SetText(*window, reinterpret_cast<LPARAM>(
                                 reinterpret_cast<const CREATESTRUCTW*>(lParam)->lpszName));
            return TRUE;
        case WM_SETTEXT:
            SetText(*window, lParam);
            return TRUE;
        case WM_GETTEXT:
            return GetText(*window, wParam, lParam);
        case WM_GETTEXTLENGTH:
            return static_cast<LRESULT>(window->text.size());
        case WM_SETREDRAW:
            SetRedraw(*window, wParam != 0);
            return 0;
        case WM_PAINT: {
            // Painting nothing still has to go through BeginPaint and EndPaint: they mark the
            // window as painted, and without them WM_PAINT would stay due.
            PAINTSTRUCT paint;
            BeginPaint(handle, &paint);
            EndPaint(handle, &paint);
            return 0;
        }
        case WM_ERASEBKGND:
            return Erase(*window, reinterpret_cast<HDC>(wParam));
        case WM_WINDOWPOSCHANGED:
            TellPlace(*window, *reinterpret_cast<const WINDOWPOS*>(lParam));
            return 0;
        case WM_SETICON:
            return SetIcon(*window, lParam);
        case WM_GETICON:
            return reinterpret_cast<LRESULT>(window->icon);
        case WM_NCHITTEST:
            return HTCLIENT;
        case WM_SETCURSOR:
            return SetClassCursor(*window);
        case WM_MOUSEACTIVATE:
            // The question climbs from parent to parent until a procedure answers it itself; a
            // window without a parent lets the click activate.
            return parent ? SendMessageW(parent, message, wParam, lParam) : MA_ACTIVATE;
        case WM_MOUSEWHEEL:
        case WM_HELP:
            return parent ? SendMessageW(parent, message, wParam, lParam) : 0;
        case WM_SYSKEYDOWN:
            // Alt+F4 in a child is meant for its top-level window. The command is posted, not
            // sent, so the key's handler has returned before anything closes.
            if (wParam == VK_F4)
                PostMessageW(GetAncestor(handle, GA_ROOT), WM_SYSCOMMAND, SC_CLOSE, 0);
            return 0;
        case WM_SYSCOMMAND:
            // The low four bits of a system command are not part of its number, so 0xF063 counts
            // as SC_CLOSE, 0xF060. WM_CLOSE goes out as a message of its own, which lets a window
            // refuse or ask first.
            if ((wParam & 0xFFF0) == SC_CLOSE) SendMessageW(handle, WM_CLOSE, 0, 0);
            return 0;
        case WM_CLOSE:
            DestroyWindow(handle);
            return 0;
    }
    return 0;
}
