// What the user's and the system's locale say, and dates and times in the user's.
#pragma once

#include "platform/types/structures.h"

using LCID = DWORD;
inline constexpr LCID LOCALE_USER_DEFAULT = 0x400;
inline constexpr LCID LOCALE_SYSTEM_DEFAULT = 0x800;

using LCTYPE = DWORD;
inline constexpr LCTYPE LOCALE_ICOUNTRY = 5;
inline constexpr LCTYPE LOCALE_IDEFAULTLANGUAGE = 9;  // as a hexadecimal number
inline constexpr LCTYPE LOCALE_SDECIMAL = 14;
inline constexpr LCTYPE LOCALE_IPAPERSIZE = 0x100A;
inline constexpr DWORD LOCALE_NOUSEROVERRIDE = 0x80000000;

// Always gives text, and answers with its length including the terminator: 0 when it can't be read
// or doesn't fit.
int GetLocaleInfoW(LCID locale, LCTYPE type, LPWSTR buffer, int room);

// In the locale's default format, the only one there is; answers likewise. Without a time: now.
int GetTimeFormatW(LCID locale, DWORD flags, const SYSTEMTIME* time, LPCWSTR format, LPWSTR buffer,
                   int room);
int GetDateFormatW(LCID locale, DWORD flags, const SYSTEMTIME* date, LPCWSTR format, LPWSTR buffer,
                   int room);
