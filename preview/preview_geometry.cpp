#include "preview/preview_geometry.h"

#include <algorithm>

#include "controls/dialog_units.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/feature_ids.h"
#include "platform/drawing/regions.h"
#include "platform/types/arithmetic.h"
#include "printer/paper_lists.h"

namespace PreviewFeature {

namespace {

// Dialog units.
constexpr int kHeadRow = 10;

// How much larger than in proportion a paper is shown, by its longer side as a part of the largest
// paper's. The largest one keeps its size; the more papers there are, the more the small ones need.
float EnlargementOf(float part, int largestSide) {
    if (largestSide < 4000) return 2 - part;
    if (largestSide > 4000 && largestSide < 8000) return 3 - part * (3 - part);
    if (largestSide > 8000) return 4 - part * (6 - part * (4 - part));
    return 1;
}

}  // namespace

SIZE FitInto(SIZE room, SIZE proportions) {
    const int width = room.cy * proportions.cx / proportions.cy;
    if (width <= room.cx) return {width, room.cy};
    return {room.cx, room.cx * proportions.cy / proportions.cx};
}

RECT Centred(SIZE size, const RECT& around) {
    const int left = around.left + (Width(around) - size.cx) / 2;
    const int top = around.top + (Height(around) - size.cy) / 2;
    return {left, top, left + size.cx, top + size.cy};
}

RECT CalcHeaderBand(const RECT& preview) {
    const SIZE margin = DLUToPixels(nullptr, SIZE{kPreviewMargin, kPreviewMargin});
    const int height = 2 * DLUToPixelsY(nullptr, kHeadRow) + DLUToPixelsY(nullptr, kPreviewPartGap);
    return {margin.cx, margin.cy, Width(preview) - margin.cx, margin.cy + height};
}

RECT CalcHeaderRow(const RECT& preview, int row) {
    constexpr int kRim = 2;
    const RECT band = CalcHeaderBand(preview);
    const int gap = DLUToPixelsY(nullptr, kPreviewPartGap) / 2;
    const int height = DLUToPixelsY(nullptr, kHeadRow);
    const int top = preview.top + band.top + gap + row * (height + gap);
    return {preview.left + band.left + kRim, top, preview.left + band.right - kRim, top + height};
}

RECT CalcLowerPanel(const RECT& preview) {
    const RECT header = CalcHeaderBand(preview);
    const int bottom = Height(preview) - DLUToPixelsY(nullptr, kLogoBand);
    return {header.left, header.bottom + std::max(bottom - header.bottom, 0) / 2, header.right,
            bottom};
}

float CalcContentScale(SIZE paper) {
    return (paper.cx > paper.cy ? 300.f : 210.f) / paper.cx;
}

// Models without custom papers tell only the sizes of their papers, in 1/300 inch.
SIZE GetLargestPaper(IConfigurator& configurator) {
    if (const ConfigElement* custom = configurator.GetFeatureNode(kFeatureCustomPaper)) {
        const CustomPaperLimits limits = GetCustomPaperLimits(custom);
        return {limits.maxWidth, limits.maxLength};
    }
    SIZE largest{};
    if (const ConfigElement* papers = configurator.GetFeatureNode(kFeaturePaperSize))
        for (const ConfigItem* paper : papers->GetItems())
            largest = {std::max(largest.cx, MulDiv(paper->GetIntAttribute(u"WIDTH"), 254, 300)),
                       std::max(largest.cy, MulDiv(paper->GetIntAttribute(u"HEIGHT"), 254, 300))};
    return largest;
}

float CalcPaperScale(SIZE paper, SIZE largestPaper, int square) {
    if (largestPaper.cx == 0 || largestPaper.cy == 0) return 0;
    const int longSide = std::max(paper.cx, paper.cy);
    // Documents can have papers that the printer doesn't take.
    const int largestSide = std::max({largestPaper.cx, largestPaper.cy, LONG{longSide}});
    const float part = static_cast<float>(longSide) / largestSide;
    return static_cast<float>(square) / largestSide * EnlargementOf(part, largestSide);
}

void CBindingMarginPreviewDims::Calculate(const RECT& area, bool portrait, SIZE paper,
                                          SIZE largestPaper) {
    CDims::Calculate(area);
    contentScale = CalcContentScale(paper);
    const int width = Width(area);
    const int height = Height(area);
    const int square = height < width ? height : width - 2 * DLUToPixelsY(nullptr, kPreviewMargin);
    const float scale = CalcPaperScale(paper, largestPaper, square);
    SIZE sheet{static_cast<int>(paper.cx * scale), static_cast<int>(paper.cy * scale)};
    if (!portrait) std::swap(sheet.cx, sheet.cy);
    sheetRect = Centred(sheet, {0, 0, width, height});
}

}  // namespace PreviewFeature
