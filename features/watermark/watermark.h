// Page part of the watermark: a list of the user's watermarks, the last row of which opens the
// dialog that keeps them.
#pragma once

#include <vector>

#include "blocks/watermark_blocks.h"
#include "controls/combo_box.h"
#include "controls/control_interfaces.h"
#include "framework/feature.h"

class CFeatureWatermark : public CFeatureOf<WatermarkData>, public CHoverHandler {
public:
    using CFeatureOf::CFeatureOf;

    int GetHeight(IDevMode*) override { return 33; }
    std::u16string GetControlName(UINT id) const override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

    void OnHover(UINT code) override;
    void OnHoverLeave(UINT) override { Hover(m_value); }

protected:
    std::span<const SettingRow> GetRows() const override;
    bool OnCreate(IDevMode* working) override;
    void ShowValue(IDevMode* settings) override;

private:
    void FillList();
    void Take(WatermarkData watermark);
    void OnChosen();
    void OnEdit();

    CFComboBox m_list;
    std::vector<WatermarkData> m_watermarks;  // row by row; the first one is none
    bool m_wasEdited = false;
    DWORD m_editTime = 0;
};
