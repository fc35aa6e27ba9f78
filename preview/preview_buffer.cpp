#include "preview/preview_buffer.h"

#include "controls/dialog_units.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/drawing/regions.h"
#include "platform/windows/painting.h"
#include "preview/bitmap_picture.h"

namespace PreviewFeature {

namespace {

constexpr DWORD kWindowStyle = WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS | WS_CLIPCHILDREN;

// The slope falls to its darkest grey at a third of the height and rises below.
constexpr COLORREF kSlopeTop = 0xE7E7E7;
constexpr COLORREF kSlopeDark = 0x919191;
constexpr COLORREF kSlopeBottom = 0xCFCFCF;

constexpr int kLogoMargin = 5;  // dialog units
constexpr int kLogoLift = 3;    // pixels above the caption's place

}  // namespace

PreviewFrame CalcBottomLabelRect(const RECT& area) {
    constexpr SIZE kFromMiddleAndBottom{28, 15};
    constexpr SIZE kSize{56, 10};
    const SIZE offset = DLUToPixels(nullptr, kFromMiddleAndBottom);
    const SIZE size = DLUToPixels(nullptr, kSize);
    return {Width(area) / 2 - offset.cx, Height(area) - offset.cy, size.cx, size.cy, area};
}

HWND CFPreviewImpl::Create(HWND parent, const RECT& area, UINT id) {
    static constexpr ObjectClass kClass{
        .name = u"PreviewWindow", .base = u"STATIC", .windowStyle = kWindowStyle};
    if (!CWindowImpl::Create(kClass, parent, &area, u"", 0, 0, id)) return nullptr;
    // Pictures aren't mirrored, and neither are the places at which the mouse points in them.
    SetWindowLongPtrW(m_hWnd, GWL_EXSTYLE, WindowExStyle(m_hWnd) & ~WS_EX_LAYOUTRTL);
    return m_hWnd;
}

BOOL CFPreviewImpl::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                         LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        MessageTo<&CFPreviewImpl::OnPaint>(WM_PAINT),
        MessageTo<&CFPreviewImpl::OnEraseBackground>(WM_ERASEBKGND),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId);
}

LRESULT CFPreviewImpl::OnEraseBackground(WPARAM context, LPARAM) {
    DoPaint(reinterpret_cast<HDC>(context));
    return TRUE;
}

void CFPreviewImpl::OnPaint(WPARAM given, LPARAM) {
    if (given) {
        DoPaint(reinterpret_cast<HDC>(given));
        return;
    }
    PAINTSTRUCT paint{};
    DoPaint(BeginPaint(m_hWnd, &paint));
    EndPaint(m_hWnd, &paint);
}

void CPreviewBuffer::CFPreview::DoPaint(HDC context) {
    m_buffer.DrawAlpha(context, 100);
}

void CPreviewBuffer::Create(HWND parent, const PreviewFrame& frame, UINT id, COLORREF fill,
                            COLORREF frameColor) {
    CreatePictures(parent, frame, id);
    CGraphicRectangle ground;
    ground.Create(m_ground.GetSize(), frameColor, fill);
    ground.DrawAlpha(m_ground.GetDC(), 100);
}

void CPreviewBuffer::Create(HWND parent, const PreviewFrame& frame, UINT id,
                            const std::u16string& logo) {
    CreatePictures(parent, frame, id);
    const auto [width, height] = m_ground.GetSize();
    const int darkest = height / 3 + 1;
    CGraphicGradient slope;
    slope.Create({width, darkest}, kSlopeTop, kSlopeDark);
    slope.DrawAlpha(m_ground.GetDC(), 100);
    slope.Create({width, 2 * height / 3}, kSlopeDark, kSlopeBottom);
    slope.DrawAlpha(m_ground.GetDC(), 100, {0, darkest});

    CGraphicBitmap picture;
    picture.LoadPicture(logo);
    const int right = width - DLUToPixelsX(nullptr, kLogoMargin);
    picture.DrawTransparentScaled(m_ground.GetDC(),
                                  {right - picture.GetSize().cx, frame.y - kLogoLift});
}

void CPreviewBuffer::CreatePictures(HWND parent, const PreviewFrame& frame, UINT id) {
    m_window.Create(parent, frame.area, id);
    m_corner = {frame.area.left, frame.area.top};
    const SIZE size{Width(frame.area), Height(frame.area)};
    CGraphicPrimitive::Create(size);
    m_ground.Create(size);
}

void CPreviewBuffer::DrawHeaderBand(const RECT& band) {
    DrawBevelled(band, {0xF0F0F0, 0xE6E6E6}, {0xECECEC, 0xCBCBCB});
}

void CPreviewBuffer::DrawPanel(const RECT& panel) {
    DrawBevelled(panel, {0xE0E0E0, 0xE6E6E6}, {0xC3C3C3, 0xDCDCDC});
}

void CPreviewBuffer::DrawBevelled(const RECT& area, const COLORREF (&rim)[2],
                                  const COLORREF (&inside)[2]) {
    constexpr int kRim = 2;
    CGraphicGradient slope;
    slope.Create({Width(area), Height(area)}, rim[0], rim[1]);
    slope.DrawAlpha(m_ground.GetDC(), 100, {area.left, area.top});
    slope.Create({Width(area) - 2 * kRim, Height(area) - 2 * kRim}, inside[0], inside[1]);
    slope.DrawAlpha(m_ground.GetDC(), 100, {area.left + kRim, area.top + kRim});
}

DrawingHolder CPreviewBuffer::CreateGroundBrush(const RECT& control) const {
    const SIZE size{Width(control), Height(control)};
    CGraphicPrimitive piece;
    piece.Create(size);
    m_ground.DrawPart(piece.GetDC(), {}, {control.left - m_corner.x, control.top - m_corner.y},
                      size);
    return DrawingHolder(CreatePatternBrush(piece.GetBitmap()));
}

void CPreviewBuffer::RestoreGround() {
    m_ground.DrawAlpha(GetDC(), 100);
}

void CPreviewBuffer::Invalidate(const RECT& area) const {
    InvalidateRect(m_window, &area, TRUE);
}

}  // namespace PreviewFeature
