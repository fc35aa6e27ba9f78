#include "preview/finishing_marks.h"

#include "blocks/finishing_blocks.h"
#include "blocks/layout_blocks.h"
#include "preview/bitmap_picture.h"

namespace PreviewFeature {

namespace {

constexpr WORD kLyingStaple = 317;
constexpr WORD kStandingStaple = 318;
constexpr WORD kHole = 319;
constexpr int kEdgeGap = 5;
constexpr int kBesideStaples = 11;
constexpr int kFoldStaples = 2;

// The strip of each edge, and the pixel of its corner that points into the page.
constexpr struct {
    WORD position;
    WORD picture;
    bool keyIsRight;
    bool keyIsBelow;
} kStrips[] = {
    {kBindingLeft, 308, true, true},
    {kBindingRight, 309, false, false},
    {kBindingTop, 307, false, true},
};

// Each mark in the middle of its part of the edge.
void DrawAlongEdge(HDC target, SIZE sheet, WORD picture, int count, WORD position, int gap) {
    CGraphicBitmap mark;
    mark.LoadResource(picture);
    const auto [width, height] = mark.GetSize();
    for (int i = 0; i < count; ++i) {
        const int across = (sheet.cx / count - width) / 2 + i * (sheet.cx / count);
        const int down = (sheet.cy / count - height) / 2 + i * (sheet.cy / count);
        switch (position) {
            case kBindingLeft:
                mark.DrawTransparentScaled(target, {gap, down});
                break;
            case kBindingRight:
                mark.DrawTransparentScaled(target, {sheet.cx - gap - width, down});
                break;
            case kBindingTop:
                mark.DrawTransparentScaled(target, {across, gap});
                break;
        }
    }
}

}  // namespace

// A single staple lies across its corner.
void DrawStapleMarks(HDC target, SIZE sheet, int count, WORD position) {
    if (count != 1 || position == kBindingTop) {
        const WORD picture = position == kBindingTop ? kLyingStaple : kStandingStaple;
        DrawAlongEdge(target, sheet, picture, count, position, kEdgeGap);
        return;
    }
    CGraphicBitmap staple;
    staple.LoadResource(kLyingStaple);
    if (position == kBindingLeft) staple.DrawTransparentScaled(target, {kEdgeGap, kEdgeGap});
    if (position == kBindingRight)
        staple.DrawTransparentScaled(target, {sheet.cx - kEdgeGap - staple.GetSize().cx, kEdgeGap});
}

void DrawPunchMarks(HDC target, SIZE sheet, int count, WORD position, bool besideStaples) {
    DrawAlongEdge(target, sheet, kHole, count, position, besideStaples ? kBesideStaples : kEdgeGap);
}

void DrawFoldStaples(HDC target, SIZE sheet, bool isFoldUpright) {
    CGraphicBitmap staple;
    staple.LoadResource(isFoldUpright ? kStandingStaple : kLyingStaple);
    const auto [width, height] = staple.GetSize();
    for (int i = 0; i < kFoldStaples; ++i) {
        // At a quarter and at three quarters of the fold.
        const int quarters = 2 * i + 1;
        const POINT middle = isFoldUpright ? POINT{sheet.cx / 2, sheet.cy * quarters / 4}
                                           : POINT{sheet.cx * quarters / 4, sheet.cy / 2};
        staple.DrawTransparentScaled(target, {middle.x - width / 2, middle.y - height / 2});
    }
}

void DrawBindingStrip(HDC target, SIZE sheet, WORD position) {
    for (const auto& strip : kStrips) {
        if (strip.position != position) continue;
        CGraphicBitmap picture;
        if (!picture.LoadResource(strip.picture)) return;
        const auto [width, height] = picture.GetSize();
        const POINT key{strip.keyIsRight ? width - 1 : 0, strip.keyIsBelow ? height - 1 : 0};
        const bool isOnTop = position == kBindingTop;
        // The pictures overlap by a third.
        const SIZE step{isOnTop ? 2 * width / 3 : 0, isOnTop ? 0 : 2 * height / 3};
        POINT at{position == kBindingRight ? sheet.cx - width : 0, 0};
        for (; at.x < sheet.cx && at.y < sheet.cy; at.x += step.cx, at.y += step.cy)
            picture.DrawTransparentScaledAt(target, key, at);
    }
}

void DrawBindingEdge(HDC target, SIZE sheet, WORD duplexMode) {
    if (!IsTwoSided(duplexMode)) return;
    const bool isLeftEdgeLong = sheet.cx <= sheet.cy;
    const bool isOnLeft = isLeftEdgeLong == (duplexMode == kDuplexLongEdge);
    DrawBindingStrip(target, sheet, isOnLeft ? kBindingLeft : kBindingTop);
}

int StaplesOf(WORD kind) {
    return kind <= 6 ? kind : 0;
}

int HolesOf(WORD kind) {
    return kind >= 1 && kind <= 3 ? kind + 1 : 0;
}

}  // namespace PreviewFeature
