// What is on, where it takes more than one field of a block to tell.
#include "blocks/block_access.h"
#include "blocks/watermark_blocks.h"
#include "settings/states/dev_mode_states.h"

bool CDevModeStates::AreColorAndGrayCopiesSet() {
    return Value(kFeatureGrayCopies) != 0 && Value(kFeatureColorCopies) != 0;
}

bool CDevModeStates::IsGrayCopiesOn() {
    // The number of gray copies may remain set in a job without colour, where it doesn't count.
    return IsColorOn() && Value(kFeatureGrayCopies) != 0;
}

bool CDevModeStates::HasColorAndGrayCopies() const {
    return HasFeature(kFeatureColorCopies) && HasFeature(kFeatureGrayCopies);
}

bool CDevModeStates::IsOverlayActive(bool includeLoad) {
    const WORD mode = Value(kFeatureOverlay);
    return mode == kOverlayCreate || (includeLoad && mode == kOverlayLoad);
}

// A cover mode that the model doesn't know means no covers.
bool CDevModeStates::IsCoverPageOn(WORD minimumOption, WORD* option, WORD* mode) {
    const auto cover = ReadBlock<CoverPageData>(this, kFeatureCoverPage);
    if (cover.Mode == kCoverNone || cover.Option < minimumOption) return false;
    if (!GetConfigurator()->FindItem(kFeatureCoverPage, u"VALUE=%u", cover.Mode)) return false;
    // Both results may be left out by passing null. They are written only on success, so a caller
    // must not read them after false.
    if (option) *option = cover.Option;
    if (mode) *mode = cover.Mode;
    return true;
}

// The caller must pass a valid pointer. It is written only when the margins are on, and then tells
// which kind they are, even if the result is false.
bool CDevModeStates::HasDifferentBackMargins(bool* binding) {
    const auto margins = ReadBlock<ManualMarginData>(this, kFeatureManualMargin);
    if (margins.OnOff == 0) return false;
    *binding = margins.MarginType == kMarginBinding;
    // Each kind of margin has its own flag, and only that of the current kind counts. With binding
    // margins, BindingSame at 0 gives true whatever ShiftSame holds.
    return (*binding ? margins.BindingSame : margins.ShiftSame) == 0;
}

bool CDevModeStates::IsLevelAdjusted(int level) {
    // The levels are words in a row, so level 2 is read at byte 4.
    return Value({kFeatureAdjustmentLevels, level * sizeof(WORD)}) != kNeutralLevel;
}

bool CDevModeStates::AreLevelsAdjusted() {
    const auto levels = ReadBlock<AdjustmentLevelsData>(this, kFeatureAdjustmentLevels);
    return levels.Brightness != kNeutralLevel || levels.Contrast != kNeutralLevel ||
           AreColorLevelsAdjusted();
}

bool CDevModeStates::AreColorLevelsAdjusted() {
    const auto levels = ReadBlock<AdjustmentLevelsData>(this, kFeatureAdjustmentLevels);
    return levels.Saturation != kNeutralLevel || levels.Red != kNeutralLevel ||
           levels.Green != kNeutralLevel || levels.Blue != kNeutralLevel;
}

std::vector<AdvancedTrayOptionEntry> CDevModeStates::GetTrayOptions() {
    const DWORD size = GetFeatureData(kFeatureAdvancedTrayOptions, nullptr, 0);
    constexpr DWORD entrySize = sizeof(AdvancedTrayOptionEntry);
    // Rounded up, so that the whole block fits even with an incomplete entry at its end. If an
    // entry took 10 bytes, a block of 25 would get room for 3, and the resize below would leave 2.
    std::vector<AdvancedTrayOptionEntry> entries((size + entrySize - 1) / entrySize);
    GetFeatureData(kFeatureAdvancedTrayOptions, entries.data(), size);
    entries.resize(size / entrySize);  // a broken last one doesn't count
    return entries;
}
