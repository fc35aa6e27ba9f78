#include "preview/printer_context.h"

#include "platform/drawing/device_context.h"
#include "platform/machine/threads.h"

namespace PreviewFeature {

namespace {

struct ContextRequest {
    const std::u16string& printer;
    const DEVMODEW* settings;
    HDC context = nullptr;
};

DWORD Fulfil(void* parameter) {
    auto& request = *static_cast<ContextRequest*>(parameter);
    request.context = CreateDCW(nullptr, request.printer.c_str(), nullptr, request.settings);
    return 1;
}

}  // namespace

// On a thread of its own: the context belongs to a driver, perhaps to this one, that is loaded
// anew for it and must not meet the sheet's windows.
HDC CreatePrinterContext(const std::u16string& printer, const DEVMODEW* settings) {
    ContextRequest request{printer, settings};
    const HANDLE thread = CreateThread(nullptr, 0, Fulfil, &request, 0, nullptr);
    if (!thread) return nullptr;
    WaitForSingleObject(thread, INFINITE);
    CloseHandle(thread);
    return request.context;
}

}  // namespace PreviewFeature
