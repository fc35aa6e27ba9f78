// Settings whose lasting home isn't the DEVMODE: those of the printer stand in the printer's data,
// two of the user in the registry. The printer's are also kept for a moment in the registry, so
// that objects made one after another read the spooler once.
#include "core/log.h"
#include "core/printer_data.h"
#include "core/registry.h"
#include "core/timed_cache.h"
#include "platform/types/result_codes.h"
#include "platform/values/registry.h"
#include "printer/model_controller.h"
#include "settings/store/dev_mode_store.h"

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

// Opens the printer only when the cache has nothing.
class PrinterDataReader {
public:
    explicit PrinterDataReader(IConfigurator* configurator) : m_configurator(configurator) {}

    bool Read(LPCWSTR name, void* buffer, DWORD size) {
        if (!m_data) m_data.emplace(m_configurator, false);
        DWORD type = 0;
        DWORD needed = 0;
        return m_data->GetData(name, &type, buffer, size, &needed) == ERROR_SUCCESS;
    }

private:
    IConfigurator* m_configurator;
    std::optional<CPrinterRegistryHandler> m_data;
};

std::vector<BYTE> ReadTrayOptions(PrinterDataReader& printer) {
    DWORD size = 0;
    if (!printer.Read(kTrayOptionsSize, &size, sizeof(size)) || size > 0xFFFF) return {};
    std::vector<BYTE> options(size);
    if (size == 0 || !printer.Read(kTrayOptions.name, options.data(), size)) return {};
    return options;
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
    } else if (const auto options = ReadTrayOptions(printer); !options.empty()) {
        const DWORD size = static_cast<DWORD>(options.size());
        SetFeatureData(kFeatureAdvancedTrayOptions, options.data(), size);
        cache.Store(options.data(), size);
    }

    for (const PrinterValue& value : kPrinterValues) {
        PrinterValueCache cache(configurator, value);
        DWORD number = 0;
        if (cache.HasData()) {
            SetFeatureData(value.feature, cache.GetBytes(), cache.GetDataSize());
        } else if (printer.Read(value.name, &number, sizeof(number))) {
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
// he works with what the device just reported.
bool CDevModeStore::StorePrinterData(bool) {
    const Logger log(u"int __cdecl CDevMode::StorePrinterData(bool)");
    IConfigurator* configurator = GetConfigurator();
    CPrinterRegistryHandler printer(configurator, true);

    const DWORD size = GetFeatureData(kFeatureAdvancedTrayOptions, nullptr, 0);
    std::vector<BYTE> options(size);
    GetFeatureData(kFeatureAdvancedTrayOptions, options.data(), size);
    PrinterValueCache trayCache(configurator, kTrayOptions);
    if (size > 0)
        trayCache.Store(options.data(), size);
    else
        trayCache.Forget();  // else the old options would come back
    printer.SetData(kTrayOptionsSize, REG_DWORD, &size, sizeof(size));
    printer.SetData(kTrayOptions.name, REG_BINARY, options.data(), size);

    const BYTE duplex = CanDuplex(false);
    const BYTE stapling = CanStaple();
    printer.SetData(kDuplexSupported, REG_BINARY, &duplex, sizeof(duplex), kDirectoryData);
    printer.SetData(kStaplingSupported, REG_BINARY, &stapling, sizeof(stapling), kDirectoryData);

    for (const PrinterValue& value : kPrinterValues) {
        const DWORD number = ReadNumber(*this, value.feature);
        PrinterValueCache(configurator, value).Store(&number, sizeof(number));
        printer.SetData(value.name, REG_DWORD, &number, sizeof(number));
    }
    printer.SetAutoSelect(Value(kFeatureXLDPrinterModelAutoSelect) != 0);
    return true;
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
    DWORD stored = 0;

    const DWORD preview = ReadNumber(*this, kFeatureEcoPrintingPreview);
    if (user.GetDword(kEcoPreviewValue, &stored) != ERROR_SUCCESS)
        user.SetDword(kEcoPreviewValue, stored = preview);
    if (preview != 0) WriteNumber(*this, kFeatureEcoPrintingPreview, stored);

    if (user.GetDword(kEcoConfirmValue, &stored) != ERROR_SUCCESS)
        user.SetDword(kEcoConfirmValue, stored = Value(kFeatureEcoPrintingConfirm));
    WriteNumber(*this, kFeatureEcoPrintingConfirm, IsFree(kFeatureEcoPrintingConfirm) ? stored : 0);
    return true;
}

bool CDevModeStore::StoreDocumentData(LONGLONG, LONGLONG) {
    const Logger log(u"int __cdecl CDevMode::StoreDocumentData(__int64,__int64)");
    CRegistryHandlerEx user(GetConfigurator());
    if (const DWORD preview = ReadNumber(*this, kFeatureEcoPrintingPreview); preview != 0)
        user.SetDword(kEcoPreviewValue, preview);
    if (IsFree(kFeatureEcoPrintingConfirm))
        user.SetDword(kEcoConfirmValue, ReadNumber(*this, kFeatureEcoPrintingConfirm));
    return true;
}
