// What the user reads when a setting isn't free.
#pragma once

#include <string>
#include <string_view>

#include "interfaces/lists.h"
#include "platform/types/basic_types.h"

class IConfigurator;

// Empty for a value that is no reason.
LPCWSTR GetFeatureReasonKey(DWORD reason);

// One text for all reasons: the one that outweighs the others, or a tip that lists them; then
// notices on paper and staples. Empty when no reason has a text.
std::u16string ComposeConflictMessage(const FeatureReasonList& reasons, IConfigurator* configurator,
                                      std::u16string_view section);
