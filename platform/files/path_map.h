// Where the platform's paths lie on the host system.
#pragma once

#include <string>
#include <string_view>

#include "platform/types/basic_types.h"

// Each drive letter is a folder. Names match without case, slash and backslash are the same, and
// ".." never leaves the drive. What doesn't exist yet keeps its name as written. Empty for paths
// that lie nowhere: without a drive, on a missing one, or of 260 characters and more.
std::string HostPath(std::u16string_view path);

// A name as a folder of the host system spells it. An exact match wins over one that differs in
// case.
std::string HostName(const std::string& folder, std::u16string_view name);

inline constexpr UINT DRIVE_NO_ROOT_DIR = 1;
inline constexpr UINT DRIVE_REMOVABLE = 2;
inline constexpr UINT DRIVE_FIXED = 3;
UINT GetDriveTypeW(LPCWSTR root);

// Both answer with the length of the text, or with the room needed when it doesn't fit.
UINT GetWindowsDirectoryW(LPWSTR buffer, UINT room);  // without a backslash at the end
// 0 for a path without a drive. `name` receives the place of the last part.
DWORD GetFullPathNameW(LPCWSTR path, DWORD room, LPWSTR buffer, LPWSTR* name);
