/*
 * Runs a modal dialog as the single page of a property sheet and turns the way it was closed into
 * a button id. DoModal builds the template and blocks in PropertySheetW; meanwhile OnInitDialog
 * makes the controls, and OnApply or OnQueryCancel asks the derived class whether the dialog may
 * close. Both leave their answer in m_result, which DoModal returns. No has no button of its own
 * in a sheet, so Help is relabelled and its press is turned into a Cancel marked by m_isNo.
 */
#include "framework/feature_dialog.h"

#include <utility>

#include "controls/dialog_template.h"
#include "controls/page_place.h"
#include "core/arrays.h"
#include "interfaces/configurator_interface.h"
#include "platform/drawing/regions.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/window_place.h"
#include "settings/states/conflict_messages.h"

namespace {

constexpr int kMargin = 7;  // dialog units

}  // namespace

CFeatureDialog::CFeatureDialog(IConfigurator* configurator, std::u16string_view id)
    : CPropertyPageImpl(u""), CControlOwner(configurator, id) {}

// The dialog is the only page of a sheet that shrinks round it.
int CFeatureDialog::DoModal(SIZE size, HWND parent, DialogButtons buttons) {
    m_buttons = buttons;
    // This is also the answer when the template can't be built or the sheet closes without a
    // button being accepted.
    m_result = IDCANCEL;
    m_isNo = false;
    // The margin counts on both sides: a content 200 units wide gives a page of 214.
    const DialogTemplateHolder layout =
        BuildDialogTemplate(GetConfigurator(), {size.cx + 2 * kMargin, size.cy + 2 * kMargin});
    if (!layout) return m_result;
    // The page reads its template from this memory, so the holder has to live until PropertySheetW
    // returns.
    m_psp.pResource = layout.get();
    m_psp.dwFlags |= PSP_DLGINDIRECT;
    if (HasHelp()) m_psp.dwFlags |= PSP_HASHELP;

    HPROPSHEETPAGE page = Create();
    PROPSHEETHEADERW header{};
    header.dwSize = sizeof header;
    header.dwFlags = PSH_NOAPPLYNOW;
    header.hwndParent = parent;
    header.pszCaption = u"";
    header.nPages = 1;
    header.phpage = &page;
    PropertySheetW(&header);
    return m_result;
}

// Without a Help button there is no second button to answer No.
bool CFeatureDialog::HasHelp() const {
    // This comes before the test for lock mode, because here the Help button carries the No.
    if (m_buttons == DialogButtons::YesNo) return true;
    if (m_buttons != DialogButtons::OkHelp && m_buttons != DialogButtons::OkCancelHelp)
        return false;
    return !GetConfigurator() || !(GetConfigurator()->GetCapabilityFlags() & kCapabilityLockMode);
}

BOOL CFeatureDialog::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                          LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        MessageTo<&CFeatureDialog::OnInitDialog>(WM_INITDIALOG),
        MessageTo<&CFeatureDialog::OnHelpKey>(WM_HELP),
        MessageTo<&CFeatureDialog::OnWindowPosChanging>(WM_WINDOWPOSCHANGING),
    };
    // Each handler is asked only when those before it have declined, so the dialog's own map comes
    // first and reflection to the controls last.
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CPropertyPageImpl::ProcessWindowMessage(window, message, wParam, lParam, result,
                                                   mapId) ||
           HandleTipMessage(message, wParam, lParam) ||
           ReflectNotification(window, message, wParam, lParam, result);
}

bool CFeatureDialog::OnInitDialog() {
    // Tips are started before the rows are made, as GetToolTips hands this same object to the code
    // that makes them.
    StartToolTips(m_hWnd);
    ArrangeButtons();
    CreateRows(GetContentRect());
    return true;
}

// The sheet has OK, Cancel and, at will, Help. A dialog with fewer buttons puts OK in the place of
// Cancel, which stays there for Esc; one that asks calls them Yes and No.
void CFeatureDialog::ArrangeButtons() const {
    const HWND sheet = GetPropertySheet();
    const HWND ok = GetDlgItem(sheet, IDOK);
    if (m_buttons == DialogButtons::YesNo) {
        SetWindowTextW(ok, LoadText(u"Yes").c_str());
        SetWindowTextW(GetDlgItem(sheet, IDHELP), LoadText(u"No").c_str());
    }
    // Ok, OkHelp and YesNo go on from here, and OK takes over the place of the hidden Cancel.
    if (m_buttons == DialogButtons::OkCancel || m_buttons == DialogButtons::OkCancelHelp) return;
    const HWND cancel = GetDlgItem(sheet, IDCANCEL);
    const RECT place = RectInParent(cancel);
    ShowWindow(cancel, SW_HIDE);
    MoveWindow(ok, place.left, place.top, place.right - place.left, place.bottom - place.top, TRUE);
}

void CFeatureDialog::OnWindowPosChanging(WINDOWPOS& place) {
    KeepPageInPlace(place);
}

bool CFeatureDialog::OnApply() {
    const bool asks = m_buttons == DialogButtons::YesNo;
    // A refusal leaves m_result as it was, so a dialog that is cancelled afterwards still gives
    // IDCANCEL.
    if (!(asks ? OnYes() : OnOK())) return false;
    m_result = asks ? IDYES : IDOK;
    return true;
}

bool CFeatureDialog::OnQueryCancel() {
    // The mark is cleared whatever the answer. If OnNo refuses and the user then presses Esc, that
    // counts as Cancel and not as a second No.
    const bool isNo = std::exchange(m_isNo, false);
    if (!(isNo ? OnNo() : OnCancel())) return false;
    m_result = isNo ? IDNO : IDCANCEL;
    return true;
}

void CFeatureDialog::OnHelp() {
    if (m_buttons != DialogButtons::YesNo) return ShowHelpOf(0);
    // Has to be set before the press, since OnQueryCancel tells No from Cancel by it.
    m_isNo = true;
    SendMessageW(GetPropertySheet(), PSM_PRESSBUTTON, PSBTN_CANCEL, 0);
}

void CFeatureDialog::SetTitle(const std::u16string& text) const {
    SetWindowTextW(GetPropertySheet(), text.c_str());
}

RECT CFeatureDialog::GetContentRect() const {
    RECT rect{};
    GetClientRect(m_hWnd, &rect);
    // Horizontal and vertical dialog units differ in pixels, so the margin is converted once for
    // each direction.
    return Shrunk(rect, DLUToPixelsX(kMargin), DLUToPixelsY(kMargin));
}

void CFeatureDialog::GrowBy(int pixels) const {
    // MoveWindow takes a child's place in its parent's coordinates, not in those of the screen.
    // Negative pixels make the page lower.
    const RECT place = RectInParent(m_hWnd);
    MoveWindow(m_hWnd, place.left, place.top, Width(place), Height(place) + pixels, TRUE);
}

void CFeatureDialog::DisableAll(const FeatureReasonList& reasons) {
    // Reaches only the controls that exist by now; those made later stay usable. Their own tips
    // are switched off so that they don't compete with the one over the whole dialog.
    for (const HWND control : ChildWindows(m_hWnd)) {
        EnableWindow(control, FALSE);
        ShowTool(control, false);
    }
    RECT all{};
    // The tip covers the client area as it is now, so any change of height belongs before this
    // call.
    GetClientRect(m_hWnd, &all);
    const std::u16string text = ComposeConflictMessage(reasons, GetConfigurator(), GetID());
    AddRectTool(static_cast<UINT>(GetDlgCtrlID(m_hWnd)), all, text.c_str());
}
