// What is installed on the printer, and the pictures that show it.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "blocks/device_blocks.h"

class IConfigurator;
class IDevMode;

namespace PreviewFeature {

struct InstalledOptions {
    std::array<WORD, kOptionalTrays> trays;
    WORD finisher;
    WORD outputBin;
    WORD mailBox;
    WORD innerOutputBin;

    bool operator==(const InstalledOptions&) const = default;
};
InstalledOptions ReadInstalledOptions(IDevMode& settings);

// "OPTIONALFINISHER=3;OPTIONALTRAY=1": the attributes of the item that shows these options.
std::u16string BuildOptionKey(const InstalledOptions& options, IConfigurator& configurator);
// The pictures as .bmp files: that of the printer first, then what lies over it. Empty when the
// model has none for these options.
std::vector<std::u16string> GetPictureList(const InstalledOptions& options,
                                           IConfigurator& configurator);

}  // namespace PreviewFeature
