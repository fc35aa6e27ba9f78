// A push button with a quick tip of its own, for buttons that stand where no page gives tips.
#pragma once

#include "controls/control_creation.h"
#include "platform/window_library/control_wrappers.h"

class CTooltipButton : public CButtonT<CWindowImpl> {
public:
    HWND Create(const ControlParent& parent, const ControlDesc& description, const RECT& rect,
                UINT id);
    // Its tools are the owner's business.
    const CToolTipCtrl& GetTips() const { return m_tips; }

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

private:
    void OnMouse(UINT message, WPARAM wParam, LPARAM lParam);
    void OnDestroy();

    CToolTipCtrl m_tips;
};
using CPresetButton = CTooltipButton;
