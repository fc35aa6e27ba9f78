// The driver's module, loaded and bound as the print system's host does it.
#pragma once

#include "platform/types/basic_types.h"

class ICoreHost;

class DriverModule {
public:
    explicit DriverModule(ICoreHost& host);
    ~DriverModule();
    DriverModule(const DriverModule&) = delete;
    DriverModule& operator=(const DriverModule&) = delete;

    // False, and a line on standard error, when it can't be loaded.
    explicit operator bool() const { return m_isBound; }

private:
    HMODULE m_module;
    bool m_isBound;
};
