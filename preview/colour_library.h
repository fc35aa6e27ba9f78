// The library of the printer's maker that turns colours into those of the printer. Not every
// installation has it.
#pragma once

#include <string>

#include "preview/pixels.h"

class IConfigurator;

namespace PreviewFeature {

// Nothing (empty pixels) without the library, or when it refuses. A profile belongs to one mode
// only and may be empty.
Pixels ConvertWithLibrary(IConfigurator& configurator, std::u16string_view mode,
                          std::u16string_view profilePath, const Pixels& source);

}  // namespace PreviewFeature
