// Windows, their parents and children, and what each of them is: id, style, text, shown, enabled.
#pragma once

#include <string>
#include <vector>

#include "platform/types/basic_types.h"
#include "platform/types/show_commands.h"

inline constexpr DWORD WS_OVERLAPPED = 0x00000000;
inline constexpr DWORD WS_TABSTOP = 0x00010000;
inline constexpr DWORD WS_GROUP = 0x00020000;
inline constexpr DWORD WS_SYSMENU = 0x00080000;
inline constexpr DWORD WS_HSCROLL = 0x00100000;
inline constexpr DWORD WS_VSCROLL = 0x00200000;
inline constexpr DWORD WS_BORDER = 0x00800000;
inline constexpr DWORD WS_CAPTION = 0x00C00000;
inline constexpr DWORD WS_CLIPCHILDREN = 0x02000000;
inline constexpr DWORD WS_CLIPSIBLINGS = 0x04000000;
inline constexpr DWORD WS_DISABLED = 0x08000000;
inline constexpr DWORD WS_VISIBLE = 0x10000000;
inline constexpr DWORD WS_CHILD = 0x40000000;
inline constexpr DWORD WS_POPUP = 0x80000000;

inline constexpr DWORD WS_EX_DLGMODALFRAME = 0x00000001;
inline constexpr DWORD WS_EX_NOPARENTNOTIFY = 0x00000004;
inline constexpr DWORD WS_EX_TOPMOST = 0x00000008;
inline constexpr DWORD WS_EX_TRANSPARENT = 0x00000020;
inline constexpr DWORD WS_EX_CLIENTEDGE = 0x00000200;
inline constexpr DWORD WS_EX_CONTROLPARENT = 0x00010000;
inline constexpr DWORD WS_EX_NOINHERITLAYOUT = 0x00100000;
inline constexpr DWORD WS_EX_LAYOUTRTL = 0x00400000;
inline constexpr DWORD WS_EX_NOACTIVATE = 0x08000000;

inline constexpr int CW_USEDEFAULT = static_cast<int>(0x80000000);

// The menu argument of a child is its id. A place of CW_USEDEFAULT means 0 for a child.
HWND CreateWindowExW(DWORD exStyle, LPCWSTR className, LPCWSTR text, DWORD style, int x, int y,
                     int width, int height, HWND parent, HMENU idOrMenu, HINSTANCE instance,
                     void* parameter);
inline HMENU ChildId(UINT id) {
    return reinterpret_cast<HMENU>(std::uintptr_t{id});
}

// Every call below fails quietly for a null or dead handle.
BOOL DestroyWindow(HWND window);
BOOL IsWindow(HWND window);

// Relations. Siblings are listed in the order of their creation, whichever lies on top.
inline constexpr UINT GW_HWNDNEXT = 2;
inline constexpr UINT GW_HWNDPREV = 3;
inline constexpr UINT GW_OWNER = 4;
inline constexpr UINT GW_CHILD = 5;
inline constexpr UINT GA_PARENT = 1;
inline constexpr UINT GA_ROOT = 2;
HWND GetWindow(HWND window, UINT relation);
HWND GetParent(HWND window);  // the owner, for a window that is no child
HWND GetAncestor(HWND window, UINT kind);
BOOL IsChild(HWND ancestor, HWND window);
HWND GetDlgItem(HWND parent, int id);  // of two with the same id, the one created first
int GetDlgCtrlID(HWND window);
// The next window after `after` whose class and text are as given (null: any); parent null: among
// the windows of the desktop.
HWND FindWindowExW(HWND parent, HWND after, LPCWSTR className, LPCWSTR text);
std::vector<HWND> ChildWindows(HWND parent);
std::vector<HWND> TopLevelWindows();  // the topmost first

// Values by index; indexes from 0 on reach the extra bytes of the window's class. New styles
// work at once.
inline constexpr int GWL_STYLE = -16;
inline constexpr int GWL_EXSTYLE = -20;
inline constexpr int GWL_ID = -12;
inline constexpr int GWL_USERDATA = -21;
inline constexpr int GWLP_WNDPROC = -4;
inline constexpr int GWLP_ID = GWL_ID;
inline constexpr int GWLP_USERDATA = GWL_USERDATA;
LONG_PTR GetWindowLongPtrW(HWND window, int index);
LONG_PTR SetWindowLongPtrW(HWND window, int index, LONG_PTR value);  // answers the earlier value
inline DWORD WindowStyle(HWND window) {
    return static_cast<DWORD>(GetWindowLongPtrW(window, GWL_STYLE));
}
inline void AddWindowStyle(HWND window, DWORD style) {
    SetWindowLongPtrW(window, GWL_STYLE, WindowStyle(window) | style);
}
inline DWORD WindowExStyle(HWND window) {
    return static_cast<DWORD>(GetWindowLongPtrW(window, GWL_EXSTYLE));
}

BOOL SetWindowTextW(HWND window, LPCWSTR text);
int GetWindowTextW(HWND window, LPWSTR text, int room);
int GetWindowTextLengthW(HWND window);
std::u16string WindowText(HWND window);
int GetClassNameW(HWND window, LPWSTR name, int room);
bool IsOfClass(HWND window, std::u16string_view name);

BOOL ShowWindow(HWND window, int how);
BOOL IsWindowVisible(HWND window);  // false also when a parent is hidden
BOOL EnableWindow(HWND window, BOOL enable);
BOOL IsWindowEnabled(HWND window);

int WindowCount();
// The open windows with their texts and buttons, for messages to people.
std::string ListOpenWindows();
