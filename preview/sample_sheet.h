// A sheet of paper with the sample page on it, turned, scaled and marked as settings say.
#pragma once

#include "blocks/finishing_blocks.h"
#include "preview/preview_settings.h"
#include "preview/sample_page.h"

namespace PreviewFeature {

inline constexpr COLORREF kPageFrame = 0x7F7F7F;  // around a page, or a part of one, on a sheet

class CGraphicPaper2 : public CGraphicRectangle {
public:
    // What the page is painted with. All of it is set before a Create operation.
    void SetPicturePath(std::u16string_view path) { m_page.picturePath = path; }
    void SetFont(HFONT font) { m_page.font = font; }  // not owned
    void SetContentScale(float scale) { m_page.contentScale = scale; }
    void SetWatermark(const WatermarkData& watermark, bool firstPage);

    // Paints the page of the settings, and leaves the sheet white. The page has the proportions of
    // the sheet or, where it goes on a part of it, of that part.
    void CreateForSize(const PreviewSettings& settings, SIZE sheet) {
        CreateForSize(settings, sheet, sheet);
    }
    void CreateForSize(const PreviewSettings& settings, SIZE sheet, SIZE part);
    // With the page on it, as the shared paper settings say.
    void CreateWithPageImage(SIZE size);

    // Puts the page on the sheet, or on a part of it.
    void DrawPageImage(const OrientationData& orientation = {});
    void DrawPageImage(const OrientationData& orientation, const RECT& part);
    // The whole page, turned and by the percentage of the settings. A reduced one leaves paper
    // free; around an enlarged one a dotted line tells how large it was.
    void DrawScaledPage(const PreviewSettings& settings);
    // The page with marks of what becomes of the page.
    void DrawMarginMarks(const ManualMarginData& margin);
    void DrawNumberingMark(const CopySetNumberingData& numbering);

private:
    void Create(SIZE sheet, SIZE part, WORD rotation);
    void DrawImageShiftMark(const WORD (&pictures)[4], WORD horizontal, WORD vertical);

    SamplePage m_page;
    CGraphicRectangle m_pageImage;
};

}  // namespace PreviewFeature
