#include "platform/machine/system_version.h"

#include "platform/machine/last_error.h"
#include "platform/machine/machine.h"

BOOL GetVersionExW(OSVERSIONINFOW* version) {
    if (!version || version->dwOSVersionInfoSize < sizeof(OSVERSIONINFOW)) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return FALSE;
    }
    constexpr DWORD kPlatformNt = 2;
    const VersionFacts& facts = ThisMachine().version;
    *version = {version->dwOSVersionInfoSize, facts.major, facts.minor, 0, kPlatformNt, {}};
    return TRUE;
}
