#include "preview/printer_geometry.h"

#include "controls/dialog_units.h"
#include "platform/drawing/regions.h"

namespace PreviewFeature {

namespace {

// Dialog units.
constexpr SIZE kButton{50, 14};
constexpr int kUpperBandHeight = 12;
constexpr int kLowerBandHeight = 18;

LabeledList PlaceInPanel(const RECT& preview, const RECT& panel) {
    const int margin = DLUToPixelsX(nullptr, kPreviewMargin);
    const int gap = DLUToPixelsY(nullptr, kPreviewPartGap);
    const int left = preview.left + panel.left + margin / 2;
    const int right = left + Width(panel) - margin;
    const int top = preview.top + panel.top + gap;
    const int bottom = top + DLUToPixelsY(nullptr, kPanelLabelHeight);
    return {{left, top, right, bottom},
            {left, bottom + gap, right, preview.top + panel.bottom - gap}};
}

}  // namespace

DrawingHolder LabeledList::FitLabel(std::u16string_view text, HFONT pageFont) {
    RECT fitted = label;
    DrawingHolder font =
        FitRectToText(text, fitted, Height(label) + Height(list), BoldFont(pageFont).get());
    SetLabelHeight(Height(fitted));
    return font;
}

void LabeledList::SetLabelHeight(int height) {
    list.top += height - Height(label);
    label.bottom = label.top + height;
}

void CPrnPreviewDims::Calculate(const RECT& area) {
    CDims::Calculate(area);
    headerBand = CalcHeaderBand(area);
    summaryPanel = CalcLowerPanel(area);
    pictureArea = {0, headerBand.bottom, Width(area), summaryPanel.top};
    summary = PlaceInPanel(area, summaryPanel);
    modelRect = CalcHeaderRow(area, 0);
    typeRect = CalcHeaderRow(area, 1);

    // Five eighths down.
    const int left = area.left + DLUToPixelsX(nullptr, kPreviewMargin);
    const int right = area.right - DLUToPixelsX(nullptr, kPreviewMargin);
    const int top = area.top + Height(area) / 8 * 5;
    upperBand = {left, top, right, top + DLUToPixelsY(nullptr, kUpperBandHeight)};
    const int next = upperBand.bottom + DLUToPixelsY(nullptr, kPreviewPartGap);
    lowerBand = {left, next, right, next + DLUToPixelsY(nullptr, kLowerBandHeight)};
}

void CPresetDetailPreviewDims::Calculate(const RECT& area) {
    CDims::Calculate(area);
    const int gap = DLUToPixelsY(nullptr, kPreviewPartGap);
    headerBand = CalcHeaderBand(area);
    const int top = headerBand.bottom + gap;
    const int bottom = Height(area) - DLUToPixelsY(nullptr, kLogoBand);
    const int height = (bottom - top - gap) / 2;
    upperPanel = {headerBand.left, top, headerBand.right, top + height};
    lowerPanel = {headerBand.left, upperPanel.bottom + gap, headerBand.right,
                  upperPanel.bottom + gap + height};

    modelRect = CalcHeaderRow(area, 0);
    typeRect = CalcHeaderRow(area, 1);
    upper = PlaceInPanel(area, upperPanel);
    lower = PlaceInPanel(area, lowerPanel);
    const SIZE button = DLUToPixels(nullptr, kButton);
    buttonRect = {lower.list.right - button.cx, lower.list.bottom - button.cy, lower.list.right,
                  lower.list.bottom};
    lower.list.bottom = buttonRect.top - gap;
}

}  // namespace PreviewFeature
