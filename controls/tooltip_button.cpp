/*
 * Creates a push button together with a tooltip window and feeds the button's mouse messages to
 * it, so the tip needs no help from a page. Create makes the button first, then the tip window;
 * afterwards the message map relays mouse input and takes the tip window down with the button.
 * Both handlers leave their message unhandled, so the button's normal behaviour goes on.
 */
#include "controls/tooltip_button.h"

#include <utility>

namespace {

constexpr int kDelay = 50;
constexpr int kShownFor = 7000;
// In pixels. Setting a maximum width is also what lets a tip break into several lines.
constexpr int kWidestTip = 300;

}  // namespace

HWND CTooltipButton::Create(const ControlParent& parent, const ControlDesc& description,
                            const RECT& rect, UINT id) {
    constexpr ControlStyle kStyle{u"BUTTON",
                                  WS_CHILD | WS_VISIBLE | WS_GROUP | WS_TABSTOP | BS_PUSHBUTTON,
                                  WS_EX_NOPARENTNOTIFY};
    if (!CreateControl(*this, kStyle, parent, description, rect, id)) return nullptr;
    // The tip is a popup owned through the parent's window, not a child of the button, so
    // destroying the button doesn't remove it; OnDestroy has to.
    m_tips.m_hWnd = CreateWindowExW(WS_EX_TOPMOST | WS_EX_NOACTIVATE, u"tooltips_class32", nullptr,
                                    WS_POPUP, 0, 0, 0, 0, parent.window, nullptr, nullptr, nullptr);
    m_tips.SetDelayTime(TTDT_INITIAL, kDelay);
    m_tips.SetDelayTime(TTDT_RESHOW, kDelay);
    m_tips.SetDelayTime(TTDT_AUTOPOP, kShownFor);
    m_tips.SetMaxTipWidth(kWidestTip);
    return m_hWnd;
}

BOOL CTooltipButton::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                          LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        MessageTo<&CTooltipButton::OnMouse>(WM_MOUSEFIRST, WM_MOUSELAST),
        MessageTo<&CTooltipButton::OnDestroy>(WM_DESTROY),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId);
}

void CTooltipButton::OnMouse(UINT message, WPARAM wParam, LPARAM lParam) {
    SetMsgHandled(FALSE);
    m_tips.RelayEvent({m_hWnd, message, wParam, lParam, 0, {}});
}

void CTooltipButton::OnDestroy() {
    SetMsgHandled(FALSE);
    // The member is cleared before the call, so nothing that runs during the destruction reaches
    // the dying window through it.
    DestroyWindow(std::exchange(m_tips.m_hWnd, nullptr));
}
