/*
 * Converts between client, surface and screen coordinates, and moves, sizes and stacks windows. A
 * stored place counts from the parent's client area, or from the screen without a parent.
 * BoxOnSurface and ClientOnSurface call each other up the parents to find a place within the root
 * window, and SurfaceToScreen adds where that root stands. SetWindowPos proposes a change to the
 * window, stores it through Place, orders it through Restack and then reports it; layoutChanged on
 * the shared desktop records that windows have moved.
 */
#include "platform/windows/window_place.h"

#include <algorithm>
#include <utility>

#include "platform/windows/input.h"
#include "platform/windows/window_frame.h"
#include "platform/windows/window_record.h"
#include "platform/windows/window_tree.h"

namespace {

// A single point is a pixel: in a mirrored area the last one stands first. The corners of a
// rectangle are edges between pixels.
LONG MirrorX(const Window& window, LONG x, bool edge) {
    // Applying it twice gives back x, so both directions of conversion use it. In a mirrored
    // client area 100 wide, pixel 0 pairs with pixel 99 but edge 0 with edge 100.
    return window.IsMirrored() ? ClientSize(window).cx - (edge ? 0 : 1) - x : x;
}

void ToScreen(const Window* window, POINT& point, bool edge) {
    if (!window) return;
    const RECT client = ClientOnScreen(*window);
    point = {client.left + MirrorX(*window, point.x, edge), client.top + point.y};
}

void FromScreen(const Window* window, POINT& point, bool edge) {
    if (!window) return;
    const RECT client = ClientOnScreen(*window);
    // Undoes ToScreen in reverse order: first the corner is taken away, then the rest is mirrored.
    point = {MirrorX(*window, point.x - client.left, edge), point.y - client.top};
}

bool SameRect(const RECT& a, const RECT& b) {
    return a.left == b.left && a.top == b.top && a.right == b.right && a.bottom == b.bottom;
}

void Place(Window& window, const RECT& place, bool redraw) {
    const RECT before = window.place;
    // An unchanged place causes no repaint and no new layout.
    if (SameRect(before, place)) return;
    window.place = place;
    TheDesktop().layoutChanged = true;
    const bool sized = Width(before) != Width(place) || Height(before) != Height(place);
    // A window without a parent has a surface that counts from its own corner, so a mere move
    // leaves its content valid and only the screen under the old and new places changes. The
    // redraw choice counts for children alone.
    if (!window.IsChild()) {
        ScreenChanged(Bounds(before, place));
        if (sized) InvalidateWindow(window);
    } else if (redraw) {
        // The parent shows again where the child was, and the child is painted where it is now.
        InvalidateParentUnder(window, before);
        InvalidateWindow(window);
    }
}

void PutBehind(HWND sibling, Window& window) {
    // The window itself must not pass as sibling: it would be erased and then not found for the
    // insertion.
    if (!window.parent || sibling == window.handle) return;
    std::vector<Window*>& all = window.parent->children;
    // Checked before erasing, so HWND_TOP, HWND_TOPMOST or a stranger leaves the list as it was.
    if (std::ranges::find(all, sibling, &Window::handle) == all.end()) return;
    std::erase(all, &window);
    // Searched again because erasing shifts the elements: A put behind C in A, B, C goes through
    // B, C to B, C, A.
    all.insert(std::ranges::find(all, sibling, &Window::handle) + 1, &window);
}

void Restack(Window& window, const WINDOWPOS& position) {
    if (position.flags & SWP_NOZORDER) return;
    PutBehind(position.hwndInsertAfter, window);
    // Set before raising, since PutOnTop reads it to decide how high the window may go.
    if (position.hwndInsertAfter == HWND_TOPMOST) window.exStyle |= WS_EX_TOPMOST;
    RaiseWindow(window);
    TheDesktop().layoutChanged = true;
    const bool activates = !window.IsChild() && window.IsShown() &&
                           !(position.flags & SWP_NOACTIVATE) &&
                           !(window.exStyle & WS_EX_NOACTIVATE);
    if (activates) SetActiveWindow(window.handle);
}

}  // namespace

RECT MirrorInClient(const Window& window, const RECT& rect) {
    if (!window.IsMirrored()) return rect;
    const LONG width = ClientSize(window).cx;
    // Left comes from the old right, so the sides stay in order: in a width of 100, 10 to 30
    // becomes 70 to 90.
    return {width - rect.right, rect.top, width - rect.left, rect.bottom};
}

RECT BoxOnSurface(const Window& window) {
    if (!window.parent) return {0, 0, Width(window.place), Height(window.place)};
    const RECT client = ClientOnSurface(*window.parent);
    // Mirroring follows the parent's layout, not the window's own, which only concerns what lies
    // inside it.
    return Moved(MirrorInClient(*window.parent, window.place), client.left, client.top);
}

RECT ClientOnSurface(const Window& window) {
    FrameWidths frame = MeasureFrame(window.style, window.exStyle, true);
    // In a mirrored window the vertical scroll bar takes its room on the left.
    if (window.IsMirrored()) std::swap(frame.left, frame.right);
    const RECT box = BoxOnSurface(window);
    // A frame larger than the window leaves an empty client area, not an inverted one. A box 10
    // wide with 2 taken on the left and 19 on the right gives left 2 and right 2.
    const LONG left = std::min(box.left + frame.left, box.right);
    const LONG top = std::min(box.top + frame.top, box.bottom);
    return {left, top, std::max(left, box.right - frame.right),
            std::max(top, box.bottom - frame.bottom)};
}

