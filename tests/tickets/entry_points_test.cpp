// The five operations answer clearly when something is missing, and leave everything as it was.
#include "blocks/block_access.h"
#include "blocks/job_blocks.h"
#include "platform/machine/clock.h"
#include "platform/machine/last_error.h"
#include "platform/text/base64.h"
#include "printticket/ps_parameters.h"
#include "tests/tickets/core_fixture.h"
#include "tests/tickets/schema_check.h"

namespace {

using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

constexpr HRESULT kNoPrintTicket = ResultCode(0x80040003);
// The top bit is set, so FAILED holds for it and ToSettings expects no buffer along with it.
constexpr HRESULT kNoSettings = ResultCode(0xFFFFFFFF);

// Calls the five operations on one printer, with a ticket of its defaults and the same defaults as
// bytes. CallAll puts them through one condition after another, while ToTicket and ToSettings
// serve single conversions.
class EntryPoints : public TicketTest {
protected:
    // The order is that of the calls in CallAll, and the expected values in HostFailures are
    // listed by it. The comparison takes the five answers at once.
    struct Results {
        HRESULT toTicket;
        HRESULT toSettings;
        HRESULT capabilities;
        HRESULT validate;
        HRESULT check;
        friend bool operator==(const Results&, const Results&) = default;
    };

    HRESULT ToTicket(const Bytes& settings, IXMLDOMDocument2* document) {
        return core.PSConvertDevModeToPrintTicket(
            printer.handle, static_cast<DWORD>(settings.size()),
            reinterpret_cast<const DEVMODEW*>(settings.data()), document);
    }

    // Without success there is no buffer.
    HRESULT ToSettings(IXMLDOMDocument2* ticket, const Bytes& settings, Bytes* converted = {}) {
        // Size and pointer start with values that are neither zero nor null. An operation that
        // fails without clearing them is therefore noticed by the two checks after the call.
        DWORD size = 1;
        auto* output = reinterpret_cast<DEVMODEW*>(&size);
        const HRESULT result = core.PSConvertPrintTicketToDevMode(
            printer.handle, ticket, static_cast<DWORD>(settings.size()),
            reinterpret_cast<const DEVMODEW*>(settings.data()), &size, &output);
        EXPECT_EQ(output != nullptr, SUCCEEDED(result));
        EXPECT_EQ(size != 0, SUCCEEDED(result));
        const auto* bytes = reinterpret_cast<const BYTE*>(output);
        // After a failure size is 0 and the range is empty, so the caller's bytes are emptied too
        // and don't keep an earlier result.
        if (converted) converted->assign(bytes, bytes + size);
        // The buffer belongs to the caller and comes from the COM allocator. A null pointer is
        // allowed here, so the failing cases need no branch.
        CoTaskMemFree(output);
        return result;
    }

    // Runs prepare anew before each operation, because a forced failure may be used up by the one
    // before. It suits only conditions under which the capabilities fail, since their pointer has
    // to stay null.
    template <class Prepare>
    Results CallAll(Prepare prepare) {
        // The text is taken before the first call and compared after the last, so an operation
        // that fails halfway may not leave traces in the ticket.
        const std::string text = TextOf(ticket);
        Results results;
        prepare();
        results.toTicket = ToTicket(defaults, ticket.Get());
        prepare();
        results.toSettings = ToSettings(ticket.Get(), defaults);
        prepare();
        IXMLDOMDocument2* capabilities = nullptr;
        results.capabilities = core.PSGetPrintCapabilities(printer.handle, nullptr, &capabilities);
        EXPECT_EQ(capabilities, nullptr);
        prepare();
        results.validate = core.PSValidatePrintTicket(printer.handle, ticket.Get());
        prepare();
        results.check = core.PSCheckPrintTicket(printer.handle, ticket.Get());
        // Forced failures that weren't used up end here and don't reach the next case.
        control.Reset();
        EXPECT_EQ(TextOf(ticket), text);
        return results;
    }

