/*
 * Measures, paints and hit-tests the border, title bar and scroll bars round a client area, and
 * turns the mouse on them into moving, scrolling and closing. The title bar and close box take
 * their size from MeasureFrame for painting and for hit-testing alike, so what is seen and what is
 * clicked agree. Two records are shared by the whole file: PressFrame fills dragged, DragFrame
 * works from it and ReleaseFrame empties it, while MoveOverFrame keeps hot. Painting reads both,
 * so a change to either is followed by RepaintFrame, which only marks the work for later.
 */
#include "platform/windows/window_frame.h"

#include "platform/drawing/device_context.h"
#include "platform/drawing/icons.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/drawing/text_drawing.h"
#include "platform/drawing/theme.h"
#include "platform/windows/input.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/painting.h"
#include "platform/windows/screen.h"
#include "platform/windows/scroll_bar.h"
#include "platform/windows/scrolling.h"
#include "platform/windows/window_place.h"
#include "platform/windows/window_record.h"
#include "platform/windows/window_tree.h"

namespace {

// What the mouse holds, and what it is over.
struct FrameMouse {
    // Kept as a handle because the window may end while it is held or hot. A dead handle is never
    // given out again, so a stale one matches no later window.
    HWND window = nullptr;
    FramePart part = FramePart::None;
    POINT start{};  // of the window, seen from the mouse
};
FrameMouse dragged;
FrameMouse hot;

// WS_CAPTION is made of several bits, WS_BORDER among them. All must be set, or a window with a
// plain border would count as having a title.
bool HasCaption(DWORD style) {
    return (style & WS_CAPTION) == WS_CAPTION;
}

RECT TitleBar(const Window& window) {
    const FrameWidths frame = MeasureFrame(window.style, window.exStyle, false);
    return {frame.left, frame.left, Width(window.place) - frame.right, frame.top};
}

// One and a half times as wide as the bar is high, at its right end: a bar 30 high gives a box 45
// wide.
RECT CloseBox(const Window& window) {
    RECT bar = TitleBar(window);
    bar.left = bar.right - Height(bar) * 3 / 2;
    return bar;
}

// The bar shrinks as parts are placed: the close box takes its right end, the icon its left, and
// the text is cut with an ellipsis in what remains.
void PaintTitle(const Window& window, HDC context) {
    RECT bar = TitleBar(window);
    if (window.style & WS_SYSMENU) {
        const RECT close = CloseBox(window);
        const bool isHot = hot.window == window.handle && hot.part == FramePart::CloseBox;
        const bool pressed = dragged.window == window.handle && dragged.part == FramePart::CloseBox;
        // A held box looks pressed only while the mouse is still over it, which is also the
        // condition under which ReleaseFrame closes the window.
        DrawCloseBox(context, close, {.hot = isHot, .pressed = isHot && pressed});
        bar.right = close.left;
    }
    bar.left += Scaled(8);
    if (window.icon) {
        const int size = GetSystemMetrics(SM_CXSMICON);
        DrawIconEx(context, bar.left, (bar.top + bar.bottom - size) / 2, window.icon, size, size, 0,
                   nullptr, DI_NORMAL);
        bar.left += size + Scaled(6);
    }
    SelectObject(context, GetStockObject(DEFAULT_GUI_FONT));
    SetBkMode(context, TRANSPARENT);
    SetTextColor(context,
                 GetActiveWindow() == window.handle ? Colors().text : Colors().disabled_text);
    DrawTextW(context, window.text.c_str(), static_cast<int>(window.text.size()), &bar,
              DT_SINGLELINE | DT_VCENTER | DT_END_ELLIPSIS | DT_NOPREFIX);
}

// A field whose control, or a part of it, has the focus says so by its border.
Look FieldLook(const Window& window) {
    const HWND focus = GetFocus();
    return {.focused = focus && (focus == window.handle || IsChild(window.handle, focus)),
            .disabled = (window.style & WS_DISABLED) != 0};
}

// A client edge wins over WS_BORDER, as in MeasureFrame. The order matters: the page's ground
// first, the field's ground one pixel further in, then the border on top of both.
void PaintBorder(const Window& window, HDC context) {
    const RECT box{0, 0, Width(window.place), Height(window.place)};
    if (window.exStyle & WS_EX_CLIENTEDGE) {
        // The field's corners are open: the ground of the page shows there.
        PaintGroundBelow(window.handle, context);
        const RECT inside = Shrunk(box, 1);
        FillRect(context, &inside, window.fieldGround);
        DrawFieldBorder(context, box, FieldLook(window));
    } else if (window.style & WS_BORDER) {
        const bool disabled = window.style & WS_DISABLED;
        FrameRect(context, &box, StockSolidBrush(disabled ? Colors().line : Colors().border));
    }
}

// Whatever is not the vertical bar comes out as horizontal, so callers ask IsBar first.
int BarOf(FramePart part) {
    return part == FramePart::VerticalBar ? SB_VERT : SB_HORZ;
}
bool IsBar(FramePart part) {
    return part == FramePart::VerticalBar || part == FramePart::HorizontalBar;
}

}  // namespace

