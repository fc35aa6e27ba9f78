/*
 * Gives each top-level window one picture, which its children draw on too, and keeps it up to
 * date. Invalidating gathers areas in the window records and sets the desktop's needsPaint.
 * PaintWindows, or UpdateWindow for a single window, then runs a PaintRound down the tree, which
 * sends WM_PAINT; BeginPaint takes the gathered area and opens a context clipped to it. Update
 * areas are kept in client coordinates, while clipping and the record of what was painted use
 * those of the picture. At the end ScreenChanged hears which part of the screen is new.
 */
#include "platform/windows/painting.h"

#include <algorithm>
#include <optional>
#include <unordered_map>

#include "platform/drawing/device_context.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/drawing/theme.h"
#include "platform/windows/window_frame.h"
#include "platform/windows/window_place.h"
#include "platform/windows/window_record.h"
#include "platform/windows/window_tree.h"

namespace {

// A context keeps the picture that it draws on, also when the window gets another one meanwhile.
struct OpenContext {
    HWND window;
    std::shared_ptr<Surface> picture;
};
std::unordered_map<HDC, OpenContext>& OpenContexts() {
    static auto* contexts = new std::unordered_map<HDC, OpenContext>;
    return *contexts;
}

// A top-level window's own picture, at the window's present size.
std::shared_ptr<Surface> PictureOf(Window& root) {
    // A window without width or height still gets a picture of one pixel.
    const int width = std::max(1, Width(root.place));
    const int height = std::max(1, Height(root.place));
    if (!root.picture || root.picture->Width() != width || root.picture->Height() != height) {
        root.picture = std::make_shared<Surface>(width, height, 32);
        Fill(*root.picture, root.picture->Bounds(), ToPixel(Colors().window));
        // The new picture is blank, so all of the window is due again. Its children need no mark
        // here: the round hands them whatever was painted below them.
        InvalidateWindow(root);
    }
    return root.picture;
}

void LeaveOutLocked(Window& root, Region& area) {
    Window* locked = FindWindowRecord(TheDesktop().locked);
    // Only a locked window under the same root matters, since other roots have pictures of their
    // own.
    if (locked && &RootOf(*locked) == &root) area.Subtract(BoxOnSurface(*locked));
}

HDC OpenClientContext(Window& window, Region visible) {
    Window& root = RootOf(window);
    LeaveOutLocked(root, visible);
    const auto picture = PictureOf(root);
    const RECT client = ClientOnSurface(window);
    const HDC context = CreateSurfaceDC(*picture, {client.left, client.top}, ClientSize(window),
                                        visible, window.IsMirrored());
    OpenContexts()[context] = {window.handle, picture};
    return context;
}

void CloseContext(HDC context) {
    OpenContexts().erase(context);
    DeleteDC(context);
}

void AddUpdate(Window& window, const Region& onSurface) {
    const RECT client = ClientOnSurface(window);
    Region area = onSurface;
    area.Intersect(client);
    if (area.IsEmpty()) return;
    // From the picture to the client area: with the client at 10, 20 a point at 15, 30 becomes 5,
    // 10.
    area.Move(-client.left, -client.top);
    window.update.Add(area);
    window.erase = true;
}

// One round over a window and its children, from below to above. What has been painted is painted
// over by everything that lies on it.
class PaintRound {
public:
    const Region& Painted() const { return painted_; }

    // The caller holds the window by a shared pointer, because handlers called in here may destroy
    // it.
    void Paint(const std::shared_ptr<Window>& window, const RECT& clip) {
        const RECT box = BoxOnSurface(*window);
        const RECT visible = Common(box, clip);
        if (!window->IsShown() || IsEmpty(visible)) return;
        const RECT client = Common(ClientOnSurface(*window), clip);
        // Comes before the test for redraw and lock, so that a window that may not paint now still
        // notes what it owes.
        AddWhatWasPaintedBelow(*window, visible, client);
        if (!window->redraw || window->handle == TheDesktop().locked) return;

        if (!window->update.IsEmpty()) PaintClientOf(*window, client);
        // After the client area, from which a field's frame takes its ground.
        if (window->updateFrame) PaintFrameOf(*window, visible, client);
        // Handles are copied first, because a WM_PAINT handler may destroy, move or restack
        // children. Each is then looked up again and painted only if it still belongs to this
        // parent.
        const std::vector<HWND> children = Stack(*window);
        for (const HWND handle : children) {
            const std::shared_ptr<Window> child = HoldWindow(handle);
            if (child && child->parent == window.get()) Paint(child, client);
        }
    }

private:
    static std::vector<HWND> Stack(const Window& window) {
        std::vector<HWND> handles;
        for (const Window* child : window.stack) handles.push_back(child->handle);
        return handles;
    }

