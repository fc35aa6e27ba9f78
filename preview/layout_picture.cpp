/*
 * Paints the preview of a sheet into the buffer's picture in memory and then invalidates the area
 * that changed. DrawLayout starts from the restored ground, draws one sheet at full strength or
 * two at half, and adds the reflection and the eco mark. The layout type picks the drawing method;
 * for a single page its scaling does. Placing a sheet rewrites rectangles in m_dims that later
 * steps read, so the order of calls matters. The geometry has to be calculated first, then
 * CreateInDims called, then DrawLayout.
 */
#include "preview/layout_picture.h"

#include <algorithm>

#include "platform/drawing/regions.h"
#include "platform/windows/message_loop.h"
#include "preview/bitmap_picture.h"
#include "preview/finishing_marks.h"

namespace PreviewFeature {

namespace {

constexpr COLORREF kWhite = 0xFFFFFF;
constexpr int kReflectionOpacity = 10;

// Arrows by the way in which they point.
constexpr WORD kRight = 290, kDown = 291, kUp = 292, kLeft = 293;
constexpr WORD kLargerDown = 286, kLargerRight = 287, kSmallerLeft = 288, kSmallerUp = 289;

constexpr WORD kEcoMark = 332;
constexpr int kEcoMarkGap = 3;

SIZE SizeOf(const RECT& rect) {
    return {Width(rect), Height(rect)};
}

// Where a picture goes beside a point: -1 ends there, 0 lies across it, 1 begins there.
struct ArrowPlace {
    WORD picture;
    POINT at;
    int across;
    int down;
};
// The shift is width * (across - 1) / 2. For a picture 20 wide, -1 moves it 20 to the left, so
// that it ends at the point, 0 moves it by 10, and 1 leaves it there. The height follows from down
// in the same way.
void DrawArrow(HDC target, const ArrowPlace& arrow) {
    CGraphicBitmap picture;
    picture.LoadResource(arrow.picture);
    const auto [width, height] = picture.GetSize();
    picture.DrawTransparentScaled(target, {arrow.at.x + width * (arrow.across - 1) / 2,
                                           arrow.at.y + height * (arrow.down - 1) / 2});
}

// At both ends of a length that changes: outwards when it grows, else inwards.
void DrawFitArrows(HDC target, const RECT& sheet, const RECT& page) {
    const POINT middle{(sheet.left + sheet.right) / 2, (sheet.top + sheet.bottom) / 2};
    // An equal length counts as one that doesn't grow.
    const bool isWider = Width(sheet) > Width(page);
    const bool isHigher = Height(sheet) > Height(page);
    // The arrows of a growing length lie inside the sheet's edges, the others outside. So at the
    // left edge the arrow either begins at sheet.left or ends there.
    DrawArrow(target, {isWider ? kLeft : kRight, {sheet.left, middle.y}, isWider ? 1 : -1, 0});
    DrawArrow(target, {isWider ? kRight : kLeft, {sheet.right, middle.y}, isWider ? -1 : 1, 0});
    DrawArrow(target, {isHigher ? kUp : kDown, {middle.x, sheet.top}, 0, isHigher ? 1 : -1});
    DrawArrow(target, {isHigher ? kDown : kUp, {middle.x, sheet.bottom}, 0, isHigher ? -1 : 1});
}

}  // namespace

void CPreviewBufferLayout::CreateInDims(HWND parent, UINT id, const std::u16string& logo) {
    Create(parent, CalcBottomLabelRect(m_dims.previewRect), id, logo);
    // Header and panel are painted here once; DrawLayout doesn't draw them again.
    DrawHeaderBand(m_dims.headerBand);
    if (m_dims.lowerPanelShown) DrawPanel(m_dims.lowerPanel);
    // The handle remains the parent's: it isn't deleted here and has to stay valid as long as
    // sheets are drawn. Null means that the parent uses the system font.
    m_font = reinterpret_cast<HFONT>(SendMessageW(parent, WM_GETFONT, 0, 0));
}

void CPreviewBufferLayout::DrawLayout(const PreviewSettings& settings,
                                      const PreviewSettings* compared) {
    RestoreGround();
    // Only this area is painted anew: what lay outside would stay on the screen.
    const RECT& area = m_dims.sheetArea;
    IntersectClipRect(GetDC(), area.left, area.top, area.right, area.bottom);
    // With two sheets at 50, about a quarter of the ground, a quarter of the first sheet and half
    // of the second are seen where both lie.
    DrawSheet(settings, compared ? 50 : 100);
    // A copy, because placing the compared sheet changes the band in m_dims. Reflection and eco
    // mark belong to the sheet of the settings, not to the compared one.
    const RECT band = m_dims.reflectionBand;
    if (compared) DrawSheet(*compared, 50);
    // Posters and booklets lie flat.
    if (settings.layout.Type <= kLayoutNup) DrawReflection(band);
    if (settings.ecoMark) DrawEcoMark(band);
    // IntersectClipRect can only narrow the clipping, so it is taken off here; otherwise the next
    // drawing would still be confined to this area.
    SelectClipRgn(GetDC(), nullptr);
    Invalidate(area);
}

void CPreviewBufferLayout::DrawSheet(const PreviewSettings& settings, int opacity) {
    // Where an administrator leaves the paper to the user's country, its size isn't known.
    for (const PaperSizeData* paper : {&settings.paperSize, &settings.GetSheetPaper()})
        if (paper->Width == 0 || paper->Length == 0) {
            // Placing an empty paper replaces the rectangles of the sheet before, which DrawLayout
            // would otherwise use for the band.
            PlaceSheet({});
            return;
        }
    switch (KnownLayoutType(settings.layout.Type)) {
        case kLayoutNup:
            DrawNUp(settings, opacity);
            break;
        case kLayoutPoster:
            DrawPoster(settings, opacity);
            break;
        case kLayoutBooklet:
        case kLayoutPreformattedBooklet:
            DrawBooklet(settings, opacity);
            break;
        default:
            switch (settings.GetPageScaling()) {
                case PageScaling::None:
                    DrawPlainPage(settings, opacity);
                    break;
                case PageScaling::ToOtherPaper:
                    DrawSinglePage(settings, opacity);
                    break;
                case PageScaling::ByPercentage:
                    DrawPercentagePage(settings, opacity);
                    break;
            }
    }
}

// The methods here call this before CreateForSize. The content scale comes from the page's own
// upright paper, even where the page goes on another one.
void CPreviewBufferLayout::PrepareSheet(CGraphicPaper2& sheet, const PreviewSettings& settings,
                                        bool isFirstPage) {
    sheet.SetPicturePath(m_picturePath);
    sheet.SetFont(m_font);
    sheet.SetContentScale(
        CalcContentScale(GetUprightSize(settings.paperSize, settings.orientation.Orientation)));
    sheet.SetWatermark(settings.watermark, isFirstPage);
}

// Returns a copy, which stays the same when another sheet is placed later.
RECT CPreviewBufferLayout::PlaceSheet(SIZE paper) {
    m_dims.CalculatePaperRect(paper, nullptr, 0);
    return m_dims.sheetRect;
}

void CPreviewBufferLayout::DrawPlainPage(const PreviewSettings& settings, int opacity) {
    const RECT place = PlaceSheet(settings.GetPrintedSize(settings.paperSize));
    CGraphicPaper2 sheet;
    PrepareSheet(sheet, settings, true);
    sheet.CreateForSize(settings, SizeOf(place));
    sheet.DrawPageImage(settings.orientation);
    // Drawn into the sheet's own picture before blending, so that the marks get the same opacity
    // as the page.
    DrawFinishing(settings, sheet.GetDC(), sheet.GetSize());
    sheet.DrawAlpha(GetDC(), opacity, {place.left, place.top});
}

// The dotted line is the page's own paper.
void CPreviewBufferLayout::DrawSinglePage(const PreviewSettings& settings, int opacity) {
    const SIZE target = settings.GetPrintedSize(settings.scaling.Target);
    m_dims.CalculatePaperRect(settings.GetPrintedSize(settings.paperSize), &target, 0);
    const SIZE result = SizeOf(m_dims.sheetRect);
    const SIZE own = SizeOf(m_dims.pageRect);
    // The picture has to hold both outlines, and either may be the larger one in each direction. A
    // result of 100 x 140 and an own size of 120 x 130 need 120 x 140.
    const SIZE both{std::max(result.cx, own.cx), std::max(result.cy, own.cy)};
    const RECT resultPlace = Centred(result, {0, 0, both.cx, both.cy});
    const RECT ownPlace = Centred(own, {0, 0, both.cx, both.cy});

    CGraphicPaper2 sheet;
    PrepareSheet(sheet, settings, true);
    sheet.CreateForSize(settings, both, result);
    sheet.DrawPageImage(settings.orientation, resultPlace);
    DrawOutline(sheet.GetDC(), SolidPen(kPageFrame), resultPlace);
    DrawOutline(sheet.GetDC(), DottedPen(0), ownPlace);
    const POINT corner{m_dims.sheetRect.left, m_dims.sheetRect.top};
    sheet.DrawAlpha(GetDC(), opacity, corner);
    // The places are counted from the corner of the sheet's picture, but the arrows are drawn on
    // the preview, so the rectangles are moved there first.
    const auto inPreview = [&](RECT rect) {
        OffsetRect(&rect, corner.x, corner.y);
        return rect;
    };
    DrawFitArrows(GetDC(), inPreview(resultPlace), inPreview(ownPlace));
}

void CPreviewBufferLayout::DrawPercentagePage(const PreviewSettings& settings, int opacity) {
    m_dims.CalculatePaperRect(settings.GetPrintedSize(settings.paperSize), nullptr,
                              settings.scaling.Percentage);
    // A reference is enough here, since no other sheet is placed before the method ends.
    const RECT& place = m_dims.sheetRect;
    const bool isReduced = settings.scaling.Percentage < 100;

    CGraphicPaper2 sheet;
    PrepareSheet(sheet, settings, true);
    sheet.CreateForSize(settings, SizeOf(isReduced ? m_dims.pageRect : place));
    sheet.DrawScaledPage(settings);
    sheet.DrawAlpha(GetDC(), opacity, {place.left, place.top});

    const POINT below{(place.left + place.right) / 2, place.bottom};
    const POINT beside{place.right, (place.top + place.bottom) / 2};
    // An enlarged sheet has its arrows inside the lower and right edges, pointing out. A reduced
    // one has them beyond those edges, pointing back at it.
    DrawArrow(GetDC(), {isReduced ? kSmallerUp : kLargerDown, below, 0, isReduced ? 1 : -1});
    DrawArrow(GetDC(), {isReduced ? kSmallerLeft : kLargerRight, beside, isReduced ? 1 : -1, 0});
}

void CPreviewBufferLayout::DrawReflection(const RECT& band) {
    CGraphicGradient reflection;
    // The gradient ends in the colour that the ground has at the lower end of the band, so that it
    // fades into it.
    reflection.Create(SizeOf(band), kWhite, GetPixel(GetGround().GetDC(), 1, band.bottom));
    // The band may reach below the sheet area; only the part down to its lower edge is blended.
    const int room = m_dims.sheetArea.bottom - band.top;
    reflection.DrawAlphaPart(GetDC(), kReflectionOpacity, {band.left, band.top}, {},
                             {Width(band), std::min(Height(band), room)});
}

void CPreviewBufferLayout::DrawEcoMark(const RECT& band) {
    CGraphicBitmap mark;
    mark.LoadResource(kEcoMark);
    // The mark moves up where it would come too near the lower edge. With a band from 200, 40
    // high, it would start at 180; if the area ends at 210 and the mark is 32 high, it starts at
    // 210 - 32 - 3 = 175.
    const int lowest = m_dims.sheetArea.bottom - mark.GetSize().cy - kEcoMarkGap;
    mark.DrawTransparentScaled(GetDC(), {band.left + Width(band) * 3 / 7,
                                         std::min<int>(band.top - Height(band) / 2, lowest)});
}

void DrawFinishing(const PreviewSettings& settings, HDC target, SIZE sheet) {
    const StaplerData& staple = settings.staple;
    const PunchData& punch = settings.punch;
    DrawBindingEdge(target, sheet, settings.duplex.Mode);
    // The last argument tells whether there are staples at the position of the holes.
    DrawPunchMarks(target, sheet, HolesOf(punch.Kind), punch.Position,
                   staple.Kind != 0 && staple.Position == punch.Position);
    DrawStapleMarks(target, sheet, StaplesOf(staple.Kind), staple.Position);
}

}  // namespace PreviewFeature
