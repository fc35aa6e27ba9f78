// The driver as it was built, bound to a host, and the callbacks that the print system gets.
#pragma once

#include <stdexcept>

#include "host/core_host.h"
#include "host/driver_module.h"
#include "interfaces/core_interface.h"
#include "platform/dialogs/print_sheet_host.h"

// Loads the built driver against a host and offers its sheet functions as plain callbacks. A
// callback carries no object, so the static ones find the driver through `current`, which the
// constructor sets and the destructor clears. They work while one LoadedDriver lives, and one at a
// time.
class LoadedDriver : public DriverModule {
public:
    explicit LoadedDriver(CoreHost& host)
        : DriverModule(host, BUILD_FOLDER "/tormixuc.so", PROJECT_FOLDER "/resources"),
          m_host(host) {
        // Throwing here leaves `current` as it was.
        if (!*this) throw std::runtime_error("the driver can't be loaded");
        current = this;
    }
    ~LoadedDriver() { current = nullptr; }

    ICore& Core() const { return *m_host.GetCore(); }

    static LONG DocumentSheet(PROPSHEETUI_INFO* info, LPARAM parameter) {
        return current->Core().DocumentPropertySheets(info, parameter, 0, 0);
    }
    static LONG DeviceSheet(PROPSHEETUI_INFO* info, LPARAM parameter) {
        return current->Core().DevicePropertySheets(info, parameter);
    }

private:
    static inline LoadedDriver* current = nullptr;

    CoreHost& m_host;
};
