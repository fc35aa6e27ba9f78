// The details of numbered copies: where the number stands, and a preview of it.
#pragma once

#include "blocks/finishing_blocks.h"
#include "controls/combo_box.h"
#include "controls/control_interfaces.h"
#include "framework/feature_dialog.h"
#include "preview/margin_preview.h"

class CCopySetNumberingDlg : public CFeatureDialog, public CHoverHandler {
public:
    enum Control : BYTE { kCaption = 11, kPosition };

    CCopySetNumberingDlg(IConfigurator* configurator, CopySetNumberingData& numbering,
                         IDevMode* settings);

    bool Run(HWND parent);  // true: the number is where the user wants it
    static bool HasDetails(IDevMode*) { return true; }

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;
    void OnHover(UINT code) override;
    void OnHoverLeave(UINT code) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool OnInitDialog() override;
    bool OnOK() override;

private:
    void OnPosition();

    CopySetNumberingData& m_result;
    CopySetNumberingData m_numbering;
    IDevMode* const m_settings;
    bool m_isChangeable = true;
    CFComboBox m_position;
    PreviewFeature::CPreviewMargin m_preview;
};
