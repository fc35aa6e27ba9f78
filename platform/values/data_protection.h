// Encrypts bytes so that only the current user gets them back.
#pragma once

#include "platform/types/basic_types.h"

struct DATA_BLOB {
    DWORD cbData;
    BYTE* pbData;
};

inline constexpr DWORD CRYPTPROTECT_UI_FORBIDDEN = 0x1;

// The bytes that come out are freed with LocalFree. Nothing is ever asked of the user; description,
// entropy and prompt must be null. After a failure the last error tells why: ERROR_ACCESS_DENIED
// without the user's key, ERROR_INVALID_DATA for bytes that were changed or are another user's.
BOOL CryptProtectData(const DATA_BLOB* plain, LPCWSTR description, const DATA_BLOB* entropy,
                      void* reserved, void* prompt, DWORD flags, DATA_BLOB* sealed);
BOOL CryptUnprotectData(const DATA_BLOB* sealed, LPWSTR* description, const DATA_BLOB* entropy,
                        void* reserved, void* prompt, DWORD flags, DATA_BLOB* plain);
