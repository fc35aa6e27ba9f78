// Asks for the password with which the administrator guards the settings of eco printing.
#pragma once

#include <string>

#include "blocks/eco_blocks.h"
#include "controls/edit_rules.h"
#include "controls/parse_edit.h"
#include "core/dev_mode_holder.h"
#include "framework/feature_dialog.h"

class CEcoPasswordDialog : public CFeatureDialog {
public:
    enum Control : BYTE { kFrame = 11, kCaption, kPassword };

    // The settings are only asked whether they open with the password.
    CEcoPasswordDialog(IConfigurator* configurator, IDevMode* settings, const EcoPrintingData& eco);

    bool Run(HWND parent);
    const std::u16string& GetPassword() const { return m_entered; }

protected:
    std::span<const SettingRow> GetRows() const override;
    bool OnInitDialog() override;
    bool OnOK() override;

private:
    bool IsRight();
    bool Refuse(std::u16string_view text, std::u16string_view title);

    CDevModeHolder m_trial;
    EcoPrintingData m_eco;
    CDigitEditHandler m_digits;
    CFPassEdit m_password;
    std::u16string m_entered;
};
