// Pictures of built-in presets, which printer descriptions name by a word.
#pragma once

#include <string_view>

#include "platform/types/basic_types.h"

inline constexpr WORD kLastUsedPresetIcon = 2135;

// 0, no picture, for an unknown word.
WORD GetPresetIconId(std::u16string_view word);
