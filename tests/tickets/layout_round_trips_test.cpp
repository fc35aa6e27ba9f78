// Settings that are whole records travel in tickets without a loss.
#include <cstring>

#include "blocks/layout_blocks.h"
#include "core/arrays.h"
#include "tests/tickets/core_cases.h"

namespace {

// Layout: type, pages a side, border, order, poster, overlap, fold, sheets a set, full size,
// gutter, right binding, and inside a booklet pages a side, border, order.
const RoundTrip kColorDevice[] = {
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
};

// Duplex goes through kFeatureDuplexManual here, where the color device uses kFeatureDuplex. In
// {2, 1, 0, 0, 2, 100} the second 2 stands for a poster of 3 x 3 sheets, and 100 is the overlap.
const RoundTrip kSmallDevice[] = {
    {{kFeatureLayoutOptions, {1, 4, 8, 2}}},
    {{kFeatureLayoutOptions, {2, 1, 0, 0, 2, 100}}},
    {{kFeatureLayoutOptions, {3}}},
    {{kFeatureDuplexManual, {1, 0}}},
    {{kFeatureDuplexManual, {2, 1}}},
    {{kFeatureOrientation, {1, 90, 0}}},
    {{kFeatureCopies, {99}}},
};

// Adds to the written tables the cases that only the printer can list: CheckAll runs a table and
// then the papers that ListPapers finds on a printer of the same name. Tests that change the
// control data load the configurator themselves before they create a core.
class LayoutRoundTrips : public CoreCases {
protected:
    // Every paper that can be chosen, the stored ones of c1 included, as paper and as the one that
    // pages are fitted to.
    static std::vector<RoundTrip> ListPapers(SamplePrinter& printer) {
        const CDevModeHolder defaults = printer.Defaults();
        CCoreArrayEx<std::int64_t> values;
        defaults->GetVisibleOptions(kFeaturePaperSize, &values);
        values.Add(kDeviceCustomPaper);
        std::vector<RoundTrip> cases;
        for (const LONGLONG value : values) {
            // Only the id is set and the other members start at zero. CompletePaperSize has to
            // supply them, and a value that it can't complete is left out.
            PaperSizeData paper = {static_cast<WORD>(value)};
            const WORD current = ReadWords(*defaults.Get(), kFeaturePaperSize)[0];
            // Skipping the current paper drops its scaling case too, not just its paper case.
            if (value == current || !printer.configurator.CompletePaperSize(&paper)) continue;
            std::vector<WORD> words(sizeof(paper) / sizeof(WORD));
            // The copy needs PaperSizeData to be plain data of a whole number of WORDs: the
            // division above rounds down, so an odd size would make it write past the end of the
            // vector.
            std::memcpy(words.data(), &paper, sizeof(paper));
            cases.push_back({{kFeaturePaperSize, words}});
            if (!printer.configurator.GetFeatureNode(kFeatureScaling)) continue;
            // In a scaling record the paper starts at word 4, after the type, the percentage and
            // two switches, so four words go in front. The paper case above already has its own
            // copy of the words.
            words.insert(words.begin(), {kScalingFitToPage, 100, 0, 0});
            cases.push_back({{kFeatureScaling, words}});
        }
        return cases;
    }

    void CheckAll(LPCWSTR name, std::span<const RoundTrip> settings) {
        ExpectRoundTrips(name, settings);
        SamplePrinter printer(host, name);
        ExpectRoundTrips(name, ListPapers(printer));
    }
};

TEST_F(LayoutRoundTrips, ColorDevice) {
    CheckAll(u"c1", kColorDevice);
}

TEST_F(LayoutRoundTrips, TheModelLimitsTheBindingMargin) {
    // The margin of 2800 used below lies under this limit but far above the 500 that an oversized
    // margin is cut to in the odd tickets, so it survives only if the model's own limit is heeded.
    control.SetAttribute(u"BookletOptions", {}, u"MAXGUTTER", u"3000");
    SamplePrinter printer(host, u"c1");
    printer.configurator.Load();
    const CDevModeHolder wide = printer.Defaults();
    PutWords(*wide.Get(), {kFeatureLayoutOptions, {3, 1, 0, 0, 1, 40, 0, 15, 0, 2800}});
    ExpectRoundTrip(printer, *wide.Get(), kFeatureLayoutOptions);
}

TEST_F(LayoutRoundTrips, ThePrintersOwnDuplexNeedsNoItem) {
    // The items name one-sided and long edge only. The printer's default has to be written, read
    // back and offered without an item of its own.
    control.AddConstraint(
        u"<feature name='Duplex'><item name='OneSided' value='0'/><item name='LongEdge' value='1'/>"
        u"</feature>");
    SamplePrinter printer(host, u"c1");
    printer.configurator.Load();
    const auto core = CreateFeatureCore(&printer.configurator, kFeatureDuplex);
    const CDevModeHolder settings = printer.Defaults();
    TicketText ticket;
    ASSERT_TRUE(core->ConvertDevModeToPrintTicket(settings.Get(), ticket.Parser()));
    // The ticket is read into the settings it came from, so the default must come back as itself
    // and not as plain one-sided.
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
    // An empty element is enough: what counts is that the ticket names the parameter, not that it
    // has a value.
    TicketText knowing("<psf:ParameterInit name='psk:JobCopiesAllDocuments'/>");
    TicketText other;
    TicketText ticket;
    // The refusal is tried first, while the ticket is still empty. After a successful conversion
    // it would hold the copies, and the comparison with the untouched document would fail.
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
