#include "preview/sample_page.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "blocks/field_text.h"
#include "interfaces/configurator_interface.h"
#include "platform/drawing/regions.h"
#include "platform/drawing/text_drawing.h"
#include "preview/bitmap_picture.h"
#include "preview/pixels.h"

namespace PreviewFeature {

namespace {

constexpr int kShortSide = 210;
constexpr WORD kPhoto = 298;
constexpr COLORREF kWhite = 0xFFFFFF;
constexpr COLORREF kTextColor = 0xB9B9B9;
constexpr int kTextPoints = 16;
constexpr int kHeadlineGap = 10;

// A landscape page has room for less.
constexpr LPCWSTR kFirstHeadline = u"1. THE TOWN LIBRARY OPENS A NEW READING ROOM";
constexpr LPCWSTR kFirstText =
    u"After eleven months of building, the town library opens its new reading room on the first "
    u"floor this Saturday. Forty desks stand along the north windows, where the light is even all "
    u"day long, and every desk has a lamp, a socket and a shelf of its own. The old room "
    u"downstairs becomes a workshop, in which school classes can bind, print and draw under the "
    u"eyes of the staff.";
constexpr LPCWSTR kSecondText =
    u"The new furniture comes from three workshops in the region and is made of ash and maple. "
    u"Readers chose the chairs themselves: for six weeks they could try out nine models in the "
    u"hall and leave a note. More than eight hundred notes came in, and the winner was the "
    u"plainest chair.";
constexpr LPCWSTR kSecondTextMore = u" It has no arms, no wheels and no cushion.";
constexpr LPCWSTR kSecondHeadline = u"2. LONGER HOURS AND A SMALL COFFEE CORNER";
constexpr LPCWSTR kThirdText =
    u"From next month on, the doors stay open until nine in the evening from Monday to Thursday, "
    u"and on Sundays from ten to four. A self-service desk takes back books at any hour. Next to "
    u"the newspapers there is now a small coffee corner with a view of the market place; it is run "
    u"by volunteers, and what it earns is spent on books for children. Everybody is welcome to "
    u"help there.";
constexpr LPCWSTR kThirdTextMore =
    u" Those who can spare an afternoon each week put their names on the list at the front desk. "
    u"No "
    u"experience is needed.";
constexpr LPCWSTR kLastText =
    u"The programme for the opening day hangs in the entrance hall and in all school buildings.";

SIZE CalcPageSize(SIZE proportions) {
    const auto longSide = [](float ratio) { return static_cast<int>(kShortSide * ratio); };
    const float aspect = static_cast<float>(proportions.cx) / proportions.cy;
    if (aspect > 1) return {longSide(aspect), kShortSide};
    return {kShortSide, longSide(1 / aspect)};
}

class PagePainter {
public:
    PagePainter(CGraphicRectangle& picture, const SamplePage& page)
        : m_context(picture.GetDC()), m_size(picture.GetSize()), m_page(page) {}

    void DrawContent() {
        const POINT margin{2 * m_size.cx / 17, 2 * m_size.cy / 24};
        const int right = m_size.cx - margin.x;
        IntersectClipRect(m_context, margin.x, margin.y, right, m_size.cy - margin.y);

        int y = DrawHead(margin, right - margin.x) + kHeadlineGap;
        y = DrawText(kFirstHeadline, margin.x, y, right);
        y = DrawText(kFirstText, margin.x, y, right);

        CGraphicBitmap photo;
        photo.LoadResource(kPhoto);
        const auto [photoWidth, photoHeight] = photo.GetSize();
        photo.DrawTransparentScaled(m_context, {right - photoWidth, y});
        const int besidePhoto = right - photoWidth - m_size.cx / 17;
        y = std::max(DrawText(ForPage(kSecondText, kSecondTextMore), margin.x, y, besidePhoto),
                     y + photoHeight) +
            kHeadlineGap;

        y = DrawText(kSecondHeadline, margin.x, y, right);
        y = DrawText(ForPage(kThirdText, kThirdTextMore), margin.x, y, right);
        if (m_page.isPortrait) DrawText(kLastText, m_size.cx / 2, y, right);
        DrawWatermark();
        SelectClipRgn(m_context, nullptr);
    }

private:
    std::u16string ForPage(LPCWSTR text, LPCWSTR more) const {
        return m_page.isPortrait ? std::u16string(text) + more : text;
    }

