// Features that are a slider between two texts, some with a check box for "Auto" before it.
#pragma once

#include "controls/hover_buttons.h"
#include "controls/picture_track_bar.h"
#include "framework/feature.h"
#include "framework/slider_core.h"

class CFeatureTrackbar : public CFeatureOf<WORD> {
public:
    CFeatureTrackbar(IConfigurator* configurator, DWORD featureId);

    int GetHeight(IDevMode*) override { return 47; }
    // The mouse rests on no value of a slider.
    bool SaveHoverToSettings(IDevMode*) override { return false; }
    void EnableControls(bool enable) override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    void CreateRows(const RECT& area) override;
    WORD FitToOffer(WORD value, IDevMode*) const override;
    void ShowValue(IDevMode* settings) override;

private:
    bool IsAuto() const { return m_range.HasAuto() && m_value == m_range.autoValue; }
    void EnableSlider(bool enable);
    void OnAuto();
    void OnSlide();

    const SliderRange m_range;
    CFCheckBox m_auto;
    CFTrackBar m_slider;
};
