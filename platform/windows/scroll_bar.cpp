/*
 * Lays out, paints and works the scroll bars in a window's frame. No layout is stored: painting,
 * pressing and dragging each ask ScrollBarPlace for the bar's rectangle and let Measure cut it
 * into arrows, track and thumb. What the mouse holds is kept in one shared record, filled by a
 * press, read by drags, repeats and painting, and cleared by the release. The window hears of it
 * through WM_VSCROLL or WM_HSCROLL. The position itself isn't changed here, just trackPosition,
 * which the thumb follows while it is dragged.
 */
#include "platform/windows/scroll_bar.h"

#include <algorithm>

#include "platform/drawing/theme.h"
#include "platform/types/arithmetic.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/screen.h"
#include "platform/windows/scrolling.h"
#include "platform/windows/timers.h"
#include "platform/windows/window_frame.h"
#include "platform/windows/window_record.h"
#include "platform/windows/window_tree.h"

namespace {

// Milliseconds until a held arrow repeats, and between repeats.
constexpr UINT kFirstRepeat = 300;
constexpr UINT kNextRepeat = 50;
// Shares the window's own timer ids, so a window that sets a timer with this id would replace the
// repeat.
constexpr UINT_PTR kRepeatTimer = 0xFFFFFFFF;

// The order is also the index into kCodes in SendStep; change both together.
enum class BarPart { None, LineUp, PageUp, Thumb, PageDown, LineDown };

// What the mouse holds.
struct Held {
    HWND window = nullptr;
    BarPart part = BarPart::None;
    int bar = SB_VERT;
    int grip = 0;  // from the thumb's start to the mouse
};
// One for all windows. A null window means that nothing is held.
Held held;

// Along the bar: distances from its start.
struct BarParts {
    int arrow;       // length of each arrow
    int thumbStart;  // equal to thumbEnd when the thumb doesn't fit
    int thumbEnd;
    int length;
};

// Both ends count: 0 to 99 is 100 positions. At least 1, because Measure divides by it.
int Range(const ScrollBar& bar) {
    return std::max(1, bar.max - bar.min + 1);
}
// The position at which the last page ends at max: 0 to 99 with a page of 10 gives 90. A page of 0
// counts like one of 1 and gives 99.
int LastPosition(const ScrollBar& bar) {
    return std::max(bar.min, bar.max - std::max(0, bar.page - 1));
}

int Along(int bar, POINT point) {
    return bar == SB_VERT ? point.y : point.x;
}

// Example: a vertical bar 17 wide and 200 high, range 0 to 99, page 50. The arrows take 17 each
// and leave a track of 166, of which the thumb gets 83. Position 0 puts it at 17 to 100, and the
// last position, 50, at 100 to 183, right against the lower arrow.
BarParts Measure(const Window& window, const RECT& place, int bar) {
    const ScrollBar& state = window.bars[static_cast<std::size_t>(bar)];
    const int length = bar == SB_VERT ? Height(place) : Width(place);
    const int thickness = bar == SB_VERT ? Width(place) : Height(place);
    // In a very short bar the arrows share the length: 20 long and 17 thick gives two arrows of
    // 10.
    const int arrow = std::min(thickness, length / 2);
    const int track = length - 2 * arrow;
    const int least = thickness;  // shorter thumbs are hard to grab
    // Also keeps the bounds of the clamp below in order, as least must not exceed track.
    if (track <= least) return {arrow, arrow, arrow, length};
    const int thumb = state.page > 0
                          ? std::clamp(MulDiv(track, state.page, Range(state)), least, track)
                          : thickness;
    // 0 when the whole range fits on a page; the thumb then stays at the start of the track and
    // nothing is divided by 0.
    const int steps = LastPosition(state) - state.min;
    // A dragged thumb follows the mouse even if the window hasn't taken over the new position yet.
    const bool isDragged =
        held.window == window.handle && held.part == BarPart::Thumb && held.bar == bar;
    const int shown = isDragged ? state.trackPosition : state.position;
    const int start =
        arrow + (steps > 0 ? MulDiv(std::max(0, track - thumb), shown - state.min, steps) : 0);
    return {arrow, start, start + thumb, length};
}

RECT Slice(const RECT& place, int bar, int from, int to) {
    if (bar == SB_VERT) return {place.left, place.top + from, place.right, place.top + to};
    return {place.left + from, place.top, place.left + to, place.bottom};
}

// The arrows are tested first, so points beyond either end count as arrows and the answer is never
// None. With the numbers at Measure and position 50, 60 is PageUp, 100 is Thumb and 183 is
// LineDown.
BarPart PartAt(const BarParts& parts, int along) {
    if (along < parts.arrow) return BarPart::LineUp;
    if (along >= parts.length - parts.arrow) return BarPart::LineDown;
    if (along < parts.thumbStart) return BarPart::PageUp;
    return along < parts.thumbEnd ? BarPart::Thumb : BarPart::PageDown;
}

// The code goes into the low word and the position into the high word, so only the low 16 bits of
// the position travel.
void Send(const Window& window, int bar, WORD code, int position) {
    SendMessageW(window.handle, bar == SB_VERT ? WM_VSCROLL : WM_HSCROLL,
                 MAKELONG(code, static_cast<ULONG_PTR>(position)), 0);
}

// Presses of arrows and track, once and again while the mouse holds them.
void SendStep(const Window& window) {
    // Indexed by BarPart. The entries for None and Thumb just fill their places: PressScrollBar
    // returns before it gets here with the thumb.
    constexpr WORD kCodes[] = {SB_ENDSCROLL,  SB_LINEUP,   SB_PAGEUP,
                               SB_THUMBTRACK, SB_PAGEDOWN, SB_LINEDOWN};
    Send(window, held.bar, kCodes[static_cast<int>(held.part)], 0);
}

void Repeat(HWND handle, UINT, UINT_PTR, DWORD) {
    // Holds the record, since the window's answer to the message may destroy the window.
    const std::shared_ptr<Window> window = HoldWindow(handle);
    if (!window || held.window != handle) return;
    // Set before the message goes out: if the bar is released while the window handles it,
    // KillTimer still finds this timer. It also replaces the longer first wait.
    SetTimer(handle, kRepeatTimer, kNextRepeat, Repeat);
    SendStep(*window);
}

}  // namespace

