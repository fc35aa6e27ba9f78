/*
 * Queues mouse and key events and turns them, one per call of TakeInput, into messages for the
 * window concerned. The shared input state changes when an event is taken, not when it is fed, so
 * keys and mouse place fit the message being made. An event can also be used up without a message,
 * as when it drags a frame or finds no target. With an empty queue, a changed layout may still
 * produce a mouse move.
 */
#include "platform/windows/input_events.h"

#include <deque>
#include <vector>

#include "platform/machine/clock.h"
#include "platform/windows/input.h"
#include "platform/windows/input_state.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/window_frame.h"
#include "platform/windows/window_place.h"
#include "platform/windows/window_record.h"
#include "platform/windows/window_tree.h"

namespace {

enum class EventKind { MouseMove, MouseButton, MouseWheel, Key, Character };

struct Event {
    EventKind kind;
    POINT point{};
    int code = 0;  // button, wheel way, key or character
    bool down = false;
    int clicks = 1;
};

// Never destroyed: windows may still end at exit.
std::deque<Event>& events = *new std::deque<Event>;
std::vector<InputWatcher>& watchers = *new std::vector<InputWatcher>;

struct ButtonRow {
    UINT down;  // the messages of release and double click follow
    WPARAM held;
};
// The button number of an event indexes this table and held_buttons alike, so both must keep the
// same order.
constexpr ButtonRow kButtons[] = {{WM_LBUTTONDOWN, MK_LBUTTON}, {WM_RBUTTONDOWN, MK_RBUTTON}};
std::array<bool, 2> held_buttons{};

// A null window leaves the point in screen coordinates. Negative places survive as 16-bit values:
// -5 becomes 0xFFFB, which reads as -5 again when taken as signed.
LPARAM PointIn(HWND window, POINT point) {
    if (window) ScreenToClient(window, &point);
    return MAKELPARAM(static_cast<WORD>(point.x), static_cast<WORD>(point.y));
}

MSG MessageOf(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    return {window, message, wParam, lParam, GetTickCount(), TheInput().mouse};
}

HWND MouseTarget() {
    return GetCapture() ? GetCapture() : WindowFromPoint(TheInput().mouse);
}

// Null: the mouse is on the client area.
Window* FrameUnderMouse(HWND target) {
    // While the mouse is captured no frame counts, so the capturing window gets all moves and
    // clicks, even those outside its client area.
    Window* window = GetCapture() ? nullptr : FindWindowRecord(target);
    return window && !Contains(ClientOnScreen(*window), TheInput().mouse) ? window : nullptr;
}

Input MoveMouse(POINT point, MSG& message) {
    TheInput().mouse = point;
    TheInput().mouseSeen = true;
    MouseMoved();
    if (IsDraggingFrame()) {
        DragFrame(point);
        return Input::Done;
    }
    const HWND target = MouseTarget();
    // The new window is stored before MouseLeft is called, so code that runs from there already
    // sees it.
    if (TheInput().over != target) {
        TheInput().over = target;
        MouseLeft(target);
    }
    Window* frame = FrameUnderMouse(target);
    MoveOverFrame(frame, point);
    // The target may have ended during the calls above, so it is checked again before it is sent
    // anything.
    if (!target || frame || !IsWindow(target)) {
        SetCursor(LoadCursorW(nullptr, IDC_ARROW));
        return Input::Done;
    }
    // During a capture the cursor stays as the capturing window has set it.
    if (!GetCapture())
        CallWindow(target, WM_SETCURSOR, reinterpret_cast<WPARAM>(target),
                   MAKELPARAM(HTCLIENT, WM_MOUSEMOVE));
    message = MessageOf(target, WM_MOUSEMOVE, HeldKeys(), PointIn(target, point));
    return Input::Message;
}

void ActivateByClick(HWND target) {
    const HWND root = GetAncestor(target, GA_ROOT);
    if (root == GetActiveWindow() || WindowExStyle(root) & WS_EX_NOACTIVATE) return;
    // The window clicked is asked, not its top-level window; by default the question climbs
    // through the parents.
    const LRESULT answer = CallWindow(target, WM_MOUSEACTIVATE, reinterpret_cast<WPARAM>(root),
                                      MAKELPARAM(HTCLIENT, WM_LBUTTONDOWN));
    if (answer != MA_NOACTIVATE) SetActiveWindow(root);
}

bool TakesDoubleClicks(HWND handle) {
    const Window* window = FindWindowRecord(handle);
    return window && window->type->data.style & CS_DBLCLKS;
}

Input PressOrRelease(const Event& event, MSG& message) {
    const ButtonRow& button = kButtons[event.code];
    // Stored first, so that HeldKeys includes the button in its own press and leaves it out of its
    // release. This also holds while a frame is dragged and no message is made.
    held_buttons[static_cast<std::size_t>(event.code)] = event.down;
    if (IsDraggingFrame()) {
        if (!event.down) ReleaseFrame(TheInput().mouse);
        return Input::Done;
    }
    const HWND target = MouseTarget();
    if (!target) return Input::Done;
    // Done before the frame is looked at, so a press on a title or border activates the window
    // too.
    if (event.down && !GetCapture()) ActivateByClick(target);
    if (Window* frame = FrameUnderMouse(target)) {
        if (event.down && button.held == MK_LBUTTON) PressFrame(*frame, TheInput().mouse);
        return Input::Done;
    }
    // Only a count of exactly 2 makes a double click, and only for classes with CS_DBLCLKS. From
    // WM_LBUTTONDOWN, 0x201, a release gives 0x202 and a double click 0x203; a third press is a
    // plain one again.
    const UINT doubled = event.clicks == 2 && TakesDoubleClicks(target) ? 2 : 0;
    const UINT number = event.down ? button.down + doubled : button.down + 1;
    const LPARAM point = PointIn(target, TheInput().mouse);
    // Activation may have ended the window, and telling the parents may do so too; holding the
    // record keeps it valid during the call.
    const std::shared_ptr<Window> window = HoldWindow(target);
    if (event.down && window) NotifyParents(*window, number, point);
    message = MessageOf(target, number, HeldKeys(), point);
    return Input::Message;
}

HWND KeyTarget() {
    return GetFocus() ? GetFocus() : GetActiveWindow();
}

// Repeat count, scan code, and what was and is held.
LPARAM KeyDetail(int key, bool down, bool wasDown) {
    const DWORD code = MapVirtualKeyW(static_cast<UINT>(key), MAPVK_VK_TO_VSC);
    // Pressing A, scan code 0x1E, gives 0x001E0001; its release sets bits 30 and 31 as well and
    // gives 0xC01E0001.
    DWORD detail = 1 | code << 16;
    if (GetKeyState(VK_MENU) < 0) detail |= 1u << 29;
    if (wasDown) detail |= 1u << 30;
    if (!down) detail |= 1u << 31;
    return static_cast<LPARAM>(detail);
}

// Kept from the last key event for the WM_CHAR that follows it; before any key it is a bare repeat
// count of 1.
LPARAM last_key_detail = 1;

Input PressKey(int key, bool down, MSG& message) {
    const auto index = static_cast<std::size_t>(key & 0xFF);
    const bool wasDown = TheInput().down[index];
    // Read before the state changes. Alt itself counts through the first test, so its own press
    // and release are system keys too.
    const bool isSystem = key == VK_MENU || GetKeyState(VK_MENU) < 0;
    // Stored even when no window takes the key, so that GetKeyState stays right.
    TheInput().down[index] = down;
    last_key_detail = KeyDetail(key, down, wasDown);
    if (!KeyTarget()) return Input::Done;
    UINT number = down ? WM_KEYDOWN : WM_KEYUP;
    if (isSystem) number = down ? WM_SYSKEYDOWN : WM_SYSKEYUP;
    message = MessageOf(KeyTarget(), number, static_cast<WPARAM>(key), last_key_detail);
    return Input::Message;
}

Input Take(const Event& event, MSG& message) {
    switch (event.kind) {
        case EventKind::MouseMove:
            return MoveMouse(event.point, message);
        case EventKind::MouseButton:
            return PressOrRelease(event, message);
        case EventKind::MouseWheel:
            if (!KeyTarget()) return Input::Done;
            // The wheel goes to the window with the focus, not the one under the mouse, and its
            // point stays in screen coordinates.
            message = MessageOf(KeyTarget(), WM_MOUSEWHEEL,
                                MAKELONG(HeldKeys(), static_cast<WORD>(event.code)),
                                PointIn(nullptr, TheInput().mouse));
            return Input::Message;
        case EventKind::Key:
            return PressKey(event.code, event.down, message);
        case EventKind::Character:
            // With Alt a key types nothing: TranslateMessage tells of its letter.
            if (!KeyTarget() || GetKeyState(VK_MENU) < 0) return Input::Done;
            message =
                MessageOf(KeyTarget(), WM_CHAR, static_cast<WPARAM>(event.code), last_key_detail);
            return Input::Message;
    }
    return Input::Done;
}

// Something else may lie under a mouse that never moved.
Input LookUnderMouse(MSG& message) {
    if (!TheDesktop().layoutChanged) return Input::None;
    // Cleared before the move is worked out, so that a layout change made by a handler on the way
    // asks for another look.
    TheDesktop().layoutChanged = false;
    if (!TheInput().mouseSeen || IsDraggingFrame() || MouseTarget() == TheInput().over)
        return Input::None;
    return MoveMouse(TheInput().mouse, message);
}

}  // namespace

