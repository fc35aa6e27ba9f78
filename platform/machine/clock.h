// The machine's clock. Ticks, UTC, local time and window timers all follow it.
#pragma once

#include "platform/types/structures.h"

DWORD GetTickCount();        // milliseconds; wraps, so differences are taken unsigned
ULONGLONG GetTickCount64();  // the same without the wrap

void GetSystemTime(SYSTEMTIME* time);  // UTC
void GetLocalTime(SYSTEMTIME* time);

// False for a date that doesn't exist.
BOOL SystemTimeToFileTime(const SYSTEMTIME* time, FILETIME* fileTime);
LONG CompareFileTime(const FILETIME* first, const FILETIME* second);  // -1 earlier, 0, 1 later

// Moves a standing clock, or puts a running one ahead.
void AdvanceClock(DWORD milliseconds);
// From now on the clock stands, in UTC at this time, and local time is UTC.
void StopClock(const SYSTEMTIME& utc);
