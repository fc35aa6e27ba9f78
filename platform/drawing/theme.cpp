/*
 * Paints the parts of controls in the theme's colours: buttons, fields, marks, scroll bars, tabs,
 * sliders, frames. Apart from DrawEdge, which fills bars with brushes, the drawing goes through a
 * Painter, which converts the rectangle to surface places once. Rounded and slanted shapes become
 * cairo paths that are blended in one colour, while flat areas are filled directly. Later shapes
 * cover earlier ones, so the ground comes first, then the border, then the mark. The colour
 * helpers turn a Look into a colour, and the order of their tests decides which state wins.
 */
#include "platform/drawing/theme.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "platform/drawing/pens_and_brushes.h"
#include "platform/drawing/vector_shapes.h"

namespace {

// Lines stay one pixel wide until there is room for two.
int LineWidth() {
    // Whole-number division: 96 and 144 dpi give 1, 192 gives 2.
    return std::max(1, ScreenDpi() / 96);
}

// Draws in the surface's own places, so that nothing is mirrored with a right-to-left window.
class Painter {
public:
    // With an unknown handle the area stays empty and the drawing methods do nothing, so callers
    // needn't check.
    Painter(HDC context, const RECT& rect) : context_(FindContext(context)) {
        if (context_) area_ = context_->ToSurface(rect);
    }

    const RECT& Area() const { return area_; }

    // `draw` uses surface coordinates, and `bounds` limits what shows of it. DrawTab relies on
    // this to cut off a path that is larger than its tab.
    void Shape(const RECT& bounds, COLORREF color, const VectorDrawing& draw) const {
        if (context_ && !IsEmpty(bounds)) BlendShape(*context_, bounds, ToPixel(color), draw);
    }

    // For areas with straight edges on whole pixels, which need no path and no smoothing.
    void FillFlat(const RECT& rect, COLORREF color) const {
        if (!context_) return;
        DrawClipped(*context_, rect,
                    [&](const RECT& clip) { Fill(*context_->surface, clip, ToPixel(color)); });
    }

    void FillRound(const RECT& rect, double radius, COLORREF color) const {
        Shape(rect, color, [&](cairo_t* cairo) {
            AddRound(cairo, rect, radius);
            cairo_fill(cairo);
        });
    }

    // The ring lies wholly inside `rect`, so a thicker frame grows inwards.
    void FrameRound(const RECT& rect, double radius, int width, COLORREF color) const {
        Shape(rect, color, [&](cairo_t* cairo) {
            AddRing(cairo, rect, radius, width);
            cairo_fill(cairo);
        });
    }

    // Connects all points in one stroke; separate strokes need separate calls. The round ends
    // reach half the width beyond the outer points, so `bounds` should leave room for them.
    void Lines(const RECT& bounds, std::initializer_list<std::pair<double, double>> points,
               double width, COLORREF color) const {
        Shape(bounds, color, [&](cairo_t* cairo) {
            cairo_set_line_width(cairo, width);
            cairo_set_line_join(cairo, CAIRO_LINE_JOIN_ROUND);
            cairo_set_line_cap(cairo, CAIRO_LINE_CAP_ROUND);
            // The first call has no current point and therefore only sets the start.
            for (const auto& [x, y] : points) cairo_line_to(cairo, x, y);
            cairo_stroke(cairo);
        });
    }

    static void AddRound(cairo_t* cairo, const RECT& rect, double radius) {
        constexpr double kQuarter = std::numbers::pi / 2;
        // No more than half of the shorter side, so a caller gets a circle from a square by giving
        // its side as radius: 13 becomes 6.5 in a square of 13.
        const double fitting = std::min({radius, Width(rect) / 2.0, Height(rect) / 2.0});
        // A ring thicker than its radius asks for a negative inner radius, which gives square
        // corners.
        const double r = std::max(0.0, fitting);
        // Without this, cairo would draw a line from the end of an earlier path to the first arc.
        cairo_new_sub_path(cairo);
        // Clockwise from the top right corner, as angles grow clockwise when y points down. Cairo
        // adds the straight sides between the arcs itself.
        cairo_arc(cairo, rect.right - r, rect.top + r, r, -kQuarter, 0);
        cairo_arc(cairo, rect.right - r, rect.bottom - r, r, 0, kQuarter);
        cairo_arc(cairo, rect.left + r, rect.bottom - r, r, kQuarter, 2 * kQuarter);
        cairo_arc(cairo, rect.left + r, rect.top + r, r, 2 * kQuarter, 3 * kQuarter);
        cairo_close_path(cairo);
    }

