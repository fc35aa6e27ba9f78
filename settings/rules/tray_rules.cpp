// Installed trays against one another, and what trays hold against what they can feed.
#include <algorithm>

#include "settings/rules/rule_terms.h"

namespace {

// Trays that stand on others, from the last one down.
constexpr std::size_t kLastTray = kOptionalTrays - 1;

// The Type of entry 2, for example, lies at twice the entry size plus the offset of Type.
constexpr ConstraintField TrayOption(std::size_t entry, std::size_t offset) {
    return {kFeatureAdvancedTrayOptions, entry * sizeof(AdvancedTrayOptionEntry) + offset};
}

}  // namespace

void CheckOptionalTrays(const RuleTerms& rule) {
    if (rule.IsLocked(kFeatureOptionalTray)) return;
    auto trays = ReadBlock<OptionalTrayData>(&rule.settings, kFeatureOptionalTray);
    // Trays are corrected in place, so a lower one is checked against the values already picked
    // for those above. With four trays the loop visits 3, 2 and 1; index 0 isn't checked, and
    // stopping there keeps the unsigned counter from wrapping.
    for (std::size_t tray = kLastTray; tray > 0; --tray) {
        WORD& value = trays.Trays[tray];
        const DWORD id = kTrayFeatures[tray];
        // If no allowed value can be picked, the tray keeps what it has.
        if (rule.settings.IsConstrainedByOptionalTrays(id, value, trays))
            value = rule.settings.PickValueAllowedByOptionalTrays(id, value, trays).value_or(value);
    }
    rule.ForceBlock(WholeBlock<OptionalTrayData>(kFeatureOptionalTray), trays);
}

void CheckTrayOptions(const RuleTerms& rule) {
    CDevModeStates& settings = rule.settings;
    std::vector<AdvancedTrayOptionEntry> entries = settings.GetTrayOptions();
    if (entries.empty() || rule.IsLocked(kFeatureAdvancedTrayOptions)) return;

    constexpr std::size_t source = offsetof(AdvancedTrayOptionEntry, Source);
    // Sets one field of an entry to kAnyPaper in the local list, writes the list to the scratch
    // copy, then restores that field. The whole list has to go, since the feature's data is
    // written as one block.
    const auto forceAny = [&](std::size_t entry, WORD AdvancedTrayOptionEntry::*value,
                              std::size_t offset, std::size_t cause) {
        entries[entry].*value = kAnyPaper;
        rule.manager.GetScratchCopy()->SetFeatureData(
            kFeatureAdvancedTrayOptions, entries.data(),
            static_cast<DWORD>(entries.size() * sizeof(AdvancedTrayOptionEntry)));
        // A mark makes the field another value, and so the tray another tray without a name.
        if (rule.Restore(TrayOption(entry, offset)) && cause != source)
            rule.Mark(TrayOption(entry, cause));
    };

    constexpr std::size_t size = offsetof(AdvancedTrayOptionEntry, Size);
    constexpr std::size_t type = offsetof(AdvancedTrayOptionEntry, Type);
    const OutputPaper paper = settings.GetOutputPaper();
    const WORD usedSource = settings.Value(kFeaturePaperSource);
    const WORD usedType = settings.Value(kFeaturePaperType);
    const auto holds = [](WORD held, WORD used) { return held == kAnyPaper || held == used; };

    for (std::size_t i = 0; i < entries.size(); ++i) {
        // A reference, not a copy: what forceAny changes is seen by the later checks in the same
        // round.
        const AdvancedTrayOptionEntry& entry = entries[i];
        // A job that is fitted to another paper than its tray holds no longer follows the tray.
        if (paper.fitted && entry.Source == usedSource &&
            !(holds(entry.Size, paper.size) && holds(entry.Type, usedType)))
            rule.manager.Reset(field::kTrayPaper, false, true);

        // A size that the source can't take becomes kAnyPaper, and the check of type against size
        // below is then skipped.
        if (entry.Size != kAnyPaper &&
            settings.IsValueConstrainedByPaperSize(kFeaturePaperSource, entry.Source, entry.Size))
            forceAny(i, &AdvancedTrayOptionEntry::Size, size, source);
        if (entry.Type != kAnyPaper &&
            settings.IsValueConstrained(kFeaturePaperSource, entry.Source, kFeaturePaperType,
                                        entry.Type))
            forceAny(i, &AdvancedTrayOptionEntry::Type, type, source);
        // Here type and size each suit the source but not one another: the type gives way and the
        // size is marked as its cause.
        if (entry.Type != kAnyPaper && entry.Size != kAnyPaper &&
            settings.IsValueConstrainedByPaperSize(kFeaturePaperType, entry.Type, entry.Size))
            forceAny(i, &AdvancedTrayOptionEntry::Type, type, size);
    }
}
