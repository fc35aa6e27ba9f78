#include "preview/layout_geometry.h"

#include <algorithm>

#include "controls/dialog_units.h"
#include "platform/drawing/regions.h"

namespace PreviewFeature {

namespace {

// Dialog units.
constexpr int kComboHeight = 14;
constexpr SIZE kButton{16, 14};  // as large as their icons on usual screens

int X(int units) {
    return DLUToPixelsX(nullptr, units);
}

int Y(int units) {
    return DLUToPixelsY(nullptr, units);
}

SIZE Scaled(SIZE size, float width, float height) {
    return {static_cast<int>(size.cx * width), static_cast<int>(size.cy * height)};
}

RECT RectAt(POINT corner, SIZE size) {
    return {corner.x, corner.y, corner.x + size.cx, corner.y + size.cy};
}

}  // namespace

void CLayoutPreviewDims::Calculate(const RECT& area) {
    CDims::Calculate(area);
    const POINT margin{X(kPreviewMargin), Y(kPreviewMargin)};
    const int gap = Y(kPreviewPartGap);

    headerBand = CalcHeaderBand(area);
    lowerPanel = CalcLowerPanel(area);
    sheetArea = {margin.x, headerBand.bottom + 1, Width(area) - margin.x,
                 (lowerPanelShown ? lowerPanel.top : lowerPanel.bottom) - 1};
    const int highest = Height(sheetArea) - 2 * margin.y - 2 * margin.x;
    m_square = std::min(highest, Width(area) - 4 * margin.x);
    m_middle = sheetArea.top + gap + highest / 2;

    // Two rows of texts, and beside them the two units.
    const int headWidth = Width(headerBand);
    const int units = area.left + 2 * (headWidth - margin.x) / 3;
    const auto splitRow = [&](int row, RECT& text, RECT& unit) {
        text = unit = CalcHeaderRow(area, row);
        text.right = units - 1;
        unit.left = units;
    };
    splitRow(0, paperNameRect, metricRect);
    splitRow(1, dimensionRect, inchRect);

    const auto place = [&](int left, int top, int right, int height) {
        return RECT{left, top, right, top + height};
    };
    const int left = area.left + margin.x + margin.x / 2;
    const int right = left + headWidth - margin.x;
    const SIZE button = DLUToPixels(nullptr, kButton);
    const int buttons = area.top + lowerPanel.bottom - gap - button.cy;
    const auto buttonFromRight = [&](int number) {
        const int end = right - number * (button.cx + X(kPreviewPartGap));
        return place(end - button.cx, buttons, end, button.cy);
    };
    presetsLabelRect = place(left, area.top + lowerPanel.top + gap, right, Y(kPanelLabelHeight));
    presetsComboRect = place(left, presetsLabelRect.bottom + gap, right, Y(kComboHeight));
    presetsListRect = {left, presetsComboRect.bottom + gap, right, buttons - gap};
    rightButtonRect = buttonFromRight(0);
    middleButtonRect = buttonFromRight(1);
    leftButtonRect = buttonFromRight(2);
}

SIZE CLayoutPreviewDims::ScalePaperSize(SIZE paper) const {
    const float scale = CalcPaperScale(paper, largestPaper, m_square);
    return Scaled(paper, scale, scale);
}

void CLayoutPreviewDims::CalculatePaperRect(SIZE paper, const SIZE* secondPaper, int percentage) {
    SIZE fitted = ScalePaperSize(paper);
    SIZE sheet = fitted;
    SIZE page{};
    POINT offset{};
    if (secondPaper) {
        const float wider = static_cast<float>(secondPaper->cx) / paper.cx;
        const float higher = static_cast<float>(secondPaper->cy) / paper.cy;
        if (wider > 1 || higher > 1) {
            sheet = fitted = ScalePaperSize(*secondPaper);
            page = Scaled(sheet, 1 / std::max(wider, 1.f), 1 / std::max(higher, 1.f));
            offset = {(sheet.cx - page.cx) / 2, (sheet.cy - page.cy) / 2};
        } else {
            page = fitted;
            sheet = Scaled(fitted, wider, higher);
        }
    } else if (percentage >= 100) {
        page = {fitted.cx * 100 / percentage, fitted.cy * 100 / percentage};
    } else if (percentage > 0) {
        page = fitted;
        sheet = {fitted.cx * percentage / 100, fitted.cy * percentage / 100};
    }

    const POINT corner{(Width(previewRect) - fitted.cx) / 2, m_middle - fitted.cy / 2};
    sheetRect = RectAt(corner, sheet);
    pageRect = RectAt(offset, page);
    reflectionBand =
        RectAt({corner.x, corner.y + fitted.cy + Y(kPreviewPartGap)}, {fitted.cx, m_square / 4});
}

}  // namespace PreviewFeature
