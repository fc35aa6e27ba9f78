// Settings whose lasting home isn't the DEVMODE: those of the printer stand in the printer's data,
// two of the user in the registry. The printer's are also kept for a moment in the registry, so
// that objects made one after another read the spooler once.
#include "core/dev_mode_services.h"
#include "core/log.h"
#include "core/printer_data.h"
#include "core/registry.h"
#include "core/timed_cache.h"
#include "platform/types/result_codes.h"
#include "platform/values/registry.h"
#include "printer/model_controller.h"
#include "settings/store/defaults_table.h"
#include "settings/store/dev_mode_store.h"
#include "settings/store/profile_values.h"

namespace {

constexpr LPCWSTR kCacheKey = u"PrinterData";
constexpr DWORD kCacheAge = 3000;

struct PrinterValue {
    CapabilityType feature;
    LPCWSTR name;
    LPCWSTR cacheStamp;
    LPCWSTR cacheData;
};

constexpr PrinterValue kPrinterValues[] = {
    {kFeatureEMFSpooling, u"EMFSpooling", u"EMFSpoolingKey_", u"EMFSpooling_"},
    {kFeatureMonivex, u"StatusMonitor", u"SMSupportKey_", u"SMSupport_"},
    {kFeatureAutoConfiguration, u"AutoConfiguration", u"AutoConfigKey_", u"AutoConfig_"},
    {kFeatureLiveUpdate, u"LiveUpdate", u"LiveUpdateKey_", u"LiveUpdate_"},
    {kFeatureAMPVCollector, u"AMPVCollector", u"AMPVKey_", u"AMPV_"},
};

constexpr PrinterValue kTrayOptions = {kFeatureAdvancedTrayOptions, u"AdvTrayOptions",
                                       u"AdvTrayKey_", u"AdvTray_"};
constexpr LPCWSTR kTrayOptionsSize = u"AdvTrayOptionsSize";

// What the print system's directory publishes of a printer.
constexpr LPCWSTR kDirectoryData = u"DsDriver";
constexpr LPCWSTR kDuplexSupported = u"printDuplexSupported";
constexpr LPCWSTR kStaplingSupported = u"printStaplingSupported";

constexpr LPCWSTR kEcoPreviewValue = u"EVPDEnable";
constexpr LPCWSTR kEcoConfirmValue = u"ShowConfirmDlg";

class PrinterValueCache : public TimedRegistryBlock {
public:
    PrinterValueCache(IConfigurator* configurator, const PrinterValue& value)
        : TimedRegistryBlock(configurator, kCacheKey, value.cacheStamp, value.cacheData,
                             kCacheAge) {}
};

// Opens the printer only when the cache has nothing. Answers with an error code.
class PrinterDataReader {
public:
    explicit PrinterDataReader(IConfigurator* configurator) : m_configurator(configurator) {}

