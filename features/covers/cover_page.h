// Covers of a document: on which sides, how they are printed, and their paper.
#pragma once

#include "blocks/cover_blocks.h"
#include "features/covers/feature_of_lists.h"

class CFeatureFrontBackCover : public CFeatureOfLists<CoverPageData> {
public:
    using CFeatureOfLists::CFeatureOfLists;

    bool UpdateState(IDevMode* settings) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool HasRow(BYTE id) const override;
    ListField GetField(BYTE id) const override;
    bool IsUsed(BYTE id) const override;
    void OnChosen(BYTE id, CoverPageData& cover) override;
};
