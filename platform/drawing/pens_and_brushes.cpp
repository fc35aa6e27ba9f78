/*
 * Makes pens and brushes in the table of drawing objects and draws lines and areas with them.
 * Outlines run through DrawLines, which steps pixel by pixel for pens of width 1 and leaves wider
 * ones to cairo. Areas run through FillArea, or through a cairo path for polygons. The helpers
 * expect surface coordinates, so the public calls convert before they use them. Shapes are filled
 * first and outlined after, so that the pen lies on top.
 */
#include "platform/drawing/pens_and_brushes.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <map>

#include "platform/drawing/drawing_objects.h"
#include "platform/drawing/theme.h"
#include "platform/drawing/vector_shapes.h"

namespace {

HPEN NewPen(DWORD style, DWORD width, COLORREF color, std::vector<DWORD> dashes) {
    auto pen = std::make_shared<Pen>();
    // The low four bits hold the line style; end caps and the geometric flag lie above them.
    const DWORD line = style & 0xF;
    // Width 0 is kept for the pen that draws nothing, which DrawLines tests for. Any other pen
    // asked for with width 0 gets 1.
    pen->width = line == PS_NULL ? 0 : std::max<int>(width, 1);
    pen->color = color;
    pen->square_ends = (style & PS_GEOMETRIC) && (style & 0xF00) == PS_ENDCAP_SQUARE;
    if (line == PS_DOT) pen->dashes = {3, 3};
    if (line == PS_USERSTYLE) pen->dashes = std::move(dashes);
    return DrawingObjects().Add(std::move(pen));
}

// Counts along a line whether its dashes are drawn at the moment.
class Dashes {
public:
    // Only a reference is kept, so the lengths must outlive this object.
    explicit Dashes(const std::vector<DWORD>& lengths) : lengths_(lengths) {}

