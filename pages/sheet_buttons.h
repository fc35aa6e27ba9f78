// Buttons that a page adds to its sheet, or changes there.
#pragma once

#include "platform/types/basic_types.h"

class CPage;

// Both do nothing when another page was first.
void AddStatusMonitorButton(CPage& page, HWND sheet);
// An administrator resets all settings where others get help.
void CustomizeHelpButton(HWND sheet);
