// The borders around pages.
#include <algorithm>
#include <vector>

#include "platform/drawing/pens_and_brushes.h"
#include "platform/drawing/regions.h"
#include "platform/types/arithmetic.h"
#include "preview/sample_page.h"

namespace PreviewFeature {

namespace {

// The sample page has the same pixels on all screens: scaled further, borders would cross its text.
constexpr int kFinestDpi = 144;

// Lengths are pixels of a usual screen.
constexpr int kInset = 15;
constexpr int kBracketInset = 13;
constexpr int kBracketArm = 15;
constexpr int kBracketWidth = 5;
constexpr COLORREF kShadow = 0xA8A8A8;

// The values 1 to 4 are the dashed borders in kDashed.
enum BorderValue : WORD {
    kShadowed = 5,
    kDouble = 7,
    kThin = 8,
    kBrackets = 9,
    kBracketsAndThin = 10,
};

// Drawn, left out, drawn and so on.
constexpr struct {
    WORD border;
    // How many of the six lengths are in use; the rest are zero and aren't passed on.
    DWORD count;
    DWORD dashes[6];
} kDashed[] = {
    {1, 2, {6, 6}},
    {2, 2, {2, 6}},
    {3, 4, {5, 2, 2, 2}},
    {4, 6, {6, 6, 2, 2, 2, 6}},
};

// Draws the parts of which DrawPageBorder composes a border. Insets and pen widths pass through
// Scaled, so the proportions stay the same, apart from rounding, when the resolution changes.
class BorderPainter {
public:
    BorderPainter(HDC context, SIZE page) : m_context(context), m_page(page) {}

    void DrawFrame(int inset, int width) const {
        DrawOutline(m_context, SolidPen(0, Scaled(width)), Inset(inset));
    }

    void DrawDashed(std::span<const DWORD> dashes) const {
        std::vector<DWORD> scaled;
        for (const DWORD length : dashes) scaled.push_back(Scaled(length));
        // A user style takes its dash lengths from the array, so they are scaled beforehand like
        // the width.
        DrawOutline(m_context, BlackPen(PS_USERSTYLE, 1, scaled), Inset(kInset));
    }

    void DrawBrackets() const {
        // Square ends and a mitred join keep the thick corners sharp.
        const DrawingHolder pen =
            BlackPen(PS_SOLID | PS_ENDCAP_SQUARE | PS_JOIN_MITER, kBracketWidth);
        const RECT area = Inset(kBracketInset);
        const int arm = Scaled(kBracketArm);
        for (const bool isRight : {false, true})
            for (const bool isBelow : {false, true}) {
                // The four passes visit the four corners. From each one an arm runs inwards along
                // both edges, which is why its sign changes at the right and below.
                const POINT corner{isRight ? area.right : area.left,
                                   isBelow ? area.bottom : area.top};
                const POINT bracket[] = {{corner.x + (isRight ? -arm : arm), corner.y},
                                         corner,
                                         {corner.x, corner.y + (isBelow ? -arm : arm)}};
                DrawLines(m_context, pen, bracket);
            }
    }

    void DrawShadow() const {
        const auto [left, top, right, bottom] = Inset(kInset);
        // The shadow starts a little after the upper right and lower left corners, so that it
        // seems to be shifted down and to the right.
        const int gap = Scaled(2);
        const POINT shadow[] = {{right, top + gap}, {right, bottom}, {left + gap, bottom}};
        DrawLines(m_context, SolidPen(kShadow, Scaled(1)), shadow);
    }

private:
    int Scaled(int length) const {
        // Above 144 dpi lengths no longer grow: at 192 an inset of 15 comes out as at 144.
        const int dpi = std::min(GetDeviceCaps(m_context, LOGPIXELSX), kFinestDpi);
        return MulDiv(length, dpi, kUsualDpi);
    }

    RECT Inset(int distance) const {
        return Shrunk({0, 0, m_page.cx, m_page.cy}, Scaled(distance));
    }

    DrawingHolder BlackPen(DWORD style, int width, std::span<const DWORD> dashes = {}) const {
        const LOGBRUSH black{BS_SOLID, 0, 0};
        // Geometric pens are needed for wide lines with chosen ends and joins. Without dashes the
        // count is 0 and the pointer null, as ExtCreatePen demands for other styles.
        return DrawingHolder(ExtCreatePen(PS_GEOMETRIC | style, Scaled(width), &black,
                                          static_cast<DWORD>(dashes.size()), dashes.data()));
    }

    HDC m_context;
    SIZE m_page;
};

}  // namespace

// A value that is neither in kDashed nor in the switch draws nothing, so 0 leaves the page without
// a border.
void DrawPageBorder(HDC context, SIZE page, WORD border) {
    const BorderPainter painter(context, page);
    for (const auto& dashed : kDashed)
        if (dashed.border == border) painter.DrawDashed({dashed.dashes, dashed.count});
    switch (border) {
        case kShadowed:
            // The shadow comes first, so that the frame covers it where they touch.
            painter.DrawShadow();
            painter.DrawFrame(kInset, 1);
            break;
        case kDouble:
            // Around the usual inset of 15, the thicker line lies at 13 and the thin one at 17.
            painter.DrawFrame(kInset - 2, 2);
            painter.DrawFrame(kInset + 2, 1);
            break;
        case kBrackets:
            painter.DrawBrackets();
            break;
        case kBracketsAndThin:
            painter.DrawBrackets();
            [[fallthrough]];
        case kThin:
            painter.DrawFrame(kInset, 1);
            break;
    }
}

}  // namespace PreviewFeature
