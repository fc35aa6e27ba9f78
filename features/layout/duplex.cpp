/*
 * Shows the duplex modes as pictures that follow how the pages lie, with a check box for the
 * reversed order on models that have the REVERSE flag. ShowValue reads the orientation before the
 * base class shows the value, because GetPicture builds on it. GetOffered works out the value that
 * a click would give, and a feature that is hidden takes up no height.
 */
#include "features/layout/duplex.h"

#include "framework/page_interface.h"
#include "platform/windows/input.h"
#include "settings/states/dev_mode_states.h"

namespace {

// Pictures of the modes, by the orientation of the pages and by how far they are turned.
constexpr struct {
    WORD usual[4];
    WORD reversed[2];  // with the last page first: bound at the long edge, at the short edge
    WORD reversedMirrored[2];
} kPictures[][3] = {
    {
        // portrait
        {{2037, 2038, 2039, 2040}, {2041, 2042}, {2541, 2542}},
        {{2053, 2054, 2055, 2062}, {2063, 2064}, {2563, 2558}},
        {{2043, 2044, 2045, 2046}, {2047, 2048}, {2547, 2548}},
    },
    {
        // landscape
        {{2025, 2026, 2027, 2028}, {2029, 2030}, {2529, 2530}},
        {{2059, 2060, 2061, 2056}, {2057, 2058}, {2557, 2564}},
        {{2031, 2032, 2033, 2034}, {2035, 2036}, {2535, 2536}},
    },
};

}  // namespace

// Upright portrait pages in mode 1 give 2038, or 2041 when reversed.
WORD FindDuplexPicture(WORD mode, bool isReversed, const OrientationData& pages) {
    const bool isLandscape = KnownOrientation(pages.Orientation) == kLandscape;
    // KnownRotation has to return 0, 90 or 180, since each orientation has just three rows; 180 /
    // 90 picks the third.
    const auto& pictures = kPictures[isLandscape][KnownRotation(pages.Rotation) / 90];
    const bool isMirrored = pages.Mirror != 0;
    // Mirrored pictures of the reversed order are listed instead of computed, as their numbers
    // keep no fixed distance: 2063 goes with 2563, but 2064 with 2558.
    if (isReversed && IsTwoSided(mode))
        return (isMirrored ? pictures.reversedMirrored : pictures.reversed)[mode - 1];
    const WORD picture = pictures.usual[KnownDuplexMode(mode)];
    return isMirrored ? picture + kMirroredPictureStep : picture;
}

CFeatureDuplex::CFeatureDuplex(IConfigurator* configurator, DWORD featureId)
    : CPictureFeature(configurator, featureId), m_hasReverse(HasModelFlag(u"REVERSE")) {}

std::span<const SettingRow> CFeatureDuplex::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kReverse,
         u"ReverseDuplex",
         kInto<&CFeatureDuplex::m_reverse>,
         {kColumn, kBottom - 16, kRight - kFrameMargin, kBottom - kFrameMargin}},
    };
    return kRows;
}

WORD CFeatureDuplex::GetPicture(const DuplexData& value) const {
    return FindDuplexPicture(value.Mode, m_hasReverse && value.Reverse != 0, m_orientation);
}

DuplexData CFeatureDuplex::GetOffered(UINT id, int row) const {
    DuplexData value = CPictureFeature::GetOffered(id, row);
    if (LocalId(id) == kReverse) {
        value.Reverse = value.Reverse == 0;
    } else if (m_hasReverse && !IsTwoSided(value.Mode)) {
        // A mode that isn't two-sided takes the order from the scratch settings, not from the
        // value shown.
        IDevMode* scratch = GetPage()->GetScratchDevMode();
        value.Reverse = ReadBlock<DuplexData>(scratch, GetFeatureId()).Reverse;
    }
    return value;
}

// A printer has one of both features. The other one hides, whatever else there is to say of it.
bool CFeatureDuplex::IsHidden(IDevMode* settings) const {
    // Without settings the feature doesn't count as hidden.
    return settings &&
           settings->GetFeatureState(GetFeatureId(), nullptr, kSkipGeneralChecks) == kStateHidden;
}

int CFeatureDuplex::GetHeight(IDevMode* working) {
    return IsHidden(working) ? 0 : CPictureFeature::GetHeight(working);
}

bool CFeatureDuplex::UpdateState(IDevMode* settings) {
    // Set before the base class updates the state.
    m_skippedChecks = IsHidden(settings) ? kSkipGeneralChecks : kAllChecks;
    return CPictureFeature::UpdateState(settings);
}

void CFeatureDuplex::UpdateControls(IDevMode* settings) {
    CPictureFeature::UpdateControls(settings);
    if (!m_hasReverse) return;
    const bool isEnabled = GetState() == kStateEnabled;
    const bool isTwoSided = IsTwoSided(m_value.Mode);
    EnableWindow(m_reverse, isEnabled && isTwoSided);
    // The hint appears only if the mode is what blocks the check box; in other cases an empty text
    // is passed.
    ExplainControls({kReverse}, isEnabled && !isTwoSided
                                    ? LoadMessageText(u"ReverseDisabledTooltip")
                                    : std::u16string());
}

void CFeatureDuplex::ShowValue(IDevMode* settings) {
    m_orientation = ReadBlock<OrientationData>(settings, kFeatureOrientation);
    CPictureFeature::ShowValue(settings);
    m_reverse.SetCheck(m_value.Reverse != 0);
}
