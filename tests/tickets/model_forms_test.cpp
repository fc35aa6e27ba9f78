// What a model says decides the form of its documents, and what survives in them. All through the
// entry points.
#include "blocks/block_access.h"
#include "blocks/field_text.h"
#include "blocks/layout_blocks.h"
#include "printticket/paper_size_option.h"
#include "printticket/scored_values.h"
#include "tests/support/plain_configurator.h"
#include "tests/tickets/core_fixture.h"

namespace {

using testing::HasSubstr;

// Write and Read take settings to a document and back through the entry points, and Capabilities
// gives the text of what is offered; the tests change the control data or the printer's flags
// around these calls. gtest builds a new fixture for each test, so flags set on the printer don't
// reach the next one.
class ModelForms : public TicketTest {
protected:
    // The function returns a value, which rules out gtest's ASSERT macros. After a failed call the
    // test goes on with the ticket as it is.
    Document Write(IDevMode& settings) {
        const Document ticket = NewTicket();
        EXPECT_EQ(core.PSConvertDevModeToPrintTicket(printer.handle, settings.GetSize(),
                                                     settings.GetDevModePtr(), ticket.Get()),
                  S_OK);
        return ticket;
    }
    CDevModeHolder Read(const Document& ticket) { return printer.ReadTicket(host, core, ticket); }
    std::string Capabilities() { return TextOf(printer.MakeCapabilities(core, nullptr)); }

    static void ExpectInOrder(const std::string& text, const std::vector<const char*>& parts) {
        std::size_t place = 0;
        for (const char* part : parts) {
            // The search goes on from the start of the last match, not from its end, so one place
            // can satisfy two overlapping parts. Parts must be long enough to be distinct: the
            // quote after DocumentRGBColor keeps it from matching DocumentRGBColorSimulator.
            place = text.find(part, place);
            ASSERT_NE(place, text.npos) << part;
        }
    }

