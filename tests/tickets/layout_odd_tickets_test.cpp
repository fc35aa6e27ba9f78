// Tickets of any origin: what they say of settings that are whole records becomes a sound setting,
// or the conversion fails and the settings stay as they were.
#include "tests/tickets/core_cases.h"

namespace {

// The helpers down to Sets build ticket fragments from text, not from numbers, so that the table
// can hand the conversion what no count can be, such as "two". The setting stores an index: 4
// pages a side become 2 and 2 become 1, 3 have no index and fail the conversion, and 1 turns the
// layout off.
std::string Pages(std::string_view pages) {
    return Feature("psk:DocumentNUp", "", Scored("psk:PagesPerSheet", pages));
}
// The stored word is one less than the side of the square: 4 sheets give 1 and 9 give 2, while 5
// is no square and leaves the layout off. The overlap is brought into 0 to 254. "65541" has to end
// at 254, though its low 16 bits alone would say 5, so the limit must be applied before the value
// is narrowed to a WORD.
std::string Poster(std::string_view sheets, std::string_view overlap = "50") {
    return Feature("psk:PagePoster", "",
                   Scored("psk:SheetsPerPage", sheets) + Scored("ns0000:PosterOverlap", overlap));
}
// Positive percentages are brought into 25 to 400, so 10 becomes 25, but zero, negative and
// unreadable ones fail. 65636 is 65536 + 100: cut to 16 bits first, it would pass as 100 instead
// of ending at 400.
std::string Scale(std::string_view percentage) {
    return Feature("psk:PageScaling", "psk:CustomSquare", Scored("psk:Scale", percentage));
}
// Sizes come in microns and are rounded to tenths of a millimetre: 300060 gives 3001 and 200040
// gives 2000. Unlike a percentage, a size that is too large isn't brought to a limit but fails the
// conversion.
std::string CustomSize(std::string_view width, std::string_view height) {
    return Feature("psk:PageMediaSize", "psk:CustomMediaSize",
                   Scored("psk:MediaSizeWidth", width) + Scored("psk:MediaSizeHeight", height));
}
std::string Copies(std::string_view copies) {
    return Parameter("psk:JobCopiesAllDocuments", copies);
}
// The gray count sits in a private feature beside the public copies. Zero is a valid gray count,
// while 0 public copies fail.
std::string GrayCopies(std::string_view copies) {
    return Copies("1") + Feature("ns0000:DocumentCopiesSetting", "ns0000:CopiesSetting",
                                 Scored("ns0000:MonoCopies", copies));
}

// The sheets a set belong to the nested fold method, so the outer option gets an empty text for
// its own properties. 0 is raised to 1, and 65538 ends at 15, not at the 2 of its low 16 bits.
std::string Sets(std::string_view sheets) {
    return Feature("psk:DocumentBinding", "psk:Fold", "",
                   Feature("ns0000:DocumentFoldMethod", "ns0000:DivideInToSets",
                           Scored("ns0000:SheetsPerSet", sheets)));
}

// These strings have to stay above kCases: objects of one file are initialised in the order of
// their definitions, and the table joins them while it is being built.
const std::string kNoBooklet = Feature("psk:DocumentBinding", "psk:None");
const std::string kOneSided = Feature("psk:JobDuplexAllDocumentsContiguously", "psk:OneSided");
const std::string kLongEdge =
    Feature("psk:JobDuplexAllDocumentsContiguously", "psk:TwoSidedLongEdge");
// Joined to kOneSided this makes the stored word 3 instead of 0; joined to kLongEdge it has no
// effect and the word is 1.
const std::string kPrinterDefault = Feature("ns0000:JobDuplexPrinterDefault", "ns0000:On");

// Expected words are pairs of index and value, and a row without pairs is one where the conversion
// must fail. Words in the fourth place are in the settings beforehand and show what a ticket
// leaves alone: {1, 50, 1} read with psk:None gets 100 percent, but word 2 stays 1.
const OddTicket kCases[] = {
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
};

using LayoutOddTickets = CoreCases;

TEST_F(LayoutOddTickets, SoundOrRefused) {
    ExpectSoundOrRefused(kCases);
}

}  // namespace
