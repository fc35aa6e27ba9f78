// Eco printing in tickets, in capabilities and in words.
#include "blocks/block_access.h"
#include "blocks/eco_blocks.h"
#include "blocks/field_text.h"
#include "tests/tickets/core_fixture.h"

namespace {

using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

// Checks the eco features without any page: their core turns settings into a print ticket and
// back, and puts the difference between two settings into words. Eco builds a data block, Settings
// wraps one into the printer's defaults, and the core under test reads or fills the result. Every
// call of Settings starts from the defaults again, so tests share no changes through it.
class EcoTickets : public TicketTest {
protected:
    EcoPrintingData Eco() {
        return ReadBlock<EcoPrintingData>(printer.Defaults().Get(), kFeatureEcoPrinting);
    }
    // Not the same as Eco() with another type: password and device status are overwritten too,
    // with an empty text and 0 unless given.
    EcoPrintingData Eco(WORD type, LPCWSTR password = u"", WORD status = 0) {
        EcoPrintingData eco = Eco();
        eco.EcoType = type;
        eco.DeviceStatus = status;
        SetFieldText(eco.Password, password);
        return eco;
    }
    CDevModeHolder Settings(const EcoPrintingData& eco) {
        CDevModeHolder settings = printer.Defaults();
        WriteBlock(settings.Get(), kFeatureEcoPrinting, eco);
        return settings;
    }

