// Copies between device contexts, pixel by pixel.
#include <gtest/gtest.h>

#include "platform/drawing/bitmaps.h"
#include "platform/drawing/device_context.h"
#include "tests/platform_windows/drawing_canvas.h"

namespace {

struct CopyCase {
    const char* what;
    // Gets the two contexts as they were created and may leave clipping or layout changed, since
    // both canvases are made anew for every case.
    void (*draw)(HDC target, HDC source);
    const char* expected;
};

// The source is 3 x 2 pixels, the target 4 x 3 and black.
constexpr const char* kSource = "rgb\nwgr";

// Target pixels for which the source has none stay black, and what falls outside the target is
// dropped: at x = -1 the row "rgb" leaves "gb". A negative width or height starts from the far
// edge and mirrors, so 3 with -3 fills columns 2 to 0.
const CopyCase kCopies[] = {
    {"same size", [](HDC to, HDC from) { BitBlt(to, 1, 1, 3, 2, from, 0, 0, SRCCOPY); },
     "....\n.rgb\n.wgr"},
    {"a part", [](HDC to, HDC from) { BitBlt(to, 0, 0, 2, 1, from, 1, 1, SRCCOPY); },
     "gr..\n....\n...."},
    {"beyond the source", [](HDC to, HDC from) { BitBlt(to, 0, 0, 4, 3, from, 1, 1, SRCCOPY); },
     "gr..\n....\n...."},
    {"beyond the target", [](HDC to, HDC from) { BitBlt(to, -1, 2, 3, 2, from, 0, 0, SRCCOPY); },
     "....\n....\ngb.."},
    {"left to right",
     [](HDC to, HDC from) { StretchBlt(to, 3, 0, -3, 2, from, 0, 0, 3, 2, SRCCOPY); },
     "bgr.\nrgw.\n...."},
    {"upside down",
     [](HDC to, HDC from) { StretchBlt(to, 0, 0, 3, 2, from, 0, 2, 3, -2, SRCCOPY); },
     "wgr.\nrgb.\n...."},
    {"clipped",
     [](HDC to, HDC from) {
         // Only column 1 lets pixels through, which leaves the middle column of the source. The
         // single pixel copied after the clipping is lifted shows that the limit is gone.
         IntersectClipRect(to, 1, 0, 2, 3);
         BitBlt(to, 0, 0, 3, 2, from, 0, 0, SRCCOPY);
         SelectClipRgn(to, nullptr);
         BitBlt(to, 3, 2, 1, 1, from, 0, 0, SRCCOPY);
     },
     ".g..\n.g..\n...r"},
    {"keyed", [](HDC to, HDC from) { TransparentBlt(to, 0, 0, 3, 2, from, 0, 0, 3, 2, kGreen); },
     "r.b.\nw.r.\n...."},
    {"keyed and doubled",
     [](HDC to, HDC from) { TransparentBlt(to, 0, 0, 4, 2, from, 0, 0, 2, 1, kGreen); },
     "rr..\nrr..\n...."},
    {"onto itself",
     [](HDC to, HDC from) {
         BitBlt(to, 0, 0, 3, 2, from, 0, 0, SRCCOPY);
         // Source and target overlap. Copying pixel by pixel from the left would read what it had
         // just written and fill the row with its first colour.
         BitBlt(to, 1, 0, 3, 2, to, 0, 0, SRCCOPY);
     },
     "rrgb\nwwgr\n...."},
    {"alpha 0",
     [](HDC to, HDC from) {
         // The third value is the alpha for the whole picture; the last one, 0, means that the
         // pixels bring none of their own.
         AlphaBlend(to, 0, 0, 3, 2, from, 0, 0, 3, 2, {0, 0, 0, 0});
     },
     "....\n....\n...."},
    {"alpha 255",
     [](HDC to, HDC from) {
         AlphaBlend(to, 2, 0, 3, 2, from, 0, 0, 3, 2, {0, 0, 255, 0});
     },
     "..rg\n..wg\n...."},
    {"right to left",
     [](HDC to, HDC from) {
         // Positions now count from the right edge, so x = 0 to 2 are the columns 3 to 1 and the
         // picture appears mirrored.
         SetLayout(to, LAYOUT_RTL);
         BitBlt(to, 0, 0, 3, 2, from, 0, 0, SRCCOPY);
     },
     ".bgr\n.rgw\n...."},
};

TEST(DrawingCopies, PutEveryPixelInItsPlace) {
    // The same pictures must result at both depths of the target; the source keeps 24 bits, so one
    // round also converts.
    for (const int bits : {24, 32}) {
        for (const CopyCase& test : kCopies) {
            const Canvas source(kSource, 24);
            const Canvas target("....\n....\n....", bits);
            test.draw(target.context, source.context);
            EXPECT_EQ(target.Picture(), test.expected) << test.what << ", " << bits << " bits";
        }
    }
}

TEST(DrawingCopies, MixByAlpha) {
    const Canvas source("rw", 24);
    const Canvas target(".w", 24);
    // Red over black gives 255 * 127 / 255 = 127. White over white has to stay exactly 255,
    // without a loss from rounding.
    AlphaBlend(target.context, 0, 0, 2, 1, source.context, 0, 0, 2, 1, {0, 0, 127, 0});
    EXPECT_EQ(GetPixel(target.context, 0, 0), RGB(127, 0, 0));
    EXPECT_EQ(GetPixel(target.context, 1, 0), RGB(255, 255, 255));

    // Pixels with an alpha of their own: 0 leaves the target, whatever the colour says.
    const Canvas own("wr", 32);
    // White with an alpha of 0: the 127 from the first mix must survive it. The red pixel beside
    // it is used as drawn and covers the white.
    BitmapSurface(own.bitmap)->Set(0, 0, {255, 255, 255, 0});
    AlphaBlend(target.context, 0, 0, 2, 1, own.context, 0, 0, 2, 1, {0, 0, 255, AC_SRC_ALPHA});
    EXPECT_EQ(GetPixel(target.context, 0, 0), RGB(127, 0, 0));
    EXPECT_EQ(GetPixel(target.context, 1, 0), kRed);
}

TEST(DrawingCopies, AverageWhenShrinking) {
    const Canvas source("rg..\ngr..", 24);
    const Canvas target("ww", 24);
    // In this mode every source pixel counts. Each target pixel is the mean of a block of 2 x 2:
    // two reds and two greens make 127.5 each, rounded to 128.
    SetStretchBltMode(target.context, HALFTONE);
    StretchBlt(target.context, 0, 0, 2, 1, source.context, 0, 0, 4, 2, SRCCOPY);
    EXPECT_EQ(GetPixel(target.context, 0, 0), RGB(128, 128, 0));
    EXPECT_EQ(GetPixel(target.context, 1, 0), RGB(0, 0, 0));

    // The key colour never shines through at the edges of what is left.
    FillAll(target, kWhite);
    // The two green pixels of the left block drop out and the two red ones cover half of it. Half
    // red over white keeps 255 for red and gives 127 for green and blue.
    TransparentBlt(target.context, 0, 0, 2, 1, source.context, 0, 0, 4, 2, kGreen);
    EXPECT_EQ(GetPixel(target.context, 0, 0), RGB(255, 127, 127));
}

TEST(DrawingCopies, FillAGradientFromItsFirstRow) {
    const Canvas target(".\n.\n.\n.\n.", 24);
    // The channels have 16 bits, with the usual 8 in the upper byte. The second colour belongs to
    // row 5, just below the last one, so the five rows run 255, 204, 153, 102, 51 and never reach
    // 0.
    TRIVERTEX ends[] = {{0, 0, 0xFF00, 0xFF00, 0xFF00, 0}, {1, 5, 0, 0, 0, 0}};
    GRADIENT_RECT rect{0, 1};
    ASSERT_TRUE(GradientFill(target.context, ends, 2, &rect, 1, GRADIENT_FILL_RECT_V));
    for (int y = 0; y < 5; ++y)
        EXPECT_EQ(GetRValue(GetPixel(target.context, 0, y)), 255 - y * 51) << "row " << y;
}

TEST(DrawingCopies, MovePixelsBetweenBitmapsAndMemory) {
    const Canvas source("rgb\nwgr", 24);
    // A bit count of 0 together with no buffer asks for the format alone. The one palette entry of
    // BITMAPINFO is enough, since 24 bits need no palette.
    BITMAPINFO info{{.biSize = sizeof(BITMAPINFOHEADER)}, {}};
    ASSERT_TRUE(GetDIBits(source.context, source.bitmap, 0, 0, nullptr, &info, DIB_RGB_COLORS));
    EXPECT_EQ(info.bmiHeader.biBitCount, 24);
    EXPECT_EQ(info.bmiHeader.biSizeImage, 24u);  // rows padded to 12 bytes

    std::vector<BYTE> rows(info.bmiHeader.biSizeImage);
    // Returns the number of rows copied. The header filled in by the first call now says which
    // format is wanted.
    ASSERT_EQ(GetDIBits(source.context, source.bitmap, 0, 2, rows.data(), &info, DIB_RGB_COLORS),
              2);
    EXPECT_EQ(rows[0], 255);   // the bottom row comes first: white
    EXPECT_EQ(rows[12], 0);    // blue of red
    EXPECT_EQ(rows[14], 255);  // red of red

    const Canvas target("...\n...", 32);
    // The rows have 24 bits and the target 32, so the colours must survive the conversion as well
    // as the turning of the rows.
    SetDIBits(target.context, target.bitmap, 0, 2, rows.data(), &info, DIB_RGB_COLORS);
    EXPECT_EQ(target.Picture(), "rgb\nwgr");
    // The negative width mirrors here too, while the rows keep their order.
    StretchDIBits(target.context, 3, 0, -3, 2, 0, 0, 3, 2, rows.data(), &info, DIB_RGB_COLORS,
                  SRCCOPY);
    EXPECT_EQ(target.Picture(), "bgr\nrgw");
}

TEST(DrawingCopies, NothingOutsideOrDeadHasAColor) {
    const Canvas canvas("r", 24);
    EXPECT_EQ(GetPixel(canvas.context, 1, 0), CLR_INVALID);
    EXPECT_EQ(GetPixel(nullptr, 0, 0), CLR_INVALID);
    // A memory context into which no bitmap was selected has no pixel to read, and a copy from it
    // reports failure.
    const HDC empty = CreateCompatibleDC(nullptr);
    EXPECT_EQ(GetPixel(empty, 0, 0), CLR_INVALID);
    EXPECT_FALSE(BitBlt(canvas.context, 0, 0, 1, 1, empty, 0, 0, SRCCOPY));
    DeleteDC(empty);
    // The handle is used after its deletion on purpose: it must be refused with a null result.
    EXPECT_EQ(SelectObject(empty, canvas.bitmap), nullptr);
}

}  // namespace
