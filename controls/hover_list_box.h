// A list box that reports the row on which the mouse rests.
#pragma once

#include "controls/control_creation.h"
#include "platform/window_library/control_wrappers.h"

class CHoverHandler;

class CListBoxExt : public CListBoxT<CWindowImpl> {
public:
    HWND Create(const ControlParent& parent, const ControlDesc& description, const RECT& rect,
                UINT id);
    // Hears of rows again and again, also of the one that it heard of before.
    void SetHoverHandler(CHoverHandler* handler) { m_hoverHandler = handler; }

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

private:
    void OnMouseMove();
    void OnMouseHover(WPARAM keys, LPARAM point);
    void OnMouseLeave();

    CHoverHandler* m_hoverHandler = nullptr;
};
using CFListBoxEx = CListBoxExt;
