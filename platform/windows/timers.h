// Window timers, driven by the layer's clock.
#pragma once

#include "platform/types/basic_types.h"

using TIMERPROC = void (*)(HWND, UINT message, UINT_PTR id, DWORD time);

// Setting a running timer again restarts it.
UINT_PTR SetTimer(HWND window, UINT_PTR id, UINT milliseconds, TIMERPROC procedure);
BOOL KillTimer(HWND window, UINT_PTR id);

int TimerCount();

// Milliseconds until a timer or the resting mouse has something to say; -1: nothing is due.
int TimeToNextTimer();
