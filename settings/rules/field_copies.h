// Copies, writes and counts single fields inside of features' blocks.
#pragma once

#include "interfaces/lists.h"
#include "settings/states/setting_fields.h"

class IDevMode;

// Both answer whether the target changed: it may not take the value. Nothing is copied from
// settings that have none.
bool CopyFeatureField(IDevMode* target, IDevMode* source, const ConstraintField& field);
bool ChangeFeatureField(IDevMode* target, const ConstraintField& field, const void* value);

// Answers whether the target held another value.
bool WriteFeatureField(IDevMode* target, const ConstraintField& field, const void* value);
inline bool WriteFeatureWord(IDevMode* target, const ConstraintField& field, WORD value) {
    return WriteFeatureField(target, field, &value);
}

bool HoldsField(IDevMode* settings, const ConstraintField& field, const void* value);

// Adds 1 to each byte of the field.
bool IncrementFieldCounters(IDevMode* target, const ConstraintField& field);

// Each id stands in the list once, the latest at the end.
void MoveIdToEnd(FeatureIdList* ids, CapabilityType id);
