#include "run_program/commands.h"
#include "run_program/messages.h"
#include "run_program/printer_session.h"

int ListPrinters(const CommandLine&) {
    const UserData data;
    CoreHost host(kPrinterFolder);
    for (const std::u16string& name : host.GetPrinters())
        Say(name + u"  " + host.FindPrinter(name)->GetPrinterName());
    return kDone;
}
