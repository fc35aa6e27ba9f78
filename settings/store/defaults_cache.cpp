// The printer's default settings, kept in the user's registry while the configuration stays.
#include "blocks/secret_fields.h"
#include "core/dev_mode_services.h"
#include "core/log.h"
#include "core/registry.h"
#include "platform/types/result_codes.h"
#include "settings/store/dev_mode_store.h"

namespace {

constexpr LPCWSTR kCacheKey = u"ScratchData";

std::u16string ValueName(LPCWSTR prefix, IConfigurator* configurator) {
    return std::u16string(prefix) + configurator->GetConfigurationKey();
}
std::u16string DataName(IConfigurator* configurator) {
    return ValueName(u"DevMode_", configurator);
}
std::u16string StampName(IConfigurator* configurator) {
    return ValueName(u"DevMode_TimeStamp_", configurator);
}

}  // namespace

void CDevModeStore::DoInit() {
    const Logger log(u"void __cdecl CDevMode::DoInit(void)");
    if (LoadDefaultsCache()) return;
    DoInit(kFeatureDefaultDEVMODE);
    StoreDefaultsCache();
}

bool CDevModeStore::LoadDefaultsCache() {
    IConfigurator* configurator = GetConfigurator();
    CRegistryHandlerEx registry(configurator, kCacheKey);
    DWORD stamp = 0;
    registry.GetDword(StampName(configurator).c_str(), &stamp);
    if (stamp != configurator->GetConfigurationStamp()) return false;

    DWORD size = GetDefaultSize();
    const auto bytes = std::make_unique<BYTE[]>(size);
    if (registry.GetBinary(DataName(configurator).c_str(), bytes.get(), &size) != ERROR_SUCCESS)
        return false;
    const DEVMODEW* devMode = CheckDevModeBytes(bytes.get(), size);
    return devMode && SetDevMode(devMode) != 0;
}

// A password that the model's profile gives stays out of the user's registry.
void CDevModeStore::StoreDefaultsCache() {
    if (!ReadSecretFields(this).IsEmpty()) return;
    IConfigurator* configurator = GetConfigurator();
    CRegistryHandlerEx registry(configurator, kCacheKey);
    // The new stamp would vouch for the old settings.
    if (registry.SetBinary(DataName(configurator).c_str(), GetDevModePtr(), GetSize()) !=
        ERROR_SUCCESS)
        return;
    registry.SetDword(StampName(configurator).c_str(), configurator->GetConfigurationStamp());
}
