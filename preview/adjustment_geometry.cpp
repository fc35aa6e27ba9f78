/*
 * Lays out the preview from the bottom up: the default button, the import button above it, and the
 * picture in the room that is left.
 */
#include "preview/adjustment_geometry.h"

#include "controls/dialog_units.h"
#include "platform/drawing/regions.h"

namespace PreviewFeature {

// Both buttons stand in the middle, the default picture's below the other one.
void CAdjPreviewDims::Calculate(const RECT& area) {
    constexpr SIZE kButton{105, 14};
    CDims::Calculate(area);
    const SIZE margin = DLUToPixels(nullptr, SIZE{kPreviewMargin, kPreviewMargin});
    const SIZE button = DLUToPixels(nullptr, kButton);
    // In an area from 0 to 300 a button 100 wide gets its right edge at 200 and its left one at
    // 100.
    const int right = (area.left + area.right + button.cx) / 2;
    const auto buttonAbove = [&](int bottom) {
        return RECT{right - button.cx, bottom - margin.cy - button.cy, right, bottom - margin.cy};
    };
    defaultButtonRect = buttonAbove(area.bottom);
    importButtonRect = buttonAbove(defaultButtonRect.top);
    // The buttons are in the parent's pixels, but the pane is relative to the area's corner, so
    // area.top is taken off.
    picturePane = {margin.cx, margin.cy, Width(area) - margin.cx,
                   importButtonRect.top - area.top - margin.cy};
}

}  // namespace PreviewFeature
