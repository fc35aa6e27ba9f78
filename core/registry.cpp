#include "core/registry.h"

#include <algorithm>

#include "core/log.h"
#include "core/module_state.h"
#include "interfaces/configurator_interface.h"
#include "platform/values/registry.h"

namespace {

constexpr std::u16string_view kDriverKey = u"SOFTWARE\\Quoris\\";
constexpr LONG kNoHandler = -1;

std::u16string ComposeKeyPath(IConfigurator* configurator, std::u16string_view subPath,
                              LPCWSTR keyWord) {
    std::u16string path(kDriverKey);
    if (keyWord)
        path += keyWord;
    else if (configurator)
        path += configurator->GetRegistryKeyName();
    if (!subPath.empty()) path += u'\\' + GetPrinterKeyWord(configurator);
    return path;
}

HKEY CreateKey(HKEY root, const std::u16string& path, DWORD access, LPCWSTR rootName) {
    HKEY key = nullptr;
    if (RegCreateKeyExW(root, path.c_str(), 0, nullptr, REG_OPTION_NON_VOLATILE, access, nullptr,
                        &key, nullptr) == ERROR_SUCCESS)
        return key;
    LogLine(u"CRegistryHandlerV3 - can't open key '%s\\%s'", rootName, path);
    return nullptr;
}

// The thread may act for a user other than the one whose process it runs in.
HKEY CreateUserKey(const std::u16string& path) {
    HKEY user = nullptr;
    if (RegOpenCurrentUser(KEY_ALL_ACCESS, &user) != ERROR_SUCCESS) {
        LogLine(u"CRegistryHandlerV3 - can't open current user key");
        return CreateKey(HKEY_CURRENT_USER, path, KEY_ALL_ACCESS, u"HKCU");
    }
    const HKEY key = CreateKey(user, path, KEY_ALL_ACCESS, u"HKCU");
    RegCloseKey(user);
    return key;
}

std::u16string PrinterKeyWithSubKey(IConfigurator* configurator, LPCWSTR subKey) {
    std::u16string path = GetPrinterRegistryPath(configurator);
    if (subKey) path.append(u"\\").append(subKey);
    return path;
}

}  // namespace

HKEY OpenDriverKeyOfUser(IConfigurator* configurator) {
    HKEY user = nullptr;
    if (RegOpenCurrentUser(KEY_ALL_ACCESS, &user) != ERROR_SUCCESS) return nullptr;
    HKEY key = nullptr;
    const std::u16string path = ComposeKeyPath(configurator, {}, nullptr);
    const LONG result = RegOpenKeyExW(user, path.c_str(), 0, KEY_ALL_ACCESS, &key);
    RegCloseKey(user);
    return result == ERROR_SUCCESS ? key : nullptr;
}

// Other programs write there too: a value may have half a character, or no end.
std::u16string ReadRegistryText(HKEY key, LPCWSTR name) {
    DWORD size = 0;
    if (RegQueryValueExW(key, name, nullptr, nullptr, nullptr, &size) != ERROR_SUCCESS) return {};
    std::u16string text((size + 1) / sizeof(WCHAR), u'\0');
    size = static_cast<DWORD>(text.size() * sizeof(WCHAR));
    if (RegQueryValueExW(key, name, nullptr, nullptr, reinterpret_cast<BYTE*>(text.data()),
                         &size) != ERROR_SUCCESS)
        return {};
    text.resize(size / sizeof(WCHAR));
    return text.c_str();
}

std::u16string GetPrinterKeyWord(IConfigurator* configurator) {
    if (!configurator) return {};
    std::u16string word = configurator->GetQueueName();
    // What follows a comma isn't part of the name, but a name can begin with one.
    word.resize(std::min(word.find(u',', 1), word.size()));
    std::replace(word.begin(), word.end(), u'\\', u',');
    return word;
}

std::u16string GetPrinterRegistryPath(IConfigurator* configurator) {
    return configurator->GetRegistryKeyName() + (u'\\' + GetPrinterKeyWord(configurator));
}

CRegistryHandler::CRegistryHandler(IConfigurator* configurator, LPCWSTR subPath, DWORD flags,
                                   LPCWSTR keyWord)
    : m_host(Module().host),
      m_handler(m_host ? m_host->CreateRegistryHandler(configurator, subPath, flags, keyWord)
                       : new CRegistryHandlerV3(configurator, subPath, flags, keyWord)) {}

CRegistryHandler::~CRegistryHandler() {
    if (m_host)
        m_host->ReleaseRegistryHandler(m_handler);
    else
        delete static_cast<CRegistryHandlerV3*>(m_handler);
}

void CRegistryHandler::SetSection(LPCWSTR section) {
    if (m_handler) m_handler->SetSection(section);
}

LONG CRegistryHandler::GetBinary(LPCWSTR name, void* buffer, DWORD* size, int index) {
    return m_handler ? m_handler->GetBinary(name, buffer, size, index) : kNoHandler;
}

std::vector<BYTE> CRegistryHandler::GetBinary(LPCWSTR name, int index) {
    std::vector<BYTE> bytes;
    ReadBinary(name, bytes, index);
    return bytes;
}

