/*
 * Paints a button by itself on top of the class Button. The message map takes WM_PAINT alone, and
 * OnPaint asks for the pressed, focused and enabled state at each paint instead of keeping it.
 * SetImageList only stores the list and has the window painted again.
 */
#include "platform/window_library/bitmap_button.h"

#include "platform/controls/control.h"
#include "platform/drawing/image_list.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/windows/input.h"
#include "platform/windows/painting.h"
#include "platform/windows/screen.h"
#include "platform/windows/window_place.h"

namespace {

constexpr ObjectClass kClass{.name = u"BitmapButton", .base = u"Button"};

// The values are indexes into the caller's list, so their order is fixed.
enum Picture { kNormal, kFocused, kPressed, kDisabled };

}  // namespace

HWND CBitmapButton::Create(HWND parent, const RECT* rect, LPCWSTR text, DWORD style, DWORD exStyle,
                           UINT id) {
    return CWindowImpl::Create(kClass, parent, rect, text, style, exStyle, id);
}

void CBitmapButton::SetImageList(HIMAGELIST list) {
    images_ = list;
    InvalidateRect(m_hWnd, nullptr, TRUE);
}

BOOL CBitmapButton::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                         LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {MessageTo<&CBitmapButton::OnPaint>(WM_PAINT)};
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId);
}

void CBitmapButton::OnPaint(WPARAM given, LPARAM) {
    const bool pressed = Send(BM_GETSTATE) & BST_PUSHED;
    const bool focused = GetFocus() == m_hWnd;
    // The first match wins: a button both pressed and focused shows picture 2, and still gets the
    // focus ring below.
    const int picture = !IsWindowEnabled(m_hWnd) ? kDisabled
                        : pressed                ? kPressed
                        : focused                ? kFocused
                                                 : kNormal;
    const ControlPaint context(m_hWnd, given, nullptr);
    RECT client{};
    GetClientRect(m_hWnd, &client);
    FillRect(context, &client, GetSysColorBrush(COLOR_BTNFACE));
    int width = 0, height = 0;
    // Without a size no picture is drawn, but the edge still is. A picture 16 wide in a client
    // area of 100 starts at 42.
    if (ImageList_GetIconSize(images_, &width, &height))
        ImageList_Draw(images_, picture, context, (client.right - width) / 2,
                       (client.bottom - height) / 2, ILD_NORMAL);
    // Drawn after the picture, so that a large one can't cover the edge.
    DrawEdge(context, &client, pressed ? EDGE_SUNKEN : EDGE_RAISED, BF_RECT);
    if (!focused) return;
    const RECT ring =
        Shrunk(client, 2 * GetSystemMetrics(SM_CXEDGE), 2 * GetSystemMetrics(SM_CYEDGE));
    DrawFocusRect(context, &ring);
}
