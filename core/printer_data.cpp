#include "core/printer_data.h"

#include <algorithm>
#include <cstring>

#include "core/log.h"
#include "interfaces/configurator_interface.h"
#include "platform/spooler/printer_data.h"
#include "platform/spooler/printer_queues.h"
#include "platform/values/registry.h"

CPrinterRegistryHandler::CPrinterRegistryHandler(IConfigurator* configurator, bool forWriting) {
    if (!forWriting) m_borrowed = configurator->GetPrinterHandle();
    if (m_borrowed) return;

    const LPCWSTR name = configurator->GetQueueName();
    const PRINTER_DEFAULTSW access{nullptr, nullptr,
                                   forWriting ? PRINTER_ALL_ACCESS : PRINTER_READ};
    if (OpenPrinterW(name, &m_own, &access)) return;
    LogLastError();
    LogText(u"CPrinterRegistryHandler::CPrinterRegistryHandler(): name = %s", name);
}

CPrinterRegistryHandler::~CPrinterRegistryHandler() {
    if (m_own) ClosePrinter(m_own);
}

DWORD CPrinterRegistryHandler::GetData(LPCWSTR name, DWORD* type, void* buffer, DWORD size,
                                       DWORD* needed, LPCWSTR key) {
    if (!Printer()) return ERROR_INVALID_HANDLE;
    return GetPrinterDataExW(Printer(), key, name, type, static_cast<BYTE*>(buffer), size, needed);
}

DWORD CPrinterRegistryHandler::SetData(LPCWSTR name, DWORD type, const void* data, DWORD size,
                                       LPCWSTR key) {
    if (!Printer()) return ERROR_INVALID_HANDLE;
    if (!data || size == 0) return DeletePrinterDataExW(Printer(), key, name);
    return SetPrinterDataExW(Printer(), key, name, type, static_cast<const BYTE*>(data), size);
}

bool CPrinterRegistryHandler::Store(LPCWSTR name, DWORD type, const void* data, DWORD size,
                                    LPCWSTR key) {
    const DWORD error = SetData(name, type, data, size, key);
    if (error == ERROR_SUCCESS || error == ERROR_FILE_NOT_FOUND) return true;
    LogLine(u"The printer's value \"%s\" could not be stored: error %d", name, error);
    return false;
}

std::vector<BYTE> CPrinterRegistryHandler::GetBinary(LPCWSTR name, LPCWSTR key) {
    DWORD type = 0;
    DWORD size = 0;
    if (GetData(name, &type, nullptr, 0, &size, key) != ERROR_MORE_DATA) return {};
    std::vector<BYTE> bytes(size);
    if (GetData(name, &type, bytes.data(), size, &size, key) != ERROR_SUCCESS) return {};
    return bytes;
}

std::u16string CPrinterRegistryHandler::GetString(LPCWSTR name, LPCWSTR key) {
    const std::vector<BYTE> bytes = GetBinary(name, key);
    std::u16string text(bytes.size() / sizeof(WCHAR), u'\0');
    if (!text.empty()) std::memcpy(text.data(), bytes.data(), text.size() * sizeof(WCHAR));
    text.resize(std::min(text.find(u'\0'), text.size()));
    return text;
}

bool CPrinterRegistryHandler::IsAutoSelect() {
    DWORD type = 0;
    DWORD value = 0;
    DWORD size = 0;
    return GetData(u"IsAutoSelect", &type, &value, sizeof(value), &size) == ERROR_SUCCESS &&
           value == 1;
}

bool CPrinterRegistryHandler::SetAutoSelect(bool automatic) {
    const DWORD value = automatic;
    return Store(u"IsAutoSelect", REG_DWORD, &value, sizeof(value));
}

bool CPrinterRegistryHandler::IsStatic() {
    return GetString(u"IsStatic") == u"1";
}
