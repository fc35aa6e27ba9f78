/*
 * Keeps track of focus, active window and mouse capture in the shared desktop state, finds the
 * window at a point and answers for keys and cursor. Setting the focus first activates the
 * top-level window around it, and activating a window gives the focus back to the control that
 * last had it. Changes are stored before the gaining window is told, and since handlers may change
 * them again, the state is compared once more before the next step relies on it.
 */
#include "platform/windows/input.h"

#include <utility>

#include "platform/windows/input_state.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/window_frame.h"
#include "platform/windows/window_place.h"
#include "platform/windows/window_record.h"
#include "platform/windows/window_tree.h"

namespace {

HCURSOR shown_cursor = LoadCursorW(nullptr, IDC_ARROW);

// A disabled window disables all that lies in it, so every level up to the top must be free of
// WS_DISABLED.
bool CanBeUsed(const Window& window) {
    for (const Window* level = &window; level; level = level->parent)
        if (level->style & WS_DISABLED) return false;
    return true;
}

// IsChild does not count a window as its own child, hence the separate comparison.
bool IsWithin(HWND root, HWND window) {
    return window && (window == root || IsChild(root, window));
}

// Fields show in their border that they, or a part of them, have the focus.
void RepaintFields(HWND handle) {
    for (Window* window = FindWindowRecord(handle); window; window = window->parent)
        if (window->exStyle & WS_EX_CLIENTEDGE) RepaintFrame(window->handle);
}

// The new focus is stored before any message goes out, so a handler of WM_KILLFOCUS that asks for
// it sees the new one. If that handler sets another focus, the nested call has told the final
// window and WM_SETFOCUS for this one is left out.
void GiveFocusTo(HWND window) {
    const HWND before = TheDesktop().focus;
    if (before == window) return;
    TheDesktop().focus = window;
    RepaintFields(before);
    RepaintFields(window);
    if (before) SendMessageW(before, WM_KILLFOCUS, reinterpret_cast<WPARAM>(window), 0);
    // A handler may have given it on.
    if (window && TheDesktop().focus == window)
        SendMessageW(window, WM_SETFOCUS, reinterpret_cast<WPARAM>(before), 0);
}

// The control that had the focus when the window was last in use.
HWND FocusWithin(const Window& root) {
    // The remembered handle may since have been destroyed, hidden, disabled or moved elsewhere;
    // then the top-level window itself takes the focus.
    const HWND last = root.lastFocus;
    const Window* window = IsWithin(root.handle, last) ? FindWindowRecord(last) : nullptr;
    return window && CanBeUsed(*window) && IsWindowVisible(last) ? last : root.handle;
}

// Asked through CallWindow and not SendMessageW, so hooks do not see these tests, which may run
// for several windows at one point.
bool LetsMouseThrough(const Window& window, POINT point) {
    return CallWindow(window.handle, WM_NCHITTEST, 0,
                      MAKELPARAM(static_cast<WORD>(point.x), static_cast<WORD>(point.y))) ==
           HTTRANSPARENT;
}

Window* WindowAt(const std::vector<Window*>& stack, POINT point);

// The deepest window at a point of this one.
Window* Deepest(Window& window, POINT point) {
    // A point on the frame, outside the client area, belongs to the window itself, and its
    // children are not asked.
    if (!Contains(ClientOnScreen(window), point)) return &window;
    Window* child = WindowAt(window.stack, point);
    return child && !(child->style & WS_DISABLED) ? Deepest(*child, point) : &window;
}

Window* WindowAt(const std::vector<Window*>& stack, POINT point) {
    // The last in a stack lies on top, so the search runs backwards and stops at the first hit.
    for (auto window = stack.rbegin(); window != stack.rend(); ++window)
        if ((*window)->IsShown() && Contains(BoxOnScreen(**window), point) &&
            !LetsMouseThrough(**window, point))
            return *window;
    return nullptr;
}

struct ScanCode {
    int key;
    BYTE code;
};
constexpr ScanCode kScanCodes[] = {
    {VK_ESCAPE, 0x01}, {VK_BACK, 0x0E},   {VK_TAB, 0x0F},   {VK_RETURN, 0x1C}, {VK_CONTROL, 0x1D},
    {VK_SHIFT, 0x2A},  {VK_MENU, 0x38},   {VK_LMENU, 0x38}, {VK_RMENU, 0x38},  {VK_SPACE, 0x39},
    {VK_F1, 0x3B},     {VK_F4, 0x3E},     {VK_HOME, 0x47},  {VK_UP, 0x48},     {VK_PRIOR, 0x49},
    {VK_LEFT, 0x4B},   {VK_RIGHT, 0x4D},  {VK_END, 0x4F},   {VK_DOWN, 0x50},   {VK_NEXT, 0x51},
    {VK_INSERT, 0x52}, {VK_DELETE, 0x53},
};

struct KeyRow {
    const char* keys;
    BYTE first;
};
constexpr KeyRow kKeyRows[] = {
    {"1234567890", 0x02}, {"QWERTYUIOP", 0x10}, {"ASDFGHJKL", 0x1E}, {"ZXCVBNM", 0x2C}};

}  // namespace