// A client edge replaces the thin border instead of adding to it; caption and bars are added on
// top. Sides are those of an unmirrored window, and ClientOnSurface swaps them where needed.
FrameWidths MeasureFrame(DWORD style, DWORD exStyle, bool bars) {
    int border = 0;
    if (HasCaption(style) || style & WS_BORDER) border = 1;
    if (exStyle & WS_EX_CLIENTEDGE) border = GetSystemMetrics(SM_CXEDGE);
    FrameWidths frame{border, border, border, border};
    if (HasCaption(style)) frame.top += GetSystemMetrics(SM_CYCAPTION);
    if (bars && style & WS_VSCROLL) frame.right += GetSystemMetrics(SM_CXVSCROLL);
    if (bars && style & WS_HSCROLL) frame.bottom += GetSystemMetrics(SM_CYHSCROLL);
    return frame;
}

void PaintFrame(const Window& window, HDC context) {
    if (HasCaption(window.style)) {
        const RECT box{0, 0, Width(window.place), Height(window.place)};
        DrawDialogFrame(context, box, TitleBar(window).bottom);
        PaintTitle(window, context);
    } else {
        PaintBorder(window, context);
    }
    for (const int bar : {SB_HORZ, SB_VERT})
        PaintScrollBar(window, context, bar,
                       hot.window == window.handle && IsBar(hot.part) && BarOf(hot.part) == bar);
    // The square where the bars meet takes its sides from the vertical bar and its top and bottom
    // from the horizontal one.
    if (window.style & WS_HSCROLL && window.style & WS_VSCROLL) {
        const RECT below = ScrollBarPlace(window, SB_HORZ);
        const RECT beside = ScrollBarPlace(window, SB_VERT);
        const RECT corner{beside.left, below.top, beside.right, below.bottom};
        FillRect(context, &corner, StockSolidBrush(Colors().window));
    }
}

// A null or dead handle is ignored. MoveOverFrame relies on that when the mouse comes from or goes
// to no frame.
void RepaintFrame(HWND handle) {
    Window* window = FindWindowRecord(handle);
    if (!window) return;
    window->updateFrame = true;
    TheDesktop().needsPaint = true;
}

POINT ScreenToFrame(const Window& window, POINT onScreen) {
    const RECT box = BoxOnScreen(window);
    const LONG x = onScreen.x - box.left;
    // The point is a pixel, hence the 1: in a mirrored window 200 wide, x 0 becomes 199.
    return {window.IsMirrored() ? Width(box) - 1 - x : x, onScreen.y - box.top};
}

FramePart FramePartAt(const Window& window, POINT inFrame) {
    if (Contains(ScrollBarPlace(window, SB_VERT), inFrame)) return FramePart::VerticalBar;
    if (Contains(ScrollBarPlace(window, SB_HORZ), inFrame)) return FramePart::HorizontalBar;
    if (!HasCaption(window.style) || !Contains(TitleBar(window), inFrame)) return FramePart::None;
    return window.style & WS_SYSMENU && Contains(CloseBox(window), inFrame) ? FramePart::CloseBox
                                                                            : FramePart::Title;
}

void PressFrame(Window& window, POINT onScreen) {
    const POINT inFrame = ScreenToFrame(window, onScreen);
    const FramePart part = FramePartAt(window, inFrame);
    if (part == FramePart::None) return;
    // The corner of the window minus the mouse: a left side at 100 pressed at 130 stores -30, and
    // a mouse moved to 150 then puts the side at 120.
    dragged = {
        window.handle, part, {window.place.left - onScreen.x, window.place.top - onScreen.y}};
    RepaintFrame(window.handle);
    if (IsBar(part)) PressScrollBar(window, BarOf(part), inFrame);
}

// A window that ends during a drag also ends the drag, without anyone clearing the record.
bool IsDraggingFrame() {
    return IsWindow(dragged.window);
}

void DragFrame(POINT onScreen) {
    // Held, because moving the window runs its handlers, and one of them may destroy it before the
    // scroll bar check below.
    const std::shared_ptr<Window> window = HoldWindow(dragged.window);
    if (!window) return;
    MoveOverFrame(window.get(), onScreen);
    if (dragged.part == FramePart::Title)
        SetWindowPos(window->handle, nullptr, onScreen.x + dragged.start.x,
                     onScreen.y + dragged.start.y, 0, 0,
                     SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
    if (IsBar(dragged.part))
        DragScrollBar(*window, BarOf(dragged.part), ScreenToFrame(*window, onScreen));
}

void ReleaseFrame(POINT onScreen) {
    const std::shared_ptr<Window> window = HoldWindow(dragged.window);
    const FramePart part = dragged.part;
    // Cleared before anything else, so the drag is over even if the window is gone.
    dragged = {};
    if (!window) return;
    RepaintFrame(window->handle);
    if (IsBar(part)) ReleaseScrollBar(*window, BarOf(part));
    if (part == FramePart::CloseBox &&
        FramePartAt(*window, ScreenToFrame(*window, onScreen)) == part)
        PostMessageW(window->handle, WM_SYSCOMMAND, SC_CLOSE, 0);
}

void MoveOverFrame(Window* window, POINT onScreen) {
    const FramePart part =
        window ? FramePartAt(*window, ScreenToFrame(*window, onScreen)) : FramePart::None;
    // No part means no window, so moving between places without a frame part compares equal and
    // repaints nothing.
    const HWND handle = part == FramePart::None ? nullptr : window->handle;
    if (hot.window == handle && hot.part == part) return;
    RepaintFrame(hot.window);
    hot = {handle, part, {}};
    RepaintFrame(handle);
}
