/*
 * Keeps one list of timers, for windows and for bare procedures, and fires them on request.
 * Nothing runs by itself: a loop asks TimeToNextTimer how long it may wait and calls FireDueTimer,
 * which fires at most one timer per call. Window and id together name a timer.
 */
#include "platform/windows/timers.h"

#include <algorithm>
#include <vector>

#include "platform/machine/clock.h"
#include "platform/windows/input_state.h"
#include "platform/windows/window_record.h"

namespace {

// The time in due is on the scale of GetTickCount64. Without a procedure the window gets WM_TIMER.
struct Timer {
    HWND window;
    UINT_PTR id;
    UINT period;
    ULONGLONG due;
    TIMERPROC procedure;
};

std::vector<Timer>& Timers() {
    static auto* timers = new std::vector<Timer>;
    return *timers;
}

// Shorter periods would leave a loop no time for anything else.
constexpr UINT kShortestPeriod = 10;

// The pointer leads into the vector and is good only until a timer is added or removed.
Timer* Find(HWND window, UINT_PTR id) {
    const auto found = std::ranges::find_if(
        Timers(), [&](const Timer& timer) { return timer.window == window && timer.id == id; });
    return found == Timers().end() ? nullptr : &*found;
}

// A window's timer without an id has the first one.
UINT_PTR IdOf(HWND window, UINT_PTR id) {
    // SetTimer and KillTimer both go through this, so a timer set with id 0 can be killed with 0
    // or 1.
    return window && id == 0 ? 1 : id;
}

UINT_PTR NextOwnId() {
    static UINT_PTR last = 0x7FFF0000;
    return ++last;
}

// Of timers due at the same moment, the one earlier in the list comes first.
const Timer* Earliest() {
    const auto first = std::ranges::min_element(Timers(), {}, &Timer::due);
    return first == Timers().end() ? nullptr : &*first;
}

}  // namespace

UINT_PTR SetTimer(HWND window, UINT_PTR id, UINT milliseconds, TIMERPROC procedure) {
    // A timer without a window needs a procedure, or nobody would hear of it.
    if (window ? !FindWindowRecord(window) : !procedure) return 0;
    id = IdOf(window, id);
    const UINT period = std::max(milliseconds, kShortestPeriod);
    Timer* timer = Find(window, id);
    if (!timer) {
        // The id asked for is dropped here; the caller has to keep the answer to restart or kill
        // the timer.
        if (!window) id = NextOwnId();
        timer = &Timers().emplace_back(Timer{window, id, 0, 0, nullptr});
    }
    timer->period = period;
    timer->due = GetTickCount64() + period;
    timer->procedure = procedure;
    return id;
}

BOOL KillTimer(HWND window, UINT_PTR id) {
    id = IdOf(window, id);
    return std::erase_if(Timers(), [&](const Timer& timer) {
               return timer.window == window && timer.id == id;
           }) > 0;
}

// A null window drops the timers that belong to no window.
void ForgetTimers(HWND window) {
    std::erase_if(Timers(), [&](const Timer& timer) { return timer.window == window; });
}

int TimerCount() {
    return static_cast<int>(Timers().size());
}

bool FireDueTimer() {
    const ULONGLONG now = GetTickCount64();
    const Timer* first = Earliest();
    if (!first || first->due > now) return false;
    // A copy, because the code called below may add or remove timers and so move the list.
    const Timer timer = *first;
    // Missed rounds aren't made up for, but the beat stays.
    const ULONGLONG rounds = (now - timer.due) / timer.period + 1;
    // With due 1000, period 100 and now 1250, rounds is 3 and the next time is 1300. Set before
    // the call, so that a timer killed or restarted in its own procedure stays that way.
    Find(timer.window, timer.id)->due = timer.due + rounds * timer.period;
    if (timer.procedure)
        timer.procedure(timer.window, WM_TIMER, timer.id, static_cast<DWORD>(now));
    else
        CallWindow(timer.window, WM_TIMER, timer.id, 0);
    return true;
}

int TimeToNextTimer() {
    const Timer* first = Earliest();
    ULONGLONG due = HoverDue();
    if (first) due = std::min(due, first->due);
    if (due == kNever) return -1;
    const ULONGLONG now = GetTickCount64();
    // The test comes first because the difference is unsigned: an overdue timer would give a huge
    // wait instead of 0.
    return due > now ? static_cast<int>(std::min<ULONGLONG>(due - now, INT32_MAX)) : 0;
}