    // Under the even-odd rule the space inside both outlines counts as outside, and only the band
    // between them is filled. The inner radius is smaller by the width, which keeps the band
    // equally thick round the corners. The rule stays set in `cairo` afterwards.
    static void AddRing(cairo_t* cairo, const RECT& rect, double radius, int width) {
        cairo_set_fill_rule(cairo, CAIRO_FILL_RULE_EVEN_ODD);
        AddRound(cairo, rect, radius);
        AddRound(cairo, Shrunk(rect, width), radius - width);
    }

private:
    // Shares ownership, so the context outlives the painter's work.
    std::shared_ptr<DeviceContext> context_;
    RECT area_{};
};

// A square of this side in the middle of the area.
RECT Centred(const RECT& area, int side) {
    // An odd rest goes to the right and the bottom: a mark of 13 in a width of 20 has 3 pixels to
    // its left and 4 to its right.
    const int left = area.left + (Width(area) - side) / 2;
    const int top = area.top + (Height(area) - side) / 2;
    return {left, top, left + side, top + side};
}

// Disabled goes before focus, and focus before the mouse.
COLORREF BorderColor(Look look) {
    if (look.disabled) return Colors().line;
    if (look.focused) return Colors().accent;
    return look.hot || look.pressed ? Colors().hot_border : Colors().border;
}

// For filled parts such as ticked marks and slider thumbs. Focus plays no role here.
COLORREF AccentColor(Look look) {
    if (look.disabled) return Colors().border;
    if (look.pressed) return Colors().pressed_accent;
    return look.hot ? Colors().hot_accent : Colors().accent;
}

// Pressed is asked before hot, since the mouse is usually over a button while it presses it.
COLORREF ButtonColor(Look look) {
    if (look.disabled) return Colors().disabled_face;
    if (look.pressed) return Colors().pressed_button;
    return look.hot ? Colors().hot_button : Colors().button;
}

// Ground of a check box or radio button that isn't ticked.
COLORREF MarkColor(Look look) {
    if (look.disabled) return Colors().disabled_face;
    if (look.pressed) return Colors().pressed_button;
    return look.hot ? Colors().hot_button : Colors().field;
}

// At rest this is already hot_border, where BorderColor has the ordinary border. Pressing and
// focus don't change it.
COLORREF MarkBorder(Look look) {
    return look.disabled ? Colors().border : look.hot ? Colors().accent : Colors().hot_border;
}

}  // namespace

void DrawButtonFace(HDC context, const RECT& rect, Look look) {
    const Painter painter(context, rect);
    const double radius = Scaled(4);
    painter.FillRound(painter.Area(), radius, ButtonColor(look));
    // A default button has the accent border even without focus; only the focus makes it twice as
    // thick.
    const bool is_marked = (look.is_default || look.focused) && !look.disabled;
    painter.FrameRound(painter.Area(), radius, look.focused ? 2 * LineWidth() : LineWidth(),
                       is_marked ? Colors().accent : BorderColor(look));
}

void DrawField(HDC context, const RECT& rect, Look look) {
    const Painter painter(context, rect);
    painter.FillRound(painter.Area(), Scaled(3),
                      look.disabled ? Colors().disabled_face : Colors().field);
    // Gets the caller's rectangle and not Area(), because DrawFieldBorder converts it to surface
    // places itself.
    DrawFieldBorder(context, rect, look);
}

// Draws just the ring and leaves the inside alone, so it can go over contents that are already
// there.
void DrawFieldBorder(HDC context, const RECT& rect, Look look) {
    const Painter painter(context, rect);
    painter.FrameRound(painter.Area(), Scaled(3), LineWidth(), BorderColor(look));
}

// Check boxes and radio buttons share this size. It doesn't depend on the rectangle, in whose
// middle the mark is placed.
int MarkSize() {
    return Scaled(13);
}

