/*
 * Turns pairs of list rows into colours and back, and colours into ticket text and back. One table
 * serves both directions of the first pair, so a colour found by FindWatermarkTone is one that
 * GetWatermarkColor gives for the same rows.
 */
#include "features/watermark/watermark_colours_core.h"

#include <algorithm>
#include <iterator>

#include "platform/text/wide_format.h"
#include "platform/text/wide_text.h"

namespace {

// A COLORREF has blue in its highest used byte and red in its lowest, so 0x0000FF is red.
constexpr COLORREF WatermarkColorTable[][std::size(kWatermarkShades)] = {
    {0x3F3F3F, 0x666666, 0x8C8C8C, 0xB2B2B2, 0xD8D8D8},  // no colour chosen
    {0x000000, 0x404040, 0x808080, 0xC0C0C0, 0xE0E0E0},  // Gray
    {0x0000FF, 0x4040FF, 0x8080FF, 0xC0C0FF, 0xE0E0FF},  // Red
    {0x00FFFF, 0x40FFFF, 0x80FFFF, 0xC0FFFF, 0xE0FFFF},  // Yellow
    {0x00FF00, 0x40FF40, 0x80FF80, 0xC0FFC0, 0xE0FFE0},  // Green
    {0xFFFF00, 0xFFFF40, 0xFFFF80, 0xFFFFC0, 0xFFFFE0},  // Cyan
    {0xFF0000, 0xFF4040, 0xFF8080, 0xFFC0C0, 0xFFE0E0},  // Blue
    {0xFF00FF, 0xFF40FF, 0xFF80FF, 0xFFC0FF, 0xFFE0FF},  // Magenta
};
static_assert(std::size(WatermarkColorTable) == std::size(kWatermarkColors) + 1);

}  // namespace

COLORREF GetWatermarkColor(WatermarkTone tone) {
    // Adding 1 makes room for -1: {1, 2} reads table row 2 and gives 0x8080FF, while {-1, -1}
    // gives 0x3F3F3F.
    return WatermarkColorTable[tone.color + 1][std::max(tone.shade, 0)];
}

// Colours of the table's first row aren't searched, so 0x3F3F3F comes back as {-1, -1}.
WatermarkTone FindWatermarkTone(COLORREF color) {
    for (int row = 0; row < static_cast<int>(std::size(kWatermarkColors)); ++row)
        for (int shade = 0; shade < static_cast<int>(std::size(kWatermarkShades)); ++shade)
            if (GetWatermarkColor({row, shade}) == color) return {row, shade};
    return {};
}

std::u16string FormatWatermarkColor(COLORREF color) {
    // Red comes first in the text: 0x0080FF becomes "#00FF8000".
    return Format(u"#00%.2X%.2X%.2X", color & 0xFF, color >> 8 & 0xFF, color >> 16 & 0xFF);
}

// Whatever stands in place of "#00" is skipped, and a missing digit counts as none.
COLORREF ParseWatermarkColor(std::u16string text) {
    constexpr std::size_t kStart = 3;
    // Short text is filled up with zero characters, at which wcstol stops, so empty text gives
    // black and substr stays within the string.
    text.resize(kStart + 6);
    COLORREF color = 0;  // with red in its lowest byte
    for (int i = 0; i < 3; ++i) {
        const std::u16string digits = text.substr(kStart + 2 * i, 2);
        color |= static_cast<BYTE>(wcstol(digits.c_str(), nullptr, 16)) << 8 * i;
    }
    return color;
}
