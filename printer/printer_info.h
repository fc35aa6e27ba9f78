// Port and attributes of a printer queue, read once by its name.
#pragma once

#include <memory>
#include <string>

#include "platform/types/structures.h"

struct PRINTER_DEFAULTSW;

// What the print system knows of a queue: its record of this level, with the texts behind it. Null
// when it can't be read.
std::unique_ptr<BYTE[]> ReadPrinterInfo(HANDLE printer, DWORD level);

class CPrinterInfo {
public:
    explicit CPrinterInfo(LPCWSTR printer, const PRINTER_DEFAULTSW* defaults = nullptr);

    // Null when nothing could be read.
    const PRINTER_INFO_5W* Get() const;
    std::u16string GetPortName() const;

private:
    std::unique_ptr<BYTE[]> m_buffer;
};