    DWORD Read(LPCWSTR name, void* buffer, DWORD size) {
        if (!m_data) m_data.emplace(m_configurator, false);
        DWORD type = 0;
        DWORD needed = 0;
        return m_data->GetData(name, &type, buffer, size, &needed);
    }

private:
    IConfigurator* m_configurator;
    std::optional<CPrinterRegistryHandler> m_data;
};

// The options stay empty unless all went well.
DWORD ReadTrayOptions(PrinterDataReader& printer, std::vector<BYTE>& options) {
    DWORD size = 0;
    if (const DWORD error = printer.Read(kTrayOptionsSize, &size, sizeof(size))) return error;
    if (size > 0xFFFF) return ERROR_INVALID_DATA;
    options.resize(size);
    const DWORD error = size ? printer.Read(kTrayOptions.name, options.data(), size) : 0;
    if (error) options.clear();
    return error;
}

// A value is there, but nobody knows what it says. The settings then hold a default in its place,
// which must not replace it: only a choice of the user does.
bool IsUnreadable(DWORD error) {
    return error != ERROR_SUCCESS && error != ERROR_FILE_NOT_FOUND;
}

bool IsDefault(IConfigurator* configurator, DWORD id, DWORD number) {
    WORD usual = 0;
    for (const DefaultValue& row : DevModeDefaultsTable)
        if (row.feature == id) usual = row.value;
    ProfileValues(configurator, kFeatureDefaultDEVMODE).ReadDefault(id, &usual);
    return number == usual;
}

// The size follows the entries that it tells of, and old entries go only when it says so.
bool StoreTrayOptions(IConfigurator* configurator, CPrinterRegistryHandler& printer,
                      const std::vector<BYTE>& options) {
    const DWORD size = static_cast<DWORD>(options.size());
    const auto storeSize = [&] {
        return printer.Store(kTrayOptionsSize, REG_DWORD, &size, sizeof(size));
    };
    const auto storeEntries = [&] {
        return printer.Store(kTrayOptions.name, REG_BINARY, options.data(), size);
    };
    PrinterValueCache cache(configurator, kTrayOptions);
    if (size > 0) {
        cache.Store(options.data(), size);
        return storeEntries() && storeSize();
    }
    cache.Forget();  // else the old options would come back
    PrinterDataReader reader(configurator);
    std::vector<BYTE> old;
    return IsUnreadable(ReadTrayOptions(reader, old)) || (storeSize() && storeEntries());
}

bool StoreUserNumber(CRegistryHandlerEx& user, LPCWSTR name, DWORD number) {
    const LONG error = user.SetDword(name, number);
    if (error) LogLine(u"The user's value \"%s\" could not be stored: error %d", name, error);
    return error == ERROR_SUCCESS;
}

// The first value that the settings bring is the one that the user starts with.
DWORD ReadUserNumber(CRegistryHandlerEx& user, LPCWSTR name, DWORD own) {
    DWORD stored = 0;
    const LONG error = user.GetDword(name, &stored);
    if (error == ERROR_FILE_NOT_FOUND) StoreUserNumber(user, name, own);
    return error == ERROR_SUCCESS ? stored : own;
}

DWORD ReadNumber(IDevMode& settings, DWORD id) {
    DWORD value = 0;
    settings.GetFeatureData(id, &value, sizeof(value));
    return value;
}

void WriteNumber(IDevMode& settings, DWORD id, DWORD value) {
    settings.SetFeatureData(id, &value, sizeof(value));
}

}  // namespace

// --- The printer's settings ---

bool CDevModeStore::ApplyPrinterData() {
    const Logger log(u"int __cdecl CDevMode::ApplyPrinterData(void)");
    IConfigurator* configurator = GetConfigurator();
    PrinterDataReader printer(configurator);

    SetFeatureData(kFeatureAdvancedTrayOptions, nullptr, 0);
    if (PrinterValueCache cache(configurator, kTrayOptions); cache.HasData()) {
        SetFeatureData(kFeatureAdvancedTrayOptions, cache.GetBytes(), cache.GetDataSize());
    } else if (std::vector<BYTE> options;
               ReadTrayOptions(printer, options) == ERROR_SUCCESS && !options.empty()) {
        const DWORD size = static_cast<DWORD>(options.size());
        SetFeatureData(kFeatureAdvancedTrayOptions, options.data(), size);
        cache.Store(options.data(), size);
    }

    for (const PrinterValue& value : kPrinterValues) {
        PrinterValueCache cache(configurator, value);
        DWORD number = 0;
        if (cache.HasData()) {
            SetFeatureData(value.feature, cache.GetBytes(), cache.GetDataSize());
        } else if (printer.Read(value.name, &number, sizeof(number)) == ERROR_SUCCESS) {
            WriteNumber(*this, value.feature, number);
            cache.Store(&number, sizeof(number));
        }
    }

    const WORD automatic = CPrinterRegistryHandler(configurator, false).IsAutoSelect() ? 1 : 0;
    SetFeatureData(kFeatureXLDPrinterModelAutoSelect, &automatic, sizeof(automatic));
    const std::u16string model = ReadModelFromPrinterData(configurator);
    SetFeatureData(kFeatureXLDPrinterModel, model.data(),
                   static_cast<DWORD>(model.size() * sizeof(WCHAR)));
    return true;
}

