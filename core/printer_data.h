// Values that a printer keeps for all of its users.
#pragma once

#include <string>
#include <vector>

#include "platform/types/basic_types.h"

class IConfigurator;

inline constexpr const char16_t* kPrinterDriverData = u"PrinterDriverData";

// Reading borrows the configurator's printer handle, if it has one; writing opens the printer. A
// printer that can't be opened is logged, and each operation then answers ERROR_INVALID_HANDLE.
class CPrinterRegistryHandler {
public:
    CPrinterRegistryHandler(IConfigurator* configurator, bool forWriting);
    ~CPrinterRegistryHandler();
    CPrinterRegistryHandler(const CPrinterRegistryHandler&) = delete;
    CPrinterRegistryHandler& operator=(const CPrinterRegistryHandler&) = delete;

    DWORD GetData(LPCWSTR name, DWORD* type, void* buffer, DWORD size, DWORD* needed,
                  LPCWSTR key = kPrinterDriverData);
    // Without data the value is deleted.
    DWORD SetData(LPCWSTR name, DWORD type, const void* data, DWORD size,
                  LPCWSTR key = kPrinterDriverData);
    // The same for who needs no error code: a failure is logged. A value that is to go may be gone.
    bool Store(LPCWSTR name, DWORD type, const void* data, DWORD size,
               LPCWSTR key = kPrinterDriverData);
    std::vector<BYTE> GetBinary(LPCWSTR name, LPCWSTR key = kPrinterDriverData);
    std::u16string GetString(LPCWSTR name, LPCWSTR key = kPrinterDriverData);

    bool IsAutoSelect();  // the printer's model is chosen automatically
    bool SetAutoSelect(bool automatic);
    bool IsStatic();  // the printer's model is fixed

private:
    HANDLE Printer() const { return m_borrowed ? m_borrowed : m_own; }

    HANDLE m_own = nullptr;
    HANDLE m_borrowed = nullptr;
};
