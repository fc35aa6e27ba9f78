// Conversions between settings and documents, beside libxml2 alone: parsing the same document and
// writing it again. The counter "times_libxml2" is the ratio; the goal is 3 at most. Making and
// validating the settings objects is measured apart.
#include <benchmark/benchmark.h>

#include "benchmarks/xml_baseline.h"
#include "core/dev_mode_holder.h"
#include "core/dev_mode_services.h"
#include "host/core_host.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/text/text_conversion.h"
#include "printticket/ps_document.h"
#include "printticket/ticket_document.h"

namespace {

// The order of the members counts: the configurator is looked up in the host, and the defaults are
// acquired from the configurator. Destruction runs the other way, so the defaults go before the
// host. The name has to be that of a printer the host knows, as the result of the search is
// dereferenced at once.
class Printer {
public:
    explicit Printer(LPCWSTR name)
        : configurator(*host.FindPrinter(name)), defaults(AcquireDefaultDevMode(&configurator)) {}

    CoreHost host{PROJECT_FOLDER "/host/printers"};
    IConfigurator& configurator;
    CDevModeHolder defaults;
};

// Gives the document as UTF-8, the form in which libxml2 parses it for comparison.
std::string TextOf(CPSParser& document) {
    OwnedBstr text;
    document.GetDocument()->get_xml(text.Receive());
    return ToUtf8(text.View());
}

// Creates the root element first, then writes the features of the printer's default settings into
// the document.
void MakeTicket(Printer& printer, CPSParser& ticket) {
    ticket.CreateRoot(u"PrintTicket");
    WritePrintTicketFeatures(&printer.configurator, printer.defaults.Get(), ticket);
}

void SettingsToTicket(benchmark::State& state, LPCWSTR name) {
    Printer printer(name);
    CPSParser ticket;
    // Filled once before the timing, because the baseline needs the finished text. The timed runs
    // write into this same ticket, so they meet a document that already has its features, and
    // creating the root isn't measured.
    MakeTicket(printer, ticket);
    CompareWithLibxml2(state, TextOf(ticket), [&] {
        WritePrintTicketFeatures(&printer.configurator, printer.defaults.Get(), ticket);
    });
}

void TicketToSettings(benchmark::State& state, LPCWSTR name) {
    Printer printer(name);
    CPSParser ticket;
    MakeTicket(printer, ticket);
    // The ticket was written from these same defaults, and each run reads it back into them. The
    // ticket is made once and its making isn't measured.
    CompareWithLibxml2(state, TextOf(ticket), [&] {
        ReadPrintTicketFeatures(&printer.configurator, ticket, printer.defaults.Get());
    });
}

void Capabilities(benchmark::State& state, LPCWSTR name) {
    Printer printer(name);
    IDevMode* settings = printer.defaults.Get();
    CPSParser capabilities;
    // The first call supplies the text for the baseline; the timed calls write into the same
    // document again. The same settings serve for both settings arguments.
    WritePrintCapabilities(&printer.configurator, settings, settings, capabilities);
    CompareWithLibxml2(state, TextOf(capabilities), [&] {
        WritePrintCapabilities(&printer.configurator, settings, settings, capabilities);
    });
}

// Covers a new settings object, its link to the defaults and a validation. The holder is local to
// the loop, so giving the object up is part of the time too.
void MakingSettings(benchmark::State& state, LPCWSTR name) {
    Printer printer(name);
    for (auto _ : state) {
        const CDevModeHolder settings(
            AcquireDevMode(&printer.configurator, printer.defaults->GetDevModePtr(), true));
        settings->SetDefaultDevMode(printer.defaults.Get());
        settings->ValidateDevMode(true);
    }
}

// CompareWithLibxml2 sets the time of each iteration itself. Without UseManualTime the run of
// libxml2 would be counted as well.
BENCHMARK_CAPTURE(SettingsToTicket, c1, u"c1")->Unit(benchmark::kMicrosecond)->UseManualTime();
BENCHMARK_CAPTURE(SettingsToTicket, m1, u"m1")->Unit(benchmark::kMicrosecond)->UseManualTime();
BENCHMARK_CAPTURE(TicketToSettings, c1, u"c1")->Unit(benchmark::kMicrosecond)->UseManualTime();
BENCHMARK_CAPTURE(TicketToSettings, m1, u"m1")->Unit(benchmark::kMicrosecond)->UseManualTime();
BENCHMARK_CAPTURE(Capabilities, c1, u"c1")->Unit(benchmark::kMicrosecond)->UseManualTime();
BENCHMARK_CAPTURE(Capabilities, m1, u"m1")->Unit(benchmark::kMicrosecond)->UseManualTime();
// No comparison here, so the ordinary timer is right.
BENCHMARK_CAPTURE(MakingSettings, c1, u"c1")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(MakingSettings, m1, u"m1")->Unit(benchmark::kMicrosecond);

}  // namespace
