/*
 * Ties an object to the window of a property page and turns the sheet's notifications into virtual
 * calls. The constructor puts the object's address into the page record, and WM_INITDIALOG brings
 * it back to DialogProcedure, which keeps it in DWLP_USER for later messages. Those run through
 * ProcessWindowMessage. Whichever side ends first cuts the tie: the destructor clears the slot,
 * and WM_NCDESTROY clears m_hWnd.
 */
#include "platform/window_library/property_page.h"

#include "platform/windows/input.h"

CPropertyPageImpl::CPropertyPageImpl(LPCWSTR title) {
    m_psp.dwSize = sizeof m_psp;
    m_psp.dwFlags = PSP_USECALLBACK;
    if (title) {
        m_psp.dwFlags |= PSP_USETITLE;
        m_psp.pszTitle = title;
    }
    m_psp.pfnDlgProc = DialogProcedure;
    m_psp.lParam = reinterpret_cast<LPARAM>(this);
}

CPropertyPageImpl::~CPropertyPageImpl() {
    // The window may live on for a while; it then has nobody to ask.
    SetWindowLongPtrW(m_hWnd, DWLP_USER, 0);
}

HPROPSHEETPAGE CPropertyPageImpl::Create() {
    return CreatePropertySheetPageW(&m_psp);
}

HWND CPropertyPageImpl::GetPropertySheet() const {
    return GetParent(m_hWnd);
}

LONG_PTR CPropertyPageImpl::DialogProcedure(HWND window, UINT message, WPARAM wParam,
                                            LPARAM lParam) {
    if (message == WM_INITDIALOG) {
        const LPARAM page = reinterpret_cast<const PROPSHEETPAGEW*>(lParam)->lParam;
        SetWindowLongPtrW(window, DWLP_USER, page);
        reinterpret_cast<CPropertyPageImpl*>(page)->m_hWnd = window;
    }
    auto* page = reinterpret_cast<CPropertyPageImpl*>(GetWindowLongPtrW(window, DWLP_USER));
    // The slot is empty for messages sent before WM_INITDIALOG and after the object has ended.
    if (!page) return FALSE;
    LRESULT result = 0;
    // Noted before the handler runs, to see whether it lost the focus. Only the outermost call
    // repairs that: a nested message raises the count to 2, leaves it at 1 and does not touch the
    // focus.
    const HWND focus = GetFocus();
    ++page->m_handlers;
    const BOOL handled = page->ProcessWindowMessage(window, message, wParam, lParam, result, 0);
    // The handler may have ended the page.
    page = reinterpret_cast<CPropertyPageImpl*>(GetWindowLongPtrW(window, DWLP_USER));
    // A control that was disabled has left the focus to nobody, and the keyboard would be dead.
    if (page && --page->m_handlers == 0 && focus && !GetFocus())
        FocusControl(GetNextDlgTabItem(page->GetPropertySheet(), focus, FALSE));
    if (page && message == WM_NCDESTROY) page->m_hWnd = nullptr;
    if (!handled) return FALSE;
    // For a few messages a dialog procedure returns the answer itself. For the others the system
    // reads it from DWLP_MSGRESULT, and the return value only says that the message was handled.
    if (DialogAnswersDirectly(message)) return result;
    // What the handler has put into DWLP_MSGRESULT goes before what it returned.
    if (!GetWindowLongPtrW(window, DWLP_MSGRESULT))
        SetWindowLongPtrW(window, DWLP_MSGRESULT, result);
    return TRUE;
}

BOOL CPropertyPageImpl::ProcessWindowMessage(HWND, UINT message, WPARAM, LPARAM lParam,
                                             LRESULT& result, DWORD) {
    if (message != WM_NOTIFY) return FALSE;
    const auto& notification = *reinterpret_cast<const NMHDR*>(lParam);
    // The page's own controls also send WM_NOTIFY; only the sheet's codes are meant here.
    if (notification.hwndFrom != GetPropertySheet()) return FALSE;
    // The refusals differ by notification: -1 for PSN_SETACTIVE, 1 for PSN_KILLACTIVE and
    // PSN_QUERYCANCEL, and a PSNRET value for PSN_APPLY. PSN_RESET and PSN_HELP cannot be refused
    // and leave the result as it was.
    switch (notification.code) {
        case PSN_SETACTIVE:
            result = OnSetActive() ? 0 : -1;
            return TRUE;
        case PSN_KILLACTIVE:
            result = OnKillActive() ? 0 : 1;
            return TRUE;
        case PSN_APPLY:
            result = OnApply() ? PSNRET_NOERROR : PSNRET_INVALID_NOCHANGEPAGE;
            return TRUE;
        case PSN_QUERYCANCEL:
            result = OnQueryCancel() ? 0 : 1;
            return TRUE;
        case PSN_RESET:
            OnReset();
            return TRUE;
        case PSN_HELP:
            OnHelp();
            return TRUE;
    }
    return FALSE;
}
