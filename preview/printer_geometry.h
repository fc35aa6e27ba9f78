// Where the parts of the previews lie that show the printer, or a preset in words.
#pragma once

#include "preview/drawing_tools.h"
#include "preview/preview_geometry.h"

namespace PreviewFeature {

// A label and a list that fill a panel, in the parent's pixels.
struct LabeledList {
    RECT label{};
    RECT list{};

    // The label in the bold form of the page's font. It takes from the list what its line needs.
    DrawingHolder FitLabel(std::u16string_view text, HFONT pageFont);
    void SetLabelHeight(int height);
};

class CPrnPreviewDims : public CDims {
public:
    void Calculate(const RECT& area);

    // Inside the preview.
    RECT headerBand{};
    RECT summaryPanel{};
    RECT pictureArea{};  // between the two, as wide as the preview

    // In the parent's pixels.
    LabeledList summary;
    RECT modelRect{};  // in the header band
    RECT typeRect{};
    RECT upperBand{};  // the same two below the picture, where there is no summary
    RECT lowerBand{};
};

class CPresetDetailPreviewDims : public CDims {
public:
    void Calculate(const RECT& area);

    // Inside the preview.
    RECT headerBand{};
    RECT upperPanel{};  // what the preset changes
    RECT lowerPanel{};  // what the printer can't do

    // In the parent's pixels.
    RECT modelRect{};  // in the header band
    RECT typeRect{};
    LabeledList upper;
    LabeledList lower;
    RECT buttonRect{};
};

}  // namespace PreviewFeature
