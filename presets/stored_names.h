// Where presets are kept: values of the user's registry and of the printer's data.
#pragma once

#include "platform/text/wide_format.h"

inline constexpr const char16_t* kPresetSubPath = u"UI";
inline constexpr const char16_t* kPresetSection = u"Presets";
inline constexpr const char16_t* kPresetValue = u"Preset";  // with an index
// Once it is there, the model's own presets are the user's to change.
inline constexpr const char16_t* kPresetNumberValue = u"PresetNumber";
// The defaults when the presets were stored: settings that stood at them follow the new ones.
inline constexpr const char16_t* kOldDefaultsValue = u"ScratchDM";

// In the printer's data the index is part of the name.
inline std::u16string GetPresetValueName(int index) {
    return Format(u"%s%d", kPresetValue, index);
}
