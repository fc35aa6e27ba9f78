// A sample printer, opened with its driver.
#pragma once

#include <string>

#include "core/dev_mode_holder.h"
#include "host/core_host.h"
#include "host/driver_module.h"
#include "interfaces/core_interface.h"

inline constexpr const char* kPrinterFolder = PROJECT_FOLDER "/host/printers";

struct CommandLine;

class PrinterSession {
public:
    // The printer and variant that the line names.
    explicit PrinterSession(const CommandLine& line);
    ~PrinterSession();
    PrinterSession(const PrinterSession&) = delete;
    PrinterSession& operator=(const PrinterSession&) = delete;

    // kDone, or the exit code when there is no such printer or no driver: standard error tells
    // which.
    int GetProblem() const { return m_problem; }

    // Only without a problem:
    CoreHost& Host() { return m_host; }
    ICore& Core() { return *m_host.GetCore(); }
    IPrintTicketCore& Tickets() { return *Core().GetPrintTicketCore(); }

    HANDLE Handle() const { return m_printer; }
    PrinterConfigurator& Configurator() { return *m_configurator; }
    // Both with what the device reports now, and what printer and user keep outside of a DEVMODE.
    CDevModeHolder GetDefaults();
    CDevModeHolder GetSettings(const DEVMODEW* devMode);

private:
    int Open(const CommandLine& line);
    int ChooseVariant(const CommandLine& line);

    CoreHost m_host;
    DriverModule m_driver;
    PrinterConfigurator* m_configurator = nullptr;
    HANDLE m_printer = nullptr;
    int m_problem;
};