// Empty when the style has no such bar. With both bars the corner belongs to neither: in an inner
// area of 200 by 100 with bars of 17, the vertical one ends at 83 and the horizontal one at 183.
RECT ScrollBarPlace(const Window& window, int bar) {
    const DWORD style = window.style;
    if (!(style & (bar == SB_VERT ? WS_VSCROLL : WS_HSCROLL))) return {};
    const FrameWidths frame = MeasureFrame(style, window.exStyle, false);
    const RECT inner{frame.left, frame.top, Width(window.place) - frame.right,
                     Height(window.place) - frame.bottom};
    const int width = GetSystemMetrics(SM_CXVSCROLL);
    const int height = GetSystemMetrics(SM_CYHSCROLL);
    if (bar == SB_VERT)
        return {inner.right - width, inner.top, inner.right,
                inner.bottom - (style & WS_HSCROLL ? height : 0)};
    return {inner.left, inner.bottom - height, inner.right - (style & WS_VSCROLL ? width : 0),
            inner.bottom};
}

void PaintScrollBar(const Window& window, HDC context, int bar, bool hot) {
    const RECT place = ScrollBarPlace(window, bar);
    if (IsEmpty(place)) return;
    const ScrollBar& state = window.bars[static_cast<std::size_t>(bar)];
    const BarParts parts = Measure(window, place, bar);
    // A held part looks pressed only while the bar is hot too.
    const bool isHeld = held.window == window.handle && held.bar == bar && hot;
    const Look plain{.disabled = state.disabled || (window.style & WS_DISABLED) != 0};
    const auto look = [&](BarPart part) {
        Look result = plain;
        result.hot = hot;
        result.pressed = isHeld && held.part == part;
        return result;
    };
    // Arrows point outwards, also in a bar that begins at the right.
    const bool mirrored = window.IsMirrored();
    const Direction back = mirrored ? Direction::right : Direction::left;
    const Direction forth = mirrored ? Direction::left : Direction::right;
    DrawScrollTrack(context, place);
    DrawArrow(context, Slice(place, bar, 0, parts.arrow), bar == SB_VERT ? Direction::up : back,
              look(BarPart::LineUp));
    DrawArrow(context, Slice(place, bar, parts.length - parts.arrow, parts.length),
              bar == SB_VERT ? Direction::down : forth, look(BarPart::LineDown));
    if (parts.thumbEnd > parts.thumbStart && !plain.disabled)
        DrawScrollThumb(context, Slice(place, bar, parts.thumbStart, parts.thumbEnd),
                        look(BarPart::Thumb));
}

