// Device contexts: where and with which objects drawing happens, and the copies between them.
#pragma once

#include "platform/drawing/regions.h"
#include "platform/drawing/surface.h"
#include "platform/types/basic_types.h"

struct DEVMODEW;

// Dots per inch of the screen, 96 unless a test or the run program sets others. The stock fonts
// follow it.
int ScreenDpi();

// A context over a part of a surface that the caller keeps alive: (0, 0) lies at `origin`, the part
// has `size`, and only pixels inside `visible` (in the surface's own positions) ever change.
// A mirrored context counts x from the part's right edge, for right-to-left windows.
HDC CreateSurfaceDC(Surface& surface, POINT origin, SIZE size, const Region& visible,
                    bool mirrored = false);

HDC CreateCompatibleDC(HDC context);
BOOL DeleteDC(HDC context);

// Takes fonts, pens, brushes and bitmaps; answers the object that was selected before.
HGDIOBJ SelectObject(HDC context, HGDIOBJ object);
// Stock objects stay. An object that is still selected lives on there until it is replaced.
BOOL DeleteObject(HGDIOBJ object);
// BITMAP for bitmaps, LOGFONTW for fonts. Without a buffer the answer is the size needed.
int GetObjectW(HGDIOBJ object, int size, void* buffer);

inline constexpr int WHITE_BRUSH = 0;
inline constexpr int BLACK_BRUSH = 4;
inline constexpr int NULL_BRUSH = 5;
inline constexpr int BLACK_PEN = 7;
inline constexpr int NULL_PEN = 8;
inline constexpr int SYSTEM_FONT = 13;
inline constexpr int DEFAULT_GUI_FONT = 17;
HGDIOBJ GetStockObject(int index);

inline constexpr int LOGPIXELSX = 88;
inline constexpr int LOGPIXELSY = 90;
int GetDeviceCaps(HDC context, int index);

// Clipping, in the context's own coordinates; it narrows what is visible.
using HRGN = HGDIOBJ;
inline constexpr int ERROR_REGION = 0;
inline constexpr int NULLREGION = 1;
inline constexpr int SIMPLEREGION = 2;
inline constexpr int COMPLEXREGION = 3;
// Only with null, which takes all clipping away.
int SelectClipRgn(HDC context, HRGN region);
int IntersectClipRect(HDC context, int left, int top, int right, int bottom);

inline constexpr DWORD LAYOUT_RTL = 1;
DWORD SetLayout(HDC context, DWORD layout);
DWORD GetLayout(HDC context);

COLORREF GetPixel(HDC context, int x, int y);
COLORREF SetPixel(HDC context, int x, int y, COLORREF color);

inline constexpr DWORD SRCCOPY = 0x00CC0020;
inline constexpr int COLORONCOLOR = 3;
inline constexpr int HALFTONE = 4;
// HALFTONE of the target averages when a copy changes the size; all other modes take the nearest
// pixel.
int SetStretchBltMode(HDC context, int mode);
BOOL BitBlt(HDC target, int x, int y, int width, int height, HDC source, int source_x, int source_y,
            DWORD operation);
BOOL StretchBlt(HDC target, int x, int y, int width, int height, HDC source, int source_x,
                int source_y, int source_width, int source_height, DWORD operation);

inline constexpr BYTE AC_SRC_OVER = 0;
inline constexpr BYTE AC_SRC_ALPHA = 1;
struct BLENDFUNCTION {
    BYTE BlendOp;
    BYTE BlendFlags;
    BYTE SourceConstantAlpha;
    BYTE AlphaFormat;
};
BOOL AlphaBlend(HDC target, int x, int y, int width, int height, HDC source, int source_x,
                int source_y, int source_width, int source_height, BLENDFUNCTION function);
BOOL TransparentBlt(HDC target, int x, int y, int width, int height, HDC source, int source_x,
                    int source_y, int source_width, int source_height, COLORREF key);

struct TRIVERTEX {
    LONG x;
    LONG y;
    WORD Red;
    WORD Green;
    WORD Blue;
    WORD Alpha;
};
struct GRADIENT_RECT {
    ULONG UpperLeft;
    ULONG LowerRight;
};
inline constexpr ULONG GRADIENT_FILL_RECT_V = 1;
// Vertical gradients only.
BOOL GradientFill(HDC context, TRIVERTEX* vertices, ULONG vertex_count, void* rects,
                  ULONG rect_count, ULONG mode);

// Colour matching is noted and can be asked for; pixels stay as they are.
inline constexpr int ICM_OFF = 1;
inline constexpr int ICM_ON = 2;
inline constexpr DWORD CS_ENABLE = 1;
inline constexpr DWORD CS_DISABLE = 2;
// A context of a printer: nothing can be drawn into it. Null when there is no such printer.
HDC CreateDCW(LPCWSTR driver, LPCWSTR device, LPCWSTR port, const DEVMODEW* settings);
int SetICMMode(HDC context, int mode);
BOOL ColorMatchToTarget(HDC context, HDC target, DWORD action);
struct ColorMatching {
    int mode = ICM_OFF;
    HDC target = nullptr;
};
ColorMatching ColorMatchingOf(HDC context);

// Objects that were made and not yet given back. Stock objects don't count.
struct DrawingCounts {
    int fonts = 0;
    int pens = 0;
    int brushes = 0;
    int bitmaps = 0;
    int icons = 0;
    int image_lists = 0;
    int contexts = 0;
    int pictures = 0;

    bool operator==(const DrawingCounts&) const = default;
};
DrawingCounts CountDrawingObjects();
