// The printer with what is installed on it: in a picture and, where the model asks for it, in
// words.
#pragma once

#include "features/presets/settings_lists.h"
#include "features/previews/preview_feature.h"
#include "preview/printer_picture.h"

class CFeaturePreviewPrinter : public CFeaturePreview {
public:
    CFeaturePreviewPrinter(IConfigurator* configurator, DWORD featureId)
        : CFeaturePreviewPrinter(configurator, featureId, false) {}

    bool LoadFromSettings(IDevMode* settings) override;
    bool UpdateFromSettings(IDevMode* settings) override;

protected:
    CFeaturePreviewPrinter(IConfigurator* configurator, DWORD featureId, bool needsSummary);

    std::span<const SettingRow> GetRows() const override;
    bool OnCreate(IDevMode* working) override;
    virtual void FillSummary(IDevMode& settings);
    virtual void ShowPicture(IDevMode& settings);

    // Rows of a label and a value below a heading. Settings that the model lacks are left out.
    void StartSummary(const std::u16string& heading);
    void AddSetting(DWORD featureId, IDevMode& settings);
    void AddSetting(DWORD featureId, WORD value);
    void AddSetting(DWORD featureId, const std::u16string& value);
    void AddRow(const CChangesData& row) { m_summary.AddItem(row); }

    const PreviewFeature::InstalledOptions& GetOptions() const { return m_options; }
    PreviewFeature::CPreviewBufferPrinter& GetPicture() const { return *m_picture; }

private:
    enum : BYTE { kModel = 12, kType, kHeading, kSummary };

    const bool m_hasSummary;
    const std::unique_ptr<PreviewFeature::CPreviewBufferPrinter> m_picture;
    CSummaryControl m_summary;
    PreviewFeature::InstalledOptions m_options{};
};
