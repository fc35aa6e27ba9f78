// Which message of a page goes where: to the page itself, or to the owner of a control.
#include <utility>

#include "controls/page_place.h"
#include "interfaces/configurator_interface.h"
#include "pages/model_change.h"
#include "pages/page.h"
#include "pages/sheet_hook.h"
#include "platform/windows/input.h"
#include "platform/windows/window_place.h"

namespace {

// The id of the control that a message speaks of; 0: none. Mouse messages come for controls that
// let the mouse through; the point is then one of the control's.
UINT FindControlId(HWND page, UINT message, WPARAM wParam, LPARAM& lParam) {
    switch (message) {
        case WM_COMMAND:
        case WM_NOTIFY:
        case WM_DRAWITEM:
        case WM_DELETEITEM:
            return LOWORD(wParam);
        case WM_HSCROLL:
        case WM_CTLCOLOREDIT:
        case WM_CTLCOLORLISTBOX:
        case WM_CTLCOLORBTN:
        case WM_CTLCOLORSCROLLBAR:
        case WM_CTLCOLORSTATIC:
            return static_cast<UINT>(GetDlgCtrlID(reinterpret_cast<HWND>(lParam)));
        case WM_MOUSEMOVE:
        case WM_LBUTTONDOWN:
        case WM_LBUTTONUP: {
            POINT point{static_cast<SHORT>(LOWORD(lParam)), static_cast<SHORT>(HIWORD(lParam))};
            const HWND child =
                ChildWindowFromPointEx(page, point, CWP_SKIPINVISIBLE | CWP_SKIPDISABLED);
            if (!child || child == page) return 0;
            MapWindowPoints(page, child, &point, 1);
            lParam = MAKELPARAM(point.x, point.y);
            return static_cast<UINT>(GetDlgCtrlID(child));
        }
    }
    return 0;
}

}  // namespace

BOOL CPage::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                 LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        MessageTo<&CPage::OnInitDialog>(WM_INITDIALOG),
        MessageTo<&CPage::OnClose>(WM_CLOSE),
        MessageTo<&CPage::OnFocusMoved>(kPageFocusMoved),
        MessageTo<&CPage::OnWheel>(kPageWheelTurned),
        MessageTo<&CPage::OnModelChangeMessage>(kPagesToBuild),
        MessageTo<&CPage::OnHelpMessage>(WM_HELP),
        MessageTo<&CPage::OnScroll>(WM_VSCROLL),
        MessageTo<&CPage::OnPlaceChanging>(WM_WINDOWPOSCHANGING),
        CommandTo<&CPage::OnOk>(IDOK),
        CommandTo<&CPage::OnClose>(IDCANCEL),
        CommandTo<&CPage::OnHelp>(IDHELP),
        CommandTo<&CPage::OnLockBoxClicked>(kLockBoxId),
        CommandTo<&CPage::OnResetAll>(kResetAllButton),
        CommandTo<&CPage::OnStatusMonitor>(kStatusMonitorButton),
        NotifyTo<&CPage::OnApplyNotification>(PSN_APPLY),
    };
    if (m_isRetired) return FALSE;
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CPropertyPageEx::ProcessWindowMessage(window, message, wParam, lParam, result, mapId) ||
           RouteControlMessage(message, wParam, lParam, result);
}

bool CPage::RouteControlMessage(UINT message, WPARAM wParam, LPARAM lParam, LRESULT& result) {
    const UINT id = FindControlId(m_hWnd, message, wParam, lParam);
    if (message == WM_MOUSEMOVE || message == WM_MOUSELEAVE) FollowMouse(id);
    return id != 0 && DispatchToOwner(id, message, wParam, lParam, result);
}

// A feature hears when the mouse has left its controls.
void CPage::FollowMouse(UINT controlId) {
    const UINT before = std::exchange(m_underMouse, GetOwnerIndex(controlId));
    if (before == m_underMouse) return;
    LRESULT result = 0;
    if (before) DispatchToOwner(before << 8, WM_MOUSELEAVE, 0, 0, result);
    TRACKMOUSEEVENT request{sizeof request, TME_LEAVE, m_hWnd, HOVER_DEFAULT};
    if (m_underMouse) TrackMouseEvent(&request);
}

// Controls of the page have a small number, those of a feature its index in the high byte.
bool CPage::DispatchToOwner(UINT id, UINT message, WPARAM wParam, LPARAM lParam, LRESULT& result) {
    for (const auto& control : m_controls) {
        if (control->GetIndex() != id) continue;
        if (message != WM_COMMAND) return false;
        control->OnClicked();
        return true;
    }
    for (const auto& feature : m_features)
        if (feature->GetIndex() == GetOwnerIndex(id))
            return feature->ProcessWindowMessage(m_hWnd, message, wParam, lParam, result, 0);
    return false;
}

// --- Help ---

void CPage::OnHelpMessage(HELPINFO& info) {
    if (const IFeature* locked = FindLockedFeature(static_cast<HWND>(info.hItemHandle)))
        info.iCtrlId = locked->GetIndex() << 8;
    LRESULT result = 0;
    SetMsgHandled(info.iContextType == HELPINFO_WINDOW &&
                  DispatchToOwner(static_cast<UINT>(info.iCtrlId), WM_HELP, 0,
                                  reinterpret_cast<LPARAM>(&info), result));
}

// The page's help is that of its first setting.
void CPage::OnHelp() {
    if (m_features.empty()) return;
    HELPINFO info{};
    info.cbSize = sizeof info;
    info.iContextType = HELPINFO_WINDOW;
    info.iCtrlId = m_features.front()->GetIndex() << 8;
    OnHelpMessage(info);
}

// --- Place ---

void CPage::OnPlaceChanging(WINDOWPOS& place) {
    if (m_data.GetRequest().kind == SheetKind::Popup && m_data.m_pages.size() == 1)
        KeepPageInPlace(place);
}

void CPage::OnScroll(WPARAM wParam, LPARAM lParam) {
    const auto sender = reinterpret_cast<HWND>(lParam);
    if (!sender || sender == m_hWnd)
        m_scroller.OnScroll(LOWORD(wParam), static_cast<SHORT>(HIWORD(wParam)));
}

void CPage::OnFocusMoved() {
    m_scroller.Show(GetFocus());
}

void CPage::OnWheel(WPARAM wParam, LPARAM) {
    m_scroller.OnWheel(static_cast<SHORT>(HIWORD(wParam)));
}

// --- Buttons and posted work ---

void CPage::OnStatusMonitor() {
    if (!GetConfigurator()->LaunchStatusMonitor(true)) GetConfigurator()->OnStatusMonitorFailed();
}

void CPage::OnModelChangeMessage() {
    if (m_data.m_modelChanged)
        ChangeModelAndRecreatePages(*this, false, true);
    else
        m_data.SelectPendingTab();
}

// Nothing can be done on the page any more: its settings are gone.
void CPage::Retire() {
    m_isRetired = true;
    if (IsChild(m_hWnd, GetFocus())) SetFocus(GetPropertySheet());
    EnableWindow(m_hWnd, FALSE);
}
