// Opens the driver's property sheets as the print system does.
#pragma once

#include "core/dev_mode_holder.h"

class PrinterSession;

struct SheetOutcome {
    bool isShown = false;
    CDevModeHolder settings;  // none after Cancel
};

// Both return when the sheet is closed. The document sheet takes its settings from the caller, the
// device sheet has the printer's own.
SheetOutcome OpenDocumentSheet(PrinterSession& session, IDevMode* settings);
SheetOutcome OpenDeviceSheet(PrinterSession& session);
