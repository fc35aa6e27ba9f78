// Page part of print mode: a list of the kinds of job. Choosing one asks for what it needs.
#pragma once

#include "blocks/job_blocks.h"
#include "controls/combo_box.h"
#include "framework/feature.h"

class CFeaturePrintMode : public CFeatureOf<PrintModeData> {
public:
    using CFeatureOf::CFeatureOf;

    int GetHeight(IDevMode* working) override;
    bool UpdateState(IDevMode* settings) override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    void ShowValue(IDevMode* settings) override;

private:
    bool IsFixed(IDevMode* settings);
    bool CanKeep(IDevMode* settings, WORD kind);
    void FillKinds(IDevMode* settings);
    void OnDropDown();
    void OnSelectionChanged();

    CFComboBox m_kind;
};
