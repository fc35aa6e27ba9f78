#include "printer/printer_info.h"

#include <utility>

#include "core/log.h"
#include "platform/spooler/printer_queues.h"

std::unique_ptr<BYTE[]> ReadPrinterInfo(HANDLE printer, DWORD level) {
    DWORD size = 0;
    if (printer) GetPrinterW(printer, level, nullptr, 0, &size);
    if (size == 0) return nullptr;
    auto info = std::make_unique<BYTE[]>(size);
    return GetPrinterW(printer, level, info.get(), size, &size) ? std::move(info) : nullptr;
}

CPrinterInfo::CPrinterInfo(LPCWSTR printer, const PRINTER_DEFAULTSW* defaults) {
    HANDLE handle = nullptr;
    if (!OpenPrinterW(printer, &handle, defaults) || !handle) {
        LogLine(u"CPrinterInfo() - can't open printer '%s'", printer);
        return;
    }
    m_buffer = ReadPrinterInfo(handle, 5);
    ClosePrinter(handle);
}

const PRINTER_INFO_5W* CPrinterInfo::Get() const {
    return reinterpret_cast<const PRINTER_INFO_5W*>(m_buffer.get());
}

std::u16string CPrinterInfo::GetPortName() const {
    const PRINTER_INFO_5W* info = Get();
    return info && info->pPortName ? info->pPortName : u"";
}
