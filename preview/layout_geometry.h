// Where the parts of the page-layout preview lie: a head with the paper, the sheet, the presets.
#pragma once

#include "preview/preview_geometry.h"

namespace PreviewFeature {

class CLayoutPreviewDims : public CDims {
public:
    // Everything that follows from the area alone. What a preview shows below the sheet is set
    // before, and so is the largest paper.
    void Calculate(const RECT& area);

    // Places a sheet for a paper. The pages may go on a second paper, or be scaled by a percentage;
    // 0 leaves them as they are.
    void CalculatePaperRect(SIZE paper, const SIZE* secondPaper, int percentage);
    SIZE ScalePaperSize(SIZE paper) const;  // in pixels

    bool lowerPanelShown = false;
    SIZE largestPaper{};

    // Inside the preview.
    RECT headerBand{};
    RECT sheetArea{};
    RECT lowerPanel{};

    // In the parent's pixels.
    RECT paperNameRect{};
    RECT dimensionRect{};
    RECT metricRect{};
    RECT inchRect{};
    RECT presetsLabelRect{};
    RECT presetsComboRect{};
    RECT presetsListRect{};
    RECT leftButtonRect{};
    RECT middleButtonRect{};
    RECT rightButtonRect{};

    // By the last paper, inside the preview.
    RECT sheetRect{};       // as large as the pages come out
    RECT pageRect{};        // inside that one: as large as they were
    RECT reflectionBand{};  // below the sheet

private:
    int m_square = 0;  // into which the largest paper fits
    int m_middle = 0;  // of all sheets, from above
};

}  // namespace PreviewFeature
