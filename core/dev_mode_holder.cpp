/*
 * Ties a settings object to the host that was bound when the holder was made, so the object goes
 * back to that one. Without a host the holder stays empty and the object remains the caller's.
 */
#include "core/dev_mode_holder.h"

#include <utility>

#include "core/module_state.h"
#include "interfaces/host_interface.h"

CDevModeHolder::CDevModeHolder(IDevMode* devMode) : m_host(Module().host) {
    if (m_host) m_devMode = devMode;
}

CDevModeHolder::CDevModeHolder(CDevModeHolder&& other) noexcept
    : m_devMode(other.Detach()), m_host(other.m_host) {}

CDevModeHolder& CDevModeHolder::operator=(CDevModeHolder&& other) noexcept {
    if (this == &other) return *this;
    Release();
    m_devMode = other.Detach();
    m_host = other.m_host;
    return *this;
}

bool CDevModeHolder::Attach(IDevMode* devMode) {
    if (!m_host) return false;
    // Attaching the held object again must not release it, or the holder would keep a dead
    // pointer.
    if (devMode == m_devMode) return true;
    Release();
    m_devMode = devMode;
    return true;
}

void CDevModeHolder::Release() {
    if (m_devMode) m_host->ReleaseDevMode(&m_devMode);
    m_devMode = nullptr;
}

IDevMode* CDevModeHolder::Detach() {
    return std::exchange(m_devMode, nullptr);
}