    SamplePrinter printer{host, u"c1"};
};

TEST_F(ModelForms, ColorIsToldInTheOrderThatClientsKnow) {
    // The values run 3, 4, 2, 1, yet the regional table has to come before ICM, so sorting by
    // rising value would fail here.
    control.AddConstraint(
        u"<feature name='AdjustmentColorMatching'><item name='Regional' value='3'/>"
        u"<item name='Profile' value='4'/><item name='RGB' value='2'/><item name='ICM' value='1'/>"
        u"</feature>");
    ExpectInOrder(TextOf(printer.MakeTicket(core)),
                  {"DocumentRegionalTable", "DocumentUserDefinedColor", "DocumentRGBColor\"",
                   "DocumentICMSetting", "DocumentRGBColorSimulator"});
    ExpectInOrder(Capabilities(),
                  {"Feature name=\"ns0000:DocumentColorAdjust\"",
                   "ParameterDef name=\"ns0000:DocumentColorAdjustBrightness\"",
                   "DocumentRegionalTable\"><psf:Option name=\"ns0000:Off\"/>",
                   "DocumentUserDefinedColor\"><psf:Option name=\"ns0000:Off\"/>",
                   "DocumentRGBColor\"><psf:Option name=\"ns0000:Off\"/>",
                   "DocumentICMSetting\"><psf:Option name=\"ns0000:Off\" constrained=",
                   "psk:PageResolution", "Feature name=\"ns0000:PageIResolution\"",
                   "ParameterDef name=\"ns0000:PageIResolutionBPP\""});
    printer.configurator.SetCapabilityFlags(kCapabilityPrivateSchema);
    ExpectInOrder(Capabilities(), {"psk:PageOutputQuality", "psk:PageResolution"});
}

// Stored tickets have these names, though only the second form is one that XML allows.
TEST_F(ModelForms, NamesCanBeginWithADigit) {
    control.SetAttribute(u"Quality", u"Best", u"PSNAME", u"");
    control.SetAttribute(u"OutputBin", u"2ndTray", u"PSNAME", u"");
    // Pairs each flag with the prefix it brings: without the private schema the name stays
    // 2ndTray, with it an underscore goes before the digit. Tickets of both forms have to be read
    // back as quality 1.
    for (const auto& [flags, prefix] :
         {std::pair<DWORD, std::string>{0, "ns0000:"}, {kCapabilityPrivateSchema, "ns0000:_"}}) {
        printer.configurator.SetCapabilityFlags(flags);
        EXPECT_THAT(Capabilities(), HasSubstr(prefix + "2ndTray"));
        const CDevModeHolder settings = printer.Defaults();
        PutWords(*settings.Get(), {kFeatureQuality, {1}});
        const Document ticket = Write(*settings.Get());
        EXPECT_THAT(TextOf(ticket), HasSubstr(prefix + "1_1200x1200_dpi"));
        EXPECT_EQ(ReadWords(*Read(ticket).Get(), kFeatureQuality)[0], 1);
    }
}

// The reader's own store doesn't have the paper: the ticket alone tells it.
TEST_F(ModelForms, CustomPapersKeepNameAndLength) {
    for (const DWORD flags : {0u, kCapabilityPrivateSchema}) {
        printer.configurator.SetCapabilityFlags(flags);
        // The second name begins with a digit, holds a character of two UTF-16 units and contains
        // _a32_, which is how a space is written in ticket names ("2 forms" becomes _2_a32_forms).
        // It must come back as typed, not with a space in that place.
        for (const LPCWSTR name : {u"Shop sign (A)", u"2-up_a32_ \U0001F5A8"}) {
            const CDevModeHolder settings = printer.Defaults();
            auto scaling = ReadBlock<ScalingData>(settings.Get(), kFeatureScaling);
            scaling.Type = kScalingFitToPage;
            // Id, length and width, the sizes in tenths of a millimetre. The assignment replaces
            // the whole target, name included, so the name has to be set after it.
            scaling.Target = {kUserCustomPaper, 30000, 2000};
            SetFieldText(scaling.Target.Name, name);
            WriteBlock(settings.Get(), kFeatureScaling, scaling);

            const CDevModeHolder read = Read(Write(*settings.Get()));
            const auto target = ReadBlock<ScalingData>(read.Get(), kFeatureScaling).Target;
            EXPECT_EQ(ToUtf8(FieldText(target.Name)), ToUtf8(name));
            EXPECT_EQ(target.Length, 30000);
        }
    }
}

TEST_F(ModelForms, ALengthWithinTheLimitsIsWrittenBack) {
    control.SetAttribute(u"CustomPaper", {}, u"MAXHEIGHT", u"65535");
    // In tenths of a millimetre these are 30000 and 65535. The latter is the most that 16 bits can
    // hold, and taken as a signed number it would be -1.
    for (const std::string microns : {"3000000", "6553500"}) {
        const TicketText ticket(
            "<psf:Feature name='psk:PageMediaSize'><psf:Option name='psk:CustomMediaSize'>"
            "<psf:ScoredProperty name='psk:MediaSizeHeight'><psf:Value>" +
            microns + "</psf:Value></psf:ScoredProperty></psf:Option></psf:Feature>");
        const CDevModeHolder settings = Read(LoadDocument(ticket.Text()));
        EXPECT_THAT(TextOf(Write(*settings.Get())), HasSubstr(">" + microns + "<"));
    }
}

// Its options have no keywords, so only a model that shows it as a list can tell them.
TEST_F(ModelForms, ACheckBoxWithoutKeywordsStays) {
    const Document ticket = printer.MakeTicket(core);
    ASSERT_THAT(TextOf(ticket), HasSubstr("DocumentFineEdge\"><psf:Option name=\"ns0000:On\""));
    // This has to follow the making of the ticket, which must come from the model with a list and
    // be read by the one with a check box.
    control.SetAttribute(u"FineEdge", {}, u"CHECKBOX", u"true");
    EXPECT_EQ(ReadBlock<WORD>(Read(ticket).Get(), kFeatureFineEdge), 1);
}

TEST_F(ModelForms, MemoryIsOfferedAsFarAsTheModelSays) {
    // Makes the capabilities anew at each call, so that the second call sees the changed limit.
    // The number is the Value inside the MaxValue property of the parameter's definition.
    const auto offered = [this] {
        CPSParser capabilities;
        capabilities.Attach(printer.MakeCapabilities(core, nullptr).Get());
        const XmlNode definition =
            capabilities.GetParameterDef(Private(u"JobAvailableMemoryData")).GetNode();
        const XmlNode maximum =
            capabilities.FindChild(definition, u"Property", kFrameworkNamespace, u"MaxValue");
        return CPSValue(capabilities, capabilities.FindChild(maximum, u"Value")).GetIntValue();
    };
    EXPECT_EQ(offered(), 64) << "what the printer can have";
    control.SetAttribute(u"AvailableMemory", {}, u"MAX", u"32");
    EXPECT_EQ(offered(), 32);
}

// --- What the sample host and the entry points never ask ---

TEST_F(ModelForms, APaperThatOnlyTheHostKnows) {
    // The local class below can use this only because it is a compile-time constant.
    constexpr WORD kForm = 200;
    struct HostWithAForm : PlainConfigurator {
        // Fills the geometry even for a value it doesn't know, and only the result tells whether
        // it counts. InitFromValue has to heed that result, so 201 must come out invalid.
        bool GetPaperGeometry(DWORD value, PaperGeometry* geometry) override {
            *geometry = {.Left = 60, .Top = 30, .Width = 2479, .Height = 3508, .Metric = true};
            SetFieldText(geometry->Name, u"2 forms");
            return value == kForm;
        }
    } forms;
    EXPECT_FALSE(PaperSizeInfo::InitFromValue(&forms, kForm + 1).valid);

    constexpr PaperSizeNames kNames = {Private(u"ID"),   Private(u"Width"), Private(u"Height"),
                                       Private(u"Name"), Private(u"X"),     Private(u"Y")};
    TicketText ticket;
    const CPSOption option = CPSOption::Create(*ticket.Parser());
    WritePaperSizeOption(option, kNames, PaperSizeInfo::InitFromValue(&forms, kForm));
    std::vector<std::string> written;
    for (const PSKeyword name : kNames)
        written.push_back(ToUtf8(GetScoredText(option, name).value()));
    // The offsets show 300 units to an inch: 60 units are 5080 microns and 30 are 2540. The width
    // of 2479 units is about 209889 microns and the height of 3508 about 297011; these two come
    // out rounded to tenths of a millimetre, the offsets don't.
    EXPECT_THAT(written, testing::ElementsAre("200", "209900", "297000", "ns0000:_2_a32_forms",
                                              "5080", "2540"));
}

TEST_F(ModelForms, ASettingIsWrittenOnlyForThoseWhoKnowIt) {
    const auto punch = CreateFeatureCore(&printer.configurator, kFeatureHolePunching);
    // The hole punching core meets one ticket that names its feature and one that names another.
    // Its answer has to agree with what it writes, so a refusal must leave the target without the
    // feature.
    for (const std::string feature : {"DocumentHolePunch", "DocumentFineEdge"}) {
        TicketText known("<psf:Feature name='ns0000:" + feature + "'/>");
        TicketText ticket;
        const bool isKnown = feature == "DocumentHolePunch";
        EXPECT_EQ(punch->ConvertDevModeToPrintTicketIfSupported(
                      known.Parser(), printer.Defaults().Get(), ticket.Parser()),
                  isKnown);
        EXPECT_EQ(ticket.Parser()->GetFeature(Private(u"DocumentHolePunch")).IsValid(), isKnown);
    }
}

}  // namespace
