#include "preview/sample_sheet.h"

#include "preview/bitmap_picture.h"
#include "preview/finishing_marks.h"
#include "preview/paper_settings.h"
#include "preview/pixels.h"

namespace PreviewFeature {

namespace {

constexpr COLORREF kWhite = 0xFFFFFF;

constexpr WORD kNumber = 320;
constexpr int kNumberMargin = 10;

// Black and grey triangles in a corner, by horizontal direction * 2 + vertical direction.
constexpr WORD kFrontShifts[] = {301, 299, 302, 300};
constexpr WORD kBackShifts[] = {305, 303, 306, 304};

// Where copy sets are numbered: thirds of the sheet's width and height.
constexpr struct {
    WORD position;
    BYTE column;
    BYTE row;
} kNumberPlaces[] = {
    {1, 1, 0}, {2, 0, 0}, {3, 2, 0}, {4, 1, 2}, {5, 0, 2},
    {6, 2, 2}, {7, 1, 1}, {8, 0, 1}, {9, 2, 1},
};

// At the start, in the middle or at the end of a length.
int PlaceInThird(int third, int length, int mark, int margin) {
    constexpr int kFirst = 0, kMiddle = 1;
    if (third == kFirst) return margin;
    return third == kMiddle ? (length - mark) / 2 : length - mark - margin;
}

// A quarter turn against the clock.
void Turn(const CGraphicPrimitive& picture, CGraphicPrimitive& turned) {
    const Pixels source(picture.GetBitmap());
    const auto [width, height] = source.GetSize();
    Pixels target(SIZE{height, width});
    for (int y = 0; y < height; ++y) {
        const std::span<const BYTE> row = source.GetRow(y);
        for (int x = 0; x < width; ++x)
            std::ranges::copy(row.subspan(3 * x, 3), target.GetRow(width - 1 - x).begin() + 3 * y);
    }
    turned.Create({height, width});
    target.WriteTo(turned.GetBitmap());
}

}  // namespace

void CGraphicPaper2::SetWatermark(const WatermarkData& watermark, bool firstPage) {
    m_page.watermark = watermark;
    m_page.isFirst = firstPage;
}

void CGraphicPaper2::CreateForSize(const PreviewSettings& settings, SIZE sheet, SIZE part) {
    const bool hasBorder =
        settings.layout.Type == kLayoutNup || (settings.layout.Type == kLayoutSinglePage &&
                                               settings.GetPageScaling() == PageScaling::None &&
                                               CPaperSettings::GetInstance().HasSinglePageBorder());
    m_page.border = hasBorder ? settings.layout.Border : 0;
    m_page.isColor = settings.colorMode != 0;
    m_page.isPortrait = settings.orientation.Orientation != kLandscape;
    Create(sheet, part, settings.orientation.Rotation);
}

void CGraphicPaper2::CreateWithPageImage(SIZE size) {
    const CPaperSettings& shared = CPaperSettings::GetInstance();
    const OrientationData& orientation = shared.GetOrientationData();
    m_page.border = 0;
    m_page.isColor = shared.IsColor();
    m_page.isPortrait = orientation.Orientation != kLandscape;
    Create(size, size, orientation.Rotation);
    DrawPageImage(orientation);
}

void CGraphicPaper2::Create(SIZE sheet, SIZE part, WORD rotation) {
    if (part.cx < 1 || part.cy < 1) return;
    if (rotation == 90) std::swap(part.cx, part.cy);
    DrawSamplePage(m_pageImage, m_page, part);
    CGraphicRectangle::Create(sheet, kWhite, kWhite);
}

void CGraphicPaper2::DrawPageImage(const OrientationData& orientation) {
    DrawPageImage(orientation, {0, 0, GetSize().cx, GetSize().cy});
}

void CGraphicPaper2::DrawPageImage(const OrientationData& orientation, const RECT& part) {
    CGraphicPrimitive turned;
    const bool isTurned = orientation.Rotation == 90;
    if (isTurned) Turn(m_pageImage, turned);
    const CGraphicPrimitive& page = isTurned ? turned : m_pageImage;

    // The page itself is mirrored from left to right; on a turned one that is from top to bottom.
    const bool isUpsideDown = orientation.Rotation == 180;
    const bool isMirrored = orientation.Mirror != 0;
    page.DrawScaled(GetDC(), part,
                    {.sides = isUpsideDown != (isMirrored && !isTurned),
                     .ends = isUpsideDown || (isMirrored && isTurned)});
}

void CGraphicPaper2::DrawScaledPage(const PreviewSettings& settings) {
    if (settings.GetPageScaling() != PageScaling::ByPercentage)
        return DrawPageImage(settings.orientation);
    const int percentage = settings.scaling.Percentage;
    const auto [width, height] = GetSize();
    if (percentage > 100) {
        DrawPageImage(settings.orientation);
        return DrawOutline(GetDC(), DottedPen(0),
                           {0, 0, width * 100 / percentage, height * 100 / percentage});
    }
    const RECT page{0, 0, width * percentage / 100, height * percentage / 100};
    CGraphicRectangle::Create({width, height}, kWhite, kWhite);
    DrawPageImage(settings.orientation, page);
    DrawOutline(GetDC(), SolidPen(kPageFrame), page);
    DrawOutline(GetDC(), DottedPen(0), {0, 0, width, height});
}

void CGraphicPaper2::DrawMarginMarks(const ManualMarginData& margin) {
    if (margin.MarginType == kMarginBinding)
        DrawBindingStrip(m_pageImage.GetDC(), m_pageImage.GetSize(), margin.BindingPosition);
    if (margin.MarginType == kMarginImageShift) {
        DrawImageShiftMark(kFrontShifts, margin.FrontHorizontalDirection,
                           margin.FrontVerticalDirection);
        if (margin.ShiftSame)
            DrawImageShiftMark(kBackShifts, margin.FrontHorizontalDirection,
                               margin.FrontVerticalDirection);
        else
            DrawImageShiftMark(kBackShifts, margin.BackHorizontalDirection,
                               margin.BackVerticalDirection);
    }
    DrawPageImage();
}

// In the corner towards which the page moves.
void CGraphicPaper2::DrawImageShiftMark(const WORD (&pictures)[4], WORD horizontal, WORD vertical) {
    if (horizontal > 1 || vertical > 1) return;
    CGraphicBitmap mark;
    mark.LoadResource(pictures[2 * horizontal + vertical]);
    const auto [width, height] = mark.GetSize();
    const auto [pageWidth, pageHeight] = m_pageImage.GetSize();
    const POINT gap{pageWidth / 17, pageHeight / 17};
    const POINT at{horizontal ? pageWidth - gap.x - width : gap.x,
                   vertical ? pageHeight - gap.y - height : gap.y};
    const POINT key{horizontal ? 0 : width - 1, vertical ? 0 : height - 1};
    mark.DrawTransparentScaledAt(m_pageImage.GetDC(), key, at);
}

void CGraphicPaper2::DrawNumberingMark(const CopySetNumberingData& numbering) {
    DrawPageImage();
    CGraphicBitmap mark;
    mark.LoadResource(kNumber);
    const auto [width, height] = mark.GetSize();
    for (const auto& place : kNumberPlaces)
        if (place.position == numbering.Position)
            mark.DrawTransparentScaled(
                GetDC(), {PlaceInThird(place.column, GetSize().cx, width, kNumberMargin),
                          PlaceInThird(place.row, GetSize().cy, height, kNumberMargin)});
}

}  // namespace PreviewFeature
