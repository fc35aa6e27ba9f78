// Base of the driver's property pages: made from an empty template, with tips.
#pragma once

#include "controls/dialog_template.h"
#include "controls/tooltips.h"
#include "platform/window_library/property_page.h"

class IConfigurator;

class CPropertyPageEx : public CPropertyPageImpl, public CToolTips {
public:
    // The size is in dialog units. On demand, the window is made when the page is first shown.
    // Null, and a line in the log, when it fails.
    HPROPSHEETPAGE CreatePage(IConfigurator* configurator, SIZE size, bool onDemand, bool hasHelp);
    HPROPSHEETPAGE GetPageHandle() const;  // null before the page has a window
    // The page is shown by itself, outside of any sheet.
    bool IsModalDialog() const;

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    ~CPropertyPageEx() = default;

    void StartPage();                     // at WM_INITDIALOG
    void SetChanged(bool changed) const;  // the sheet's Apply button

private:
    DialogTemplateHolder m_template;
};
