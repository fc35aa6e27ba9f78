// The symbols of message boxes, balloons and buttons.
#include <numbers>

#include "platform/drawing/theme.h"
#include "platform/drawing/vector_shapes.h"

namespace {

// All shapes stand in a square of side 1.
void AddCircle(cairo_t* cairo, double x, double y, double radius) {
    // Drops the current point; cairo_arc would otherwise draw a line from it to the start of the
    // circle.
    cairo_new_sub_path(cairo);
    cairo_arc(cairo, x, y, radius, 0, 2 * std::numbers::pi);
}

void AddTriangle(cairo_t* cairo) {
    constexpr double kRound = 0.06;
    cairo_set_line_join(cairo, CAIRO_LINE_JOIN_ROUND);
    cairo_set_line_width(cairo, 2 * kRound);
    cairo_move_to(cairo, 0.5, 0.1);
    cairo_line_to(cairo, 0.93, 0.87);
    cairo_line_to(cairo, 0.07, 0.87);
    cairo_close_path(cairo);
    cairo_stroke_preserve(cairo);
}

// Runs clockwise from the top point. The left half mirrors the right at x = 0.5 (0.62 pairs with
// 0.38, 0.9 with 0.1), so change both together. The last curve ends where the first began, which
// closes the outline.
void AddShield(cairo_t* cairo) {
    cairo_move_to(cairo, 0.5, 0.02);
    cairo_curve_to(cairo, 0.62, 0.12, 0.76, 0.17, 0.9, 0.17);
    cairo_curve_to(cairo, 0.93, 0.58, 0.76, 0.86, 0.5, 0.98);
    cairo_curve_to(cairo, 0.24, 0.86, 0.07, 0.58, 0.1, 0.17);
    cairo_curve_to(cairo, 0.24, 0.17, 0.38, 0.12, 0.5, 0.02);
}

// The width counts in the unit square: 0.11 gives about 3.5 pixels at a side of 32. Stroking uses
// up the path, so the next shape starts afresh.
void Stroke(cairo_t* cairo, double width) {
    cairo_set_line_width(cairo, width);
    cairo_set_line_cap(cairo, CAIRO_LINE_CAP_ROUND);
    cairo_set_line_join(cairo, CAIRO_LINE_JOIN_ROUND);
    cairo_stroke(cairo);
}

void DrawInformation(cairo_t* cairo) {
    AddCircle(cairo, 0.5, 0.28, 0.065);
    cairo_fill(cairo);
    cairo_move_to(cairo, 0.5, 0.46);
    cairo_line_to(cairo, 0.5, 0.74);
    Stroke(cairo, 0.11);
}

void DrawQuestion(cairo_t* cairo) {
    // Angles grow clockwise, as y points down: the arc goes from the left over the top to 54
    // degrees below the right, near (0.585, 0.502). The curve continues from there to the stem.
    cairo_arc(cairo, 0.5, 0.385, 0.145, -std::numbers::pi, 0.3 * std::numbers::pi);
    cairo_curve_to(cairo, 0.52, 0.54, 0.5, 0.56, 0.5, 0.61);
    Stroke(cairo, 0.1);
    AddCircle(cairo, 0.5, 0.765, 0.063);
    cairo_fill(cairo);
}

void DrawWarning(cairo_t* cairo) {
    cairo_move_to(cairo, 0.5, 0.38);
    cairo_line_to(cairo, 0.5, 0.6);
    Stroke(cairo, 0.1);
    AddCircle(cairo, 0.5, 0.755, 0.06);
    cairo_fill(cairo);
}

void DrawError(cairo_t* cairo) {
    cairo_move_to(cairo, 0.34, 0.34);
    cairo_line_to(cairo, 0.66, 0.66);
    cairo_move_to(cairo, 0.66, 0.34);
    cairo_line_to(cairo, 0.34, 0.66);
    Stroke(cairo, 0.11);
}

void DrawTick(cairo_t* cairo) {
    cairo_move_to(cairo, 0.31, 0.5);
    cairo_line_to(cairo, 0.45, 0.64);
    cairo_line_to(cairo, 0.69, 0.35);
    Stroke(cairo, 0.1);
}

void AddDisc(cairo_t* cairo) {
    AddCircle(cairo, 0.5, 0.5, 0.48);
}

// The two functions differ in duty: `add_ground` leaves a path for DrawSymbol to fill, `draw_sign`
// strokes and fills by itself.
struct SymbolShape {
    Symbol symbol;
    COLORREF ground;
    void (*add_ground)(cairo_t* cairo);
    COLORREF sign;
    void (*draw_sign)(cairo_t* cairo);
};

constexpr COLORREF kWhite = RGB(255, 255, 255);
// Equals the palette's initial accent but is a constant, so changes to Colors() don't reach the
// symbols.
constexpr COLORREF kBlue = RGB(0x2A, 0x6B, 0xCB);
constexpr SymbolShape kShapes[] = {
    {Symbol::information, kBlue, AddDisc, kWhite, DrawInformation},
    {Symbol::question, kBlue, AddDisc, kWhite, DrawQuestion},
    {Symbol::warning, RGB(0xF5, 0xB3, 0x1B), AddTriangle, RGB(0x3A, 0x2B, 0x05), DrawWarning},
    {Symbol::error, RGB(0xD1, 0x3B, 0x40), AddDisc, kWhite, DrawError},
    {Symbol::shield, kBlue, AddShield, RGB(0xFF, 0xD3, 0x4D), DrawTick},
};

}  // namespace

void DrawSymbol(HDC handle, const RECT& rect, Symbol symbol) {
    const auto context = FindContext(handle);
    if (!context) return;
    const RECT area = context->ToSurface(rect);
    const int side = std::min(Width(area), Height(area));
    // The centred square: an area of 40 by 32 has side 32 and begins 4 pixels from the left.
    // Moving must come before scaling, or the offset would be multiplied by the side.
    const auto in_square = [&](cairo_t* cairo) {
        cairo_translate(cairo, area.left + (Width(area) - side) / 2.0,
                        area.top + (Height(area) - side) / 2.0);
        cairo_scale(cairo, side, side);
    };
    for (const SymbolShape& shape : kShapes) {
        if (shape.symbol != symbol) continue;
        // A mask carries one colour, so ground and sign are blended separately, the sign second to
        // lie on top. Each call has a new cairo context and needs `in_square` again.
        BlendShape(*context, area, ToPixel(shape.ground), [&](cairo_t* cairo) {
            in_square(cairo);
            shape.add_ground(cairo);
            cairo_fill(cairo);
        });
        BlendShape(*context, area, ToPixel(shape.sign), [&](cairo_t* cairo) {
            in_square(cairo);
            shape.draw_sign(cairo);
        });
    }
}
