/*
 * Subclasses the system's tab control for the sake of one message, WM_ERASEBKGND, whose result
 * becomes 1; the map has no other entry.
 */
#include "controls/tab_control.h"

HWND CTabControlEx::Create(const ControlParent& parent, const ControlDesc& description,
                           const RECT& rect, UINT id) {
    constexpr ControlStyle kStyle{u"SysTabControl32",
                                  WS_CHILD | WS_VISIBLE | WS_TABSTOP | TCS_TOOLTIPS | TCS_HOTTRACK,
                                  WS_EX_NOPARENTNOTIFY};
    return CreateControl(*this, kStyle, parent, description, rect, id);
}

BOOL CTabControlEx::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                         LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        MessageTo<&CTabControlEx::OnEraseBackground>(WM_ERASEBKGND),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId);
}

// Nobody else is to erase what the tabs have erased.
LRESULT CTabControlEx::OnEraseBackground(WPARAM context, LPARAM unused) {
    // The control erases first; answering 1 then tells Windows that the ground is done, where 0
    // would leave it marked for erasing in the next BeginPaint.
    DefWindowProc(WM_ERASEBKGND, context, unused);
    return 1;
}
