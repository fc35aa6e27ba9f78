// Lines and areas, the objects they are drawn with, and the count of those objects.
#include <gtest/gtest.h>

#include "platform/drawing/fonts.h"
#include "platform/drawing/icons.h"
#include "platform/drawing/image_list.h"
#include "platform/machine/machine.h"
#include "tests/platform_windows/drawing_canvas.h"

namespace {

// Selects an object for one call and deletes it behind it.
void With(HDC context, HGDIOBJ object, void (*draw)(HDC context)) {
    // The former object is selected again before the deletion, so the context isn't left with a
    // deleted one. Getting the object back from that call shows that it was in use throughout the
    // drawing.
    const HGDIOBJ before = SelectObject(context, object);
    draw(context);
    EXPECT_EQ(SelectObject(context, before), object);
    DeleteObject(object);
}

// The numbers are dash and gap in turn, in pixels for this pen of width 1. The caller owns the
// pen; With deletes it.
HPEN NewDashedPen(std::initializer_list<DWORD> dashes) {
    const LOGBRUSH brush{BS_SOLID, kRed, 0};
    return ExtCreatePen(PS_GEOMETRIC | PS_USERSTYLE, 1, &brush, static_cast<DWORD>(dashes.size()),
                        dashes.begin());
}

// The drawing is a plain function pointer, so a case can't capture anything and has to make its
// objects itself.
struct ShapeCase {
    const char* what;
    void (*draw)(HDC context);
    const char* expected;  // 8 x 3, black before
};

const ShapeCase kShapes[] = {
    {"a rectangle without its right and bottom edge",
     [](HDC context) {
         // Columns 1 to 4 and rows 0 to 2 are covered; 5 and 3 are outside. The white inside comes
         // from the brush that a new context starts with.
         With(context, CreatePen(PS_SOLID, 1, kRed),
              [](HDC context) { Rectangle(context, 1, 0, 5, 3); });
     },
     ".rrrr...\n.rwwr...\n.rrrr..."},
    {"a rectangle of one pixel",
     [](HDC context) {
         With(context, CreatePen(PS_SOLID, 1, kRed),
              [](HDC context) { Rectangle(context, 1, 1, 2, 2); });
     },
     "........\n.r......\n........"},
    {"a line without its last point",
     [](HDC context) {
         With(context, CreatePen(PS_SOLID, 1, kRed), [](HDC context) {
             // The corner (4, 0) is drawn once and belongs to the line, but the end (4, 2) is left
             // out, so column 4 stops at row 1.
             const POINT points[] = {{0, 0}, {4, 0}, {4, 2}};
             Polyline(context, points, 3);
         });
     },
     "rrrrr...\n....r...\n........"},
    {"dots",
     [](HDC context) {
         With(context, CreatePen(PS_DOT, 1, kRed), [](HDC context) {
             // Dots are three pixels on and three off: 0 to 2 are red, 3 to 5 free, 6 and 7 red
             // again. The end at 8 is beyond the canvas.
             const POINT points[] = {{0, 1}, {8, 1}};
             Polyline(context, points, 2);
         });
     },
     "........\nrrr...rr\n........"},
    {"own dashes that go round a corner",
     [](HDC context) {
         With(context, NewDashedPen({2, 1}), [](HDC context) {
             // The pattern of 2 on and 1 off isn't restarted at the corner. Counted along the
             // line, pixel 7 is the corner and red, pixel 8 at (7, 1) falls in the gap, and pixel
             // 9 at (7, 2) is red again.
             const POINT points[] = {{0, 0}, {7, 0}, {7, 3}};
             Polyline(context, points, 3);
         });
     },
     "rr.rr.rr\n........\n.......r"},
    {"a wide line with square ends",
     [](HDC context) {
         const LOGBRUSH brush{BS_SOLID, kRed, 0};
         With(context,
              ExtCreatePen(PS_GEOMETRIC | PS_ENDCAP_SQUARE | PS_JOIN_MITER, 3, &brush, 0, nullptr),
              [](HDC context) {
                  // Square ends add half the width of 3 on either side, from 2 - 1.5 to 5 + 1.5,
                  // which covers columns 1 to 6.
                  const POINT points[] = {{2, 1}, {5, 1}};
                  Polyline(context, points, 2);
              });
     },
     ".rrrrrr.\n.rrrrrr.\n.rrrrrr."},
    {"a pattern from the context's corner",
     [](HDC context) {
         const Canvas tile("rg\nbw", 24);
         const HBRUSH brush = CreatePatternBrush(tile.bitmap);
         // The tile is laid from (0, 0) of the context, not from the rectangle. Its first pixel at
         // (1, 1) is therefore the tile's lower right one, "w".
         const RECT rect{1, 1, 5, 3};
         FillRect(context, &rect, brush);
         DeleteObject(brush);
     },
     "........\n.wbwb...\n.grgr..."},
    {"a null brush and a null pen",
     [](HDC context) {
         // Stock objects aren't the test's to delete, so they don't go through With.
         SelectObject(context, GetStockObject(NULL_BRUSH));
         SelectObject(context, GetStockObject(NULL_PEN));
         Rectangle(context, 0, 0, 8, 3);
     },
     "........\n........\n........"},
};

TEST(DrawingShapes, CoverExactlyTheirPixels) {
    for (const ShapeCase& test : kShapes) {
        // Each case gets a new canvas, so neither pixels nor selected objects reach the next one.
        const Canvas canvas("........\n........\n........", 24);
        test.draw(canvas.context);
        EXPECT_EQ(canvas.Picture(), test.expected) << test.what;
    }
}

TEST(DrawingObjects, AreCountedUntilTheyAreGivenBack) {
    // Taken outside the block, so that the canvas with its context and bitmap is counted as well
    // and has to be gone at the end.
    const DrawingCounts before = CountDrawingObjects();
    {
        const Canvas canvas(4, 4);
        const HPEN pen = CreatePen(PS_SOLID, 1, kRed);
        const HBRUSH brush = CreateSolidBrush(kRed);
        const HFONT font = CreateFontW(-12, 0, 0, 0, 400, 0, 0, 0, 1, 0, 0, 0, 0, u"Any");
        const HICON icon = CreateIconOf(Surface(4, 4, 32));
        const HIMAGELIST list = ImageList_Create(4, 4, ILC_COLOR32, 0, 0);
        // The icon and the image list count as one object each; the one additional bitmap is that
        // of the canvas.
        DrawingCounts more = before;
        more.contexts += 1;
        more.bitmaps += 1;
        more.pens += 1;
        more.brushes += 1;
        more.fonts += 1;
        more.icons += 1;
        more.image_lists += 1;
        EXPECT_EQ(CountDrawingObjects(), more);

        // What is selected stays usable, and can't be deleted twice.
        SelectObject(canvas.context, pen);
        // Deleting succeeds once for each object, even for the pen that is still selected. The
        // second try must fail, or the count would go down twice.
        for (const HGDIOBJ object : {pen, brush, font}) {
            EXPECT_TRUE(DeleteObject(object));
            EXPECT_FALSE(DeleteObject(object));
        }
        // The corner is red, so the deleted pen still draws while the context holds it.
        EXPECT_TRUE(Rectangle(canvas.context, 0, 0, 4, 4));
        EXPECT_EQ(GetPixel(canvas.context, 0, 0), kRed);
        EXPECT_TRUE(DestroyIcon(icon));
        EXPECT_FALSE(DestroyIcon(icon));
        EXPECT_TRUE(ImageList_Destroy(list));
        // Deleting a stock object reports success and does nothing: the font still answers
        // afterwards. Without a buffer GetObjectW returns the size it needs, which isn't 0.
        EXPECT_TRUE(DeleteObject(GetStockObject(DEFAULT_GUI_FONT)));
        EXPECT_TRUE(GetObjectW(GetStockObject(DEFAULT_GUI_FONT), 0, nullptr));
    }
    // The canvas was destroyed with the block, and with it the last use of the pen.
    EXPECT_EQ(CountDrawingObjects(), before);
}

}  // namespace
