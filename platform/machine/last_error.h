// The last error of each thread, and the system's texts for errors.
#pragma once

#include "platform/types/basic_types.h"
#include "platform/types/result_codes.h"

// Successful calls leave it as it is.
DWORD GetLastError();
void SetLastError(DWORD code);

inline constexpr DWORD FORMAT_MESSAGE_ALLOCATE_BUFFER = 0x100;
inline constexpr DWORD FORMAT_MESSAGE_FROM_SYSTEM = 0x1000;

// With both flags: `text` is an LPWSTR* in disguise and receives a text to be freed by LocalFree.
// The text has its own line end. Answers with its length, 0 for a code without one.
DWORD FormatMessageW(DWORD flags, const void* source, DWORD code, DWORD language, LPWSTR text,
                     DWORD room, void* arguments);
