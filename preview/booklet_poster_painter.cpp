// A page spread over several sheets, and sheets that are folded to a booklet.
#include <algorithm>

#include "platform/drawing/regions.h"
#include "platform/drawing/text_drawing.h"
#include "preview/finishing_marks.h"
#include "preview/layout_picture.h"

namespace PreviewFeature {

namespace {

constexpr COLORREF kWhite = 0xFFFFFF;
constexpr int kTileGap = 10;

constexpr int kFoldGap = 2;     // the ground shows through
constexpr int kPageMargin = 2;  // around the pages of a booklet
constexpr COLORREF kFrontNumber = RGB(0x3A, 0x45, 0x52);
constexpr COLORREF kBackNumber = 0xB2B2B2;

// The smallest square grid that holds all the sheets: 4 sheets give 2 columns, 9 give 3, and 5
// would give 3 as well.
int PosterColumns(WORD posterIndex) {
    const int sheets = PosterSheets(posterIndex);
    int columns = 1;
    while (columns * columns < sheets) ++columns;
    return columns;
}

}  // namespace

// With its gaps a poster is larger than a sheet, and is made smaller where it has no room.
void CPreviewBufferLayout::DrawPoster(const PreviewSettings& settings, int opacity) {
    const SIZE paper = GetUprightSize(settings.paperSize, settings.orientation.Orientation);
    const RECT place = PlaceSheet(paper);
    const RECT& area = m_dims.sheetArea;
    const int columns = PosterColumns(settings.layout.PosterIndex);
    const int gaps = (columns - 1) * kTileGap;
    // The gaps come off the room before the page is fitted in. With 3 columns they take 20 pixels,
    // so an area 300 wide leaves at most 280 for the tiles together.
    const SIZE size = FitInto(
        {std::min(Width(place), Width(area) - gaps), std::min(Height(place), Height(area) - gaps)},
        paper);
    CGraphicPaper2 sheet;
    PrepareSheet(sheet, settings, true);
    sheet.CreateForSize(settings, size);
    // The page is drawn once in the size of all tiles, then cut, so its content runs on from one
    // tile to the next.
    sheet.DrawScaledPage(settings);

    // The division drops a rest: 280 pixels in 3 columns give tiles of 93.
    const SIZE tile{size.cx / columns, size.cy / columns};
    // Centred by the tiles and gaps as they really are, not by the size before the division: 3 *
    // 93 + 20 = 299 pixels.
    const POINT corner{(area.left + area.right - columns * tile.cx - gaps) / 2,
                       (area.top + area.bottom - columns * tile.cy - gaps) / 2};
    const DrawingHolder pen = SolidPen(kPageFrame);
    for (int row = 0; row < columns; ++row)
        for (int column = 0; column < columns; ++column) {
            const POINT from{column * tile.cx, row * tile.cy};
            // The outline goes onto the sheet before the tile is copied from it, so that the frame
            // gets the same opacity as the page.
            DrawOutline(sheet.GetDC(), pen, {from.x, from.y, from.x + tile.cx, from.y + tile.cy});
            sheet.DrawAlphaPart(
                GetDC(), opacity,
                {corner.x + column * (tile.cx + kTileGap), corner.y + row * (tile.cy + kTileGap)},
                from, tile);
        }
}

// The outer side of the sheet shines through: its numbers are pale and mirrored.
void CPreviewBufferLayout::DrawBooklet(const PreviewSettings& settings, int opacity) {
    const WORD orientation = KnownOrientation(settings.orientation.Orientation);
    const SIZE paper = GetUprightSize(settings.GetSheetPaper(), orientation);
    // Two pages side by side need the sheet turned: for pages of 210 x 297 it is 297 x 210.
    const RECT place = PlaceSheet({paper.cy, paper.cx});
    const bool isSideBySide = orientation == kPortrait;
    CGraphicRectangle side;
    side.Create({Width(place), Height(place)}, kWhite, kWhite);

    // Portrait pages share the width of the sheet, others its height. A portrait sheet of 297 x
    // 210 pixels gives halves of 148 x 210.
    const SIZE half{Width(place) / (isSideBySide ? 2 : 1), Height(place) / (isSideBySide ? 1 : 2)};
    const SIZE page = FitInto({half.cx - 2 * kPageMargin, half.cy - 2 * kPageMargin}, paper);
    const POINT second = isSideBySide ? POINT{half.cx, 0} : POINT{0, half.cy};
    const POINT inHalf{(half.cx - page.cx) / 2, (half.cy - page.cy) / 2};
    // The outer side of this half carries 2 behind the 1, and that of the other half 3 behind the
    // 4, as in a folded sheet of four pages.
    DrawBookletPage(side, settings, inHalf, page, {u"1", u"2"});
    DrawBookletPage(side, settings, {second.x + inHalf.x, second.y + inHalf.y}, page, {u"4", u"3"});

    // The halves lie a little apart.
    const SIZE gap{isSideBySide ? kFoldGap : 0, isSideBySide ? 0 : kFoldGap};
    // The picture grows by the gap, so its corner moves back by half of it and the booklet stays
    // in the middle.
    const POINT corner{place.left - gap.cx / 2, place.top - gap.cy / 2};
    CGraphicPrimitive folded;
    folded.Create({side.GetSize().cx + gap.cx, side.GetSize().cy + gap.cy});
    // The ground is copied in first because the whole rectangle is blended at the end. Without it
    // the gap between the halves would not show what lies behind.
    GetGround().DrawPart(folded.GetDC(), {}, corner, folded.GetSize());
    side.DrawPart(folded.GetDC(), {}, {}, half);
    side.DrawPart(folded.GetDC(), {second.x + gap.cx, second.y + gap.cy}, second, half);
    if (settings.bookletFinishing == kBookletFoldStitch)
        DrawFoldStaples(folded.GetDC(), folded.GetSize(), isSideBySide);
    // The opacity is applied here, once for the finished booklet.
    folded.DrawAlpha(GetDC(), opacity, corner);
}

void CPreviewBufferLayout::DrawBookletPage(CGraphicPrimitive& side, const PreviewSettings& settings,
                                           POINT at, SIZE size, const LeafNumbers& numbers) {
    const DrawingHolder font = FontOfHeight(m_font, size.cy / 3);
    const auto write = [&](CGraphicPrimitive& picture, POINT place, COLORREF color, LPCWSTR text) {
        const Selection writing(picture.GetDC(), font.get());
        SetBkMode(picture.GetDC(), TRANSPARENT);
        SetTextColor(picture.GetDC(), color);
        // Writes a single character, so the numbers must have one digit.
        TextOutW(picture.GetDC(), place.x, place.y, text, 1);
    };
    const bool isUpright = size.cx <= size.cy;
    CGraphicRectangle behind;
    behind.Create(size, kWhite, kWhite);
    // The place is given as before the mirroring. On an upright page 100 wide the digit starts at
    // 50 and so ends up left of the middle.
    write(behind, isUpright ? POINT{size.cx / 2, size.cy / 2} : POINT{size.cx / 4, 0}, kBackNumber,
          numbers.back);
    CGraphicRectangle written;
    written.Create(size, kWhite, kWhite);
    // The mirrored picture fills all of `written`, so the front number has to be drawn after it.
    // Upright pages are mirrored from side to side, wide ones from top to bottom.
    behind.DrawScaled(written.GetDC(), {0, 0, size.cx, size.cy},
                      {.sides = isUpright, .ends = !isUpright});
    write(written, {size.cx / 3, size.cy / 6}, kFrontNumber, numbers.front);

    CGraphicPaper2 page;
    PrepareSheet(page, settings, numbers.back == std::u16string_view(u"1"));
    page.CreateForSize(settings, size);
    page.DrawScaledPage(settings);
    // The numbers are laid over the finished page, with the key colour left out so that the page
    // shows around them.
    written.DrawTransparent(page.GetDC(), {});
    // Drawn at 100 because DrawBooklet blends the folded sheet later. A lower value here would
    // fade the pages twice.
    page.DrawAlpha(side.GetDC(), 100, at);
}

}  // namespace PreviewFeature
