// Port and attributes of a printer queue, read once by its name.
#pragma once

#include <memory>
#include <string>

#include "platform/types/structures.h"

struct PRINTER_DEFAULTSW;

class CPrinterInfo {
public:
    explicit CPrinterInfo(LPCWSTR printer, const PRINTER_DEFAULTSW* defaults = nullptr);

    // Does nothing when the information is already there.
    void Load(HANDLE printer);
    // Null when nothing could be read.
    const PRINTER_INFO_5W* Get() const;
    std::u16string GetPortName() const;

private:
    std::unique_ptr<BYTE[]> m_buffer;
};
