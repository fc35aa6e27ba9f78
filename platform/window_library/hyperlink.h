// A text that acts like a link: underlined, in the colour of new or visited links, with the hand
// as cursor. What a click does is up to the derived class.
#pragma once

#include <string>

#include "platform/window_library/window_object.h"

class CHyperLink : public CWindowImpl {
public:
    HWND Create(HWND parent, const RECT* rect, LPCWSTR text, DWORD style, DWORD exStyle, UINT id);

    void SetVisited(bool visited);
    bool IsVisited() const { return visited_; }
    // Of the text alone: only there the link shows the hand and takes clicks.
    RECT GetTextRect() const;

    COLORREF m_linkColor = 0xFF0000;     // blue
    COLORREF m_visitedColor = 0x800080;  // purple

    // Paints, takes the focus and the mouse capture on a press. A derived map stands before it and
    // handles WM_LBUTTONUP and WM_CHAR.
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

private:
    void OnPaint(WPARAM context, LPARAM);
    void OnLButtonDown(WPARAM keys, LPARAM point);
    void OnSetCursor();
    void OnFocusChange();
    LRESULT OnGetDlgCode(WPARAM key, LPARAM);
    LRESULT OnHitTest() { return HTCLIENT; }

    bool visited_ = false;
};
