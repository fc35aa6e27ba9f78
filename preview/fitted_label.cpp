#include "preview/fitted_label.h"

#include <algorithm>

#include "platform/drawing/regions.h"
#include "platform/drawing/text_drawing.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/window_place.h"
#include "platform/windows/window_tree.h"

namespace PreviewFeature {

namespace {

SIZE Measure(std::u16string_view text, HFONT font) {
    return {TextWidth(font, text), LineHeight(font)};
}

// Starts with characters as high as the room and makes them smaller, pixel by pixel.
DrawingHolder FitFont(std::u16string_view text, SIZE room, HFONT face) {
    LOGFONTW description{};
    GetObjectW(face, sizeof description, &description);
    for (description.lfHeight = -room.cy; description.lfHeight < 0; ++description.lfHeight) {
        DrawingHolder font(CreateFontIndirectW(&description));
        const SIZE size = Measure(text, font.get());
        if (size.cx < room.cx && size.cy < room.cy) return font;
    }
    return DrawingHolder(CreateFontIndirectW(&description));
}

}  // namespace

DrawingHolder FitControlFont(HWND label, HFONT face) {
    const RECT area = RectInParent(label);
    DrawingHolder fitted = FitFont(WindowText(label), {Width(area), Height(area)}, face);
    SendMessageW(label, WM_SETFONT, reinterpret_cast<WPARAM>(fitted.get()), TRUE);
    return fitted;
}

DrawingHolder FitRectToText(std::u16string_view text, RECT& rect, SIZE least, SIZE most,
                            HFONT font) {
    const SIZE needed = Measure(text, font);
    const SIZE size{std::clamp(needed.cx, least.cx, std::max(least.cx, most.cx)),
                    std::clamp(needed.cy, least.cy, std::max(least.cy, most.cy))};
    rect.right = rect.left + size.cx;
    rect.bottom = rect.top + size.cy;
    if (needed.cx > size.cx || needed.cy > size.cy) return FitFont(text, size, font);
    LOGFONTW description{};
    GetObjectW(font, sizeof description, &description);
    return DrawingHolder(CreateFontIndirectW(&description));
}

}  // namespace PreviewFeature
