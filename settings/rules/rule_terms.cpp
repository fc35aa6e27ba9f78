#include "settings/rules/rule_terms.h"

#include <cstring>

WORD RuleTerms::ScratchValue(const ConstraintField& field) const {
    return ReadField(manager.GetScratchCopy(), field);
}

bool RuleTerms::RestoreOneOf(const ConstraintField& own, const ConstraintField& other) const {
    const bool locked = IsLocked(own.feature);
    const bool changed = Restore(locked ? other : own);
    MarkIf(changed, locked ? own : other);
    return changed;
}
