// Page part of scaling: a percentage, or another paper that pages are fitted to.
#pragma once

#include "blocks/layout_blocks.h"
#include "controls/combo_box.h"
#include "controls/hover_buttons.h"
#include "framework/feature.h"
#include "framework/value_fields.h"

class CFeatureScalingOptions : public CFeatureOf<ScalingData>, public CHoverHandler {
public:
    CFeatureScalingOptions(IConfigurator* configurator, DWORD featureId);

    int GetHeight(IDevMode*) override { return m_height; }
    bool UpdateState(IDevMode* settings) override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

    void OnHover(UINT code) override { Hover(GetOffered(LOWORD(code), HIWORD(code))); }
    void OnHoverLeave(UINT) override { Hover(m_value); }

protected:
    std::span<const SettingRow> GetRows() const override { return m_rows; }
    bool OnCreate(IDevMode* working) override;
    ScalingData FitToOffer(ScalingData value, IDevMode* settings) const override;
    void ShowValue(IDevMode* settings) override;

private:
    std::vector<PaperSizeData> ListPapers(IDevMode* settings) const;
    void LoadPapers(IDevMode* settings);
    void ShowPaper(IDevMode* settings);
    void UpdateScale(IDevMode* settings);

    // What a click on a check box, or on that row of the list, gives.
    ScalingData GetOffered(UINT id, int row) const;
    void OnDropDown();
    void OnPaperChosen();
    void OnEdit();
    void OnCheck(WORD, WORD id, HWND);

    std::vector<SettingRow> m_rows;  // those that the model needs
    int m_height = 0;
    std::vector<PaperSizeData> m_papers;  // in the list's order, behind "don't fit"

    CFComboBox m_paper;
    CValueField<> m_scale;
    CFCheckBox m_margins;
    CFCheckBox m_trayPaper;
};
