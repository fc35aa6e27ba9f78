// Values that belong to a printer and are shared by all its users.
#pragma once

#include "platform/types/basic_types.h"
#include "platform/types/result_codes.h"

// All calls answer with an error code: 0 done, 2 no such value, 5 opened for reading only, 6 null
// printer, 29 and 30 the store has failed to write or to read.

// Other than in the registry, asking for the size without a buffer answers 234.
DWORD GetPrinterDataExW(HANDLE printer, LPCWSTR key, LPCWSTR name, DWORD* type, BYTE* data,
                        DWORD size, DWORD* needed);
DWORD SetPrinterDataExW(HANDLE printer, LPCWSTR key, LPCWSTR name, DWORD type, const BYTE* data,
                        DWORD size);
DWORD DeletePrinterDataExW(HANDLE printer, LPCWSTR key, LPCWSTR name);
