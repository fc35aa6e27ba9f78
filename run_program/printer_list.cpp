/*
 * Prints a line for each printer of the host: its name there, the configurator's name for it and,
 * where there are some, the variants, as in "(variants: a, b)". No driver is loaded for this.
 */
#include "run_program/commands.h"
#include "run_program/messages.h"
#include "run_program/printer_session.h"

int ListPrinters(const CommandLine&) {
    CoreHost host(kPrinterFolder);
    for (const std::u16string& name : host.GetPrinters()) {
        PrinterConfigurator& printer = *host.FindPrinter(name);
        std::u16string variants;
        for (const std::u16string& variant : printer.GetFiles().ListVariants())
            variants.append(variants.empty() ? u"  (variants: " : u", ").append(variant);
        if (!variants.empty()) variants += u')';
        Print(name + u"  " + printer.GetPrinterName() + variants);
    }
    return kDone;
}
