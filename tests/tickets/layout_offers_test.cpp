// Capabilities tell what the model and its settings allow, and no more.
#include "tests/tickets/core_cases.h"

namespace {

using testing::HasSubstr;
using testing::Not;

// A row names the printer, the feature, the texts that its capabilities must hold and those they
// must not. The first row also stores words, and its overlap of 77 has to show up in the document.
// Texts that end with the closing of a tag match only an element with nothing after its name.
const ExpectedOffer kCases[] = {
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
    // Limits of custom sizes: the model's, or the usual ones. Stored papers are offered too.
    {u"c1", kFeaturePaperSize, {">90000<", ">457000<", ">Banner 210 x 450<"}},
    {u"m1", kFeaturePaperSize, {">21500<", ">264200<", ">408900<"}},
};

using LayoutOffers = CoreCases;

TEST_F(LayoutOffers, FollowTheModel) {
    ExpectOffers(kCases);
}

TEST_F(LayoutOffers, FitToPageIsTheModelsChoice) {
    control.SetAttribute(u"Scaling", {}, u"FITPAGE", u"false");
    SamplePrinter printer(host, u"c1");
    printer.configurator.Load();
    const CDevModeHolder settings = printer.Defaults();
    const auto core = CreateFeatureCore(&printer.configurator, kFeatureScaling);
    TicketText document;
    // This has to stop the test on failure: a failed call could leave a document without
    // FitToPage, and the check of its absence would then pass for the wrong reason.
    ASSERT_TRUE(core->GetPrintCapabilities(settings.Get(), document.Parser()));
    EXPECT_THAT(document.Text(), Not(HasSubstr("FitToPage")));
    // Type 0 is fit to page. Settings can hold it even where the model doesn't offer it, and the
    // conversion has to refuse them instead of writing an option that the capabilities lack.
    PutWords(*settings.Get(), {kFeatureScaling, {0}});
    EXPECT_FALSE(core->ConvertDevModeToPrintTicket(settings.Get(), document.Parser()));
}

}  // namespace
