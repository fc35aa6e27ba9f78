// What the option for a value is called: by the keyword map, or by the model's item.
#pragma once

#include <optional>

#include "platform/types/basic_types.h"
#include "printticket/ps_names.h"

struct OptionName : PrintSchemaName {
    bool isModelName = false;
};

// The map's keyword, unless the model gives the item one. Without either it is the item's own name;
// nothing for a value that both don't know.
std::optional<OptionName> FindOptionName(DWORD featureId, int value, const ConfigItem* item,
                                         bool digitPrefix);
