// Fonts, pens, brushes and bitmaps that end with their owner, and lines drawn with them.
#pragma once

#include <memory>
#include <span>
#include <string_view>

#include "platform/drawing/device_context.h"

namespace PreviewFeature {

inline constexpr int kUsualDpi = 96;

struct DrawingObjectEnder {
    using pointer = HGDIOBJ;
    void operator()(HGDIOBJ object) const { DeleteObject(object); }
};
// It must not be selected into a context any more when it ends.
using DrawingHolder = std::unique_ptr<void, DrawingObjectEnder>;

// Selects an object into a context and puts the former one back at the end.
class Selection {
public:
    Selection(HDC context, HGDIOBJ object)
        : m_context(context), m_former(SelectObject(context, object)) {}
    Selection(const Selection&) = delete;
    Selection& operator=(const Selection&) = delete;
    ~Selection() { SelectObject(m_context, m_former); }

private:
    HDC m_context;
    HGDIOBJ m_former;
};

DrawingHolder BoldFont(HFONT base);
// Height of its characters, in pixels. Weight 0 is the base's own.
DrawingHolder FontOfHeight(HFONT base, int height, int weight = 0);
// The largest font of a face in which the text fits.
DrawingHolder FitFont(std::u16string_view text, SIZE room, HFONT face);
// The font of a label of one line: that of the base, or a smaller one where the text is too long.
// The place keeps its width and grows downwards for the base's line, up to `mostHeight`.
DrawingHolder FitRectToText(std::u16string_view text, RECT& place, int mostHeight, HFONT base);

DrawingHolder SolidPen(COLORREF color, int width = 1);
DrawingHolder DottedPen(COLORREF color);
void DrawLines(HDC context, const DrawingHolder& pen, std::span<const POINT> points);
// Along the outermost pixels of the area.
void DrawOutline(HDC context, const DrawingHolder& pen, const RECT& area);

}  // namespace PreviewFeature
