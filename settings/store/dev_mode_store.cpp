#include "settings/store/dev_mode_store.h"

#include <new>

#include "core/log.h"

CDevModeStore::CDevModeStore(IConfigurator* configurator) : CDevModeStates(configurator) {}

CDevModeStore::~CDevModeStore() {
    if (m_devMode) LogLine(u"CDevMode::~CDevMode(0x%x) - free DM", m_devMode);
}

DWORD CDevModeStore::GetSize() {
    return m_devMode ? DWORD{m_devMode->dmSize} + m_devMode->dmDriverExtra : sizeof(DEVMODEW);
}

bool CDevModeStore::AllocDevModeBuffer(DWORD size) {
    m_buffer.reset(new (std::nothrow) BYTE[size]);
    m_devMode = reinterpret_cast<DEVMODEW*>(m_buffer.get());
    m_privatePart = nullptr;
    return m_devMode != nullptr;
}

// A DEVMODE without a private part may have any size word; what would follow it is behind the
// public fields.
void CDevModeStore::LocatePrivatePart() {
    const DWORD publicSize = m_devMode->dmDriverExtra ? m_devMode->dmSize : sizeof(DEVMODEW);
    m_privatePart = m_buffer.get() + publicSize;
}
