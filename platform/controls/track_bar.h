// msctls_trackbar32: a slider.
#pragma once

#include "platform/types/basic_types.h"

inline constexpr DWORD TBS_AUTOTICKS = 0x1;
inline constexpr DWORD TBS_TOP = 0x4;
inline constexpr DWORD TBS_NOTICKS = 0x10;

inline constexpr UINT TBM_GETPOS = 0x400;
inline constexpr UINT TBM_GETRANGEMIN = 0x401;
inline constexpr UINT TBM_GETRANGEMAX = 0x402;
inline constexpr UINT TBM_SETPOS = 0x405;  // notifies nobody
inline constexpr UINT TBM_SETRANGE = 0x406;
inline constexpr UINT TBM_SETTICFREQ = 0x414;
inline constexpr UINT TBM_SETPAGESIZE = 0x415;
inline constexpr UINT TBM_GETTHUMBRECT = 0x419;
inline constexpr UINT TBM_GETCHANNELRECT = 0x41A;

// What the user does comes as WM_HSCROLL with the bar in lParam and one of these in the low word.
// Dragging has the position in the high word. NM_RELEASEDCAPTURE follows every mouse action.
inline constexpr WORD TB_LINEUP = 0;
inline constexpr WORD TB_LINEDOWN = 1;
inline constexpr WORD TB_PAGEUP = 2;
inline constexpr WORD TB_PAGEDOWN = 3;
inline constexpr WORD TB_THUMBPOSITION = 4;
inline constexpr WORD TB_THUMBTRACK = 5;
inline constexpr WORD TB_TOP = 6;
inline constexpr WORD TB_BOTTOM = 7;

// Parts in custom drawing.
inline constexpr DWORD_PTR TBCD_TICS = 1;
inline constexpr DWORD_PTR TBCD_THUMB = 2;
inline constexpr DWORD_PTR TBCD_CHANNEL = 3;
