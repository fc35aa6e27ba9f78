// Texts written into buffers of a caller's.
#pragma once

#include <algorithm>
#include <string_view>

#include "platform/types/basic_types.h"

// Cut to the room, always with a terminator.
inline void PutText(std::u16string_view text, LPWSTR buffer, DWORD room) {
    if (!buffer || room == 0) return;
    const std::size_t length = std::min<std::size_t>(text.size(), room - 1);
    std::copy_n(text.begin(), length, buffer);
    buffer[length] = u'\0';
}

// The length goes in and out and counts the terminator; a null buffer asks for it.
inline void PutText(std::u16string_view text, LPWSTR buffer, DWORD* length) {
    if (buffer) PutText(text, buffer, *length);
    *length = static_cast<DWORD>(text.size() + 1);
}
