// What the host shows on the screen. It has no window itself: whoever runs it fills this in.
#pragma once

#include "platform/types/basic_types.h"

class HostWindows {
public:
    // The window of the help viewer, or null.
    virtual HWND ShowHelp(HWND owner, LPCWSTR topic, DWORD command, LPARAM data) = 0;
    virtual bool ShowStatusMonitor(bool show) = 0;

protected:
    ~HostWindows() = default;
};
