// Settings that are whole records travel in tickets without a loss.
#include <cstring>

#include "blocks/layout_blocks.h"
#include "core/arrays.h"
#include "tests/tickets/core_fixture.h"

namespace {

struct Case {
    SettingWords setting;
    SettingWords context = {};  // what it depends on
};

// Layout: type, pages a side, border, order, poster, overlap, fold, sheets a set, full size,
// gutter, right binding, and inside a booklet pages a side, border, order.
const Case kColorDevice[] = {
    {{kFeatureLayoutOptions, {1, 1, 0, 2}}},
    {{kFeatureLayoutOptions, {1, 2, 8, 1}}},
    {{kFeatureLayoutOptions, {1, 5, 10, 3}}},
    {{kFeatureLayoutOptions, {0, 1, 9}}},
    {{kFeatureLayoutOptions, {2, 1, 0, 0, 3, 254}}},
    {{kFeatureLayoutOptions, {2, 1, 0, 0, 1, 0, 0, 15, 0, 0, 0, 1, 8}}},
    {{kFeatureLayoutOptions, {3, 1, 0, 0, 1, 40, 1, 5, 1, 500, 1, 2, 7, 3}}},
    {{kFeatureLayoutOptions, {3, 1, 0, 0, 1, 40, 0, 15, 0, 13}}, {kFeatureBookletFinishing, {2}}},
    {{kFeatureLayoutOptions, {4}}, {kFeatureBookletFinishing, {1}}},
    {{kFeatureDuplex, {1, 1}}},
    {{kFeatureDuplex, {2, 0}}},
    {{kFeatureDuplex, {0, 0}}},
    {{kFeatureOrientation, {2, 0, 1}}},
    {{kFeatureOrientation, {1, 180, 0}}},
    {{kFeatureOrientation, {2, 90, 1}}},
    {{kFeatureScaling, {1, 25}}},
    {{kFeatureScaling, {1, 400}}},
    {{kFeaturePaperSize, {256, 3333, 1111, u'C', u'u', u's', u't', u'o', u'm', 0}}},
    {{kFeatureCopies, {999}}},
    {{kFeatureColorCopies, {0}}},
    {{kFeatureGrayCopies, {500}}},
    {{kFeatureDocumentType, {4}}},
    {{kFeatureColorMode, {0, 0}}},
    {{kFeatureColorMode, {1, 1}}},
    {{kFeatureAdjustmentLevels, {0, 100, 1, 99, 51, 49}}},
    // Method, intent, RGB table, regional table, who converts, profile.
    {{kFeatureAdjustmentColorMatching, {1, 3}}},
    {{kFeatureAdjustmentColorMatching, {2, 2, 3}}},
    {{kFeatureAdjustmentColorMatching, {3, 1, 0, 1}}},
    {{kFeatureAdjustmentColorMatching, {4, 2, 0, 2, 1, u'm', u'y', u' ', u'\x4E2D', 0}}},
    {{kFeatureQuality, {1, 1}}},
    {{kFeatureQuality, {2, 0}}},
    {{kFeaturePageColorMono, {0, u'1', u'-', u'3', u',', u'7', 0}}},
    // Size, angle, first page only, style, colour in two words, text.
    {{kFeatureWatermark, {400, 0xFFA6, 1, 3, 0x6699, 0x33, u'&', u'<', u'\x4E2D', 0}}},
    {{kFeatureWatermark, {8, 0, 0, 0, 0, 0, u'<', u'd', u'r', u'a', u'f', u't', u'>', 0}}},
    {{kFeatureOverlay, {1, 1, u'c', u':', u'\\', u'a', 0}}},
    {{kFeatureOverlay, {2, 0, u'c', u':', u'\\', u'a', 0}}},
    {{kFeatureOutputForm, {1, u'c', u':', u'\\', u'a', 0}}},
};

const Case kSmallDevice[] = {
    {{kFeatureLayoutOptions, {1, 4, 8, 2}}},
    {{kFeatureLayoutOptions, {2, 1, 0, 0, 2, 100}}},
    {{kFeatureLayoutOptions, {3}}},
    {{kFeatureDuplexManual, {1, 0}}},
    {{kFeatureDuplexManual, {2, 1}}},
    {{kFeatureOrientation, {1, 90, 0}}},
    {{kFeatureCopies, {99}}},
};

class LayoutRoundTrips : public TicketTest {
protected:
    // The changed settings come out of their ticket, and say the same ticket again.
    void Check(SamplePrinter& printer, IDevMode& changed, DWORD id) {
        const auto core = CreateFeatureCore(&printer.configurator, id);
        const CDevModeHolder defaults = printer.Defaults();
        EXPECT_NE(core->Compare(defaults.Get(), &changed), u"") << "the case changes nothing";
        const std::string ticket = WriteTicket(*core, changed);
        TicketText written;
        ASSERT_TRUE(core->ConvertDevModeToPrintTicket(&changed, written.Parser()));
        ASSERT_TRUE(core->ConvertPrintTicketToDevMode(written.Parser(), defaults.Get())) << ticket;
        EXPECT_EQ(core->Compare(&changed, defaults.Get()), u"") << ticket;
        EXPECT_EQ(WriteTicket(*core, *defaults.Get()), ticket);

        // Nothing of it stays in a ticket that is written again.
        const CDevModeHolder others = printer.Defaults();
        ASSERT_TRUE(core->ConvertDevModeToPrintTicket(others.Get(), written.Parser()));
        EXPECT_EQ(written.Text(), WriteTicket(*core, *others.Get()));
    }

