// Sheets that are put between transparencies.
#pragma once

#include "blocks/cover_blocks.h"
#include "features/covers/feature_of_lists.h"

// Gives the list template over SeparatorData its descriptions: which rows there are, which field
// each list stands for and when it counts.
class CFeatureOhpSeparator : public CFeatureOfLists<SeparatorData> {
public:
    using CFeatureOfLists::CFeatureOfLists;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool HasRow(BYTE id) const override;
    ListField GetField(BYTE id) const override;
    bool IsUsed(BYTE id) const override;
};
