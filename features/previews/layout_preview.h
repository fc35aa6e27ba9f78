// The printed sheet as the settings of a page lay it out, below the name and size of its paper.
#pragma once

#include "controls/hover_buttons.h"
#include "features/presets/preset_control.h"
#include "features/previews/preview_feature.h"
#include "preview/layout_picture.h"
#include "printer/feature_names.h"

// Its own setting is the unit in which the size is shown: 1 for inches. Below the sheet stand the
// presets. PreviewPreset is the same without them under a second id, with the same texts.
class CFeaturePreviewLayout : public CFeaturePreview {
public:
    using CFeaturePreview::CFeaturePreview;

    std::u16string Compare(IDevMode* first, IDevMode* second) override;
    bool LoadFromSettings(IDevMode* settings) override;
    bool UpdateFromSettings(IDevMode* settings) override;
    bool SaveToSettings(IDevMode* settings) override;
    void ShowControls(bool show) override;
    void EnableControls(bool enable) override;  // texts stay readable
    std::u16string GetID() const override {
        return FeatureIdNameMap::GetName(kFeaturePreviewLayout);
    }

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool OnCreate(IDevMode* working) override;

private:
    enum : BYTE { kPaperName = 12, kDimension, kMetric, kInch, kPresets };

    void CreatePresets();
    void OnUnitClicked();
    void OnPresets(WORD code, WORD id, HWND control);
    void Draw(const std::optional<PreviewFeature::PreviewSettings>& pending);
    void ShowPaper();

    PreviewFeature::CPreviewBufferLayout m_picture;
    PreviewFeature::PreviewSettings m_settings;
    std::optional<PreviewFeature::PreviewSettings>
        m_pending;  // those of the choice under the mouse
    bool m_isDrawn = false;
    WORD m_isInch = 0;
    CFRadio m_metric;
    CFRadio m_inch;
    std::unique_ptr<CPresetControl> m_presets;
};
