// Tickets of any origin: what they say of settings that are whole records becomes a sound setting,
// or the conversion fails and the settings stay as they were.
#include "tests/tickets/core_fixture.h"

namespace {

std::string Scored(std::string_view name, std::string_view value) {
    return "<psf:ScoredProperty name='" + std::string(name) + "'><psf:Value>" + std::string(value) +
           "</psf:Value></psf:ScoredProperty>";
}

// Options that differ by their values alone have no name.
std::string Feature(std::string_view name, std::string_view option, std::string_view content = {},
                    std::string_view nested = {}) {
    const std::string optionName = option.empty() ? "" : " name='" + std::string(option) + "'";
    return "<psf:Feature name='" + std::string(name) + "'><psf:Option" + optionName + ">" +
           std::string(content) + "</psf:Option>" + std::string(nested) + "</psf:Feature>";
}

std::string Parameter(std::string_view name, std::string_view value) {
    return "<psf:ParameterInit name='" + std::string(name) + "'><psf:Value>" + std::string(value) +
           "</psf:Value></psf:ParameterInit>";
}

std::string Pages(std::string_view pages) {
    return Feature("psk:DocumentNUp", "", Scored("psk:PagesPerSheet", pages));
}
std::string Poster(std::string_view sheets, std::string_view overlap = "50") {
    return Feature("psk:PagePoster", "",
                   Scored("psk:SheetsPerPage", sheets) + Scored("ns0000:PosterOverlap", overlap));
}
std::string Scale(std::string_view percentage) {
    return Feature("psk:PageScaling", "psk:CustomSquare", Scored("psk:Scale", percentage));
}
std::string CustomSize(std::string_view width, std::string_view height) {
    return Feature("psk:PageMediaSize", "psk:CustomMediaSize",
                   Scored("psk:MediaSizeWidth", width) + Scored("psk:MediaSizeHeight", height));
}
std::string Copies(std::string_view copies) {
    return Parameter("psk:JobCopiesAllDocuments", copies);
}
std::string GrayCopies(std::string_view copies) {
    return Copies("1") + Feature("ns0000:DocumentCopiesSetting", "ns0000:CopiesSetting",
                                 Scored("ns0000:MonoCopies", copies));
}

// A word of the record, by its place.
struct Word {
    int place;
    WORD value;
};

struct Case {
    DWORD id;
    std::string ticket;
    std::vector<Word> expected;     // none: refused
    std::vector<WORD> before = {};  // what the settings hold in place of the defaults
    DWORD flags = kCapabilityPrivateSchema;
};

std::string Levels(std::string_view option, std::string_view levels = {}) {
    return Feature("ns0000:DocumentColorAdjust", option, levels);
}
std::string Matching(std::string_view methods, std::string_view option = "ns0000:Manual") {
    return Feature("ns0000:DocumentColorMatching", option, "", methods);
}
std::string Profile(std::string_view file) {
    return Feature("ns0000:DocumentUserDefinedColor", "", Scored("ns0000:FileName", file));
}

std::string Watermark(std::string_view properties, std::string_view option = "psk:Text") {
    return Feature("psk:PageWatermark", option, properties);
}
std::string Overlay(std::string_view option, std::string_view path, std::string_view nested = {}) {
    return Feature("ns0000:DocumentOverlay", option, Scored("ns0000:OverlayPath", path), nested);
}
std::string Form(std::string_view path) {
    return Feature("ns0000:DocumentSaveAsForm", "ns0000:SaveAsForm",
                   Scored("ns0000:FileName", path));
}

std::string Sets(std::string_view sheets) {
    return Feature("psk:DocumentBinding", "psk:Fold", "",
                   Feature("ns0000:DocumentFoldMethod", "ns0000:DivideInToSets",
                           Scored("ns0000:SheetsPerSet", sheets)));
}

const std::string kNoBooklet = Feature("psk:DocumentBinding", "psk:None");
const std::string kOneSided = Feature("psk:JobDuplexAllDocumentsContiguously", "psk:OneSided");
const std::string kLongEdge =
    Feature("psk:JobDuplexAllDocumentsContiguously", "psk:TwoSidedLongEdge");
const std::string kPrinterDefault = Feature("ns0000:JobDuplexPrinterDefault", "ns0000:On");

const Case kCases[] = {
    // A layout that the ticket doesn't ask for isn't made of stored counts.
    {kFeatureLayoutOptions, kNoBooklet, {{0, 0}}},
    {kFeatureLayoutOptions, kNoBooklet, {{0, 1}, {1, 3}}, {1, 3}},
    {kFeatureLayoutOptions, kNoBooklet, {{0, 0}}, {2, 1, 0, 0, 3}},
    {kFeatureLayoutOptions, Poster("5"), {{0, 0}, {4, 1}, {5, 50}}},
    {kFeatureLayoutOptions, Poster("9"), {{0, 2}, {4, 2}}},
    {kFeatureLayoutOptions, Poster("4", "65541"), {{0, 2}, {4, 1}, {5, 254}}},
    {kFeatureLayoutOptions, Poster("4", "-1"), {{0, 2}, {4, 1}, {5, 0}}},
    {kFeatureLayoutOptions, Pages("4"), {{0, 1}, {1, 2}}},
    {kFeatureLayoutOptions, Pages("<!-- two up -->2"), {{0, 1}, {1, 1}}},
    {kFeatureLayoutOptions, Pages("1"), {{0, 0}}, {1, 3}},
    {kFeatureLayoutOptions, Pages("3"), {}},
    {kFeatureLayoutOptions, Pages("two"), {}},
    {kFeatureLayoutOptions, "", {}},
    // Without a namespace of its own a printer needs all parts.
    {kFeatureLayoutOptions, Pages("4"), {}, {}, 0},
    {kFeatureLayoutOptions, kNoBooklet + Pages("4") + Poster("1"), {{0, 1}, {1, 2}}, {}, 0},
    {kFeatureLayoutOptions,
     Feature("psk:DocumentBinding", "psk:Fold", Scored("psk:BindingGutter", "1250")),
     {{0, 3}, {9, 13}}},
    {kFeatureLayoutOptions,
     Feature("psk:DocumentBinding", "psk:Booklet", Scored("psk:BindingGutter", "2147483647")),
     {{0, 3}, {9, 500}}},
    // Details of a booklet that aren't asked for are off; foreign options leave them alone.
    {kFeatureLayoutOptions,
     Feature("psk:DocumentBinding", "psk:Booklet", "",
             Feature("ns0000:DocumentNoneReducedBooklet", "psk:Off")),
     {{8, 1}, {10, 0}},
     {3, 1, 0, 0, 1, 40, 0, 15, 1, 0, 1}},
    {kFeatureLayoutOptions, Sets("5"), {{0, 3}, {6, 1}, {7, 5}}},
    {kFeatureLayoutOptions, Sets("0"), {{0, 3}, {6, 1}, {7, 1}}},
    {kFeatureLayoutOptions, Sets("65538"), {{0, 3}, {6, 1}, {7, 15}}},
    {kFeatureLayoutOptions, Feature("psk:DocumentBinding", "ns0000:PreFormattedBooklet"), {{0, 4}}},
    {kFeatureLayoutOptions, Feature("psk:DocumentBinding", "psk:StapleAll"), {{0, 0}}},

    // The printer's default counts only where the public feature says one-sided.
    {kFeatureDuplex, kOneSided + kPrinterDefault, {{0, 3}}},
    {kFeatureDuplex, kLongEdge + kPrinterDefault, {{0, 1}}},
    {kFeatureDuplex, kOneSided, {{0, 0}, {1, 1}}, {2, 1}},
    {kFeatureDuplex, "<psf:Feature name='psk:JobDuplexAllDocumentsContiguously'/>", {}},

    {kFeatureOrientation,
     Feature("psk:PageOrientation", "psk:ReverseLandscape") +
         Feature("ns0000:PageRotate", "ns0000:Rotate90"),
     {{0, 2}, {1, 180}}},
    {kFeatureOrientation,
     Feature("psk:PageOrientation", "psk:Portrait") +
         Feature("ns0000:PageRotate", "ns0000:Rotate90"),
     {{0, 1}, {1, 90}},
     {},
     0},
    {kFeatureOrientation, Feature("psk:PageOrientation", "psk:Diagonal"), {{0, 2}}, {2}},

    {kFeatureScaling, Scale("abc"), {}},
    {kFeatureScaling, Scale("0"), {}},
    {kFeatureScaling, Scale("-50"), {}},
    {kFeatureScaling, Scale("10"), {{0, 1}, {1, 25}}},
    {kFeatureScaling, Scale("65636"), {{0, 1}, {1, 400}}},
    {kFeatureScaling,
     Feature("psk:PageScaling", "psk:CustomSquare",
             "<psf:ScoredProperty name='psk:Scale'><psf:ParameterRef name='psk:PageScalingScale'/>"
             "</psf:ScoredProperty>") +
         Parameter("psk:PageScalingScale", "70"),
     {{0, 1}, {1, 70}}},
    {kFeatureScaling, Feature("psk:PageScaling", "psk:None"), {{1, 100}, {2, 1}}, {1, 50, 1}},
    {kFeatureScaling, Feature("psk:PageScaling", "ns0000:FitToPage"), {}},
    {kFeatureScaling,
     Feature("psk:PageScaling", "ns0000:FitToPage", Scored("ns0000:TargetMediaSizeId", "999")),
     {}},
    {kFeatureScaling,
     Feature("psk:PageScaling", "ns0000:FitToPage", Scored("ns0000:TargetMediaSizeId", "8")),
     {{0, 0}, {4, 8}, {5, 4200}, {6, 2970}}},

    {kFeatureCopies, Copies("abc"), {}},
    {kFeatureCopies, Copies("0"), {}},
    {kFeatureCopies, Copies("65537"), {{0, 999}}},
    {kFeatureGrayCopies, GrayCopies("0"), {{0, 0}}, {7}},
    {kFeatureGrayCopies, GrayCopies("-1"), {}},
    {kFeatureGrayCopies, GrayCopies("99999999999"), {{0, 999}}},

    {kFeaturePaperSize, CustomSize("200040", "300060"), {{0, 256}, {1, 3001}, {2, 2000}}},
    {kFeaturePaperSize, CustomSize("0", "300000"), {}},
    {kFeaturePaperSize, CustomSize("200000", "long"), {}},
    {kFeaturePaperSize, CustomSize("200000", "2147483647"), {}},
    {kFeaturePaperSize, Feature("psk:PageMediaSize", "psk:CustomMediaSize"), {{0, 256}, {2, 2100}}},
    {kFeaturePaperSize, Feature("psk:PageMediaSize", "ns0000:CustomMediaSize"), {}},
    {kFeaturePaperSize, Feature("psk:PageMediaSize", "psk:NorthAmericaLetter"), {{0, 1}}},
    {kFeaturePaperSize, Feature("psk:PageMediaSize", "psk:ISOA10"), {}},

    {kFeatureColorMode, Feature("psk:PageOutputColor", "psk:Grayscale"), {{0, 0}, {1, 1}}, {1, 1}},
    {kFeatureColorMode,
     Feature("psk:PageOutputColor", "psk:Grayscale", "",
             Feature("ns0000:DocumentBlackOptimization", "psk:On")),
     {}},
    {kFeatureColorMode,
     Feature("psk:PageOutputColor", "psk:Grayscale", "",
             Feature("ns0000:DocumentBlackOptimization", "ns0000:On")),
     {{0, 0}, {1, 1}}},
    {kFeatureColorMode,
     Feature("psk:PageOutputColor", "ns0000:Grayscale", "",
             Feature("ns0000:DocumentBlackOptimization", "ns0000:On")),
     {}},

    {kFeatureAdjustmentLevels, Levels("ns0000:Auto"), {{0, 50}, {5, 50}}, {60, 1, 2, 3, 4, 5}},
    {kFeatureAdjustmentLevels,
     Levels("ns0000:Manual", Scored("ns0000:Brightness", "-1") +
                                 Scored("ns0000:Contrast", "65586") +
                                 Scored("ns0000:Saturation", "much")),
     {{0, 0}, {1, 100}, {2, 60}, {3, 70}},
     {40, 50, 60, 70}},

    // The last method that isn't off counts.
    {kFeatureAdjustmentColorMatching,
     Matching(Feature("ns0000:DocumentICMSetting", "ns0000:Colometric") +
              Feature("ns0000:DocumentRGBColor", "ns0000:Vivid")),
     {{0, 2}, {2, 1}}},
    {kFeatureAdjustmentColorMatching,
     Matching(Feature("ns0000:DocumentRGBColor", "ns0000:Off")),
     {{0, 0}},
     {2}},
    {kFeatureAdjustmentColorMatching,
     Matching(Feature("ns0000:DocumentRGBColor", "ns0000:Vivid"), "ns0000:Auto"),
     {{0, 3}, {2, 0}},
     {3}},
    {kFeatureAdjustmentColorMatching,
     Matching(Profile("None")),
     {{0, 4}, {5, u'm'}},
     {1, 2, 0, 0, 1, u'm', 0}},
    {kFeatureAdjustmentColorMatching,
     Matching(Profile(std::string(32, 'x'))),
     {{0, 4}, {36, u'x'}, {37, 0}, {38, 0}}},
    // A name that isn't valid counts as "None".
    {kFeatureAdjustmentColorMatching, Matching(Profile(std::string(33, 'x'))), {{0, 4}, {5, 0}}},
    {kFeatureAdjustmentColorMatching, Matching(Profile("..\\secret")), {{0, 4}, {5, 0}}},
    {kFeatureAdjustmentColorMatching, Matching(Profile("a\tb")), {{0, 4}, {5, 0}}},

    {kFeatureQuality,
     Feature("psk:PageResolution", "ns0000:Draft", "",
             Feature("ns0000:GlossyPrinting", "ns0000:On")) +
         Feature("psk:PageOutputQuality", "ns0000:Normal600dpi"),
     {{0, 0}, {1, 1}},
     {2, 0}},
    {kFeatureQuality, Feature("psk:PageResolution", "ns0000:Finest"), {}},
    {kFeatureQuality, Feature("psk:PageResolution", "ns0000:Normal600dpi"), {}, {2}, 0},

    // What the model calls them counts.
    {kFeatureRasterCompression, Feature("ns0000:DocumentRasterCompression", "ns0000:Minimum"), {}},
    {kFeatureRasterCompression,
     Feature("ns0000:DocumentRasterCompression", "ns0000:LevelMinimum"),
     {{0, 1}}},

    {kFeaturePageColorMono,
     Feature("ns0000:PageColorMono", "ns0000:Grayscale"),
     {{0, 0}, {1, 0}},
     {1, u'7'}},
    {kFeaturePageColorMono, Feature("ns0000:PageColorMono", "ns0000:Sepia"), {}},
    {kFeaturePageColorMono,
     Feature("ns0000:PageColorMono", "ns0000:Color", "<psf:ScoredProperty name='ns0000:Range'/>"),
     {}},

    // The first words are size, angle, first page only, style and colour; then comes the text.
    {kFeatureWatermark,
     Watermark(Scored("psk:Text", "A") + Scored("psk:FontColor", "#FFFF8000") +
               Scored("psk:FontSize", "12") + Scored("psk:Angle", "-45") +
               Scored("ns0000:FontCharset", "300") + Scored("ns0000:FontWeight", "701") +
               Scored("ns0000:FontItalic", "True")),
     {{0, 12}, {1, 0xFFD3}, {2, 1}, {3, 2}, {4, 0x80FF}, {5, 0}, {6, u'A'}, {7, 0}, {296, 0}},
     {1, 1, 1, 1}},
    {kFeatureWatermark, Watermark(Scored("psk:Text", "&lt;draft>")), {{6, u'D'}, {10, u't'}}},
    {kFeatureWatermark,
     Watermark(Scored("psk:Text", std::string(300, 'x'))),
     {{261, u'x'}, {262, 0}, {263, 0}}},
    // No watermark, as the printer's defaults have none.
    {kFeatureWatermark, Watermark(""), {{0, 120}, {6, 0}}, {1, 1, 1, 1, 1, 0, u'X'}},
    {kFeatureWatermark,
     Watermark("", "psk:Picture"),
     {{0, 1}, {6, u'X'}},
     {1, 1, 1, 1, 1, 0, u'X'}},

    {kFeatureOverlay, Overlay("ns0000:LoadOverlay", "c:\\a"), {{0, 1}, {1, 1}, {2, u'c'}}, {0, 1}},
    {kFeatureOverlay,
     Overlay("ns0000:LoadOverlay", "c:\\a", Feature("ns0000:ConfirmPrintOverlay", "ns0000:Off")),
     {{0, 1}, {1, 0}},
     {0, 1}},
    {kFeatureOverlay, Feature("ns0000:DocumentOverlay", "ns0000:LoadOverlay"), {}},
    {kFeatureOverlay, Overlay("ns0000:CreateOverlay", std::string(260, 'x')), {}},
    {kFeatureOverlay, Overlay("ns0000:Other", "c:\\a"), {{0, 0}, {2, u'X'}}, {1, 1, u'X'}},

    {kFeatureOutputForm,
     Feature("ns0000:DocumentSaveAsForm", "ns0000:Printer"),
     {{0, 0}, {1, u'X'}},
     {1, u'X'}},
    {kFeatureOutputForm, Feature("ns0000:DocumentSaveAsForm", "ns0000:SaveAsForm"), {}},
    {kFeatureOutputForm, Form(std::string(259, 'x')), {{0, 1}, {259, u'x'}, {260, 0}}},
    {kFeatureOutputForm, Form(std::string(260, 'x')), {}},
};

using LayoutOddTickets = TicketTest;

TEST_F(LayoutOddTickets, SoundOrRefused) {
    for (const Case& row : kCases) {
        SCOPED_TRACE(NameOf(row.id) + " " + row.ticket);
        SamplePrinter printer(host, u"c1");
        printer.configurator.SetCapabilityFlags(row.flags);
        const CDevModeHolder settings = printer.Defaults();
        PutWords(*settings.Get(), {row.id, row.before});
        const Bytes before = BytesOf(*settings.Get());
        TicketText ticket(row.ticket);
        const bool isRead = CreateFeatureCore(&printer.configurator, row.id)
                                ->ConvertPrintTicketToDevMode(ticket.Parser(), settings.Get());
        EXPECT_EQ(isRead, !row.expected.empty());
        EXPECT_TRUE(isRead || BytesOf(*settings.Get()) == before);
        const std::vector<WORD> words = ReadWords(*settings.Get(), row.id);
        for (const Word& word : row.expected)
            EXPECT_EQ(words[word.place], word.value) << word.place;
    }
}

}  // namespace
