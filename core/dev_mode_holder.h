// Owns an IDevMode that the host made, and gives it back to that host.
#pragma once

class ICoreHost;
class IDevMode;

class CDevModeHolder {
public:
    explicit CDevModeHolder(IDevMode* devMode = nullptr);
    CDevModeHolder(CDevModeHolder&& other) noexcept;
    CDevModeHolder& operator=(CDevModeHolder&& other) noexcept;
    ~CDevModeHolder() { Release(); }

    // Takes the object and gives back the one held before. False without a host.
    bool Attach(IDevMode* devMode);
    void Release();
    IDevMode* Detach();  // the caller's from now on

    IDevMode* Get() const { return m_devMode; }
    IDevMode* operator->() const { return m_devMode; }
    explicit operator bool() const { return m_devMode != nullptr; }

private:
    IDevMode* m_devMode = nullptr;
    ICoreHost* m_host;
};
