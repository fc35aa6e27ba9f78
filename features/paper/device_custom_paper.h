// A button for the custom papers that everybody has who uses the device.
#pragma once

#include "features/paper/custom_papers_dialog.h"
#include "framework/feature.h"

// Loading and saving touch nothing in the settings and fail only when there are none, because
// these papers belong to the device and not to a document.
class CFeatureDeviceCustomPaper : public CFeature {
public:
    using CFeature::CFeature;

    int GetHeight(IDevMode*) override { return 14; }
    bool LoadFromSettings(IDevMode* settings) override { return settings != nullptr; }
    bool SaveToSettings(IDevMode* settings) override { return settings != nullptr; }
    bool Apply() override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;

private:
    void OnButton();

    EditedPapers m_papers{.isOfDevice = true};
    // Set once the dialog was closed with OK; until then Apply stores nothing.
    bool m_isEdited = false;
};