    // Members are initialised in the order of their declaration, and the ticket and the defaults
    // are made from the printer, so it has to stay first.
    SamplePrinter printer{host, u"c1"};
    const Document ticket = printer.MakeTicket(core);
    const Bytes defaults = BytesOf(*printer.Defaults().Get());
};

TEST_F(EntryPoints, HostFailures) {
    const Results noPrinter = {E_OUTOFMEMORY, E_OUTOFMEMORY, E_OUTOFMEMORY, E_OUTOFMEMORY,
                               E_OUTOFMEMORY};
    for (LPCWSTR operation : {u"GetConfigurator", u"Load"})
        EXPECT_EQ(CallAll([&] { control.FailNext(operation); }), noPrinter) << ToUtf8(operation);

    // First no defaults, then defaults but no other object.
    const Results noSettings = {E_FAIL, kNoSettings, kNoSettings, E_FAIL, S_OK};
    for (int made : {0, 1})
        EXPECT_EQ(CallAll([&] { control.FailNext(u"CreateDevMode", 9, made); }), noSettings);
    control.FailNext(u"CreateDevMode", 9);
    // CallAll sees only the results, so one more call is made for the error code. It is asked for
    // directly afterwards, before anything else can set another.
    ToTicket(defaults, ticket.Get());
    EXPECT_EQ(GetLastError(), ERROR_NOT_ENOUGH_MEMORY);
}

TEST_F(EntryPoints, MissingArguments) {
    DWORD size = 0;
    DEVMODEW* output = nullptr;
    const auto* input = reinterpret_cast<const DEVMODEW*>(defaults.data());
    const DWORD length = static_cast<DWORD>(defaults.size());
    // Each call lacks one thing and is sound otherwise, so the refusal can only come from that
    // one. A null ticket isn't among the cases for capabilities, because other tests pass it with
    // success; just the place for the result is required.
    const HRESULT results[] = {
        core.PSConvertDevModeToPrintTicket(printer.handle, length, input, nullptr),
        core.PSConvertDevModeToPrintTicket(printer.handle, length, nullptr, ticket.Get()),
        core.PSConvertDevModeToPrintTicket(printer.handle, 0, input, ticket.Get()),
        ToTicket(defaults, NewDocument().Get()),  // nowhere to put it
        core.PSConvertPrintTicketToDevMode(printer.handle, nullptr, length, input, &size, &output),
        core.PSConvertPrintTicketToDevMode(printer.handle, ticket.Get(), length, nullptr, &size,
                                           &output),
        core.PSConvertPrintTicketToDevMode(printer.handle, ticket.Get(), length, input, nullptr,
                                           &output),
        core.PSConvertPrintTicketToDevMode(printer.handle, ticket.Get(), length, input, &size,
                                           nullptr),
        core.PSGetPrintCapabilities(printer.handle, ticket.Get(), nullptr),
        core.PSValidatePrintTicket(printer.handle, nullptr),
        core.PSCheckPrintTicket(printer.handle, nullptr),
    };
    EXPECT_THAT(results, testing::Each(E_INVALIDARG));
}

// DEVMODEs come from applications: their size words are only claims.
TEST_F(EntryPoints, DevModeSizes) {
    // Changes the two size words and the real length independently. A negative extraBytes wraps
    // around when it is added to the unsigned size and still gives the right sum. The resize comes
    // before the cast because it may move the bytes.
    const auto change = [this](int extraWord, int publicWord, int extraBytes) {
        Bytes bytes = defaults;
        bytes.resize(bytes.size() + extraBytes);
        auto* devMode = reinterpret_cast<DEVMODEW*>(bytes.data());
        devMode->dmDriverExtra = static_cast<WORD>(devMode->dmDriverExtra + extraWord);
        devMode->dmSize = static_cast<WORD>(devMode->dmSize + publicWord);
        return bytes;
    };
    // One more in dmDriverExtra claims a byte that isn't there, one less in dmSize cuts the public
    // part, and a missing last byte breaks a claim that was right. With -1 in both the word and
    // the length the sizes agree, but the private part is too short for this driver. A single byte
    // can't even hold the size words.
    const struct {
        Bytes settings;
        HRESULT result;
    } kCases[] = {
        {defaults, S_OK},
        {change(64, 0, 64), S_OK},  // of a later version of the driver
        {change(1, 0, 0), E_INVALIDARG},
        {change(0, -1, 0), E_INVALIDARG},
        {change(0, 0, -1), E_INVALIDARG},
        {change(-1, 0, -1), E_INVALIDARG},
        {Bytes(1), E_INVALIDARG},
    };
    for (const auto& row : kCases) {
        SCOPED_TRACE(&row - kCases);
        Bytes converted;
        EXPECT_EQ(ToSettings(ticket.Get(), row.settings, &converted), row.result);
        // Settings that are 64 bytes longer are accepted, but come back in the driver's own size.
        EXPECT_EQ(converted.size(), row.result == S_OK ? defaults.size() : 0);
        EXPECT_EQ(ToTicket(row.settings, NewTicket().Get()), row.result);
    }
}

TEST_F(EntryPoints, SettingsOfOtherOrigin) {
    for (ForeignDevMode kind :
         {ForeignDevMode::kOtherDriver, ForeignDevMode::kShort, ForeignDevMode::kOversizedHeader,
          ForeignDevMode::kPublicOnly, ForeignDevMode::kUnterminatedTexts,
          ForeignDevMode::kOutOfRangeFields}) {
        SCOPED_TRACE(static_cast<int>(kind));
        const Bytes settings = control.MakeForeign(u"c1", kind);
        const Document document = NewTicket();
        // A kind may be refused, and then nothing more is asked of it. Those that are accepted
        // must come at or after kUnterminatedTexts, so this relies on the order of the
        // enumerators.
        if (FAILED(ToTicket(settings, document.Get()))) continue;
        EXPECT_GE(kind, ForeignDevMode::kUnterminatedTexts);
        EXPECT_THAT(SchemaFaults(document.Get(), "PrintTicket"), IsEmpty());
        EXPECT_EQ(ToSettings(document.Get(), settings), S_OK);
    }
}

TEST_F(EntryPoints, ValidationWritesASoundTicket) {
    // Labels can't be printed on both sides.
    const Document document = LoadDocument(
        "<p:PrintTicket xmlns:p='http://schemas.microsoft.com/windows/2003/08/printing/"
        "printschemaframework' xmlns:k='http://schemas.microsoft.com/windows/2003/08/printing/"
        "printschemakeywords' xmlns:own='http://schemas.velmora.example/windows/2003/08/printing/"
        "VELMORAPRINTER'>"
        "<p:Feature name='k:PageMediaType'><p:Option name='own:Labels'/></p:Feature>"
        "<p:Feature name='k:JobDuplexAllDocumentsContiguously'>"
        "<p:Option name='k:TwoSidedLongEdge'/></p:Feature></p:PrintTicket>");
    // The ticket binds the namespaces to p, k and own instead of the usual psf and psk, so names
    // have to be found by their namespace and not by their prefix.
    EXPECT_EQ(core.PSValidatePrintTicket(printer.handle, document.Get()), S_PT_NO_CONFLICT);
    EXPECT_THAT(SchemaFaults(document.Get(), "PrintTicket"), IsEmpty());
    CPSParser validated;
    validated.Attach(document.Get());
    const bool isLabels =
        validated.GetOption(Public(u"PageMediaType")).GetName() == Private(u"Labels");
    const PrintSchemaName duplex =
        validated.GetOption(Public(u"JobDuplexAllDocumentsContiguously")).GetName();
    // Which of the two gives way is left open; only both together are wrong.
    EXPECT_FALSE(isLabels && duplex == Public(u"TwoSidedLongEdge"));

    for (const Document& empty : {NewTicket(), NewDocument(), LoadDocument("<other/>")}) {
        EXPECT_EQ(core.PSValidatePrintTicket(printer.handle, empty.Get()), kNoPrintTicket);
        EXPECT_EQ(core.PSCheckPrintTicket(printer.handle, empty.Get()), kNoPrintTicket);
    }
}

// The queue keeps what it was given before the driver was replaced.
TEST_F(EntryPoints, ValidationStandsAQueueWithOtherSettings) {
    for (ForeignDevMode kind : {ForeignDevMode::kOtherDriver, ForeignDevMode::kPublicOnly}) {
        // The foreign settings go into the queue itself. The ticket was made when the fixture was
        // built, so it is still that of the proper defaults.
        FindPrinterQueue(printer.configurator.GetQueueName())->devMode =
            control.MakeForeign(u"c1", kind);
        EXPECT_EQ(core.PSValidatePrintTicket(printer.handle, ticket.Get()), S_PT_NO_CONFLICT);
    }
}

TEST_F(EntryPoints, CapabilitiesFillAnEmptyDocument) {
    const Document document = NewDocument();
    IXMLDOMDocument2* same = document.Get();
    EXPECT_EQ(core.PSGetPrintCapabilities(printer.handle, nullptr, &same), S_OK);
    EXPECT_THAT(SchemaFaults(document.Get(), "PrintCapabilities"), IsEmpty());
}

// Capabilities are kept and sent by applications.
TEST_F(EntryPoints, SnapshotHoldsNoSecrets) {
    // Makes new capabilities at each call and follows the definition of the parameter to its
    // DefaultValue property and the Value in it, whose text is Base64 of the settings.
    const auto snapshot = [this] {
        CPSParser capabilities;
        capabilities.Attach(printer.MakeCapabilities(core, nullptr).Get());
        const CPSParameterDef definition =
            capabilities.GetParameterDef(Private(u"PageDevmodeSnapshot"));
        const XmlNode text = capabilities.FindChild(definition.GetNode(), u"Property",
                                                    kFrameworkNamespace, u"DefaultValue");
        return DecodeBase64(
            ToUtf8(CDomParser::GetNodeText(capabilities.FindChild(text, u"Value"))));
    };
    // Without secrets the snapshot equals the defaults byte for byte, so nothing else may be
    // blanked.
    EXPECT_EQ(snapshot(), defaults);

    control.SetAttribute(u"DefaultDEVMODE", u"JobAccounting", u"PASS", u"Hidden1");
    control.SetAttribute(u"DefaultDEVMODE", u"JobAccounting", u"PIN", u"8431");
    control.SetAttribute(u"DefaultDEVMODE", u"PrintMode", u"PASS", u"Hidden2");
    AdvanceClock(3'600'000);  // defaults are kept for a while
    const CDevModeHolder settings = printer.Defaults();
    // Proves that a password did arrive in the settings. Otherwise the search below would find
    // nothing for the wrong reason.
    ASSERT_NE(ReadBlock<JobAccountingData>(settings.Get(), kFeatureJobAccounting).Password[0], 0);
    const Bytes bytes = snapshot();
    // An empty or shortened snapshot would pass the search as well, so the size has to be that of
    // the settings.
    ASSERT_EQ(bytes.size(), settings->GetSize());
    const std::u16string_view text(reinterpret_cast<const char16_t*>(bytes.data()),
                                   bytes.size() / 2);
    for (std::u16string_view secret : {u"Hidden1", u"8431", u"Hidden2"})
        EXPECT_EQ(text.find(secret), text.npos);
}

}  // namespace
