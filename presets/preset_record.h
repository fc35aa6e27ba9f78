// A preset as bytes, in the registry and in a printer's data.
#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "platform/types/structures.h"

class CPreset;
class IDevMode;

struct PresetRecord {
    std::u16string name;
    std::u16string description;
    WORD icon = 0;
    bool isShared = false;
    bool isReadOnly = false;
    bool showsWarning = false;
    bool hasDetails = false;
    std::vector<BYTE> settings;  // a whole DEVMODE

    const DEVMODEW* GetDevMode() const {
        return reinterpret_cast<const DEVMODEW*>(settings.data());
    }
};

// With these settings in place of the preset's own.
std::vector<BYTE> WritePresetRecord(const CPreset& preset, IDevMode& settings);
// Nothing when a part is cut off. Bytes behind the record don't matter.
std::optional<PresetRecord> ReadPresetRecord(std::span<const BYTE> bytes);
