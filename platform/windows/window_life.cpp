// How windows come, go and change their place in the tree.
#include <algorithm>
#include <unordered_map>

#include "platform/windows/message_loop.h"
#include "platform/windows/window_record.h"
#include "platform/windows/window_tree.h"

namespace {

using WindowTable = std::unordered_map<HWND, std::shared_ptr<Window>>;

// Static objects of the driver may still end windows at exit, so nothing here is ever destroyed.
WindowTable& Windows() {
    static auto* windows = new WindowTable;
    return *windows;
}

// Handles are never used twice: a dead one stays dead.
HWND NextHandle() {
    // Steps of two from an even start keep handles even and above null, so none equals
    // HWND_TOPMOST, whose bits are all set. The first is 0x10002.
    static std::uintptr_t last = 0x10000;
    return reinterpret_cast<HWND>(last += 2);
}

// Depends on the current parent: Attach sets the parent before using this, and Detach clears it
// only afterwards.
std::vector<Window*>& StackOf(Window& window) {
    return window.parent ? window.parent->stack : TheDesktop().stack;
}

// Topmost windows stay above all others.
void PutOnTop(Window& window) {
    // The end of the vector is the top. With T topmost, adding C to A, B, T gives A, B, C, T. The
    // window must not be in the stack yet, which is why RaiseWindow erases it first.
    std::vector<Window*>& stack = StackOf(window);
    auto place = stack.end();
    if (!(window.exStyle & WS_EX_TOPMOST))
        while (place != stack.begin() && ((*(place - 1))->exStyle & WS_EX_TOPMOST)) --place;
    stack.insert(place, &window);
}

// A child stands in two lists: children keeps the order of listing and Tab, the stack the order of
// overlap. A window without a parent is only in the desktop's stack.
void Attach(Window& window, Window* parent) {
    window.parent = parent;
    if (parent) parent->children.push_back(&window);
    PutOnTop(window);
}

// May run twice for one window, once from its parent's Destroy and again from Forget. The second
// time there is no parent, and erasing from the desktop's stack finds nothing.
void Detach(Window& window) {
    std::erase(StackOf(window), &window);
    if (window.parent) std::erase(window.parent->children, &window);
    window.parent = nullptr;
}

int PlaceOrZero(int value) {
    return value == CW_USEDEFAULT ? 0 : value;
}

// A default position or size becomes 0 and a negative size is cut to 0, so right is never left of
// left.
RECT FirstPlace(const CREATESTRUCTW& data) {
    const int x = PlaceOrZero(data.x);
    const int y = PlaceOrZero(data.y);
    return {x, y, x + std::max(0, PlaceOrZero(data.cx)), y + std::max(0, PlaceOrZero(data.cy))};
}

// A record in its place in the tree, before the window has heard anything. Null when the class or
// the parent doesn't exist.
std::shared_ptr<Window> AddWindow(const CREATESTRUCTW& data) {
    const auto type = data.lpszClass ? FindWindowClass(data.lpszClass) : nullptr;
    const bool isChild = data.style & static_cast<LONG>(WS_CHILD);
    Window* parent = FindWindowRecord(data.hwndParent);
    // A child needs a living parent. Other windows may go without one, but a handle that is given
    // and unknown still fails.
    if (!type || (!parent && (isChild || data.hwndParent))) return nullptr;

    const auto window = std::make_shared<Window>();
    window->handle = NextHandle();
    window->type = type;
    window->procedure = type->data.lpfnWndProc;
    window->extra.resize(std::max(0, type->data.cbWndExtra));
    window->instance = data.hInstance;
    // Starts hidden whatever was asked for; CreateSubclassedWindow shows it after the creation
    // messages.
    window->style = static_cast<DWORD>(data.style) & ~WS_VISIBLE;
    window->exStyle = data.dwExStyle;
    window->place = FirstPlace(data);
    if (isChild) {
        // For a child the menu argument carries its id, of which the low 16 bits are kept: 0x10005
        // becomes 5.
        window->id = static_cast<WORD>(reinterpret_cast<std::uintptr_t>(data.hMenu));
        if (parent->IsMirrored() && !(parent->exStyle & WS_EX_NOINHERITLAYOUT))
            window->exStyle |= WS_EX_LAYOUTRTL;
    } else if (parent) {
        window->owner = RootOf(*parent).handle;
    }
    // The table owns the record; the lists of the tree hold plain pointers. Forget therefore
    // detaches before it erases.
    Windows().emplace(window->handle, window);
    Attach(*window, isChild ? parent : nullptr);
    return window;
}

// Takes the window out of the tree and forgets it. The record lives on while a message runs in it.
void Forget(Window& window) {
    const HWND handle = window.handle;
    ForgetTimers(handle);
    ForgetMessages(handle);
    ForgetInput(handle);
    Detach(window);
    Windows().erase(handle);
}

// Children before their parent, and each of them still whole while it hears WM_DESTROY.
void Destroy(const std::shared_ptr<Window>& window) {
    if (window->beingDestroyed) return;
    // Set before the first message, so a WM_DESTROY handler that destroys the window again doesn't
    // start a second round.
    window->beingDestroyed = true;
    CallWindow(window->handle, WM_DESTROY, 0, 0);
    // Looks at the first child afresh each time, since handlers may add or end children meanwhile.
    while (!window->children.empty()) {
        const std::shared_ptr<Window> child = HoldWindow(window->children.front()->handle);
        // Say a child's WM_DESTROY handler destroys the parent. Destroy would return at once for
        // that child and leave it in the list, and this loop would not end. Detached, it gets its
        // WM_NCDESTROY when its own Destroy resumes.
        if (child->beingDestroyed)
            Detach(*child);  // a handler of its own end brought us here, and finishes it later
        else
            Destroy(child);
    }
    CallWindow(window->handle, WM_NCDESTROY, 0, 0);
    Forget(*window);
}

// Returns a copy of handles, because callers raise or destroy these windows and so change the
// stack walked here. Bottom comes first, so raising them in turn keeps their order among
// themselves.
std::vector<HWND> OwnedWindows(HWND owner) {
    std::vector<HWND> owned;
    for (const Window* window : TheDesktop().stack)
        if (window->owner == owner) owned.push_back(window->handle);
    return owned;
}

}  // namespace

