// The set of common controls. They register themselves when the library loads.
#pragma once

#include "platform/types/basic_types.h"

struct INITCOMMONCONTROLSEX {
    DWORD dwSize;
    DWORD dwICC;
};

// Accepted for the sake of callers that must name their classes first; false for a wrong size.
BOOL InitCommonControlsEx(const INITCOMMONCONTROLSEX* classes);
