// Icons on pages and dialogs: one that stays as it is, and a large one that can blink.
#pragma once

#include "controls/control_creation.h"
#include "controls/pictures.h"
#include "platform/window_library/control_wrappers.h"

// Shows an icon that it owns, at the icon's own size.
class CFIconEx : public CStaticT<CWindow> {
public:
    HWND Create(const ControlParent& parent, const ControlDesc& description, const RECT& rect,
                UINT id);
    void SetIcon(IconHolder icon);

private:
    IconHolder m_icon;
};
using CFIcon = CFIconEx;

// A picture of the resource library, steady or with a second one blinking over it. A click comes to
// the parent as a command of code 0.
class CBlinkIcon : public CStaticT<CWindowImpl> {
public:
    static constexpr int kSize = 64;  // pixels at every resolution, as the library has them

    HWND Create(const ControlParent& parent, const ControlDesc& description, const RECT& rect,
                UINT id);

    void SetIcon(WORD id);  // steady; one that the library lacks shows nothing
    void SetBlinkIcon(WORD id);

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

private:
    LRESULT OnEraseBackground() { return 0; }
    void OnPaint(WPARAM context, LPARAM);
    void OnBlinkTimer();
    void StopBlinking();
    void Repaint() const;

    IconHolder m_steadyIcon;
    IconHolder m_blinkIcon;
    int m_steadyOpacity = 100;  // percent
    int m_blinkOpacity = 0;
    int m_blinkStep = 0;
};
using CFBlinkIcon = CBlinkIcon;
