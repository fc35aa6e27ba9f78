#include "pages/sheet_lock.h"

#include <utility>

#include "interfaces/configurator_interface.h"

void SheetLock::Take(IConfigurator* configurator) {
    Release();
    m_configurator = configurator;
    m_configurator->Lock();
    m_configurator->SetSheetActive(true);
}

void SheetLock::Release() {
    if (!m_configurator) return;
    m_configurator->SetSheetActive(false);
    std::exchange(m_configurator, nullptr)->Unlock();
}
