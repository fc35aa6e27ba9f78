#include "preview/printer_picture.h"

#include <algorithm>
#include <ranges>

#include "platform/drawing/regions.h"
#include "platform/types/arithmetic.h"

namespace PreviewFeature {

void CPreviewBufferPrinter::CreateInDims(HWND parent, UINT id, const std::u16string& logo) {
    Create(parent, CalcBottomLabelRect(GetDims().previewRect), id, logo);
}

void CPreviewBufferPrinterHalcyra::CreateInDims(HWND parent, UINT id, const std::u16string& logo) {
    CPreviewBufferPrinter::CreateInDims(parent, id, logo);
    DrawHeaderBand(GetDims().headerBand);
    DrawPanel(GetDims().summaryPanel);
    RestoreGround();
}

void CPreviewBufferHalcyra::CreateInDetailDims(HWND parent, UINT id, const std::u16string& logo) {
    Create(parent, CalcBottomLabelRect(m_dims.previewRect), id, logo);
    DrawHeaderBand(m_dims.headerBand);
    DrawPanel(m_dims.upperPanel);
    DrawPanel(m_dims.lowerPanel);
    RestoreGround();
}

// All pictures of one printer have the same size.
bool CPreviewBufferPrinter::LoadImage(const InstalledOptions& options,
                                      CGraphicBitmap& picture) const {
    const std::vector<std::u16string> files = GetPictureList(options, *GetConfigurator());
    if (files.empty()) return false;
    picture.LoadFile(files.front());
    for (const std::u16string& file : files | std::views::drop(1)) {
        CGraphicBitmap part;
        part.LoadFile(file);
        part.DrawTransparentScaled(picture.GetDC(), {});
    }
    return true;
}

// As large as pictures are on this screen, or smaller where the area has no room for that.
void CPreviewBufferPrinter::PlacePicture(SIZE picture) {
    const RECT& area = GetDims().pictureArea;
    const int dpi = GetDeviceCaps(GetDC(), LOGPIXELSX);
    SIZE size{MulDiv(picture.cx, dpi, kUsualDpi), MulDiv(picture.cy, dpi, kUsualDpi)};
    const SIZE room{Width(area), Height(area)};
    if (size.cx > room.cx || size.cy > room.cy) size = FitInto(room, picture);
    m_pictureSize = picture;
    m_pictureRect = Centred(size, area);
}

std::optional<POINT> CPreviewBufferPrinter::FindPixel(POINT point) const {
    if (!PtInRect(&m_pictureRect, point)) return std::nullopt;
    return POINT{(point.x - m_pictureRect.left) * m_pictureSize.cx / Width(m_pictureRect),
                 (point.y - m_pictureRect.top) * m_pictureSize.cy / Height(m_pictureRect)};
}

void CPreviewBufferPrinter::ShowImage(const InstalledOptions& options,
                                      std::span<const Part> parts) {
    const Shown next{options, {parts.begin(), parts.end()}};
    if (m_shown == next) return;
    m_shown = next;
    m_pictureRect = {};
    RestoreGround();
    CGraphicBitmap picture;
    if (LoadImage(options, picture)) {
        PlacePicture(picture.GetSize());
        DrawPicture(picture, 100, parts);
    }
    Invalidate(GetDims().pictureArea);
}

void CPreviewBufferPrinter::ShowImageWithGhost(const InstalledOptions& current,
                                               const InstalledOptions& hovered) {
    CGraphicBitmap picture;
    CGraphicBitmap ghost;
    if (hovered == current || !LoadImage(current, picture) || !LoadImage(hovered, ghost))
        return ShowImage(current);
    m_shown.reset();
    RestoreGround();
    PlacePicture(picture.GetSize());
    DrawPicture(ghost, 50);
    DrawPicture(picture, 50);
    Invalidate(GetDims().pictureArea);
}

// The picture is made smaller together with the ground under it, so that its edges are smooth.
void CPreviewBufferPrinter::DrawPicture(const CGraphicBitmap& picture, int opacity,
                                        std::span<const Part> parts) {
    const auto [width, height] = m_pictureSize;
    const SIZE size{Width(m_pictureRect), Height(m_pictureRect)};
    CGraphicPrimitive onGround;
    onGround.Create(m_pictureSize);
    StretchBlt(onGround.GetDC(), 0, 0, width, height, GetGround().GetDC(), m_pictureRect.left,
               m_pictureRect.top, size.cx, size.cy, SRCCOPY);
    picture.DrawTransparentScaled(onGround.GetDC(), {});
    for (const Part& part : parts) {
        CGraphicPrimitive withPart;
        withPart.Create(m_pictureSize);
        onGround.DrawAlpha(withPart.GetDC(), 100);
        part.picture->DrawTransparentScaled(withPart.GetDC(), {});
        withPart.DrawAlpha(onGround.GetDC(), part.opacity);
    }
    CGraphicPrimitive scaled;
    scaled.Create(size);
    onGround.DrawScaled(scaled.GetDC(), {0, 0, size.cx, size.cy}, {});
    scaled.DrawAlpha(GetDC(), opacity, {m_pictureRect.left, m_pictureRect.top});
}

}  // namespace PreviewFeature