void DrawCheckMark(HDC context, const RECT& rect, bool checked, Look look) {
    const Painter painter(context, rect);
    const int side = MarkSize();
    const RECT box = Centred(painter.Area(), side);
    const double radius = side * 0.2;
    if (!checked) {
        painter.FillRound(box, radius, MarkColor(look));
        painter.FrameRound(box, radius, LineWidth(), MarkBorder(look));
        return;
    }
    painter.FillRound(box, radius, AccentColor(look));
    // Turns fractions of the box into places, so that the tick keeps its form at any size: in a
    // box of 13 the fraction 0.24 lies 3.12 pixels from the left.
    const auto at = [&](double x, double y) {
        return std::pair(box.left + x * side, box.top + y * side);
    };
    // Left end, lowest point, right end. A ticked box has no border of its own, since the accent
    // colour fills it to the edge.
    painter.Lines(box, {at(0.24, 0.52), at(0.43, 0.71), at(0.77, 0.31)}, side * 0.135,
                  Colors().on_accent);
}

void DrawRadioMark(HDC context, const RECT& rect, bool checked, Look look) {
    const Painter painter(context, rect);
    const int side = MarkSize();
    const RECT circle = Centred(painter.Area(), side);
    if (!checked) {
        // A radius of the full side is cut to half of it in AddRound, which makes the square a
        // circle.
        painter.FillRound(circle, side, MarkColor(look));
        painter.FrameRound(circle, side, LineWidth(), MarkBorder(look));
        return;
    }
    painter.FillRound(circle, side, AccentColor(look));
    // Multiplied before dividing, as 4 / 13 alone would be 0. A side of 13 loses 4 on each side,
    // which leaves a dot of 5.
    painter.FillRound(Shrunk(circle, side * 4 / 13), side, Colors().on_accent);
}

void DrawArrow(HDC context, const RECT& rect, Direction direction, Look look) {
    const Painter painter(context, rect);
    const RECT& area = painter.Area();
    const bool is_upright = direction == Direction::up || direction == Direction::down;
    // Counted for an arrow that lies twice as wide as it is high, with 2 pixels kept free. An area
    // 6 wide and 16 high gives 4, so the arrow reaches 2 to each side of the middle.
    const double room = std::min(Width(area), Height(area) * 2) - 2;
    const double reach = std::min(Scaled(7), static_cast<int>(room)) / 2.0;  // half the width
    const double depth = reach * 0.55;
    // -1 turns the tip towards smaller coordinates, that is up or left.
    const double towards = direction == Direction::up || direction == Direction::left ? -1 : 1;
    // The middle of a pixel, so that both arms look the same.
    const double x = area.left + Width(area) / 2 + 0.5;
    const double y = area.top + Height(area) / 2 + 0.5;
    const COLORREF color = look.disabled ? Colors().border : Colors().text;
    // Grows smoothly with the resolution, unlike LineWidth: 120 dpi gives 1.625.
    const double width = 1.3 * ScreenDpi() / 96;
    // The tip moves by this much from the middle and the two ends by as much the other way, so the
    // arrow stays centred. Pointing up makes it negative, which puts the tip above and the ends
    // below.
    const double tip = towards * depth;
    if (is_upright)
        painter.Lines(area, {{x - reach, y - tip}, {x, y + tip}, {x + reach, y - tip}}, width,
                      color);
    else
        painter.Lines(area, {{x - tip, y - reach}, {x + tip, y}, {x - tip, y + reach}}, width,
                      color);
}

void DrawScrollTrack(HDC context, const RECT& rect) {
    const Painter painter(context, rect);
    painter.FillFlat(painter.Area(), Colors().disabled_face);
}

void DrawScrollThumb(HDC context, const RECT& rect, Look look) {
    const Painter painter(context, rect);
    const int margin = Scaled(3);
    // The longer side tells which way the bar runs. The wide margin is taken across it and the
    // narrow one at its ends, and a square counts as upright.
    const RECT bar = Width(painter.Area()) <= Height(painter.Area())
                         ? Shrunk(painter.Area(), margin, Scaled(1))
                         : Shrunk(painter.Area(), Scaled(1), margin);
    const bool is_used = look.hot || look.pressed;
    // The radius is meant to be too large for a slim bar; AddRound cuts it to half the thickness,
    // which rounds the ends fully.
    painter.FillRound(bar, Scaled(8), is_used ? Colors().hot_border : Colors().border);
}

