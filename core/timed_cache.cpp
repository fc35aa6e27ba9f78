#include "core/timed_cache.h"

#include "core/registry.h"
#include "interfaces/configurator_interface.h"
#include "platform/machine/clock.h"
#include "platform/types/result_codes.h"

TimedRegistryBlock::TimedRegistryBlock(IConfigurator* configurator, LPCWSTR subKey,
                                       LPCWSTR stampName, LPCWSTR dataName, DWORD greatestAge)
    : m_configurator(configurator),
      m_subKey(subKey),
      m_stampName(std::u16string(stampName) + configurator->GetConfigurationKey()),
      m_dataName(std::u16string(dataName) + configurator->GetConfigurationKey()),
      m_greatestAge(greatestAge) {
    Load();
}

void TimedRegistryBlock::Load() {
    CRegistryHandlerEx registry(m_configurator, m_subKey.c_str());
    DWORD stamp = 0;
    if (registry.GetDword(m_stampName.c_str(), &stamp) != ERROR_SUCCESS) return;
    const DWORD now = GetTickCount();
    if (now - stamp > m_greatestAge) return;

    m_block = registry.GetBinary(m_dataName.c_str());
    if (HasData()) registry.SetDword(m_stampName.c_str(), now);
}

bool TimedRegistryBlock::Store(const void* data, DWORD size) {
    if (!data || size == 0) return false;
    CRegistryHandlerEx registry(m_configurator, m_subKey.c_str());
    return registry.SetDword(m_stampName.c_str(), GetTickCount()) == ERROR_SUCCESS &&
           registry.SetBinary(m_dataName.c_str(), data, size) == ERROR_SUCCESS;
}

void TimedRegistryBlock::Forget() {
    CRegistryHandlerEx(m_configurator, m_subKey.c_str()).DeleteValue(m_stampName.c_str());
}

CRegistryDevMode::CRegistryDevMode(IConfigurator* configurator)
    : CRegistryRetrictedDataT(configurator, u"DefaultData", u"Key_", u"DevMode_", 300) {}
