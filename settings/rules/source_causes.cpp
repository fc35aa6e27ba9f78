/*
 * Deals with the settings that forbid a paper source, either by putting them back or by marking
 * them as causes, driven by the same conflict flags.
 */
#include "settings/rules/source_causes.h"

namespace {

constexpr ConstraintField kTrays = WholeBlock<OptionalTrayData>(kFeatureOptionalTray);

}  // namespace

bool RestoreSourceCauses(const RuleTerms& rule, const SourceConflicts& conflicts, bool fitted) {
    // Paper is reset only when it conflicts; the later |= lines still run after it succeeded.
    bool changed = conflicts.paper && rule.manager.ResetPaperSize(fitted);
    if (conflicts.type) changed |= rule.Restore(kFeaturePaperType);
    if (conflicts.trays) changed |= rule.Restore(kTrays);
    return changed;
}

void MarkSourceCauses(const RuleTerms& rule, const SourceConflicts& conflicts,
                      const ConstraintField& paper, const ConstraintField& type) {
    rule.MarkIf(conflicts.paper, paper);
    rule.MarkIf(conflicts.type, type);
    rule.MarkIf(conflicts.trays, kTrays);
    if (conflicts.manualFeeder) rule.Record(kReasonSetMPManualFeeder);
}
