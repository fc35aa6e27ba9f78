// Where windows are: rectangles, conversion of points, moving, stacking.
//
// Children of a parent with WS_EX_LAYOUTRTL are mirrored: their x is counted from the right.
#pragma once

#include "platform/types/basic_types.h"

BOOL GetWindowRect(HWND window, RECT* rect);  // on the screen, frame included
BOOL GetClientRect(HWND window, RECT* rect);
BOOL ClientToScreen(HWND window, POINT* point);
BOOL ScreenToClient(HWND window, POINT* point);
// Null stands for the screen. Two points are taken as the corners of a rectangle, which keeps its
// left edge left when a side is mirrored.
int MapWindowPoints(HWND from, HWND to, POINT* points, UINT count);
inline int MapWindowPoints(HWND from, HWND to, RECT* rect) {
    return MapWindowPoints(from, to, reinterpret_cast<POINT*>(rect), 2);
}
// The window's rectangle in its parent's client coordinates, or on the screen without a parent.
RECT RectInParent(HWND window);

inline const HWND HWND_TOP = nullptr;
inline const HWND HWND_TOPMOST =
    reinterpret_cast<HWND>(~std::uintptr_t{0});  // above all others for good

inline constexpr UINT SWP_NOSIZE = 0x0001;
inline constexpr UINT SWP_NOMOVE = 0x0002;
inline constexpr UINT SWP_NOZORDER = 0x0004;
inline constexpr UINT SWP_NOREDRAW = 0x0008;
inline constexpr UINT SWP_NOACTIVATE = 0x0010;

// The window may change the proposed place in WM_WINDOWPOSCHANGING. Stacking only knows the top:
// without SWP_NOZORDER the window comes there. When insertAfter is a sibling, and not HWND_TOP or
// HWND_TOPMOST, the window is also listed and reached by Tab right behind it.
BOOL SetWindowPos(HWND window, HWND insertAfter, int x, int y, int width, int height, UINT flags);
BOOL MoveWindow(HWND window, int x, int y, int width, int height, BOOL repaint);
// Later siblings lie above earlier ones until this changes it. The order in which siblings are
// listed and reached by Tab stays that of their creation.
BOOL BringWindowToTop(HWND window);
// Makes a client rectangle the rectangle of a whole window of these styles.
BOOL AdjustWindowRectEx(RECT* rect, DWORD style, BOOL menu, DWORD exStyle);
