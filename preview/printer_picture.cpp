#include "preview/printer_picture.h"

#include <algorithm>
#include <ranges>

#include "platform/drawing/regions.h"
#include "preview/printer_geometry.h"

namespace PreviewFeature {

void CPreviewBufferPrinter::CreateInDims(HWND parent, UINT id, const std::u16string& logo) {
    Create(parent, CalcBottomLabelRect(CPrnPreviewDims::GetInstance().previewRect), id, logo);
}

void CPreviewBufferPrinterHalcyra::CreateInDims(HWND parent, UINT id, const std::u16string& logo) {
    CPreviewBufferPrinter::CreateInDims(parent, id, logo);
    DrawHeaderBand(CPrnPreviewDims::GetInstance().headerBand);
    DrawPanel(CPrnPreviewDims::GetInstance().summaryPanel);
    RestoreGround();
}

void CPreviewBufferHalcyra::CreateInDetailDims(HWND parent, UINT id, const std::u16string& logo) {
    const CPresetDetailPreviewDims& dims = CPresetDetailPreviewDims::GetInstance();
    Create(parent, CalcBottomLabelRect(dims.previewRect), id, logo);
    DrawHeaderBand(dims.headerBand);
    DrawPanel(dims.upperPanel);
    DrawPanel(dims.lowerPanel);
    RestoreGround();
}

// All pictures of one printer have the same size.
bool CPreviewBufferPrinter::LoadImage(const InstalledOptions& options,
                                      CGraphicBitmap& picture) const {
    const std::vector<std::u16string> files = FindPrinterPictures(options, *GetConfigurator());
    if (files.empty()) return false;
    picture.LoadFile(files.front());
    for (const std::u16string& file : files | std::views::drop(1)) {
        CGraphicBitmap part;
        part.LoadFile(file);
        part.DrawTransparentScaled(picture.GetDC(), {});
    }
    return true;
}

// One that is too high is cut below.
void CPreviewBufferPrinter::PlacePicture(SIZE picture) {
    const RECT& area = CPrnPreviewDims::GetInstance().pictureArea;
    const int height = std::min<int>(picture.cy, Height(area));
    const int left = (Width(area) - picture.cx) / 2;
    const int top = area.top + (Height(area) - height) / 2;
    m_pictureRect = {left, top, left + picture.cx, top + height};
}

void CPreviewBufferPrinter::ShowImage(const InstalledOptions& options) {
    Show(options, nullptr);
}

void CPreviewBufferPrinter::ShowImageWithGhost(const InstalledOptions& current,
                                               const InstalledOptions& hovered) {
    Show(current, &hovered);
}

void CPreviewBufferPrinter::Show(const InstalledOptions& current, const InstalledOptions* hovered) {
    RestoreGround();
    Invalidate(m_pictureRect);
    CGraphicBitmap picture;
    CGraphicBitmap ghost;
    if (!LoadImage(current, picture)) return;
    PlacePicture(picture.GetSize());
    const bool hasGhost = hovered && LoadImage(*hovered, ghost);
    if (hasGhost) DrawPicture(ghost, 50);
    DrawPicture(picture, hasGhost ? 50 : 100);
    Invalidate(m_pictureRect);
}

void CPreviewBufferPrinter::DrawPicture(const CGraphicBitmap& picture, int opacity) {
    const POINT corner{m_pictureRect.left, m_pictureRect.top};
    const SIZE size{Width(m_pictureRect), Height(m_pictureRect)};
    CGraphicPrimitive onGround;
    onGround.Create(size);
    GetGround().DrawPart(onGround.GetDC(), {}, corner, size);
    picture.DrawTransparentScaled(onGround.GetDC(), {});
    onGround.DrawAlpha(GetDC(), opacity, corner);
}

}  // namespace PreviewFeature
