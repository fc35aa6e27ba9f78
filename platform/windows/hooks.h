// Hooks that see every sent message before its window does.
#pragma once

#include "platform/types/basic_types.h"

using HOOKPROC = LRESULT (*)(int code, WPARAM wParam, LPARAM lParam);

inline constexpr int WH_CALLWNDPROC = 4;
inline constexpr int HC_ACTION = 0;

// lParam of a WH_CALLWNDPROC hook
struct CWPSTRUCT {
    LPARAM lParam;
    WPARAM wParam;
    UINT message;
    HWND hwnd;
};

// Thread id 0 and the own thread mean the same: there is one thread with windows.
HHOOK SetWindowsHookExW(int kind, HOOKPROC procedure, HINSTANCE module, DWORD threadId);
BOOL UnhookWindowsHookEx(HHOOK hook);
LRESULT CallNextHookEx(HHOOK hook, int code, WPARAM wParam, LPARAM lParam);

int HookCount();
