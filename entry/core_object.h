// What the host drives: it gets this object when it binds the module.
#pragma once

#include "interfaces/core_interface.h"
#include "printticket/ticket_core.h"

// Stands between the host and the free functions that run sheets and dialogs, and lends out the
// print ticket core it holds as a member.
class CCore final : public ICore {
public:
    // The pointer is borrowed: it must not be deleted, nor used after Destroy.
    IPrintTicketCore* GetPrintTicketCore() override { return &m_printTicketCore; }
    LONG DevicePropertySheets(PROPSHEETUI_INFO* info, LPARAM parameter) override;
    LONG DocumentPropertySheets(PROPSHEETUI_INFO* info, LPARAM parameter, LONG_PTR documentDataArg1,
                                LONG_PTR documentDataArg2) override;
    LONG UIShowMessage(HANDLE printer, LPCWSTR name, DWORD type, LPARAM parameter) override;
    LONG ShowConfirmDlg(HANDLE printer, LPCWSTR name, DWORD type, LPARAM parameter) override;
    void Destroy(DWORD flags) override;

private:
    CPrintTicketCore m_printTicketCore;
};
