/*
 * Gives a dialog a tooltip window and one extra tip that appears at the cursor until a timer or a
 * click ends it. StartToolTips has to come first, as the other methods use the window, dialog and
 * colour it stores. ShowTrackingTip adds a tool and starts the timer, and HideTrackingTip undoes
 * both.
 */
#include "platform/window_library/tooltip_dialog.h"

#include "platform/drawing/theme.h"
#include "platform/windows/input.h"
#include "platform/windows/timers.h"

namespace {

constexpr UINT_PTR kTrackingTimer = 1;
constexpr UINT kTrackingTime = 10000;
// A COLORREF holds blue, green, red from the top: red 0xF4, green 0xF9, blue 0xFC, a very pale
// blue.
constexpr COLORREF kTrackingColor = 0xFCF9F4;
constexpr int kWidestTip = 300;  // at 96 dpi

}  // namespace

void CToolTipDialog::StartToolTips(HWND dialog) {
    dialog_ = dialog;
    tips_.m_hWnd =
        CreateWindowExW(WS_EX_TOPMOST | WS_EX_NOACTIVATE, u"tooltips_class32", nullptr,
                        WS_POPUP | TTS_NOPREFIX, 0, 0, 0, 0, dialog, nullptr, nullptr, nullptr);
    tips_.SetMaxTipWidth(Scaled(kWidestTip));
    tips_.Activate(true);
    // The tracking tip recolours the window that all tools share, so the usual colour is kept for
    // HideTrackingTip.
    normalColor_ = tips_.GetTipBkColor();
}

TOOLINFOW CToolTipDialog::ToolOf(HWND owner, UINT_PTR id, LPCWSTR text) const {
    TOOLINFOW tool{};
    tool.cbSize = kToolInfoSize;
    tool.uFlags = TTF_SUBCLASS;
    tool.hwnd = owner;
    tool.uId = id;
    tool.lpszText = text;
    return tool;
}

bool CToolTipDialog::ShowTrackingTip(LPCWSTR text) {
    // Each tracking tip has the same owner and id, so the last one must go before the next is
    // added.
    HideTrackingTip();
    TOOLINFOW tool = ToolOf(dialog_, reinterpret_cast<UINT_PTR>(dialog_), text);
    tool.uFlags |= TTF_TRANSPARENT | TTF_IDISHWND;
    tips_.AddTool(tool);
    tips_.SetTipBkColor(kTrackingColor);
    POINT cursor{};
    GetCursorPos(&cursor);
    tips_.TrackPosition(cursor.x, cursor.y);
    tips_.TrackActivate(tool, true);
    SetTimer(dialog_, kTrackingTimer, kTrackingTime, nullptr);
    return true;
}

bool CToolTipDialog::HideTrackingTip() {
    KillTimer(dialog_, kTrackingTimer);
    // Owner and id are enough to name the tool; its text is not needed.
    const TOOLINFOW tool = ToolOf(dialog_, reinterpret_cast<UINT_PTR>(dialog_));
    tips_.SetTipBkColor(normalColor_);
    tips_.TrackActivate(tool, false);
    tips_.DelTool(tool);
    return true;
}

bool CToolTipDialog::HandleTipMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    if (message == WM_TIMER) {
        if (wParam == kTrackingTimer) HideTrackingTip();
        return true;
    }
    if (message >= WM_MOUSEFIRST && message <= WM_MOUSELAST)
        tips_.RelayEvent({dialog_, message, wParam, lParam, 0, {}});
    if (message == WM_LBUTTONDOWN) HideTrackingTip();
    return false;
}
