// Icons: small pictures with soft edges.
#pragma once

#include "platform/types/basic_types.h"

class Surface;

struct ICONINFO {
    BOOL fIcon;
    DWORD xHotspot;
    DWORD yHotspot;
    HBITMAP hbmMask;
    HBITMAP hbmColor;
};

// The system's size for large icons: 32 at 96 dpi.
int IconSize();
// At that size; LoadImageW gives any other.
HICON LoadIconW(HINSTANCE module, LPCWSTR name);
// The caller deletes both bitmaps.
BOOL GetIconInfo(HICON icon, ICONINFO* info);
BOOL DestroyIcon(HICON icon);

inline constexpr UINT DI_NORMAL = 0x3;
inline constexpr UINT DI_COMPAT = 0x4;
inline constexpr UINT DI_DEFAULTSIZE = 0x8;
inline constexpr UINT DI_NOMIRROR = 0x10;
// Size 0 x 0 is the icon's own. Icons are never mirrored.
BOOL DrawIconEx(HDC context, int x, int y, HICON icon, int width, int height, UINT frame,
                HBRUSH background, UINT flags);

// An icon's 32-bit pixels, null for a dead icon; and an icon that takes over such pixels.
const Surface* IconSurface(HICON icon);
HICON CreateIconOf(Surface&& surface);
