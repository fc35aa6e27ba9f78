// DEVMODEs that a program has written into, or that were made for another model: what the sheet
// and the tickets make of them.
#include "blocks/field_text.h"
#include "settings/rules/field_copies.h"
#include "tests/support/sheet_fixture.h"
#include "tests/tickets/ticket_fixture.h"

namespace {

using testing::HasSubstr;
using testing::Not;

class ProgramSettings : public SheetTest {
protected:
    using SheetTest::SheetTest;

    Bytes Defaults() { return BytesOf(*CDevModeHolder(AcquireDefaultDevMode(&printer)).Get()); }
    static DEVMODEW& Fields(Bytes& devMode) { return *reinterpret_cast<DEVMODEW*>(devMode.data()); }
    static Bytes PublicOnly(DWORD fields) {
        Bytes devMode(sizeof(DEVMODEW));
        Fields(devMode).dmSize = sizeof(DEVMODEW);
        Fields(devMode).dmFields = fields;
        return devMode;
    }

    // What the program gets back when the user presses OK. Without a DEVMODE the queue's counts.
    const DEVMODEW& Confirm(Bytes given) {
        user.Ok();
        Bytes received(Defaults().size());
        DOCUMENTPROPERTYHEADER header{sizeof header, 0, queue, printer.GetQueueName()};
        header.pdmIn = given.empty() ? nullptr : &Fields(given);
        header.pdmOut = &Fields(received);
        header.cbOut = static_cast<DWORD>(received.size());
        header.fMode = DM_IN_PROMPT | DM_OUT_BUFFER | (given.empty() ? 0 : DM_IN_BUFFER);
        EXPECT_EQ(CommonPropertySheetUIW(nullptr, LoadedDriver::DocumentSheet,
                                         reinterpret_cast<LPARAM>(&header), nullptr, u"Settings"),
                  1);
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
        SCOPED_TRACE(&test - cases);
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

TEST_F(ProgramSettings, APrinterThatIsAlwaysGrayOverrulesAProgram) {
    control.AddConstraint(
        u"<feature name='DefaultDEVMODE' merge='true'>"
        u"<default name='GrayscaleAlways' value='1'/></feature>");
    FindPrinterQueue(printer.GetQueueName())->devMode = Defaults();
    for (Bytes given : {Defaults(), PublicOnly(DM_COLOR)}) {
        Fields(given).dmFields |= DM_COLOR;
        Fields(given).dmColor = 2;
        EXPECT_EQ(Confirm(given).dmColor, 1);
        EXPECT_FALSE(settings->IsColorOn());
        if (Fields(given).dmDriverExtra != 0) {
            EXPECT_THAT(TextOf(MakeTicket(given)), Not(HasSubstr("\"psk:Color\"")));
        }
    }
}

class MonochromePrinter : public ProgramSettings {
protected:
    MonochromePrinter() : ProgramSettings(u"m1") {}
};

TEST_F(MonochromePrinter, PrintsGrayWhateverAProgramAsks) {
    Bytes given = Defaults();
    Fields(given).dmFields |= DM_COLOR;
    Fields(given).dmColor = 2;
    EXPECT_THAT(TextOf(MakeTicket(given)), HasSubstr("\"psk:Grayscale\""));
    EXPECT_EQ(Confirm(given).dmFields & DM_COLOR, 0u);
}

TEST_F(MonochromePrinter, KeepsNoMoreMemoryForPrintingThanItHas) {
    user.Choose(Field(u"Printer memory"), u"512 MB");
    user.AnswerBox(IDYES);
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

class ChangedModel : public ProgramSettings {
protected:
    ChangedModel() : ProgramSettings(u"u1") {}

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
    const ConstraintField fourthTray{kFeatureOptionalTray, 3 * sizeof(WORD)};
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
        {kFeatureCoverPage, kCoverFront, kCoverFront},
        {kFeaturePrintHold, kJobPrivate, kJobPrivate},
    };
    settings.Attach(AcquireDefaultDevMode(&printer));
    for (const auto& word : words) WriteFeatureWord(settings.Get(), word.field, word.before);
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