void DrawGroupFrame(HDC context, const RECT& rect, int gap_left, int gap_right) {
    const Painter painter(context, rect);
    // Serves only to convert the gap, so that in a mirrored window it moves to the other side
    // together with the frame.
    const Painter gap(context, {gap_left, rect.top, gap_right, rect.top + 1});
    const RECT& area = painter.Area();
    painter.Shape(area, Colors().line, [&](cairo_t* cairo) {
        // Makes the clip the whole area without the gap: the gap lies in both rectangles and so
        // counts as outside.
        cairo_set_fill_rule(cairo, CAIRO_FILL_RULE_EVEN_ODD);
        cairo_rectangle(cairo, area.left, area.top, Width(area), Height(area));
        // Without a gap the frame closes. An empty or reversed gap must not reach the path.
        if (gap_left < gap_right)
            cairo_rectangle(cairo, gap.Area().left, area.top, Width(gap.Area()), LineWidth());
        // Clipping also empties the path, so the two rectangles aren't filled along with the ring.
        cairo_clip(cairo);
        Painter::AddRing(cairo, area, Scaled(4), LineWidth());
        cairo_fill(cairo);
    });
}

// One line inside the rectangle's edge; the inside isn't touched.
void DrawFocusRing(HDC context, const RECT& rect) {
    const Painter painter(context, rect);
    painter.FrameRound(painter.Area(), Scaled(3), LineWidth(), Colors().accent);
}

// Rows are filled flat to their edges, so that neighbours meet without a seam. A selected row
// keeps its colour under the mouse, and a disabled one ignores the mouse.
void DrawRow(HDC context, const RECT& rect, bool selected, Look look) {
    const Painter painter(context, rect);
    if (look.disabled)
        painter.FillFlat(painter.Area(), selected ? Colors().line : Colors().disabled_face);
    else
        painter.FillFlat(painter.Area(), selected   ? Colors().selection
                                         : look.hot ? Colors().hot_row
                                                    : Colors().field);
}

void DrawTab(HDC context, const RECT& rect, bool selected, Look look) {
    const Painter painter(context, rect);
    const RECT& area = painter.Area();
    // A tab that isn't selected has no ground of its own, so whatever the caller painted there
    // shows through.
    if (!selected) {
        const RECT face = Shrunk(area, Scaled(2));
        if (look.hot) painter.FillRound(face, Scaled(4), Colors().hot_row);
        return;
    }
    // Taller than the tab, so that the lower corners fall away with its bottom line.
    const RECT tall{area.left, area.top, area.right, area.bottom + Scaled(8)};
    // The bounds are the tab itself while the path is the taller shape, so the part below is cut
    // and the tab stays open towards its page.
    const auto open = [&](COLORREF color, auto add) {
        painter.Shape(area, color, [&](cairo_t* cairo) {
            add(cairo);
            cairo_fill(cairo);
        });
    };
    // The ground has to come before the ring, whose inner edge it would otherwise cover.
    open(Colors().window, [&](cairo_t* cairo) { Painter::AddRound(cairo, tall, Scaled(4)); });
    open(Colors().line,
         [&](cairo_t* cairo) { Painter::AddRing(cairo, tall, Scaled(4), LineWidth()); });
    const RECT mark{area.left + Scaled(8), area.bottom - Scaled(4), area.right - Scaled(8),
                    area.bottom - Scaled(2)};
    // Only the disabled state is passed on, so the stripe doesn't change under the mouse.
    painter.FillRound(mark, Scaled(1), AccentColor({.disabled = look.disabled}));
}

void DrawTabPage(HDC context, const RECT& rect) {
    const Painter painter(context, rect);
    // The frame is what remains visible of the first fill after the second one has covered the
    // inside.
    painter.FillFlat(painter.Area(), Colors().line);
    painter.FillFlat(Shrunk(painter.Area(), LineWidth()), Colors().window);
}

void DrawSliderChannel(HDC context, const RECT& rect, Look look) {
    const Painter painter(context, rect);
    const RECT& area = painter.Area();
    // What the height has beyond the channel's thickness. With a thickness of 4, a height of 20
    // has 16 to spare and loses 8 above and below. An area that is already thin enough is used
    // whole.
    const int spare = Height(area) - Scaled(4);
    const RECT bar = spare > 0 ? Shrunk(area, 0, spare / 2) : area;
    painter.FillRound(bar, Scaled(2), look.disabled ? Colors().line : Colors().border);
}

