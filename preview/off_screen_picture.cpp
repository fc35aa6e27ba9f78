/*
 * Keeps bitmaps selected in memory contexts, so that they can be drawn into with GDI and then
 * copied, scaled or blended onto another context. A picture gets its bitmap from Create or Take,
 * and the drawing methods return false while it has none. The rectangle and the gradient first
 * create the bitmap and then paint it; the triangle has no bitmap and draws straight onto its
 * target.
 */
#include "preview/off_screen_picture.h"

#include "platform/drawing/bitmaps.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/drawing/regions.h"

namespace PreviewFeature {

namespace {

// Of the whole picture; the pixels have no opacity of their own.
BLENDFUNCTION Opacity(int percent) {
    // GDI wants 0 to 255 and the division rounds down: 50 percent gives 127, 100 gives 255.
    return {AC_SRC_OVER, 0, static_cast<BYTE>(percent * 255 / 100), 0};
}

constexpr POINT kKeyPixel{1, 1};  // inside the frame that many pictures have

}  // namespace

// Shrunk pictures are smooth.
CGraphicPrimitive::CGraphicPrimitive() : m_context(CreateCompatibleDC(nullptr)) {
    // The mode counts for the context that is drawn to, so it smooths what is scaled into this
    // picture.
    SetStretchBltMode(m_context, HALFTONE);
}

CGraphicPrimitive::~CGraphicPrimitive() {
    // The context goes first: the bitmap is released after this body, and GDI doesn't delete one
    // that is still selected.
    DeleteDC(m_context);
}

void CGraphicPrimitive::Create(SIZE size) {
    if (size.cx < 1 || size.cy < 1) return;
    const BITMAPINFO info{.bmiHeader = {.biSize = sizeof(BITMAPINFOHEADER),
                                        .biWidth = size.cx,
                                        .biHeight = size.cy,
                                        .biPlanes = 1,
                                        .biBitCount = 24}};
    Take(CreateDIBSection(nullptr, &info, DIB_RGB_COLORS, nullptr, nullptr, 0));
}

void CGraphicPrimitive::Take(HBITMAP bitmap) {
    // Stays zero when there is no bitmap, which makes the size 0 x 0.
    BITMAP description{};
    GetObjectW(bitmap, sizeof description, &description);
    m_size = {description.bmWidth, description.bmHeight};
    // A new bitmap is selected before the old one is released, because a selected one can't be
    // deleted.
    if (bitmap) SelectObject(m_context, bitmap);
    m_bitmap.reset(bitmap);
}

bool CGraphicPrimitive::DrawAlpha(HDC target, int opacity, POINT at) const {
    return DrawAlphaPart(target, opacity, at, {}, m_size);
}

bool CGraphicPrimitive::DrawTransparent(HDC target, POINT at) const {
    // The key colour is read at each call. Other pixels of exactly this colour are left out too,
    // wherever they lie.
    return m_bitmap &&
           TransparentBlt(target, at.x, at.y, m_size.cx, m_size.cy, m_context, 0, 0, m_size.cx,
                          m_size.cy, GetPixel(m_context, kKeyPixel.x, kKeyPixel.y));
}

bool CGraphicPrimitive::DrawScaled(HDC target, const RECT& place, Flip flip) const {
    const int width = Width(place);
    const int height = Height(place);
    return m_bitmap &&
           StretchBlt(target, flip.sides ? place.right : place.left,
                      flip.ends ? place.bottom : place.top, flip.sides ? -width : width,
                      flip.ends ? -height : height, m_context, 0, 0, m_size.cx, m_size.cy, SRCCOPY);
}

bool CGraphicPrimitive::DrawAlphaPart(HDC target, int opacity, POINT at, POINT from,
                                      SIZE size) const {
    // Both sizes are the same, so nothing is scaled. AlphaBlend fails if the part reaches beyond
    // the picture, so callers have to keep it inside.
    return m_bitmap && AlphaBlend(target, at.x, at.y, size.cx, size.cy, m_context, from.x, from.y,
                                  size.cx, size.cy, Opacity(opacity));
}

bool CGraphicPrimitive::DrawPart(HDC target, POINT at, POINT from, SIZE size) const {
    return m_bitmap &&
           BitBlt(target, at.x, at.y, size.cx, size.cy, m_context, from.x, from.y, SRCCOPY);
}

void CGraphicRectangle::Create(SIZE size, COLORREF frame, COLORREF fill) {
    CGraphicPrimitive::Create(size);
    const DrawingHolder pen = SolidPen(frame);
    const DrawingHolder brush(CreateSolidBrush(fill));
    const Selection withPen(GetDC(), pen.get());
    const Selection withBrush(GetDC(), brush.get());
    // Rectangle leaves out its right and lower bounds, so the frame falls on the outermost pixels:
    // 0 and 9 for a width of 10.
    Rectangle(GetDC(), 0, 0, GetSize().cx, GetSize().cy);
}

void CGraphicGradient::Create(SIZE size, COLORREF top, COLORREF bottom) {
    CGraphicPrimitive::Create(size);
    const auto corner = [](LONG x, LONG y, COLORREF color) {
        // The vertices have 16 bits per channel, with the colour in the upper byte: 0xFF becomes
        // 0xFF00.
        const auto channel = [](BYTE value) { return static_cast<WORD>(value << 8); };
        return TRIVERTEX{
            x, y, channel(GetRValue(color)), channel(GetGValue(color)), channel(GetBValue(color)),
            0};
    };
    TRIVERTEX corners[] = {corner(0, 0, top), corner(size.cx, size.cy, bottom)};
    GRADIENT_RECT area{0, 1};
    GradientFill(GetDC(), corners, 2, &area, 1, GRADIENT_FILL_RECT_V);
}

void CGraphicTriangle::SetPoints(POINT a, POINT b, POINT c) {
    m_points[0] = a;
    m_points[1] = b;
    m_points[2] = c;
}

bool CGraphicTriangle::Draw(HDC target, POINT offset) const {
    POINT moved[3];
    // The points are moved in a copy, so one triangle can be drawn at several offsets.
    for (int i = 0; i < 3; ++i) moved[i] = {m_points[i].x + offset.x, m_points[i].y + offset.y};
    return Polygon(target, moved, 3);
}

}  // namespace PreviewFeature
