// Where the parts of a preview lie: who shows it calculates, and who draws it reads.
//
// Lengths are pixels, papers tenths of a millimetre. Dialog units count by the font of the pages.
#pragma once

#include "core/owned_lists.h"
#include "platform/types/basic_types.h"

class IConfigurator;

namespace PreviewFeature {

// Dialog units.
inline constexpr int kPreviewMargin = 5;
inline constexpr int kPreviewPartGap = 3;
inline constexpr int kPanelLabelHeight = 8;
inline constexpr int kLogoBand = 20;  // free below the panel

class CDims {
public:
    void Calculate(const RECT& area) { previewRect = area; }

    RECT previewRect{};  // in the parent's pixels

protected:
    ~CDims() = default;
};

SIZE FitInto(SIZE room, SIZE proportions);  // the largest size with these proportions
RECT Centred(SIZE size, const RECT& around);

// What previews on pages have in common: a band with texts at the top, and in the lower half a
// panel with a list. Both lie inside the preview.
RECT CalcHeaderBand(const RECT& preview);
RECT CalcHeaderRow(const RECT& preview, int row);  // one of its two, in the parent's pixels
RECT CalcLowerPanel(const RECT& preview);

// Pixels of a sample page for a tenth of a millimetre of its paper.
float CalcContentScale(SIZE paper);

// The largest paper that the printer takes; 0 x 0 when the model doesn't tell.
SIZE GetLargestPaper(IConfigurator& configurator);

// How many pixels a tenth of a millimetre has when the largest paper fills a square of that size.
// Smaller papers are shown larger than they would be, so that there is something to see on them.
float CalcPaperScale(SIZE paper, SIZE largestPaper, int square);

// Of the previews that show one sheet beside the controls of a dialog.
class CSheetPreviewDims : public CDims {
public:
    RECT sheetRect{};  // inside the preview
    float contentScale = 0;
};

class CBindingMarginPreviewDims : public CSingleton<CBindingMarginPreviewDims>,
                                  public CSheetPreviewDims {
public:
    void Calculate(const RECT& area, bool portrait, SIZE paper, SIZE largestPaper);
};

}  // namespace PreviewFeature
