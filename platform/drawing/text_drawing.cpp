/*
 * Measures text and paints it on the surface of a device context. The functions that take a
 * context look it up by its handle and answer with a failure value when there is none. Text
 * becomes a TextLayout through LayOutText, whose widths are either reported or passed to a
 * TextBrush that blends the glyphs and fills the bars. DrawTextW goes the longest way: it takes
 * out the "&" marks, breaks the result into lines, and has DrawLines shorten, align and clip each
 * one. The brush's clip is set anew for each line, so it must not be relied on from one line to
 * the next.
 */
#include "platform/drawing/text_drawing.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <string>

#include "platform/drawing/drawing_objects.h"
#include "platform/drawing/text_layout.h"

namespace {

constexpr std::u16string_view kEllipsis = u"...";

// A negative length means that the text runs up to its terminator. Null gives an empty view
// whatever the length.
std::u16string_view ToView(LPCWSTR text, int length) {
    if (!text) return {};
    return length < 0 ? std::u16string_view(text) : std::u16string_view(text, length);
}

// What draws one line of text.
struct TextBrush {
    const DeviceContext& context;
    const Font& font;
    bool right_to_left;
    // When set, glyphs and bars are cut to it before DrawClipped sees them. When unset, only the
    // context limits them.
    std::optional<RECT> clip = {};  // on the surface

    FontFace& Face() const { return *font.face; }
    TextLayout LayOut(std::u16string_view text) const {
        return LayOutText(*font.face, text, right_to_left);
    }

    // (x, y) is the pen's place on the base line. `picture.top` counts upwards from there, so with
    // y = 20 and top = 12 the picture starts in row 8.
    void Put(const GlyphPicture& picture, int x, int y) const {
        const Mask mask{picture.width, picture.height, picture.width, picture.cover.data()};
        const POINT place{x + picture.left, y - picture.top};
        const RECT bounds{place.x, place.y, place.x + mask.width, place.y + mask.height};
        DrawClipped(context, clip ? Common(bounds, *clip) : bounds, [&](const RECT& part) {
            BlendMask(mask, place, *context.surface, part, ToPixel(context.text_color));
        });
    }

    // A glyph can be far larger than the surface, so only what shows of it is made.
    void PutVisiblePart(const PlacedGlyph& glyph, double angle, double left, double base) const {
        // The place is split into a whole pixel and a rest in 64ths, which the face builds into
        // the picture. The column rounds down and the row rounds up, so that both rests are
        // between 0 and 1, to the right and upwards. Left 10.25 gives column 10 and rest 16; base
        // 20.25 gives row 21 and rest 48. The clip bounds are moved by the same whole pixels, as
        // the picture counts from that pixel.
        const int column = static_cast<int>(std::floor(left));
        const int row = static_cast<int>(std::ceil(base));
        Put(glyph.face->PartOfPicture(glyph.glyph, angle, std::lround((left - column) * 64),
                                      std::lround((row - base) * 64),
                                      Moved(context.clipped.Bounds(), -column, -row)),
            column, row);
    }

    void FillBar(const RECT& bar, COLORREF color) const {
        DrawClipped(context, clip ? Common(bar, *clip) : bar,
                    [&](const RECT& part) { Fill(*context.surface, part, ToPixel(color)); });
    }

    // One fourteenth of the font size, but at least one pixel: size 13 gives 1, size 28 gives 2.
    int BarHeight() const { return std::max(1, Face().Size() / 14); }

    // Glyphs standing on the base line end in the row above `base`, so starting at base + 1 leaves
    // one free row between.
    void Underline(int left, int right, int base) const {
        FillBar({left, base + 1, right, base + 1 + BarHeight()}, context.text_color);
    }

    // (x, y) is the top left corner on the surface.
    void DrawUpright(const TextLayout& layout, int x, int y) const {
        const int base = y + Face().Ascent();
        const int right = x + layout.width;
        // The ground has to come before the glyphs, which it would otherwise cover. It spans the
        // whole line height, not just the glyphs.
        if (context.background_mode == OPAQUE)
            FillBar({x, y, right, y + Face().LineHeight()}, context.background);
        for (const PlacedGlyph& glyph : layout.glyphs) {
            // Up to the kept size the face's whole picture of the glyph is used; above it only the
            // showing part is made for this call.
            if (Face().Size() > FontFace::kLargestKeptSize)
                PutVisiblePart(glyph, 0, x + glyph.x, base - glyph.rise);
            else
                Put(glyph.face->Picture(glyph.glyph), x + glyph.x, base - glyph.rise);
        }
        if (font.description.lfUnderline) Underline(x, right, base);
        // A third of the ascent above the base line: with an ascent of 12 the stroke starts 4
        // pixels above it.
        const int middle = base - Face().Ascent() / 3;
        if (font.description.lfStrikeOut)
            FillBar({x, middle, right, middle + BarHeight()}, context.text_color);
    }

