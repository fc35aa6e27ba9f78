/*
 * Does the arithmetic of rectangles whose right and bottom edges lie just outside, and keeps
 * regions as lists of them. Subtracting cuts each rectangle of the list into what is left round
 * the hole, and adding subtracts first, then appends. So the list holds no empty and no
 * overlapping rectangles, and a region is empty exactly when its list is. Neighbouring pieces
 * aren't joined again.
 */
#include "platform/drawing/regions.h"

#include <algorithm>

RECT Common(const RECT& a, const RECT& b) {
    const RECT common{std::max(a.left, b.left), std::max(a.top, b.top), std::min(a.right, b.right),
                      std::min(a.bottom, b.bottom)};
    return IsEmpty(common) ? RECT{} : common;
}

RECT Bounds(const RECT& a, const RECT& b) {
    if (IsEmpty(a)) return IsEmpty(b) ? RECT{} : b;
    if (IsEmpty(b)) return a;
    return {std::min(a.left, b.left), std::min(a.top, b.top), std::max(a.right, b.right),
            std::max(a.bottom, b.bottom)};
}

BOOL PtInRect(const RECT* rect, POINT point) {
    return rect && Contains(*rect, point);
}

BOOL OffsetRect(RECT* rect, int dx, int dy) {
    if (!rect) return FALSE;
    *rect = Moved(*rect, dx, dy);
    return TRUE;
}

namespace {

// Adds what is left of `rect` without `hole`: at most a band above, one below, and the sides.
void AddRest(std::vector<RECT>& rects, const RECT& rect, const RECT& hole) {
    const RECT cut = Common(rect, hole);
    if (IsEmpty(cut)) {
        rects.push_back(rect);
        return;
    }
    // The bands above and below take the full width, the sides only the height of the cut, so no
    // two parts overlap. A hole from 4 to 6 both ways in a square of 10 leaves 40 + 8 + 8 + 40 =
    // 96 pixels.
    const RECT parts[] = {
        {rect.left, rect.top, rect.right, cut.top},
        {rect.left, cut.top, cut.left, cut.bottom},
        {cut.right, cut.top, rect.right, cut.bottom},
        {rect.left, cut.bottom, rect.right, rect.bottom},
    };
    for (const RECT& part : parts)
        if (!IsEmpty(part)) rects.push_back(part);
}

}  // namespace

Region::Region(const RECT& rect) {
    if (!::IsEmpty(rect)) rects_.push_back(rect);
}

bool Region::Contains(POINT point) const {
    return std::ranges::any_of(rects_, [&](const RECT& rect) { return ::Contains(rect, point); });
}

RECT Region::Bounds() const {
    // Starts out empty, which ::Bounds passes over; otherwise the corner at 0, 0 would always be
    // included.
    RECT bounds{};
    for (const RECT& rect : rects_) bounds = ::Bounds(bounds, rect);
    return bounds;
}

void Region::Add(const RECT& rect) {
    if (::IsEmpty(rect)) return;
    // Takes out what is covered already, so that the new rectangle can go in whole.
    Subtract(rect);
    rects_.push_back(rect);
}

void Region::Add(const Region& other) {
    for (const RECT& rect : other.rects_) Add(rect);
}

void Region::Subtract(const RECT& rect) {
    std::vector<RECT> rest;
    // One rectangle cut into four adds three.
    rest.reserve(rects_.size() + 3);
    for (const RECT& own : rects_) AddRest(rest, own, rect);
    rects_ = std::move(rest);
}

void Region::Subtract(const Region& other) {
    for (const RECT& rect : other.rects_) Subtract(rect);
}

void Region::Intersect(const RECT& rect) {
    for (RECT& own : rects_) own = Common(own, rect);
    std::erase_if(rects_, [](const RECT& own) { return ::IsEmpty(own); });
}

// The pieces can't overlap, since neither list has overlaps of its own.
void Region::Intersect(const Region& other) {
    std::vector<RECT> common;
    for (const RECT& own : rects_) {
        for (const RECT& rect : other.rects_) {
            const RECT both = Common(own, rect);
            if (!::IsEmpty(both)) common.push_back(both);
        }
    }
    rects_ = std::move(common);
}

void Region::Move(int dx, int dy) {
    for (RECT& rect : rects_) rect = Moved(rect, dx, dy);
}
