// Page part of the print quality: the model's qualities beside a picture of the page.
#pragma once

#include <array>

#include "blocks/colour_blocks.h"
#include "blocks/layout_blocks.h"
#include "framework/picture_feature.h"

class CFeatureQuality : public CPictureFeature<QualityData> {
public:
    CFeatureQuality(IConfigurator* configurator, DWORD featureId);

protected:
    std::span<const SettingRow> GetRows() const override;
    bool HasRow(BYTE) const override { return m_hasGlossy; }
    int GetRowsHeight() const override { return m_hasGlossy ? 15 : 0; }
    bool OnCreate(IDevMode* working) override;

    WORD GetPicture(const QualityData& value) const override;
    QualityData GetOffered(UINT id, int row) const override;
    void UpdateControls(IDevMode* settings) override;
    void ShowValue(IDevMode* settings) override;

private:
    static constexpr BYTE kGlossy = kFirstRow;

    const bool m_hasGlossy;
    std::array<WORD, 3> m_pictures;  // from the first quality to the last
    int m_count = 0;
    CFCheckBox m_glossy;
    OrientationData m_orientation{};  // as which the picture shows the page
};
