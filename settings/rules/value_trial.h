// What validation would do to a value.
#pragma once

#include "interfaces/lists.h"
#include "settings/states/setting_fields.h"

class IDevMode;

// Writes the value and validates, as after a change of the trigger. kValueFree, kValueChangesOthers
// or kValueRefused; the settings keep whatever validation left in them, so callers give a copy.
DWORD ProbeFeatureValue(IDevMode* settings, const ConstraintField& field, const void* value,
                        FeatureReasonList* reasons, DWORD trigger);
