// The sheet with the settings of a printer.
#pragma once

#include "platform/dialogs/print_sheet_host.h"

// The print system's callback.
LONG CoreDevicePropertySheets(PROPSHEETUI_INFO* info, LPARAM parameter);