    // As wide as on paper, unless the page is too narrow for that. Answers where it ends.
    int DrawHead(POINT at, int width) {
        CGraphicBitmap head;
        if (!head.LoadFile(m_page.picturePath)) return at.y;
        const float scale =
            std::min(10 * m_page.contentScale, static_cast<float>(width) / head.GetSize().cx);
        head.DrawTransparentScaled(m_context, at, scale);
        return at.y + static_cast<int>(head.GetSize().cy * scale);
    }

    // Answers where the text ends.
    int DrawText(std::u16string text, int left, int top, int right) {
        if (!m_page.font) return top;
        const DrawingHolder font = FontOfHeight(
            m_page.font, static_cast<int>(kTextPoints * m_page.contentScale * 254 / 72));
        const Selection writing(m_context, font.get());
        SetBkMode(m_context, TRANSPARENT);
        SetTextColor(m_context, kTextColor);
        RECT box{left, top, right, top};
        DrawTextW(m_context, text.c_str(), -1, &box, DT_WORDBREAK | DT_NOPREFIX | DT_CALCRECT);
        box.right = right;
        DrawTextW(m_context, text.c_str(), -1, &box, DT_WORDBREAK | DT_NOPREFIX);
        return box.bottom;
    }

    // The middle of the turned text lies in the middle of the page.
    void DrawWatermark() {
        const WatermarkData& mark = m_page.watermark;
        const std::u16string text(FieldText(mark.Text));
        const std::u16string face(FieldText(mark.Face));
        if (text.empty() || (mark.FirstPageOnly && !m_page.isFirst)) return;
        const DrawingHolder font(CreateFontW(
            -static_cast<int>(mark.FontSize * m_page.contentScale * 3), 0, mark.Angle * 10,
            mark.Angle * 10, mark.Style & kWatermarkBold ? FW_BOLD : FW_NORMAL,
            (mark.Style & kWatermarkItalic) != 0, FALSE, FALSE, DEFAULT_CHARSET, OUT_TT_ONLY_PRECIS,
            CLIP_DEFAULT_PRECIS, PROOF_QUALITY, DEFAULT_PITCH, face.c_str()));
        const Selection writing(m_context, font.get());
        SetBkMode(m_context, TRANSPARENT);
        SetTextColor(m_context, mark.Color);
        SIZE extent{};
        GetTextExtentPoint32W(m_context, text.c_str(), static_cast<int>(text.size()), &extent);
        const double angle = mark.Angle * std::numbers::pi / 180;
        const double across = extent.cx * std::cos(angle) + extent.cy * std::sin(angle);
        const double up = extent.cx * std::sin(angle) - extent.cy * std::cos(angle);
        TextOutW(m_context, (m_size.cx - static_cast<int>(std::lround(across))) / 2,
                 (m_size.cy + static_cast<int>(std::lround(up))) / 2, text.c_str(),
                 static_cast<int>(text.size()));
    }

    HDC m_context;
    SIZE m_size;
    const SamplePage& m_page;
};

void TurnGray(HBITMAP bitmap) {
    Pixels pixels(bitmap);
    for (int y = 0; y < pixels.GetSize().cy; ++y) {
        const std::span<BYTE> row = pixels.GetRow(y);
        for (std::size_t x = 0; x < row.size(); x += 3)
            row[x] = row[x + 1] = row[x + 2] = ToGray(row[x], row[x + 1], row[x + 2]);
    }
    pixels.WriteTo(bitmap);
}

}  // namespace

std::u16string GetSamplePicturePath(IConfigurator& configurator) {
    return GetPicturePath(configurator, u"xc.bmp");
}

void DrawSamplePage(CGraphicRectangle& picture, const SamplePage& page, SIZE proportions) {
    picture.Create(CalcPageSize(proportions), kWhite, kWhite);
    PagePainter(picture, page).DrawContent();
    DrawPageBorder(picture.GetDC(), picture.GetSize(), page.border);
    if (!page.isColor) TurnGray(picture.GetBitmap());
}

}  // namespace PreviewFeature
