#include "printer/printer_info.h"

#include "core/log.h"
#include "platform/spooler/printer_queues.h"

CPrinterInfo::CPrinterInfo(LPCWSTR printer, const PRINTER_DEFAULTSW* defaults) {
    HANDLE handle = nullptr;
    if (!OpenPrinterW(printer, &handle, defaults) || !handle) {
        LogLine(u"CPrinterInfo() - can't open printer '%s'", printer);
        return;
    }
    Load(handle);
    ClosePrinter(handle);
}

void CPrinterInfo::Load(HANDLE printer) {
    if (m_buffer || !printer) return;
    DWORD size = 0;
    GetPrinterW(printer, 5, nullptr, 0, &size);
    if (size == 0) return;
    m_buffer = std::make_unique<BYTE[]>(size);
    if (!GetPrinterW(printer, 5, m_buffer.get(), size, &size)) m_buffer.reset();
}

const PRINTER_INFO_5W* CPrinterInfo::Get() const {
    return reinterpret_cast<const PRINTER_INFO_5W*>(m_buffer.get());
}

std::u16string CPrinterInfo::GetPortName() const {
    const PRINTER_INFO_5W* info = Get();
    return info && info->pPortName ? info->pPortName : u"";
}
