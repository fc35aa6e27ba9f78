// Wide text read and compared: numbers in it, classes of its characters, letter case.
#pragma once

#include <string_view>

#include "platform/types/basic_types.h"

// Numbers. Leading white space and one sign are taken, reading stops at the first other character,
// no digit gives 0, and a number out of range gives the nearest limit.
int _wtoi(LPCWSTR text);
LONG wcstol(LPCWSTR text, LPWSTR* end, int base);  // base 10, or 16 with or without "0x"
double _wtof(LPCWSTR text);                        // the decimal point is "." in every locale

// 0 to 32767, as the runtime's rand gives it on the platform.
int RandomNumber();

// Characters, as UTF-16 units.
bool iswdigit(WCHAR unit);  // 0 to 9 only
bool iswalnum(WCHAR unit);  // letters and digits of any script
bool iswprint(WCHAR unit);  // everything but control characters

// Letter case maps one unit to one unit, so the length of a text stays.
WCHAR LowerUnit(WCHAR unit);
WCHAR UpperUnit(WCHAR unit);
LPWSTR CharLowerW(LPWSTR text);  // in place
LPWSTR CharUpperW(LPWSTR text);

// By code units.
int wcscmp(LPCWSTR first, LPCWSTR second);
int lstrcmpW(LPCWSTR first, LPCWSTR second);  // null sorts before every text

int CompareNoCase(std::u16string_view first, std::u16string_view second);
bool EqualNoCase(std::u16string_view first, std::u16string_view second);

// Order of maps whose keys match without case.
struct LessNoCase {
    using is_transparent = void;
    bool operator()(std::u16string_view first, std::u16string_view second) const {
        return CompareNoCase(first, second) < 0;
    }
};
