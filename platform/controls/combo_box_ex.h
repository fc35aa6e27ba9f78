// ComboBoxEx32: a combo box whose rows carry a picture and 64 bits of data. It stands around a real
// COMBOBOX and speaks for it: the parent hears the outer window's id and handle.
#pragma once

#include "platform/controls/combo_box.h"

inline constexpr UINT CBEM_SETIMAGELIST = 0x402;
inline constexpr UINT CBEM_GETIMAGELIST = 0x403;
inline constexpr UINT CBEM_GETCOMBOCONTROL = 0x406;
inline constexpr UINT CBEM_GETEDITCONTROL = 0x407;
inline constexpr UINT CBEM_INSERTITEMW = 0x40B;
inline constexpr UINT CBEM_SETITEMW = 0x40C;
inline constexpr UINT CBEM_GETITEMW = 0x40D;

// Which fields of COMBOBOXEXITEMW count.
inline constexpr UINT CBEIF_TEXT = 0x1;
inline constexpr UINT CBEIF_IMAGE = 0x2;
inline constexpr UINT CBEIF_SELECTEDIMAGE = 0x4;
inline constexpr UINT CBEIF_INDENT = 0x10;
inline constexpr UINT CBEIF_LPARAM = 0x20;

struct COMBOBOXEXITEMW {
    UINT mask;
    LONG_PTR iItem;  // -1: at the end
    LPWSTR pszText;
    int cchTextMax;
    int iImage;  // -1: none
    int iSelectedImage;
    int iOverlay;
    int iIndent;
    LPARAM lParam;
};
