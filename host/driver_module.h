// The driver's module, loaded and bound as the print system does it.
#pragma once

#include <filesystem>

#include "platform/modules/module_table.h"

class ICoreHost;

class DriverModule {
public:
    // Takes the module as it was built, and the folder with its pictures and those of its library.
    DriverModule(ICoreHost& host, const std::filesystem::path& module,
                 const std::filesystem::path& resources);
    ~DriverModule();
    DriverModule(const DriverModule&) = delete;
    DriverModule& operator=(const DriverModule&) = delete;

    explicit operator bool() const { return m_isBound; }

    // One of the module's own functions; false as well when it has no such function.
    template <class... Arguments>
    BOOL Call(const char* name, Arguments... arguments) const {
        const auto function =
            reinterpret_cast<BOOL (*)(Arguments...)>(GetProcAddress(m_module, name));
        return function && function(arguments...);
    }

private:
    HMODULE m_module;
    bool m_isBound;
};
