// Page part of the colour sliders. Each row is a slider and a number that follow one another.
#pragma once

#include <array>

#include "controls/picture_track_bar.h"
#include "controls/status_icon.h"
#include "features/colour/colour_levels_core.h"
#include "framework/feature.h"
#include "framework/value_fields.h"

class CFeatureAdjustmentLevels : public CFeatureOf<AdjustmentLevelsData> {
public:
    CFeatureAdjustmentLevels(IConfigurator* configurator, DWORD featureId);

    int GetHeight(IDevMode* working) override;
    bool UpdateState(IDevMode* settings) override;
    std::u16string GetControlName(UINT id) const override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool OnCreate(IDevMode* working) override;
    AdjustmentLevelsData FitToOffer(AdjustmentLevelsData value, IDevMode*) const override;
    void ShowValue(IDevMode* settings) override;

private:
    struct LevelSliderRow {
        CFIcon lowEnd;
        CFTrackBar slider;
        CFIcon highEnd;
        CValueField<> number;
    };

    std::size_t GetRowCount(IDevMode* working) const;
    void CreateLevel(std::size_t index, const RECT& place);
    void UpdateLevel(std::size_t index, IDevMode* settings);
    AdjustmentLevelsData GetOffered(std::size_t index, int level) const;
    void OnEdit(WORD, WORD id, HWND);
    void OnSlide(WPARAM wParam, LPARAM lParam);

    const bool m_hasPictures;  // at both ends of the sliders, and arrows at the numbers
    std::array<LevelSliderRow, std::size(kColorLevels)> m_rows;
    std::size_t m_count = 0;  // of the rows that are shown
};
