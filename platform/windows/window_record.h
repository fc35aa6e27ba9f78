// What the layer knows of each window. Only for the files of this folder.
//
// Three kinds of places: a window's `place` counts in its parent's client area, mirrored with it;
// "on the surface" counts pixels of the top-level window's own picture, never mirrored; "on the
// screen" adds where that window stands.
#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/drawing/regions.h"
#include "platform/drawing/surface.h"
#include "platform/windows/window_class.h"

struct WindowClass {
    std::u16string name;
    WNDCLASSEXW data;
};
std::shared_ptr<const WindowClass> FindWindowClass(std::u16string_view name);

struct SubclassLink {
    SUBCLASSPROC procedure;
    UINT_PTR id;
    DWORD_PTR data;
};
// Never changed in place, so that a running message keeps the chain it began with.
using SubclassChain = std::shared_ptr<const std::vector<SubclassLink>>;

struct ScrollBar {
    int min = 0;
    int max = 100;
    int page = 0;
    int position = 0;
    int trackPosition = 0;
    bool disabled = false;
};

struct Window {
    HWND handle = nullptr;
    Window* parent = nullptr;       // null for a top-level window
    HWND owner = nullptr;           // of a top-level window
    std::vector<Window*> children;  // in the order of their creation
    std::vector<Window*> stack;     // the same, the lowest first

    std::shared_ptr<const WindowClass> type;
    WNDPROC procedure = nullptr;
    SubclassChain links;
    std::shared_ptr<void> object;
    std::vector<BYTE> extra;

    std::u16string text;
    DWORD style = 0;
    DWORD exStyle = 0;
    LONG_PTR id = 0;
    LONG_PTR userData = 0;
    HINSTANCE instance = nullptr;
    HICON icon = nullptr;
    RECT place{};
    std::array<ScrollBar, 2> bars;  // by SB_HORZ and SB_VERT

    bool beingDestroyed = false;
    bool redraw = true;  // off between WM_SETREDRAW FALSE and TRUE

    // What has to be painted again: of the client area in its own pixels, and the frame.
    Region update;
    bool erase = false;
    bool updateFrame = false;
    bool paintBegun = false;       // BeginPaint has taken the area over
    HBRUSH fieldGround = nullptr;  // reaches from the client area to the border

    std::shared_ptr<Surface> picture;  // of a top-level window
    HWND lastFocus = nullptr;          // of a top-level window, while another is active

    bool IsChild() const { return parent != nullptr; }
    bool IsShown() const;  // itself, whatever its parents are
    bool IsMirrored() const;
};

// Null for a dead or null handle. Who calls into a window and goes on with the record afterwards
// keeps the shared pointer, since the window may end meanwhile.
Window* FindWindowRecord(HWND window);
std::shared_ptr<Window> HoldWindow(HWND window);
Window& RootOf(Window& window);

// Calls the window's procedure, links first, without telling the hooks.
LRESULT CallWindow(HWND window, UINT message, WPARAM wParam, LPARAM lParam);

// Everything that is one for all windows.
struct Desktop {
    std::vector<Window*> stack;  // top-level windows, the lowest first
    HWND active = nullptr;
    HWND focus = nullptr;
    HWND capture = nullptr;
    HWND locked = nullptr;  // by LockWindowUpdate
    bool needsPaint = false;
    // Windows came, went or moved: the mouse may be over another one without having moved.
    bool layoutChanged = false;
};
Desktop& TheDesktop();

// Places
RECT BoxOnSurface(const Window& window);  // frame included
RECT ClientOnSurface(const Window& window);
SIZE ClientSize(const Window& window);
POINT SurfaceToScreen(const Window& window);  // what to add to a place on the surface
RECT BoxOnScreen(const Window& window);
RECT ClientOnScreen(const Window& window);
// Between client coordinates and pixels counted from the client area's left edge.
RECT MirrorInClient(const Window& window, const RECT& rect);

// Parts of other files that the tree calls when windows change
void InvalidateWindow(Window& window);                          // frame, client area and children
void InvalidateParentUnder(Window& window, const RECT& place);  // where it was, or is
void ScreenChanged(const RECT& rect);                           // its picture is out of date there
HDC GetScreenContext();
// The part of the client area, on the surface, that no parent cuts off.
Region VisibleClient(const Window& window);
bool PaintWindows();  // false: nothing was invalid
void ForgetTimers(HWND window);
void ForgetMessages(HWND window);
void ForgetInput(HWND window);
void RaiseWindow(Window& window);
void ActivateNext(HWND leaving);
void NotifyParents(Window& window, UINT event, LPARAM detail);
