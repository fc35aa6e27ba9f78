// Page part of the button that starts the colour manager, a program that comes beside the driver.
#pragma once

#include "framework/feature.h"

class CFeatureBriskColorManager : public CFeature {
public:
    using CFeature::CFeature;

    int GetHeight(IDevMode*) override { return 14; }
    // It has no setting.
    bool LoadFromSettings(IDevMode*) override { return true; }
    bool SaveToSettings(IDevMode*) override { return false; }
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;

private:
    void LaunchColorManager();
};
