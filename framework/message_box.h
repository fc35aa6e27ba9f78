// The driver's own message box: a text and, if need be, a picture.
#pragma once

#include "controls/status_icon.h"
#include "framework/feature_dialog.h"

class CFMessageBox : public CFeatureDialog {
public:
    // The picture is an icon of the module; 0: none.
    CFMessageBox(IConfigurator* configurator, std::u16string text, std::u16string caption,
                 WORD picture = 0);

    void Show(HWND parent);

protected:
    bool OnInitDialog() override;

private:
    const std::u16string m_text;
    const std::u16string m_caption;
    const WORD m_picture;
    CFIcon m_icon;
};

// What IDevMode::GetStaplePositionWarning answers: 1 and 2 show their box, 0 none.
void ShowStaplePositionBox(IConfigurator* configurator, DWORD warning, HWND parent);
