// The driver as its host loads it: a module with its pictures, bound to a host.
#pragma once

#include <filesystem>
#include <stdexcept>

#include "host/core_host.h"
#include "interfaces/core_interface.h"
#include "platform/dialogs/print_sheet_host.h"
#include "platform/files/path_map.h"
#include "platform/machine/machine.h"
#include "platform/modules/module_table.h"

class LoadedDriver {
public:
    explicit LoadedDriver(CoreHost& host) : m_host(host) {
        constexpr LPCWSTR module = u"C:\\Drivers\\TORMIXUC.DLL";
        const std::string resources = PROJECT_FOLDER "/resources/";
        ThisMachine().libraries[module] = {BUILD_FOLDER "/tormixuc.so", {}, resources + "module"};
        ThisMachine().libraries[u"C:\\Drivers\\tormixur.dll"].resources = resources + "library";
        const std::filesystem::path folder = HostPath(u"C:\\Drivers");
        std::filesystem::create_directories(folder);
        std::filesystem::copy_file(resources + "tormixuc.ico", folder / "tormixuc.ico",
                                   std::filesystem::copy_options::overwrite_existing);
        m_module = LoadLibraryW(module);
        if (!m_module || !Call("CoreInitialize", &m_host))
            throw std::runtime_error("the driver can't be loaded");
        current = this;
    }
    ~LoadedDriver() {
        Call("CoreRelease");
        FreeLibrary(m_module);
        current = nullptr;
    }
    LoadedDriver(const LoadedDriver&) = delete;
    LoadedDriver& operator=(const LoadedDriver&) = delete;

    ICore& Core() const { return *m_host.GetCore(); }

    // The module's own functions.
    template <class... Arguments>
    BOOL Call(const char* name, Arguments... arguments) const {
        return reinterpret_cast<BOOL (*)(Arguments...)>(GetProcAddress(m_module, name))(
            arguments...);
    }

    // The callbacks that the print system gets.
    static LONG DocumentSheet(PROPSHEETUI_INFO* info, LPARAM parameter) {
        return current->Core().DocumentPropertySheets(info, parameter, 0, 0);
    }
    static LONG DeviceSheet(PROPSHEETUI_INFO* info, LPARAM parameter) {
        return current->Core().DevicePropertySheets(info, parameter);
    }

private:
    static inline LoadedDriver* current = nullptr;

    CoreHost& m_host;
    HMODULE m_module = nullptr;
};
