#include "platform/machine/processes.h"

#include "platform/machine/last_error.h"
#include "platform/machine/machine.h"
#include "platform/machine/threads.h"

namespace {

// Other processes follow in the order in which the machine's facts name them.
constexpr DWORD kThisProcess = 1;

struct OpenedProcess : SystemObject {
    explicit OpenedProcess(bool is32Bit) : is32Bit(is32Bit) {}
    bool is32Bit;
};

}  // namespace

DWORD GetCurrentProcessId() {
    return kThisProcess;
}

DWORD GetWindowThreadProcessId(HWND window, DWORD* processId) {
    if (!window) return 0;
    DWORD id = kThisProcess;
    DWORD next = kThisProcess;
    for (const OtherProcess& process : ThisMachine().otherProcesses) {
        ++next;
        if (process.window == window) id = next;
    }
    if (processId) *processId = id;
    return id == kThisProcess ? GetCurrentThreadId() : ~id;
}

HANDLE OpenProcess(DWORD, BOOL, DWORD processId) {
    if (processId == kThisProcess) return OpenHandle(std::make_shared<OpenedProcess>(false));
    const auto& others = ThisMachine().otherProcesses;
    const std::size_t place = processId - kThisProcess - 1;
    if (place >= others.size() || !others[place].canBeOpened) {
        SetLastError(place < others.size() ? ERROR_ACCESS_DENIED : ERROR_INVALID_PARAMETER);
        return nullptr;
    }
    return OpenHandle(std::make_shared<OpenedProcess>(others[place].is32Bit));
}

BOOL IsWow64Process(HANDLE process, BOOL* is32Bit) {
    const auto opened = FindObject<OpenedProcess>(process);
    if (!opened) {
        SetLastError(ERROR_INVALID_HANDLE);
        return FALSE;
    }
    *is32Bit = opened->is32Bit;
    return TRUE;
}
