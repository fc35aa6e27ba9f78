// tooltips_class32: short explanations that show when the mouse rests on a tool, or follow a point.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/types/basic_types.h"

inline constexpr DWORD TTS_NOPREFIX = 0x2;

inline constexpr UINT TTM_ACTIVATE = 0x401;
inline constexpr UINT TTM_SETDELAYTIME = 0x403;
inline constexpr UINT TTM_RELAYEVENT = 0x407;
inline constexpr UINT TTM_GETTOOLCOUNT = 0x40D;
inline constexpr UINT TTM_TRACKACTIVATE = 0x411;
inline constexpr UINT TTM_TRACKPOSITION = 0x412;
inline constexpr UINT TTM_SETTIPBKCOLOR = 0x413;
inline constexpr UINT TTM_GETTIPBKCOLOR = 0x416;
inline constexpr UINT TTM_SETMAXTIPWIDTH = 0x418;
inline constexpr UINT TTM_POP = 0x41C;
inline constexpr UINT TTM_SETTITLEW = 0x421;
inline constexpr UINT TTM_ADDTOOLW = 0x432;  // replaces the tool of the same window and id
inline constexpr UINT TTM_DELTOOLW = 0x433;
inline constexpr UINT TTM_NEWTOOLRECTW = 0x434;
inline constexpr UINT TTM_UPDATETIPTEXTW = 0x439;

inline constexpr UINT TTF_IDISHWND = 0x1;   // the id is a window, and the tool covers all of it
inline constexpr UINT TTF_SUBCLASS = 0x10;  // the tip follows the mouse without TTM_RELAYEVENT
inline constexpr UINT TTF_TRACK = 0x20;
inline constexpr UINT TTF_ABSOLUTE = 0x80;
inline constexpr UINT TTF_TRANSPARENT = 0x100;  // the mouse passes through the tip

inline constexpr WPARAM TTDT_AUTOMATIC = 0;
inline constexpr WPARAM TTDT_RESHOW = 1;
inline constexpr WPARAM TTDT_AUTOPOP = 2;
inline constexpr WPARAM TTDT_INITIAL = 3;

// Icons of titles and balloons.
inline constexpr int TTI_NONE = 0;
inline constexpr int TTI_INFO = 1;
inline constexpr int TTI_WARNING = 2;
inline constexpr int TTI_ERROR = 3;

struct TOOLINFOW {
    UINT cbSize;
    UINT uFlags;
    HWND hwnd;
    UINT_PTR uId;
    RECT rect;  // in the window's client area; an empty one never shows
    HINSTANCE hinst;
    LPCWSTR lpszText;
    LPARAM lParam;
    void* lpReserved;
};
inline constexpr UINT kToolInfoSize = 64;  // callers leave the last member out

// What a tip window knows and shows, for whoever looks over the user's shoulder.
struct TipTool {
    HWND window;
    UINT_PTR id;
    UINT flags;
    RECT rect;
    std::u16string text;
};
struct ShownTip {
    std::u16string title;
    std::u16string text;
    bool tracking;
};
std::vector<TipTool> TipTools(HWND tip);
std::optional<ShownTip> ShownTipOf(HWND tip);
std::vector<HWND> TipWindows();
