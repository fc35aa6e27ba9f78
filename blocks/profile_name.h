// The name of a colour profile of the user's own. It comes from DEVMODEs, tickets and presets, and
// becomes part of a path and of the colour library's command text.
#pragma once

#include <string_view>

#include "blocks/colour_blocks.h"

inline constexpr std::size_t kMaxProfileName = std::size(ColorMatchingData{}.ProfileName) - 1;

// Whether it fits the settings and names a file, and nothing but that.
bool IsValidProfileName(std::u16string_view name);

// Empty when the settings have none that is valid.
std::u16string_view GetProfileName(const ColorMatchingData& matching);
