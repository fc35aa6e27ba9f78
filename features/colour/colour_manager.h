// Page part of the button that starts the colour manager, a program that comes beside the driver.
#pragma once

#include "framework/feature.h"

// What the host tells of it.
enum ColorManagerState : DWORD {
    kManagerNotSupported = 0,
    kManagerReady = 1,
    kManagerNotInstalled = 2,
    kManagerRunning = 3,
    kManagerWithoutPrinter = 5,
};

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
    void OnButton();
};
