// Pens and brushes, and the lines and areas drawn with them.
#pragma once

#include "platform/types/basic_types.h"

inline constexpr DWORD PS_SOLID = 0;
inline constexpr DWORD PS_DOT = 2;
inline constexpr DWORD PS_NULL = 5;
inline constexpr DWORD PS_USERSTYLE = 7;
inline constexpr DWORD PS_ENDCAP_SQUARE = 0x100;
inline constexpr DWORD PS_ENDCAP_FLAT = 0x200;
inline constexpr DWORD PS_JOIN_MITER = 0x2000;
inline constexpr DWORD PS_COSMETIC = 0;
inline constexpr DWORD PS_GEOMETRIC = 0x10000;
inline constexpr UINT BS_SOLID = 0;

struct LOGBRUSH {
    UINT lbStyle;
    COLORREF lbColor;
    ULONG_PTR lbHatch;
};

HPEN CreatePen(int style, int width, COLORREF color);
// Own dash lengths with PS_USERSTYLE, in pixels: drawn, left out, drawn and so on.
HPEN ExtCreatePen(DWORD style, DWORD width, const LOGBRUSH* brush, DWORD dash_count,
                  const DWORD* dashes);
HBRUSH CreateSolidBrush(COLORREF color);
// One brush for each colour, kept for good: it isn't counted, and DeleteObject leaves it alone.
HBRUSH StockSolidBrush(COLORREF color);
// The pattern repeats from the context's own (0, 0).
HBRUSH CreatePatternBrush(HBITMAP bitmap);

// With the selected pen and brush. The right and bottom edge of a rectangle lie outside it.
BOOL Rectangle(HDC context, int left, int top, int right, int bottom);
BOOL Polygon(HDC context, const POINT* points, int count);
// Without its last point, so that joined lines don't draw a point twice.
BOOL Polyline(HDC context, const POINT* points, int count);

// The brush may also be a system colour's index + 1, as window classes give it.
int FillRect(HDC context, const RECT* rect, HBRUSH brush);
int FrameRect(HDC context, const RECT* rect, HBRUSH brush);
