#include "pages/property_page.h"

#include "core/log.h"
#include "platform/dialogs/dialog_template.h"
#include "platform/windows/message_loop.h"

HPROPSHEETPAGE CPropertyPageEx::CreatePage(IConfigurator* configurator, SIZE size, bool onDemand,
                                           bool hasHelp) {
    m_template = BuildDialogTemplate(configurator, size);
    m_psp.pResource = m_template.get();
    m_psp.dwFlags &= ~(PSP_PREMATURE | PSP_HASHELP);
    m_psp.dwFlags |= PSP_DLGINDIRECT;
    if (!onDemand) m_psp.dwFlags |= PSP_PREMATURE;
    if (hasHelp) m_psp.dwFlags |= PSP_HASHELP;
    const HPROPSHEETPAGE page = m_template ? Create() : nullptr;
    if (!page) LogLastError();
    return page;
}

HPROPSHEETPAGE CPropertyPageEx::GetPageHandle() const {
    const HWND sheet = GetPropertySheet();
    const LRESULT index = SendMessageW(sheet, PSM_HWNDTOINDEX, reinterpret_cast<WPARAM>(m_hWnd), 0);
    return reinterpret_cast<HPROPSHEETPAGE>(
        SendMessageW(sheet, PSM_INDEXTOPAGE, static_cast<WPARAM>(index), 0));
}

bool CPropertyPageEx::IsModalDialog() const {
    return WindowStyle(m_hWnd) & DS_MODALFRAME && WindowExStyle(m_hWnd) & WS_EX_DLGMODALFRAME;
}

BOOL CPropertyPageEx::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                           LRESULT& result, DWORD mapId) {
    return CPropertyPageImpl::ProcessWindowMessage(window, message, wParam, lParam, result,
                                                   mapId) ||
           HandleTipMessage(message, wParam, lParam);
}

void CPropertyPageEx::StartPage() {
    const Logger logger(
        u"__int64 __cdecl CPropertyPageEx::OnInitDialog(unsigned int,unsigned __int64,__int64,int "
        u"&)");
    StartToolTips(m_hWnd);
    LogText(u"CPropertyPageEx::OnInitDialog(): \n\tm_hWndPage=0x%.8xh\n\tm_hPropSheetDlg=0x%.8xh",
            m_hWnd, GetPropertySheet());
}

void CPropertyPageEx::SetChanged(bool changed) const {
    SendMessageW(GetPropertySheet(), changed ? PSM_CHANGED : PSM_UNCHANGED,
                 reinterpret_cast<WPARAM>(m_hWnd), 0);
}