    // Has to stand before eco, which is created from its configurator and must be destroyed before
    // it.
    SamplePrinter printer{host, u"c1"};
    std::unique_ptr<IFeatureCore> eco =
        CreateFeatureCore(&printer.configurator, kFeatureEcoPrinting);
};

TEST_F(EcoTickets, TicketsSayTypeAndPassword) {
    const std::string saves =
        "<psf:Feature name='ns0000:JobEcoType'><psf:Option name='ns0000:EcoPrinting'>";
    const std::string end = "</psf:Option></psf:Feature>";
    // In order: a ticket without the feature changes nothing and returns false; an option without
    // a password clears the stored one; eleven digits are cut to eight, whatever the property is
    // called; an unknown option counts as read, switches eco printing off and clears the password.
    const struct {
        std::string ticket;
        bool isRead;
        WORD type;
        const char* password;
    } kCases[] = {
        {"", false, kEcoPrinterDefault, "1234"},
        {saves + end, true, kEcoPrinting, ""},
        {saves +
             "<psf:ScoredProperty name='ns0000:Any'><psf:Value>12345678901</psf:Value>"
             "</psf:ScoredProperty>" +
             end,
         true, kEcoPrinting, "12345678"},
        {"<psf:Feature name='ns0000:JobEcoType'><psf:Option name='ns0000:Golden'/></psf:Feature>",
         true, kEcoNone, ""},
    };
    for (const auto& [content, isRead, type, password] : kCases) {
        // Type, password and status all start with values of their own, so both leaving them and
        // clearing them can be seen.
        const CDevModeHolder settings = Settings(Eco(kEcoPrinterDefault, u"1234", 3));
        TicketText ticket(content);
        EXPECT_EQ(eco->ConvertPrintTicketToDevMode(ticket.Parser(), settings.Get()), isRead);
        const auto read = ReadBlock<EcoPrintingData>(settings.Get(), kFeatureEcoPrinting);
        EXPECT_EQ(read.EcoType, type) << content;
        EXPECT_EQ(ToUtf8(FieldText(read.Password)), password) << content;
        // The status isn't taken from tickets and stays in all cases.
        EXPECT_EQ(read.DeviceStatus, 3);
    }

    TicketText ticket;
    EXPECT_TRUE(eco->ConvertDevModeToPrintTicket(
        Settings(Eco(kEcoPrinterDefault, u"1234", 3)).Get(), ticket.Parser()));
    EXPECT_THAT(ticket.Text(), AllOf(HasSubstr("ns0000:PrintDefault"), HasSubstr("1234"),
                                     HasSubstr("ns0000:AdminPrintDefault")));
    // Type 7 can't be written. The ticket is the one filled above, so the failed call must also
    // leave no feature from before in it.
    EXPECT_FALSE(eco->ConvertDevModeToPrintTicket(Settings(Eco(7)).Get(), ticket.Parser()));
    EXPECT_THAT(ticket.Text(), Not(HasSubstr("JobEcoType")));
}

// What is saved is told by the settings themselves.
TEST_F(EcoTickets, ChangesInWords) {
    // The duplex unit is written into the newer settings only; the older ones keep the printer's
    // default.
    const auto compare = [&](const EcoPrintingData& before, const EcoPrintingData& now,
                             bool hasDuplexUnit = true) {
        const CDevModeHolder settings = Settings(now);
        WriteBlock(settings.Get(), kFeatureDuplexUnit, WORD{hasDuplexUnit});
        return ToUtf8(eco->Compare(Settings(before).Get(), settings.Get()));
    };
    const std::string untold = ToUtf8(kChangedWithoutText);
    EXPECT_EQ(compare(Eco(kEcoNone), Eco(kEcoPrinting)), "On");
    // Only the passwords differ here, and the words still name just the type.
    EXPECT_EQ(compare(Eco(kEcoPrinterDefault, u"1234"), Eco(kEcoPrinterDefault, u"4321")),
              "As set at the printer");

    EcoPrintingData changed = Eco();
    EXPECT_EQ(compare(Eco(), changed), "");
    // The poster fields differ but don't count with the default layout, so there is nothing to
    // tell.
    changed.Layout.PosterIndex = 2;
    changed.Layout.PosterOverlap = 100;
    EXPECT_EQ(compare(Eco(), changed), "");
    changed.Duplex.Mode = kDuplexLongEdge;
    EXPECT_EQ(compare(Eco(), changed), untold);
    // The same change of duplex isn't told when there is no duplex unit to carry it out.
    EXPECT_EQ(compare(Eco(), changed, false), "");
    // Starts again without the duplex change, so that the page order alone has to be noticed.
    changed = Eco();
    changed.Layout.PageOrder = 2;
    EXPECT_EQ(compare(Eco(), changed), untold);

    const CDevModeHolder folded = Settings(Eco());
    // The eco data are equal on both sides; the change lies in the separate block for booklet
    // finishing and is still noticed.
    WriteBlock(folded.Get(), kFeatureBookletFinishing, WORD{kBookletFold});
    EXPECT_EQ(ToUtf8(eco->Compare(Settings(Eco()).Get(), folded.Get())), untold);
}

TEST_F(EcoTickets, PreviewsAreKindsOfOn) {
    const auto preview = CreateFeatureCore(&printer.configurator, kFeatureEcoPrintingPreview);
    const auto settings = [&](DWORD kind) {
        CDevModeHolder settings = printer.Defaults();
        WriteBlock(settings.Get(), kFeatureEcoPrintingPreview, kind);
        return settings;
    };
    // All three values must survive the way through a ticket, so 1 and 2 need to be told apart
    // there, even though both read as on.
    for (const DWORD kind : {0, 1, 2}) {
        TicketText ticket;
        EXPECT_TRUE(preview->ConvertDevModeToPrintTicket(settings(kind).Get(), ticket.Parser()));
        // Starts from a value other than the expected one, 2 for 0 and 0 for the others, so a
        // conversion that writes nothing would fail.
        const CDevModeHolder read = settings(kind == 0 ? 2 : 0);
        EXPECT_TRUE(preview->ConvertPrintTicketToDevMode(ticket.Parser(), read.Get()));
        EXPECT_EQ(ReadBlock<DWORD>(read.Get(), kFeatureEcoPrintingPreview), kind) << ticket.Text();
    }
    // A change from one kind of on to the other is told as well, with the same word as switching
    // on. The words describe the second settings.
    EXPECT_EQ(preview->Compare(settings(1).Get(), settings(2).Get()), u"On");
    EXPECT_EQ(preview->Compare(settings(1).Get(), settings(0).Get()), u"Off");
}

}  // namespace