void DrawSliderThumb(HDC context, const RECT& rect, Look look) {
    const Painter painter(context, rect);
    // The light shape remains as a rim round the coloured one and sets the thumb off from the
    // channel.
    painter.FillRound(painter.Area(), Scaled(4), Colors().on_accent);
    painter.FillRound(Shrunk(painter.Area(), LineWidth()), Scaled(3), AccentColor(look));
}

void DrawTipFrame(HDC context, const RECT& rect) {
    const Painter painter(context, rect);
    painter.FillFlat(painter.Area(), Colors().border);
    painter.FillFlat(Shrunk(painter.Area(), LineWidth()), Colors().tip);
}

// `caption_height` is in surface pixels and counts from below the top border line, so the caption
// ends at the border's width plus that height.
void DrawDialogFrame(HDC context, const RECT& rect, int caption_height) {
    const Painter painter(context, rect);
    const RECT inner = Shrunk(painter.Area(), LineWidth());
    painter.FillFlat(painter.Area(), Colors().hot_border);
    painter.FillFlat(inner, Colors().window);
    painter.FillFlat({inner.left, inner.top, inner.right, inner.top + caption_height},
                     Colors().caption);
}

void DrawCloseBox(HDC context, const RECT& rect, Look look) {
    constexpr COLORREF kWarningRed = RGB(0xD1, 0x3B, 0x40);
    const Painter painter(context, rect);
    const bool is_used = look.hot || look.pressed;
    // At rest the box has no ground, and the cross stands directly on the caption.
    if (is_used) painter.FillRound(painter.Area(), Scaled(3), kWarningRed);
    const RECT cross = Centred(painter.Area(), Scaled(9));
    // Half a pixel inwards puts the ends in the middle of the corner pixels: a cross of 9 runs
    // from 0.5 to 8.5.
    const double left = cross.left + 0.5;
    const double top = cross.top + 0.5;
    const double right = cross.right - 0.5;
    const double bottom = cross.bottom - 0.5;
    const COLORREF color = is_used ? Colors().on_accent : Colors().text;
    const double width = 1.2 * ScreenDpi() / 96;
    // Two calls, because one would also join the end of the first stroke to the start of the
    // second.
    painter.Lines(painter.Area(), {{left, top}, {right, bottom}}, width, color);
    painter.Lines(painter.Area(), {{left, bottom}, {right, top}}, width, color);
}

BOOL DrawEdge(HDC context, RECT* rect, UINT edge, UINT flags) {
    // Only whole rectangles with a plain raised or sunken edge are supported; anything else is
    // refused before a pixel is drawn.
    if (!rect || flags != BF_RECT || (edge != EDGE_RAISED && edge != EDGE_SUNKEN)) return FALSE;
    const HBRUSH light = StockSolidBrush(Colors().field);
    const HBRUSH dark = StockSolidBrush(Colors().hot_border);
    // The light comes from the top left, so a raised edge is bright there and dark at the bottom
    // right, and a sunken one the other way round.
    const HBRUSH upper = edge == EDGE_RAISED ? light : dark;
    const HBRUSH lower = edge == EDGE_RAISED ? dark : light;
    const RECT bars[] = {{rect->left, rect->top, rect->right, rect->top + 1},
                         {rect->left, rect->top, rect->left + 1, rect->bottom}};
    // Painted after the upper bars, so the top right and bottom left corner pixels take the lower
    // colour. The bars are one pixel thick at any resolution.
    const RECT lower_bars[] = {{rect->left, rect->bottom - 1, rect->right, rect->bottom},
                               {rect->right - 1, rect->top, rect->right, rect->bottom}};
    for (const RECT& bar : bars)
        if (!FillRect(context, &bar, upper)) return FALSE;
    for (const RECT& bar : lower_bars) FillRect(context, &bar, lower);
    return TRUE;
}

BOOL DrawFocusRect(HDC context, const RECT* rect) {
    // The handle is checked here because DrawFocusRing draws nothing for an unknown one and can't
    // report it.
    if (!rect || !FindContext(context)) return FALSE;
    DrawFocusRing(context, *rect);
    return TRUE;
}
