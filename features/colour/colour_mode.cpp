/*
 * Shows the colour mode as two pictures, colour and greyscale, with a check box for black
 * optimisation below them on models that have it. GetOffered works out the value that a click
 * would give, ShowValue puts the current value into the box, and UpdateControls decides whether
 * the box can be used.
 */
#include "features/colour/colour_mode.h"

#include "framework/feature_core.h"
#include "platform/windows/input.h"

namespace {

constexpr WORD kGrayscalePicture = 2117;
constexpr WORD kColorPicture = 2116;

}  // namespace

CFeatureColorMode::CFeatureColorMode(IConfigurator* configurator, DWORD featureId)
    : CPictureFeature(configurator, featureId),
      m_hasBlackOptimization(IsModelElementOn(configurator, kFeatureBlackOptimization)) {}

std::vector<PictureColumn::Choice> CFeatureColorMode::GetChoices(IDevMode*) const {
    return {{GetControlDesc(u"Color"), 1}, {GetControlDesc(u"Grayscale"), 0}};
}

std::span<const SettingRow> CFeatureColorMode::GetRows() const {
    // Static, because the caller gets a span onto the rows and not a copy.
    static constexpr SettingRow kRows[] = {
        {kBlackOptimization,
         u"BlackOptimization",
         kInto<&CFeatureColorMode::m_blackOptimization>,
         {kColumn, kBottom - 10}},
    };
    return kRows;
}

WORD CFeatureColorMode::GetPicture(const ColorModeData& value) const {
    return value.Color != 0 ? kColorPicture : kGrayscalePicture;
}

ColorModeData CFeatureColorMode::GetOffered(UINT id, int row) const {
    ColorModeData value = CPictureFeature::GetOffered(id, row);
    // The box flips the current value: 0 becomes 1, and anything else becomes 0.
    if (LocalId(id) == kBlackOptimization) value.BlackOptimization = value.BlackOptimization == 0;
    // Comes after the flip, so grey ends with 0 whatever was clicked. Models without the setting
    // keep the field as it is.
    if (m_hasBlackOptimization && value.Color == 0) value.BlackOptimization = 0;
    return value;
}

void CFeatureColorMode::UpdateControls(IDevMode* settings) {
    CPictureFeature::UpdateControls(settings);
    EnableWindow(m_blackOptimization, GetState() == kStateEnabled && m_value.Color != 0);
}

void CFeatureColorMode::ShowValue(IDevMode* settings) {
    CPictureFeature::ShowValue(settings);
    m_blackOptimization.SetCheck(m_value.BlackOptimization != 0);
}
