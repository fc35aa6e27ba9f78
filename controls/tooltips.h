// Tips of a dialog or page: the one way by which both explain their controls and areas.
#pragma once

#include <map>
#include <string>

#include "controls/control_interfaces.h"
#include "platform/window_library/tooltip_dialog.h"

// A control's own tip is known by its window and goes where the control goes; it rests while the
// control is hidden or, after ShowTool, disabled. An area's tip is known by its id, lies over the
// own tips, and uncovers them when it is removed.
class CToolTips : public CToolTipDialog, public IToolTipSupport {
public:
    void StartToolTips(HWND dialog);

    bool AddTool(HWND control, LPCWSTR text) override;
    bool UpdateTool(HWND control, LPCWSTR text) override;
    void ShowTool(HWND control, bool visible) override;
    bool ShowTrackingTip(LPCWSTR text) override { return CToolTipDialog::ShowTrackingTip(text); }
    void HideTrackingTip() override { CToolTipDialog::HideTrackingTip(); }
    bool AddRectTool(UINT_PTR id, const RECT& area, LPCWSTR text) override;
    void RemoveTool(UINT_PTR id) override;
    void RemoveWindowTool(HWND control) override;

    // When the contents of the dialog have moved, its areas have to follow.
    void MoveAreas(int x, int y);

protected:
    ~CToolTips() = default;

private:
    struct AreaTip {
        RECT area;
        std::u16string text;
    };

    void PutOwnTip(HWND control, LPCWSTR text);
    void PutAreaTip(UINT_PTR id, const AreaTip& tip);

    HWND m_dialog = nullptr;
    std::map<HWND, std::u16string> m_ownTips;
    std::map<UINT_PTR, AreaTip> m_areaTips;
};
