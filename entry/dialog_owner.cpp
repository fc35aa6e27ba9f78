/*
 * Picks an owner for dialogs that have no sheet window. The foreground window is tried first, then
 * the calling thread's active one, and the process behind it decides whether it will do.
 */
#include "entry/dialog_owner.h"

#include "platform/machine/processes.h"
#include "platform/modules/module_table.h"
#include "platform/windows/input.h"

namespace {

// Older systems lack the question; all their programs are of one kind.
bool IsWow64ProcessHandle(HANDLE process) {
    const HMODULE system = LoadLibraryW(u"kernel32");
    if (!system) return false;
    const auto ask =
        reinterpret_cast<decltype(&IsWow64Process)>(GetProcAddress(system, "IsWow64Process"));
    // Stays FALSE when the function is missing or fails, so such a process counts as not 32-bit.
    BOOL is32Bit = FALSE;
    const bool answer = ask && ask(process, &is32Bit) && is32Bit;
    FreeLibrary(system);
    return answer;
}

}  // namespace

HWND OwnerWindowForHostDialog() {
    for (const HWND window : {GetForegroundWindow(), GetActiveWindow()}) {
        DWORD processId = 0;
        if (!window || !GetWindowThreadProcessId(window, &processId)) continue;
        const HANDLE process = OpenProcess(PROCESS_QUERY_INFORMATION, FALSE, processId);
        if (!process) continue;
        const bool is32Bit = IsWow64ProcessHandle(process);
        CloseHandle(process);
        // The first window whose process can be opened settles it: if that is a 32-bit program,
        // the answer is null and the active window is not tried.
        return is32Bit ? nullptr : window;
    }
    return nullptr;
}
