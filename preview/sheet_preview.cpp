#include "preview/sheet_preview.h"

#include "platform/drawing/regions.h"
#include "platform/windows/message_loop.h"

namespace PreviewFeature {

void CSheetPreview::CreateInDims(HWND parent, const CSheetPreviewDims& dims, COLORREF fill,
                                 COLORREF frameColor) {
    CPreviewBuffer::Create(parent, CalcBottomLabelRect(dims.previewRect), 0, fill, frameColor);
    m_sheetRect = dims.sheetRect;
    m_contentScale = dims.contentScale;
    m_font = reinterpret_cast<HFONT>(SendMessageW(parent, WM_GETFONT, 0, 0));
}

void CSheetPreview::DrawSheet(const SheetMaker& current, const SheetMaker& hovered) {
    if (!IsCreated()) return;
    RestoreGround();
    PutSheet(current, 100);
    if (hovered) PutSheet(hovered, 50);
    Invalidate(m_sheetRect);
}

void CSheetPreview::PutSheet(const SheetMaker& make, int opacity) {
    CGraphicPaper2 sheet;
    sheet.SetPicturePath(m_picturePath);
    sheet.SetFont(m_font);
    sheet.SetContentScale(m_contentScale);
    make(sheet, {Width(m_sheetRect), Height(m_sheetRect)});
    sheet.DrawAlpha(GetDC(), opacity, {m_sheetRect.left, m_sheetRect.top});
}

}  // namespace PreviewFeature