    // The line turns round its top left corner.
    void DrawTurned(const TextLayout& layout, int x, int y) const {
        // lfEscapement counts tenths of a degree, so 1800 is half a turn. Positive angles turn
        // counterclockwise, and since y grows downwards on the surface, along_y has its sign
        // changed. 900 gives the direction (0, -1), a line that runs straight up.
        const double angle = font.description.lfEscapement * std::numbers::pi / 1800;
        const double along_x = std::cos(angle);
        const double along_y = -std::sin(angle);
        for (const PlacedGlyph& glyph : layout.glyphs) {
            // How far the glyph's base point lies beneath the line's top edge, measured across the
            // line. "Down" across the turned line is (-along_y, along_x), so at 900 a glyph with
            // an ascent of 12 has its base 12 pixels to the right of the corner.
            const int below = Face().Ascent() - glyph.rise;
            PutVisiblePart(glyph, angle, x + glyph.x * along_x - below * along_y,
                           y + glyph.x * along_y + below * along_x);
        }
    }

    void Draw(const TextLayout& layout, int x, int y) const {
        if (font.IsRotated())
            DrawTurned(layout, x, y);
        else
            DrawUpright(layout, x, y);
    }
};

// A text whose "&" marks the letter that presses a control with the keyboard.
struct Caption {
    // Without the "&" signs that were read as marks.
    std::u16string text;
    // Index in `text`, not in the raw caption, of the marked code unit; -1 for none.
    int marked = -1;
};

// "&Save" gives "Save" with mark 0, and "A && B" gives "A & B" without a mark. A single "&" at the
// very end is dropped. With several marks the last one wins. DT_NOPREFIX leaves the text as it is,
// while DT_HIDEPREFIX still removes the signs but forgets the mark.
Caption ReadCaption(std::u16string_view raw, UINT format) {
    if (format & DT_NOPREFIX) return {std::u16string(raw)};
    Caption caption;
    for (std::size_t i = 0; i < raw.size(); ++i) {
        if (raw[i] == u'&' && i + 1 < raw.size()) {
            ++i;
            // Taken before the letter is appended, so the present size is the index that the
            // letter is about to get.
            if (raw[i] != u'&') caption.marked = static_cast<int>(caption.text.size());
        } else if (raw[i] == u'&') {
            continue;
        }
        caption.text += raw[i];
    }
    if (format & DT_HIDEPREFIX) caption.marked = -1;
    return caption;
}

// As much of the text as has room together with the ellipsis.
std::u16string Shorten(const TextBrush& brush, std::u16string_view text, int width) {
    // Negative when the ellipsis alone is too wide. Then no character is taken and the result is
    // the bare ellipsis, which the caller has to clip.
    const int room = width - brush.LayOut(kEllipsis).width;
    // Only the first unit of a character has its width, the others have 0. The loop therefore
    // takes those along and doesn't split a character. With 41 pixels of room and letters 10 wide,
    // four letters stay.
    const std::vector<int> widths = brush.LayOut(text).widths;
    int used = 0;
    std::size_t length = 0;
    while (length < text.size() && used + widths[length] <= room) used += widths[length++];
    while (length > 0 && IsBlank(text[length - 1])) --length;
    // Blanks at the cut are gone by now, so the dots follow the last word directly.
    return std::u16string(text.substr(0, length)).append(kEllipsis);
}

// Measures the lines in full, without any ellipsis, for DT_CALCRECT.
int WidestLine(const TextBrush& brush, std::u16string_view text,
               const std::vector<TextLine>& lines) {
    int widest = 0;
    for (const TextLine& line : lines)
        widest = std::max(widest, brush.LayOut(text.substr(line.start, line.length)).width);
    return widest;
}

// Left edge of a line. In a mirrored context the sides are exchanged.
int AlignLine(const RECT& area, int width, UINT format, bool is_mirrored) {
    // Centring goes before DT_RIGHT and is the same in a mirrored context. A line wider than the
    // area sticks out on both sides.
    if (format & DT_CENTER) return area.left + (Width(area) - width) / 2;
    // True when exactly one of the two holds, so DT_RIGHT in a mirrored context means the left
    // side.
    const bool right = ((format & DT_RIGHT) != 0) != is_mirrored;
    return right ? area.right - width : area.left;
}

// How many lines show: with an edit control's rules only whole ones, but always the first.
int VisibleLines(int height, int line_height, int count, UINT format) {
    // Without these flags all lines are drawn and clipping cuts what has no room. With one of
    // them, a height of 50 and lines of 16 show 3 lines.
    if (!(format & DT_EDITCONTROL) && !(format & DT_END_ELLIPSIS)) return count;
    return std::min(std::max(height / line_height, 1), count);
}

// Paints the lines from `top` downwards. `area` and `top` are already places on the surface, and
// `lines` must come from the caption's own text, since the mark is compared with their starts.
void DrawLines(TextBrush& brush, const Caption& caption, const std::vector<TextLine>& lines,
               const RECT& area, int top, UINT format) {
    const int line_height = brush.Face().LineHeight();
    const int count = static_cast<int>(lines.size());
    const int visible = VisibleLines(area.bottom - top, line_height, count, format);
    for (int i = 0; i < visible; ++i) {
        const TextLine& line = lines[i];
        const int y = top + i * line_height;
        const std::u16string_view text =
            std::u16string_view(caption.text).substr(line.start, line.length);
        // The last line that shows stands for the hidden ones after it, so it gets the ellipsis
        // even if it would fit.
        const bool has_more = i == visible - 1 && visible < count;
        TextLayout layout = brush.LayOut(text);
        if ((format & (DT_END_ELLIPSIS | DT_WORD_ELLIPSIS)) &&
            (has_more || layout.width > Width(area)))
            layout = brush.LayOut(Shorten(brush, text, Width(area)));

        // Aligned only now, since shortening may have changed the width.
        const int x = AlignLine(area, layout.width, format, brush.context.is_mirrored);
        // Glyphs may reach a little out of their cells. Only what has no room is cut.
        const bool has_room = x >= area.left && x + layout.width <= area.right && y >= area.top &&
                              y + line_height <= area.bottom;
        // A clip left over from the line before would cut this one too.
        brush.clip.reset();
        if (!has_room && !(format & DT_NOCLIP)) brush.clip = area;
        brush.Draw(layout, x, y);
        // Counted from the line's start. It is negative without a mark or when the mark is in an
        // earlier line. The test against `widths` is needed because a shortened line may have
        // fewer units than the original.
        const int marked = caption.marked - line.start;
        if (marked >= 0 && marked < line.length && marked < static_cast<int>(layout.widths.size()))
            brush.Underline(x + layout.carets[marked],
                            x + layout.carets[marked] + layout.widths[marked],
                            y + brush.Face().Ascent());
    }
}

// Sets one field of the context and gives back what was there before, or `failed` for an unknown
// handle.
template <class Value>
Value Exchange(HDC handle, Value DeviceContext::*member, Value value, Value failed) {
    const auto context = FindContext(handle);
    return context ? std::exchange((*context).*member, value) : failed;
}

}  // namespace

