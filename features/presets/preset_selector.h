// The list of presets on a page, with buttons to delete one and to manage them all.
#pragma once

#include "features/presets/preset_list.h"
#include "framework/feature.h"

// Its setting is all the others.
class CFeaturePresets : public CFeature {
public:
    CFeaturePresets(IConfigurator* configurator, DWORD featureId);

    int GetHeight(IDevMode* working) override;
    bool LoadFromSettings(IDevMode* settings) override;
    bool SaveToSettings(IDevMode*) override { return false; }
    bool UpdateState(IDevMode* settings) override;

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool OnCreate(IDevMode* working) override;

private:
    enum : BYTE { kList = 11, kDelete, kOptions };

    void UpdateDeleteButton();
    void OnChoose();
    void OnDelete();
    void OnOptions();

    const int m_rowsShown;
    CPresetListEntire m_list{*this};
};
