// A push button that draws a picture of an image list, for systems whose buttons can't show one.
#pragma once

#include "platform/window_library/control_wrappers.h"

class CBitmapButton : public CButtonT<CWindowImpl> {
public:
    HWND Create(HWND parent, const RECT* rect, LPCWSTR text, DWORD style, DWORD exStyle, UINT id);

    // The list stays the caller's. Pictures 0 to 3 are normal, focused, pressed and disabled.
    void SetImageList(HIMAGELIST list);

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

private:
    void OnPaint(WPARAM context, LPARAM);

    HIMAGELIST images_ = nullptr;
};
