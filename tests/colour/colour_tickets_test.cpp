// Colour and quality in tickets and capabilities, and their changes in words.
#include "tests/tickets/core_cases.h"

namespace {

using ColorTickets = CoreCases;

const RoundTrip kRoundTrips[] = {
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
};

TEST_F(ColorTickets, LoseNothing) {
    ExpectRoundTrips(u"c1", kRoundTrips);
}

std::string Levels(std::string_view option, std::string_view levels = {}) {
    return Feature("ns0000:DocumentColorAdjust", option, levels);
}
std::string Matching(std::string_view methods, std::string_view option = "ns0000:Manual") {
    return Feature("ns0000:DocumentColorMatching", option, "", methods);
}
std::string Profile(std::string_view file) {
    return Feature("ns0000:DocumentUserDefinedColor", "", Scored("ns0000:FileName", file));
}

const OddTicket kOddTickets[] = {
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
};

TEST_F(ColorTickets, AreSoundOrRefused) {
    ExpectSoundOrRefused(kOddTickets);
}

const OddSetting kOddSettings[] = {
    {{kFeatureColorMode, {2}}, {}},
    {{kFeatureAdjustmentColorMatching, {2, 2, 9}}, {"DocumentRGBColor\"/>"}},
    {{kFeatureAdjustmentColorMatching, {4, 2, 0, 0, 1, u'x', u'\\', u'y'}}, {">None<"}},
    {{kFeatureAdjustmentColorMatching, {4, 2, 0, 0, 1, u'x', u'\t'}}, {">None<"}},
};

TEST_F(ColorTickets, SayOddSettingsSoundly) {
    ExpectSaidSoundly(kOddSettings);
    ExpectAnyFieldTolerated(kFeatureColorMode);
}

TEST_F(ColorTickets, OffersFollowTheModel) {
    const ExpectedOffer offers[] = {
        {u"m1", kFeatureColorMode, {"psk:Grayscale"}, {"psk:Color"}},
    };
    ExpectOffers(offers);
}

TEST_F(ColorTickets, ChangesInWords) {
    const ChangeInWords changes[] = {
        {{kFeatureColorMode, {0, 1}}, "Greyscale"},
        {{kFeatureColorMode, {1, 1}}, "Colour, Pure black text: On", {0, 0}},
    };
    ExpectWords(changes);
}

}  // namespace