COLORREF SetTextColor(HDC context, COLORREF color) {
    return Exchange(context, &DeviceContext::text_color, color, CLR_INVALID);
}

int SetBkMode(HDC context, int mode) {
    // Any other mode changes nothing. The answer 0 can't be mistaken for an old mode, which is 1
    // or 2.
    if (mode != TRANSPARENT && mode != OPAQUE) return 0;
    return Exchange(context, &DeviceContext::background_mode, mode, 0);
}

BOOL GetTextExtentPoint32W(HDC handle, LPCWSTR text, int length, SIZE* size) {
    const auto context = FindContext(handle);
    // Null text is accepted with length 0 and measures as no width and one line height. A negative
    // length is refused here, unlike in DrawTextW.
    if (!context || !size || length < 0 || (!text && length > 0)) return FALSE;
    FontFace& face = *context->font.object->face;
    *size = {LayOutText(face, ToView(text, length), false).width, face.LineHeight()};
    return TRUE;
}

BOOL GetTextExtentPointW(HDC context, LPCWSTR text, int length, SIZE* size) {
    return GetTextExtentPoint32W(context, text, length, size);
}

// The numbers come from the face, the style flags from the font's description. A description with
// weight 0 leaves the weight open and is reported as FW_NORMAL. The internal leading is what the
// line height has beyond the font size, so 16 and 13 give 3.
BOOL GetTextMetricsW(HDC handle, TEXTMETRICW* metrics) {
    const auto context = FindContext(handle);
    if (!context || !metrics) return FALSE;
    const Font& font = *context->font.object;
    FontFace& face = *font.face;
    constexpr BYTE kVaryingWidthTrueType = 0x7;
    *metrics = {.tmHeight = face.LineHeight(),
                .tmAscent = face.Ascent(),
                .tmDescent = face.Descent(),
                .tmInternalLeading = face.LineHeight() - face.Size(),
                .tmAveCharWidth = face.Advance(face.GlyphOf(u'x')),
                .tmMaxCharWidth = face.WidestAdvance(),
                .tmWeight = font.description.lfWeight ? font.description.lfWeight : FW_NORMAL,
                .tmDigitizedAspectX = ScreenDpi(),
                .tmDigitizedAspectY = ScreenDpi(),
                .tmFirstChar = u' ',
                .tmLastChar = 0xFFFC,
                .tmDefaultChar = 0x1F,
                .tmBreakChar = u' ',
                .tmItalic = font.description.lfItalic,
                .tmUnderlined = font.description.lfUnderline,
                .tmStruckOut = font.description.lfStrikeOut,
                .tmPitchAndFamily = kVaryingWidthTrueType,
                .tmCharSet = face.HasSymbols() ? SYMBOL_CHARSET : ANSI_CHARSET};
    return TRUE;
}

