// Settings that belong to the printer rather than to one document.
#pragma once

#include "platform/types/basic_types.h"

bool IsPrinterFeature(DWORD id);
