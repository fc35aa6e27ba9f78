// A device context of the printer, towards which pictures are colour matched.
#pragma once

#include <string>

#include "platform/types/basic_types.h"

struct DEVMODEW;

namespace PreviewFeature {

// Null when there is no such printer.
HDC CreatePrinterContext(const std::u16string& printer, const DEVMODEW* settings);

}  // namespace PreviewFeature
