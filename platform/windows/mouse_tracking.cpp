// Hovering and leaving: TrackMouseEvent.
#include <algorithm>
#include <vector>

#include "platform/drawing/theme.h"
#include "platform/machine/clock.h"
#include "platform/machine/machine.h"
#include "platform/windows/input.h"
#include "platform/windows/input_state.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/window_place.h"
#include "platform/windows/window_record.h"

namespace {

struct Tracking {
    HWND window;
    DWORD flags;  // what was asked for and has not come yet
    DWORD hoverTime;
    POINT rest;  // where the mouse came to rest
    // Tick count when the rest began; the hover is due at since + hoverTime.
    ULONGLONG since;
};
std::vector<Tracking>& tracked = *new std::vector<Tracking>;  // never destroyed

// A mouse that trembles still rests.
constexpr int kTremble = 2;

// The pointer is good only until an entry is added to or erased from the list.
Tracking* Find(HWND window) {
    const auto found = std::ranges::find(tracked, window, &Tracking::window);
    return found == tracked.end() ? nullptr : &*found;
}

void DropServed() {
    std::erase_if(tracked, [](const Tracking& tracking) { return tracking.flags == 0; });
}

// The hover that is due earliest: one since 1000 with 400 to wait (1400) comes before one since
// 1200 with 300 (1500). On a tie the earlier entry stays.
const Tracking* FirstHover() {
    const Tracking* first = nullptr;
    for (const Tracking& tracking : tracked) {
        if (!(tracking.flags & TME_HOVER)) continue;
        if (!first || tracking.since + tracking.hoverTime < first->since + first->hoverTime)
            first = &tracking;
    }
    return first;
}

LPARAM ClientPoint(HWND window, POINT point) {
    ScreenToClient(window, &point);
    return MAKELPARAM(static_cast<WORD>(point.x), static_cast<WORD>(point.y));
}

}  // namespace

BOOL TrackMouseEvent(TRACKMOUSEEVENT* request) {
    if (!request) return FALSE;
    Tracking* known = Find(request->hwndTrack);
    if (!FindWindowRecord(request->hwndTrack)) return FALSE;
    const DWORD wanted = request->dwFlags & (TME_HOVER | TME_LEAVE);
    if (TheInput().over != request->hwndTrack) {
        // The mouse has gone already.
        if (wanted & TME_LEAVE) PostMessageW(request->hwndTrack, WM_MOUSELEAVE, 0, 0);
        return TRUE;
    }
    if (!known) known = &tracked.emplace_back(Tracking{request->hwndTrack, 0, 0, {}, 0});
    // Requests add up: asking for a hover later does not cancel a leave that is still awaited.
    known->flags |= wanted;
    if (wanted & TME_HOVER) {
        const bool isDefault = request->dwHoverTime == HOVER_DEFAULT || request->dwHoverTime == 0;
        known->hoverTime = isDefault ? ThisMachine().screen.hoverTime : request->dwHoverTime;
        known->rest = TheInput().mouse;
        known->since = GetTickCount64();
    }
    return TRUE;
}

void MouseMoved() {
    const POINT mouse = TheInput().mouse;
    const int tremble = Scaled(kTremble);
    for (Tracking& tracking : tracked) {
        // Measured from the resting place, not from the last position, so a slow drift adds up and
        // at last starts the wait anew.
        if (std::abs(mouse.x - tracking.rest.x) <= tremble &&
            std::abs(mouse.y - tracking.rest.y) <= tremble)
            continue;
        tracking.rest = mouse;
        tracking.since = GetTickCount64();
    }
}

void MouseLeft(HWND now) {
    std::vector<HWND> left;
    for (const Tracking& tracking : tracked)
        if (tracking.window != now && tracking.flags & TME_LEAVE) left.push_back(tracking.window);
    // The list is finished before any window is called, because a handler may call TrackMouseEvent
    // and change it. Windows that waited only for a hover are dropped without a message.
    std::erase_if(tracked, [&](const Tracking& tracking) { return tracking.window != now; });
    for (const HWND window : left) CallWindow(window, WM_MOUSELEAVE, 0, 0);
}

ULONGLONG HoverDue() {
    const Tracking* first = FirstHover();
    return first ? first->since + first->hoverTime : kNever;
}

bool FireHover() {
    // With nobody waiting HoverDue is kNever, which lies beyond the tick count, so below this line
    // FirstHover has an entry to give.
    if (HoverDue() > GetTickCount64()) return false;
    const HWND window = FirstHover()->window;
    // A hover comes once for each request. It is struck off before the call, so that the handler
    // can ask for the next one; an awaited leave keeps the entry alive.
    Find(window)->flags &= ~TME_HOVER;
    DropServed();
    CallWindow(window, WM_MOUSEHOVER, HeldKeys(), ClientPoint(window, TheInput().mouse));
    return true;
}
