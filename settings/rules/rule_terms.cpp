#include "settings/rules/rule_terms.h"

#include <cstring>

WORD RuleTerms::ScratchValue(const SettingField& field) const {
    return ReadField(manager.GetScratchCopy(), field);
}

bool RuleTerms::RestoreOneOf(const SettingField& own, const SettingField& other) const {
    const bool locked = IsLocked(own.feature);
    const bool changed = Restore(locked ? other : own);
    MarkIf(changed, locked ? own : other);
    return changed;
}
