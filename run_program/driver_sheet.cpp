/*
 * Opens the driver's document or device property sheet and waits until it is closed. Each opening
 * function fills a request made of the print system's header with the core behind it, and Open
 * adds the printer and passes the request's address along. The callback gets that address back and
 * hands the call to the core.
 */
#include "run_program/driver_sheet.h"

#include <optional>
#include <vector>

#include "interfaces/dev_mode_interface.h"
#include "platform/dialogs/print_sheet_host.h"
#include "run_program/printer_session.h"

namespace {

// What the print system passes, and behind it whom the callbacks go to.
struct DocumentRequest : DocumentPropertyHeaderWithState {
    // Stands behind the header, and cbSize leaves it out, so the driver sees just the structure it
    // knows.
    ICore* core;
};
struct DeviceRequest : DEVICEPROPERTYHEADER {
    ICore* core;
};

LONG CallDocumentSheets(PROPSHEETUI_INFO* info, LPARAM parameter) {
    const auto* request = reinterpret_cast<DocumentRequest*>(info->lParamInit);
    return request->core->DocumentPropertySheets(info, parameter, 0, 0);
}

LONG CallDeviceSheets(PROPSHEETUI_INFO* info, LPARAM parameter) {
    const auto* request = reinterpret_cast<DeviceRequest*>(info->lParamInit);
    return request->core->DevicePropertySheets(info, parameter);
}

// How the sheet ended; nothing when the driver didn't open it.
template <class Request>
std::optional<DWORD> Open(PrinterSession& session, PFNPROPSHEETUI callback, LPCWSTR title,
                          Request& request) {
    // The request only borrows these characters, so the string has to live until the sheet is
    // closed.
    const std::u16string name = session.Configurator().GetQueueName();
    request.hPrinter = session.Handle();
    request.pszPrinterName = name.c_str();
    request.core = &session.Core();
    DWORD result = 0;
    const LONG answer = CommonPropertySheetUIW(
        nullptr, callback, reinterpret_cast<LPARAM>(&request), &result, (name + title).c_str());
    return answer > 0 ? std::optional(result) : std::nullopt;
}

}  // namespace

SheetOutcome OpenDocumentSheet(PrinterSession& session, IDevMode* settings) {
    const auto* input = reinterpret_cast<const BYTE*>(settings->GetDevModePtr());
    // The driver writes its answer into this copy, which starts out equal to the caller's settings
    // and has their full size.
    std::vector<BYTE> output(input, input + settings->GetSize());
    DocumentRequest request{};
    request.cbSize = sizeof(DocumentPropertyHeaderWithState);
    request.pdmIn = settings->GetDevModePtr();
    request.pdmOut = reinterpret_cast<DEVMODEW*>(output.data());
    request.cbOut = static_cast<DWORD>(output.size());
    request.fMode = DM_IN_BUFFER | DM_IN_PROMPT | DM_OUT_BUFFER;
    const auto result = Open(session, CallDocumentSheets, u": printing preferences", request);
    // An empty result differs from CPSUI_OK too. So a sheet that didn't open gives isShown false,
    // and a cancelled one gives true, both with an empty holder.
    if (result != CPSUI_OK) return {result.has_value(), CDevModeHolder()};
    return {true, session.GetSettings(request.pdmOut)};
}

SheetOutcome OpenDeviceSheet(PrinterSession& session) {
    DeviceRequest request{};
    request.cbSize = sizeof(DEVICEPROPERTYHEADER);
    const auto result = Open(session, CallDeviceSheets, u": printer properties", request);
    if (result != CPSUI_OK) return {result.has_value(), CDevModeHolder()};
    // This request has no buffer for settings, so they are read from the printer again.
    return {true, session.GetDefaults()};
}
