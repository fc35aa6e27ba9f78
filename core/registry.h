// The driver's values in the registry. Results are the platform's error codes, 0 for success.
#pragma once

#include <string>
#include <vector>

#include "interfaces/host_interface.h"

// Appended to a value's name when it is 0 or more.
inline constexpr int kNoIndex = -1;

// Holds a handler for one key, made by the bound host, else by the module itself.
class CRegistryHandler {
public:
    // Flags 0: the current user's key, read and write; else the machine's, read only. With a
    // sub-path the value names begin with it, the configuration key and the section.
    CRegistryHandler(IConfigurator* configurator, LPCWSTR subPath, DWORD flags, LPCWSTR keyWord);
    ~CRegistryHandler();
    CRegistryHandler(const CRegistryHandler&) = delete;
    CRegistryHandler& operator=(const CRegistryHandler&) = delete;

    // Each answers -1 when the host gave no handler.
    void SetSection(LPCWSTR section);
    LONG GetBinary(LPCWSTR name, void* buffer, DWORD* size, int index = kNoIndex);
    std::vector<BYTE> GetBinary(LPCWSTR name, int index = kNoIndex);  // empty when missing
    // Tells a missing value from an empty one and from one that can't be read. No bytes then.
    LONG ReadBinary(LPCWSTR name, std::vector<BYTE>& bytes, int index = kNoIndex);
    LONG SetBinary(LPCWSTR name, const void* data, DWORD size, int index = kNoIndex);
    LONG GetDword(LPCWSTR name, DWORD* value, int index = kNoIndex);
    LONG SetDword(LPCWSTR name, DWORD value, int index = kNoIndex);
    LONG SetString(LPCWSTR name, LPCWSTR text, int index = kNoIndex);
    LONG DeleteValue(LPCWSTR name, int index = kNoIndex);
    std::u16string GetString(LPCWSTR name, int index = kNoIndex);  // empty when missing

private:
    ICoreHost* m_host;  // gets the handler back; null: it is our own
    IRegistryHandlerImpl* m_handler;
};

// The printer's own key, or one below it. Value names stay as they are.
class CRegistryHandlerEx : public CRegistryHandler {
public:
    explicit CRegistryHandlerEx(IConfigurator* configurator, LPCWSTR subKey = nullptr);
};

// One open key of the registry.
class CRegistryHandlerV3 final : public IRegistryHandlerImpl {
public:
    CRegistryHandlerV3(IConfigurator* configurator, LPCWSTR subPath, DWORD flags, LPCWSTR keyWord);
    ~CRegistryHandlerV3();
    CRegistryHandlerV3(const CRegistryHandlerV3&) = delete;
    CRegistryHandlerV3& operator=(const CRegistryHandlerV3&) = delete;

    void SetSection(LPCWSTR section) override;
    LONG GetBinary(LPCWSTR name, void* buffer, DWORD* size, int index) override;
    LONG SetBinary(LPCWSTR name, const void* data, DWORD size, int index) override;
    LONG GetDword(LPCWSTR name, DWORD* value, int index) override;
    LONG SetDword(LPCWSTR name, DWORD value, int index) override;
    LONG GetString(LPCWSTR name, LPWSTR buffer, DWORD* length, int index) override;
    LONG SetString(LPCWSTR name, LPCWSTR text, int index) override;
    LONG DeleteValue(LPCWSTR name, int index) override;

private:
    std::u16string ComposeValueName(LPCWSTR name, int index) const;

    std::u16string m_section;
    std::u16string m_subPath;
    HKEY m_key = nullptr;
    IConfigurator* m_configurator;
};

// The current user's key of the driver, which the caller closes; null when it doesn't exist.
HKEY OpenDriverKeyOfUser(IConfigurator* configurator);

// A text of any open key, up to its end; empty when it can't be read.
std::u16string ReadRegistryText(HKEY key, LPCWSTR name);

// The queue's name as one word of a key path, and the path of the printer's own key below the
// driver's.
std::u16string GetPrinterKeyWord(IConfigurator* configurator);
std::u16string GetPrinterRegistryPath(IConfigurator* configurator);
