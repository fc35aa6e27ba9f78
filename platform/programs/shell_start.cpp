/*
 * Answers shell starts in two ways. One call only records the request with the machine and lets
 * openByShell, if set, decide the answer; the other starts a program of the table and can hand
 * back a handle to it. Both report a start as 42, dressed up as an instance handle.
 */
#include "platform/programs/shell_start.h"

#include "platform/machine/last_error.h"
#include "platform/programs/process_start.h"
#include "platform/programs/table_programs.h"
#include "platform/text/wide_string.h"

namespace {

constexpr int kStarted = 42;

HINSTANCE ShellAnswer(int answer) {
    return reinterpret_cast<HINSTANCE>(LONG_PTR{answer});
}

}  // namespace

HINSTANCE ShellExecuteW(HWND owner, LPCWSTR verb, LPCWSTR file, LPCWSTR parameters, LPCWSTR, int) {
    Machine& machine = ThisMachine();
    const auto text = [](LPCWSTR given) { return std::u16string(ViewOf(given)); };
    machine.shellStarts.push_back({owner, text(verb), text(file), text(parameters)});
    // A copy, because openByShell may itself lead to another shell start, and growing the record
    // could leave a reference into it dangling.
    const ShellStart start = machine.shellStarts.back();
    return ShellAnswer(machine.openByShell ? machine.openByShell(start) : kStarted);
}

BOOL ShellExecuteExW(SHELLEXECUTEINFOW* start) {
    if (!start || start->cbSize != sizeof(SHELLEXECUTEINFOW)) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return FALSE;
    }
    const bool elevated = EqualNoCase(ViewOf(start->lpVerb), u"runas");
    // Cleared before the start can fail, so a caller finds null unless a process was started and
    // its handle was asked for.
    start->hProcess = nullptr;
    const auto process =
        StartTableProgram({std::u16string(ViewOf(start->lpFile)),
                           SplitCommandLine(ViewOf(start->lpParameters)), elevated});
    if (!process) return FALSE;
    start->hInstApp = ShellAnswer(kStarted);
    if (start->fMask & SEE_MASK_NOCLOSEPROCESS) start->hProcess = OpenHandle(process);
    return TRUE;
}
