// Stands for the windows of the host that aren't here: help and status monitor are lines on
// standard output.
#pragma once

#include "host/host_windows.h"

class HostMessages : public HostWindows {
public:
    HWND ShowHelp(HWND owner, LPCWSTR topic, DWORD command, LPARAM data) override;
    bool ShowStatusMonitor(bool show) override;
};
