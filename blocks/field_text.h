// Texts in the fixed character fields of stored records.
#pragma once

#include <algorithm>
#include <cstddef>
#include <string_view>

// The text up to its terminator, and never more than the field: a field that came from outside may
// lack the terminator, and a password may follow it.
template <std::size_t room>
std::u16string_view FieldText(const char16_t (&field)[room]) {
    return {field, static_cast<std::size_t>(std::find(field, field + room, u'\0') - field)};
}

// Stores a text, cut to the field. The rest becomes zeros, so that nothing of an older text stays.
template <std::size_t room>
void SetFieldText(char16_t (&field)[room], std::u16string_view text) {
    const std::size_t length = std::min(text.size(), room - 1);
    std::copy_n(text.begin(), length, field);
    std::fill(field + length, field + room, u'\0');
}