HWND GetFocus() {
    return TheDesktop().focus;
}

HWND SetFocus(HWND handle) {
    const HWND before = TheDesktop().focus;
    if (!handle) {
        GiveFocusTo(nullptr);
        return before;
    }
    Window* window = FindWindowRecord(handle);
    if (!window || window->beingDestroyed || !CanBeUsed(*window)) return nullptr;
    Window& root = RootOf(*window);
    // Stored before activation, because SetActiveWindow then finds this control through
    // FocusWithin. If it is visible it already has the focus afterwards and the last GiveFocusTo
    // does nothing; if it is hidden, that call moves the focus from the top-level window to it.
    root.lastFocus = handle;
    if (TheDesktop().active != root.handle) SetActiveWindow(root.handle);
    GiveFocusTo(handle);
    return before;
}

HWND GetActiveWindow() {
    return TheDesktop().active;
}

// Any window may be named, but its top-level window is what gets activated. Null means a refusal,
// or that nothing was active before.
HWND SetActiveWindow(HWND handle) {
    Window* window = FindWindowRecord(handle);
    if (!window || window->beingDestroyed) return nullptr;
    // Held, because the WM_ACTIVATE handlers below may destroy the window while it is still
    // needed.
    const std::shared_ptr<Window> root = HoldWindow(RootOf(*window).handle);
    if (root->style & WS_DISABLED) return nullptr;
    const HWND before = TheDesktop().active;
    if (before == root->handle) return before;

    if (Window* left = FindWindowRecord(before)) {
        // The focus is remembered before the old window hears that it is left, so its handler
        // cannot spoil what comes back on return.
        if (IsWithin(before, GetFocus())) left->lastFocus = GetFocus();
        RepaintFrame(before);
        SendMessageW(before, WM_ACTIVATE, WA_INACTIVE, reinterpret_cast<LPARAM>(root->handle));
    }
    TheDesktop().active = root->handle;
    RaiseWindow(*root);
    RepaintFrame(root->handle);
    SendMessageW(root->handle, WM_ACTIVATE, WA_ACTIVE, reinterpret_cast<LPARAM>(before));
    // The handler may have activated another window or placed the focus itself; both are left as
    // they are.
    if (TheDesktop().active == root->handle && !IsWithin(root->handle, GetFocus()))
        GiveFocusTo(FocusWithin(*root));
    return before;
}

void ActivateNext(HWND leaving) {
    const auto usable = [&](HWND handle) {
        const Window* window = FindWindowRecord(handle);
        return window && handle != leaving && window->IsShown() && !window->beingDestroyed &&
               !(window->style & WS_DISABLED) && !(window->exStyle & WS_EX_NOACTIVATE);
    };
    // The owner comes first; otherwise the first usable top-level window is taken.
    HWND next = GetWindow(leaving, GW_OWNER);
    if (!usable(next)) {
        next = nullptr;
        for (const HWND handle : TopLevelWindows())
            if (!next && usable(handle)) next = handle;
    }
    if (next && SetActiveWindow(next)) return;
    // SetActiveWindow also returns null when nothing was active before, so the desktop state
    // decides: only if the leaving window is still active are activation and focus cleared.
    if (TheDesktop().active != leaving) return;
    TheDesktop().active = nullptr;
    GiveFocusTo(nullptr);
}

HWND GetForegroundWindow() {
    return TheDesktop().active;
}

BOOL SetForegroundWindow(HWND window) {
    SetActiveWindow(window);
    // With nothing active, a bad handle would compare null with null; IsWindow keeps that from
    // counting as success.
    return GetActiveWindow() == GetAncestor(window, GA_ROOT) && IsWindow(window);
}

