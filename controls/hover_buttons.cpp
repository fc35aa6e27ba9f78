#include "controls/hover_buttons.h"

#include <utility>

#include "controls/control_interfaces.h"
#include "platform/drawing/text_drawing.h"
#include "platform/windows/input.h"
#include "platform/windows/window_place.h"
#include "printer/feature_description.h"

HWND CHoverButtontImpl::Create(DWORD kind, const ControlParent& parent,
                               const ControlDesc& description, const RECT& rect, UINT id) {
    const ControlStyle style{u"BUTTON", WS_CHILD | WS_VISIBLE | WS_TABSTOP | kind,
                             WS_EX_NOPARENTNOTIFY | WS_EX_TRANSPARENT};
    if (CreateControl(*this, style, parent, description, rect, id)) FitWidth(parent, rect);
    return m_hWnd;
}

void CHoverButtontImpl::FitWidth(const ControlParent& parent, const RECT& rect) {
    int width = GetIdealSize().cx;
    if (!IsSystemAtLeast(6, 0)) {
        // Older buttons don't tell their size.
        const std::u16string text = WindowText(m_hWnd);
        width = TextWidth(parent.font, text) + LineHeight(parent.font) + 5;
    }
    SetWindowPos(m_hWnd, nullptr, 0, 0, width, rect.bottom - rect.top,
                 SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
}

BOOL CHoverButtontImpl::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                             LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        MessageTo<&CHoverButtontImpl::OnMouseMove>(WM_MOUSEMOVE),
        MessageTo<&CHoverButtontImpl::OnMouseHover>(WM_MOUSEHOVER),
        MessageTo<&CHoverButtontImpl::OnMouseLeave>(WM_MOUSELEAVE),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId);
}

void CHoverButtontImpl::OnMouseMove() {
    SetMsgHandled(FALSE);
    if (m_tracking || !m_hoverHandler || !HasNews()) return;
    TRACKMOUSEEVENT request{sizeof request, TME_HOVER | TME_LEAVE, m_hWnd, HOVER_DEFAULT};
    TrackMouseEvent(&request);
    m_tracking = true;
}

void CHoverButtontImpl::OnMouseHover() {
    m_hoverReported = true;
    m_hoverHandler->OnHover(LOWORD(GetDlgCtrlID(m_hWnd)));
}

void CHoverButtontImpl::OnMouseLeave() {
    SetMsgHandled(FALSE);
    m_tracking = false;
    if (std::exchange(m_hoverReported, false))
        m_hoverHandler->OnHoverLeave(LOWORD(GetDlgCtrlID(m_hWnd)));
}

HWND CFRadio::Create(const ControlParent& parent, const ControlDesc& description, const RECT& rect,
                     UINT id) {
    return CHoverButtontImpl::Create(BS_AUTORADIOBUTTON, parent, description, rect, id);
}

HWND CFCheckBox::Create(const ControlParent& parent, const ControlDesc& description,
                        const RECT& rect, UINT id) {
    return CHoverButtontImpl::Create(BS_AUTOCHECKBOX, parent, description, rect, id);
}
