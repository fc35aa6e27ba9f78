// The registry: typed values below keys. Names of keys and values match without case.
#pragma once

#include "platform/types/basic_types.h"
#include "platform/types/result_codes.h"

inline const HKEY HKEY_CLASSES_ROOT = reinterpret_cast<HKEY>(std::uintptr_t{0x80000000});
inline const HKEY HKEY_CURRENT_USER = reinterpret_cast<HKEY>(std::uintptr_t{0x80000001});
inline const HKEY HKEY_LOCAL_MACHINE = reinterpret_cast<HKEY>(std::uintptr_t{0x80000002});

inline constexpr DWORD KEY_READ = 0x20019;
inline constexpr DWORD KEY_WRITE = 0x20006;
inline constexpr DWORD KEY_ALL_ACCESS = 0xF003F;
inline constexpr DWORD REG_OPTION_NON_VOLATILE = 0;
inline constexpr DWORD REG_CREATED_NEW_KEY = 1;
inline constexpr DWORD REG_OPENED_EXISTING_KEY = 2;

inline constexpr DWORD REG_SZ = 1;
inline constexpr DWORD REG_BINARY = 3;
inline constexpr DWORD REG_DWORD = 4;

// All calls answer with an error code: 0 done, 2 no such key or value, 5 refused, 6 null key,
// 29 and 30 the store has failed to write or to read.

// The tree of HKEY_CURRENT_USER.
LONG RegOpenCurrentUser(DWORD access, HKEY* opened);
LONG RegOpenKeyExW(HKEY key, LPCWSTR path, DWORD options, DWORD access, HKEY* opened);
// Opens an existing key as well. Nothing can be created or written below HKEY_LOCAL_MACHINE.
LONG RegCreateKeyExW(HKEY key, LPCWSTR path, DWORD reserved, LPWSTR class_name, DWORD options,
                     DWORD access, void* security, HKEY* opened, DWORD* disposition);
LONG RegCloseKey(HKEY key);
// With its values. The key itself may not be open.
LONG RegDeleteKeyW(HKEY key, LPCWSTR path);

// Size: room in, stored size out. Without a buffer the size alone is told, and that is a success;
// with too small a buffer the answer is 234.
LONG RegQueryValueExW(HKEY key, LPCWSTR name, DWORD* reserved, DWORD* type, BYTE* data,
                      DWORD* size);
LONG RegSetValueExW(HKEY key, LPCWSTR name, DWORD reserved, DWORD type, const BYTE* data,
                    DWORD size);
LONG RegDeleteValueW(HKEY key, LPCWSTR name);
