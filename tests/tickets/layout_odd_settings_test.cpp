// Settings come from applications and files: whatever a record holds, tickets say something sound.
#include "tests/tickets/core_cases.h"

namespace {

// Each row gives a stored record as words, the texts that its ticket must hold and, in some rows,
// one that it must not. Some values out of range get a fallback: in {3, 1, 0, 0, 1, 40, 7, 5} fold
// 7 becomes DivideInToSets while the 5 sheets a set stay, and page order 99 becomes RightBottom.
// Paper sizes are stored in tenths of a millimetre and told in microns, so a width of 2000 reads
// 200000.
const OddSetting kCases[] = {
    {{kFeatureLayoutOptions, {7}}, {"psk:None"}},
    {{kFeatureLayoutOptions, {3, 1, 0, 0, 1, 40, 7, 5}}, {"DivideInToSets", ">5<"}},
    {{kFeatureLayoutOptions, {4, 1, 0, 0, 1, 40, 1}},
     {"PreFormattedBooklet"},
     "DocumentFoldMethod"},
    {{kFeatureLayoutOptions, {2, 5, 8}}, {"PagesPerSheet", "SheetsPerPage"}, "PageBorder"},
    {{kFeatureLayoutOptions, {1, 1, 0, 4}}, {"psk:RightTop"}},
    {{kFeatureLayoutOptions, {1, 99, 0, 99}}, {"psk:RightBottom"}},
    {{kFeatureDuplex, {9}}, {"psk:OneSided"}},
    {{kFeatureDuplex, {0, 1}}, {"psk:OneSided", "ns0000:Off"}, "DocumentDuplexReverse"},
    // Booklets are two-sided, whatever the setting says.
    {{kFeatureDuplex, {0}},
     {"psk:TwoSidedLongEdge"},
     "psk:OneSided",
     0,
     {{kFeatureLayoutOptions, {3}}}},
    {{kFeatureDuplex, {1}},
     {"psk:TwoSidedShortEdge"},
     "psk:TwoSidedLongEdge",
     0,
     {{kFeatureLayoutOptions, {3}}, {kFeatureOrientation, {2}}}},
    {{kFeatureOrientation, {1, 45}}, {"psk:Portrait"}},
    {{kFeatureOrientation, {1, 45}}, {"psk:Portrait", "ns0000:Rotate0"}, "90", 4},
    {{kFeatureOrientation, {0}}, {}},
    {{kFeatureScaling, {2}}, {}},
    {{kFeatureScaling, {0, 100, 0, 0, 0}}, {}},
    {{kFeatureCopies, {0}}, {"JobCopiesAllDocuments", ">1<"}},
    {{kFeaturePaperSize, {300, 3000, 2000}}, {"psk:CustomMediaSize", ">300<", ">200000<"}},
    // A size alone can be that of a known paper.
    {{kFeaturePaperSize, {0, 4200, 2970, 0}}, {"psk:ISOA3", ">8<"}},
    {{kFeaturePaperSize, {0, 4000, 2970, 0}}, {"psk:CustomMediaSize", ">400000<"}},
};

using LayoutOddSettings = CoreCases;

TEST_F(LayoutOddSettings, SaidSoundly) {
    ExpectSaidSoundly(kCases);
}

// Where the table has chosen records, this hands over a feature by its id alone. Copies aren't in
// the list, so their odd value is covered by the row in kCases.
TEST_F(LayoutOddSettings, AnyFieldOutOfRange) {
    for (DWORD id : {kFeatureLayoutOptions, kFeatureDuplex, kFeatureOrientation, kFeatureScaling,
                     kFeaturePaperSize, kFeatureDocumentType})
        ExpectAnyFieldTolerated(id);
}

}  // namespace
