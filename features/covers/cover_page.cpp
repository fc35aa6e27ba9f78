/*
 * Shows the cover record as up to five lists in a frame: sides, option, size, source and type. The
 * base class creates, fills and reads the lists; this code tells it which word of the record
 * belongs to each and where its values and names come from. Model flags remove paper lists, and
 * the chosen mode and option hide or disable others.
 */
#include "features/covers/cover_page.h"

#include "interfaces/configurator_interface.h"

namespace {

// The base finds a list by (id - 13) / 2, so 17 is index 2, and gives the caption the id before
// it. New ids must therefore be odd, and 21 is the last that fits.
enum : BYTE { kMode = 13, kOption = 15, kSize = 17, kSource = 19, kType = 21 };

// From this option on, pages of the document are printed on the covers, which then have their size.
constexpr WORD kFirstPrintedOption = 2;

}  // namespace

std::span<const SettingRow> CFeatureFrontBackCover::GetRows() const {
    static constexpr SettingRow kRows[] = {
        FrameRow(),
        ListRow(kMode, u"CoverMode", u"CoverModeCombo"),
        ListRow(kOption, u"CoverOption", u"CoverOptionCombo"),
        ListRow(kSize, u"CoverSize", u"CoverSizeCombo"),
        ListRow(kSource, u"CoverSource", u"CoverSourceCombo"),
        ListRow(kType, u"CoverType", u"CoverTypeCombo"),
    };
    return kRows;
}

bool CFeatureFrontBackCover::HasRow(BYTE id) const {
    switch (id) {
        case kSize:
            return HasModelFlag(u"PAPERSIZE");
        case kSource:
            return HasModelFlag(u"PAPERSOURCE");
        case kType:
            return HasModelFlag(u"PAPERTYPE");
        default:
            return true;
    }
}

ListField CFeatureFrontBackCover::GetField(BYTE id) const {
    switch (id) {
        case kOption:
            return {offsetof(CoverPageData, Option), kFeatureCoverOption, kFeatureCoverOption};
        case kSize:
            // The list reads and writes a single WORD at this offset, the first of the size
            // record. OnChosen brings the rest into line.
            return {offsetof(CoverPageData, Size), kFieldCoverSize, kFeaturePaperSize};
        case kSource:
            return {offsetof(CoverPageData, Source), kFieldCoverSource, kFeaturePaperSource};
        case kType:
            return {offsetof(CoverPageData, Type), kFieldCoverType, kFeaturePaperType};
        default:
            return {offsetof(CoverPageData, Mode), kFeatureCoverPage, kFeatureCoverPage};
    }
}

bool CFeatureFrontBackCover::IsUsed(BYTE id) const {
    return id != kSize || m_value.Option < kFirstPrintedOption;
}

// Without covers there is nothing to say of them.
bool CFeatureFrontBackCover::UpdateState(IDevMode* settings) {
    const bool hasChanged = CFeatureOfLists::UpdateState(settings);
    const bool showsRows = GetState() != kStateHidden && m_value.Mode != kCoverNone;
    ForEachList([&](BYTE id) {
        // The list of modes stays out of this, or the user could not turn covers on again after
        // choosing none.
        if (id == kMode) return;
        ShowControl(CaptionId(id), showsRows);
        ShowControl(id, showsRows);
    });
    return hasChanged;
}

// The record also says how long and wide the paper is.
void CFeatureFrontBackCover::OnChosen(BYTE id, CoverPageData& cover) {
    // Runs on the changed copy before the base passes it to Choose, so value and measurements are
    // stored together.
    if (id == kSize) GetConfigurator()->CompletePaperSize(&cover.Size);
}
