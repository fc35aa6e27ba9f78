// Time stands still while a script is at work, so that only its own steps let timers fire, however
// slow the machine is.
#pragma once

#include "platform/types/basic_types.h"

class HeldClock {
public:
    HeldClock();
    ~HeldClock();  // goes on from where the script has moved it to
    HeldClock(const HeldClock&) = delete;
    HeldClock& operator=(const HeldClock&) = delete;

private:
    bool holds_ = false;
    ULONGLONG start_ = 0;
    // How far the running clock was ahead of the host system's.
    ULONGLONG ticksAhead_ = 0;
    LONGLONG utcAhead_ = 0;
};
