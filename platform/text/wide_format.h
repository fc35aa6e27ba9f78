// The formatter: printf's conversions with typed arguments, for texts of the code itself. Texts
// that come from the configuration are data and never act as its format.
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "platform/types/basic_types.h"

// One argument, as it was given; the conversion decides how much of it is written.
class FormatArgument {
public:
    FormatArgument(LPCWSTR text);  // null is written as "(null)"
    FormatArgument(std::u16string_view text) : kind_(Kind::Text), text_(text) {}
    FormatArgument(const std::u16string& text) : kind_(Kind::Text), text_(text) {}
    FormatArgument(int number) : bits_(static_cast<ULONGLONG>(number)) {}
    FormatArgument(unsigned number) : bits_(number) {}
    FormatArgument(long number) : bits_(static_cast<ULONGLONG>(number)) {}
    FormatArgument(unsigned long number) : bits_(number) {}
    FormatArgument(long long number) : bits_(static_cast<ULONGLONG>(number)) {}
    FormatArgument(unsigned long long number) : bits_(number) {}
    FormatArgument(double number) : kind_(Kind::Real), real_(number) {}
    FormatArgument(const void* pointer) : bits_(reinterpret_cast<ULONG_PTR>(pointer)) {}
    FormatArgument(const char*) = delete;  // narrow text has to be converted first

private:
    friend class Formatter;
    enum class Kind { Text, Number, Real };

    Kind kind_ = Kind::Number;
    ULONGLONG bits_ = 0;
    double real_ = 0;
    std::u16string_view text_;
};

std::u16string FormatArguments(std::u16string_view format,
                               std::initializer_list<FormatArgument> arguments);

// Format(u"%s: %d of %u\n", name, number, count)
//
//   %s %c %%                 text, one unit, the sign itself
//   %d %u %ld %lu %x %X      the low 32 bits of a number, handle or pointer
//   %hd %hu, %I64d %I64u     16 and 64 bits
//   %p                       all digits of a pointer
//   %f                       six decimals, "." in every locale
//
// with "-" and "0", a width and a precision. A conversion without an argument stays as written.
template <class... Arguments>
std::u16string Format(std::u16string_view format, const Arguments&... arguments) {
    return FormatArguments(format, {FormatArgument(arguments)...});
}

// Copies a text with its terminator; false, and an empty buffer, when it doesn't fit.
bool CopyText(LPWSTR buffer, std::size_t room, std::u16string_view text);

// Format for buffers of a fixed length: never cuts, but answers false when the text doesn't fit.
template <std::size_t room, class... Arguments>
bool FormatInto(WCHAR (&buffer)[room], std::u16string_view format, const Arguments&... arguments) {
    return CopyText(buffer, room, Format(format, arguments...));
}