// A user without rights can't change the printer's data. The cache is written all the same, so that
// he works with what the device just reported. False when a write failed.
bool CDevModeStore::StorePrinterData(bool) {
    const Logger log(u"int __cdecl CDevMode::StorePrinterData(bool)");
    IConfigurator* configurator = GetConfigurator();
    CPrinterRegistryHandler printer(configurator, true);

    bool isStored = StoreTrayOptions(configurator, printer,
                                     ReadFeatureBlock(kFeatureAdvancedTrayOptions, this));

    const BYTE duplex = CanDuplex(false);
    const BYTE stapling = CanStaple();
    isStored &=
        printer.Store(kDuplexSupported, REG_BINARY, &duplex, sizeof(duplex), kDirectoryData);
    isStored &=
        printer.Store(kStaplingSupported, REG_BINARY, &stapling, sizeof(stapling), kDirectoryData);

    PrinterDataReader reader(configurator);
    for (const PrinterValue& value : kPrinterValues) {
        const DWORD number = ReadNumber(*this, value.feature);
        DWORD old = 0;
        if (IsUnreadable(reader.Read(value.name, &old, sizeof(old))) &&
            IsDefault(configurator, value.feature, number))
            continue;
        PrinterValueCache(configurator, value).Store(&number, sizeof(number));
        isStored &= printer.Store(value.name, REG_DWORD, &number, sizeof(number));
    }
    return printer.SetAutoSelect(Value(kFeatureXLDPrinterModelAutoSelect) != 0) && isStored;
}

bool CDevModeStore::InitAndStore() {
    DoInit();
    return StorePrinterData(false);
}

// --- The user's settings for this printer ---

// A document that switched the preview off keeps it off.
bool CDevModeStore::ApplyDocumentData() {
    const Logger log(u"int __cdecl CDevMode::ApplyDocumentData(void)");
    CRegistryHandlerEx user(GetConfigurator());

    const DWORD ownPreview = ReadNumber(*this, kFeatureEcoPrintingPreview);
    const DWORD preview = ReadUserNumber(user, kEcoPreviewValue, ownPreview);
    if (ownPreview != 0) WriteNumber(*this, kFeatureEcoPrintingPreview, preview);

    const DWORD confirm = ReadUserNumber(user, kEcoConfirmValue, Value(kFeatureEcoPrintingConfirm));
    WriteNumber(*this, kFeatureEcoPrintingConfirm,
                IsFree(kFeatureEcoPrintingConfirm) ? confirm : 0);
    return true;
}

// False when a write failed.
bool CDevModeStore::StoreDocumentData(LONGLONG, LONGLONG) {
    const Logger log(u"int __cdecl CDevMode::StoreDocumentData(__int64,__int64)");
    CRegistryHandlerEx user(GetConfigurator());
    const auto store = [&](DWORD id, LPCWSTR name) {
        const DWORD number = ReadNumber(*this, id);
        DWORD old = 0;
        if (IsUnreadable(user.GetDword(name, &old)) && IsDefault(GetConfigurator(), id, number))
            return true;
        return StoreUserNumber(user, name, number);
    };
    bool isStored = true;
    if (ReadNumber(*this, kFeatureEcoPrintingPreview) != 0)
        isStored &= store(kFeatureEcoPrintingPreview, kEcoPreviewValue);
    if (IsFree(kFeatureEcoPrintingConfirm))
        isStored &= store(kFeatureEcoPrintingConfirm, kEcoConfirmValue);
    return isStored;
}
