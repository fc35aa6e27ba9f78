// Page part of the eco preview: a check box and, while the preview lacks something that can be
// installed, a button that tells what.
#pragma once

#include "controls/hover_buttons.h"
#include "framework/feature.h"

class CFeatureEcoPreview : public CFeatureOf<DWORD> {
public:
    enum Control : BYTE { kSwitch = 11, kGuide };

    using CFeatureOf::CFeatureOf;

    int GetHeight(IDevMode*) override { return 14; }
    bool UpdateState(IDevMode* settings) override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    void ShowValue(IDevMode* settings) override;

private:
    DWORD GetKind(bool isOn) const;
    void OnSwitch();
    void OnGuide();

    CFCheckBox m_switch;
};
