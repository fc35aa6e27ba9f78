// What the host module offers the driver when it binds it.
#pragma once

#include "platform/types/structures.h"

class IConfigurator;
class ICore;
class IDevMode;

// Memory of the lists that driver and host exchange.
class ICoreAllocator {
public:
    virtual void* Alloc(std::size_t count, std::size_t elementSize) = 0;  // zeroed, or null
    // Keeps the old contents, if any, and zeroes the rest. On failure null; the old block stays.
    virtual void* Realloc(void* old, std::size_t count, std::size_t elementSize) = 0;
    virtual void Free(void* storage) = 0;

protected:
    ~ICoreAllocator() = default;
};

// Typed values below one registry key. Results are the platform's error codes, 0 for success.
// An index of 0 or more is appended to the value's name. A null buffer asks for the size.
class IRegistryHandlerImpl {
public:
    virtual void SetSection(LPCWSTR section) = 0;  // null leaves it as it is
    virtual LONG GetBinary(LPCWSTR name, void* buffer, DWORD* size, int index) = 0;
    virtual LONG SetBinary(LPCWSTR name, const void* data, DWORD size, int index) = 0;
    virtual LONG GetDword(LPCWSTR name, DWORD* value, int index) = 0;
    virtual LONG SetDword(LPCWSTR name, DWORD value, int index) = 0;
    // The length counts characters with the terminator.
    virtual LONG GetString(LPCWSTR name, LPWSTR buffer, DWORD* length, int index) = 0;
    virtual LONG SetString(LPCWSTR name, LPCWSTR text, int index) = 0;
    virtual LONG DeleteValue(LPCWSTR name, int index) = 0;

protected:
    ~IRegistryHandlerImpl() = default;
};

class IConfiguratorProvider {
public:
    // The printer's configurator, lent for ever, or null. The handle wins over the name.
    virtual IConfigurator* GetConfigurator(HANDLE printer, LPCWSTR name) = 0;

protected:
    ~IConfiguratorProvider() = default;
};

class ICoreHost {
public:
    // Writes the provider before it returns. The core may be null.
    virtual void RegisterCore(IConfiguratorProvider** provider, ICore* core) = 0;

    // (null, false): the driver's own defaults; (null, true): the printer's defaults;
    // with a DEVMODE: a copy of it. Null when the DEVMODE can't be taken whole.
    virtual IDevMode* CreateDevMode(IConfigurator* configurator, const DEVMODEW* devMode,
                                    bool useDefault) = 0;
    virtual void ReleaseDevMode(IDevMode** devMode) = 0;

    virtual ICoreAllocator* GetAllocator() = 0;  // outlives all lists

    // Flags 0: the current user's store; else the machine's, read only.
    virtual IRegistryHandlerImpl* CreateRegistryHandler(IConfigurator* configurator,
                                                        LPCWSTR subPath, DWORD flags,
                                                        LPCWSTR keyWord) = 0;
    virtual void ReleaseRegistryHandler(IRegistryHandlerImpl* handler) = 0;  // null too

    // A universal queue got another printer model.
    virtual LONGLONG ModelChanged(HANDLE printer, LPCWSTR name, DEVMODEW* devMode) = 0;
    // The configurator of a queue that was added a moment ago.
    virtual IConfigurator* CreateConfigurator(LPCWSTR queueName) = 0;

protected:
    ~ICoreHost() = default;
};