LONG CRegistryHandler::ReadBinary(LPCWSTR name, std::vector<BYTE>& bytes, int index) {
    bytes.clear();
    DWORD size = 0;
    if (const LONG error = GetBinary(name, nullptr, &size, index); error || size == 0) return error;
    bytes.resize(size);
    const LONG error = GetBinary(name, bytes.data(), &size, index);
    bytes.resize(error ? 0 : std::min<std::size_t>(size, bytes.size()));
    return error;
}

LONG CRegistryHandler::SetBinary(LPCWSTR name, const void* data, DWORD size, int index) {
    return m_handler ? m_handler->SetBinary(name, data, size, index) : kNoHandler;
}

LONG CRegistryHandler::GetDword(LPCWSTR name, DWORD* value, int index) {
    return m_handler ? m_handler->GetDword(name, value, index) : kNoHandler;
}

LONG CRegistryHandler::SetDword(LPCWSTR name, DWORD value, int index) {
    return m_handler ? m_handler->SetDword(name, value, index) : kNoHandler;
}

LONG CRegistryHandler::SetString(LPCWSTR name, LPCWSTR text, int index) {
    return m_handler ? m_handler->SetString(name, text, index) : kNoHandler;
}

LONG CRegistryHandler::DeleteValue(LPCWSTR name, int index) {
    return m_handler ? m_handler->DeleteValue(name, index) : kNoHandler;
}

std::u16string CRegistryHandler::GetString(LPCWSTR name, int index) {
    DWORD length = 0;
    if (!m_handler || m_handler->GetString(name, nullptr, &length, index) != ERROR_SUCCESS)
        return {};
    // The stored text may lack its terminator, and may have changed in between.
    std::u16string text(length, u'\0');
    if (m_handler->GetString(name, text.data(), &length, index) != ERROR_SUCCESS) return {};
    text.resize(std::min(text.find(u'\0'), text.size()));
    return text;
}

CRegistryHandlerEx::CRegistryHandlerEx(IConfigurator* configurator, LPCWSTR subKey)
    : CRegistryHandler(configurator, nullptr, 0,
                       PrinterKeyWithSubKey(configurator, subKey).c_str()) {}

CRegistryHandlerV3::CRegistryHandlerV3(IConfigurator* configurator, LPCWSTR subPath, DWORD flags,
                                       LPCWSTR keyWord)
    : m_subPath(subPath ? subPath : u""), m_configurator(configurator) {
    const std::u16string path = ComposeKeyPath(configurator, m_subPath, keyWord);
    m_key =
        flags == 0 ? CreateUserKey(path) : CreateKey(HKEY_LOCAL_MACHINE, path, KEY_READ, u"HKLM");
}

CRegistryHandlerV3::~CRegistryHandlerV3() {
    if (m_key) RegCloseKey(m_key);
}

std::u16string CRegistryHandlerV3::ComposeValueName(LPCWSTR name, int index) const {
    std::u16string composed;
    if (!m_subPath.empty()) {
        composed = m_subPath;
        if (m_configurator) composed += m_configurator->GetConfigurationKey();
        composed += m_section;
    }
    composed += name;
    if (index >= 0) composed += Format(u"%d", index);
    return composed;
}

void CRegistryHandlerV3::SetSection(LPCWSTR section) {
    if (section) m_section = section;
}

LONG CRegistryHandlerV3::GetBinary(LPCWSTR name, void* buffer, DWORD* size, int index) {
    return RegQueryValueExW(m_key, ComposeValueName(name, index).c_str(), nullptr, nullptr,
                            static_cast<BYTE*>(buffer), size);
}

LONG CRegistryHandlerV3::SetBinary(LPCWSTR name, const void* data, DWORD size, int index) {
    return RegSetValueExW(m_key, ComposeValueName(name, index).c_str(), 0, REG_BINARY,
                          static_cast<const BYTE*>(data), size);
}

LONG CRegistryHandlerV3::GetDword(LPCWSTR name, DWORD* value, int index) {
    DWORD size = sizeof(*value);
    return GetBinary(name, value, &size, index);
}

LONG CRegistryHandlerV3::SetDword(LPCWSTR name, DWORD value, int index) {
    return RegSetValueExW(m_key, ComposeValueName(name, index).c_str(), 0, REG_DWORD,
                          reinterpret_cast<const BYTE*>(&value), sizeof(value));
}

LONG CRegistryHandlerV3::GetString(LPCWSTR name, LPWSTR buffer, DWORD* length, int index) {
    DWORD size = *length * sizeof(WCHAR);
    const LONG result = GetBinary(name, buffer, &size, index);
    *length = size / sizeof(WCHAR);
    return result;
}

LONG CRegistryHandlerV3::SetString(LPCWSTR name, LPCWSTR text, int index) {
    const std::size_t length = std::char_traits<WCHAR>::length(text) + 1;
    return RegSetValueExW(m_key, ComposeValueName(name, index).c_str(), 0, REG_SZ,
                          reinterpret_cast<const BYTE*>(text),
                          static_cast<DWORD>(length * sizeof(WCHAR)));
}

LONG CRegistryHandlerV3::DeleteValue(LPCWSTR name, int index) {
    return RegDeleteValueW(m_key, ComposeValueName(name, index).c_str());
}
