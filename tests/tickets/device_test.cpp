// Trays and fonts of the printer in tickets, and in words.
#include "features/device/font_table_core.h"
#include "tests/tickets/core_fixture.h"

namespace {

using testing::HasSubstr;
using testing::Not;
using Words = std::vector<WORD>;

std::string Option(std::string_view name, std::string_view content = {}) {
    return "<psf:Option name='" + std::string(name) + "'>" + std::string(content) + "</psf:Option>";
}

std::string Feature(std::string_view name, const std::string& content) {
    return "<psf:Feature name='ns0000:" + std::string(name) + "'>" + content + "</psf:Feature>";
}

TEST_F(TicketTest, TraysStandInOneFeature) {
    SamplePrinter color(host, u"c1");
    SamplePrinter simple(host, u"m1");
    const std::string second = Feature("DocumentOptionalTray2", Option("ns0000:Installed"));
    const struct {
        bool isSimple;
        std::string options;
        Words read;  // empty: the ticket is ignored
    } kCases[] = {
        {false, Option("ns0000:Cassette") + second, {1, 1, 0, 0, 0, 0}},
        {false, Option("ns0000:Installed") + second, {1, 1, 0, 0, 0, 0}},
        {false, Option("ns0000:Shelf") + second, {0, 1, 0, 0, 0, 0}},
        {true,
         Option("ns0000:Installed") +
             Feature("DocumentOptionalTray4", Option("ns0000:LargeCapacity")),
         {1, 0, 0, 0, 0, 0}},
        {false, Option("psk:Cassette") + second, {}},
        {false, second, {}},
    };
    for (const auto& [isSimple, options, expected] : kCases) {
        SamplePrinter& printer = isSimple ? simple : color;
        const auto core = CreateFeatureCore(&printer.configurator, kFeatureOptionalTray);
        const CDevModeHolder settings = printer.Defaults();
        const Words before = ReadWords(*settings.Get(), kFeatureOptionalTray);
        TicketText ticket(Feature("DocumentOptionalTray", options));
        const bool isRead = core->ConvertPrintTicketToDevMode(ticket.Parser(), settings.Get());
        EXPECT_EQ(isRead, !expected.empty());
        EXPECT_EQ(ReadWords(*settings.Get(), kFeatureOptionalTray), isRead ? expected : before);
        if (!isRead) continue;
        const CDevModeHolder again = printer.Defaults();
        TicketText written;
        ASSERT_TRUE(core->ConvertDevModeToPrintTicket(settings.Get(), written.Parser()));
        EXPECT_TRUE(core->ConvertPrintTicketToDevMode(written.Parser(), again.Get()));
        EXPECT_EQ(ReadWords(*again.Get(), kFeatureOptionalTray), expected) << written.Text();
    }
}

// A tray that was taken out is a change like any other.
TEST_F(TicketTest, ChangedTraysInWords) {
    SamplePrinter color(host, u"c1");
    const struct {
        Words before;
        Words now;
        const char* words;
    } kCases[] = {
        {{1, 1, 0}, {1, 1, 0}, ""},
        {{0, 0, 0}, {1, 1, 0}, "Installed, Tray 3: Installed"},
        {{1, 1, 0}, {1, 0, 1}, "Tray 3: Not installed, Tray 4: Installed"},
        {{1, 1, 0}, {1, 9, 0}, "Tray 3: Not available on this printer"},
    };
    const auto core = CreateFeatureCore(&color.configurator, kFeatureOptionalTray);
    for (const auto& [before, now, words] : kCases) {
        const CDevModeHolder old = color.Defaults();
        const CDevModeHolder changed = color.Defaults();
        PutWords(*old.Get(), {kFeatureOptionalTray, before});
        PutWords(*changed.Get(), {kFeatureOptionalTray, now});
        EXPECT_EQ(ToUtf8(core->Compare(old.Get(), changed.Get())), words);
    }
}

// Tickets name every font of the computer. Only those with a substitute need room in the settings,
// and a font of another computer keeps its own.
TEST_F(TicketTest, FontsKeepTheirSubstitutes) {
    machine->fonts = {{u"Arial", u"Times New Roman", u"Verdana"}};
    SamplePrinter color(host, u"c1");
    const auto core = CreateFeatureCore(&color.configurator, kFeatureSubstitutionTable);
    const CDevModeHolder settings = color.Defaults();
    TicketText ticket;
    WriteSubstitutionTable(settings.Get(), {});
    EXPECT_FALSE(core->ConvertDevModeToPrintTicket(settings.Get(), ticket.Parser()));
    EXPECT_THAT(ticket.Text(), Not(HasSubstr("JobSubstitutionTable")));

    WriteSubstitutionTable(
        settings.Get(),
        {{u"Times New Roman", u"Times"}, {u"Arial", u"Gone"}, {u"Gone away", u"Courier"}});
    ASSERT_TRUE(core->ConvertDevModeToPrintTicket(settings.Get(), ticket.Parser()));
    for (const char* face : {"ns0000:Arial", "ns0000:Times_a32_New_a32_Roman", "ns0000:Verdana"})
        EXPECT_THAT(ticket.Text(), HasSubstr(face));
    const CDevModeHolder read = color.Defaults();
    WriteSubstitutionTable(read.Get(), {{u"Verdana", u"Courier"}, {u"Away", u"Courier"}});
    ASSERT_TRUE(core->ConvertPrintTicketToDevMode(ticket.Parser(), read.Get()));
    const SubstitutionTable both = {{u"Away", u"Courier"}, {u"Times New Roman", u"Times"}};
    EXPECT_EQ(ReadSubstitutionTable(read.Get()), both);

    TicketText broken(Feature("JobSubstitutionTable", Option("ns0000:Arial")));
    EXPECT_FALSE(core->ConvertPrintTicketToDevMode(broken.Parser(), read.Get()));
    EXPECT_EQ(ReadSubstitutionTable(read.Get()), both);

    // A short list replaces the rows of this computer's fonts, an empty one all.
    const std::string none =
        "<psf:ScoredProperty "
        "name='ns0000:DeviceFont'><psf:Value>None</psf:Value></psf:ScoredProperty>";
    TicketText shorter(Feature("JobSubstitutionTable", Option("ns0000:Arial", none)));
    EXPECT_TRUE(core->ConvertPrintTicketToDevMode(shorter.Parser(), read.Get()));
    EXPECT_EQ(ReadSubstitutionTable(read.Get()), SubstitutionTable{both[0]});
    TicketText empty(Feature("JobSubstitutionTable", ""));
    EXPECT_TRUE(core->ConvertPrintTicketToDevMode(empty.Parser(), read.Get()));
    EXPECT_EQ(ReadSubstitutionTable(read.Get()), SubstitutionTable{});
}

// Blocks come from outside, too.
TEST_F(TicketTest, FontTablesMayStopAnywhere) {
    SamplePrinter color(host, u"c1");
    const CDevModeHolder settings = color.Defaults();
    const std::u16string text(u"Arial\0Courier\0Verdana\0Ti", 24);
    const SubstitutionTable both = {{u"Arial", u"Courier"}, {u"Verdana", u"Ti"}};
    const SubstitutionTable first = {{u"Arial", u"Courier"}};
    for (const std::size_t length : {24, 22, 17, 14, 6, 0}) {
        settings->SetFeatureData(kFeatureSubstitutionTable, text.data(),
                                 static_cast<DWORD>(length * sizeof(WCHAR)));
        const SubstitutionTable& expected = length == 24  ? both
                                            : length > 12 ? first
                                                          : SubstitutionTable{};
        EXPECT_EQ(ReadSubstitutionTable(settings.Get()), expected) << length;
    }
}

}  // namespace
