// A host that makes plain settings objects and uses the driver's own registry handlers. It is bound
// while it lives.
#pragma once

#include "core/module_state.h"
#include "core/registry.h"
#include "tests/support/plain_dev_mode.h"

// Serves as the module's host from construction to destruction and makes the objects the driver
// asks its host for. Settings are made and freed through one pair of methods that keeps
// `settingsAlive`, so a test can check that it is back at 0. Registry handlers are made and freed
// by another pair, without a count.
class PlainHost : public ICoreHost {
public:
    PlainHost() { Module().host = this; }
    ~PlainHost() { Module().host = nullptr; }
    // A copy's destructor would unbind the host while the first object is still in use.
    PlainHost(const PlainHost&) = delete;
    PlainHost& operator=(const PlainHost&) = delete;

    void RegisterCore(IConfiguratorProvider**, ICore*) override {}
    IDevMode* CreateDevMode(IConfigurator*, const DEVMODEW*, bool) override {
        ++settingsAlive;
        return new PlainDevMode;
    }
    void ReleaseDevMode(IDevMode** settings) override {
        --settingsAlive;
        delete *settings;
        *settings = nullptr;
    }
    ICoreAllocator* GetAllocator() override { return nullptr; }
    IRegistryHandlerImpl* CreateRegistryHandler(IConfigurator* configurator, LPCWSTR subPath,
                                                DWORD flags, LPCWSTR keyWord) override {
        return new CRegistryHandlerV3(configurator, subPath, flags, keyWord);
    }
    void ReleaseRegistryHandler(IRegistryHandlerImpl* handler) override {
        // The cast fits because CreateRegistryHandler makes handlers of just this class.
        delete static_cast<CRegistryHandlerV3*>(handler);
    }
    LONGLONG ModelChanged(HANDLE, LPCWSTR, DEVMODEW*) override { return 0; }
    IConfigurator* CreateConfigurator(LPCWSTR) override { return nullptr; }

    int settingsAlive = 0;
};
