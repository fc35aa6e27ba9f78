/*
 * Makes fonts from their descriptions, keeps the stock objects and lists the installed faces.
 * Every description goes through FaceFor, which picks the file and the pixel size, and the Font
 * with its FontFace then stands behind a handle in DrawingObjects. Stock fonts are made when first
 * asked for and described again when the screen's resolution changes, while their handles stay.
 */
#include "platform/drawing/fonts.h"

#include <algorithm>
#include <cstdlib>
#include <string_view>

#include "platform/drawing/drawing_objects.h"
#include "platform/drawing/font_faces.h"
#include "platform/machine/installed_fonts.h"
#include "platform/text/wide_text.h"
#include "platform/types/arithmetic.h"

namespace {

constexpr int kLeastBoldWeight = 600;
constexpr int kDefaultPoints = 8;
// Far above what a preview asks for; keeps a wild height from taking all memory.
constexpr int kLargestSize = 4000;

// A name without a closing zero takes the whole array and no more.
std::u16string_view FaceName(const LOGFONTW& font) {
    const WCHAR* end = std::ranges::find(font.lfFaceName, u'\0');
    return {font.lfFaceName, end};
}

// Cuts longer names to 31 characters to leave room for the closing zero.
void SetFaceName(LOGFONTW& font, std::u16string_view name) {
    const std::size_t length = std::min<std::size_t>(name.size(), LF_FACESIZE - 1);
    std::ranges::copy(name.substr(0, length), font.lfFaceName);
    font.lfFaceName[length] = 0;
}

// Null when the file can't be opened. Weights from 600 ask for bold, so 500 still shows the normal
// file.
FontFace* FaceFor(const LOGFONTW& font) {
    const FontFile& file =
        FindFontFile(FaceName(font), font.lfWeight >= kLeastBoldWeight, font.lfItalic);
    // Clamped before the sign goes, as the lowest LONG has no positive counterpart. Height -11
    // means size 11; 16 means the largest size whose line fits in 16 pixels; 0 means 8 points,
    // some 11 pixels at 96 dpi.
    int size = std::abs(std::clamp(font.lfHeight, -kLargestSize, kLargestSize));
    if (font.lfHeight > 0) size = SizeForLineHeight(file, size);
    if (font.lfHeight == 0) size = MulDiv(kDefaultPoints, ScreenDpi(), 72);
    return FontFace::Find(file, size);
}

// The stock fonts grow with the screen's resolution, under the same handles.
struct StockFont {
    int index;
    std::u16string_view face;
    int points;
    HGDIOBJ handle = nullptr;
    // The resolution it was last described for; 0 makes the first request fill the font in.
    int dpi = 0;
};
StockFont stock_fonts[] = {
    {SYSTEM_FONT, u"DejaVu Sans", 10},
    {DEFAULT_GUI_FONT, u"DejaVu Sans Condensed", kDefaultPoints},
};

// Description and face are set together, as the face is derived from the description.
void Describe(Font& font, const LOGFONTW& description) {
    font.description = description;
    font.face = FaceFor(description);
}

// The Font object itself is changed, so device contexts that hold it get the new face without
// selecting it again.
HGDIOBJ StockFontHandle(StockFont& stock) {
    if (!stock.handle) {
        auto font = std::make_shared<Font>();
        font->is_stock = true;
        stock.handle = DrawingObjects().Add(std::move(font));
    }
    if (stock.dpi != ScreenDpi()) {
        stock.dpi = ScreenDpi();
        // Negative, so the points measure the characters and not the line: 10 points are 13 pixels
        // at 96 dpi and 20 at 144.
        LOGFONTW description{.lfHeight = -MulDiv(stock.points, stock.dpi, 72),
                             .lfWeight = FW_NORMAL};
        SetFaceName(description, stock.face);
        Describe(*FindDrawingObject<Font>(stock.handle), description);
    }
    return stock.handle;
}

// The object is filled before it gets its handle, and marked as stock so that CountDrawingObjects
// leaves it out.
template <class Kind>
HGDIOBJ AddStock(void (*fill)(Kind& object)) {
    auto object = std::make_shared<Kind>();
    object->is_stock = true;
    fill(*object);
    return DrawingObjects().Add(std::move(object));
}

}  // namespace

