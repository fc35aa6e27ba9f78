// What the paper trays hold: a table of them, and two lists for the tray that is chosen in it.
#pragma once

#include "controls/combo_box.h"
#include "features/paper/tray_options_core.h"
#include "framework/feature.h"

class CFeatureAdvancedTrayOptions : public CFeature {
public:
    using CFeature::CFeature;

    int GetHeight(IDevMode*) override { return 136; }
    bool LoadFromSettings(IDevMode* settings) override;
    bool SaveToSettings(IDevMode* settings) override;
    bool UpdateState(IDevMode* settings) override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool OnCreate(IDevMode* working) override;

private:
    struct Property;  // size or type
    static const Property kProperties[];
    static const Property& FindProperty(UINT id);

    std::u16string Describe(const Property& property, WORD value) const;
    void FillList(const Property& property, const std::vector<WORD>& values);
    TrayOptions BuildTrays(IDevMode* settings) const;
    void AddRow(int row);
    void FitColumns();
    AdvancedTrayOptionEntry* GetChosenTray();  // null: none
    void ShowChosenTray();
    void OnDropDown(WORD code, WORD id, HWND);
    void OnSelectionChanged(WORD code, WORD id, HWND);

    CFComboBox m_size;
    CFComboBox m_type;
    ImageListHolder m_feedIcons;
    TrayOptions m_trays;  // one a row
    TrayOptions m_first;  // when the page was opened
};
