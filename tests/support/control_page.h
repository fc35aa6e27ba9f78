// A page with controls for tests: makes them in one call and sends them messages.
#pragma once

#include "tests/support/probe_window.h"

// Gives tests short ways to create child controls on a probe window and to send them messages. One
// Tell takes a plain number as the last parameter, the other the address of a record and passes it
// on as an LPARAM.
inline LRESULT Tell(HWND control, UINT message, WPARAM wParam = 0, LPARAM lParam = 0) {
    return SendMessageW(control, message, wParam, lParam);
}
inline LRESULT Tell(HWND control, UINT message, WPARAM wParam, const void* record) {
    return Tell(control, message, wParam, reinterpret_cast<LPARAM>(record));
}

class ControlPage : public ProbeDesktop {
public:
    using ProbeDesktop::ProbeDesktop;

    HWND Add(LPCWSTR className, LPCWSTR text, DWORD style, const RECT& place, int id,
             DWORD exStyle = 0) {
        // Turns edges into a size: left 10 and right 110 give a width of 100. WS_EX_NOPARENTNOTIFY
        // keeps WM_PARENTNOTIFY away from the root.
        return CreateWindowExW(exStyle | WS_EX_NOPARENTNOTIFY, className, text,
                               WS_CHILD | WS_VISIBLE | style, place.left, place.top,
                               place.right - place.left, place.bottom - place.top, root,
                               ChildId(static_cast<UINT>(id)), nullptr, nullptr);
    }
};
