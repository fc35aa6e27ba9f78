/*
 * Turns one line of text into glyphs, widths and caret places, all in whole pixels. LayOutText
 * first tries the quick way, one glyph beside the other from the wanted face. As soon as a
 * character needs more than that, the half-filled layout is dropped and Pango starts afresh with
 * the whole line. Pango works on UTF-8 and cuts the line into runs, which AddRun appends from left
 * to right while it maps byte offsets back to UTF-16 units. The Pango context and the font
 * descriptions are kept between calls.
 */
#include "platform/drawing/text_layout.h"

#include <fontconfig/fontconfig.h>
#include <pango/pangofc-font.h>
#include <pango/pangoft2.h>

#include <algorithm>
#include <cstdlib>
#include <map>
#include <memory>
#include <string>
#include <utility>

#include "platform/text/text_conversion.h"

namespace {

// Scripts whose characters stand side by side just as they are written.
constexpr struct {
    char16_t first;
    char16_t last;
} kPlainRanges[] = {
    {0x0020, 0x02FF},                    // Latin
    {0x0370, 0x0482},                    // Greek, Cyrillic
    {0x048A, 0x0559},                    // Cyrillic, Armenian
    {0x1E00, 0x200A},                    // Latin, Greek, blanks
    {0x2010, 0x2027},                    // punctuation
    {0x202F, 0x205E}, {0x20A0, 0x20CF},  // currencies
    {0x2100, 0x2BFF},                    // symbols
    {0x3000, 0x3029},                    // ideographs and syllables
    {0x3030, 0x3098}, {0x309B, 0x9FFF}, {0xAC00, 0xD7A3}, {0xFF01, 0xFFEE},
};

// Looks at the first range that ends at or after the unit, so the table must stay in ascending
// order without overlaps. 0x0300 meets the range from 0x0370 and isn't plain. Halves of surrogate
// pairs fall in a gap as well and go to Pango.
bool IsPlain(char16_t unit) {
    const auto* range = std::ranges::find_if(
        kPlainRanges, [unit](const auto& range) { return unit <= range.last; });
    return range != std::end(kPlainRanges) && unit >= range->first;
}

// False when the text needs more than one glyph beside the other.
bool LayOutPlain(FontFace& face, std::u16string_view text, TextLayout& layout) {
    layout.glyphs.reserve(text.size());
    for (const char16_t unit : text) {
        // Tabs and other control characters show as blanks.
        const char16_t shown = unit < u' ' ? u' ' : unit;
        const unsigned glyph = IsPlain(shown) ? face.GlyphOf(shown) : 0;
        // What was added so far stays in `layout`, so the caller must not use it after false.
        if (!glyph) return false;
        const int width = face.Advance(glyph);
        layout.glyphs.push_back({&face, glyph, layout.width, 0});
        // The caret is noted before the width is added: widths 7 and 5 give carets 0, 7 and, after
        // the loop, 12.
        layout.carets.push_back(layout.width);
        layout.widths.push_back(width);
        layout.width += width;
    }
    layout.carets.push_back(layout.width);
    return true;
}

// Blanks that indent a line stand where it begins to be read.
void MoveIndentToTheRight(std::u16string_view text, TextLayout& layout) {
    // Works only on a layout from LayOutPlain, where glyph i belongs to code unit i. Two blanks of
    // 4 before a word of 20 make an indent of 8: the word moves from 8 to 0 and the blanks from 0
    // and 4 to 20 and 24. The total width stays the same.
    const std::size_t count = text.find_first_not_of(u' ');
    // Without an indent, or with nothing but blanks, there is nothing to exchange.
    if (count == 0 || count == text.npos) return;
    const int indent = layout.carets[count];
    const auto move = [&](std::size_t i) { return i < count ? layout.width - indent : -indent; };
    for (std::size_t i = 0; i < layout.glyphs.size(); ++i) layout.glyphs[i].x += move(i);
    for (std::size_t i = 0; i < layout.carets.size(); ++i) layout.carets[i] += move(i);
}

// One deleter for both kinds of Pango object; the pointer's type picks the overload.
struct ReleasePango {
    void operator()(PangoGlyphString* glyphs) const { pango_glyph_string_free(glyphs); }
    void operator()(PangoAttrList* list) const { pango_attr_list_unref(list); }
};

// Null before the first use and again once the exit handler has run. Use Context() to reach it.
PangoContext* shared_context = nullptr;

// Given back at the end of the process, so that its fonts and its thread end with it; a later user,
// such as a static object's destructor, gets a new one.
PangoContext* Context() {
    if (shared_context) return shared_context;
    PangoFontMap* fonts = pango_ft2_font_map_new();
    shared_context = pango_font_map_create_context(fonts);
    // The context holds its own reference to the font map, so ours can go.
    g_object_unref(fonts);
    std::atexit([] { g_object_unref(std::exchange(shared_context, nullptr)); });
    return shared_context;
}

// The face that pango would draw with, at our size.
FontFace* FaceOf(PangoFont* font, FontFace& wanted) {
    // Wherever Pango's font can't be traced to a file that loads, the wanted face is used.
    if (!font) return &wanted;
    FcPattern* pattern = pango_fc_font_get_pattern(PANGO_FC_FONT(font));
    FcChar8* path = nullptr;
    // A substitute is thickened artificially if the wanted face is, so that it fits in with the
    // rest of the line.
    FontFile file{.make_bold = wanted.File().make_bold};
    if (FcPatternGetString(pattern, FC_FILE, 0, &path) != FcResultMatch) return &wanted;
    // The path belongs to the pattern, so it is copied and not freed.
    file.path = reinterpret_cast<const char*>(path);
    FcPatternGetInteger(pattern, FC_INDEX, 0, &file.index);
    FontFace* face = FontFace::Find(file, wanted.Size());
    return face ? face : &wanted;
}

// pango counts bytes of UTF-8, callers count UTF-16 units.
std::vector<int> UnitOfEachByte(std::string_view utf8) {
    // One entry per byte and one for the end. A two-byte letter followed by a four-byte character
    // gives 0, 0, 1, 1, 1, 1 and 3, because four bytes of UTF-8 are two UTF-16 units. The first
    // byte must not be a continuation byte, as those repeat the entry before them.
    std::vector<int> units;
    int unit = 0;
    for (const unsigned char byte : utf8) {
        const bool continues = (byte & 0xC0) == 0x80;
        if (continues) {
            units.push_back(units.back());
            continue;
        }
        units.push_back(unit);
        unit += byte >= 0xF0 ? 2 : 1;
    }
    units.push_back(unit);
    return units;
}

// The face's own family and style, so that pango takes it wherever it has the character.
const PangoFontDescription* Describe(const FontFace& face) {
    // Never destroyed, so it can still be used while the process ends. The key is the face's
    // address, so a face has to stay where it is.
    static auto& known = *new std::map<const FontFace*, PangoFontDescription*>;
    PangoFontDescription*& font = known[&face];
    if (font) return font;
    int count = 0;
    FcPattern* pattern = FcFreeTypeQuery(reinterpret_cast<const FcChar8*>(face.File().path.c_str()),
                                         face.File().index, nullptr, &count);
    // A file that can't be read gives an empty description. It is kept too, so the file isn't
    // queried again.
    font = pattern ? pango_fc_font_description_from_pattern(pattern, FALSE)
                   : pango_font_description_new();
    if (pattern) FcPatternDestroy(pattern);
    // An absolute size is in pixels and doesn't depend on a resolution, as one in points would.
    pango_font_description_set_absolute_size(font, face.Size() * PANGO_SCALE);
    return font;
}

// Appends one run at the layout's present right edge, so runs must come in the order in which they
// are seen.
void AddRun(FontFace& wanted, const PangoItem& item, const std::string& text,
            const std::vector<int>& units, TextLayout& layout) {
    const std::unique_ptr<PangoGlyphString, ReleasePango> run(pango_glyph_string_new());
    // The whole text goes along as context, so that letters at the edge of a run can take the form
    // their neighbours ask for.
    pango_shape_full(text.c_str() + item.offset, item.length, text.c_str(),
                     static_cast<int>(text.size()), &item.analysis, run.get());
    FontFace* face = FaceOf(item.analysis.font, wanted);
    const bool backwards = item.analysis.level % 2 == 1;
    for (int i = 0; i < run->num_glyphs; ++i) {
        const PangoGlyphInfo& info = run->glyphs[i];
        // Each width is rounded by itself, which keeps all pen positions on whole pixels.
        const int width = PANGO_PIXELS(info.geometry.width);
        // Clusters count bytes from the start of the item, while `units` counts from the start of
        // the text.
        const int unit = units[item.offset + run->log_clusters[i]];
        // An empty glyph has no picture, but its width still counts below.
        if (info.glyph != PANGO_GLYPH_EMPTY) {
            // The flag means that no font has the character. Glyph 0 then stands in for it.
            const bool is_missing = info.glyph & PANGO_GLYPH_UNKNOWN_FLAG;
            layout.glyphs.push_back({face, is_missing ? 0 : info.glyph,
                                     layout.width + PANGO_PIXELS(info.geometry.x_offset),
                                     -PANGO_PIXELS(info.geometry.y_offset)});
        }
        // Must come before the width is added, since width 0 marks the first glyph of a character.
        // Right to left, the place before a character is its right edge, so the caret moves on
        // with each glyph: glyphs of 6 and 4 from 10 on put it at 20, where left to right it stays
        // at 10.
        if (layout.widths[unit] == 0) layout.carets[unit] = layout.width;
        layout.width += width;
        layout.widths[unit] += width;
        if (backwards) layout.carets[unit] = layout.width;
    }
}

TextLayout LayOutByPango(FontFace& face, std::u16string_view wide, bool right_to_left) {
    const std::string text = ToUtf8(wide);
    const std::vector<int> units = UnitOfEachByte(text);
    TextLayout layout;
    layout.widths.assign(wide.size(), 0);
    // -1 marks units that no glyph has claimed; they are filled in at the end.
    layout.carets.assign(wide.size() + 1, -1);

    pango_context_set_font_description(Context(), Describe(face));
    const std::unique_ptr<PangoAttrList, ReleasePango> attributes(pango_attr_list_new());
    GList* items = pango_itemize_with_base_dir(
        Context(), right_to_left ? PANGO_DIRECTION_RTL : PANGO_DIRECTION_LTR, text.c_str(), 0,
        static_cast<int>(text.size()), attributes.get(), nullptr);
    // The new list holds the same items in visual order. That is why only its links are freed
    // below, and the items once through the first list.
    GList* in_order = pango_reorder_items(items);
    for (GList* place = in_order; place; place = place->next)
        AddRun(face, *static_cast<PangoItem*>(place->data), text, units, layout);
    g_list_free(in_order);
    g_list_free_full(items, [](gpointer item) { pango_item_free(static_cast<PangoItem*>(item)); });

    // The end, and the inner units of a character, which have no place of their own.
    layout.carets.back() = right_to_left ? 0 : layout.width;
    // Goes forward through the text, so that a value passes on over several inner units in a row.
    for (std::size_t i = 0; i < wide.size(); ++i)
        if (layout.carets[i] < 0) layout.carets[i] = i > 0 ? layout.carets[i - 1] : 0;
    return layout;
}

}  // namespace

// Empty text takes the quick way and gets width 0 and a single caret at 0. Plain characters keep
// their order even in a right-to-left line; only their indent changes sides.
TextLayout LayOutText(FontFace& face, std::u16string_view text, bool right_to_left) {
    TextLayout layout;
    if (LayOutPlain(face, text, layout)) {
        if (right_to_left) MoveIndentToTheRight(text, layout);
        return layout;
    }
    return LayOutByPango(face, text, right_to_left);
}
