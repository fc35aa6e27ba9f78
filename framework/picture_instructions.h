// Tells the user in three pictures how to print the second sides by hand.
#pragma once

#include <array>

#include "framework/feature_dialog.h"

class CShowMessageDlg : public CFeatureDialog {
public:
    explicit CShowMessageDlg(IConfigurator* configurator);
    ~CShowMessageDlg();

    // IDOK, or IDCANCEL when the user closed it otherwise.
    int Show(HWND parent);

protected:
    bool OnInitDialog() override;

private:
    static constexpr int kStepCount = 3;

    SIZE GetBitmapSize() const;  // of the first one, after which all are laid out

    std::array<HBITMAP, kStepCount> m_pictures{};
};
