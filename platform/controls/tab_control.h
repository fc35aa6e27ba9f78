// SysTabControl32: the tabs above the pages of a sheet or a preview.
#pragma once

#include "platform/types/basic_types.h"

inline constexpr DWORD TCS_HOTTRACK = 0x40;
inline constexpr DWORD TCS_TOOLTIPS = 0x4000;

inline constexpr UINT TCM_SETIMAGELIST = 0x1303;
inline constexpr UINT TCM_GETITEMCOUNT = 0x1304;
inline constexpr UINT TCM_DELETEITEM = 0x1308;
inline constexpr UINT TCM_DELETEALLITEMS = 0x1309;
inline constexpr UINT TCM_GETITEMRECT = 0x130A;
inline constexpr UINT TCM_GETCURSEL = 0x130B;
inline constexpr UINT TCM_SETCURSEL = 0x130C;  // notifies nobody
inline constexpr UINT TCM_ADJUSTRECT = 0x1328;
inline constexpr UINT TCM_GETITEMW = 0x133C;
inline constexpr UINT TCM_SETITEMW = 0x133D;
inline constexpr UINT TCM_INSERTITEMW = 0x133E;  // an index beyond the end appends

inline constexpr UINT TCIF_TEXT = 0x1;
inline constexpr UINT TCIF_IMAGE = 0x2;
inline constexpr UINT TCIF_PARAM = 0x8;

struct TCITEMW {
    UINT mask;
    DWORD dwState;
    DWORD dwStateMask;
    LPWSTR pszText;
    int cchTextMax;
    int iImage;
    LPARAM lParam;
};

// Notifications. A non-zero answer to TCN_SELCHANGING keeps the present tab.
inline constexpr UINT TCN_SELCHANGE = static_cast<UINT>(-551);
inline constexpr UINT TCN_SELCHANGING = static_cast<UINT>(-552);