    void AddWhatWasPaintedBelow(Window& window, const RECT& visible, const RECT& client) {
        Region below = painted_;
        below.Intersect(visible);
        if (below.IsEmpty()) return;
        AddUpdate(window, below);
        // What remains outside the client area has hit the frame, so the frame must be drawn again
        // as well.
        below.Subtract(client);
        if (!below.IsEmpty()) window.updateFrame = true;
    }

    void PaintFrameOf(Window& window, const RECT& visible, const RECT& client) {
        // Cleared before drawing, so that a request made meanwhile is not lost.
        window.updateFrame = false;
        Region frame = visible;
        frame.Subtract(client);
        if (frame.IsEmpty()) return;
        painted_.Add(frame);
        Window& root = RootOf(window);
        LeaveOutLocked(root, frame);
        const auto picture = PictureOf(root);
        const RECT box = BoxOnSurface(window);
        const HDC context = CreateSurfaceDC(*picture, {box.left, box.top},
                                            {Width(box), Height(box)}, frame, window.IsMirrored());
        PaintFrame(window, context);
        DeleteDC(context);
    }

    void PaintClientOf(Window& window, const RECT& client) {
        const RECT whole = ClientOnSurface(window);
        Region area = window.update;
        area.Move(whole.left, whole.top);
        area.Intersect(client);
        painted_.Add(area);
        // BeginPaint sets this and empties the update itself, so whatever is invalidated after it
        // stays for the next round. If it is still false after the call, the update is cleared
        // below; otherwise the window would be asked to paint again and again.
        window.paintBegun = false;
        if (!area.IsEmpty()) CallWindow(window.handle, WM_PAINT, 0, 0);
        // Who paints by other means than BeginPaint has still painted.
        if (!window.paintBegun) window.update.Clear();
    }

    Region painted_;
};

bool HasUpdate(const Window& window) {
    // A hidden window hides its children too, so their updates do not count.
    if (!window.IsShown()) return false;
    if (window.updateFrame || !window.update.IsEmpty()) return true;
    for (const Window* child : window.children)
        if (HasUpdate(*child)) return true;
    return false;
}

// Siblings above the window, and above its parents, that the painted area reaches.
void InvalidateAbove(const Window& window, const Region& painted) {
    // Needed after UpdateWindow, which paints one window out of turn and so may draw over what
    // lies above it. The climb ends at the root, as other top-level windows are not in this
    // picture.
    for (const Window* level = &window; level->parent; level = level->parent) {
        bool above = false;
        for (Window* sibling : level->parent->stack) {
            if (above && sibling->IsShown()) {
                Region covered = painted;
                covered.Intersect(BoxOnSurface(*sibling));
                if (covered.IsEmpty()) continue;
                AddUpdate(*sibling, covered);
                sibling->updateFrame = true;
                TheDesktop().needsPaint = true;
            }
            // Turns true once the window itself has been passed in the stack, so only siblings
            // after it, which lie higher, are marked.
            above = above || sibling == level;
        }
    }
}

void PaintedOnScreen(const Window& root, const Region& painted) {
    if (!painted.IsEmpty()) ScreenChanged(Moved(painted.Bounds(), root.place.left, root.place.top));
}

}  // namespace

Region VisibleClient(const Window& window) {
    RECT visible = ClientOnSurface(window);
    // Starts with the window itself and cuts by the client area of each parent. One hidden or
    // locked window on the way leaves nothing. Siblings that lie over the window are not cut out.
    for (const Window* parent = &window; parent; parent = parent->parent) {
        if (!parent->IsShown() || parent->handle == TheDesktop().locked) return {};
        visible = Common(visible, ClientOnSurface(*parent));
    }
    return visible;
}

void InvalidateWindow(Window& window) {
    const SIZE size = ClientSize(window);
    window.update = Region(RECT{0, 0, size.cx, size.cy});
    window.erase = true;
    window.updateFrame = true;
    TheDesktop().needsPaint = true;
    if (window.exStyle & WS_EX_TRANSPARENT) InvalidateParentUnder(window, window.place);
}

