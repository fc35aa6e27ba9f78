// A preview of one sheet, as dialogs show it beside their controls.
#pragma once

#include <functional>

#include "preview/preview_buffer.h"
#include "preview/preview_geometry.h"
#include "preview/sample_sheet.h"

namespace PreviewFeature {

class CSheetPreview : public CPreviewBuffer {
public:
    // The picture at the head of the sample page: a .bmp file.
    void SetPicturePath(std::u16string_view path) { m_picturePath = path; }

protected:
    // The window lies at the geometry's preview rectangle; texts are written in the parent's font.
    void CreateInDims(HWND parent, const CSheetPreviewDims& dims, COLORREF fill,
                      COLORREF frameColor);

    // Makes the sheet at the given size, with all that is to be seen on it.
    using SheetMaker = std::function<void(CGraphicPaper2& sheet, SIZE size)>;
    // Draws a sheet. A second one, that of the choice under the mouse, is blended over it.
    void DrawSheet(const SheetMaker& current, const SheetMaker& hovered = {});

private:
    void PutSheet(const SheetMaker& make, int opacity);

    std::u16string m_picturePath;
    HFONT m_font = nullptr;  // the parent's
    RECT m_sheetRect{};
    float m_contentScale = 0;
};

}  // namespace PreviewFeature
