/*
 * Brings a printer up in stages: the host, the driver's module, the configurator, the variant, the
 * description and at last the printer's handle. The first stage that fails reports it, and its
 * exit code stays in m_problem. The later stages are then skipped, so m_configurator can still be
 * null.
 */
#include "run_program/printer_session.h"

#include <algorithm>

#include "core/dev_mode_services.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/machine/machine.h"
#include "platform/spooler/printer_queues.h"
#include "platform/text/text_conversion.h"
#include "run_program/command_line.h"
#include "run_program/messages.h"

namespace {

namespace fs = std::filesystem;

// The build puts the module beside this program.
fs::path GetModuleFile() {
    std::error_code error;
    return fs::read_symlink("/proc/self/exe", error).parent_path() / "tormixuc.so";
}

}  // namespace

// Members are set up in the order of their declaration. Open relies on m_problem being the last:
// it uses the host and the driver, and sets m_configurator and m_printer, whose null initializers
// would otherwise overwrite its work.
PrinterSession::PrinterSession(const CommandLine& line)
    : m_host(kPrinterFolder),
      m_driver(m_host, GetModuleFile(), PROJECT_FOLDER "/resources"),
      m_problem(Open(line)) {}

PrinterSession::~PrinterSession() {
    // Runs while the driver and the host still exist, as members are destroyed after this body.
    ClosePrinter(m_printer);
}

int PrinterSession::Open(const CommandLine& line) {
    if (!m_driver) {
        Complain("The driver can't be loaded.");
        for (const std::u16string& why : ThisMachine().debugOutput) Complain(ToUtf8(why));
        return kFailed;
    }
    m_configurator = m_host.FindPrinter(ToWide(line.printer));
    if (!m_configurator)
        return Fail("There is no printer " + Quoted(line.printer) + ". ./run printers lists them.",
                    kNotUnderstood);
    // Comes before Load, so that the description is loaded with the variant chosen.
    if (const int problem = ChooseVariant(line)) return problem;
    if (!m_configurator->Load()) return Fail(ToUtf8(m_configurator->GetProblem()) + ".");
    const bool isOpen = OpenPrinterW(m_configurator->GetQueueName(), &m_printer, nullptr);
    return isOpen ? kDone : Fail("The printer can't be opened.");
}

int PrinterSession::ChooseVariant(const CommandLine& line) {
    if (line.variant.empty()) return kDone;
    const std::u16string variant = ToWide(line.variant);
    // The name has to match in full, upper and lower case included.
    if (std::ranges::count(m_configurator->GetFiles().ListVariants(), variant) == 0)
        return Fail(line.printer + " has no variant " + Quoted(line.variant) +
                        ". ./run printers lists them.",
                    kNotUnderstood);
    m_configurator->Source().variants = {variant};
    return kDone;
}

CDevModeHolder PrinterSession::GetDefaults() {
    // The holder keeps the defaults alive while GetSettings reads them through a bare pointer.
    const CDevModeHolder kept(AcquireDefaultDevMode(m_configurator));
    return GetSettings(kept->GetDevModePtr());
}

CDevModeHolder PrinterSession::GetSettings(const DEVMODEW* devMode) {
    return CDevModeHolder(AcquireDevMode(m_configurator, devMode, true));
}
