// Results and last errors of the platform.
#pragma once

#include "platform/types/basic_types.h"

inline constexpr DWORD ERROR_SUCCESS = 0;
inline constexpr DWORD ERROR_FILE_NOT_FOUND = 2;
inline constexpr DWORD ERROR_PATH_NOT_FOUND = 3;
inline constexpr DWORD ERROR_ACCESS_DENIED = 5;
inline constexpr DWORD ERROR_INVALID_HANDLE = 6;
inline constexpr DWORD ERROR_NOT_ENOUGH_MEMORY = 8;
inline constexpr DWORD ERROR_BAD_ENVIRONMENT = 10;
inline constexpr DWORD ERROR_INVALID_DATA = 13;
inline constexpr DWORD ERROR_WRITE_FAULT = 29;
inline constexpr DWORD ERROR_READ_FAULT = 30;
inline constexpr DWORD ERROR_INVALID_PARAMETER = 87;
inline constexpr DWORD ERROR_MORE_DATA = 234;

constexpr HRESULT ResultCode(DWORD code) {
    return static_cast<HRESULT>(code);
}

// An error code as a result, and the code in such a result.
constexpr HRESULT HRESULT_FROM_WIN32(DWORD error) {
    return error == ERROR_SUCCESS ? 0 : ResultCode(0x80070000 | (error & 0xFFFF));
}
constexpr DWORD HRESULT_CODE(HRESULT result) {
    return static_cast<DWORD>(result) & 0xFFFF;
}

inline constexpr HRESULT S_OK = 0;
inline constexpr HRESULT S_FALSE = 1;
inline constexpr HRESULT S_PT_NO_CONFLICT = 0x00040001;  // a print ticket needed no change
inline constexpr HRESULT E_NOINTERFACE = ResultCode(0x80004002);
inline constexpr HRESULT E_POINTER = ResultCode(0x80004003);
inline constexpr HRESULT E_FAIL = ResultCode(0x80004005);
inline constexpr HRESULT REGDB_E_CLASSNOTREG = ResultCode(0x80040152);
inline constexpr HRESULT CO_E_CLASSSTRING = ResultCode(0x800401F3);
inline constexpr HRESULT E_OUTOFMEMORY = ResultCode(0x8007000E);
inline constexpr HRESULT E_INVALIDARG = ResultCode(0x80070057);

constexpr bool SUCCEEDED(HRESULT result) {
    return result >= 0;
}
constexpr bool FAILED(HRESULT result) {
    return result < 0;
}
