// DEVMODEs that a program has written into, or that were made for another model: what the sheet
// and the tickets make of them.
#include "blocks/field_text.h"
#include "settings/rules/field_copies.h"
#include "tests/support/sheet_fixture.h"
#include "tests/tickets/ticket_fixture.h"

namespace {

using testing::HasSubstr;
using testing::Not;

// Sends DEVMODEs through the sheet and through print tickets, and compares what comes out of both
// roads. Tests start from the printer's defaults or from a bare public part, change fields as a
// program would, and pass the bytes to Confirm or MakeTicket. Confirm leaves its result in the
// shared settings, from which later checks and tickets are made; ReadTicket turns a ticket back
// into settings. The derived fixtures run the same steps on a monochrome printer and on a queue
// whose model is changed. Changes to the model go through control, mostly followed by a new load
// of the printer.
class ProgramSettings : public SheetTest {
protected:
    using SheetTest::SheetTest;

    Bytes Defaults() { return BytesOf(*CDevModeHolder(AcquireDefaultDevMode(&printer)).Get()); }
    // The reference points into the bytes themselves. After a resize it has to be fetched again.
    static DEVMODEW& Fields(Bytes& devMode) { return *reinterpret_cast<DEVMODEW*>(devMode.data()); }
    // Everything but the size and the field bits is zero, dmDriverExtra included. The tests use
    // that zero to tell these bytes from a whole DEVMODE.
    static Bytes PublicOnly(DWORD fields) {
        Bytes devMode(sizeof(DEVMODEW));
        Fields(devMode).dmSize = sizeof(DEVMODEW);
        Fields(devMode).dmFields = fields;
        return devMode;
    }

    // What the program gets back when the user presses OK. Without a DEVMODE the queue's counts.
    const DEVMODEW& Confirm(Bytes given) {
        // OK is queued behind whatever steps the test has queued before, and the property sheet
        // call below plays them all. A test therefore prepares its clicks first and calls Confirm
        // last.
        user.Ok();
        // The buffer is as large as the printer's own DEVMODE, whatever the size of the given one.
        Bytes received(Defaults().size());
        DOCUMENTPROPERTYHEADER header{sizeof header, 0, queue, printer.GetQueueName()};
        header.pdmIn = given.empty() ? nullptr : &Fields(given);
        header.pdmOut = &Fields(received);
        header.cbOut = static_cast<DWORD>(received.size());
        header.fMode = DM_IN_PROMPT | DM_OUT_BUFFER | (given.empty() ? 0 : DM_IN_BUFFER);
        EXPECT_EQ(CommonPropertySheetUIW(nullptr, LoadedDriver::DocumentSheet,
                                         reinterpret_cast<LPARAM>(&header), nullptr, u"Settings"),
                  1);
        // The result is read from the shared settings, so the returned reference holds only until
        // these are attached anew, for example by the next Confirm. Since the bytes were given by
        // value, the caller's copy is unchanged and can go into a ticket afterwards.
        settings.Attach(host.CreateDevMode(&printer, header.pdmOut, false));
        return *settings->GetDevModePtr();
    }

