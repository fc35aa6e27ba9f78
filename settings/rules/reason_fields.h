// Which setting each reason asks the user to change.
#pragma once

#include <optional>

#include "interfaces/feature_reasons.h"
#include "settings/states/setting_fields.h"

// Nothing for reasons that lie outside of the settings: ports, drivers, rights.
std::optional<ConstraintField> GetConstraintField(DWORD reason);
