// Rectangles, and regions made of them: what is visible, invalid or clipped.
#pragma once

#include <span>
#include <vector>

#include "platform/types/basic_types.h"

constexpr int Width(const RECT& rect) {
    return rect.right - rect.left;
}
constexpr int Height(const RECT& rect) {
    return rect.bottom - rect.top;
}
constexpr bool IsEmpty(const RECT& rect) {
    return rect.left >= rect.right || rect.top >= rect.bottom;
}
constexpr bool Contains(const RECT& rect, POINT point) {
    return point.x >= rect.left && point.x < rect.right && point.y >= rect.top &&
           point.y < rect.bottom;
}
constexpr RECT Moved(const RECT& rect, int dx, int dy) {
    return {rect.left + dx, rect.top + dy, rect.right + dx, rect.bottom + dy};
}
constexpr RECT Shrunk(const RECT& rect, int dx, int dy) {
    return {rect.left + dx, rect.top + dy, rect.right - dx, rect.bottom - dy};
}
constexpr RECT Shrunk(const RECT& rect, int by) {
    return Shrunk(rect, by, by);
}
// All zeros when nothing is common.
RECT Common(const RECT& a, const RECT& b);
// The smallest rectangle round both; an empty one doesn't count.
RECT Bounds(const RECT& a, const RECT& b);

// The platform's names for the same.
BOOL PtInRect(const RECT* rect, POINT point);
BOOL OffsetRect(RECT* rect, int dx, int dy);

// Any set of pixels, kept as rectangles that don't overlap.
class Region {
public:
    Region() = default;
    Region(const RECT& rect);

    bool IsEmpty() const { return rects_.empty(); }
    bool Contains(POINT point) const;
    RECT Bounds() const;
    std::span<const RECT> Rects() const { return rects_; }

    void Clear() { rects_.clear(); }
    void Add(const RECT& rect);
    void Add(const Region& other);
    void Subtract(const RECT& rect);
    void Subtract(const Region& other);
    void Intersect(const RECT& rect);
    void Intersect(const Region& other);
    void Move(int dx, int dy);

private:
    std::vector<RECT> rects_;
};
