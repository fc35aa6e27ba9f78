#include "controls/hover_list_box.h"

#include "controls/control_interfaces.h"
#include "platform/windows/input.h"

HWND CListBoxExt::Create(const ControlParent& parent, const ControlDesc& description,
                         const RECT& rect, UINT id) {
    constexpr ControlStyle kStyle{u"LISTBOX",
                                  WS_CHILD | WS_VISIBLE | WS_TABSTOP | WS_VSCROLL |
                                      LBS_NOINTEGRALHEIGHT | LBS_HASSTRINGS | LBS_NOTIFY,
                                  WS_EX_NOPARENTNOTIFY | WS_EX_CLIENTEDGE};
    return CreateControl(*this, kStyle, parent, description, rect, id);
}

BOOL CListBoxExt::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                       LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        MessageTo<&CListBoxExt::OnMouseHover>(WM_MOUSEHOVER),
        MessageTo<&CListBoxExt::OnMouseLeave>(WM_MOUSELEAVE),
        MessageTo<&CListBoxExt::OnMouseMove>(WM_MOUSEMOVE),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId);
}

void CListBoxExt::OnMouseMove() {
    SetMsgHandled(FALSE);
    TRACKMOUSEEVENT request{sizeof request, TME_HOVER | TME_LEAVE, m_hWnd, HOVER_DEFAULT};
    TrackMouseEvent(&request);
}

void CListBoxExt::OnMouseHover(WPARAM, LPARAM point) {
    bool outside = false;
    const int row = ItemFromPoint(
        {static_cast<SHORT>(LOWORD(point)), static_cast<SHORT>(HIWORD(point))}, outside);
    if (m_hoverHandler && !outside) m_hoverHandler->OnHover(MAKELONG(GetDlgCtrlID(m_hWnd), row));
}

void CListBoxExt::OnMouseLeave() {
    SetMsgHandled(FALSE);
    if (m_hoverHandler) m_hoverHandler->OnHoverLeave(LOWORD(GetDlgCtrlID(m_hWnd)));
}
