/*
 * Keeps the range, page and position of a window's scroll bars, and moves what the window shows.
 * SetScrollInfo stores the numbers and then shows or hides the bar through the window's style,
 * which sends WM_SIZE. ScrollWindowEx touches no bar: it shifts pixels already in the root
 * window's picture and leaves the uncovered strip to be painted, or has the whole client area
 * painted again. A window that scrolls has to call both.
 */
#include "platform/windows/scrolling.h"

#include <algorithm>

#include "platform/drawing/device_context.h"
#include "platform/windows/painting.h"
#include "platform/windows/window_frame.h"
#include "platform/windows/window_record.h"
#include "platform/windows/window_tree.h"

namespace {

// SB_HORZ and SB_VERT index the bars directly; other numbers and unknown windows give null. The
// pointer leads into the window's record, so look it up again after running window code.
ScrollBar* FindBar(HWND handle, int bar) {
    Window* window = FindWindowRecord(handle);
    return window && (bar == SB_HORZ || bar == SB_VERT)
               ? &window->bars[static_cast<std::size_t>(bar)]
               : nullptr;
}

// Fields without their bit keep their value, but page and position are fitted again each time.
// With 0 to 99, a page of 10 and position 90, a new range of 0 to 49 pulls the position back to
// 40.
void Take(ScrollBar& bar, const SCROLLINFO& info) {
    if (info.fMask & SIF_RANGE) {
        bar.min = info.nMin;
        bar.max = std::max(info.nMin, info.nMax);
    }
    // A larger page would turn negative in the cast.
    if (info.fMask & SIF_PAGE) bar.page = static_cast<int>(std::min(info.nPage, UINT{INT32_MAX}));
    if (info.fMask & SIF_POS) bar.position = info.nPos;
    bar.page = std::min(bar.page, bar.max - bar.min + 1);
    const int last = bar.max - std::max(0, bar.page - 1);
    bar.position = std::clamp(bar.position, bar.min, std::max(bar.min, last));
}

// Moves what is already painted. Not where something lies over the window: that would move along.
bool MovePixels(Window& window, int dx, int dy) {
    const Region region = VisibleClient(window);
    const auto& picture = RootOf(window).picture;
    if (region.IsEmpty() || !picture || !window.redraw) return false;
    const RECT visible = Common(region.Bounds(), picture->Bounds());
    // At each level up to the root, the siblings after this one in the stack lie above it.
    for (const Window* level = &window; level->parent; level = level->parent)
        for (auto above =
                 std::find(level->parent->stack.begin(), level->parent->stack.end(), level) + 1;
             above != level->parent->stack.end(); ++above)
            if ((*above)->IsShown() && !IsEmpty(Common(BoxOnSurface(**above), visible)))
                return false;

    // Pixels that are visible both before and after the move. With 0 to 100 visible and dy = -10,
    // rows 10 to 100 go to 0 to 90, and 90 to 100 is left exposed. A move longer than the visible
    // part keeps nothing.
    const RECT kept = Common(visible, Moved(visible, -dx, -dy));
    if (IsEmpty(kept)) return false;
    CopyPixels(*picture, {kept.left + dx, kept.top + dy}, *picture, kept);
    const RECT client = ClientOnSurface(window);
    Region exposed = visible;
    exposed.Subtract(Moved(kept, dx, dy));
    exposed.Move(-client.left, -client.top);
    // Areas still waiting for paint move along with their pixels. The exposed strip is added
    // afterwards, as it is already in its final place.
    window.update.Move(dx, dy);
    window.update.Add(exposed);
    return true;
}

}  // namespace

int SetScrollInfo(HWND handle, int which, const SCROLLINFO* info, BOOL redraw) {
    ScrollBar* bar = FindBar(handle, which);
    if (!bar || !info) return 0;
    Take(*bar, *info);
    if (info->fMask & (SIF_RANGE | SIF_PAGE)) {
        // The page holds every position: 0 to 9 with a page of 10 fits, with a page of 9 it
        // doesn't.
        const bool fits = bar->page > bar->max - bar->min;
        bar->disabled = fits && info->fMask & SIF_DISABLENOSCROLL;
        ShowScrollBar(handle, which, !fits || bar->disabled);
    }
    if (redraw) RepaintFrame(handle);
    // The window's code ran in between and may have changed the position or destroyed the window,
    // so the bar is looked up anew.
    bar = FindBar(handle, which);
    return bar ? bar->position : 0;
}

BOOL GetScrollInfo(HWND handle, int which, SCROLLINFO* info) {
    const ScrollBar* bar = FindBar(handle, which);
    if (!bar || !info) return FALSE;
    if (info->fMask & SIF_RANGE) info->nMin = bar->min, info->nMax = bar->max;
    if (info->fMask & SIF_PAGE) info->nPage = static_cast<UINT>(bar->page);
    if (info->fMask & SIF_POS) info->nPos = bar->position;
    return TRUE;
}

// A number that is neither SB_HORZ nor SB_VERT stands for both bars.
BOOL ShowScrollBar(HWND handle, int which, BOOL show) {
    const std::shared_ptr<Window> window = HoldWindow(handle);
    if (!window) return FALSE;
    DWORD bits = 0;
    if (which != SB_VERT) bits |= WS_HSCROLL;
    if (which != SB_HORZ) bits |= WS_VSCROLL;
    const DWORD style = show ? window->style | bits : window->style & ~bits;
    // Without this, a window that sets its scroll info on WM_SIZE would get WM_SIZE again without
    // end.
    if (style == window->style) return TRUE;
    window->style = style;
    InvalidateWindow(*window);
    const SIZE size = ClientSize(*window);
    CallWindow(handle, WM_SIZE, 0, MAKELPARAM(size.cx, size.cy));
    return TRUE;
}

int ScrollWindowEx(HWND handle, int dx, int dy, const RECT*, const RECT*, HANDLE, RECT*, UINT) {
    const std::shared_ptr<Window> window = HoldWindow(handle);
    if (!window) return ERROR_REGION;
    // In a mirrored window x runs from the right, but the picture's pixels run from the left. The
    // children's places keep dx as given.
    const bool moved = MovePixels(*window, window->IsMirrored() ? -dx : dx, dy);
    for (Window* child : window->children) child->place = Moved(child->place, dx, dy);
    if (!moved) InvalidateRect(handle, nullptr, TRUE);
    window->erase = true;
    TheDesktop().needsPaint = true;
    TheDesktop().layoutChanged = true;
    ScreenChanged(BoxOnScreen(*window));
    return SIMPLEREGION;
}
