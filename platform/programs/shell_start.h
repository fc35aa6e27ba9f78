// Programs, documents and addresses opened through the desktop's shell.
#pragma once

#include "platform/types/basic_types.h"
#include "platform/types/show_commands.h"

// The machine's record keeps what was asked for and says how it ends. Above 32 = started.
HINSTANCE ShellExecuteW(HWND owner, LPCWSTR verb, LPCWSTR file, LPCWSTR parameters, LPCWSTR folder,
                        int show);

inline constexpr DWORD SEE_MASK_NOCLOSEPROCESS = 0x40;
struct SHELLEXECUTEINFOW {
    DWORD cbSize;
    DWORD fMask;
    HWND hwnd;
    LPCWSTR lpVerb;
    LPCWSTR lpFile;
    LPCWSTR lpParameters;
    LPCWSTR lpDirectory;
    int nShow;
    HINSTANCE hInstApp;
    void* lpIDList;
    LPCWSTR lpClass;
    HKEY hkeyClass;
    DWORD dwHotKey;
    HANDLE hIcon;
    HANDLE hProcess;  // out: with SEE_MASK_NOCLOSEPROCESS, the caller's to close
};
static_assert(sizeof(SHELLEXECUTEINFOW) == 112);

// Starts a program of the machine's table; the verb "runas" asks for an administrator's rights.
BOOL ShellExecuteExW(SHELLEXECUTEINFOW* start);
