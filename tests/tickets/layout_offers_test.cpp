// Capabilities tell what the model and its settings allow, and no more.
#include "tests/tickets/core_fixture.h"

namespace {

using testing::HasSubstr;
using testing::Not;

struct Case {
    LPCWSTR printer;
    DWORD id;
    std::vector<const char*> says;
    std::vector<const char*> isSilentOn = {};
    std::vector<WORD> setting = {};
};

const Case kCases[] = {
    {u"c1",
     kFeatureLayoutOptions,
     {"psk:None", "PreFormattedFold\"", "DivideInToSets", "DocumentBindingGutter", ">77<"},
     {},
     {0, 1, 0, 0, 1, 77}},
    {u"m1",
     kFeatureLayoutOptions,
     {"psk:Booklet", "SingleLine\"/>", "RightBottom\"/>", "PosterOverlap"},
     {"PreFormatted", "DocumentFoldMethod", "Gutter"}},
    {u"c1", kFeatureOrientation, {"ReverseLandscape", "Portrait90"}, {"ReversePortrait"}},
    {u"m1", kFeatureOrientation, {"Landscape90"}, {"Reverse", "Mirror"}},
    {u"c1", kFeatureDuplex, {"Two-sided, long edge", ">Auto<"}, {"ns0000:PrinterDefault"}},
    {u"m1", kFeatureDuplexManual, {"TwoSidedShortEdge", ">Manual<"}},
    {u"c1", kFeatureScaling, {"FitToPage", "PageScalingTargetMediaSizeId", "TopLeft\"/>"}},
    {u"c1", kFeatureEcoPrintingPreview, {">Preview before printing<"}},
    {u"m1", kFeatureCopies, {">99<"}},
    {u"c1", kFeatureGrayCopies, {">999<", "DocumentCopiesSettingMonoCopies"}},
    {u"m1", kFeatureColorMode, {"psk:Grayscale"}, {"psk:Color"}},
    // Limits of custom sizes: the model's, or the usual ones. Stored papers are offered too.
    {u"c1", kFeaturePaperSize, {">90000<", ">457000<", ">Banner 210 x 450<"}},
    {u"m1", kFeaturePaperSize, {">21500<", ">264200<", ">408900<"}},
};

using LayoutOffers = TicketTest;

TEST_F(LayoutOffers, FollowTheModel) {
    for (const Case& row : kCases) {
        SCOPED_TRACE(ToUtf8(row.printer) + " " + NameOf(row.id));
        SamplePrinter printer(host, row.printer);
        printer.configurator.SetCapabilityFlags(0);
        const CDevModeHolder settings = printer.Defaults();
        PutWords(*settings.Get(), {row.id, row.setting});
        const auto core = CreateFeatureCore(&printer.configurator, row.id);
        TicketText capabilities;
        ASSERT_TRUE(core->GetPrintCapabilities(settings.Get(), capabilities.Parser()));
        const std::string text = capabilities.Text();
        for (const char* part : row.says) EXPECT_THAT(text, HasSubstr(part));
        for (const char* part : row.isSilentOn) EXPECT_THAT(text, Not(HasSubstr(part)));

        // Written once more, they define nothing twice.
        ASSERT_TRUE(core->GetPrintCapabilities(settings.Get(), capabilities.Parser()));
        EXPECT_EQ(capabilities.Text().size(), text.size());
    }
}

TEST_F(LayoutOffers, FitToPageIsTheModelsChoice) {
    control.SetAttribute(u"Scaling", {}, u"FITPAGE", u"false");
    SamplePrinter printer(host, u"c1");
    printer.configurator.Load();
    const CDevModeHolder settings = printer.Defaults();
    const auto core = CreateFeatureCore(&printer.configurator, kFeatureScaling);
    TicketText document;
    ASSERT_TRUE(core->GetPrintCapabilities(settings.Get(), document.Parser()));
    EXPECT_THAT(document.Text(), Not(HasSubstr("FitToPage")));
    PutWords(*settings.Get(), {kFeatureScaling, {0}});
    EXPECT_FALSE(core->ConvertDevModeToPrintTicket(settings.Get(), document.Parser()));
}

}  // namespace
