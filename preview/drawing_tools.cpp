#include "preview/drawing_tools.h"

#include <algorithm>

#include "platform/drawing/fonts.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/drawing/regions.h"
#include "platform/drawing/text_drawing.h"

namespace PreviewFeature {

DrawingHolder BoldFont(HFONT base) {
    LOGFONTW description{};
    GetObjectW(base, sizeof description, &description);
    description.lfWeight = FW_BOLD;
    return DrawingHolder(CreateFontIndirectW(&description));
}

DrawingHolder FontOfHeight(HFONT base, int height, int weight) {
    LOGFONTW description{};
    GetObjectW(base, sizeof description, &description);
    description.lfHeight = -height;
    if (weight != 0) description.lfWeight = weight;
    return DrawingHolder(CreateFontIndirectW(&description));
}

DrawingHolder FitFont(std::u16string_view text, SIZE room, HFONT face) {
    for (int height = room.cy; height > 0; --height) {
        DrawingHolder font = FontOfHeight(face, height);
        if (TextWidth(font.get(), text) <= room.cx && LineHeight(font.get()) <= room.cy)
            return font;
    }
    return FontOfHeight(face, 0);
}

DrawingHolder FitRectToText(std::u16string_view text, RECT& place, int mostHeight, HFONT base) {
    const int line = LineHeight(base);
    place.bottom = std::max(place.bottom, place.top + std::min(line, mostHeight));
    if (TextWidth(base, text) > Width(place) || line > Height(place))
        return FitFont(text, {Width(place), Height(place)}, base);
    LOGFONTW description{};
    GetObjectW(base, sizeof description, &description);
    return DrawingHolder(CreateFontIndirectW(&description));
}

DrawingHolder SolidPen(COLORREF color, int width) {
    return DrawingHolder(CreatePen(PS_SOLID, width, color));
}

DrawingHolder DottedPen(COLORREF color) {
    return DrawingHolder(CreatePen(PS_DOT, 1, color));
}

void DrawLines(HDC context, const DrawingHolder& pen, std::span<const POINT> points) {
    const Selection drawing(context, pen.get());
    Polyline(context, points.data(), static_cast<int>(points.size()));
}

void DrawOutline(HDC context, const DrawingHolder& pen, const RECT& area) {
    const LONG right = area.right - 1;
    const LONG bottom = area.bottom - 1;
    const POINT corners[] = {{area.left, area.top},
                             {right, area.top},
                             {right, bottom},
                             {area.left, bottom},
                             {area.left, area.top}};
    DrawLines(context, pen, corners);
}

}  // namespace PreviewFeature
