// The name of the preset that the settings come from, and a button that saves them as a new one.
#pragma once

#include "features/presets/preset_control.h"

class CPresetStatic : public CPresetControl {
public:
    using CPresetControl::CPresetControl;

    void SelectPreset() override;
    bool OnCommand(WORD code, HWND control) override;

protected:
    void CreateBox(const ControlParent& parent, const SummaryPlacement& placement) override;
    void ShowPreset() override;

private:
    HWND m_name = nullptr;
    HWND m_save = nullptr;
};

// The last-used preset as the list of presets calls it.
void NameLastUsedPreset(CPresetData& presets, const CFeatureDescriptor& listTexts);