// The first call makes all five brushes and pens, whatever its index; later calls give the same
// handles. An unknown index gives null.
HGDIOBJ GetStockObject(int index) {
    static const HGDIOBJ white = AddStock<Brush>([](Brush& it) { it.color = RGB(255, 255, 255); });
    static const HGDIOBJ black = AddStock<Brush>([](Brush&) {});
    static const HGDIOBJ no_brush = AddStock<Brush>([](Brush& it) { it.is_empty = true; });
    static const HGDIOBJ black_pen = AddStock<Pen>([](Pen&) {});
    static const HGDIOBJ no_pen = AddStock<Pen>([](Pen& it) { it.width = 0; });
    switch (index) {
        case WHITE_BRUSH:
            return white;
        case BLACK_BRUSH:
            return black;
        case NULL_BRUSH:
            return no_brush;
        case BLACK_PEN:
            return black_pen;
        case NULL_PEN:
            return no_pen;
        default:
            break;
    }
    for (StockFont& stock : stock_fonts)
        if (stock.index == index) return StockFontHandle(stock);
    return nullptr;
}

// The lookup checks the kind too, so the handle of a pen or a bitmap also ends at the system font.
std::shared_ptr<Font> FontOrDefault(HFONT handle) {
    if (auto font = FindDrawingObject<Font>(handle)) return font;
    return FindDrawingObject<Font>(GetStockObject(SYSTEM_FONT));
}

// A font without a usable face gets no handle, so callers see null instead of a font that can't
// draw.
HFONT CreateFontIndirectW(const LOGFONTW* description) {
    if (!description) return nullptr;
    auto font = std::make_shared<Font>();
    Describe(*font, *description);
    return font->face ? DrawingObjects().Add(std::move(font)) : nullptr;
}

HFONT CreateFontW(int height, int width, int escapement, int orientation, int weight, DWORD italic,
                  DWORD underline, DWORD strike_out, DWORD char_set, DWORD out_precision,
                  DWORD clip_precision, DWORD quality, DWORD pitch_and_family, LPCWSTR face) {
    LOGFONTW font{.lfHeight = height,
                  .lfWidth = width,
                  .lfEscapement = escapement,
                  .lfOrientation = orientation,
                  .lfWeight = weight,
                  .lfItalic = static_cast<BYTE>(italic),
                  .lfUnderline = static_cast<BYTE>(underline),
                  .lfStrikeOut = static_cast<BYTE>(strike_out),
                  .lfCharSet = static_cast<BYTE>(char_set),
                  .lfOutPrecision = static_cast<BYTE>(out_precision),
                  .lfClipPrecision = static_cast<BYTE>(clip_precision),
                  .lfQuality = static_cast<BYTE>(quality),
                  .lfPitchAndFamily = static_cast<BYTE>(pitch_and_family)};
    // Without a face the name stays empty, as fields left out above are zero.
    if (face) SetFaceName(font, face);
    return CreateFontIndirectW(&font);
}

// The context only has to be alive; the list doesn't depend on it. An empty face name in the
// request lists everything, any other just the face that equals it, whatever the case.
int EnumFontFamiliesExW(HDC context, LOGFONTW* request, FONTENUMPROCW callback, LPARAM value,
                        DWORD) {
    if (!FindContext(context) || !request || !callback) return 0;
    const std::u16string_view wanted = FaceName(*request);
    // Stays 1 when no face matches, which tells an empty list from bad arguments or a callback
    // that stopped, both 0.
    int answer = 1;
    for (const std::u16string& face : InstalledFontFaces()) {
        if (!wanted.empty() && !EqualNoCase(wanted, face)) continue;
        LOGFONTW font{.lfWeight = FW_NORMAL, .lfCharSet = ANSI_CHARSET};
        SetFaceName(font, face);
        const TEXTMETRICW metrics{.tmWeight = FW_NORMAL, .tmCharSet = ANSI_CHARSET};
        answer = callback(&font, &metrics, TRUETYPE_FONTTYPE, value);
        if (answer == 0) break;
    }
    return answer;
}
