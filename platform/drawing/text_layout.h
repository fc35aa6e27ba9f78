// A line of text as glyphs with places. For the files of this folder only.
#pragma once

#include <string_view>
#include <vector>

#include "platform/drawing/font_faces.h"
#include "platform/drawing/text_drawing.h"

struct PlacedGlyph {
    FontFace* face;
    unsigned glyph;
    int x;     // from the line's left edge
    int rise;  // above the base line
};

struct TextLayout {
    std::vector<PlacedGlyph> glyphs;
    int width = 0;
    std::vector<int> widths;  // of each code unit; a character of several has it at the first
    std::vector<int> carets;  // before each code unit, and at the end
};

// Characters that the face lacks come from other fonts. Right-to-left says only how the whole line
// runs; words in either direction may stand in it.
TextLayout LayOutText(FontFace& face, std::u16string_view text, bool right_to_left);

constexpr bool IsBlank(char16_t unit) {
    return unit == u' ' || unit == u'\t';
}

// BreakLines for a face.
std::vector<TextLine> BreakText(FontFace& face, std::u16string_view text, int width, UINT format);
