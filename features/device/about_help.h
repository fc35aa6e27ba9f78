// Searches the driver's help for what the user types.
#pragma once

#include "features/device/about_feature.h"

class CFeatureAboutHelp : public CAboutFeature {
public:
    enum Control : BYTE { kFrame = 11, kText, kSearch };

    using CAboutFeature::CAboutFeature;

    int GetHeight(IDevMode*) override { return 34; }
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;

private:
    void OnSearch();
};
