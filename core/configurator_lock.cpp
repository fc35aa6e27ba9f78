/*
 * Finds a printer's configurator through the module's provider and keeps it locked for the
 * lifetime of a CConfiguratorLock. The lookup answers null without a provider; the lock accepts
 * that null and does nothing, but the two capability functions need a real configurator.
 */
#include "core/configurator_lock.h"

#include "core/log.h"
#include "core/module_state.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/host_interface.h"

IConfigurator* FindConfigurator(HANDLE printer, LPCWSTR name) {
    IConfiguratorProvider* provider = Module().provider;
    return provider ? provider->GetConfigurator(printer, name) : nullptr;
}

void AnnounceUserInterface(IConfigurator* configurator) {
    // The flag is added to those already set, so the others survive.
    configurator->SetCapabilityFlags(configurator->GetCapabilityFlags() | kCapabilityUserInterface);
}

bool HasCapabilities(IConfigurator* configurator, LPCWSTR entryPoint) {
    if (configurator->AreCapabilitiesAvailable()) return true;
    LogText(u"%s(): capabilities are not available for current configuration", entryPoint);
    return false;
}

CConfiguratorLock::CConfiguratorLock(IConfigurator* configurator, HANDLE printer, LPCWSTR name)
    : m_configurator(configurator) {
    if (!configurator) return;
    // With neither handle nor name, nothing is selected and the configurator is locked as it
    // stands.
    if (printer)
        configurator->SelectPrinterByHandle(printer);
    else if (name)
        configurator->SelectPrinterByName(name);
    configurator->Lock();
}

CConfiguratorLock::~CConfiguratorLock() {
    if (m_configurator) m_configurator->Unlock();
}
