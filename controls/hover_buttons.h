// Check boxes and radio buttons that report when the mouse rests on them, so that a preview can
// show the choice before it is made.
#pragma once

#include "controls/control_creation.h"
#include "platform/window_library/control_wrappers.h"

class CHoverHandler;

class CHoverButtontImpl : public CButtonT<CWindowImpl> {
public:
    void SetHoverHandler(CHoverHandler* handler) { m_hoverHandler = handler; }

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    // The button is made as wide as its text.
    HWND Create(DWORD kind, const ControlParent& parent, const ControlDesc& description,
                const RECT& rect, UINT id);
    virtual bool HasNews() const { return true; }  // whether a click would change anything

private:
    void OnMouseMove();
    void OnMouseHover();
    void OnMouseLeave();
    void FitWidth(const ControlParent& parent, const RECT& rect);

    CHoverHandler* m_hoverHandler = nullptr;
    bool m_tracking = false;
    bool m_hoverReported = false;
};

class CFRadio : public CHoverButtontImpl {
public:
    HWND Create(const ControlParent& parent, const ControlDesc& description, const RECT& rect,
                UINT id);

protected:
    bool HasNews() const override { return !IsChecked(); }
};

class CFCheckBox : public CHoverButtontImpl {
public:
    HWND Create(const ControlParent& parent, const ControlDesc& description, const RECT& rect,
                UINT id);
};