// The place of a child is in its parent's client area, that of a top-level window on the screen.
void InvalidateParentUnder(Window& window, const RECT& place) {
    if (window.parent)
        InvalidateRect(window.parent->handle, &place, TRUE);
    else
        ScreenChanged(place);
}

bool PaintWindows() {
    if (!TheDesktop().needsPaint) return false;
    // Cleared before the round, so that what handlers invalidate during it leads to another one.
    TheDesktop().needsPaint = false;
    bool painted = false;
    for (const HWND handle : TopLevelWindows()) {
        const std::shared_ptr<Window> window = HoldWindow(handle);
        if (!window || !window->IsShown()) continue;
        // Called for its effect: after a change of size it makes a new picture and invalidates the
        // window, which HasUpdate must see.
        PictureOf(*window);
        if (!HasUpdate(*window)) continue;
        PaintRound round;
        round.Paint(window, BoxOnSurface(*window));
        PaintedOnScreen(*window, round.Painted());
        painted = true;
    }
    return painted;
}

void SetFieldGround(HWND handle, HBRUSH ground) {
    Window* window = FindWindowRecord(handle);
    if (!window || window->fieldGround == ground) return;
    window->fieldGround = ground;
    RepaintFrame(handle);
}

HDC BeginPaint(HWND handle, PAINTSTRUCT* paint) {
    const std::shared_ptr<Window> window = HoldWindow(handle);
    if (!window || !paint) return nullptr;
    const RECT client = ClientOnSurface(*window);
    // The area is taken out before any handler runs; what is invalidated from here on gathers anew
    // for the next painting.
    Region area = std::move(window->update);
    const bool erase = window->erase;
    window->update.Clear();
    window->erase = false;
    window->paintBegun = true;
    // To the picture's coordinates, in which VisibleClient answers, and two lines further back to
    // the client's.
    area.Move(client.left, client.top);
    area.Intersect(VisibleClient(*window));
    const RECT bounds = Moved(area.Bounds(), -client.left, -client.top);
    paint->rcPaint = area.IsEmpty() ? RECT{} : MirrorInClient(*window, bounds);
    paint->hdc = OpenClientContext(*window, area);
    // Tells the painter to fill the ground itself: true only if erasing was asked for and the
    // window answered 0 to WM_ERASEBKGND. That message carries the context, so it has to be open
    // by now.
    paint->fErase =
        erase && !CallWindow(handle, WM_ERASEBKGND, reinterpret_cast<WPARAM>(paint->hdc), 0);
    return paint->hdc;
}

BOOL EndPaint(HWND, const PAINTSTRUCT* paint) {
    if (!paint) return FALSE;
    CloseContext(paint->hdc);
    return TRUE;
}

HDC GetDC(HWND handle) {
    if (!handle) {
        const HDC context = GetScreenContext();
        // Entered without window or picture, so that ReleaseDC knows the screen's context as well.
        OpenContexts()[context] = {};
        return context;
    }
    Window* window = FindWindowRecord(handle);
    return window ? OpenClientContext(*window, VisibleClient(*window)) : nullptr;
}

int ReleaseDC(HWND, HDC context) {
    const auto open = OpenContexts().find(context);
    // A context that is not in the table, such as one released before, is left alone and answered
    // with 0.
    if (open == OpenContexts().end()) return 0;
    if (const Window* window = FindWindowRecord(open->second.window))
        if (IsWindowVisible(window->handle)) ScreenChanged(BoxOnScreen(*window));
    CloseContext(context);
    return 1;
}