Desktop& TheDesktop() {
    static auto* desktop = new Desktop;
    return *desktop;
}

// For callers that run handlers: the record outlives Forget for as long as the result is kept.
std::shared_ptr<Window> HoldWindow(HWND handle) {
    const auto found = Windows().find(handle);
    return found == Windows().end() ? nullptr : found->second;
}

// The pointer is good only until the window is forgotten, so look it up again after sending
// messages.
Window* FindWindowRecord(HWND handle) {
    const auto found = Windows().find(handle);
    return found == Windows().end() ? nullptr : found->second.get();
}

void RaiseWindow(Window& window) {
    std::vector<Window*>& stack = StackOf(window);
    std::erase(stack, &window);
    PutOnTop(window);
    if (window.parent) {
        InvalidateWindow(window);
        return;
    }
    ScreenChanged(window.place);
    // Dialogs stay above the window that opened them.
    for (const HWND owned : OwnedWindows(window.handle)) RaiseWindow(*FindWindowRecord(owned));
}

void NotifyParents(Window& window, UINT event, LPARAM detail) {
    // The event is in the low word and the id in the high one: WM_CREATE from id 5 gives
    // 0x00050001. Every ancestor reached gets the id of the window it began with.
    const WPARAM wParam = MAKELONG(event, static_cast<ULONG_PTR>(window.id));
    HWND child = window.handle;
    // Goes on by handle, since a handler may have destroyed the ancestor just told; the lookup
    // then ends the walk.
    while (const Window* record = FindWindowRecord(child)) {
        if (!record->parent || record->exStyle & WS_EX_NOPARENTNOTIFY) return;
        child = record->parent->handle;
        SendMessageW(child, WM_PARENTNOTIFY, wParam, detail);
    }
}

HWND CreateSubclassedWindow(const CREATESTRUCTW& data, SUBCLASSPROC procedure, UINT_PTR id,
                            DWORD_PTR value) {
    const std::shared_ptr<Window> window = AddWindow(data);
    if (!window) return nullptr;
    const HWND handle = window->handle;
    // Linked before WM_NCCREATE, so that the procedure hears that message too.
    if (procedure) SetWindowSubclass(handle, procedure, id, value);

    const auto detail = reinterpret_cast<LPARAM>(&data);
    // Zero from WM_NCCREATE or -1 from WM_CREATE refuses the window. After the first refusal
    // WM_CREATE isn't sent.
    if (!CallWindow(handle, WM_NCCREATE, 0, detail) ||
        CallWindow(handle, WM_CREATE, 0, detail) == -1) {
        if (IsWindow(handle)) Destroy(window);
        return nullptr;
    }
    const SIZE size = ClientSize(*window);
    CallWindow(handle, WM_SIZE, 0, MAKELPARAM(size.cx, size.cy));
    CallWindow(handle, WM_MOVE, 0, MAKELPARAM(window->place.left, window->place.top));
    if (IsWindow(handle)) NotifyParents(*window, WM_CREATE, reinterpret_cast<LPARAM>(handle));
    if (data.style & static_cast<LONG>(WS_VISIBLE)) ShowWindow(handle, SW_SHOW);
    // Any handler above may have destroyed the window, and a dead handle must not reach the
    // caller.
    return IsWindow(handle) ? handle : nullptr;
}

HWND CreateWindowExW(DWORD exStyle, LPCWSTR className, LPCWSTR text, DWORD style, int x, int y,
                     int width, int height, HWND parent, HMENU idOrMenu, HINSTANCE instance,
                     void* parameter) {
    // Filled by position: height comes before width and y before x.
    const CREATESTRUCTW data{
        parameter, instance,  idOrMenu, parent, height, width, y, x, static_cast<LONG>(style),
        text,      className, exStyle};
    return CreateSubclassedWindow(data, nullptr, 0, 0);
}

BOOL DestroyWindow(HWND handle) {
    const std::shared_ptr<Window> window = HoldWindow(handle);
    if (!window || window->beingDestroyed) return FALSE;
    // Parents are told while the window is still in the tree, then owned windows go, then it is
    // hidden and destroyed. Each step may run handlers that finish the window off, hence the held
    // record and the check before Destroy.
    NotifyParents(*window, WM_DESTROY, reinterpret_cast<LPARAM>(handle));
    for (const HWND owned : OwnedWindows(handle)) DestroyWindow(owned);
    ShowWindow(handle, SW_HIDE);
    if (IsWindow(handle)) Destroy(window);
    return TRUE;
}

BOOL IsWindow(HWND window) {
    return Windows().contains(window);
}

// Counts hidden windows and those still being destroyed, as only Forget takes one out.
int WindowCount() {
    return static_cast<int>(Windows().size());
}
