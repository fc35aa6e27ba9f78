// How every entry point begins: find the printer's configurator, lock it, load it.
#pragma once

#include "platform/types/basic_types.h"

class IConfigurator;

// The printer's configurator, lent for ever, or null.
IConfigurator* FindConfigurator(HANDLE printer, LPCWSTR name);

// Tells the host that a user interface is open.
void AnnounceUserInterface(IConfigurator* configurator);

// False, and a line in the log, when the loaded configuration can't serve the entry point.
bool HasCapabilities(IConfigurator* configurator, LPCWSTR entryPoint);

// Selects the printer, by handle if there is one, and keeps its configurator locked. Locks nest on
// one thread: a sheet holds one while its callbacks take another.
class CConfiguratorLock {
public:
    CConfiguratorLock(IConfigurator* configurator, HANDLE printer, LPCWSTR name);
    ~CConfiguratorLock();
    CConfiguratorLock(const CConfiguratorLock&) = delete;
    CConfiguratorLock& operator=(const CConfiguratorLock&) = delete;

private:
    IConfigurator* m_configurator;
};