HWND SetCapture(HWND window) {
    const HWND before = TheDesktop().capture;
    if (!IsWindow(window) || before == window) return before;
    TheDesktop().capture = window;
    if (before) SendMessageW(before, WM_CAPTURECHANGED, 0, reinterpret_cast<LPARAM>(window));
    return before;
}

BOOL ReleaseCapture() {
    // Cleared before the message, so a handler that releases again finds nothing and sends no
    // second WM_CAPTURECHANGED.
    const HWND before = std::exchange(TheDesktop().capture, nullptr);
    if (before) SendMessageW(before, WM_CAPTURECHANGED, 0, 0);
    TheDesktop().layoutChanged = true;  // the mouse may be over another window all along
    return TRUE;
}

HWND GetCapture() {
    return TheDesktop().capture;
}

BOOL GetCursorPos(POINT* point) {
    if (!point) return FALSE;
    *point = TheInput().mouse;
    return TRUE;
}

HWND WindowFromPoint(POINT point) {
    Window* root = WindowAt(TheDesktop().stack, point);
    // A disabled top-level window still covers what lies below it: the answer is null, not the
    // next window down.
    return root && !(root->style & WS_DISABLED) ? Deepest(*root, point)->handle : nullptr;
}

HWND ChildWindowFromPointEx(HWND handle, POINT point, UINT flags) {
    const Window* parent = FindWindowRecord(handle);
    RECT client{};
    if (!parent || !GetClientRect(handle, &client) || !Contains(client, point)) return nullptr;
    for (auto child = parent->stack.rbegin(); child != parent->stack.rend(); ++child) {
        const Window& window = **child;
        const bool skipped = (flags & CWP_SKIPINVISIBLE && !window.IsShown()) ||
                             (flags & CWP_SKIPDISABLED && window.style & WS_DISABLED);
        // Places of children are relative to the parent's client area, as the point is. Only
        // direct children are looked at, and WM_NCHITTEST is not asked.
        if (!skipped && Contains(window.place, point)) return window.handle;
    }
    return handle;
}

// Drops the handle without sending messages. A top-level window's lastFocus may keep it, which is
// why FocusWithin checks that one before use.
void ForgetInput(HWND window) {
    Desktop& desktop = TheDesktop();
    if (desktop.capture == window) desktop.capture = nullptr;
    if (desktop.focus == window) desktop.focus = nullptr;
    if (desktop.active == window) desktop.active = nullptr;
    if (desktop.locked == window) desktop.locked = nullptr;
    if (TheInput().over == window) TheInput().over = nullptr;
}

SHORT GetKeyState(int key) {
    const bool down = key >= 0 && key < 256 && TheInput().down[static_cast<std::size_t>(key)];
    // Only the top bit is set, which makes the SHORT negative; the low bit, which tells of a
    // toggled key, is never reported.
    return down ? static_cast<SHORT>(0x8000) : SHORT{0};
}

UINT MapVirtualKeyW(UINT code, UINT kind) {
    if (kind != MAPVK_VK_TO_VSC) return 0;
    for (const ScanCode& known : kScanCodes)
        if (static_cast<UINT>(known.key) == code) return known.code;
    // Letter and digit keys have their characters as key numbers, and their scan codes rise along
    // a row: E is at index 2 of the row from 0x10 and gives 0x12. Unknown keys give 0.
    for (const KeyRow& row : kKeyRows)
        for (int i = 0; row.keys[i]; ++i)
            if (static_cast<UINT>(row.keys[i]) == code) return static_cast<UINT>(row.first + i);
    return 0;
}

HCURSOR LoadCursorW(HINSTANCE, LPCWSTR id) {
    // The handle is the id itself, so nothing is loaded and equal ids give equal handles.
    return reinterpret_cast<HCURSOR>(reinterpret_cast<std::uintptr_t>(id));
}

HCURSOR SetCursor(HCURSOR cursor) {
    return std::exchange(shown_cursor, cursor);
}

HCURSOR GetCursor() {
    return shown_cursor;
}

BOOL AllowSetForegroundWindow(DWORD) {
    return TRUE;
}

BOOL AttachThreadInput(DWORD, DWORD, BOOL) {
    return TRUE;
}

HIMC ImmAssociateContext(HWND, HIMC) {
    return nullptr;
}
