// Tickets from any client, sound, odd or hostile: what they say in our words is read, the rest does
// no harm.
#include <climits>

#include "tests/tickets/core_fixture.h"
#include "tests/tickets/schema_check.h"

namespace {

// Builds tickets as text, reads them into settings and compares these with what a new ticket
// gives, so that a ticket without usable content must leave no trace. The helpers nest: Scored
// makes the content of a Choice, and Choices make the content of a Ticket. The table kCases pairs
// each text with the words it should change. The same documents are then written over with the
// default settings and checked against the schema, and two further tests look at the text that
// writing leaves in tickets of other programs.
constexpr std::string_view kFrame =
    "='http://schemas.microsoft.com/windows/2003/08/printing/printschemaframework'";
// The equals sign and the quotes belong to the value, so a case can bind a prefix of its own: "
// xmlns:k" followed by this text declares k.
constexpr std::string_view kWords =
    "='http://schemas.microsoft.com/windows/2003/08/printing/printschemakeywords'";
constexpr std::string_view kOwn =
    "='http://schemas.velmora.example/windows/2003/08/printing/VELMORAPRINTER'";

// The parts are views and are copied before Join returns, so temporaries such as
// std::to_string(id) may be passed, as they last until the whole expression ends.
std::string Join(std::initializer_list<std::string_view> parts) {
    std::string text;
    for (std::string_view part : parts) text += part;
    return text;
}

// With our usual prefixes.
std::string Ticket(std::string_view content) {
    // The content goes in as raw markup. A case has to escape what should stay text, and is free
    // to leave out or misplace elements.
    return Join({"<psf:PrintTicket version='1' xmlns:psf", kFrame, " xmlns:psk", kWords,
                 " xmlns:ns0000", kOwn, ">", content, "</psf:PrintTicket>"});
}

// Credentials that a user ID or a PIN of this length would give.
std::string Accounting(std::string_view option, std::string_view parameter, std::size_t length) {
    // The parameter's name is put together from two pieces: "PinCode" gives JobAccountingPinCode.
    // Option and parameter are separate arguments so that a case can combine a PIN option with a
    // login and thereby leave the PIN out.
    return Ticket(
        Join({"<psf:Feature name='ns0000:JobAccounting'><psf:Option name='ns0000:", option,
              "'/></psf:Feature><psf:ParameterInit name='ns0000:JobAccounting", parameter,
              "'><psf:Value>", std::string(length, '7'), "</psf:Value></psf:ParameterInit>"}));
}

// The number and the option's name speak for different things on purpose. 272 + 3 is expected as
// paper type 3 and 1 as paper source 1, while INT_MIN, from which nothing can be subtracted
// without overflow, leaves the name Thick to decide, which is type 3 again. Further features go in
// beside these two through the last argument.
std::string InputBin(int id, std::string_view more = {}) {
    return Ticket(
        Join({"<psf:Feature name='ns0000:PageDefaultSource'><psf:Option name='psk:AutoSelect'/>"
              "</psf:Feature><psf:Feature name='psk:PageInputBin'><psf:Option name='ns0000:Thick'>"
              "<psf:ScoredProperty name='ns0000:PageInputBinID'><psf:Value>",
              std::to_string(id), "</psf:Value></psf:ScoredProperty></psf:Option></psf:Feature>",
              more}));
}

// Names are given with their prefix, since the cases mix public and private ones.
std::string Choice(std::string_view feature, std::string_view option,
                   std::string_view content = {}) {
    return Join({"<psf:Feature name='", feature, "'><psf:Option name='", option, "'>", content,
                 "</psf:Option></psf:Feature>"});
}

std::string Scored(std::string_view name, std::string_view value) {
    return Join({"<psf:ScoredProperty name='", name, "'><psf:Value>", value,
                 "</psf:Value></psf:ScoredProperty>"});
}

// The name Thick alone means type 3, so the result tells which of the two was used: the ID "2"
// gives 2, whereas 77, "abc" and 65537 fall back to 3. Cut to 16 bits, 65537 would be 1 and pass
// for another type.
std::string ThickPaper(std::string_view id) {
    return Ticket(Choice("psk:PageMediaType", "ns0000:Thick", Scored("ns0000:MediaID", id)));
}

// Here the name gives nothing to fall back on, so a time that can't be used has to leave the
// settings alone. 65544 is 65536 + 8: cut to 16 bits it would look like the valid time 8.
std::string DryTime(std::string_view time) {
    return Ticket(
        Choice("ns0000:DocumentDryTime", "ns0000:Any", Scored("ns0000:DocumentDryTimeID", time)));
}

// Each feature stands inside the one before, so the depth of the document grows with the argument.
// This puts a load on code that descends by recursion.
std::string Nested(int depth) {
    std::string text;
    for (int i = 0; i < depth; ++i) text += "<psf:Feature name='psk:PageMediaType'>";
    for (int i = 0; i < depth; ++i) text += "</psf:Feature>";
    return Ticket(text);
}

// A row without changes makes the stronger claim: the settings have to equal those of a new ticket
// in each byte. Where words are given, they are compared with the beginning of the feature's data,
// so a row can leave the rest open, as the long user ID does after two of its characters.
struct Case {
    const char* name;
    std::string ticket;
    std::vector<SettingWords> changed = {};  // all else stays as the defaults are
};

// The rows run from sound tickets with unusual prefixes over values that are missing, too large or
// no numbers to texts that aren't tickets. Neighbouring rows often differ in one point and mark a
// boundary: staples without an edge are taken with position 0, but an unknown edge drops the
// staples as well; a user ID of 5000 characters is still read, while a password of 33 or a PIN of
// 130 leaves its field empty. Rows with entities or deep nesting expect unchanged settings,
// whether the parser refuses the text or not.
const Case kCases[] = {
    {"other prefixes",
     Join({"<p:PrintTicket xmlns:p", kFrame, " xmlns:k", kWords, " xmlns:own", kOwn,
           "><p:Feature name='k:PageMediaSize'><p:Option name='k:NorthAmericaLetter'/></p:Feature>"
           "<p:Feature name='own:DocumentDarkenText'><p:Option name='own:On'/></p:Feature>"
           "</p:PrintTicket>"}),
     {{kFeaturePaperSize, {1}}, {kFeatureDarkenText, {1}}}},
    {"default namespace",
     Join({"<PrintTicket xmlns", kFrame, " xmlns:psk", kWords,
           "><Feature name='psk:PageMediaSize'><Option name='psk:NorthAmericaLetter'/></Feature>"
           "</PrintTicket>"}),
     {{kFeaturePaperSize, {1}}}},
    {"our prefix for another driver's words",
     Join({"<psf:PrintTicket xmlns:psf", kFrame, " xmlns:ns0000='http://other.example/words'",
           "><psf:Feature name='ns0000:DocumentDarkenText'><psf:Option name='ns0000:On'/>"
           "</psf:Feature></psf:PrintTicket>"})},
    {"a declaration of two prefixes", Join({"<psf:PrintTicket xmlns:psf", kFrame,
                                            " xmlns:xs:x='http://www.w3.org/2001/XMLSchema'/>"})},
    {"properties of another driver",
     Join({"<psf:PrintTicket xmlns:psf", kFrame, " xmlns:psk", kWords, " xmlns:ns0000", kOwn,
           " xmlns:o='http://other.example/words'><psf:Feature name='psk:PageMediaType'>"
           "<psf:Option name='ns0000:Thick'><psf:ScoredProperty name='psk:Weight'>"
           "<psf:Value>80</psf:Value></psf:ScoredProperty><psf:ScoredProperty name='o:MediaID'>"
           "<psf:Value>5</psf:Value></psf:ScoredProperty></psf:Option></psf:Feature>"
           "</psf:PrintTicket>"}),
     {{kFeaturePaperType, {3}}}},
    {"a value behind a comment and a parameter",
     Ticket("<psf:Feature name='psk:PageMediaType'><psf:Option name='ns0000:Thick'>"
            "<psf:ScoredProperty name='ns0000:MediaID'><!-- labels -->"
            "<psf:ParameterRef name='ns0000:Type'/></psf:ScoredProperty></psf:Option></psf:Feature>"
            "<psf:ParameterInit name='ns0000:Type'/><psf:ParameterInit name='ns0000:Type'>"
            "<psf:Value>2</psf:Value></psf:ParameterInit>"),
     {{kFeaturePaperType, {2}}}},
    {"a value of another printer", ThickPaper("77"), {{kFeaturePaperType, {3}}}},
    {"a value beyond a word", ThickPaper("65537"), {{kFeaturePaperType, {3}}}},
    {"a text for a value", ThickPaper("abc"), {{kFeaturePaperType, {3}}}},
    {"a value on a line of its own", ThickPaper("\n  2\n"), {{kFeaturePaperType, {2}}}},
    {"a time on a line of its own", DryTime("\n8\n"), {{kFeatureDryTime, {8}}}},
    {"a text for a time", DryTime("long")},
    {"a time beyond a word", DryTime("65544")},
    {"staples and holes without an edge",
     Ticket(Choice("psk:DocumentStaple", "ns0000:TwoStaples") +
            Choice("ns0000:DocumentHolePunch", "ns0000:TwoHoles")),
     {{kFeatureStapler, {2, 0}}, {kFeatureHolePunching, {1, 0}}}},
    {"staples at an unknown edge",
     Ticket(Choice("psk:DocumentStaple", "ns0000:TwoStaples") +
            Choice("ns0000:DocumentStaplePosition", "ns0000:Middle"))},
    {"a parameter that nobody sets",
     Ticket("<psf:Feature name='psk:PageMediaType'><psf:Option name='ns0000:Thick'>"
            "<psf:ScoredProperty name='ns0000:MediaID'><psf:ParameterRef name='\" or \"&apos;'/>"
            "</psf:ScoredProperty></psf:Option></psf:Feature>")},
    {"options that the printer lacks",
     Ticket("<psf:Feature name='psk:PageMediaSize'><psf:Option name='psk:JapanYou4Envelope'/>"
            "</psf:Feature><psf:Feature name='psk:PageMediaType'><psf:Option name='psk:Film'/>"
            "</psf:Feature>")},
    {"features without options", Ticket("<psf:Feature name='psk:PageMediaSize'/>"
                                        "<psf:Feature name='psk:PageMediaType'><x/></psf:Feature>"
                                        "<psf:Feature/>text")},
    {"names of other case and namespace",
     Ticket("<psf:Feature name='psk:pagemediasize'><psf:Option name='psk:NorthAmericaLetter'/>"
            "</psf:Feature><psf:Feature name='ns0000:PageMediaSize'>"
            "<psf:Option name='psk:NorthAmericaLetter'/></psf:Feature>")},
    {"the longest user ID",
     Accounting("Account", "AccountingLogin", 129),
     {{kFeatureJobAccounting, std::vector<WORD>{0, u'7', u'7'}}}},
    {"a user ID of a book",
     Accounting("Account", "AccountingLogin", 5000),
     {{kFeatureJobAccounting, {0, u'7', u'7'}}}},
    {"a longer password",
     Accounting("Account", "AccountingPassword", 33),
     {{kFeatureJobAccounting, {0, 0}}}},
    {"a longer PIN", Accounting("PinCode", "PinCode", 130), {{kFeatureJobAccounting, {1, 0}}}},
    {"a PIN that is missing", Accounting("PinCode", "AccountingLogin", 4)},
    {"a paper type among the input bins", InputBin(272 + 3), {{kFeaturePaperType, {3}}}},
    {"and another one beside it",
     InputBin(272 + 3,
              "<psf:Feature name='psk:PageMediaType'><psf:Option name='ns0000:Recycled'/>"
              "</psf:Feature>"),
     {{kFeaturePaperType, {3}}}},
    {"a paper type by its name alone",
     Ticket(Choice("ns0000:PageDefaultSource", "psk:AutoSelect") +
            Choice("psk:PageInputBin", "ns0000:Thick")),
     {{kFeaturePaperType, {3}}}},
    {"the lowest number of a bin", InputBin(INT_MIN), {{kFeaturePaperType, {3}}}},
    {"an input bin", InputBin(1), {{kFeaturePaperSource, {1}}}},
    {"no root", ""},
    {"not a ticket", "<html><body/></html>"},
    {"not XML", "%PDF-1.7 <<>>"},
    {"an entity that names a file",
     Join({"<!DOCTYPE t [<!ENTITY f SYSTEM 'file:///etc/passwd'>]><psf:PrintTicket xmlns:psf",
           kFrame, ">&f;</psf:PrintTicket>"})},
    {"entities that grow",
     "<!DOCTYPE t [<!ENTITY a 'aaaaaaaaaa'><!ENTITY b '&a;&a;&a;&a;'><!ENTITY c '&b;&b;&b;&b;'>]>"
     "<t>&c;</t>"},
    {"deep nesting", Nested(200)},
    {"endless nesting", Nested(100'000)},
};

class OddTickets : public TicketTest {
protected:
    CDevModeHolder Read(const Document& ticket) { return printer.ReadTicket(host, core, ticket); }

    SamplePrinter printer{host, u"c1"};
    // Members are initialised in the order of their declaration: these bytes need the printer, and
    // the length and the pointer below need the bytes.
    const Bytes defaults = BytesOf(*printer.Defaults().Get());
    const DWORD length = static_cast<DWORD>(defaults.size());
    // Points into the vector above, which is const and so can't move its data while the fixture
    // lives.
    const DEVMODEW* const input = reinterpret_cast<const DEVMODEW*>(defaults.data());
};

TEST_F(OddTickets, SoundOrIgnored) {
    // The baseline takes the same path as the cases, so whatever reading itself does to the
    // settings is on both sides of the comparison.
    const Bytes unchanged = BytesOf(*Read(NewTicket()).Get());
    for (const Case& row : kCases) {
        SCOPED_TRACE(row.name);
        // Nothing is asserted about loading, since rows such as "%PDF-1.7 <<>>" can't be parsed.
        // Reading has to cope with what is left.
        const Document ticket = LoadDocument(row.ticket);
        const CDevModeHolder settings = Read(ticket);
        for (const SettingWords& setting : row.changed) {
            std::vector<WORD> words = ReadWords(*settings.Get(), setting.id);
            // Cuts longer data down to the words the row names. Shorter data is filled up with
            // zeros, so an expected 0 also matches a word that is absent.
            words.resize(setting.words.size());
            EXPECT_EQ(words, setting.words);
        }
        // Works in both directions: a row without changes must match the baseline exactly, and one
        // with changes must differ from it.
        EXPECT_EQ(BytesOf(*settings.Get()) == unchanged, row.changed.empty());

        // Written over, it is a ticket like any other.
        if (FAILED(core.PSConvertDevModeToPrintTicket(printer.handle, length, input, ticket.Get())))
            continue;
        // The document now holds the default settings, not those just read from it, on top of
        // whatever the row had left there.
        CPSParser written;
        written.Attach(ticket.Get());
        // One private feature stands for the rest. It is looked up by namespace, so it is also
        // found where the row gave the prefix ns0000 to another driver.
        EXPECT_TRUE(written.GetFeature(Private(u"DocumentDarkenText")));
        // Only documents that came as a PrintTicket are held to the schema; the root of the html
        // row, for one, has another name.
        if (row.ticket.find("PrintTicket") == row.ticket.npos) continue;
        EXPECT_THAT(SchemaFaults(ticket.Get(), "PrintTicket"), testing::IsEmpty());
    }
}

// Whoever looks for our settings goes by the namespace, not by the prefix.
TEST_F(OddTickets, ForeignPrefixStaysForeign) {
    // Both prefixes that the driver would try before ns0002 are taken, so a check of ns0000 alone
    // wouldn't be enough to pass.
    const Document ticket = LoadDocument(
        Join({"<psf:PrintTicket xmlns:psf", kFrame, " xmlns:ns0000='http://other.example/words' ",
              "xmlns:ns0001='http://other.example/more'/>"}));
    printer.MakeTicket(core, ticket);
    const std::string text = TextOf(ticket);
    EXPECT_THAT(text, testing::HasSubstr("xmlns:ns0000=\"http://other.example/words\""));
    EXPECT_THAT(text, testing::HasSubstr("name=\"ns0002:DocumentDarkenText\""));
    // The declaration of ns0000 may stay, but no name may use it, as it would then belong to the
    // other program.
    EXPECT_THAT(text, testing::Not(testing::HasSubstr("name=\"ns0000:")));
}

// Another program's parameters go, a snapshot of an older driver stays first.
TEST_F(OddTickets, SnapshotIsKept) {
    // The snapshot starts out inside a feature and behind another parameter, so it isn't in first
    // place from the beginning.
    const Document ticket = LoadDocument(
        Ticket("<psf:ParameterInit name='psk:Other'/><psf:Feature name='psk:X'>"
               "<psf:ParameterInit name='ns0000:PageDevmodeSnapshot'><psf:Value>AAAA</psf:Value>"
               "</psf:ParameterInit></psf:Feature>"));
    printer.MakeTicket(core, ticket);
    const std::string text = TextOf(ticket);
    // The text spans the end of the root's tag and the start of its first child, so nothing can
    // stand between them. It also relies on version being the last attribute of the root.
    EXPECT_THAT(text, testing::HasSubstr("version=\"1\"><psf:ParameterInit "
                                         "name=\"ns0000:PageDevmodeSnapshot\">"));
    EXPECT_THAT(text, testing::Not(testing::HasSubstr("psk:Other")));
}

}  // namespace