// Drops waiting events, held buttons and keys and the mouse place; the watchers stay registered.
void ResetInput() {
    events.clear();
    held_buttons = {};
    MouseLeft(nullptr);
    TheInput() = {};
    MoveOverFrame(nullptr, {});
}

void FeedMouseMove(POINT screen) {
    events.push_back({EventKind::MouseMove, screen});
}

void FeedMouseButton(MouseButton button, bool down, int clicks) {
    events.push_back({EventKind::MouseButton, {}, static_cast<int>(button), down, clicks});
}

void FeedMouseWheel(int delta) {
    events.push_back({EventKind::MouseWheel, {}, delta});
}

void FeedKey(int key, bool down) {
    events.push_back({EventKind::Key, {}, key, down});
}

void FeedCharacter(char16_t character) {
    events.push_back({EventKind::Character, {}, character});
}

InputState& TheInput() {
    static InputState state;
    return state;
}

WPARAM HeldKeys() {
    WPARAM keys = 0;
    for (std::size_t i = 0; i < held_buttons.size(); ++i)
        if (held_buttons[i]) keys |= kButtons[i].held;
    if (GetKeyState(VK_SHIFT) < 0) keys |= MK_SHIFT;
    if (GetKeyState(VK_CONTROL) < 0) keys |= MK_CONTROL;
    return keys;
}

Input TakeInput(MSG& message) {
    if (events.empty()) return LookUnderMouse(message);
    // Copied and removed before it is handled, because handlers called on the way may feed or take
    // further events.
    const Event event = events.front();
    events.pop_front();
    return Take(event, message);
}

void WatchInput(InputWatcher watcher) {
    watchers.push_back(watcher);
}

void TellWatchers(const MSG& message) {
    // Goes by index, since a watcher may add another and so move the list in memory; the new one
    // then sees this message too.
    for (std::size_t i = 0; i < watchers.size(); ++i) watchers[i](message);
}
