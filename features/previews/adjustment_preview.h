// A picture as it prints with the present colours: the driver's, or one that the user imports.
#pragma once

#include "features/previews/preview_feature.h"
#include "preview/adjustment_picture.h"

class CFeaturePreviewAdjustment : public CFeaturePreview {
public:
    using CFeaturePreview::CFeaturePreview;

    bool LoadFromSettings(IDevMode* settings) override;
    bool UpdateFromSettings(IDevMode* settings) override;
    bool UpdateState(IDevMode* settings) override;

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool OnCreate(IDevMode* working) override;
    // A picture larger than its pane can be dragged.
    void OnMouseMove(WPARAM keys, POINT point) override;
    void OnLButtonDown(WPARAM keys, POINT point) override;

private:
    enum : BYTE { kImport = 12, kDefault };

    void OnImport();
    void OnDefault();
    void ShowChosen();

    // The model shows the picture as it is above the adjusted one.
    const bool m_comparesAlways = HasModelFlag(u"STATICPREVIEW");
    PreviewFeature::CAdjPreviewBuffer m_picture;
    PreviewFeature::AdjustmentSettings m_settings{};  // the chosen ones
    POINT m_dragged{};                                // where the last step of a drag ended
};
