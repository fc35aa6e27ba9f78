#include "host/queue_setup.h"

#include <filesystem>

#include "core/module_state.h"
#include "core/printer_data.h"
#include "core/registry.h"
#include "host/host_dev_mode.h"
#include "host/printer_configurator.h"
#include "host/queue_values.h"
#include "platform/files/path_map.h"
#include "platform/spooler/printer_queues.h"
#include "platform/text/wide_text.h"
#include "platform/types/result_codes.h"
#include "platform/values/registry.h"

namespace {

constexpr LPCWSTR kSetUpMark = u"HostSetUp";

struct TypedValue {
    DWORD type;
    std::vector<BYTE> bytes;
};

int DigitValue(WCHAR digit) {
    return iswdigit(digit) ? digit - u'0' : LowerUnit(digit) - u'a' + 10;
}

TypedValue ReadValue(const StoredText& text) {
    if (text.type == u"dword") {
        const DWORD number = _wtoi(text.value.c_str());
        const auto* bytes = reinterpret_cast<const BYTE*>(&number);
        return {REG_DWORD, {bytes, bytes + sizeof(number)}};
    }
    if (text.type == u"binary") {
        TypedValue value{REG_BINARY, {}};
        for (std::size_t i = 0; i + 1 < text.value.size(); i += 2)
            value.bytes.push_back(
                static_cast<BYTE>(DigitValue(text.value[i]) * 16 + DigitValue(text.value[i + 1])));
        return value;
    }
    const auto* bytes = reinterpret_cast<const BYTE*>(text.value.c_str());
    return {REG_SZ, {bytes, bytes + (text.value.size() + 1) * sizeof(WCHAR)}};
}

std::u16string KeyWordOf(PrinterConfigurator& printer, std::u16string_view store) {
    if (store.compare(u"module") == 0) return GetModuleStem();
    if (store.compare(u"driver") == 0) return printer.GetRegistryKeyName();
    return GetPrinterRegistryPath(&printer);
}

void WriteRegistry(PrinterConfigurator& printer, const StoredText& text) {
    const bool isUi = text.store == u"ui";
    CRegistryHandler registry(isUi ? &printer : nullptr, isUi ? u"UI" : nullptr, 0,
                              isUi ? nullptr : KeyWordOf(printer, text.store).c_str());
    DWORD size = 0;
    if (registry.GetBinary(text.name.c_str(), nullptr, &size) != ERROR_FILE_NOT_FOUND) return;
    const TypedValue value = ReadValue(text);
    size = static_cast<DWORD>(value.bytes.size());
    if (value.type == REG_SZ)
        registry.SetString(text.name.c_str(), text.value.c_str());
    else if (value.type == REG_DWORD)
        registry.SetDword(text.name.c_str(), _wtoi(text.value.c_str()));
    else
        registry.SetBinary(text.name.c_str(), value.bytes.data(), size);
}

void CopyFiles(const PrinterFiles& files) {
    namespace fs = std::filesystem;
    const fs::path drive = HostPath(u"C:\\");
    for (const std::u16string& folder : files.GetFolders()) {
        const fs::path own = files.GetSource().root / folder / "files";
        std::error_code error;
        if (fs::exists(own, error))
            fs::copy(own, drive, fs::copy_options::recursive | fs::copy_options::skip_existing,
                     error);
    }
}

}  // namespace

void SetUpQueue(PrinterConfigurator& printer) {
    CopyFiles(printer.GetFiles());
    CPrinterRegistryHandler data(&printer, true);
    if (ProbePrinterValue(data, kSetUpMark) != ERROR_FILE_NOT_FOUND) return;
    // Without the mark, the next start would write over what the user has changed since.
    if (!data.Store(kSetUpMark, REG_SZ, u"1", 2 * sizeof(WCHAR))) return;
    for (const StoredText& text : printer.GetFacts().storedTexts) {
        if (!text.store.empty()) {
            WriteRegistry(printer, text);
            continue;
        }
        const TypedValue value = ReadValue(text);
        data.Store(text.name.c_str(), value.type, value.bytes.data(),
                   static_cast<DWORD>(value.bytes.size()));
    }
}

void ResetQueueDevMode(PrinterConfigurator& printer, HostJournal& journal) {
    PrinterQueue* queue = FindPrinterQueue(printer.GetQueueName());
    if (!queue || !printer.GetFacts().hasStoredDevMode) return;
    CHostDevMode settings(printer, journal);
    settings.InitPrinterDefaults();
    const auto* bytes = reinterpret_cast<const BYTE*>(settings.GetDevModePtr());
    queue->devMode.assign(bytes, bytes + settings.GetSize());
}
