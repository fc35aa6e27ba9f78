// Tabs above lists and previews.
#pragma once

#include "controls/control_creation.h"
#include "platform/window_library/control_wrappers.h"

// A tab control that overrides the library's message entry point and declares its own background
// erasing; it is created from the same four arguments as CTooltipButton.
class CTabControlEx : public CTabCtrlT<CWindowImpl> {
public:
    HWND Create(const ControlParent& parent, const ControlDesc& description, const RECT& rect,
                UINT id);

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

private:
    LRESULT OnEraseBackground(WPARAM context, LPARAM);
};
using CFTabEx = CTabControlEx;
