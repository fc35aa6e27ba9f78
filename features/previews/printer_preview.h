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
    virtual void ShowPicture(IDevMode& settings);

    struct Summary {
        std::u16string heading;
        ChangesList rows;

        bool operator==(const Summary&) const = default;
    };
    void UpdateSummary(IDevMode& settings);
    virtual void FillSummary(Summary& summary, IDevMode& settings);
    // Settings that the model lacks are left out. A value without a name is "On" or "Off".
    void AddSummaryRow(Summary& summary, DWORD featureId, IDevMode& settings) const;
    void AddSummaryRow(Summary& summary, DWORD featureId, const std::u16string& value) const;

    const PreviewFeature::InstalledOptions& GetOptions() const { return m_options; }
    PreviewFeature::CPreviewBufferPrinter& GetPicture() const { return *m_picture; }

private:
    enum : BYTE { kModel = 12, kType, kHeading, kSummary };

    const bool m_hasSummary;
    const std::unique_ptr<PreviewFeature::CPreviewBufferPrinter> m_picture;
    CSummaryControl m_list;
    Summary m_summary;
    PreviewFeature::InstalledOptions m_options{};
};
