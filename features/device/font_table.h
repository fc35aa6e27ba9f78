// Fonts of the computer, and the printer's own fonts that are printed in their place.
#pragma once

#include "controls/combo_box.h"
#include "features/device/font_table_core.h"
#include "framework/feature.h"

class CFeatureSubstitutionTable : public CFeature {
public:
    enum Control : BYTE { kFaces = 11, kDeviceFont };

    using CFeature::CFeature;

    int GetHeight(IDevMode*) override { return 79; }
    bool LoadFromSettings(IDevMode* settings) override;
    bool SaveToSettings(IDevMode* settings) override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool OnCreate(IDevMode* working) override;

private:
    std::u16string_view GetSubstitute(std::u16string_view face) const;
    void ShowSubstitute(int row);
    void OnFace();
    void OnDeviceFont();

    CFComboBox m_deviceFont;
    std::vector<std::u16string> m_deviceFonts;
    SubstitutionTable m_table;
};
