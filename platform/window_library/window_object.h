// Objects that stand for windows: a plain handle with its most used members, and a window whose
// messages an object answers.
#pragma once

#include "platform/window_library/message_map.h"
#include "platform/windows/window_tree.h"

// A handle that somebody else owns.
class CWindow {
public:
    CWindow() = default;
    explicit CWindow(HWND window) : m_hWnd(window) {}
    operator HWND() const { return m_hWnd; }

    HWND m_hWnd = nullptr;
};

// The class that a window object registers on first use.
struct ObjectClass {
    LPCWSTR name;
    LPCWSTR base = nullptr;  // takes over data and procedure of this class; null: a bare window
    UINT style = 0;          // class style, added to that of the base
    HBRUSH background = nullptr;
    DWORD windowStyle = WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN | WS_CLIPSIBLINGS;
    DWORD windowExStyle = 0;
};

// A window whose messages go through the object's message map first. Either may end before the
// other: a window without its object goes on as a plain one of its base class, an object without
// its window has a null handle.
class CWindowImpl : public CWindow, public CMessageMap {
public:
    CWindowImpl() = default;
    virtual ~CWindowImpl();
    CWindowImpl(const CWindowImpl&) = delete;
    CWindowImpl& operator=(const CWindowImpl&) = delete;

    // Makes a window that is the object's from its first message on. A style of 0 is the class's
    // own, a null rectangle no size. Null when it fails.
    HWND Create(const ObjectClass& type, HWND parent, const RECT* rect, LPCWSTR text, DWORD style,
                DWORD exStyle, UINT id, void* parameter = nullptr);
    // Takes a live window over, or lets it go.
    BOOL SubclassWindow(HWND window);
    HWND UnsubclassWindow();

    // What the window does without the object; for handlers.
    LRESULT DefWindowProc(UINT message, WPARAM wParam, LPARAM lParam);

protected:
    // After the window's last message.
    virtual void OnFinalMessage(HWND) {}

private:
    static LRESULT Link(HWND, UINT, WPARAM, LPARAM, UINT_PTR, DWORD_PTR data);
};
