// Fonts, measured text and drawn text.
#include <gtest/gtest.h>

#include <cstring>

#include "platform/drawing/text_drawing.h"
#include "platform/machine/machine.h"
#include "tests/platform_windows/drawing_canvas.h"

namespace {

// Asks for the stock font at each call instead of keeping the handle, because the font depends on
// the dpi of the screen at that time.
HFONT Gui() {
    return GetStockObject(DEFAULT_GUI_FONT);
}

// Base units of dialogs: mean width of the letters and height of a line.
SIZE BaseUnits(HDC context) {
    constexpr std::u16string_view kAll = u"ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";
    SIZE size{};
    GetTextExtentPointW(context, kAll.data(), 52, &size);
    // Adding 26, half of 52, rounds the mean width to the nearest pixel: totals from 286 to 337
    // give 6.
    return {(size.cx + 26) / 52, size.cy};
}

// The bounds of everything that isn't white.
RECT InkBounds(const Surface& surface) {
    // Starts empty and grows by one pixel at a time. Right and bottom lie one past the last ink,
    // and a white surface gives an empty rectangle.
    RECT bounds{};
    for (int y = 0; y < surface.Height(); ++y)
        for (int x = 0; x < surface.Width(); ++x)
            if (ToColor(surface.At(x, y)) != kWhite)
                bounds = Bounds(bounds, RECT{x, y, x + 1, y + 1});
    return bounds;
}

// A white canvas with the dialog font. The transparent background matters: with a painted one,
// cells could hide ink that is already there.
struct TextCanvas : Canvas {
    TextCanvas() : Canvas(300, 120) {
        FillAll(*this, kWhite);
        SelectObject(context, Gui());
        SetBkMode(context, TRANSPARENT);
    }
    // Clears the canvas first, so that each call shows its own text alone. The rectangle is a
    // copy, so what DrawTextW changes in it doesn't reach the caller.
    RECT Draw(std::u16string_view text, RECT rect, UINT format) {
        FillAll(*this, kWhite);
        DrawTextW(context, text.data(), static_cast<int>(text.size()), &rect, format);
        return InkBounds(Pixels());
    }
};

TEST(Fonts, GiveDialogsTheirBaseUnits) {
    MachineScope machine;
    const HDC context = CreateCompatibleDC(nullptr);
    constexpr struct {
        int dpi;
        SIZE units;
    } kCases[] = {{96, {6, 13}}, {144, {9, 19}}};
    for (const auto& test : kCases) {
        machine->screen.dpi = test.dpi;
        // Must follow the change of dpi, since the font selected before keeps its old size.
        SelectObject(context, GetStockObject(DEFAULT_GUI_FONT));
        const SIZE units = BaseUnits(context);
        EXPECT_EQ(units.cx, test.units.cx) << test.dpi;
        EXPECT_EQ(units.cy, test.units.cy) << test.dpi;
    }
    DeleteDC(context);
}

TEST(Fonts, KeepTheirDescriptionAndMeasureByIt) {
    // The weight and the angle are unusual and the face doesn't exist, so a description taken from
    // the font found in its place would differ.
    LOGFONTW wanted{.lfHeight = -20, .lfEscapement = 450, .lfWeight = 100, .lfCharSet = 1};
    std::ranges::copy(std::u16string_view(u"No Such Face"), wanted.lfFaceName);
    const HFONT font = CreateFontIndirectW(&wanted);
    LOGFONTW found{};
    ASSERT_EQ(GetObjectW(font, sizeof(found), &found), int{sizeof(found)});
    // Compares the whole record, the zeros behind the name included, which is why both start out
    // cleared.
    EXPECT_EQ(std::memcmp(&found, &wanted, sizeof(found)), 0);

    const HDC context = CreateCompatibleDC(nullptr);
    SelectObject(context, font);
    TEXTMETRICW metrics{};
    ASSERT_TRUE(GetTextMetricsW(context, &metrics));
    // A negative height is that of the characters without the leading inside the line, so exactly
    // 20 remains after subtracting it.
    EXPECT_EQ(metrics.tmHeight - metrics.tmInternalLeading, 20);
    // Asked for was 1, the default character set; the metrics name the one in effect.
    EXPECT_EQ(metrics.tmCharSet, ANSI_CHARSET);
    EXPECT_EQ(LineHeight(font), metrics.tmHeight);

    // A positive height is that of the whole line.
    const HFONT line = CreateFontW(20, 0, 0, 0, 400, 0, 0, 0, 1, 0, 0, 0, 0, nullptr);
    // The size is fitted to the line and may lose a pixel by rounding, but mustn't exceed 20.
    EXPECT_LE(LineHeight(line), 20);
    EXPECT_GE(LineHeight(line), 19);

    // The font itself must have the character: no other font helps out.
    const std::u16string_view text = u"A\uFDFF\u6F22";
    WORD glyphs[3];
    // Missing characters count in the result too, so it is 3. The flag makes them 0xFFFF, where
    // they would otherwise get the glyph for missing ones.
    EXPECT_EQ(GetGlyphIndicesW(context, text.data(), 3, glyphs, GGI_MARK_NONEXISTING_GLYPHS), 3u);
    EXPECT_NE(glyphs[0], 0xFFFF);
    EXPECT_EQ(glyphs[1], 0xFFFF);
    EXPECT_EQ(glyphs[2], 0xFFFF);
    // The context goes first, so the font is no longer selected when it is deleted.
    DeleteDC(context);
    DeleteObject(font);
    DeleteObject(line);
}

TEST(Fonts, AreListedOnceEachAsTrueType) {
    MachineScope machine;
    machine->fonts = {u"Courier", u"Serif"};
    const HDC context = CreateCompatibleDC(nullptr);
    std::vector<std::u16string> faces;
    LOGFONTW request{};
    // The callback is a plain function without captures, so the list travels as the LPARAM.
    // Returning 1 asks for the next font; 0 would end the listing after the first.
    EnumFontFamiliesExW(
        context, &request,
        [](const LOGFONTW* font, const TEXTMETRICW*, DWORD type, LPARAM list) {
            EXPECT_EQ(type, TRUETYPE_FONTTYPE);
            reinterpret_cast<std::vector<std::u16string>*>(list)->push_back(font->lfFaceName);
            return 1;
        },
        reinterpret_cast<LPARAM>(&faces), 0);
    EXPECT_EQ(faces, (std::vector<std::u16string>{u"Courier", u"Serif"}));
    DeleteDC(context);
}

// One text with the width it is given and the lines it must take. At 53 pixels, 27 + 26, both
// words just fit in one line, at 40 they don't. With DT_EDITCONTROL words are broken too, which
// makes 6 lines at width 10. A break at the end of the text adds no line, an empty line in the
// middle does.
struct MeasureCase {
    std::u16string_view text;
    int width;
    UINT format;
    int lines;
};

// "wide " and "word" are 27 and 26 pixels wide in the dialog font.
constexpr MeasureCase kMeasures[] = {
    {u"wide word", 200, 0, 1},
    {u"wide word", 53, DT_WORDBREAK, 1},
    {u"wide word", 40, DT_WORDBREAK, 2},
    {u"wide word", 1, DT_WORDBREAK, 2},  // a word without room isn't broken
    {u"wide word", 10, DT_WORDBREAK | DT_EDITCONTROL, 6},
    {u"one\r\ntwo\nthree\r\n", 200, 0, 3},
    {u"one\n\ntwo", 200, DT_WORDBREAK, 3},
    {u"one\ntwo", 200, DT_SINGLELINE, 1},
    {u"", 200, DT_WORDBREAK, 0},
    {u"", 200, DT_WORDBREAK | DT_EDITCONTROL, 0},
    {u"漢字漢字", 200, DT_WORDBREAK, 1},
};

TEST(Text, IsMeasuredInLines) {
    TextCanvas canvas;
    for (const MeasureCase& test : kMeasures) {
        // The rectangle starts without height; DT_CALCRECT draws nothing and moves the bottom to 7
        // plus the height found.
        RECT rect{5, 7, 5 + test.width, 7};
        const int height = DrawTextW(canvas.context, test.text.data(), int(test.text.size()), &rect,
                                     test.format | DT_CALCRECT);
        // A line of the dialog font is 13 pixels high at 96 dpi.
        EXPECT_EQ(height, test.lines * 13) << test.width;
        EXPECT_EQ(rect.bottom, 7 + height);
        EXPECT_EQ(rect.left, 5);
        // Draws with the same format in the rectangle just measured, so a text that has lines must
        // also leave ink.
        EXPECT_EQ(IsEmpty(canvas.Draw(test.text, rect, test.format)), test.lines == 0);
    }
}

// What fits its measured rectangle is drawn there whole: the same pixels as with all the room.
TEST(Text, IsNeverCutInItsMeasuredRectangle) {
    TextCanvas canvas;
    // Capitals with marks, descenders and letters that lean out of their cells are what a tight
    // rectangle would cut first.
    const std::u16string_view text = u"Jagged Ärgerliche Ångström, minimum margins for all papers";
    for (const int width : {60, 90, 133, 200}) {
        RECT rect{10, 10, 10 + width, 10};
        DrawTextW(canvas.context, text.data(), int(text.size()), &rect, DT_CALCRECT | DT_WORDBREAK);
        EXPECT_LE(Width(rect), width);
        canvas.Draw(text, rect, DT_WORDBREAK);
        const std::uint32_t in_rect = Checksum(canvas.Pixels());
        // The second drawing has the same width, so the lines break alike, but it has room below
        // and no clipping. Equal checksums mean that the measured rectangle cut off nothing.
        const RECT ink = canvas.Draw(text, {10, 10, 10 + width, 120}, DT_WORDBREAK | DT_NOCLIP);
        EXPECT_EQ(Checksum(canvas.Pixels()), in_rect) << width;
        EXPECT_LE(ink.right, rect.right + 1);
        EXPECT_LE(ink.bottom, rect.bottom);
    }
}

TEST(Text, AddsUpTheWidthsOfItsCharacters) {
    // Pairs such as "AV" and "To" and the letters "fi" would come out narrower than their sum if
    // they were moved together or joined.
    const std::u16string_view text = u"AVATAR fi To.";
    int sum = 0;
    for (const char16_t& unit : text) sum += TextWidth(Gui(), {&unit, 1});
    EXPECT_EQ(TextWidth(Gui(), text), sum);
    const std::vector<int> carets = CaretPositions(Gui(), text);
    // There is a position before each character and one behind the last, so entry 3 is the width
    // of the first three.
    ASSERT_EQ(carets.size(), text.size() + 1);
    EXPECT_EQ(carets[3], TextWidth(Gui(), text.substr(0, 3)));
    EXPECT_EQ(carets.back(), sum);

    // Hebrew runs from right to left, inside a line that doesn't.
    const std::vector<int> mixed = CaretPositions(Gui(), u"a\u05D0\u05D1");
    EXPECT_EQ(mixed[0], 0);
    // Position 1 is where the Hebrew part begins, at its right end. Reading on moves the caret to
    // the left, so position 2 is smaller.
    EXPECT_GT(mixed[1], mixed[2]);
}

struct AlignCase {
    const char* what;
    UINT format;
    bool mirrored;
    char side;   // l, c or r
    char level;  // t, m or b
};

constexpr AlignCase kAligns[] = {
    {"left, top", 0, false, 'l', 't'},
    {"centre", DT_CENTER, false, 'c', 't'},
    {"right, bottom", DT_RIGHT | DT_SINGLELINE | DT_BOTTOM, false, 'r', 'b'},
    {"middle", DT_SINGLELINE | DT_VCENTER, false, 'l', 'm'},
    {"start of a mirrored line", 0, true, 'r', 't'},
    {"its end", DT_RIGHT, true, 'l', 't'},
};

TEST(Text, IsAlignedInItsRectangle) {
    TextCanvas canvas;
    for (const AlignCase& test : kAligns) {
        // The canvas is 300 wide and the rectangle runs from 100 to 200, so mirroring maps it onto
        // itself. The distances below hold for both layouts because of that.
        SetLayout(canvas.context, test.mirrored ? LAYOUT_RTL : 0);
        const RECT ink = canvas.Draw(u"HH", {100, 20, 200, 60}, test.format);
        SetLayout(canvas.context, 0);
        const int left = ink.left - 100;
        const int right = 200 - ink.right;
        const int above = ink.top - 20;
        const int below = 60 - ink.bottom;
        // The side with the smaller distance wins, and a difference below 4 pixels counts as the
        // centre, since a glyph doesn't fill its cell evenly. The level is found the same way.
        const char side = std::abs(left - right) < 4 ? 'c' : left < right ? 'l' : 'r';
        const char level = std::abs(above - below) < 4 ? 'm' : above < below ? 't' : 'b';
        EXPECT_EQ(side, test.side) << test.what;
        EXPECT_EQ(level, test.level) << test.what;
    }
    // Blanks keep a text from the side where its line begins.
    SetLayout(canvas.context, LAYOUT_RTL);
    const RECT place{100, 20, 200, 60};
    const LONG end = canvas.Draw(u"HH", place, DT_SINGLELINE).right;
    // In a mirrored line the blanks come first at the right edge and push the ink to the left by
    // their width.
    EXPECT_EQ(canvas.Draw(u"  HH", place, DT_SINGLELINE).right, end - TextWidth(Gui(), u"  "));
}

TEST(Text, EndsWithDotsWhereItHasNoRoom) {
    TextCanvas canvas;
    const RECT rect{10, 10, 70, 40};  // two lines and a bit
    const UINT single = DT_SINGLELINE | DT_END_ELLIPSIS;
    const std::u16string text = u"Averylongword";
    // Finds the longest beginning that fits together with its dots, by trying from the full length
    // down. Drawing that text plainly must give the same pixels as the shortening did.
    std::size_t fitting = text.size();
    while (TextWidth(Gui(), text.substr(0, fitting) + u"...") > Width(rect)) --fitting;
    canvas.Draw(text, rect, single);
    const std::uint32_t shortened = Checksum(canvas.Pixels());
    canvas.Draw(text.substr(0, fitting) + u"...", rect, DT_SINGLELINE);
    EXPECT_EQ(Checksum(canvas.Pixels()), shortened);

    const UINT several = DT_WORDBREAK | DT_EDITCONTROL | DT_END_ELLIPSIS;
    // The rectangle is 30 high, and two lines of 13 end at 10 + 26 = 36. The third would show in
    // part, so it must be left out.
    EXPECT_LE(canvas.Draw(u"Some words on more lines than can be seen", rect, several).bottom, 36);
}

TEST(Text, TurnsRoundItsCorner) {
    TextCanvas canvas;
    // Angles are in tenths of a degree, so 900 is a quarter turn to the left.
    const HFONT font = CreateFontW(-20, 0, 900, 900, 700, 0, 0, 0, 1, 0, 0, 0, 0, u"Any");
    SelectObject(canvas.context, font);
    SIZE size{};
    GetTextExtentPoint32W(canvas.context, u"HHH", 3, &size);
    EXPECT_GT(size.cx, size.cy);  // of the text before it was turned
    TextOutW(canvas.context, 100, 100, u"HHH", 3);
    const RECT ink = InkBounds(canvas.Pixels());
    // Turned this way the text climbs from (100, 100), so its length goes upwards and its height
    // to the right. The extent from before the turn therefore limits the ink with its two sides
    // exchanged.
    EXPECT_GE(ink.left, 100);
    EXPECT_LE(ink.right, 100 + size.cy);
    EXPECT_LE(ink.bottom, 100);
    EXPECT_GE(ink.top, 100 - size.cx);
    EXPECT_GT(Height(ink), Width(ink));
    DeleteObject(font);
}

// Of large glyphs only the part on the surface is made: it must be the right one.
TEST(Text, ShowsThePartOfALargeGlyphThatIsOnTheSurface) {
    for (const int angle : {0, 450}) {
        const HFONT font = CreateFontW(-300, 0, angle, angle, 700, 0, 0, 0, 1, 0, 0, 0, 0, u"Any");
        const RECT part{230, 180, 330, 260};
        const Canvas whole(600, 500);
        const Canvas small(Width(part), Height(part));
        // Draws the same text on either canvas and selects the former font again, so that the
        // large one is free to be deleted.
        const auto write = [&](const Canvas& canvas, int x, int y) {
            FillAll(canvas, kWhite);
            SetBkMode(canvas.context, TRANSPARENT);
            const HGDIOBJ former = SelectObject(canvas.context, font);
            TextOutW(canvas.context, x, y, u"WW", 2);
            SelectObject(canvas.context, former);
        };
        // At 45 degrees the text rises from its corner, so it starts lower to pass through the
        // part that is compared.
        const int top = angle ? 200 : 50;
        write(whole, 20, top);
        // Moves the text by the corner of the part: with angle 0 it begins at (-210, -130), far
        // outside the small canvas.
        write(small, 20 - part.left, top - part.top);
        // Two blank pictures would also be equal, so there must be ink to compare.
        EXPECT_FALSE(IsEmpty(InkBounds(small.Pixels()))) << angle;
        // The text is black on white, so comparing the red values is enough. Up to 2 of 255 may
        // differ.
        int largestDifference = 0;  // edges may round differently
        for (int y = 0; y < Height(part); ++y)
            for (int x = 0; x < Width(part); ++x)
                largestDifference =
                    std::max(largestDifference,
                             std::abs(small.Pixels().At(x, y).red -
                                      whole.Pixels().At(part.left + x, part.top + y).red));
        EXPECT_LE(largestDifference, 2) << angle;
        DeleteObject(font);
    }
}

}  // namespace
