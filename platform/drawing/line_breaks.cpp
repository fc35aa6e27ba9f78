// Where lines of text end.
#include "platform/drawing/drawing_objects.h"
#include "platform/drawing/text_layout.h"

namespace {

// A line may also break beside these: ideographs, and the syllables that stand among them.
bool IsIdeograph(char16_t unit) {
    return (unit >= 0x2E80 && unit <= 0x9FFF) || (unit >= 0xF900 && unit <= 0xFAFF);
}

// Reads the unit before `at`, so `at` must be above 0. A break never comes before a blank, which
// keeps blanks at the end of the line they close.
bool MayBreakBefore(std::u16string_view text, int at) {
    if (IsBlank(text[at])) return false;
    return IsBlank(text[at - 1]) || IsIdeograph(text[at]) || IsIdeograph(text[at - 1]);
}

// The end of the line that starts at `start` in a paragraph, behind the blanks that close it.
int WrapAt(std::u16string_view paragraph, const std::vector<int>& widths, int start, int width,
           bool may_break_words) {
    const int size = static_cast<int>(paragraph.size());
    int last_chance = start;
    int used = 0;
    for (int i = start; i < size; ++i) {
        // The chance is noted before the unit's width is added, so a unit that overflows can
        // itself start the next line. With units 10 wide and width 35, "ab cd" reaches 40 at the
        // c, and the line ends at 3, behind the blank.
        if (i > start && MayBreakBefore(paragraph, i)) last_chance = i;
        used += widths[i];
        // Blanks may hang over the edge without ending the line.
        if (used <= width || IsBlank(paragraph[i])) continue;
        if (last_chance > start) return last_chance;
        // A line keeps at least one unit, or the caller would never get on. A unit without width
        // isn't parted from the one before it. When words mustn't be broken, the loop runs on to
        // the next chance.
        if (may_break_words && i > start && widths[i] > 0) return i;
    }
    return size;
}

void WrapParagraph(FontFace& face, std::u16string_view text, int start, int end, int width,
                   UINT format, std::vector<TextLine>& lines) {
    const std::u16string_view paragraph = text.substr(start, end - start);
    const TextLayout layout = LayOutText(face, paragraph, format & DT_RTLREADING);
    int from = 0;
    // The body runs once even for an empty paragraph, so an empty line still gets its entry.
    do {
        const int to = WrapAt(paragraph, layout.widths, from, width, format & DT_EDITCONTROL);
        int last = to;
        while (last > from && IsBlank(paragraph[last - 1])) --last;
        // Positions in the paragraph become positions in the whole text. The length leaves out
        // closing blanks, but the next start lies behind them.
        lines.push_back({start + from, last - from, start + to});
        from = to;
    } while (from < static_cast<int>(paragraph.size()));
}

}  // namespace

std::vector<TextLine> BreakText(FontFace& face, std::u16string_view text, int width, UINT format) {
    std::vector<TextLine> lines;
    const int size = static_cast<int>(text.size());
    if (format & DT_SINGLELINE) return {{0, size, size}};
    // Text that ends in a line break gets a last, empty line: "a\n" gives {0, 1, 2} and {2, 0, 2}.
    for (int start = 0;;) {
        const std::size_t found = text.find_first_of(u"\r\n", start);
        const int end = found == text.npos ? size : static_cast<int>(found);
        if (format & DT_WORDBREAK)
            WrapParagraph(face, text, start, end, width, format, lines);
        else
            lines.push_back({start, end - start, end});
        if (end == size) return lines;
        // A carriage return and line feed together count as one break.
        start = end + (text.substr(end, 2) == u"\r\n" ? 2 : 1);
        // Only the paragraph's last line has to skip the break; wrapped lines before it already
        // point at their successor.
        lines.back().next = start;
    }
}

std::vector<TextLine> BreakLines(HFONT font, std::u16string_view text, int width, UINT format) {
    return BreakText(*FontOrDefault(font)->face, text, width, format);
}