void PressScrollBar(Window& window, int bar, POINT inFrame) {
    const RECT place = ScrollBarPlace(window, bar);
    ScrollBar& state = window.bars[static_cast<std::size_t>(bar)];
    if (state.disabled) return;
    const BarParts parts = Measure(window, place, bar);
    const int along = Along(bar, inFrame) - Along(bar, {place.left, place.top});
    // Measured before held changes, so the grip is the distance to the thumb as it stood on the
    // screen.
    held = {window.handle, PartAt(parts, along), bar, along - parts.thumbStart};
    // Must come before the repaint: from now on Measure places a held thumb by trackPosition,
    // which may be left from an earlier drag.
    state.trackPosition = state.position;
    RepaintFrame(window.handle);
    if (held.part == BarPart::Thumb) return;
    SetTimer(window.handle, kRepeatTimer, kFirstRepeat, Repeat);
    SendStep(window);
}

// Turns the mouse's way into a position, the reverse of Measure. With its example numbers the room
// is 200 - 34 - 83 = 83 and there are 50 steps; a mouse at 110 that grips the thumb at 10 gives 83
// * 50 / 83 = 50. Beyond the ends the position is clamped.
void DragScrollBar(Window& window, int bar, POINT inFrame) {
    if (held.window != window.handle || held.part != BarPart::Thumb) return;
    const RECT place = ScrollBarPlace(window, bar);
    ScrollBar& state = window.bars[static_cast<std::size_t>(bar)];
    const BarParts parts = Measure(window, place, bar);
    const int along = Along(bar, inFrame) - Along(bar, {place.left, place.top});
    const int room = parts.length - 2 * parts.arrow - (parts.thumbEnd - parts.thumbStart);
    // The thumb fills the track; there is nowhere to drag it and room is a divisor below.
    if (room <= 0) return;
    const int steps = LastPosition(state) - state.min;
    const int position =
        state.min + std::clamp(MulDiv(along - held.grip - parts.arrow, steps, room), 0, steps);
    // Small moves of the mouse within one step send no message.
    if (position == state.trackPosition) return;
    state.trackPosition = position;
    RepaintFrame(window.handle);
    Send(window, bar, SB_THUMBTRACK, position);
}

void ReleaseScrollBar(Window& window, int bar) {
    // Both are read before held is cleared and before the window's code can run.
    const BarPart part = held.part;
    const int position = window.bars[static_cast<std::size_t>(bar)].trackPosition;
    // From here Measure goes by state.position again, so the thumb stays where it was dropped only
    // if the window takes that position over.
    held = {};
    KillTimer(window.handle, kRepeatTimer);
    RepaintFrame(window.handle);
    if (part == BarPart::Thumb) Send(window, bar, SB_THUMBPOSITION, position);
    Send(window, bar, SB_ENDSCROLL, 0);
}
