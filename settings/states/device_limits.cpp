// Limits of the device: custom papers, copies, and where it puts the staple.
#include <algorithm>
#include <vector>

#include "blocks/block_access.h"
#include "core/arrays.h"
#include "printer/model_records.h"
#include "printer/paper_lists.h"
#include "settings/states/dev_mode_states.h"

namespace {

// Stands in when the model gives no maximum, or one that isn't positive.
constexpr int kUsualMaxCopies = 999;

// The way a device feeds paper when it staples. Other modes need no warning.
bool IsKnownStapleMode(int mode) {
    // GetTrayStapleWarning splits the modes at 4, so without this gate a mode such as 0 or 3 would
    // be treated as one of the first kind.
    return mode == 1 || mode == 2 || mode == 4 || mode == 5;
}

}  // namespace

// --- Custom papers ---

// The model forbids a setting for custom papers, and may name limits within which it is allowed.
bool CDevModeStates::CheckCustomPaperLimits(bool constrained, const ConfigConstraint* record,
                                            WORD size) {
    // The incoming answer is handed back unchanged whenever the limits or the paper's measures
    // can't be found. The record may be null.
    const ConfigAttribute* limitsName = record ? record->FindAttribute(u"CUSTOMPAPER") : nullptr;
    const ConfigElement* limits = m_configurator->GetFeatureNode(kFeatureCustomPaper);
    if (!limitsName || !limits) return constrained;
    // The attribute holds a number that selects an item of the custom paper feature, and that item
    // carries the limits.
    const ConfigItem* item = limits->FindItemByValue(limitsName->GetInt());
    if (!item) return constrained;

    PaperSizeData paper;
    // The free custom paper has its measures in the settings; other sizes are looked up among the
    // stored custom papers. A size found in neither place isn't custom, and limits don't apply to
    // it.
    if (size == kFreeCustomPaper) {
        if (!ReadBlock(this, kFeaturePaperSize, paper)) return constrained;
    } else if (const auto stored = FindCustomPaper(m_configurator, size)) {
        paper = *stored;
    } else {
        return constrained;
    }

    // From here the limits alone decide: a paper within them lifts a constraint, and one outside
    // them is constrained even if the caller passed false.
    return !GetCustomPaperLimits(limits, item).Allow(paper);
}

// --- Copies ---

int GetMaxCopies(IConfigurator* configurator, DWORD featureId) {
    const ConfigElement* element = configurator->GetFeatureNode(featureId);
    const int maximum = element ? element->GetIntAttribute(u"MAX") : 0;
    return maximum > 0 ? maximum : kUsualMaxCopies;
}

CopyLimits CDevModeStates::GetMaxCopies() const {
    const auto maximum = [this](DWORD id) {
        // The qualifier is needed because the member of the same name hides the free function.
        return static_cast<DWORD>(::GetMaxCopies(m_configurator, id));
    };
    CopyLimits limits{maximum(kFeatureColorCopies), maximum(kFeatureGrayCopies),
                      maximum(kFeatureCopies)};
    // Without a maximum of its own, the total would be the usual 999. With 500 colour and 300 gray
    // copies it becomes 800 instead.
    if (HasColorAndGrayCopies() && GetModelNumber(kFeatureCopies, u"MAX") == 0)
        limits.total = limits.color + limits.gray;
    return limits;
}

// --- Staples ---

DWORD CDevModeStates::GetTrayStapleWarning(const TrayFeedEntry* entry, int stapleMode,
                                           BYTE* matched) {
    *matched = entry->Size == Value(kFeaturePaperSize);
    // The match is written before the mode is tested, so a caller can tell a tray with other paper
    // from one that needs no warning.
    if (!*matched || !IsKnownStapleMode(stapleMode)) return kNoStapleWarning;
    // Devices of the second kind staple at the other edge of the sheet.
    const bool otherEdge = stapleMode >= 4;
    const bool landscape = GetSheetOrientation() == kLandscape;
    const bool longEdgeFeed = entry->Feed != 0;
    // In modes 1 and 2, long-edge feed warns for landscape and short-edge feed for portrait. In
    // modes 4 and 5 it is the other way round.
    if (longEdgeFeed) return landscape != otherEdge ? kLongEdgeFeedWarning : kNoStapleWarning;
    return landscape == otherEdge ? kShortEdgeFeedWarning : kNoStapleWarning;
}

DWORD CDevModeStates::GetStaplePositionWarning() {
    if (!HasFeature(kFeatureStapleModeVerification)) return kNoStapleWarning;
    const WORD paper = Value(kFeaturePaperSize);
    if (paper != kPaperA4 && paper != kPaperLetter) return kNoStapleWarning;
    if (Value(kFeatureStapler) == 0) return kNoStapleWarning;
    const int mode = m_configurator->GetStapleMode();
    if (!IsKnownStapleMode(mode)) return kNoStapleWarning;

    WORD count = 0;
    // The first call asks for the count alone, the second fills the table.
    if (!m_configurator->GetTrayFeedTable(nullptr, &count) || count == 0) return kNoStapleWarning;
    std::vector<TrayFeedEntry> trays(count);
    if (!m_configurator->GetTrayFeedTable(trays.data(), &count)) return kNoStapleWarning;
    // The second call may report another count. Fewer entries drop the unfilled rest; the minimum
    // keeps a larger count from adding blank ones.
    trays.resize(std::min<std::size_t>(count, trays.size()));
    // The result points into the vector, which must not be resized from here on.
    const auto findTray = [&trays](LONGLONG source) {
        const auto found = std::find_if(trays.begin(), trays.end(), [source](const auto& tray) {
            return tray.Source == source;
        });
        return found == trays.end() ? nullptr : &*found;
    };

    BYTE matched = 0;
    const WORD source = Value(kFeaturePaperSource);
    // With a fixed source only its own tray matters. A source that the table doesn't list gives no
    // warning.
    if (source != kAutomaticSource) {
        const TrayFeedEntry* tray = findTray(source);
        return tray ? GetTrayStapleWarning(tray, mode, &matched) : kNoStapleWarning;
    }

    // The printer takes any tray with the paper: one that staples well is enough. The others don't
    // count.
    DWORD warning = kNoStapleWarning;
    ValueList sources;
    GetVisibleOptions(kFeaturePaperSource, &sources);
    for (const LONGLONG offered : sources) {
        const TrayFeedEntry* tray = findTray(offered);
        if (!tray) continue;
        const DWORD found = GetTrayStapleWarning(tray, mode, &matched);
        // This must come before the next test: a tray with other paper also returns no warning and
        // would otherwise end the search as a good one.
        if (!matched) continue;
        if (found == kNoStapleWarning) return kNoStapleWarning;
        warning = found;
    }
    // The warning of the last matching tray, or none when no offered tray holds the paper.
    return warning;
}
