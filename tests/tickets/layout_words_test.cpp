// What the user reads about a changed setting.
#include "tests/tickets/core_cases.h"

namespace {

// A row has the new words, the expected text, the words before and other settings that go with
// them. When the layout itself changes, its details are listed even if they are None or Off;
// between two booklets only the differing ones are. Details that don't apply are dropped, so {0,
// 3, 2} tells the border but not the 3. Lengths are stored in tenths of a millimetre and told in
// whole ones: a margin of 123 reads 12.
const ChangeInWords kCases[] = {
    {{kFeatureLayoutOptions, {2}}, "Layout: Poster, Poster size: 2 x 2 sheets, Overlap: 4"},
    {{kFeatureLayoutOptions, {1, 1, 0, 2}},
     "Layout: Several pages per side, Page border: None, Pages per side: 2, Page order: Right to "
     "left"},
    {{kFeatureLayoutOptions, {1, 1, 8, 4}},
     "Page border: Line, Page order: Upwards",
     {1, 1, 0, 0},
     {kFeatureOrientation, {2}}},
    {{kFeatureLayoutOptions, {1, 2, 0, 3}},
     "Pages per side: 4, Page order: Down, then left",
     {1, 1}},
    {{kFeatureLayoutOptions, {0, 3, 2}}, "Page border: Dots"},
    {{kFeatureLayoutOptions, {3}},
     "Layout: Booklet, Fold: All sheets together, Sheets per set: 15, Keep the size of the pages: "
     "Off, Bind on the right: Off, Finishing: None, Binding margin: 0, Page border: None, Pages "
     "per side: 1, Page order: Right, then down"},
    {{kFeatureLayoutOptions, {3, 1, 0, 0, 1, 40, 1, 5, 1, 123, 1, 2, 8, 1}},
     "Fold: In sets, Sheets per set: 5, Keep the size of the pages: On, Bind on the right: On, "
     "Binding margin: 12, Page border: Line, Pages per side: 4, Page order: Down, then right",
     {3}},
    {{kFeatureLayoutOptions, {4}},
     "Layout: Booklet, already arranged, Finishing: Fold and staple",
     {},
     {kFeatureBookletFinishing, {2}}},
    {{kFeatureLayoutOptions, {0, 1, 99}}, "Page border: Not available on this printer"},
    {{kFeatureDuplex, {1, 1}}, "Two-sided, long edge, Begin with the last page: On"},
    {{kFeatureDuplex, {2, 1}}, "Begin with the last page: On", {2, 0}},
    {{kFeatureDuplex, {0, 1}}, "", {0, 0}},
    {{kFeatureOrientation, {2, 90, 1}}, "Landscape, Rotate by: 90, Mirror image: On"},
    {{kFeatureScaling, {1, 71, 1, 1}},
     "Scale: 71, Smallest margins: On, Fit to the paper in the tray: On"},
    {{kFeatureScaling, {0, 100, 0, 0, 8}}, "Fit to paper: A3 (297 x 420 mm)"},
    {{kFeatureCopies, {5}}, "5"},
    {{kFeatureDocumentType, {3}}, "Technical drawings"},
    {{kFeaturePaperSize, {0x7000, 3000, 2000, u'S', u'i', u'g', u'n', 0}},
     "Sign, Width: 200, Length: 300"},
};

using LayoutWords = CoreCases;

TEST_F(LayoutWords, ChangedSettings) {
    // An empty text is an expectation too: {0, 1} after {0, 0} changes a detail that has no effect
    // on one-sided pages, so the user must read nothing.
    ExpectWords(kCases);
}

}  // namespace
