// The borders around pages.
#include "platform/drawing/pens_and_brushes.h"
#include "preview/sample_page.h"

namespace PreviewFeature {

namespace {

constexpr int kInset = 15;
constexpr int kBracketInset = 13;
constexpr int kBracketArm = 15;
constexpr int kBracketWidth = 5;
constexpr COLORREF kShadow = 0xA8A8A8;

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
    DWORD count;
    DWORD dashes[6];
} kDashed[] = {
    {1, 2, {6, 6}},
    {2, 2, {2, 6}},
    {3, 4, {5, 2, 2, 2}},
    {4, 6, {6, 6, 2, 2, 2, 6}},
};

RECT Inset(SIZE page, int distance) {
    return {distance, distance, page.cx - distance, page.cy - distance};
}

void DrawBrackets(HDC context, SIZE page) {
    const LOGBRUSH black{BS_SOLID, 0, 0};
    const DrawingHolder pen(ExtCreatePen(PS_GEOMETRIC | PS_SOLID | PS_ENDCAP_SQUARE | PS_JOIN_MITER,
                                         kBracketWidth, &black, 0, nullptr));
    const RECT area = Inset(page, kBracketInset);
    for (const bool isRight : {false, true})
        for (const bool isBelow : {false, true}) {
            const POINT corner{isRight ? area.right : area.left, isBelow ? area.bottom : area.top};
            const int along = isRight ? -kBracketArm : kBracketArm;
            const int down = isBelow ? -kBracketArm : kBracketArm;
            const POINT bracket[] = {
                {corner.x + along, corner.y}, corner, {corner.x, corner.y + down}};
            DrawLines(context, pen, bracket);
        }
}

void DrawShadowed(HDC context, SIZE page) {
    const auto [left, top, right, bottom] = Inset(page, kInset);
    DrawOutline(context, SolidPen(0), {left, top, right, bottom});
    const POINT shadow[] = {{right, top + 2}, {right, bottom}, {left + 2, bottom}};
    DrawLines(context, SolidPen(kShadow), shadow);
}

}  // namespace

void DrawPageBorder(HDC context, SIZE page, WORD border) {
    for (const auto& dashed : kDashed)
        if (dashed.border == border) {
            const LOGBRUSH black{BS_SOLID, 0, 0};
            DrawOutline(context,
                        DrawingHolder(ExtCreatePen(PS_GEOMETRIC | PS_USERSTYLE, 1, &black,
                                                   dashed.count, dashed.dashes)),
                        Inset(page, kInset));
        }
    switch (border) {
        case kShadowed:
            DrawShadowed(context, page);
            break;
        case kDouble:
            DrawOutline(context, SolidPen(0, 2), Inset(page, kInset - 2));
            DrawOutline(context, SolidPen(0), Inset(page, kInset + 2));
            break;
        case kBrackets:
            DrawBrackets(context, page);
            break;
        case kBracketsAndThin:
            DrawBrackets(context, page);
            [[fallthrough]];
        case kThin:
            DrawOutline(context, SolidPen(0), Inset(page, kInset));
            break;
    }
}

}  // namespace PreviewFeature