    bool Next() {
        if (lengths_.empty()) return true;
        // A loop, not a single test, so that lengths of 0 are passed over. At least one length
        // must be above 0, or it would never end; ExtCreatePen refuses lists without one.
        while (done_ >= lengths_[index_ % lengths_.size()]) {
            done_ = 0;
            ++index_;
        }
        ++done_;
        // Even places are drawn and odd ones left out: lengths {3, 3} answer true three times,
        // then false three times.
        return index_ % 2 == 0;
    }

private:
    const std::vector<DWORD>& lengths_;
    std::size_t index_ = 0;
    DWORD done_ = 0;
};

// One pixel wide, exact, without the end point.
void DrawThinLine(const DeviceContext& context, POINT from, POINT to, Pixel color, Dashes& dashes) {
    // Integer steps with an error term; dy is kept negative, so one sum serves both directions.
    // From (0, 0) to (3, 1) the error starts at 2 and the pixels are (0, 0), (1, 0) and (2, 1).
    const int dx = std::abs(to.x - from.x);
    const int dy = -std::abs(to.y - from.y);
    const int step_x = from.x < to.x ? 1 : -1;
    const int step_y = from.y < to.y ? 1 : -1;
    int error = dx + dy;
    while (from.x != to.x || from.y != to.y) {
        // Next comes before the clip test because hidden pixels must use up dash length too;
        // otherwise the pattern would shift with the clipping.
        if (dashes.Next() && context.clipped.Contains(from))
            context.surface->Set(from.x, from.y, color);
        // Both tests use the value from before the step, so x and y can move together on a
        // diagonal.
        const int doubled = 2 * error;
        if (doubled >= dy) {
            error += dy;
            from.x += step_x;
        }
        if (doubled <= dx) {
            error += dx;
            from.y += step_y;
        }
    }
}

// No cairo_move_to is needed: on an empty path the first cairo_line_to sets the starting point.
void AddPath(cairo_t* cairo, std::span<const POINT> points, bool closed) {
    // Lines run through the middle of pixels.
    for (const POINT& point : points) cairo_line_to(cairo, point.x + 0.5, point.y + 0.5);
    if (closed) cairo_close_path(cairo);
}

// A point counts as a whole pixel, hence the + 1, and shrinking by a negative margin widens the
// result.
RECT BoundsOf(std::span<const POINT> points, int margin) {
    RECT bounds{};
    for (const POINT& point : points)
        bounds = Bounds(bounds, RECT{point.x, point.y, point.x + 1, point.y + 1});
    return Shrunk(bounds, -margin);
}

void DrawWideLines(const DeviceContext& context, std::span<const POINT> points, int width,
                   const std::vector<DWORD>& lengths) {
    // A line that returns to its start is closed by the path itself, so the corner there gets a
    // join and not two caps. The repeated last point is dropped below for that reason.
    const bool closed = points.size() > 2 && points.front().x == points.back().x &&
                        points.front().y == points.back().y;
    const Pen& pen = *context.pen.object;
    // The margin leaves room for half the line's width and its caps beyond the points.
    BlendShape(context, BoundsOf(points, 2 * width), ToPixel(pen.color), [&](cairo_t* cairo) {
        cairo_set_antialias(cairo, CAIRO_ANTIALIAS_NONE);
        cairo_set_line_width(cairo, width);
        cairo_set_line_join(cairo, CAIRO_LINE_JOIN_MITER);
        // Dashes keep their own length.
        cairo_set_line_cap(cairo, !lengths.empty()  ? CAIRO_LINE_CAP_BUTT
                                  : pen.square_ends ? CAIRO_LINE_CAP_SQUARE
                                                    : CAIRO_LINE_CAP_ROUND);
        const std::vector<double> dashes(lengths.begin(), lengths.end());
        // A count of 0 turns dashing off, so solid pens need no separate case.
        cairo_set_dash(cairo, dashes.data(), static_cast<int>(dashes.size()), 0);
        AddPath(cairo, closed ? points.first(points.size() - 1) : points, closed);
        cairo_stroke(cairo);
    });
}

// With the selected pen; points are the surface's own.
void DrawLines(const DeviceContext& context, std::span<const POINT> points) {
    const int width = context.pen.object->width;
    if (!context.surface || width == 0 || points.size() < 2) return;
    const std::vector<DWORD>& lengths = context.pen.object->dashes;
    if (width > 1) {
        DrawWideLines(context, points, width, lengths);
        return;
    }
    // One counter serves all the segments, so the dashes run on around corners and don't start
    // afresh.
    Dashes dashes(lengths);
    const Pixel color = ToPixel(context.pen.object->color);
    // A segment leaves out its end point and the next one draws it. A closed outline therefore
    // comes out whole, and an open one lacks its last pixel.
    for (std::size_t i = 1; i < points.size(); ++i)
        DrawThinLine(context, points[i - 1], points[i], color, dashes);
}

// A pattern repeats from the context's own (0, 0).
void FillPattern(const DeviceContext& context, const Surface& pattern, const RECT& clip) {
    // The remainder of a negative number is negative in C++, so the length is added once: -1 in a
    // pattern of 8 gives 7. This matters left of and above the origin.
    const auto wrapped = [](int value, int length) { return ((value % length) + length) % length; };
    std::vector<Pixel> tile(pattern.Width());
    std::vector<Pixel> row(Width(clip));
    for (int y = clip.top; y < clip.bottom; ++y) {
        // One pattern row is read for each line and then repeated across, so the pattern's pixels
        // aren't fetched singly.
        pattern.Read(0, wrapped(y - context.origin.y, pattern.Height()), tile);
        for (int x = clip.left; x < clip.right; ++x)
            row[x - clip.left] = tile[wrapped(x - context.origin.x, pattern.Width())];
        context.surface->Write(clip.left, y, row);
    }
}

void FillArea(const DeviceContext& context, const RECT& area, const Brush& brush) {
    if (brush.is_empty) return;
    DrawClipped(context, area, [&](const RECT& clip) {
        if (brush.pattern)
            FillPattern(context, *brush.pattern, clip);
        else
            Fill(*context.surface, clip, ToPixel(brush.color));
    });
}

std::shared_ptr<Brush> NewBrush(COLORREF color) {
    auto brush = std::make_shared<Brush>();
    brush->color = color;
    return brush;
}

// Window classes name a system colour by its index + 1 in a brush's place.
std::shared_ptr<Brush> FindBrush(HBRUSH handle) {
    const auto value = reinterpret_cast<ULONG_PTR>(handle);
    // Values 1 to 31 are taken as colours and never looked up as handles; 1 means system colour 0.
    // The brush made here isn't in the table and goes when the caller lets go of it.
    if (value > 0 && value < 32) return NewBrush(SystemColor(static_cast<int>(value) - 1));
    return FindDrawingObject<Brush>(handle);
}

std::vector<POINT> ToSurface(const DeviceContext& context, const POINT* points, int count) {
    std::vector<POINT> places;
    for (const POINT& point : std::span(points, count)) places.push_back(context.ToSurface(point));
    return places;
}

}  // namespace

HPEN CreatePen(int style, int width, COLORREF color) {
    // Only lines of one pixel have dots here.
    if (width > 1 && style == static_cast<int>(PS_DOT)) style = PS_SOLID;
    return NewPen(style, width, color, {});
}

HPEN ExtCreatePen(DWORD style, DWORD width, const LOGBRUSH* brush, DWORD dash_count,
                  const DWORD* dashes) {
    if (!brush || brush->lbStyle != BS_SOLID) return nullptr;
    std::vector<DWORD> lengths;
    // Lengths are read only for this style; for others the count and pointer are ignored.
    if ((style & 0xF) == PS_USERSTYLE) {
        if (!dashes || dash_count == 0) return nullptr;
        lengths.assign(dashes, dashes + dash_count);
        if (std::ranges::all_of(lengths, [](DWORD length) { return length == 0; })) return nullptr;
        // With an odd count drawn and left out change places in every second round.
        if (dash_count % 2) lengths.insert(lengths.end(), dashes, dashes + dash_count);
    }
    return NewPen(style, width, brush->lbColor, std::move(lengths));
}