    IPrintTicketCore& Tickets() { return *driver.Core().GetPrintTicketCore(); }
    Document MakeTicket(Bytes devMode) {
        const Document ticket = NewTicket();
        EXPECT_EQ(Tickets().PSConvertDevModeToPrintTicket(queue, static_cast<DWORD>(devMode.size()),
                                                          &Fields(devMode), ticket.Get()),
                  S_OK);
        return ticket;
    }
    // The printer's defaults with what the ticket says.
    CDevModeHolder ReadTicket(const Document& ticket) {
        return SamplePrinter(host, printer.GetQueueName()).ReadTicket(host, Tickets(), ticket);
    }
};

TEST_F(ProgramSettings, FieldsThatTheModelLacksTakeTheDefaults) {
    constexpr DWORD odd = DM_ORIENTATION | DM_COLOR | DM_COLLATE | DM_DEFAULTSOURCE | DM_MEDIATYPE |
                          DM_PAPERSIZE | DM_COPIES;
    const std::string usual = TextOf(MakeTicket(Defaults()));
    for (const SHORT copies : {-1, 0}) {
        for (Bytes given : {Defaults(), PublicOnly(odd)}) {
            DEVMODEW& fields = Fields(given);
            SCOPED_TRACE(testing::Message() << copies << " copies, " << given.size() << " bytes");
            fields.dmOrientation = 7;
            fields.dmColor = 9;
            fields.dmCollate = 5;
            fields.dmDefaultSource = 999;
            // The second value has 3 in its low word: 0x10003 cut to 16 bits would be 3, and a
            // type that is not meant would slip through. Both values have to end as type 0.
            fields.dmMediaType = copies ? 999 : 0x10003;
            fields.dmPaperSize = 777;
            fields.dmCopies = copies;
            const DEVMODEW& result = Confirm(given);
            EXPECT_EQ(result.dmOrientation, kPortrait);
            EXPECT_EQ(result.dmColor, 2);
            EXPECT_EQ(result.dmCollate, 1);
            EXPECT_EQ(result.dmDefaultSource, 7);
            EXPECT_EQ(result.dmMediaType, 0u);
            EXPECT_EQ(result.dmPaperSize, 9);
            EXPECT_EQ(result.dmCopies, 1);
            // Only the whole DEVMODE goes the second way, into a ticket, which must be the same
            // text as that of the untouched defaults.
            if (fields.dmDriverExtra != 0) {
                EXPECT_TRUE(TextOf(MakeTicket(given)) == usual);
            }
        }
    }
}

// The printer's paper is A4.
TEST_F(ProgramSettings, NumberMeasuresAndNameTellOfOnePaper) {
    constexpr DWORD size = DM_PAPERSIZE;
    constexpr DWORD measures = DM_PAPERLENGTH | DM_PAPERWIDTH;
    constexpr DWORD whole = 0;  // the printer's defaults, in which a program changed something
    constexpr PaperSizeData a4{9, 2970, 2100, u"A4 (210 x 297 mm)"};
    constexpr PaperSizeData a3{8, 4200, 2970, u"A3 (297 x 420 mm)"};
    constexpr PaperSizeData card{kFreeCustomPaper, 2000, 1500, u""};
    // The bits decide which members count. With the size bit alone, {8, 7, 7} is A3 and the sevens
    // are ignored; with the measures alone, 4200 by 2970 turns the 9 into 8. A length of 2000
    // without a width takes the 2100 of the printer's A4. Between a number and a name the number
    // wins, so 9 with "A3" stays A4. Zero or oversized measures lead back to A4, while a free size
    // that fits keeps the name it was given if the name's bit is set.
    const struct {
        DWORD fields;
        PaperSizeData given;
        PaperSizeData expected;
    } cases[] = {
        {size, {8, 7, 7}, a3},
        {measures, {9, 4200, 2970}, a3},
        {measures, {9, 2000, 1500}, card},
        {size | measures, {256, 2000, 1500}, card},
        {size | measures, {256, 0, 1500}, a4},
        {size | measures, {256, 30000, 20000}, a4},
        {measures, {9, 30000, 20000}, a4},
        {size | measures, {9, 2000, 1500}, card},
        {size | measures, {8, 0, 0}, a3},
        {DM_PAPERLENGTH, {9, 2000, 1}, {256, 2000, 2100, u""}},
        {DM_FORMNAME, {9, 0, 0, u"A3"}, a3},
        {DM_FORMNAME, {9, 0, 0, u"Unheard of"}, a4},
        {size | DM_FORMNAME, {9, 0, 0, u"A3"}, a4},
        {measures | DM_FORMNAME, {0, 2000, 1500, u"Card"}, {256, 2000, 1500, u"Card"}},
        {size | measures | DM_FORMNAME, {8, 2970, 2100, u"A4 (210 x 297 mm)"}, a3},
        {whole, {8, 2970, 2100, u"A4 (210 x 297 mm)"}, a3},
        {whole, {9, 2000, 1500, u"A4 (210 x 297 mm)"}, card},
        {whole, {256, 2000, 1500, u"A4 (210 x 297 mm)"}, card},
        {whole, {256, 0, 1500, u""}, a4},
        {whole, {8, 2000, 1500, u"Card"}, a3},
        // A stored paper that this user doesn't have.
        {whole, {kUserCustomPaper, 2000, 1500, u"Card"}, {kUserCustomPaper, 2000, 1500, u"Card"}},
    };
    for (const auto& test : cases) {
        // The distance from the start of the table is the row's index, which names the row when a
        // check fails.
        SCOPED_TRACE(&test - cases);
        // Whole rows keep the bits of the defaults, so there the driver has to find out from the
        // values alone what was changed.
        Bytes given = test.fields == whole ? Defaults() : PublicOnly(test.fields);
        Fields(given).dmPaperSize = static_cast<SHORT>(test.given.Value);
        Fields(given).dmPaperLength = static_cast<SHORT>(test.given.Length);
        Fields(given).dmPaperWidth = static_cast<SHORT>(test.given.Width);
        SetFieldText(Fields(given).dmFormName, FieldText(test.given.Name));
        const DEVMODEW& result = Confirm(given);
        EXPECT_EQ(result.dmPaperSize, test.expected.Value);
        EXPECT_EQ(result.dmPaperLength, test.expected.Length);
        EXPECT_EQ(result.dmPaperWidth, test.expected.Width);
        EXPECT_EQ(ToUtf8(FieldText(result.dmFormName)), ToUtf8(FieldText(test.expected.Name)));
    }
}

// A program changes some fields of a DEVMODE with A4, and leaves the others as they were.
TEST_F(ProgramSettings, SheetAndTicketGiveThePaperThatIsMeant) {
    constexpr DWORD measures = DM_PAPERLENGTH | DM_PAPERWIDTH;
    constexpr WORD banner = kDeviceCustomPaper;
    constexpr LPCWSTR left = u"A4 (210 x 297 mm)";
    struct Paper {
        WORD length;
        WORD width;
        LPCWSTR shown;
    };
    constexpr Paper a4{2970, 2100, left};
    constexpr Paper legal{3556, 2159, u"Legal (8.5 x 14 in)"};
    constexpr Paper stored{4500, 2100, u"Banner 210 x 450"};
    constexpr Paper free{2000, 1500, u"150 x 200 mm"};
    // A member that differs from the A4 around it shows what the program meant: 5 with A4's
    // measures and name is Legal, 3556 by 2159. The measures of Letter under A4's number and name
    // are overruled, but 2000 by 1500 becomes a free paper. Small differences are forgiven, as
    // 2790 by 2160 still gives Letter with 2794 by 2159, whereas 2981 is 11 away from A4's 2970
    // and stays a size of its own. The last column takes bits away, so that the remaining fields
    // have to speak.
    const struct {
        WORD number;
        Paper given;
        Paper expected;
        DWORD cleared = 0;
    } cases[] = {
        {5, a4, legal},
        {5, {2970, 2100, u"Legal"}, legal},
        {5, {2970, 2100, legal.shown}, legal},
        {5, {2970, 2100, u""}, legal},
        {5, a4, legal, DM_FORMNAME},
        {9, {2970, 2100, u"Legal"}, legal, DM_PAPERSIZE | measures},
        {5, {4500, 2100, u"Legal"}, legal},
        {9, {2794, 2159, left}, a4},
        {9, {2000, 1500, left}, free},
        {256, {2000, 1500, left}, free},
        {9, {2000, 1500, u""}, a4},  // it held the free paper
        {1, {2790, 2160, u"Letter"}, {2794, 2159, u"Letter (8.5 x 11 in)"}},
        {9, {2981, 2100, left}, {2981, 2100, u"210 x 298 mm"}},
        {banner, a4, stored},
        {banner, a4, stored, DM_FORMNAME},
        {banner, a4, stored, measures | DM_FORMNAME},
        {banner, {1500, 1000, u"Card"}, {1500, 1000, u"100 x 150 mm"}},  // of another computer
        {256, {30000, 20000, left}, a4},
        {256, {0, 1500, u""}, a4},
        {kUserCustomPaper, {30000, 20000, u"Card"}, a4},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(&test - cases);
        Bytes whole = Defaults();
        Fields(whole).dmFields &= ~test.cleared;
        Fields(whole).dmPaperSize = static_cast<SHORT>(test.number);
        Fields(whole).dmPaperLength = static_cast<SHORT>(test.given.length);
        Fields(whole).dmPaperWidth = static_cast<SHORT>(test.given.width);
        SetFieldText(Fields(whole).dmFormName, test.given.shown);
        // The cut copy ends where the private part would begin. Its dmDriverExtra must be zero, or
        // it would promise bytes that are no longer there.
        Bytes publicPart(whole.begin(), whole.begin() + sizeof(DEVMODEW));
        Fields(publicPart).dmDriverExtra = 0;

        const auto expectPaper = [&](const char* road, const DEVMODEW& result) {
            EXPECT_EQ(result.dmPaperLength, test.expected.length) << road;
            EXPECT_EQ(result.dmPaperWidth, test.expected.width) << road;
        };
        for (const auto& [road, given] : {std::pair{"whole", whole}, {"public", publicPart}}) {
            // These steps wait in the queue until Confirm opens the sheet. The list is thus read
            // before OK is pressed, on the same sheet whose result is checked next.
            user.PickTab(u"Paper");
            user.Do([&] {
                EXPECT_EQ(ToUtf8(SelectedText(Field(u"Paper size"))), ToUtf8(test.expected.shown));
            });
            expectPaper(road, Confirm(given));
        }
        const Document ticket = MakeTicket(whole);
        // The ticket counts in thousandths of a millimetre, a hundred times finer than the
        // DEVMODE: a length of 3556 has to appear as 355600. The two zeros are simply added to the
        // text.
        EXPECT_THAT(TextOf(ticket), HasSubstr(">" + std::to_string(test.expected.length) + "00<"));
        expectPaper("ticket", *ReadTicket(ticket)->GetDevModePtr());
    }
}

// Many programs take the whole DEVMODE, and leave only the bits of what they changed.
TEST_F(ProgramSettings, OurOwnFieldsCountWithoutTheirBits) {
    settings.Attach(AcquireDefaultDevMode(&printer));
    WriteBlock(settings.Get(), kFeatureDuplex, DuplexData{kDuplexLongEdge, 0});
    Bytes given = BytesOf(*settings.Get());
    Fields(given).dmPaperSize = 8;
    Fields(given).dmCopies = 3;
    Fields(given).dmOrientation = kLandscape;
    // This ticket is made while the bits are still complete and serves as the measure. With only
    // the orientation's bit left, the same values must give the same text, and the sheet must keep
    // paper, copies and duplex too.
    const std::string meant = TextOf(MakeTicket(given));
    Fields(given).dmFields = DM_ORIENTATION;
    EXPECT_TRUE(TextOf(MakeTicket(given)) == meant);
    const DEVMODEW& result = Confirm(given);
    EXPECT_EQ(result.dmPaperSize, 8);
    EXPECT_EQ(result.dmCopies, 3);
    EXPECT_EQ(result.dmCollate, 1);
    EXPECT_EQ(result.dmDuplex, 2);
    EXPECT_TRUE(settings->IsColorOn());
}

TEST_F(ProgramSettings, ALaterReleasesSettingsFitIntoTheCallersBuffer) {
    Bytes given = Defaults();
    // The size and dmDriverExtra grow by the same 64 bytes, so the DEVMODE is consistent but
    // longer than the buffer that Confirm offers for the answer.
    given.resize(given.size() + 64);
    Fields(given).dmDriverExtra += 64;
    Fields(given).dmCopies = 3;
    EXPECT_EQ(Confirm(given).dmCopies, 3);
}

TEST_F(ProgramSettings, TheMeasuresOfTheQueuesFreePaperAreLeftovers) {
    Bytes usual = Defaults();
    Bytes given = PublicOnly(DM_PAPERSIZE | DM_PAPERLENGTH | DM_PAPERWIDTH);
    for (Bytes* devMode : {&usual, &given}) {
        Fields(*devMode).dmPaperLength = 2000;
        Fields(*devMode).dmPaperWidth = 1500;
    }
    Fields(usual).dmPaperSize = kFreeCustomPaper;
    // The queue itself now holds the free paper of 2000 by 1500. A program that starts from it and
    // sets only the number 5 sends the same measures along; as they equal the queue's, they don't
    // count and the length becomes Legal's 3556.
    FindPrinterQueue(printer.GetQueueName())->devMode = usual;
    Fields(given).dmPaperSize = 5;
    EXPECT_EQ(Confirm(given).dmPaperLength, 3556);
}

TEST_F(ProgramSettings, ATicketSetsNoPaperThatThePrinterLacks) {
    Bytes a3 = Defaults();
    Fields(a3).dmPaperSize = 8;
    // The colour printer's A3 ticket is the pattern for both rows. Only the paper's name is
    // exchanged in it, which works with a fixed count because "psk:ISOA3" and "psk:ISOA5" both
    // have nine characters.
    const std::string text = TextOf(MakeTicket(a3));
    control.Variant(u"m1", u"public");
    SamplePrinter small(host, u"m1");
    const struct {
        const char* name;
        SHORT paper;
        SHORT length;
    } cases[] = {{"psk:ISOA3", 9, 2970}, {"psk:ISOA5", 11, 2100}};
    for (const auto& [name, paper, length] : cases) {
        const Document ticket =
            LoadDocument(std::string(text).replace(text.find("psk:ISOA3"), 9, name));
        const CDevModeHolder read = small.ReadTicket(host, Tickets(), ticket);
        EXPECT_EQ(read->GetDevModePtr()->dmPaperSize, paper);
        EXPECT_EQ(read->GetDevModePtr()->dmPaperLength, length);
        EXPECT_EQ(Tickets().PSValidatePrintTicket(small.handle, ticket.Get()), S_PT_NO_CONFLICT);
        // 420000 is the length of A3 in the ticket's unit, from 4200 tenths of a millimetre.
        // Validation has to rewrite the ticket itself, as the A5 row still carries the measures of
        // the pattern.
        EXPECT_THAT(TextOf(ticket), Not(HasSubstr(">420000<")));
    }
}

TEST_F(ProgramSettings, WhatCannotBeTurnedOverIsOneSidedWhateverTheDefault) {
    // Four ways to a two-sided default: the status of the device, a default for the unit, one for
    // turning by hand, and a model that forbids the values for certain media without forbidding
    // the setting.
    const std::function<void()> twoSidedDefaults[] = {
        [&] { control.Override(u"c1", u"device/eco@status", u"1"); },
        [&] {
            control.AddConstraint(
                u"<feature name='DefaultDEVMODE' merge='true'>"
                u"<default name='Duplex' value='1'/></feature>");
        },
        [&] {
            control.Variant(u"c1", u"simplex");
            control.AddConstraint(
                u"<feature name='DefaultDEVMODE' merge='true'>"
                u"<default name='DuplexManual' value='1'/></feature>");
        },
        [&] {  // the model forbids the values alone, and leaves the setting free
            control.AddConstraint(u"<allow name='Duplex' by='PaperSize' when='*'/>");
            control.AddConstraint(u"<allow name='Duplex' by='PaperType' when='*'/>");
            control.AddConstraint(u"<forbid name='Duplex' values='1 2' by='PaperSize' when='27'/>");
            control.AddConstraint(u"<forbid name='Duplex' values='1 2' by='PaperType' when='5'/>");
            control.AddConstraint(
                u"<feature name='DefaultDEVMODE' merge='true'>"
                u"<default name='Duplex' value='1'/></feature>");
        },
    };
    // Paper 27 and type 5 are the media that can't be turned over. Each is tried with an ordinary
    // partner, so that either one alone must suffice to make the job one-sided.
    const struct {
        SHORT paper;
        DWORD type;
        bool isTwoSided;
    } media[] = {{9, 0, true}, {27, 0, false}, {9, 5, false}};
    for (const auto& prepare : twoSidedDefaults) {
        // The reset keeps the constraints of one default from adding to those of the next, and the
        // printer is loaded only after the new ones are in place.
        control.Reset();
        prepare();
        printer.Load();
        for (const auto& [paper, type, isTwoSided] : media) {
            SCOPED_TRACE(testing::Message()
                         << &prepare - twoSidedDefaults << ": " << paper << ", " << type);
            const SHORT duplex = isTwoSided ? 2 : 1;
            const auto saysTwoSided = [](const Document& ticket) {
                return TextOf(ticket).find("TwoSidedLongEdge") != std::string::npos;
            };
            // Only the paper and its type are changed. The duplex field keeps the printer's
            // default, which is what would wrongly survive on paper 27.
            Bytes given = Defaults();
            Fields(given).dmPaperSize = paper;
            Fields(given).dmMediaType = type;
            EXPECT_EQ(Confirm(given).dmDuplex, duplex);
            EXPECT_FALSE(settings->ValidateDevMode(true));
            EXPECT_EQ(saysTwoSided(MakeTicket(BytesOf(*settings.Get()))), isTwoSided);

            // This ticket comes from the program's own bytes, which haven't been through the
            // sheet, so the ticket road has to settle the conflict by itself. It is looked at
            // again after validation because that may change the ticket.
            const Document ticket = MakeTicket(given);
            EXPECT_EQ(saysTwoSided(ticket), isTwoSided);
            EXPECT_EQ(ReadTicket(ticket)->GetDevModePtr()->dmDuplex, duplex);
            EXPECT_EQ(Tickets().PSValidatePrintTicket(queue, ticket.Get()), S_PT_NO_CONFLICT);
            EXPECT_EQ(saysTwoSided(ticket), isTwoSided);
        }
    }
}

TEST_F(ProgramSettings, ATwoSidedDefaultComesBackWithTheUnit) {
    control.AddConstraint(
        u"<feature name='DefaultDEVMODE' merge='true'><default name='Duplex' "
        u"value='1'/></feature>");
    Bytes document = Defaults();
    for (const LPCWSTR unit : {u"0", u"1"}) {
        control.Override(u"c1", u"device/options@DuplexUnit", unit);
        printer.Load();
        Confirm(document);
        // The result of the round without the unit is the input of the round with it. The
        // one-sided result must therefore not be taken for the user's choice.
        document = BytesOf(*settings.Get());
        EXPECT_EQ(settings->IsDuplexOn(false), unit[0] == u'1');
    }
}

// The device sheet was stored while the unit was there.
TEST_F(ProgramSettings, OneSidedStaysSoWhereTheUnitGoesAndComes) {
    settings.Attach(AcquireDefaultDevMode(&printer));
    printer.PrinterDataStored(settings.Get());
    WriteBlock(settings.Get(), kFeatureDuplex, DuplexData{kDuplexLongEdge, 0});
    Bytes document = BytesOf(*settings.Get());
    const auto confirmWith = [&](LPCWSTR unit) {
        control.Override(u"c1", u"device/options@DuplexUnit", unit);
        // The value is copied out before the settings go back into the document, which the next
        // call then uses. The steps with the mouse are thus played only once, in the first call.
        const SHORT duplex = Confirm(document).dmDuplex;
        document = BytesOf(*settings.Get());
        return duplex;
    };
    user.PickTab(u"Layout");
    user.Click(u"Two-sided, short edge");
    EXPECT_EQ(confirmWith(u"0"), 3) << "turned by hand";
    // Now one-sided is an explicit wish of the program instead of a consequence of the missing
    // unit. It has to survive the last call, where the unit is back.
    Fields(document).dmDuplex = 1;
    EXPECT_THAT(TextOf(MakeTicket(document)), Not(HasSubstr("TwoSided")));
    EXPECT_EQ(confirmWith(u"0"), 1);
    EXPECT_EQ(confirmWith(u"1"), 1);
}

TEST_F(ProgramSettings, ARenamedQueueKeepsTheUsersSettings) {
    settings.Attach(host.CreateDevMode(&printer, nullptr, true));
    WriteBlock(settings.Get(), kFeatureSkipBlankPages, WORD{1});
    // The name no longer fits the queue, as after a rename. The setting in the private part must
    // still be taken over rather than replaced by the default.
    settings->GetDevModePtr()->dmDeviceName[0] = u'?';
    Confirm(BytesOf(*settings.Get()));
    EXPECT_EQ(Value(kFeatureSkipBlankPages), 1);
}

// The printer's defaults then hold the draft quality, which a photo must not fall back to.
TEST_F(ProgramSettings, TicketsFallBackAsTheSheetDoesWhileThePrinterSaves) {
    control.Override(u"c1", u"device/eco@status", u"1");
    settings.Attach(AcquireDefaultDevMode(&printer));
    WriteBlock(settings.Get(), kFeatureDocumentType, WORD{1});
    // The sheet settles the quality first and thereby gives the value to compare with. The ticket
    // is then read on top of the printer's defaults and has to arrive at the same one.
    Confirm(BytesOf(*settings.Get()));
    const CDevModeHolder read = ReadTicket(MakeTicket(BytesOf(*settings.Get())));
    EXPECT_EQ(ReadField(read.Get(), kFeatureQuality), ReadField(settings.Get(), kFeatureQuality));
}

TEST_F(ProgramSettings, APrinterThatIsAlwaysGrayOverrulesAProgram) {
    control.AddConstraint(
        u"<feature name='DefaultDEVMODE' merge='true'>"
        u"<default name='GrayscaleAlways' value='1'/></feature>");
    FindPrinterQueue(printer.GetQueueName())->devMode = Defaults();
    for (Bytes given : {Defaults(), PublicOnly(DM_COLOR)}) {
        // The bit is set in both kinds of DEVMODE, so the request for colour is explicit and still
        // has to lose.
        Fields(given).dmFields |= DM_COLOR;
        Fields(given).dmColor = 2;
        EXPECT_EQ(Confirm(given).dmColor, 1);
        EXPECT_FALSE(settings->IsColorOn());
        if (Fields(given).dmDriverExtra != 0) {
            EXPECT_THAT(TextOf(MakeTicket(given)), Not(HasSubstr("\"psk:Color\"")));
        }
    }
    // The user decides otherwise for his document.
    settings.Attach(AcquireDefaultDevMode(&printer));
    // The setting that forces grey is switched off in the document itself, and only then does the
    // colour mode count. Unlike dmColor above, both are private fields.
    WriteBlock(settings.Get(), kFeatureGrayscaleAlways, WORD{0});
    WriteBlock(settings.Get(), kFeatureColorMode, ColorModeData{1});
    EXPECT_TRUE(ReadTicket(MakeTicket(BytesOf(*settings.Get())))->IsColorOn());
}

// Runs the inherited steps on the model m1, which the tests expect to print in grey only.
class MonochromePrinter : public ProgramSettings {
protected:
    MonochromePrinter() : ProgramSettings(u"m1") {}
};

TEST_F(MonochromePrinter, PrintsGrayWhateverAProgramAsks) {
    Bytes given = Defaults();
    Fields(given).dmFields |= DM_COLOR;
    Fields(given).dmColor = 2;
    EXPECT_THAT(TextOf(MakeTicket(given)), HasSubstr("\"psk:Grayscale\""));
    // Not only the value is corrected: the bit goes too, so the program is told that there is no
    // colour to choose.
    EXPECT_EQ(Confirm(given).dmFields & DM_COLOR, 0u);
}

// The colour printer has a duplex unit, this one doesn't.
TEST_F(MonochromePrinter, TakesAnotherPrintersDocumentAsItsOwn) {
    SamplePrinter color(host, u"c1");
    settings = color.Defaults();
    WriteBlock(settings.Get(), kFeatureDuplex, DuplexData{kDuplexLongEdge, 0});
    // These three blocks belong to the colour printer's document. Of them only the two-sided wish
    // may pass over; automatic configuration has to return to 1 and the user's id has to be empty.
    WriteBlock(settings.Get(), kFeatureAutoConfiguration, DWORD{0});
    WriteBlock(settings.Get(), kFeatureJobAccounting,
               JobAccountingData{.UserId = u"all", .AdminAccounting = 1});
    const Bytes given = BytesOf(*settings.Get());
    EXPECT_THAT(TextOf(MakeTicket(given)), HasSubstr("TwoSidedLongEdge"));

    control.Override(u"m1", u"@preinstalled", u"8");
    const DEVMODEW& result = Confirm(given);
    EXPECT_EQ(settings->GetPreinstalledFlags(), 8u);
    EXPECT_EQ(ToUtf8(FieldText(result.dmDeviceName)), "Small Office");
    EXPECT_TRUE(settings->IsDuplexUnitMissing());
    // The long edge moves from the unit's setting to the one for turning by hand, since this
    // printer has no unit.
    EXPECT_EQ(ReadField(settings.Get(), kFeatureDuplexManual), kDuplexLongEdge);
    EXPECT_EQ(ReadField(settings.Get(), kFeatureAutoConfiguration), 1);
    EXPECT_EQ(ReadBlock<JobAccountingData>(settings.Get(), kFeatureJobAccounting).UserId[0], 0);

    // Each mode goes from the colour printer to this one and back. It has to return unchanged, the
    // off and the printer-default modes included, although this printer can't keep it in the same
    // place.
    for (const WORD mode : {kDuplexLongEdge, kDuplexOff, kDuplexPrinterDefault}) {
        const CDevModeHolder before = color.Defaults();
        WriteBlock(before.Get(), kFeatureDuplex, DuplexData{mode, 0});
        const CDevModeHolder here(AcquireDevMode(&printer, before->GetDevModePtr(), true));
        const CDevModeHolder after(
            AcquireDevMode(&color.configurator, here->GetDevModePtr(), true));
        EXPECT_EQ(ReadField(after.Get(), kFeatureDuplex), mode);
        EXPECT_EQ(ReadField(after.Get(), kFeatureEmulationLanguage), 0) << "not that of no printer";
        EXPECT_FALSE(after->IsDuplexUnitMissing());
    }
}

TEST_F(MonochromePrinter, KeepsNoMoreMemoryForPrintingThanItHas) {
    user.Choose(Field(u"Printer memory"), u"512 MB");
    user.AnswerBox(IDYES);
    // The larger memory was chosen and confirmed, but the defaults are restored before OK. Both
    // the memory setting and the amount available for printing have to follow, or the second would
    // still be reckoned from 512 MB.
    user.Click(u"Defaults");
    user.Ok();
    DEVICEPROPERTYHEADER header{sizeof header, 0, queue, printer.GetQueueName()};
    CommonPropertySheetUIW(nullptr, LoadedDriver::DeviceSheet, reinterpret_cast<LPARAM>(&header),
                           nullptr, u"Printer");
    settings.Attach(host.CreateDevMode(&printer, nullptr, true));
    EXPECT_EQ(Value(kFeaturePrinterMemory), 0);
    EXPECT_EQ(ReadBlock<AvailableMemoryData>(settings.Get(), kFeatureAvailableMemory).Available,
              65536u);
}

// Starts on the model u1 and picks another one on the device sheet, as the two tests need a queue
// whose stored settings came from a different model.
class ChangedModel : public ProgramSettings {
protected:
    ChangedModel() : ProgramSettings(u"u1") {}

