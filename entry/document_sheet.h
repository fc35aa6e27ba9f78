// The sheet with the settings of a document.
#pragma once

#include "platform/dialogs/print_sheet_host.h"

// The print system's callback. The host values go along whenever document data are stored.
LONG CoreDocumentPropertySheets(PROPSHEETUI_INFO* info, LPARAM parameter, LONG_PTR documentDataArg1,
                                LONG_PTR documentDataArg2);
