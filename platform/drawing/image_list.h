// Image lists: pictures of one size, kept side by side for rows, tabs and buttons.
#pragma once

#include "platform/types/basic_types.h"

inline constexpr UINT ILC_MASK = 0x1;
inline constexpr UINT ILC_COLOR32 = 0x20;
inline constexpr COLORREF CLR_NONE = 0xFFFFFFFF;
inline constexpr COLORREF CLR_DEFAULT = 0xFF000000;
inline constexpr UINT ILD_NORMAL = 0;
inline constexpr UINT ILD_TRANSPARENT = 1;

HIMAGELIST ImageList_Create(int width, int height, UINT flags, int initial, int grow);
BOOL ImageList_Destroy(HIMAGELIST list);
int ImageList_GetImageCount(HIMAGELIST list);
BOOL ImageList_GetIconSize(HIMAGELIST list, int* width, int* height);

// Index -1 appends. Answers the picture's index, -1 on failure.
int ImageList_ReplaceIcon(HIMAGELIST list, int index, HICON icon);
// Cuts the bitmap at the list's width. Pixels of the mask colour are transparent; CLR_DEFAULT takes
// the colour of the top left pixel. Answers the index of the first new picture.
int ImageList_AddMasked(HIMAGELIST list, HBITMAP bitmap, COLORREF mask);
// A list of a bitmap cut at `width`.
HIMAGELIST ImageList_LoadImageW(HINSTANCE module, LPCWSTR name, int width, int grow, COLORREF mask,
                                UINT type, UINT flags);

BOOL ImageList_Draw(HIMAGELIST list, int index, HDC context, int x, int y, UINT style);