    // The device sheet plays the two queued steps at once. Clicks meant for the document sheet
    // have to be queued after this call, otherwise they would be played on the wrong sheet.
    void ChooseModel(LPCWSTR model) {
        user.Choose({u"ComboBoxEx32", 0}, model);
        user.Ok();
        DEVICEPROPERTYHEADER header{sizeof header, 0, queue, printer.GetQueueName()};
        CommonPropertySheetUIW(nullptr, LoadedDriver::DeviceSheet,
                               reinterpret_cast<LPARAM>(&header), nullptr, u"Printer");
    }
};

// The first model has a duplex unit; the second turns its sheets by hand.
TEST_F(ChangedModel, GivesTheQueueItsOwnSettings) {
    ChooseModel(u"Small Office M1");
    user.Click(u"Two-sided, long edge");
    // No DEVMODE is given, so the settings that the queue holds after the change of model are what
    // the click works on.
    EXPECT_EQ(Confirm({}).dmDuplex, 2);

    const Document ticket = MakeTicket(BytesOf(*settings.Get()));
    EXPECT_EQ(Tickets().PSValidatePrintTicket(queue, ticket.Get()), S_PT_NO_CONFLICT);
    EXPECT_THAT(TextOf(ticket), HasSubstr("TwoSidedLongEdge"));

    ChooseModel(u"Office Colour C1");
    Confirm({});
    EXPECT_TRUE(settings->IsColorOn());
    EXPECT_FALSE(settings->IsDuplexUnitMissing());
}

TEST_F(ChangedModel, TakesFromOldSettingsOnlyWhatItHas) {
    // The trays' words lie side by side in one block, so the fourth begins three words in, at byte
    // 6.
    const ConstraintField fourthTray{kFeatureOptionalTray, 3 * sizeof(WORD)};
    // Settings that the new model lacks fall back to its defaults: paper 8 becomes 9, scaling of
    // 80 becomes 100. What it has stays, such as the 3 copies and the front cover, though the
    // cover's type and source are replaced.
    const struct {
        ConstraintField field;
        WORD before;
        WORD after;
    } words[] = {
        {kFeatureDuplexUnit, 1, 0},
        {kFeatureFinisher, 2, 0},
        {kFeatureDocumentType, 1, 0},
        {kFeatureEcoPrinting, kEcoPrinting, kEcoPrinterDefault},
        {field::kScalingPercentage, 80, 100},
        {fourthTray, 1, 0},
        {kFeatureColorMode, 1, 0},
        {kFeaturePaperSize, 8, 9},
        {kFeatureCopies, 3, 3},
        {kFeatureQuality, 1, 0},
        {kFeatureStapler, 2, 0},
        {kFeatureHolePunching, 3, 0},
        {kFeatureCoverPage, kCoverFront, kCoverFront},
        {field::kCoverType, 6, 0},
        {field::kCoverSource, 6, 7},
        {kFeaturePrintHold, kJobPrivate, kJobPrivate},
    };
    settings.Attach(AcquireDefaultDevMode(&printer));
    for (const auto& word : words) WriteFeatureWord(settings.Get(), word.field, word.before);
    // The copy is taken before the model changes, as a program would have kept it. The same old
    // bytes then go through the sheet and, unconfirmed, into a ticket.
    const Bytes old = BytesOf(*settings.Get());

    ChooseModel(u"Small Office M1");
    Confirm(old);
    for (const auto& word : words)
        EXPECT_EQ(ReadField(settings.Get(), word.field), word.after) << word.field.feature;
    EXPECT_THAT(TextOf(MakeTicket(old)),
                testing::AllOf(HasSubstr("JobDuplexAllDocumentsContiguously"),
                               HasSubstr("\"psk:Grayscale\"")));
}

}  // namespace
