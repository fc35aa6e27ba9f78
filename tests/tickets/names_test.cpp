// Names in documents: made from any text, found whatever is in them.
#include "printer/model_records.h"
#include "printticket/option_converters.h"
#include "tests/tickets/core_fixture.h"

namespace {

// Checks how text turns into print schema names and how features and options are found by them.
// The early tests call the escaping functions directly: a character that can't stand in a name
// becomes _a, its decimal UTF-16 code and an underscore. The later ones send such names through
// written and parsed tickets, and finally into printer settings.
TEST(PrintSchemaNames, EscapesAndBack) {
    constexpr struct {
        std::u16string_view text;
        bool digitPrefix;
        // A space has code 32 and the trademark sign 8482, hence _a32_ and _a8482_. With
        // digitPrefix a leading digit gets an underscore, which unescaping takes off again, while
        // a lone "_" has to survive both ways.
        std::u16string_view name;
    } kCases[] = {
        {u"A-B,C", false, u"A_a95_B_a39_C"},
        {u"Tray 1 (\u2122)", false, u"Tray_a32_1_a32__a40__u8482__a41_"},
        {u"3Hole", true, u"_3Hole"},
        {u"3Hole", false, u"3Hole"},
        {u"_", true, u"_"},
        {u"R&D/~@\\", true, u"R_a38_D_a47__a126__a64__a92_"},
    };
    for (const auto& row : kCases) {
        const std::u16string name = EscapePrintSchemaName(row.text, row.digitPrefix);
        EXPECT_EQ(name, row.name);
        EXPECT_EQ(UnescapePrintSchemaName(name), row.text);
    }
}

TEST(PrintSchemaNames, AnyTextBecomesAName) {
    EXPECT_EQ(EscapeToNCName(u"2-sided", true), u"_2_a45_sided");
    // Without the prefix a leading digit is escaped itself, 2 having code 50.
    EXPECT_EQ(EscapeToNCName(u"2x", false), u"_a50_x");
    // A leading underscore is escaped as code 95, a later one stays.
    EXPECT_EQ(EscapeToNCName(u"_abc _x", false), u"_a95_abc_a32__x");
    // Letters beyond ASCII stay. The printer sign lies outside 16 bits, so each half of its
    // surrogate pair is escaped: 0xD83D is 55357 and 0xDDA8 is 56744.
    EXPECT_EQ(EscapeToNCName(u"Gr\u00F6\u00DFe \U0001F5A8", false),
              u"Gr\u00F6\u00DFe_a32__a55357__a56744_");
}

TEST(PrintSchemaNames, ItemsOfTheModel) {
    const auto nameOf = [](std::u16string_view given) {
        ConfigItem item(u"Tray 1", u"1");
        if (!given.empty()) item.SetAttribute(u"PSNAME", given);
        return GetPrintSchemaName(&item, true);
    };
    EXPECT_EQ(nameOf(u""), Private(u"Tray_a32_1"));
    EXPECT_EQ(nameOf(u"psk:Cassette"), Public(u"Cassette"));
    // An unknown prefix is dropped and the name becomes private.
    EXPECT_EQ(nameOf(u"other:3Hole"), Private(u"_3Hole"));
    EXPECT_EQ(nameOf(u"Cassette"), Private(u"Cassette"));
    EXPECT_TRUE(nameOf(u"Cassette").isGiven);
    EXPECT_FALSE(nameOf(u"").isGiven);
}

// Names can come from documents and descriptions, so a path is never made of them as they are.
TEST(PrintSchemaNames, FoundWhateverIsInThem) {
    const std::u16string names[] = {std::u16string(300, u'x'), u"it's", u"\"it's\"", u"%s%n"};
    for (const std::u16string& name : names) {
        TicketText ticket;
        ticket.Parser()->AppendToRoot(
            CPSFeature::CreateChoice(*ticket.Parser(), Public(name), Private(name)));
        CPSParser read;
        read.Attach(LoadDocument(ticket.Text()).Get());
        EXPECT_TRUE(read.GetFeature(Public(name)).GetOption(Private(name)));
        // The feature was written as a public one, so the same local name in the private namespace
        // must not match.
        EXPECT_FALSE(read.GetFeature(Private(name)));
    }
    TicketText ticket("<psf:Feature name='psk:A'><psf:Option name='psk:B'/></psf:Feature>");
    // Pasted into a quoted path, these two texts would end the quotes and match other nodes. The
    // ticket holds a feature and an option so that such a match would show.
    EXPECT_FALSE(ticket.Parser()->GetFeature(Public(u"' or '1'='1")));
    EXPECT_FALSE(ticket.Parser()->GetFeature().GetOption(Public(u"'] | //*['")));
}

TEST(PrintSchemaNames, ValuesAsTexts) {
    VARIANT value = {VT_BOOL, {}};
    value.boolVal = VARIANT_TRUE;
    EXPECT_EQ(VariantToString(value), u"true");
    value.vt = VT_R8;
    value.dblVal = 2.5;
    EXPECT_EQ(VariantToString(value), u"2.500000");
    value.vt = VT_UI4;
    value.ulVal = 0xFFFFFFFF;
    EXPECT_EQ(VariantToString(value), u"4294967295");
    // The union still holds the number from before, so the type alone has to decide.
    value.vt = VT_EMPTY;
    EXPECT_EQ(VariantToString(value), u"");
}

// Of several options with one name the first counts, unless a later one fits the settings.
TEST_F(TicketTest, SharedOptionNames) {
    for (LPCWSTR tray : {u"Upper Tray", u"2ndTray"})
        control.SetAttribute(u"OutputBin", tray, u"PSNAME", u"Tray");
    SamplePrinter printer(host, u"c1");
    TicketText ticket(
        "<psf:Feature name='psk:DocumentOutputBin'><psf:Option name='ns0000:Tray'/></psf:Feature>");
    const auto core = CreateFeatureCore(&printer.configurator, kFeatureOutputBin);
    for (WORD installed : {0, 1}) {
        // Fresh settings for each round, so the bin found in the one before can't be mistaken for
        // a result.
        const CDevModeHolder settings = printer.Defaults();
        PutWords(*settings.Get(), {kFeatureOptionalInnerOutputBin, {installed}});
        EXPECT_TRUE(core->ConvertPrintTicketToDevMode(ticket.Parser(), settings.Get()));
        EXPECT_EQ(ReadWords(*settings.Get(), kFeatureOutputBin)[0], installed ? 2 : 1);
    }
}

}  // namespace
