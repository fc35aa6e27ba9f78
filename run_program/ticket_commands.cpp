// Print tickets and capabilities, by the operations that the print system calls.
#include "core/dev_mode_services.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/machine/memory.h"
#include "platform/text/text_conversion.h"
#include "platform/text/wide_format.h"
#include "printticket/ps_document.h"
#include "run_program/changed_settings.h"
#include "run_program/command_line.h"
#include "run_program/commands.h"
#include "run_program/documents.h"
#include "run_program/messages.h"
#include "run_program/printer_session.h"
#include "run_program/setting_choice.h"

namespace {

// Eight hexadecimal digits, the usual way to write a result: E_FAIL reads (0x80004005).
std::string Answer(HRESULT result) {
    return ToUtf8(Format(u"(0x%08X)", result));
}

// The driver fills it; a ticket begins as a root without content.
Document NewTicket() {
    CPSParser ticket;
    ticket.CreateRoot(u"PrintTicket");
    return ticket.DetachDocument();
}

// The printer's defaults with what the ticket says. Empty, and a line on standard error, when the
// driver refuses.
CDevModeHolder ReadSettings(PrinterSession& session, const Document& ticket, IDevMode* defaults) {
    DWORD size = 0;
    DEVMODEW* devMode = nullptr;
    // The ticket is laid over the defaults passed in, and the driver allocates the resulting block
    // and hands it over through devMode.
    const HRESULT result = session.Tickets().PSConvertPrintTicketToDevMode(
        session.Handle(), ticket.Get(), defaults->GetSize(), defaults->GetDevModePtr(), &size,
        &devMode);
    if (FAILED(result)) {
        Complain("The driver can't use this ticket " + Answer(result) + ".");
        return CDevModeHolder();
    }
    // The order matters: the settings are made from the driver's block while it still exists, and
    // then the block is freed here, as its receiver must do.
    CDevModeHolder settings = session.GetSettings(devMode);
    CoTaskMemFree(devMode);
    return settings;
}

}  // namespace

// Applies the choices to the printer's defaults, has the driver write them as a ticket, and reads
// that ticket back to see whether they survived. The ticket is printed only after that, so a
// failure leaves no ticket on the output.
int PrintTicket(const CommandLine& line) {
    PrinterSession session(line);
    if (session.GetProblem()) return session.GetProblem();
    const CDevModeHolder defaults = session.GetDefaults();
    // Fetched a second time, because the choices change this one while the other stays as the
    // base. Being declared later, it is also destroyed before the defaults whose pointers it is
    // given.
    const CDevModeHolder settings = session.GetDefaults();
    settings->SetDefaultDevMode(defaults.Get());
    settings->SetScratchDevMode(defaults.Get());
    SettingChoices choices(session.Configurator());
    // Made in the order of the command line on the same settings, so each choice meets the results
    // of those before it. The first failure ends the command with its exit code.
    for (const std::string& choice : line.settings)
        if (const int failure = choices.Make(settings.Get(), choice)) return failure;

    const Document ticket = NewTicket();
    const HRESULT result = session.Tickets().PSConvertDevModeToPrintTicket(
        session.Handle(), settings->GetSize(), settings->GetDevModePtr(), ticket.Get());
    if (FAILED(result)) return Fail("The driver can't write a ticket " + Answer(result) + ".");
    // What the ticket doesn't carry falls back to the default here. If Copies=3 were lost on the
    // way, the settings read back would show the default number instead of 3.
    const CDevModeHolder carried = ReadSettings(session, ticket, defaults.Get());
    if (!carried || !choices.HaveLasted(carried.Get())) return kFailed;
    PrintDocument(ticket);
    return kDone;
}

int PrintCapabilities(const CommandLine& line) {
    PrinterSession session(line);
    if (session.GetProblem()) return session.GetProblem();
    Document capabilities;
    const HRESULT result =
        session.Tickets().PSGetPrintCapabilities(session.Handle(), nullptr, capabilities.Receive());
    if (FAILED(result))
        return Fail("The driver can't tell what the printer can do " + Answer(result) + ".");
    PrintDocument(capabilities);
    return kDone;
}

int ListTicketSettings(const CommandLine& line) {
    // Read before the session begins, so an unreadable document ends the command without opening
    // the printer.
    const Document ticket = ReadDocument(line.argument);
    if (!ticket) return kFailed;
    PrinterSession session(line);
    if (session.GetProblem()) return session.GetProblem();
    if (FAILED(session.Tickets().PSCheckPrintTicket(session.Handle(), ticket.Get())))
        return Fail("This document isn't a print ticket.");

    const CDevModeHolder defaults = session.GetDefaults();
    const CDevModeHolder settings = ReadSettings(session, ticket, defaults.Get());
    if (!settings) return kFailed;
    // Both sides start from the same defaults, so a difference comes from the ticket or from its
    // conversion.
    const auto changes = ListChanges(&session.Configurator(), defaults.Get(), settings.Get());
    if (changes.empty()) Print("The ticket asks for the printer's defaults.");
    for (const ChangedSetting& change : changes) {
        Print(change.words);
        if (line.blocks) Print(u"  " + DescribeBlock(change.id, settings.Get()));
    }
    return kDone;
}

int CheckTicket(const CommandLine& line) {
    const Document ticket = ReadDocument(line.argument);
    if (!ticket) return kFailed;
    PrinterSession session(line);
    if (session.GetProblem()) return session.GetProblem();
    const HRESULT check = session.Tickets().PSCheckPrintTicket(session.Handle(), ticket.Get());
    // Asked even when the check has failed, so that both answers are printed; the exit code then
    // needs both to succeed. Validation comes second because it may alter the ticket.
    const HRESULT validation =
        session.Tickets().PSValidatePrintTicket(session.Handle(), ticket.Get());
    Print("Check: " + std::string(SUCCEEDED(check) ? "a print ticket " : "no print ticket ") +
          Answer(check));
    Print("Validation: " + std::string(SUCCEEDED(validation) ? "valid " : "refused ") +
          Answer(validation));
    return SUCCEEDED(check) && SUCCEEDED(validation) ? kDone : kFailed;
}
