// Whatever the capabilities offer can be chosen: put into a ticket, it becomes a setting that says
// the same option again.
#include "printticket/scored_values.h"
#include "printticket/ticket_document.h"
#include "printticket/ticket_walk.h"
#include "tests/tickets/core_fixture.h"

namespace {

// Features and options that don't say themselves again.
constexpr PSKeyword kExceptions[] = {
    Private(u"PageDefaultSource"),      // the public input bin decides
    Public(u"PageInputBin"),            // its paper types are another setting
    Private(u"JobAccounting"),          // needs a PIN
    Private(u"DocumentColorAdjust"),    // "Auto" is said by its levels
    Private(u"DocumentColorMatching"),  // "Auto" leaves the method to the settings
    Public(u"PageResolution"),          // a second feature has to agree
    Private(u"DocumentDuplexReverse"),  // belongs to two-sided printing
    Public(u"CustomSquare"),            // its default, 100 percent, is no scaling
    Public(u"Fold"),                    // a printer without finishing prints a flat booklet
    Private(u"FoldStitch"),
    Private(u"DocumentManualMargin"),  // a margin needs its width
    Private(u"JobEcoDeviceStatus"),    // only the device sets it
};

constexpr PSKeyword kTrays = Private(u"JobAdvancedTrayOptions");

// A booklet, for one, overrules these: each of their options gets a ticket for itself.
constexpr PSKeyword kOverruled[] = {
    Public(u"DocumentNUp"),
    Public(u"PagePoster"),
    Public(u"JobDuplexAllDocumentsContiguously"),
    Private(u"JobDuplexPrinterDefault"),
};

bool IsAmong(std::span<const PSKeyword> names, PSKeyword name) {
    return std::ranges::find(names, name) != names.end();
}

class OfferedOptions : public TicketTest {
protected:
    static std::u16string NameOf(const XmlNode& node) {
        return CDomParser::GetAttributeValue(node, u"name");
    }

    // Parameters take their default.
    static int ReadNumber(const CPSScoredProperty& property) {
        CPSParser& capabilities = property.GetParser();
        if (const CPSValue value = property.GetValue()) return value.GetIntValue();
        const XmlNode reference = capabilities.FindChild(property.GetNode(), u"ParameterRef");
        const CPSParameterDef parameter =
            capabilities.GetParameterDef(capabilities.SplitName(NameOf(reference)));
        const XmlNode value = capabilities.FindChild(parameter.GetNode(), u"Property",
                                                     kFrameworkNamespace, u"DefaultValue");
        return CPSValue(capabilities, capabilities.FindChild(value, u"Value")).GetIntValue();
    }

    static CPSOption Choose(CPSParser& ticket, const CPSOption& offered) {
        CPSParser& capabilities = offered.GetParser();
        const CPSOption option = CPSOption::Create(ticket, offered.GetName());
        for (const XmlNode& child : CDomParser::GetChildNodes(offered.GetNode()))
            if (CDomParser::GetNodeName(child) == u"psf:ScoredProperty")
                AddScoredInt(option, capabilities.SplitName(NameOf(child)),
                             ReadNumber(CPSScoredProperty(capabilities, child)));
        return option;
    }

    // The option's name, or the value by which it is known.
    static std::string Describe(const CPSOption& option) {
        const std::u16string name = NameOf(option.GetNode());
        return ToUtf8(name.empty() ? GetScoredText(option).value_or(u"none") : name);
    }

    static std::string WriteWhole(SamplePrinter& printer, IDevMode& settings) {
        TicketText ticket;
        WritePrintTicketFeatures(&printer.configurator, &settings, *ticket.Parser());
        return ticket.Text();
    }

    struct Offer {
        PrintSchemaName feature;
        CPSOption option;
    };

    // One ticket chooses all of these, each of another feature.
    static void Check(SamplePrinter& printer, const std::string& defaults,
                      const std::vector<Offer>& offers) {
        const Document document = LoadDocument(defaults);
        CPSParser ticket;
        ticket.Attach(document.Get());
        for (const auto& [name, option] : offers) {
            CPSFeature choice = ticket.GetFeature(name);
            if (name == kTrays && !choice)  // the defaults can leave all trays open
                ticket.AppendToRoot(choice = CPSFeature::Create(ticket, name));
            ASSERT_TRUE(choice);
            choice.GetOption().Remove();
            choice.AppendChild(Choose(ticket, option));
        }
        const CDevModeHolder settings = printer.Defaults();
        ReadPrintTicketFeatures(&printer.configurator, ticket, settings.Get());
        TicketText again;
        WriteFeatures(&printer.configurator, settings.Get(), *again.Parser());
        for (const auto& [name, option] : offers)
            EXPECT_EQ(Describe(again.Parser()->GetOption(name)),
                      Describe(ticket.GetFeature(name).GetOption()))
                << ToUtf8(name.name);
    }

    static int CheckAll(SamplePrinter& printer) {
        const CDevModeHolder settings = printer.Defaults();
        const std::string defaults = WriteWhole(printer, *settings.Get());
        TicketText document;
        CPSParser& capabilities = *document.Parser();
        WritePrintCapabilities(&printer.configurator, settings.Get(), settings.Get(), capabilities);
        int count = 0;
        // The first options of all features together, then the second ones, and so on.
        std::vector<std::vector<Offer>> tickets;
        for (const XmlNode& node : CDomParser::GetChildNodes(capabilities.GetDocumentElement())) {
            const PrintSchemaName name = capabilities.SplitName(NameOf(node));
            if (IsAmong(kExceptions, name)) continue;
            std::size_t ticket = 0;
            for (CPSOption option = CPSFeature(capabilities, node).GetOption(); option;
                 option = option.GetNextOption()) {
                if (IsAmong(kExceptions, option.GetName())) continue;
                ++count;
                if (IsAmong(kOverruled, name)) {
                    Check(printer, defaults, {{name, option}});
                } else {
                    tickets.resize(std::max(tickets.size(), ticket + 1));
                    tickets[ticket++].push_back({name, option});
                }
            }
        }
        for (const std::vector<Offer>& offers : tickets) Check(printer, defaults, offers);
        return count;
    }
};

TEST_F(OfferedOptions, ReadBack) {
    for (LPCWSTR name : {u"c1", u"m1"}) {
        for (DWORD flags : {0u, kCapabilityPrivateSchema}) {
            SCOPED_TRACE(ToUtf8(name) + " with flags " + std::to_string(flags));
            SamplePrinter printer(host, name);
            printer.configurator.SetCapabilityFlags(flags);
            EXPECT_GT(CheckAll(printer), 40);
        }
    }
}

}  // namespace
