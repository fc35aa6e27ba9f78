// Where the parts of the previews lie that show the printer, or a preset in words.
#pragma once

#include "preview/preview_geometry.h"

namespace PreviewFeature {

class CPrnPreviewDims : public CDims {
public:
    void Calculate(const RECT& area);

    // Inside the preview.
    RECT headerBand{};
    RECT summaryPanel{};
    RECT pictureArea{};  // between the two, as wide as the preview

    // In the parent's pixels.
    RECT summaryLabelRect{};
    RECT summaryListRect{};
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
    RECT upperLabelRect{};
    RECT upperListRect{};
    RECT lowerLabelRect{};
    RECT lowerListRect{};
    RECT buttonRect{};
};

}  // namespace PreviewFeature