HBRUSH CreateSolidBrush(COLORREF color) {
    return DrawingObjects().Add(NewBrush(color));
}

HBRUSH StockSolidBrush(COLORREF color) {
    static auto& brushes = *new std::map<COLORREF, HBRUSH>;
    // A new colour enters the map with a null handle, and the reference lets the brush made below
    // be stored in the same place. Later calls for the colour get the same handle.
    HBRUSH& handle = brushes[color];
    if (!handle) {
        auto brush = NewBrush(color);
        brush->is_stock = true;
        handle = DrawingObjects().Add(std::move(brush));
    }
    return handle;
}

HBRUSH CreatePatternBrush(HBITMAP handle) {
    const auto bitmap = FindDrawingObject<Bitmap>(handle);
    if (!bitmap) return nullptr;
    const Surface& pixels = bitmap->surface;
    // The brush has its own 32-bit copy, so later changes to the bitmap don't reach it.
    auto pattern = std::make_shared<Surface>(pixels.Width(), pixels.Height(), 32);
    CopyPixels(*pattern, {0, 0}, pixels, pixels.Bounds());
    auto brush = std::make_shared<Brush>();
    brush->pattern = std::move(pattern);
    return DrawingObjects().Add(std::move(brush));
}

BOOL Rectangle(HDC handle, int left, int top, int right, int bottom) {
    const auto context = FindContext(handle);
    if (!context) return FALSE;
    const RECT rect = context->ToSurface(RECT{left, top, right, bottom});
    if (IsEmpty(rect)) return TRUE;
    FillArea(*context, rect, *context->brush.object);
    // The right and bottom edges are exclusive, so the pen runs one pixel inside them: a rectangle
    // from (0, 0) to (10, 5) has its far corner at (9, 4). The first corner is repeated to close
    // the outline.
    const POINT corners[] = {{rect.left, rect.top},
                             {rect.right - 1, rect.top},
                             {rect.right - 1, rect.bottom - 1},
                             {rect.left, rect.bottom - 1},
                             {rect.left, rect.top}};
    DrawLines(*context, corners);
    if (Width(rect) == 1 && Height(rect) == 1)
        SetPixel(handle, left, top, context->pen.object->color);
    return TRUE;
}

BOOL Polygon(HDC handle, const POINT* points, int count) {
    const auto context = FindContext(handle);
    if (!context || !points || count < 2) return FALSE;
    std::vector<POINT> places = ToSurface(*context, points, count);
    const Brush& brush = *context->brush.object;
    if (!brush.is_empty && !brush.pattern) {
        BlendShape(*context, BoundsOf(places, 1), ToPixel(brush.color), [&](cairo_t* cairo) {
            cairo_set_antialias(cairo, CAIRO_ANTIALIAS_NONE);
            AddPath(cairo, places, true);
            cairo_fill(cairo);
        });
    }
    // Added only after the fill, whose path closes itself. The outline needs the first point
    // again, and DrawWideLines knows a closed figure by it.
    places.push_back(places.front());
    DrawLines(*context, places);
    return TRUE;
}

BOOL Polyline(HDC handle, const POINT* points, int count) {
    const auto context = FindContext(handle);
    if (!context || !points || count < 2) return FALSE;
    DrawLines(*context, ToSurface(*context, points, count));
    return TRUE;
}

int FillRect(HDC handle, const RECT* rect, HBRUSH brush_handle) {
    const auto context = FindContext(handle);
    const auto brush = FindBrush(brush_handle);
    if (!context || !rect || !brush) return 0;
    // An empty rectangle draws nothing but still counts as success.
    if (!IsEmpty(*rect)) FillArea(*context, context->ToSurface(*rect), *brush);
    return 1;
}

int FrameRect(HDC handle, const RECT* rect, HBRUSH brush) {
    if (!rect || IsEmpty(*rect)) return 0;
    // Four strips one pixel thick, inside the rectangle: for 10 x 6 at (0, 0) they are rows 0 and
    // 5 and columns 0 and 9. The corners are filled twice.
    const RECT sides[] = {{rect->left, rect->top, rect->right, rect->top + 1},
                          {rect->left, rect->bottom - 1, rect->right, rect->bottom},
                          {rect->left, rect->top, rect->left + 1, rect->bottom},
                          {rect->right - 1, rect->top, rect->right, rect->bottom}};
    // FillRect checks the context and brush, so a bad one fails at the first side.
    for (const RECT& side : sides)
        if (!FillRect(handle, &side, brush)) return 0;
    return 1;
}
