// Page part of overlays: a list of the user's overlay files, the last row of which opens the dialog
// that keeps them.
#pragma once

#include "blocks/watermark_blocks.h"
#include "controls/combo_box.h"
#include "features/watermark/overlay_list.h"
#include "framework/feature.h"

class CFeatureOverlay : public CFeatureOf<OverlayData> {
public:
    using CFeatureOf::CFeatureOf;

    int GetHeight(IDevMode*) override { return 33; }
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    void ShowValue(IDevMode* settings) override;

private:
    void FillList(OverlayList files);
    void SelectFile();
    void OnChosen();
    void OnEdit();

    CFComboBox m_list;
    std::vector<std::u16string> m_paths;
};