void PaintGroundBelow(HWND handle, HDC context) {
    Window* window = FindWindowRecord(handle);
    if (!window) return;
    const std::shared_ptr<Surface> picture = RootOf(*window).picture;
    const RECT box = BoxOnSurface(*window);
    // A control may consist of a window in a window of the same size.
    const Window* parent = window->parent;
    // Climbs past parents of the same size, which have nothing beside the box to look at, but not
    // beyond the top-level window.
    while (parent && parent->parent && Width(parent->place) == Width(box) &&
           Height(parent->place) == Height(box))
        parent = parent->parent;
    // Without a parent or a picture this is empty; no pixel is then read, and both halves get the
    // plain colour.
    const RECT around =
        parent && picture ? Common(VisibleClient(*parent).Bounds(), picture->Bounds()) : RECT{};
    // Reads the pixel just left of the box in the given row, or else the one just right of it. For
    // a box from 20, 30 to 60, 50 the row above tries 19, 29 and then 60, 29; the row below tries
    // 19, 50 and then 60, 50.
    const auto colorBeside = [&](LONG y) -> std::optional<COLORREF> {
        for (const LONG x : {box.left - 1, box.right})
            if (Contains(around, {x, y})) return ToColor(picture->At(x, y));
        return std::nullopt;
    };
    const auto above = colorBeside(box.top - 1);
    const auto below = colorBeside(box.bottom);
    const COLORREF plain = Colors().window;
    // An odd height gives the spare row to the lower half: 25 rows become 12 and 13.
    const LONG middle = Height(box) / 2;
    const RECT upper{0, 0, Width(box), middle};
    const RECT lower{0, middle, Width(box), Height(box)};
    // Each half takes the colour of its own side, failing that the other side's, and last the
    // plain one.
    FillRect(context, &upper, StockSolidBrush(above.value_or(below.value_or(plain))));
    FillRect(context, &lower, StockSolidBrush(below.value_or(above.value_or(plain))));
}

BOOL InvalidateRect(HWND handle, const RECT* rect, BOOL erase) {
    Window* window = FindWindowRecord(handle);
    if (!window) return FALSE;
    const SIZE size = ClientSize(*window);
    const RECT client{0, 0, size.cx, size.cy};
    const RECT area = rect ? Common(MirrorInClient(*window, *rect), client) : client;
    if (IsEmpty(area)) return TRUE;
    window->update.Add(area);
    // Erasing can only be added: a later call without it does not withdraw an earlier wish.
    window->erase = window->erase || erase;
    TheDesktop().needsPaint = true;
    if (window->parent && window->exStyle & WS_EX_TRANSPARENT) {
        // The parent shows through, so it has to be there before this window is.
        RECT below = rect ? *rect : client;
        MapWindowPoints(handle, window->parent->handle, &below);
        // Goes on upwards for as long as the parents are transparent too.
        InvalidateRect(window->parent->handle, &below, TRUE);
    }
    return TRUE;
}

BOOL UpdateWindow(HWND handle) {
    const std::shared_ptr<Window> window = HoldWindow(handle);
    if (!window) return FALSE;
    if (!IsWindowVisible(handle) || !HasUpdate(*window)) return TRUE;
    // Under a parent that may not paint nothing is drawn, and the update stays for later.
    for (const Window* parent = window->parent; parent; parent = parent->parent)
        if (!parent->redraw || parent->handle == TheDesktop().locked) return TRUE;
    RECT clip = BoxOnSurface(*window);
    for (const Window* parent = window->parent; parent; parent = parent->parent)
        clip = Common(clip, ClientOnSurface(*parent));
    PaintRound round;
    round.Paint(window, clip);
    // A handler may have destroyed the window, and then its place among siblings and parents must
    // not be used any more.
    if (!IsWindow(handle)) return TRUE;
    InvalidateAbove(*window, round.Painted());
    PaintedOnScreen(RootOf(*window), round.Painted());
    return TRUE;
}

BOOL RedrawWindow(HWND handle, const RECT* rect, HANDLE, UINT flags) {
    Window* window = FindWindowRecord(handle);
    if (!window) return FALSE;
    // Invalidating comes before updating, so that both flags together paint the new area at once.
    // RDW_FRAME has an effect only along with RDW_INVALIDATE.
    if (flags & RDW_INVALIDATE) {
        InvalidateRect(handle, rect, flags & RDW_ERASE ? TRUE : FALSE);
        if (flags & RDW_FRAME) RepaintFrame(handle);
    }
    if (flags & RDW_UPDATENOW) UpdateWindow(handle);
    return TRUE;
}

BOOL LockWindowUpdate(HWND handle) {
    HWND& locked = TheDesktop().locked;
    // One lock at a time: a second window is refused until a call with null releases the first.
    if (handle && (locked || !IsWindow(handle))) return FALSE;
    // Looked up before the next line, because locked refers to the desktop's own field and the old
    // handle is then overwritten.
    Window* released = FindWindowRecord(locked);
    locked = handle;
    // The released window is painted whole, which makes up for all that was held back.
    if (released) InvalidateWindow(*released);
    return TRUE;
}

bool IsUpdateLocked() {
    return TheDesktop().locked;
}
