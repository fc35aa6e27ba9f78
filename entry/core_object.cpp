/*
 * Passes the host's sheet and message calls on to free functions, with arguments and results
 * unchanged, and lets the host end the object's life through Destroy.
 */
#include "entry/core_object.h"

#include <memory>

#include "entry/device_sheet.h"
#include "entry/document_sheet.h"
#include "entry/host_dialogs.h"

LONG CCore::DevicePropertySheets(PROPSHEETUI_INFO* info, LPARAM parameter) {
    return CoreDevicePropertySheets(info, parameter);
}

LONG CCore::DocumentPropertySheets(PROPSHEETUI_INFO* info, LPARAM parameter,
                                   LONG_PTR documentDataArg1, LONG_PTR documentDataArg2) {
    return CoreDocumentPropertySheets(info, parameter, documentDataArg1, documentDataArg2);
}

LONG CCore::UIShowMessage(HANDLE printer, LPCWSTR name, DWORD type, LPARAM parameter) {
    // Without the :: this would find the method itself and recurse without end.
    return ::UIShowMessage(printer, name, type, parameter);
}

LONG CCore::ShowConfirmDlg(HANDLE printer, LPCWSTR name, DWORD type, LPARAM parameter) {
    return ::ShowConfirmDlg(printer, name, type, parameter);
}

// With bit 0 set the memory is freed too, so the object must come from new. With flags 0 the
// destructor runs and the memory stays with its owner.
void CCore::Destroy(DWORD flags) {
    if (flags & 1)
        delete this;
    else
        std::destroy_at(this);
}
