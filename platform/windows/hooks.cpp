/*
 * Passes each message sent to a known window through the installed hooks, newest first, and then
 * calls the window itself. Hooks are kept in the order of their rising numbers, and a chain moves
 * on by looking for the next lower number. Each hook decides by CallNextHookEx whether older ones
 * are asked, but its answer does not keep the message from the window.
 */
#include "platform/windows/hooks.h"

#include <algorithm>
#include <vector>

#include "platform/windows/message_loop.h"
#include "platform/windows/window_record.h"

namespace {

struct Hook {
    std::uintptr_t number;
    HOOKPROC procedure;
};

// The last installed is asked first. Never destroyed: windows may still end at exit.
std::vector<Hook>& hooks = *new std::vector<Hook>;
std::uintptr_t last_number = 0;

// The hook that is running; CallNextHookEx goes on behind it, whatever handle it is given.
std::uintptr_t running = 0;

// With hooks 1, 2 and 3 a message starts at 4 and finds 3, whose CallNextHookEx finds 2. Going by
// number keeps the chain right when a hook is removed halfway.
LRESULT CallBefore(std::uintptr_t number, int code, WPARAM wParam, LPARAM lParam) {
    const auto next = std::find_if(hooks.rbegin(), hooks.rend(),
                                   [&](const Hook& hook) { return hook.number < number; });
    if (next == hooks.rend()) return 0;
    // Restored on return, since a hook may send messages that run a chain of their own.
    const struct Return {
        std::uintptr_t before;
        ~Return() { running = before; }
    } back{running};
    running = next->number;
    return next->procedure(code, wParam, lParam);
}

}  // namespace

HHOOK SetWindowsHookExW(int kind, HOOKPROC procedure, HINSTANCE, DWORD) {
    if (kind != WH_CALLWNDPROC || !procedure) return nullptr;
    hooks.push_back({++last_number, procedure});
    return reinterpret_cast<HHOOK>(last_number);
}

BOOL UnhookWindowsHookEx(HHOOK hook) {
    return std::erase_if(hooks, [&](const Hook& known) {
               return known.number == reinterpret_cast<std::uintptr_t>(hook);
           }) > 0;
}

LRESULT CallNextHookEx(HHOOK, int code, WPARAM wParam, LPARAM lParam) {
    return running ? CallBefore(running, code, wParam, lParam) : 0;
}

int HookCount() {
    return static_cast<int>(hooks.size());
}

LRESULT SendMessageW(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    if (!hooks.empty() && FindWindowRecord(window)) {
        const CWPSTRUCT sent{lParam, wParam, message, window};
        CallBefore(last_number + 1, HC_ACTION, 0, reinterpret_cast<LPARAM>(&sent));
    }
    return CallWindow(window, message, wParam, lParam);
}

BOOL SendNotifyMessageW(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    if (!FindWindowRecord(window)) return FALSE;
    SendMessageW(window, message, wParam, lParam);
    return TRUE;
}
