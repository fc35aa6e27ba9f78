// The chosen preset in words: what it changes, and what of it the printer can't do.
#pragma once

#include "features/presets/settings_lists.h"
#include "features/previews/preview_feature.h"
#include "preview/printer_picture.h"

// Sets a preset's applicable settings against the document in one list, and against its stored
// settings in the other. The preset is fetched from the page when needed and not kept.
class CPreset;

class CFeaturePreviewPresetDetails : public CFeaturePreview {
public:
    using CFeaturePreview::CFeaturePreview;

    bool LoadFromSettings(IDevMode* settings) override;
    void ShowControls(bool show) override;
    bool UpdateState(IDevMode* settings) override;

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool OnCreate(IDevMode* working) override;

private:
    // Numbered on from kPicture, which is 11. The first five stand in the order of the table; the
    // last two are the lists, created apart from it.
    enum : BYTE {
        kModel = 12,
        kType,
        kSummaryLabel,
        kProblemsLabel,
        kMoreInfo,
        kSummary,
        kProblems,
    };

    PreviewFeature::DrawingHolder FitLabels();
    const CPreset* GetPreset() const;  // null: none is chosen
    // Appends to the list; the caller clears it first.
    void Fill(CSummaryControl& list, IDevMode* first, IDevMode* second);
    std::u16string ExplainProblems() const;
    void UpdateMoreInfoButton();
    void OnMoreInfo();

    PreviewFeature::CPreviewBufferHalcyra m_picture;
    CSummaryControl m_summary;
    CSummaryControl m_problems;
};
