// Output bin and output option.
#include "settings/rules/rule_terms.h"
#include "settings/states/value_pickers.h"

namespace {

// Sorting, scaling and layout: one of them goes back, the others may then be allowed again.
bool RestoreOnePageSetting(const RuleTerms& rule, const BinConflicts& conflicts) {
    // Only the first conflict in this order is solved per call. A percentage goes to 100, fit to
    // page becomes percentage scaling, and the layout goes back only if none of the others
    // conflicts.
    if (conflicts.partners.back()) return rule.Restore(kBinPartners.back());
    if (conflicts.percentScaling) return rule.Force(field::kScalingPercentage, 100);
    if (conflicts.fitToPage) return rule.Force(kFeatureScaling, kScalingPercentage);
    return conflicts.layout && rule.Restore(kFeatureLayoutOptions);
}

void RestoreBinPartners(const RuleTerms& rule, const BinConflicts& conflicts, bool fitted) {
    bool changed = rule.manager.ResetMediaFields(conflicts.media, fitted);
    // Stops before the last partner, which RestoreOnePageSetting handles together with scaling and
    // layout.
    for (std::size_t i = 0; i + 1 < kBinPartners.size(); ++i)
        if (conflicts.partners[i]) changed |= rule.Restore(kBinPartners[i]);
    changed |= RestoreOnePageSetting(rule, conflicts);
    rule.MarkIf(changed, kFeatureOutputBin);
}

void MarkBinPartners(const RuleTerms& rule, const BinConflicts& conflicts, bool fitted) {
    // Here all partners are looked at, the last one included, since marking changes no setting. Of
    // scaling and layout just one is marked, in the same order in which they would go back.
    for (std::size_t i = 0; i < kBinPartners.size(); ++i)
        rule.MarkIf(conflicts.partners[i], kBinPartners[i].feature);
    if (conflicts.percentScaling)
        rule.Mark(field::kScalingPercentage);
    else if (conflicts.fitToPage)
        rule.Mark(kFeatureScaling);
    else
        rule.MarkIf(conflicts.layout, kFeatureLayoutOptions);
    rule.manager.MarkMediaFields(conflicts.media, fitted);
}

}  // namespace

void CheckOutputBin(const RuleTerms& rule) {
    CDevModeStates& settings = rule.settings;
    const OutputBinContext context = settings.GetOutputBinContext();
    const BinConflicts conflicts =
        settings.FindBinConflicts(settings.Value(kFeatureOutputBin), context);
    if (!conflicts.Any()) return;

    const bool fitted = context.media.paper.fitted;
    if (rule.IsLocked(kFeatureOutputBin)) {
        RestoreBinPartners(rule, conflicts, fitted);
        return;
    }
    // The fallback bin is offered as the preferred one. If no bin suits the job, or the bin
    // doesn't change, the conflict stays unmarked.
    const auto bin = settings.PickOutputBin(context, rule.ScratchValue(kFeatureOutputBin));
    if (bin && rule.ForceBlock(kFeatureOutputBin, *bin)) MarkBinPartners(rule, conflicts, fitted);
}

// The option belongs to jobs that are fitted to another paper.
void CheckOutputOption(const RuleTerms& rule) {
    Reasons reasons;
    if (rule.IsConstrainedBySettings(kFeatureOutputOption, reasons)) {
        // It follows the scaling and goes back with it: nothing that the user needs to hear of.
        WriteFeatureWord(&rule.settings, kFeatureOutputOption, 1);
        return;
    }
    // Target may be null and is tested before its use. The reset below applies only if those
    // settings fit a normal layout to another paper and the printer doesn't fix the option.
    const bool wasFitted = rule.target && rule.settings.HasPsFitPage() &&
                           rule.target->IsFitToOtherPaper(nullptr) && rule.target->IsNormalLayout();
    if (wasFitted && reasons.Single() != kReasonPreinstalledFeature)
        rule.manager.Reset(kFeatureOutputOption, false, true);
}
