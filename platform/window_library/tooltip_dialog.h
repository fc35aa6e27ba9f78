// Tips of a dialog or page: its tip window, and one tip that shows at the cursor for a while.
#pragma once

#include "platform/window_library/control_wrappers.h"

// A part of a dialog object, which passes its messages on to HandleTipMessage.
class CToolTipDialog {
public:
    CToolTipDialog() = default;
    CToolTipDialog(const CToolTipDialog&) = delete;
    CToolTipDialog& operator=(const CToolTipDialog&) = delete;

    // Makes the tip window, which ends with the dialog.
    void StartToolTips(HWND dialog);
    const CToolTipCtrl& Tips() const { return tips_; }

    // Ends after ten seconds, by a click on the dialog itself, or when the next one shows.
    bool ShowTrackingTip(LPCWSTR text);
    bool HideTrackingTip();

    // A tool of the dialog's tip window, to be filled further: the window itself covers all of it.
    TOOLINFOW ToolOf(HWND owner, UINT_PTR id, LPCWSTR text = nullptr) const;

protected:
    ~CToolTipDialog() = default;

    // Takes the timer of the tracking tip (id 1) and sees the mouse. True: the message is done.
    bool HandleTipMessage(UINT message, WPARAM wParam, LPARAM lParam);

private:
    CToolTipCtrl tips_;
    HWND dialog_ = nullptr;
    COLORREF normalColor_ = 0xFFFFFF;
};
