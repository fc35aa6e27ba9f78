// Programs started by a command line. Nothing outside the machine's table ever starts.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/machine/handles.h"

struct STARTUPINFOW {
    DWORD cb;
    LPWSTR lpReserved;
    LPWSTR lpDesktop;
    LPWSTR lpTitle;
    DWORD dwX;
    DWORD dwY;
    DWORD dwXSize;
    DWORD dwYSize;
    DWORD dwXCountChars;
    DWORD dwYCountChars;
    DWORD dwFillAttribute;
    DWORD dwFlags;
    WORD wShowWindow;
    WORD cbReserved2;
    BYTE* lpReserved2;
    HANDLE hStdInput;
    HANDLE hStdOutput;
    HANDLE hStdError;
};
static_assert(sizeof(STARTUPINFOW) == 104);
inline constexpr DWORD STARTF_USESHOWWINDOW = 1;

struct PROCESS_INFORMATION {
    HANDLE hProcess;
    HANDLE hThread;
    DWORD dwProcessId;
    DWORD dwThreadId;
};

// The program stands first in the command line. Both handles are the caller's to close.
BOOL CreateProcessW(LPCWSTR application, LPWSTR commandLine, void* processSecurity,
                    void* threadSecurity, BOOL inherit, DWORD flags, void* environment,
                    LPCWSTR folder, const STARTUPINFOW* startup, PROCESS_INFORMATION* process);

// Of a process that ended.
BOOL GetExitCodeProcess(HANDLE process, DWORD* exitCode);

// Blanks and tabs outside quotation marks part the arguments. Of backslashes before a quotation
// mark each pair gives one; a single one left over makes the mark a part of the text.
std::vector<std::u16string> SplitCommandLine(std::u16string_view line);
