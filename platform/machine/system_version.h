// The version of the system that the driver runs on.
#pragma once

#include "platform/types/basic_types.h"

struct OSVERSIONINFOW {
    DWORD dwOSVersionInfoSize;  // set by the caller
    DWORD dwMajorVersion;
    DWORD dwMinorVersion;
    DWORD dwBuildNumber;
    DWORD dwPlatformId;
    WCHAR szCSDVersion[128];
};
static_assert(sizeof(OSVERSIONINFOW) == 276);

BOOL GetVersionExW(OSVERSIONINFOW* version);
