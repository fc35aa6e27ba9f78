// Several pages on one side of a sheet.
#include "platform/drawing/regions.h"
#include "platform/drawing/text_drawing.h"
#include "platform/text/wide_format.h"
#include "preview/layout_picture.h"

namespace PreviewFeature {

namespace {

constexpr COLORREF kWhite = 0xFFFFFF;
constexpr COLORREF kNumberColor = RGB(0x3A, 0x45, 0x52);

struct PageGrid {
    int columns;
    int rows;
    // DrawNUp then swaps the paper's width and height before it places the sheet.
    bool isTurned;  // the sheet lies across its pages
};

// Two or six upright pages fit better on a sheet that lies on its side: two go next to each other,
// in 2 columns and 1 row. Pages in landscape get the opposite, 1 column and 2 rows. Square grids
// keep the sheet as it is, and an unlisted count gives a single page.
PageGrid FindGrid(WORD pagesPerSideIndex, bool isPortrait) {
    switch (PagesPerSide(pagesPerSideIndex)) {
        case 2:
            return isPortrait ? PageGrid{2, 1, true} : PageGrid{1, 2, true};
        case 4:
            return {2, 2, false};
        case 6:
            return isPortrait ? PageGrid{3, 2, true} : PageGrid{2, 3, true};
        case 9:
            return {3, 3, false};
        case 16:
            return {4, 4, false};
        default:
            return {1, 1, false};
    }
}

// From 1.
int PageNumber(WORD order, const PageGrid& grid, int column, int row) {
    const int fromRight = grid.columns - 1 - column;
    const int fromBottom = grid.rows - 1 - row;
    // In a grid of 3 columns and 2 rows, the top cell of the middle column is 1 * 2 + 0 + 1 = 3
    // when counting down first. With kOrderUp the bottom left cell is 1 and the top left one is 1
    // * 3 + 0 + 1 = 4.
    switch (order) {
        case kOrderDownThenRight:
            return column * grid.rows + row + 1;
        case kOrderLeftThenDown:
            return row * grid.columns + fromRight + 1;
        case kOrderDownThenLeft:
            return fromRight * grid.rows + row + 1;
        case kOrderUp:
            return fromBottom * grid.columns + column + 1;
        default:
            return row * grid.columns + column + 1;
    }
}

void DrawNumber(CGraphicPrimitive& page, HFONT base, int number) {
    // Declared before the selection, so that the font is deselected before it is deleted.
    const DrawingHolder font = FontOfHeight(base, page.GetSize().cy / 2);
    const Selection writing(page.GetDC(), font.get());
    // Otherwise the text would stand on a filled box that hides the page behind it.
    SetBkMode(page.GetDC(), TRANSPARENT);
    SetTextColor(page.GetDC(), kNumberColor);
    const std::u16string text = Format(u"%d", number);
    SIZE extent{};
    GetTextExtentPoint32W(page.GetDC(), text.c_str(), static_cast<int>(text.size()), &extent);
    TextOutW(page.GetDC(), (page.GetSize().cx - extent.cx) / 2, (page.GetSize().cy - extent.cy) / 2,
             text.c_str(), static_cast<int>(text.size()));
}

}  // namespace

// The sheet is turned and mirrored as a whole, with the pages on it.
void CPreviewBufferLayout::DrawNUp(const PreviewSettings& settings, int opacity) {
    const WORD orientation = KnownOrientation(settings.orientation.Orientation);
    const PageGrid grid = FindGrid(settings.layout.PagesPerSideIndex, orientation == kPortrait);
    const SIZE paper = GetUprightSize(settings.GetSheetPaper(), orientation);
    const RECT place = PlaceSheet(grid.isTurned ? SIZE{paper.cy, paper.cx} : paper);
    CGraphicRectangle side;
    side.Create({Width(place), Height(place)}, kWhite, kWhite);

    PreviewSettings upright = settings;
    // Rotation and mirroring are taken out here because the finished side is flipped as a whole
    // below; the pages would otherwise be turned twice.
    upright.orientation = {orientation, 0, 0};
    // The division rounds down, so a few pixels at the right and lower edges may stay white.
    const SIZE cell{side.GetSize().cx / grid.columns, side.GetSize().cy / grid.rows};
    const SIZE size = FitInto(cell, paper);
    CGraphicPaper2 first;
    CGraphicPaper2 other;
    // Two pictures serve all cells: one for page 1, which PrepareSheet is told is the first, and
    // one used again for the others.
    for (CGraphicPaper2* page : {&first, &other}) {
        PrepareSheet(*page, settings, page == &first);
        page->CreateForSize(upright, size);
    }
    for (int row = 0; row < grid.rows; ++row)
        for (int column = 0; column < grid.columns; ++column) {
            const int number = PageNumber(settings.layout.PageOrder, grid, column, row);
            CGraphicPaper2& page = number == 1 ? first : other;
            // Drawn anew for each cell, as the picture still bears the number of the cell before.
            page.DrawScaledPage(upright);
            DrawNumber(page, m_font, number);
            // What the page leaves free in its cell is split evenly: a page 70 wide in a cell of
            // 74 starts 2 pixels in, in the second column at 74 + 2 = 76.
            page.DrawAlpha(side.GetDC(), 100,
                           {column * cell.cx + (cell.cx - size.cx) / 2,
                            row * cell.cy + (cell.cy - size.cy) / 2});
        }

    const bool isMirrored = settings.orientation.Mirror != 0;
    const bool isUpsideDown = settings.orientation.Rotation != 0;
    CGraphicPrimitive turned;
    turned.Create(side.GetSize());
    // Half a turn is a flip in both directions. Mirroring alone flips the sides; together with the
    // turn the two side flips cancel out, and only the ends are swapped.
    side.DrawScaled(turned.GetDC(), {0, 0, Width(place), Height(place)},
                    {.sides = isMirrored != isUpsideDown, .ends = isUpsideDown});
    // After the flip, so that the marks keep their place on the sheet and aren't turned with the
    // pages.
    DrawFinishing(settings, turned.GetDC(), turned.GetSize());
    turned.DrawAlpha(GetDC(), opacity, {place.left, place.top});
}

}  // namespace PreviewFeature
