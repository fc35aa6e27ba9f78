/*
 * Answers requests for help and for the status monitor with a printed line; no window is opened.
 */
#include "run_program/host_messages.h"

#include "run_program/messages.h"

HWND HostMessages::ShowHelp(HWND, LPCWSTR topic, DWORD, LPARAM) {
    Print(std::u16string(u"Help is asked for: ") + topic);
    return nullptr;
}

bool HostMessages::ShowStatusMonitor(bool show) {
    Print(show ? "The status monitor opens." : "The status monitor closes.");
    return true;
}
