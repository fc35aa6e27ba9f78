// Bitmaps: making them, reading and writing their pixels, loading them.
#pragma once

#include "platform/drawing/surface.h"
#include "platform/types/basic_types.h"

struct BITMAP {
    LONG bmType;
    LONG bmWidth;
    LONG bmHeight;
    LONG bmWidthBytes;
    WORD bmPlanes;
    WORD bmBitsPixel;
    void* bmBits;  // set for DIB sections only
};
static_assert(sizeof(BITMAP) == 32);

struct BITMAPINFOHEADER {
    DWORD biSize;
    LONG biWidth;
    LONG biHeight;  // positive: the bottom row comes first
    WORD biPlanes;
    WORD biBitCount;
    DWORD biCompression;
    DWORD biSizeImage;
    LONG biXPelsPerMeter;
    LONG biYPelsPerMeter;
    DWORD biClrUsed;
    DWORD biClrImportant;
};
static_assert(sizeof(BITMAPINFOHEADER) == 40);

struct BITMAPINFO {
    BITMAPINFOHEADER bmiHeader;
    RGBQUAD bmiColors[1];
};

inline constexpr DWORD BI_RGB = 0;
inline constexpr UINT DIB_RGB_COLORS = 0;

// 8, 24 or 32 bits; the pixels start as zeros and are `bits` for as long as the bitmap lives.
HBITMAP CreateDIBSection(HDC context, const BITMAPINFO* info, UINT usage, void** bits,
                         HANDLE section, DWORD offset);

// Without a buffer only the header is filled: with biBitCount 0 as the bitmap is, else as asked
// for. Answers the number of rows.
int GetDIBits(HDC context, HBITMAP bitmap, UINT first_row, UINT row_count, void* bits,
              BITMAPINFO* info, UINT usage);
int SetDIBits(HDC context, HBITMAP bitmap, UINT first_row, UINT row_count, const void* bits,
              const BITMAPINFO* info, UINT usage);
int StretchDIBits(HDC context, int x, int y, int width, int height, int source_x, int source_y,
                  int source_width, int source_height, const void* bits, const BITMAPINFO* info,
                  UINT usage, DWORD operation);

inline constexpr UINT IMAGE_BITMAP = 0;
inline constexpr UINT IMAGE_ICON = 1;
inline constexpr UINT LR_COPYRETURNORG = 0x4;
inline constexpr UINT LR_LOADFROMFILE = 0x10;
inline constexpr UINT LR_LOADTRANSPARENT = 0x20;
inline constexpr UINT LR_DEFAULTSIZE = 0x40;
inline constexpr UINT LR_CREATEDIBSECTION = 0x2000;
// A picture by its id in a module, or with LR_LOADFROMFILE from a .bmp or .ico file. Size 0 x 0 is
// the picture's own. Null when it is missing or can't be read.
HANDLE LoadImageW(HINSTANCE module, LPCWSTR name, UINT type, int width, int height, UINT flags);
HBITMAP LoadBitmapW(HINSTANCE module, LPCWSTR name);
// A copy of a bitmap or an icon, at the given size or its own.
HANDLE CopyImage(HANDLE image, UINT type, int width, int height, UINT flags);

// The pixels of a bitmap, and a bitmap that takes over pixels.
Surface* BitmapSurface(HBITMAP bitmap);
HBITMAP CreateBitmapOf(Surface&& surface);
