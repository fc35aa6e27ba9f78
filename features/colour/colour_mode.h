// Page part of the colour mode.
#pragma once

#include "blocks/colour_blocks.h"
#include "framework/picture_feature.h"

// The base class handles the pictures and the choosing. This class adds the check box and keeps
// the rule that grey goes without black optimisation.
class CFeatureColorMode : public CPictureFeature<ColorModeData> {
public:
    CFeatureColorMode(IConfigurator* configurator, DWORD featureId);

protected:
    bool HasFrame() const override { return false; }
    std::vector<PictureColumn::Choice> GetChoices(IDevMode* working) const override;
    std::span<const SettingRow> GetRows() const override;
    // The row's number doesn't matter, as GetRows has just one.
    bool HasRow(BYTE) const override { return m_hasBlackOptimization; }
    int GetRowsHeight() const override { return m_hasBlackOptimization ? 15 : 0; }

    WORD GetPicture(const ColorModeData& value) const override;
    ColorModeData GetOffered(UINT id, int row) const override;
    void UpdateControls(IDevMode* settings) override;
    void ShowValue(IDevMode* settings) override;

private:
    static constexpr BYTE kBlackOptimization = kFirstRow;

    // Fixed at construction; the row, its height and the rule in GetOffered depend on it together.
    const bool m_hasBlackOptimization;
    CFCheckBox m_blackOptimization;
};
