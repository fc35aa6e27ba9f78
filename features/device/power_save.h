// Power saving: a check box, and the delay after which the printer rests.
#pragma once

#include "controls/combo_box.h"
#include "controls/hover_buttons.h"
#include "framework/feature.h"

class CFeaturePowerSave : public CFeatureOf<WORD> {
public:
    enum Control : BYTE { kSwitch = 11, kDelay, kDelayText };

    using CFeatureOf::CFeatureOf;

    int GetHeight(IDevMode*) override { return 29; }
    bool UpdateState(IDevMode* settings) override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool OnCreate(IDevMode* working) override;
    WORD FitToOffer(WORD delay, IDevMode* settings) const override;
    void ShowValue(IDevMode* settings) override;

private:
    void EnableDelay();
    void OnSwitch();
    void OnDelay();

    CFCheckBox m_switch;
    CFComboBox m_delay;
};
