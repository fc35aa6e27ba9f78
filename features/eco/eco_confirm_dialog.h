// Asks, before a job is printed, whether it may save paper and toner in this way.
#pragma once

#include <string>

#include "blocks/eco_blocks.h"
#include "controls/hover_buttons.h"
#include "framework/feature_dialog.h"

class CEcoPrintingConfirmDialog : public CFeatureDialog {
public:
    enum Control : BYTE { kQuestion = 11, kAskAgain };

    // The record belongs to the host. It hears there whether to ask again, whatever the answer.
    CEcoPrintingConfirmDialog(IConfigurator* configurator, EcoConfirmData& question);

    int Ask(HWND parent);  // IDYES or IDNO

protected:
    std::span<const SettingRow> GetRows() const override;
    bool OnInitDialog() override;
    bool OnYes() override;
    bool OnNo() override { return OnYes(); }

private:
    std::u16string ComposeText() const;
    std::u16string ListSettings() const;

    EcoConfirmData& m_question;
    CFCheckBox m_askAgain;
};

// For a host that wants to print: yes without a dialog unless the user wants to be asked.
int AskAboutEcoPrinting(IConfigurator* configurator, EcoConfirmData* question, HWND parent);
