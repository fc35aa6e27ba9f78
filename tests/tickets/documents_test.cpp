// What goes out can be read by any client of the public print schema.
#include <regex>

#include "tests/tickets/schema_check.h"
#include "tests/tickets/ticket_fixture.h"

namespace {

using testing::HasSubstr;
using testing::IsEmpty;

TEST_F(TicketTest, DocumentsFollowTheSchema) {
    for (LPCWSTR name : {u"c1", u"m1"}) {
        for (DWORD flags : {0u, kCapabilityPrivateSchema}) {
            SCOPED_TRACE(ToUtf8(name) + " with flags " + std::to_string(flags));
            SamplePrinter printer(host, name);
            // The flags are set before the first document is made, so the ticket, the capabilities
            // and the second round below all come about under the same ones.
            printer.configurator.SetCapabilityFlags(flags);
            const Document ticket = printer.MakeTicket(core);
            EXPECT_THAT(SchemaFaults(ticket.Get(), "PrintTicket"), IsEmpty());
            const Document capabilities = printer.MakeCapabilities(core, nullptr);
            EXPECT_THAT(SchemaFaults(capabilities.Get(), "PrintCapabilities"), IsEmpty());
            EXPECT_EQ(core.PSCheckPrintTicket(printer.handle, ticket.Get()), S_OK);

            // Documents that are used again hold nothing twice, and nothing of before.
            const std::string first = TextOf(ticket);
            printer.MakeTicket(core, ticket);
            EXPECT_EQ(TextOf(ticket), first);
            const std::string offered = TextOf(capabilities);
            // The call takes the address of a pointer and could put another document there, so a
            // borrowed copy goes in and is compared afterwards. This time a ticket of the defaults
            // goes along instead of null, and the offer must still read the same.
            IXMLDOMDocument2* same = capabilities.Get();
            EXPECT_EQ(core.PSGetPrintCapabilities(printer.handle, ticket.Get(), &same), S_OK);
            EXPECT_EQ(same, capabilities.Get());
            EXPECT_EQ(TextOf(capabilities), offered);
        }
    }
}

// A client that validates refuses the whole document for one name that XML doesn't allow.
TEST_F(TicketTest, NamesOfTheSampleAreQNames) {
    SamplePrinter printer(host, u"c1");
    // The part after the colon may not begin with a digit: ns0000:4Up fails where ns0000:Up4
    // passes. regex_match wants the whole name to fit, not just a piece of it.
    const std::regex qualified(R"(\w+:[A-Za-z_][\w.-]*)");
    constexpr std::string_view kName = " name=\"";
    const std::string text =
        TextOf(printer.MakeCapabilities(core, nullptr)) + TextOf(printer.MakeTicket(core));
    // The blank in kName keeps out attributes whose name only ends in "name". Stepping over the
    // opening quote gives the start of the value and makes the next search begin further on, so
    // the loop comes to an end.
    for (auto at = text.find(kName); at != text.npos; at = text.find(kName, at)) {
        at += kName.size();
        const std::string name = text.substr(at, text.find('"', at) - at);
        EXPECT_TRUE(std::regex_match(name, qualified)) << name;
    }
}

TEST_F(TicketTest, DefaultsSpeakPublicKeywords) {
    SamplePrinter printer(host, u"c1");
    const std::string ticket = TextOf(printer.MakeTicket(core));
    for (const char* keyword :
         {"psk:PageMediaSize", "psk:ISOA4", "psk:PageOrientation", "psk:Portrait",
          "psk:JobCopiesAllDocuments", "psk:JobDuplexAllDocumentsContiguously",
          "psk:PageOutputColor", "psk:DocumentCollate", "psk:PageInputBin", "psk:AutoSelect"})
        EXPECT_THAT(ticket, HasSubstr(keyword));
    EXPECT_TRUE(ticket.starts_with(R"(<?xml version="1.0" encoding="UTF-8"?>)"));
}

}  // namespace
