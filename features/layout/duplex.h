// Page part of two-sided printing: by the duplex unit, or by hand.
#pragma once

#include "blocks/layout_blocks.h"
#include "framework/picture_feature.h"

// The picture of a mode for pages that lie this way. Reversed, the last page comes first.
WORD FindDuplexPicture(WORD mode, bool isReversed, const OrientationData& pages);

class CFeatureDuplex : public CPictureFeature<DuplexData> {
public:
    CFeatureDuplex(IConfigurator* configurator, DWORD featureId);

    int GetHeight(IDevMode* working) override;
    bool UpdateState(IDevMode* settings) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool HasRow(BYTE) const override { return m_hasReverse; }
    int GetRowsHeight() const override { return m_hasReverse ? 15 : 0; }

    WORD GetPicture(const DuplexData& value) const override;
    DuplexData GetOffered(UINT id, int row) const override;
    void UpdateControls(IDevMode* settings) override;
    void ShowValue(IDevMode* settings) override;

private:
    static constexpr BYTE kReverse = kFirstRow;

    bool IsHidden(IDevMode* settings) const;

    const bool m_hasReverse;
    CFCheckBox m_reverse;
    OrientationData m_orientation{};  // as which the picture shows the pages
};
