// Font files at one size: their measures and their drawn glyphs. For the files of this folder only.
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "platform/types/basic_types.h"

struct FT_FaceRec_;

// How much of each pixel a glyph covers. Left and top count from the pen's place on the base line,
// top upwards.
struct GlyphPicture {
    int left = 0;
    int top = 0;
    int width = 0;
    int height = 0;
    std::vector<BYTE> cover;
};

struct FontFile {
    std::string path;
    int index = 0;
    bool make_bold = false;  // the family has no bold file
    bool operator==(const FontFile&) const = default;
};

// The file that shows a face best. Known names of the platform's own dialog fonts give the family
// that comes with the layer, so that layouts are the same on every machine.
const FontFile& FindFontFile(std::u16string_view face, bool bold, bool italic);

class FontFace {
public:
    // Kept for good. Null when the file can't be read.
    static FontFace* Find(const FontFile& file, int size);

    const FontFile& File() const { return file_; }
    int Size() const { return size_; }
    int Ascent() const { return ascent_; }
    int Descent() const { return descent_; }
    int LineHeight() const { return ascent_ + descent_; }
    int WidestAdvance() const { return widest_; }
    bool HasSymbols() const { return has_symbols_; }

    // 0: the font lacks the character.
    unsigned GlyphOf(char32_t character);
    int Advance(unsigned glyph);
    // Upright, and kept for good: only for faces up to this size.
    static constexpr int kLargestKeptSize = 128;
    const GlyphPicture& Picture(unsigned glyph);
    // Turned counter-clockwise round the pen's place, which lies (x, y) / 64 into its pixel. Only
    // the part inside the rectangle, which counts from that pixel's top left corner, downwards.
    GlyphPicture PartOfPicture(unsigned glyph, double angle, int x, int y, const RECT& wanted);

private:
    FontFace(const FontFile& file, int size, FT_FaceRec_* face);
    bool LoadOutline(unsigned glyph, int flags);

    FontFile file_;
    int size_;
    FT_FaceRec_* face_;
    int ascent_ = 0;
    int descent_ = 0;
    int widest_ = 0;
    bool has_symbols_ = false;
    std::unordered_map<char32_t, unsigned> glyphs_;
    std::unordered_map<unsigned, int> advances_;
    std::unordered_map<unsigned, GlyphPicture> pictures_;
};

// The size at which a whole line is at most this high.
int SizeForLineHeight(const FontFile& file, int height);
