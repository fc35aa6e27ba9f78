// The processes behind windows.
#pragma once

#include "platform/machine/handles.h"

DWORD GetCurrentProcessId();

// Answers with the window's thread; 0 without a window. Windows belong to this process unless the
// machine's facts name another.
DWORD GetWindowThreadProcessId(HWND window, DWORD* processId);

inline constexpr DWORD PROCESS_QUERY_INFORMATION = 0x400;
HANDLE OpenProcess(DWORD access, BOOL inherit, DWORD processId);  // null when it can't be opened

// Whether it is a 32-bit process. Found at run time, as an entry of "kernel32".
BOOL IsWow64Process(HANDLE process, BOOL* is32Bit);
