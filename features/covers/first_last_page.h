// Where the first or the last page gets its paper from.
#pragma once

#include "blocks/cover_blocks.h"
#include "features/covers/feature_of_lists.h"

class CFeatureFirstLastPage : public CFeatureOfLists<EndPageData> {
public:
    using CFeatureOfLists::CFeatureOfLists;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool HasRow(BYTE id) const override;
    ListField GetField(BYTE id) const override;
    bool IsUsed(BYTE id) const override;
};
