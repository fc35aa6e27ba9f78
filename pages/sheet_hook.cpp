#include "pages/sheet_hook.h"

#include <utility>

#include "core/module_state.h"
#include "platform/windows/hooks.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/window_tree.h"

namespace {

HHOOK hook = nullptr;
int users = 0;
HWND hookedPage = nullptr;

// Only the page's own controls count, not what these are made of.
UINT FindPageMessage(const CWPSTRUCT& sent) {
    const bool isControl = GetParent(sent.hwnd) == hookedPage;
    if (sent.message == WM_SETFOCUS && isControl) return kPageFocusMoved;
    if (sent.message == WM_MOUSEWHEEL && (isControl || sent.hwnd == hookedPage))
        return kPageWheelTurned;
    return 0;
}

LRESULT PropSheetCallWndProc(int code, WPARAM wParam, LPARAM lParam) {
    if (code == HC_ACTION && hookedPage) {
        const auto& sent = *reinterpret_cast<const CWPSTRUCT*>(lParam);
        if (const UINT message = FindPageMessage(sent))
            SendNotifyMessageW(hookedPage, message, sent.wParam, sent.lParam);
    }
    return CallNextHookEx(nullptr, code, wParam, lParam);
}

}  // namespace

void SheetHook::Install() {
    if (std::exchange(m_isInstalled, true) || users++ > 0) return;
    hook = SetWindowsHookExW(WH_CALLWNDPROC, PropSheetCallWndProc, Module().instance, 0);
}

void SheetHook::Remove() {
    if (!std::exchange(m_isInstalled, false) || --users > 0) return;
    UnhookWindowsHookEx(std::exchange(hook, nullptr));
}

void SetHookedPage(HWND page) {
    hookedPage = page;
}