// Needs only the window's own place and styles. Left and right are summed, so mirroring makes no
// difference.
SIZE ClientSize(const Window& window) {
    const FrameWidths frame = MeasureFrame(window.style, window.exStyle, true);
    return {std::max(0, Width(window.place) - frame.left - frame.right),
            std::max(0, Height(window.place) - frame.top - frame.bottom)};
}

POINT SurfaceToScreen(const Window& window) {
    const Window* root = &window;
    while (root->parent) root = root->parent;
    return {root->place.left, root->place.top};
}

RECT BoxOnScreen(const Window& window) {
    const POINT offset = SurfaceToScreen(window);
    return Moved(BoxOnSurface(window), offset.x, offset.y);
}

RECT ClientOnScreen(const Window& window) {
    const POINT offset = SurfaceToScreen(window);
    return Moved(ClientOnSurface(window), offset.x, offset.y);
}

BOOL GetWindowRect(HWND handle, RECT* rect) {
    const Window* window = FindWindowRecord(handle);
    if (!window || !rect) return FALSE;
    *rect = BoxOnScreen(*window);
    return TRUE;
}

BOOL GetClientRect(HWND handle, RECT* rect) {
    const Window* window = FindWindowRecord(handle);
    if (!window || !rect) return FALSE;
    const SIZE size = ClientSize(*window);
    *rect = {0, 0, size.cx, size.cy};
    return TRUE;
}

BOOL ClientToScreen(HWND window, POINT* point) {
    // Null would mean the screen to MapWindowPoints, so it is refused here.
    if (!IsWindow(window) || !point) return FALSE;
    MapWindowPoints(window, nullptr, point, 1);
    return TRUE;
}

BOOL ScreenToClient(HWND window, POINT* point) {
    if (!IsWindow(window) || !point) return FALSE;
    MapWindowPoints(nullptr, window, point, 1);
    return TRUE;
}

int MapWindowPoints(HWND from, HWND to, POINT* points, UINT count) {
    const Window* source = FindWindowRecord(from);
    const Window* target = FindWindowRecord(to);
    // Null is the screen, but a handle that is given and unknown fails.
    if (!points || (from && !source) || (to && !target)) return 0;
    const bool isRect = count == 2;
    for (UINT i = 0; i < count; ++i) {
        ToScreen(source, points[i], isRect);
        FromScreen(target, points[i], isRect);
    }
    // Mirroring one side turns left into right: 10 to 30 in a width of 100 arrives as 90 and 70
    // and is put back as 70 and 90.
    if (isRect && points[0].x > points[1].x) std::swap(points[0].x, points[1].x);
    // The result tells where the source's origin lands, x in the low word and y in the high word,
    // each cut to 16 bits. It can be 0 on success too, when the origins coincide.
    POINT offset{};
    ToScreen(source, offset, true);
    FromScreen(target, offset, true);
    return static_cast<int>(MAKELONG(static_cast<WORD>(offset.x), static_cast<WORD>(offset.y)));
}

RECT RectInParent(HWND handle) {
    const Window* window = FindWindowRecord(handle);
    return window ? window->place : RECT{};
}

BOOL SetWindowPos(HWND handle, HWND insertAfter, int x, int y, int width, int height, UINT flags) {
    const std::shared_ptr<Window> window = HoldWindow(handle);
    if (!window) return FALSE;
    const RECT& place = window->place;
    WINDOWPOS position{handle, insertAfter, x, y, width, height, flags};
    // Sides that are to stay are filled in from the present place, so the window sees real numbers
    // in the proposal: 10 to 110 with SWP_NOSIZE proposes a width of 100.
    if (flags & SWP_NOMOVE) position.x = place.left, position.y = place.top;
    if (flags & SWP_NOSIZE) position.cx = Width(place), position.cy = Height(place);
    // The handler may rewrite position, flags included, so everything after this reads position
    // and not the arguments.
    CallWindow(handle, WM_WINDOWPOSCHANGING, 0, reinterpret_cast<LPARAM>(&position));
    // The handler may also have destroyed the window; the held record is then out of the tree and
    // must not be placed.
    if (!IsWindow(handle)) return FALSE;

    Place(*window,
          {position.x, position.y, position.x + std::max(0, position.cx),
           position.y + std::max(0, position.cy)},
          !(position.flags & SWP_NOREDRAW));
    Restack(*window, position);
    CallWindow(handle, WM_WINDOWPOSCHANGED, 0, reinterpret_cast<LPARAM>(&position));
    return TRUE;
}

BOOL MoveWindow(HWND window, int x, int y, int width, int height, BOOL repaint) {
    return SetWindowPos(window, nullptr, x, y, width, height,
                        SWP_NOZORDER | SWP_NOACTIVATE | (repaint ? 0 : SWP_NOREDRAW));
}

BOOL BringWindowToTop(HWND handle) {
    Window* window = FindWindowRecord(handle);
    if (!window) return FALSE;
    RaiseWindow(*window);
    TheDesktop().layoutChanged = true;
    // A child is only raised among its siblings, and the active window stays as it is.
    if (!window->IsChild()) SetActiveWindow(handle);
    return TRUE;
}

BOOL AdjustWindowRectEx(RECT* rect, DWORD style, BOOL, DWORD exStyle) {
    if (!rect) return FALSE;
    // Scroll bars aren't counted, so a caller that wants them has to add their room. With a border
    // of 1 and a caption of 30, a client area of 0, 0, 100, 50 becomes -1, -31, 101, 51.
    const FrameWidths frame = MeasureFrame(style, exStyle, false);
    rect->left -= frame.left;
    rect->top -= frame.top;
    rect->right += frame.right;
    rect->bottom += frame.bottom;
    return TRUE;
}
