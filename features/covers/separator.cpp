/*
 * Describes the settings rows for transparency separators: a frame, a list of modes and a list of
 * paper sources, with the field and the capability behind each list.
 */
#include "features/covers/separator.h"

namespace {

enum : BYTE { kMode = 13, kSource = 15 };

}  // namespace

std::span<const SettingRow> CFeatureOhpSeparator::GetRows() const {
    static constexpr SettingRow kRows[] = {
        FrameRow(),
        ListRow(kMode, u"OhpSeparatorMode", u"OhpSeparatorModeCombo"),
        ListRow(kSource, u"OhpSeparatorSource", u"OhpSeparatorSourceCombo"),
    };
    return kRows;
}

bool CFeatureOhpSeparator::HasRow(BYTE id) const {
    return id != kSource || HasModelFlag(u"PAPERSOURCE");
}

ListField CFeatureOhpSeparator::GetField(BYTE id) const {
    if (id == kMode)
        return {offsetof(SeparatorData, Mode), kFeatureTransparencySeparator,
                kFeatureTransparencySeparator};
    return {offsetof(SeparatorData, Source), kFeatureTransparencySeparatorSource,
            kFeaturePaperSource};
}

// Mode 0 goes without a source, as it does in tickets, so the source list counts only for the
// other modes.
bool CFeatureOhpSeparator::IsUsed(BYTE id) const {
    return id != kSource || m_value.Mode != 0;
}
