/*
 * Turns a face name into a font file through fontconfig, opens it with FreeType, and measures and
 * draws its glyphs at one pixel size. A name leads to a FontFile, that to a FontFace, and that to
 * glyph numbers, advances and pictures, with each step remembered for good. All sizes of a file
 * share one FT_Face and its single glyph slot, so an outline has to be used before the next glyph
 * is loaded. Small upright glyphs are also fitted to the pixel grid for contrast.
 */
#include "platform/drawing/font_faces.h"

#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>
#include <tuple>

#include "platform/drawing/regions.h"
#include "platform/text/text_conversion.h"
#include "platform/text/wide_text.h"

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

namespace {

// Names that mean the platform's own dialog font, and what stands in for them.
constexpr const char* kDialogFamily = "DejaVu Sans Condensed";
constexpr struct {
    std::u16string_view face;
    const char* family;
} kOwnFaces[] = {
    {u"", kDialogFamily},
    {u"MS Shell Dlg", kDialogFamily},
    {u"MS Shell Dlg 2", kDialogFamily},
    {u"MS Sans Serif", kDialogFamily},
    {u"Microsoft Sans Serif", kDialogFamily},
    {u"Tahoma", kDialogFamily},
    {u"Segoe UI", kDialogFamily},
    {u"System", "DejaVu Sans"},
};

std::string FamilyOf(std::u16string_view face) {
    for (const auto& own : kOwnFaces)
        if (EqualNoCase(own.face, face)) return own.family;
    // Other names go on unchanged, and fontconfig picks the nearest installed family.
    return ToUtf8(face);
}

// fontconfig keeps its settings until the process ends, with offsets in the place of pointers. The
// leak checker can't follow those and would report them.
void LoadFontSettings() {
#ifdef __SANITIZE_ADDRESS__
    const __lsan::ScopedDisabler hidden;
#endif
    FcInit();
}

// Gives an empty path when nothing matches; OpenFile then fails and FontFace::Find answers null.
FontFile MatchFile(const std::string& family, bool bold, bool italic) {
    LoadFontSettings();
    FcPattern* wanted = FcPatternCreate();
    FcPatternAddString(wanted, FC_FAMILY, reinterpret_cast<const FcChar8*>(family.c_str()));
    FcPatternAddInteger(wanted, FC_WEIGHT, bold ? FC_WEIGHT_BOLD : FC_WEIGHT_NORMAL);
    FcPatternAddInteger(wanted, FC_SLANT, italic ? FC_SLANT_ITALIC : FC_SLANT_ROMAN);
    FcPatternAddBool(wanted, FC_SCALABLE, FcTrue);
    // Both substitutions have to come before the match: they add the configured aliases and fill
    // in what the pattern leaves open.
    FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
    FcDefaultSubstitute(wanted);
    FcResult result;
    FcPattern* found = FcFontMatch(nullptr, wanted, &result);
    FontFile file;
    if (found) {
        // The path belongs to the found pattern, so it is copied into the string before that is
        // destroyed.
        FcChar8* path = nullptr;
        FcBool bolder = FcFalse;
        if (FcPatternGetString(found, FC_FILE, 0, &path) == FcResultMatch)
            file.path = reinterpret_cast<const char*>(path);
        FcPatternGetInteger(found, FC_INDEX, 0, &file.index);
        // Set by fontconfig's rules when bold was wanted and the file found isn't bold;
        // LoadOutline then thickens the strokes itself.
        FcPatternGetBool(found, FC_EMBOLDEN, 0, &bolder);
        file.make_bold = bolder;
        FcPatternDestroy(found);
    }
    FcPatternDestroy(wanted);
    return file;
}

FT_Library Library() {
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

// Failures are remembered as null too, so a bad file is tried once. The key leaves out make_bold,
// which changes only what is done with a loaded outline.
FT_Face OpenFile(const FontFile& file) {
    static auto& faces = *new std::map<std::pair<std::string, int>, FT_Face>;
    const auto [place, is_new] = faces.try_emplace({file.path, file.index}, nullptr);
    if (is_new && FT_New_Face(Library(), file.path.c_str(), file.index, &place->second) != 0)
        place->second = nullptr;
    return place->second;
}

// Font units to whole pixels: with 2048 units to the em, 1901 units at size 13 are 12.07, so 12.
int ToPixels(FT_Face face, int units, int size) {
    if (!face->units_per_EM) return 0;
    return static_cast<int>(std::lround(double(units) * size / face->units_per_EM));
}

// The pixels that an outline touches, from the pen's place downwards.
RECT BoundsOf(const FT_Outline& outline) {
    // Outlines count in 64ths of a pixel with y upwards. Low edges round down and high ones up,
    // then y changes its sign: yMax 650 gives top -11, yMin -130 gives bottom 3.
    FT_BBox box;
    FT_Outline_Get_CBox(&outline, &box);
    return {static_cast<LONG>(box.xMin >> 6), -static_cast<LONG>((box.yMax + 63) >> 6),
            static_cast<LONG>((box.xMax + 63) >> 6), -static_cast<LONG>(box.yMin >> 6)};
}

// Draws the given part of an outline, whose rectangle counts downwards like that of BoundsOf. An
// empty part gives an empty picture.
GlyphPicture Render(FT_Outline& outline, const RECT& part) {
    if (IsEmpty(part)) return {};
    GlyphPicture picture;
    picture.left = part.left;
    picture.top = -part.top;
    picture.width = Width(part);
    picture.height = Height(part);
    picture.cover.resize(std::size_t(picture.width) * picture.height);
    FT_Bitmap bitmap{};
    bitmap.rows = picture.height;
    bitmap.width = picture.width;
    bitmap.pitch = picture.width;
    bitmap.buffer = picture.cover.data();
    bitmap.num_grays = 256;
    bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
    // FreeType draws from the origin upwards, so the part's lower left corner is moved there. The
    // positive pitch puts the top row first in memory.
    const FT_Pos dx = -picture.left * 64;
    const FT_Pos dy = -(picture.top - picture.height) * 64;
    FT_Outline_Translate(&outline, dx, dy);
    FT_Outline_Get_Bitmap(Library(), &outline, &bitmap);
    // SharpFit draws the same outline many times and rewrites only x, so without this the glyph
    // would wander up or down from try to try.
    FT_Outline_Translate(&outline, -dx, -dy);
    return picture;
}

// Small glyphs look sharp when their upright strokes fill whole pixels. Widths are settled, so the
// outline is moved by parts of a pixel and stretched by a few hundredths, and the try with the most
// contrast wins; the further it leaves the middle of its place, the more it has to gain.
constexpr int kLargestFittedSize = 24;
// Weighed against a contrast between 0 and 1: a quarter of a pixel costs 0.15, a stretch of 4
// hundredths 0.028.
constexpr double kCostOfMoving = 0.6;        // per pixel
constexpr double kCostOfStretching = 0.007;  // per hundredth

class SharpFit {
public:
    // Keeps a copy of the points, since each try overwrites the outline's own. The ideal shift is
    // in pixels, the box in 64ths.
    SharpFit(FT_Outline& outline, double ideal_shift)
        : outline_(outline),
          points_(outline.points, outline.points + outline.n_points),
          ideal_shift_(ideal_shift) {
        FT_BBox box;
        FT_Outline_Get_CBox(&outline, &box);
        middle_ = (box.xMin + box.xMax) / 2.0;
        // Text often starts at the very edge of its window, which would cut what moves out there.
        least_left_ = std::min<FT_Pos>(box.xMin, 0) - 4;
    }

    // Tries nine shifts up to half a pixel either way, then 13 stretches at five shifts round the
    // best: 74 drawings. Shift 0 without stretch never passes the left limit, so there is always a
    // result.
    GlyphPicture Find() {
        for (int shift = -32; shift <= 32; shift += 8) Try(shift, 0);
        // Copied because Try moves best_shift_ while the loops below still count from it.
        const int near = best_shift_;
        for (int stretch = -12; stretch <= 12; stretch += 2)
            for (int shift = near - 8; shift <= near + 8; shift += 4) Try(shift, stretch);
        return std::move(best_);
    }

private:
    // Shift is in 64ths of a pixel, stretch in hundredths of the width. Each x is worked out anew
    // from the kept points, so tries don't add up.
    void Try(int shift, int stretch) {
        for (std::size_t i = 0; i < points_.size(); ++i) {
            const double x = middle_ + (points_[i].x - middle_) * (1 + stretch / 100.0);
            outline_.points[i].x = std::lround(x) + shift;
        }
        FT_BBox box;
        FT_Outline_Get_CBox(&outline_, &box);
        if (box.xMin < least_left_) return;
        GlyphPicture picture = Render(outline_, BoundsOf(outline_));
        double sum = 0;
        double squares = 0;
        for (const BYTE cover : picture.cover) {
            sum += cover;
            squares += double(cover) * cover;
        }
        // 1 when every touched pixel is full: a stroke that fills one pixel gives 1, the same
        // stroke as 128 in each of two gives about 0.5. The guard keeps an empty picture from
        // dividing by zero.
        const double contrast = sum > 0 ? squares / (255 * sum) : 0;
        const double score = contrast - kCostOfMoving * std::abs(shift / 64.0 - ideal_shift_) -
                             kCostOfStretching * std::abs(stretch);
        if (score <= best_score_) return;
        best_score_ = score;
        best_shift_ = shift;
        best_ = std::move(picture);
    }

    FT_Outline& outline_;
    std::vector<FT_Vector> points_;
    double ideal_shift_;
    double middle_ = 0;
    FT_Pos least_left_ = 0;
    double best_score_ = -10;
    int best_shift_ = 0;
    GlyphPicture best_;
};

}  // namespace

const FontFile& FindFontFile(std::u16string_view face, bool bold, bool italic) {
    using Key = std::tuple<std::string, bool, bool>;
    static auto& files = *new std::map<Key, FontFile>;
    const Key key{FamilyOf(face), bold, italic};
    const auto found = files.find(key);
    if (found != files.end()) return found->second;
    return files[key] = MatchFile(std::get<0>(key), bold, italic);
}

// Steps down from the height itself until ascent and descent fit. With 1901 and 483 of 2048 units
// and height 16, size 16 needs 15 + 4, size 15 needs 14 + 4, and size 14 fits with 13 + 3.
int SizeForLineHeight(const FontFile& file, int height) {
    const FT_Face face = OpenFile(file);
    if (!face) return height;
    int size = height;
    while (size > 1 &&
           ToPixels(face, face->ascender, size) + ToPixels(face, -face->descender, size) > height)
        --size;
    return size;
}

FontFace* FontFace::Find(const FontFile& file, int size) {
    using Key = std::tuple<std::string, int, bool, int>;
    static auto& faces = *new std::map<Key, std::unique_ptr<FontFace>>;
    std::unique_ptr<FontFace>& place = faces[{file.path, file.index, file.make_bold, size}];
    if (!place) {
        const FT_Face face = OpenFile(file);
        if (!face) return nullptr;
        place.reset(new FontFace(file, size, face));
    }
    return place.get();
}

// FreeType gives the descender as a negative number below the base line, hence the minus.
FontFace::FontFace(const FontFile& file, int size, FT_FaceRec_* face)
    : file_(file), size_(size), face_(face) {
    ascent_ = ToPixels(face, face->ascender, size);
    descent_ = ToPixels(face, -face->descender, size);
    widest_ = ToPixels(face, face->max_advance_width, size);
    // The charmap belongs to the shared FT_Face: once one size has selected the symbol map below,
    // later sizes find it here.
    has_symbols_ = face->charmap && face->charmap->encoding == FT_ENCODING_MS_SYMBOL;
    if (!face->charmap && FT_Select_Charmap(face, FT_ENCODING_MS_SYMBOL) == 0) has_symbols_ = true;
}

// A lacking character is remembered as 0 as well. In a symbol font 0x41 is looked up again as
// 0xF041.
unsigned FontFace::GlyphOf(char32_t character) {
    const auto [place, is_new] = glyphs_.try_emplace(character, 0);
    if (is_new) {
        place->second = FT_Get_Char_Index(face_, character);
        // Symbol fonts keep their characters in a private range.
        if (!place->second && has_symbols_ && character < 0x100)
            place->second = FT_Get_Char_Index(face_, 0xF000 + character);
    }
    return place->second;
}

// Scaled from unhinted font units, so neither hinting nor thickening changes it. Stays 0 when the
// glyph can't be loaded.
int FontFace::Advance(unsigned glyph) {
    const auto [place, is_new] = advances_.try_emplace(glyph, 0);
    if (is_new && FT_Load_Glyph(face_, glyph, FT_LOAD_NO_SCALE) == 0)
        place->second = ToPixels(face_, static_cast<int>(face_->glyph->metrics.horiAdvance), size_);
    return place->second;
}

// Leaves the outline in the face's glyph slot. False also for glyphs without points, such as a
// space, whose picture stays empty.
bool FontFace::LoadOutline(unsigned glyph, int flags) {
    // Another FontFace may have left its own size on the shared face.
    FT_Set_Pixel_Sizes(face_, 0, size_);
    if (FT_Load_Glyph(face_, glyph, flags | FT_LOAD_NO_BITMAP) != 0) return false;
    if (face_->glyph->format != FT_GLYPH_FORMAT_OUTLINE) return false;
    // Thickens by a 24th of the size, in 64ths of a pixel: 32, half a pixel, at size 12.
    if (file_.make_bold) FT_Outline_Embolden(&face_->glyph->outline, size_ * 64 / 24);
    return face_->glyph->outline.n_points > 0;
}

const GlyphPicture& FontFace::Picture(unsigned glyph) {
    const auto [place, is_new] = pictures_.try_emplace(glyph);
    const int advance = Advance(glyph);  // loads the glyph too, so it comes first
    if (!is_new || !LoadOutline(glyph, FT_LOAD_TARGET_LIGHT)) return place->second;
    FT_Outline& outline = face_->glyph->outline;
    if (size_ > kLargestFittedSize) return place->second = Render(outline, BoundsOf(outline));
    // The advance is rounded, so half the difference keeps the glyph in the middle of its place: 7
    // for an exact 6.6 asks for a shift of 0.2 pixels.
    const double exact_advance = face_->glyph->linearHoriAdvance / 65536.0;
    return place->second = SharpFit(outline, (advance - exact_advance) / 2).Find();
}

// The angle is in radians. Nothing is kept, and the bounds are cut to the wanted part before
// drawing, so a huge glyph takes memory only for what is shown.
GlyphPicture FontFace::PartOfPicture(unsigned glyph, double angle, int x, int y,
                                     const RECT& wanted) {
    if (!LoadOutline(glyph, FT_LOAD_NO_HINTING)) return {};
    FT_Outline& outline = face_->glyph->outline;
    const auto fixed = [](double value) {
        return static_cast<FT_Fixed>(std::lround(value * 65536));
    };
    const FT_Matrix turn{fixed(std::cos(angle)), fixed(-std::sin(angle)), fixed(std::sin(angle)),
                         fixed(std::cos(angle))};
    // Turned before it is moved, so that the pen's place is the centre. At a quarter turn the
    // point (64, 0) goes to (0, 64), which is up.
    FT_Outline_Transform(&outline, &turn);
    FT_Outline_Translate(&outline, x, y);
    return Render(outline, Common(BoundsOf(outline), wanted));
}
