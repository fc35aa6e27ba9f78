// Scroll bars of windows, and moving what a window shows.
#pragma once

#include "platform/types/basic_types.h"

inline constexpr int SB_HORZ = 0;
inline constexpr int SB_VERT = 1;

struct SCROLLINFO {
    UINT cbSize;
    UINT fMask;
    int nMin;
    int nMax;
    UINT nPage;
    int nPos;
    int nTrackPos;
};
inline constexpr UINT SIF_RANGE = 0x0001;
inline constexpr UINT SIF_PAGE = 0x0002;
inline constexpr UINT SIF_POS = 0x0004;
inline constexpr UINT SIF_DISABLENOSCROLL = 0x0008;

// A range that fits on its page hides the bar, unless SIF_DISABLENOSCROLL keeps it. A shown bar
// stands in the window's style. Answers the position.
int SetScrollInfo(HWND window, int bar, const SCROLLINFO* info, BOOL redraw);
BOOL GetScrollInfo(HWND window, int bar, SCROLLINFO* info);
BOOL ShowScrollBar(HWND window, int bar, BOOL show);

inline constexpr UINT SW_SCROLLCHILDREN = 0x0001;
inline constexpr UINT SW_INVALIDATE = 0x0002;
inline constexpr UINT SW_ERASE = 0x0004;
// The whole client area with its children; all arguments between the distance and the flags are
// null.
int ScrollWindowEx(HWND window, int dx, int dy, const RECT* scroll, const RECT* clip, HANDLE region,
                   RECT* update, UINT flags);