    // Every paper that can be chosen, the stored ones of c1 included, as paper and as the one that
    // pages are fitted to.
    static std::vector<Case> ListPapers(SamplePrinter& printer) {
        const CDevModeHolder defaults = printer.Defaults();
        CCoreArrayEx<std::int64_t> values;
        defaults->GetVisibleOptions(kFeaturePaperSize, &values);
        values.Add(kDeviceCustomPaper);
        std::vector<Case> cases;
        for (const LONGLONG value : values) {
            PaperSizeData paper = {static_cast<WORD>(value)};
            const WORD current = ReadWords(*defaults.Get(), kFeaturePaperSize)[0];
            if (value == current || !printer.configurator.CompletePaperSize(&paper)) continue;
            std::vector<WORD> words(sizeof(paper) / sizeof(WORD));
            std::memcpy(words.data(), &paper, sizeof(paper));
            cases.push_back({{kFeaturePaperSize, words}});
            if (!printer.configurator.GetFeatureNode(kFeatureScaling)) continue;
            words.insert(words.begin(), {kScalingFitToPage, 100, 0, 0});
            cases.push_back({{kFeatureScaling, words}});
        }
        return cases;
    }

    void CheckAll(LPCWSTR name, std::span<const Case> settings) {
        for (DWORD flags : {0u, kCapabilityPrivateSchema}) {
            SamplePrinter printer(host, name);
            printer.configurator.SetCapabilityFlags(flags);
            std::vector<Case> cases = ListPapers(printer);
            cases.insert(cases.end(), settings.begin(), settings.end());
            for (const Case& row : cases) {
                SCOPED_TRACE(NameOf(row.setting.id) + testing::PrintToString(row.setting.words) +
                             " with flags " + std::to_string(flags));
                const CDevModeHolder changed = printer.Defaults();
                if (row.context.id != 0) PutWords(*changed.Get(), row.context);
                PutWords(*changed.Get(), row.setting);
                Check(printer, *changed.Get(), row.setting.id);
            }
        }
    }
};

TEST_F(LayoutRoundTrips, ColorDevice) {
    CheckAll(u"c1", kColorDevice);
}

TEST_F(LayoutRoundTrips, TheModelLimitsTheBindingMargin) {
    control.SetAttribute(u"BookletOptions", {}, u"MAXGUTTER", u"3000");
    SamplePrinter printer(host, u"c1");
    printer.configurator.Load();
    const CDevModeHolder wide = printer.Defaults();
    PutWords(*wide.Get(), {kFeatureLayoutOptions, {3, 1, 0, 0, 1, 40, 0, 15, 0, 2800}});
    Check(printer, *wide.Get(), kFeatureLayoutOptions);
}

TEST_F(LayoutRoundTrips, ThePrintersOwnDuplexNeedsNoItem) {
    control.AddConstraint(
        u"<feature name='Duplex'><item name='OneSided' value='0'/><item name='LongEdge' value='1'/>"
        u"</feature>");
    SamplePrinter printer(host, u"c1");
    printer.configurator.Load();
    const auto core = CreateFeatureCore(&printer.configurator, kFeatureDuplex);
    const CDevModeHolder settings = printer.Defaults();
    TicketText ticket;
    ASSERT_TRUE(core->ConvertDevModeToPrintTicket(settings.Get(), ticket.Parser()));
    ASSERT_TRUE(core->ConvertPrintTicketToDevMode(ticket.Parser(), settings.Get()));
    EXPECT_EQ(ReadWords(*settings.Get(), kFeatureDuplex)[0], kDuplexPrinterDefault);

    TicketText capabilities;
    ASSERT_TRUE(core->GetPrintCapabilities(settings.Get(), capabilities.Parser()));
    EXPECT_TRUE(
        capabilities.Parser()->GetOption(Private(u"JobDuplexPrinterDefault"), Private(u"On")));
}

// Copies are a parameter, where other settings are features.
TEST_F(LayoutRoundTrips, CopiesGoToTicketsThatKnowThem) {
    SamplePrinter printer(host, u"c1");
    const auto core = CreateFeatureCore(&printer.configurator, kFeatureCopies);
    const CDevModeHolder settings = printer.Defaults();
    PutWords(*settings.Get(), {kFeatureCopies, {7}});
    TicketText knowing("<psf:ParameterInit name='psk:JobCopiesAllDocuments'/>");
    TicketText other;
    TicketText ticket;
    EXPECT_FALSE(core->ConvertDevModeToPrintTicketIfSupported(other.Parser(), settings.Get(),
                                                              ticket.Parser()));
    EXPECT_EQ(ticket.Text(), other.Text());
    EXPECT_TRUE(core->ConvertDevModeToPrintTicketIfSupported(knowing.Parser(), settings.Get(),
                                                             ticket.Parser()));
    EXPECT_THAT(ticket.Text(), testing::HasSubstr(">7<"));
}

TEST_F(LayoutRoundTrips, SmallDevice) {
    CheckAll(u"m1", kSmallDevice);
}

}  // namespace
