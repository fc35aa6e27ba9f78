/*
 * Holds the longer helpers of the rules: they read fallback values from the manager's scratch copy
 * and put settings back through the manager, marking only after a real change.
 */
#include "settings/rules/rule_terms.h"

#include <cstring>

WORD RuleTerms::ScratchValue(const ConstraintField& field) const {
    return ReadField(manager.GetScratchCopy(), field);
}

bool RuleTerms::RestoreConstrained(const ConstraintField& field, const Reasons& reasons) const {
    const bool isPreinstalled = reasons.Single() == kReasonPreinstalledFeature;
    // Leaves before the reset, so neither value nor marks change.
    if (isPreinstalled && settings.HasCapability(kCapabilityLockMode)) return false;
    if (!manager.Reset(field, true, !isPreinstalled)) return false;
    manager.MarkReasons(reasons);
    return true;
}

bool RuleTerms::RestoreOneOf(const ConstraintField& own, const ConstraintField& other) const {
    // Asked once, before the reset, so that the setting that goes back and the one that is marked
    // are sure to be different ones.
    const bool locked = IsLocked(own.feature);
    const bool changed = Restore(locked ? other : own);
    MarkIf(changed, locked ? own : other);
    return changed;
}
