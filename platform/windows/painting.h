// What has to be painted again, and the device contexts to paint with.
//
// A window paints its invalid area when its loop has nothing else to do, parents before children
// and lower siblings before upper ones. What lies over a painted area is painted after it.
#pragma once

#include "platform/types/basic_types.h"

class Surface;

struct PAINTSTRUCT {
    HDC hdc;
    BOOL fErase;  // the background was not erased
    RECT rcPaint;
};
HDC BeginPaint(HWND window, PAINTSTRUCT* paint);
BOOL EndPaint(HWND window, const PAINTSTRUCT* paint);

// For fields that paint themselves: their ground goes on beyond the client area, up to the border.
void SetFieldGround(HWND window, HBRUSH ground);

// Null is the screen.
HDC GetDC(HWND window);
int ReleaseDC(HWND window, HDC context);

// Paints what a control with round corners stands on: the colours that its parent has beside it.
void PaintGroundBelow(HWND control, HDC context);

// A null rectangle is the whole client area.
BOOL InvalidateRect(HWND window, const RECT* rect, BOOL erase);
BOOL UpdateWindow(HWND window);

inline constexpr UINT RDW_INVALIDATE = 0x0001;
inline constexpr UINT RDW_ERASE = 0x0004;
inline constexpr UINT RDW_UPDATENOW = 0x0100;
inline constexpr UINT RDW_FRAME = 0x0400;
// The region argument is not used and must be null.
BOOL RedrawWindow(HWND window, const RECT* rect, HANDLE region, UINT flags);

// Nothing in the locked window is painted until null releases it. A second lock is refused.
BOOL LockWindowUpdate(HWND window);
bool IsUpdateLocked();

// The picture of all windows, brought up to date.
const Surface& DesktopPicture();
// What has changed in it since the last call; false: nothing.
bool TakeDesktopChanges(RECT* changed);
// The picture of one window with its frame and children, whatever lies over it.
Surface WindowPicture(HWND window);
