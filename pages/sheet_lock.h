// A sheet keeps its printer's configurator locked, and the host informed, as long as it is open.
#pragma once

class IConfigurator;

class SheetLock {
public:
    SheetLock() = default;
    ~SheetLock() { Release(); }
    SheetLock(const SheetLock&) = delete;
    SheetLock& operator=(const SheetLock&) = delete;

    void Take(IConfigurator* configurator);
    void Release();

private:
    IConfigurator* m_configurator = nullptr;
};
