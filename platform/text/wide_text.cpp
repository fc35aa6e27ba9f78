#include "platform/text/wide_text.h"

#include <locale.h>
#include <stdlib.h>
#include <wctype.h>

#include <algorithm>
#include <random>
#include <string>

namespace {

// Knows the characters of every script, and writes numbers as the C locale does. Never freed:
// static destructors of a module may still compare texts.
locale_t Characters() {
    static const locale_t locale = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return locale;
}

// No foreign letter becomes an ASCII one: the Kelvin sign in a file name isn't a "k".
WCHAR MapUnit(WCHAR unit, wint_t (*map)(wint_t, locale_t)) {
    const wint_t mapped = map(unit, Characters());
    const bool fits = mapped <= 0xFFFF && (mapped >= 0x80 || unit < 0x80);
    return fits ? static_cast<WCHAR>(mapped) : unit;
}

bool IsSpace(WCHAR unit) {
    return unit == u' ' || (unit >= u'\t' && unit <= u'\r');
}

int DigitValue(WCHAR unit) {
    if (iswdigit(unit)) return unit - u'0';
    const WCHAR small = unit | 0x20;
    return small >= u'a' && small <= u'z' ? small - u'a' + 10 : 36;
}

}  // namespace

LONG wcstol(LPCWSTR text, LPWSTR* end, int base) {
    if (end) *end = const_cast<LPWSTR>(text);
    if (!text) return 0;
    while (IsSpace(*text)) ++text;
    const bool negative = *text == u'-';
    if (negative || *text == u'+') ++text;
    if (base == 16 && text[0] == u'0' && (text[1] | 0x20) == u'x' && DigitValue(text[2]) < 16)
        text += 2;

    const LONGLONG limit = negative ? 0x80000000LL : 0x7FFFFFFFLL;
    const LPCWSTR first = text;
    LONGLONG number = 0;
    for (; DigitValue(*text) < base; ++text)
        number = std::min(limit, number * base + DigitValue(*text));
    if (end && text != first) *end = const_cast<LPWSTR>(text);
    return static_cast<LONG>(negative ? -number : number);
}

int _wtoi(LPCWSTR text) {
    return wcstol(text, nullptr, 10);
}

double _wtof(LPCWSTR text) {
    if (!text) return 0;
    while (IsSpace(*text)) ++text;
    std::string number;
    for (;
         *text && std::u16string_view(u"+-.0123456789eE").find(*text) != std::u16string_view::npos;
         ++text)
        number += static_cast<char>(*text);
    return strtod_l(number.c_str(), nullptr, Characters());
}

int RandomNumber() {
    thread_local std::minstd_rand numbers{std::random_device{}()};
    return std::uniform_int_distribution{0, 32767}(numbers);
}

bool iswdigit(WCHAR unit) {
    return unit >= u'0' && unit <= u'9';
}
bool iswalnum(WCHAR unit) {
    return iswalnum_l(unit, Characters()) != 0;
}
bool iswprint(WCHAR unit) {
    return unit >= 0x20 && (unit < 0x7F || unit > 0x9F);
}

WCHAR LowerUnit(WCHAR unit) {
    return MapUnit(unit, towlower_l);
}
WCHAR UpperUnit(WCHAR unit) {
    return MapUnit(unit, towupper_l);
}

LPWSTR CharLowerW(LPWSTR text) {
    for (LPWSTR unit = text; unit && *unit; ++unit) *unit = LowerUnit(*unit);
    return text;
}

LPWSTR CharUpperW(LPWSTR text) {
    for (LPWSTR unit = text; unit && *unit; ++unit) *unit = UpperUnit(*unit);
    return text;
}

int wcscmp(LPCWSTR first, LPCWSTR second) {
    return std::u16string_view(first).compare(second);
}

int lstrcmpW(LPCWSTR first, LPCWSTR second) {
    if (!first || !second) return (first != nullptr) - (second != nullptr);
    return wcscmp(first, second);
}

int CompareNoCase(std::u16string_view first, std::u16string_view second) {
    const std::size_t common = std::min(first.size(), second.size());
    for (std::size_t i = 0; i < common; ++i) {
        if (first[i] == second[i]) continue;
        const int difference = UpperUnit(first[i]) - UpperUnit(second[i]);
        if (difference != 0) return difference;
    }
    return (first.size() > second.size()) - (first.size() < second.size());
}

bool EqualNoCase(std::u16string_view first, std::u16string_view second) {
    return first.size() == second.size() && CompareNoCase(first, second) == 0;
}
