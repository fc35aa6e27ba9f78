// Wide text to narrow and back.
#pragma once

#include <string>
#include <string_view>

#include "platform/types/basic_types.h"

// Both code pages are UTF-8: the ANSI one needs no table of its own, and callers meet texts that
// take more bytes than characters.
inline constexpr UINT CP_ACP = 0;
inline constexpr UINT CP_UTF8 = 65001;

// What can't be converted becomes a replacement character.
std::u16string ToWide(std::string_view text);
std::string ToUtf8(std::u16string_view text);
