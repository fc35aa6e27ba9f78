// Tells that something has to be downloaded first, and asks whether to open its web address; or
// just tells something.
#pragma once

#include "framework/feature_dialog.h"

class CLinkNotice : public CFeatureDialog {
public:
    // Names of controls in the description of the feature, whose model element has the address.
    struct Texts {
        LPCWSTR title;
        LPCWSTR notice;
        LPCWSTR link = nullptr;  // without a link the notice has an OK button alone
    };
    CLinkNotice(IConfigurator* configurator, std::u16string_view feature, const Texts& texts);

    void Show(HWND parent);  // Yes opens the address

protected:
    bool OnInitDialog() override;

private:
    std::u16string GetAddress() const;

    const Texts m_texts;
};
