// Features by name: descriptions, presets and reset buttons name them, settings number them.
#pragma once

#include <string_view>

#include "interfaces/feature_ids.h"
#include "platform/types/basic_types.h"

class FeatureIdNameMap {
public:
    // Empty for an id without a name.
    static LPCWSTR GetName(DWORD id);
};

// 0 for a name that no feature has.
DWORD FindFeatureIdByName(std::u16string_view name);
