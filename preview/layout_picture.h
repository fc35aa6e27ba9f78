// The page-layout preview: a sheet as it comes out of the printer.
#pragma once

#include <string>

#include "preview/layout_geometry.h"
#include "preview/preview_buffer.h"
#include "preview/preview_settings.h"
#include "preview/sample_sheet.h"

namespace PreviewFeature {

class CPreviewBufferLayout : public CPreviewBuffer {
public:
    // The picture at the head of the sample page: a .bmp file.
    void SetPicturePath(std::u16string_view path) { m_picturePath = path; }
    CLayoutPreviewDims& GetDims() { return m_dims; }
    // At the preview rectangle of the geometry, which is calculated before.
    void CreateInDims(HWND parent, UINT id, const std::u16string& logo);

    // With the settings as the choice under the mouse would make them, both shine through.
    void DrawLayout(const PreviewSettings& settings, const PreviewSettings* compared = nullptr);

private:
    // Each places the sheet, and draws it with that opacity.
    void DrawSheet(const PreviewSettings& settings, int opacity);
    void DrawPlainPage(const PreviewSettings& settings, int opacity);
    void DrawSinglePage(const PreviewSettings& settings, int opacity);  // fitted to another paper
    void DrawPercentagePage(const PreviewSettings& settings, int opacity);
    void DrawNUp(const PreviewSettings& settings, int opacity);
    void DrawBooklet(const PreviewSettings& settings, int opacity);
    void DrawPoster(const PreviewSettings& settings, int opacity);

    struct LeafNumbers {
        LPCWSTR back;
        LPCWSTR front;
    };
    void DrawBookletPage(CGraphicPrimitive& side, const PreviewSettings& settings, POINT at,
                         SIZE size, const LeafNumbers& numbers);
    void DrawReflection(const RECT& band);
    void DrawEcoMark(const RECT& band);

    // What the sheet's page is painted with.
    void PrepareSheet(CGraphicPaper2& sheet, const PreviewSettings& settings, bool isFirstPage);
    RECT PlaceSheet(SIZE paper);

    CLayoutPreviewDims m_dims;
    std::u16string m_picturePath;
    HFONT m_font = nullptr;  // the parent's
};

// Punch holes, staples and the binding edge of the settings.
void DrawFinishing(const PreviewSettings& settings, HDC target, SIZE sheet);

}  // namespace PreviewFeature
