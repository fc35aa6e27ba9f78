// Base of the driver's modal dialogs. A dialog is made of its controls (GetRows, or code in
// OnInitDialog) and of what OK does; tips, help, buttons and the frame are here.
#pragma once

#include "controls/tooltips.h"
#include "framework/control_owner.h"
#include "interfaces/lists.h"
#include "platform/window_library/property_page.h"

// The buttons below a dialog. Help is left out while the driver runs in lock mode.
enum class DialogButtons : BYTE { Ok, OkCancel, OkHelp, OkCancelHelp, YesNo };

class CFeatureDialog : public CPropertyPageImpl, public CToolTips, public CControlOwner {
public:
    explicit CFeatureDialog(IConfigurator* configurator, std::u16string_view id = {});

    // The size, in dialog units, is that of the content: 7 more lie on every side. Gives back IDOK,
    // IDCANCEL, IDYES or IDNO.
    int DoModal(SIZE size, HWND parent, DialogButtons buttons);

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;
    HWND GetOwnerWindow() const override { return m_hWnd; }

protected:
    // Starts the tips and makes the controls of the table. False: the dialog has set the focus.
    virtual bool OnInitDialog();
    // False keeps the dialog open.
    virtual bool OnOK() { return true; }
    virtual bool OnCancel() { return true; }
    virtual bool OnYes() { return true; }
    virtual bool OnNo() { return true; }
    void OnHelp() override;  // of the Help button

    IToolTipSupport* GetToolTips() override { return this; }
    void SetTitle(const std::u16string& text) const;
    RECT GetContentRect() const;
    // Makes the dialog higher, or lower, while it is being built.
    void GrowBy(int pixels) const;
    // Nothing can be changed, and a tip over everything says why.
    void DisableAll(const FeatureReasonList& reasons);

private:
    bool OnApply() override;
    bool OnQueryCancel() override;
    void OnHelpKey(const HELPINFO& info) { ShowHelpOf(static_cast<UINT>(info.iCtrlId)); }
    void OnWindowPosChanging(WINDOWPOS& place);
    void ArrangeButtons() const;
    bool HasHelp() const;

    DialogButtons m_buttons = DialogButtons::Ok;
    int m_result = 0;
    bool m_isNo = false;  // No was pressed, which the sheet knows as Help
};
