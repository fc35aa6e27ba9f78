#include "run_program/printer_session.h"

#include "core/dev_mode_services.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/machine/machine.h"
#include "platform/spooler/printer_queues.h"
#include "platform/text/text_conversion.h"
#include "run_program/messages.h"

namespace {

namespace fs = std::filesystem;

// The build puts the module beside this program.
fs::path GetModuleFile() {
    std::error_code error;
    return fs::read_symlink("/proc/self/exe", error).parent_path() / "tormixuc.so";
}

}  // namespace

PrinterSession::PrinterSession(const std::string& name)
    : m_host(kPrinterFolder),
      m_driver(m_host, GetModuleFile(), PROJECT_FOLDER "/resources"),
      m_problem(Open(name)) {}

PrinterSession::~PrinterSession() {
    ClosePrinter(m_printer);
}

int PrinterSession::Open(const std::string& printer) {
    if (!m_driver) {
        Say("The driver can't be loaded.");
        for (const std::u16string& line : ThisMachine().debugOutput) Say(line);
        return kFailed;
    }
    m_configurator = m_host.FindPrinter(ToWide(printer));
    if (!m_configurator)
        return Fail("There is no printer " + Quoted(printer) + ". ./run printers lists them.",
                    kNotUnderstood);
    if (!m_configurator->Load()) return Fail(ToUtf8(m_configurator->GetFiles().GetProblem()) + ".");
    const bool isOpen = OpenPrinterW(m_configurator->GetQueueName(), &m_printer, nullptr);
    return isOpen ? kDone : Fail("The printer can't be opened.");
}

CDevModeHolder PrinterSession::GetDefaults() {
    const CDevModeHolder kept(AcquireDefaultDevMode(m_configurator));
    return GetSettings(kept->GetDevModePtr());
}

CDevModeHolder PrinterSession::GetSettings(const DEVMODEW* devMode) {
    return CDevModeHolder(AcquireDevMode(m_configurator, devMode, true));
}
