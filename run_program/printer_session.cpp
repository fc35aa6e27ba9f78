#include "run_program/printer_session.h"

#include "core/dev_mode_services.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/spooler/printer_queues.h"
#include "platform/text/text_conversion.h"
#include "run_program/messages.h"

PrinterSession::PrinterSession(const std::string& name)
    : m_host(kPrinterFolder), m_driver(m_host), m_problem(m_driver ? OpenPrinter(name) : kFailed) {}

PrinterSession::~PrinterSession() {
    ClosePrinter(m_printer);
}

int PrinterSession::OpenPrinter(const std::string& name) {
    m_configurator = m_host.FindPrinter(ToWide(name));
    if (!m_configurator)
        return Fail("There is no printer " + Quoted(name) + ". ./run printers lists them.",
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
