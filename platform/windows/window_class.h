// Window classes: the procedure and the class data that windows of one name share.
#pragma once

#include <memory>

#include "platform/windows/messages.h"

using WNDPROC = LRESULT (*)(HWND, UINT, WPARAM, LPARAM);

inline constexpr UINT CS_VREDRAW = 0x0001;
inline constexpr UINT CS_HREDRAW = 0x0002;
inline constexpr UINT CS_DBLCLKS = 0x0008;

struct WNDCLASSEXW {
    UINT cbSize;
    UINT style;
    WNDPROC lpfnWndProc;
    int cbClsExtra;
    int cbWndExtra;
    HINSTANCE hInstance;
    HICON hIcon;
    HCURSOR hCursor;
    HBRUSH hbrBackground;  // null: the default procedure erases nothing
    LPCWSTR lpszMenuName;
    LPCWSTR lpszClassName;
    HICON hIconSm;
};

// Names match without case. Works from static initialisers too, so a control's source file
// registers its class by itself. A name that is taken fails.
ATOM RegisterClassExW(const WNDCLASSEXW* data);
BOOL GetClassInfoExW(HINSTANCE instance, LPCWSTR name, WNDCLASSEXW* data);

// What every window does with a message that its own procedure leaves alone.
LRESULT DefWindowProcW(HWND window, UINT message, WPARAM wParam, LPARAM lParam);

// Subclassing of a single window. Links are known by procedure and id and may go in any order; a
// link that adds itself again only changes its data. The last added is asked first and passes on
// with DefSubclassProc.
using SUBCLASSPROC = LRESULT (*)(HWND, UINT, WPARAM, LPARAM, UINT_PTR id, DWORD_PTR data);
BOOL SetWindowSubclass(HWND window, SUBCLASSPROC procedure, UINT_PTR id, DWORD_PTR data);
BOOL RemoveWindowSubclass(HWND window, SUBCLASSPROC procedure, UINT_PTR id);
BOOL GetWindowSubclass(HWND window, SUBCLASSPROC procedure, UINT_PTR id, DWORD_PTR* data);
LRESULT DefSubclassProc(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
// CreateWindowExW with such a link from the window's first message on.
HWND CreateSubclassedWindow(const CREATESTRUCTW& data, SUBCLASSPROC procedure, UINT_PTR id,
                            DWORD_PTR value);

// An object bound to a window lives as long as the window and as every procedure of the window
// that is still running: a handler may destroy its own window and then return safely.
void BindObject(HWND window, std::shared_ptr<void> object);
void* BoundObject(HWND window);
// For work that another window's procedure does in the object.
std::shared_ptr<void> HoldObject(HWND window);

// The window procedure of a class whose windows are objects: Object(HWND) is made with the window
// and asked for every message through LRESULT OnMessage(UINT, WPARAM, LPARAM).
template <class Object>
LRESULT ObjectProcedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    if (message == WM_NCCREATE) BindObject(window, std::make_shared<Object>(window));
    auto* object = static_cast<Object*>(BoundObject(window));
    return object ? object->OnMessage(message, wParam, lParam)
                  : DefWindowProcW(window, message, wParam, lParam);
}
