// A preset as bytes, in the registry and in a printer's data.
#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "platform/types/structures.h"

class CPreset;

struct PresetRecord {
    std::u16string name;
    std::u16string description;
    WORD icon = 0;
    bool isShared = false;
    bool isReadOnly = false;
    bool showsWarning = false;
    bool hasDetails = false;
    std::vector<BYTE> settings;  // a whole DEVMODE
    std::vector<BYTE> secrets;   // whatever follows it; see protected_secrets.h

    const DEVMODEW* GetDevMode() const {
        return reinterpret_cast<const DEVMODEW*>(settings.data());
    }
};

// The settings of both hold no passwords or PINs and nothing of an administrator's accounting. The
// user's own record has the secrets protected; one that others read has lost them, and its flags
// say so. Nothing when the host gives no settings to work with.
std::optional<PresetRecord> MakeOwnRecord(const CPreset& preset, bool lastUsed);
std::optional<PresetRecord> MakePublicRecord(const CPreset& preset);

std::vector<BYTE> WritePresetRecord(const PresetRecord& record);
// Nothing when a part is cut off.
std::optional<PresetRecord> ReadPresetRecord(std::span<const BYTE> bytes);