// Looks each character up in the selected face alone, without the substitute fonts that LayOutText
// may bring in.
DWORD GetGlyphIndicesW(HDC handle, LPCWSTR text, int length, WORD* glyphs, DWORD flags) {
    const auto context = FindContext(handle);
    if (!context || !text || !glyphs || length < 0) return GDI_ERROR;
    FontFace& face = *context->font.object->face;
    const WORD missing = flags & GGI_MARK_NONEXISTING_GLYPHS ? 0xFFFF : 0;
    const auto is_high = [](char16_t unit) { return (unit & 0xFC00) == 0xD800; };
    const auto is_low = [](char16_t unit) { return (unit & 0xFC00) == 0xDC00; };
    for (int i = 0; i < length; ++i) {
        char32_t character = text[i];
        // The second half is only looked at when it is still within `length`, which also makes the
        // write to glyphs[i + 1] below stay in range. A half without its partner is looked up by
        // itself.
        const bool is_pair = is_high(text[i]) && i + 1 < length && is_low(text[i + 1]);
        // Each half carries ten bits: D83D and DE00 give 0x10000 + 0xF400 + 0x200 = 0x1F600.
        if (is_pair) character = 0x10000 + ((text[i] & 0x3FF) << 10) + (text[i + 1] & 0x3FF);
        const unsigned glyph = face.GlyphOf(character);
        glyphs[i] = glyph ? static_cast<WORD>(glyph) : missing;
        if (is_pair) glyphs[i + 1] = glyphs[i];
        // Adds one more step for a pair, whose second place is filled already.
        i += is_pair;
    }
    return length;
}

BOOL TextOutW(HDC handle, int x, int y, LPCWSTR text, int length) {
    const auto context = FindContext(handle);
    if (!context || !text || length < 0) return FALSE;
    const TextBrush brush{*context, *context->font.object, context->is_mirrored};
    const TextLayout layout = brush.LayOut(ToView(text, length));
    const Box corner = context->ToSurface(Box{x, y, 0, 0});
    brush.Draw(layout, context->is_mirrored ? corner.x - layout.width : corner.x, corner.y);
    return TRUE;
}

int DrawTextW(HDC handle, LPCWSTR text, int length, RECT* rect, UINT format) {
    const auto context = FindContext(handle);
    if (!context || !text || !rect) return 0;
    TextBrush brush{*context, *context->font.object,
                    context->is_mirrored || (format & DT_RTLREADING)};
    const Caption caption = ReadCaption(ToView(text, length), format);
    // Lines are broken after the "&" signs are gone, so that line starts and the marked index
    // count in the same text.
    std::vector<TextLine> lines = BreakText(brush.Face(), caption.text, Width(*rect), format);
    const bool is_single = format & DT_SINGLELINE;
    // Text that ends with a line end has one more, empty line, which shouldn't add height: "a"
    // with a line end is one line high. Empty text is left without lines and height. back() needs
    // BreakText to give at least one line.
    if (!is_single && lines.back().length == 0) lines.pop_back();
    const int height = static_cast<int>(lines.size()) * brush.Face().LineHeight();

    // Distance from the rectangle's top, moved only for single lines. In a height of 40 a line of
    // 16 gets 12 when centred and 24 at the bottom; DT_BOTTOM wins if both are set. It turns
    // negative when the text is taller than the rectangle.
    int top = 0;
    if (is_single && (format & DT_VCENTER)) top = (Height(*rect) - height) / 2;
    if (is_single && (format & DT_BOTTOM)) top = Height(*rect) - height;
    // Only measures: the top left corner stays, right and bottom move to the text, and nothing is
    // drawn.
    if (format & DT_CALCRECT) {
        rect->right = rect->left + WidestLine(brush, caption.text, lines);
        rect->bottom = rect->top + height;
        return height;
    }
    const RECT area = context->ToSurface(*rect);
    DrawLines(brush, caption, lines, area, area.top + top, format);
    return top + height;
}

int LineHeight(HFONT font) {
    return FontOrDefault(font)->face->LineHeight();
}

// Laid out left to right by the same function that drawing uses, so no context is needed.
int TextWidth(HFONT font, std::u16string_view text) {
    return LayOutText(*FontOrDefault(font)->face, text, false).width;
}

std::vector<int> CaretPositions(HFONT font, std::u16string_view text) {
    return LayOutText(*FontOrDefault(font)->face, text, false).carets;
}
