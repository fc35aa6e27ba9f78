// Keyboard focus, active window, mouse and keys, as windows see them.
#pragma once

#include "platform/types/basic_types.h"

struct MSG;

HWND GetFocus();
HWND SetFocus(HWND window);
HWND GetActiveWindow();
HWND SetActiveWindow(HWND window);
HWND GetForegroundWindow();
BOOL SetForegroundWindow(HWND window);

HWND SetCapture(HWND window);
BOOL ReleaseCapture();
HWND GetCapture();
BOOL GetCursorPos(POINT* point);

// The window that gets the mouse at a point of the screen: the top one, but a disabled window
// leaves it to its parent, and one that answers WM_NCHITTEST with HTTRANSPARENT to what lies below.
HWND WindowFromPoint(POINT point);

inline constexpr UINT CWP_ALL = 0;
inline constexpr UINT CWP_SKIPINVISIBLE = 1;
inline constexpr UINT CWP_SKIPDISABLED = 2;
// The top child at a client point, texts included; the parent itself when there is none.
HWND ChildWindowFromPointEx(HWND parent, POINT point, UINT flags);

// Asks for one WM_MOUSEHOVER or WM_MOUSELEAVE; each must be asked for again.
struct TRACKMOUSEEVENT {
    DWORD cbSize;
    DWORD dwFlags;
    HWND hwndTrack;
    DWORD dwHoverTime;
};
inline constexpr DWORD TME_HOVER = 0x00000001;
inline constexpr DWORD TME_LEAVE = 0x00000002;
inline constexpr DWORD HOVER_DEFAULT = 0xFFFFFFFF;
BOOL TrackMouseEvent(TRACKMOUSEEVENT* request);

// Sees every mouse and key message just before its window does: tips and open drop lists follow the
// user by it. `hwnd` is the target, `pt` the place on the screen.
using InputWatcher = void (*)(const MSG& message);
void WatchInput(InputWatcher watcher);

inline constexpr int VK_BACK = 0x08;
inline constexpr int VK_TAB = 0x09;
inline constexpr int VK_RETURN = 0x0D;
inline constexpr int VK_SHIFT = 0x10;
inline constexpr int VK_CONTROL = 0x11;
inline constexpr int VK_MENU = 0x12;
inline constexpr int VK_ESCAPE = 0x1B;
inline constexpr int VK_SPACE = 0x20;
inline constexpr int VK_PRIOR = 0x21;
inline constexpr int VK_NEXT = 0x22;
inline constexpr int VK_END = 0x23;
inline constexpr int VK_HOME = 0x24;
inline constexpr int VK_LEFT = 0x25;
inline constexpr int VK_UP = 0x26;
inline constexpr int VK_RIGHT = 0x27;
inline constexpr int VK_DOWN = 0x28;
inline constexpr int VK_INSERT = 0x2D;
inline constexpr int VK_DELETE = 0x2E;
inline constexpr int VK_F1 = 0x70;
inline constexpr int VK_F4 = 0x73;
inline constexpr int VK_LMENU = 0xA4;
inline constexpr int VK_RMENU = 0xA5;
inline constexpr int VK_PACKET = 0xE7;  // a character that no key stands for
SHORT GetKeyState(int key);             // negative while the key is down

inline constexpr UINT MAPVK_VK_TO_VSC = 0;
UINT MapVirtualKeyW(UINT code, UINT kind);  // scan code of a key

// Cursors are only recorded; a live window may show them.
inline const LPCWSTR IDC_ARROW = reinterpret_cast<LPCWSTR>(std::uintptr_t{32512});
inline const LPCWSTR IDC_IBEAM = reinterpret_cast<LPCWSTR>(std::uintptr_t{32513});
inline const LPCWSTR IDC_WAIT = reinterpret_cast<LPCWSTR>(std::uintptr_t{32514});
inline const LPCWSTR IDC_HAND = reinterpret_cast<LPCWSTR>(std::uintptr_t{32649});
HCURSOR LoadCursorW(HINSTANCE module, LPCWSTR id);
HCURSOR SetCursor(HCURSOR cursor);
HCURSOR GetCursor();

// Accepted for callers that must ask first: there is one thread with windows, which is always
// allowed to come to the front, and no input method.
inline constexpr DWORD ASFW_ANY = 0xFFFFFFFF;
BOOL AllowSetForegroundWindow(DWORD process);
BOOL AttachThreadInput(DWORD thread, DWORD to, BOOL attach);
using HIMC = struct InputContextHandle*;
HIMC ImmAssociateContext(HWND window, HIMC context);
