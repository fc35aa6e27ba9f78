// Brings a sheet to the user although another program is at work.
#pragma once

#include "platform/types/basic_types.h"

bool ForceForegroundWindow(HWND window);
