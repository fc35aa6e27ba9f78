// What forbids a paper source: put back when the source stays, else marked as the cause.
#pragma once

#include "settings/rules/rule_terms.h"

// The manual feeder isn't a setting, so it can't go back.
bool RestoreSourceCauses(const RuleTerms& rule, const SourceConflicts& conflicts, bool fitted);

// Covers and end pages can have a paper and a type of their own.
void MarkSourceCauses(const RuleTerms& rule, const SourceConflicts& conflicts,
                      const ConstraintField& paper, const ConstraintField& type);
