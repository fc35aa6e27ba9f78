// Writes presets to the user's registry, and the shared ones to the printer's data.

#include <algorithm>

#include "core/dev_mode_services.h"
#include "core/numbered_list.h"
#include "core/printer_data.h"
#include "core/registry.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/values/registry.h"
#include "presets/preset_record.h"
#include "presets/preset_store.h"
#include "presets/protected_secrets.h"
#include "presets/stored_names.h"

// The shared presets follow once the user's own list is written: when StoreOwn fails, the
// printer's data stays as it was. In offline mode the own list is stored all the same and the
// publishing is left out.
void CPresetData::Store() const {
    if (!m_mayStore || !m_mustStore || !StoreOwn()) return;
    if (HasPresetList() && !m_configurator->IsOfflineMode()) Publish();
}

// The registry has no transactions. Records are replaced one by one, so an end in the middle can
// lose one that was changing its place, and leave another one twice.
bool CPresetData::StoreOwn() const {
    // Without a preset list, index 0 is not part of the numbering. `values` then begins with one
    // empty element, so that a position in it still equals the index in the registry.
    const int first = HasPresetList() ? 0 : 1;
    const std::set<int>& untouched = m_notLoaded.values;
    Records values(first);  // by index
    const auto place = [&](std::vector<BYTE> record) {
        while (untouched.contains(static_cast<int>(values.size()))) values.emplace_back();
        // With indices from 0 and index 1 untouched, three records land at 0, 2 and 3, and an
        // empty element holds place 1.
        values.push_back(std::move(record));
    };
    // When the value at index 0 couldn't be loaded, the preset at 0 is not stored over it. The
    // next ones are placed from 1 on.
    for (int i = untouched.contains(0) ? 1 : first; i < std::ssize(m_presets); ++i) {
        const std::optional<PresetRecord> record = MakeOwnRecord(*m_presets[i], i == 0);
        // Nothing has been written yet, so a record that can't be made leaves the registry
        // unchanged.
        if (!record) return false;
        place(WritePresetRecord(*record));
    }
    // These go through `place` too, since a plain append could put one on an untouched index,
    // where `write` would skip it and the record would be lost.
    std::ranges::for_each(m_notLoaded.records, place);
    // Those that stay behind a shorter list must be counted too: empty values lead to them.
    if (!untouched.empty())
        values.resize(std::max<std::size_t>(values.size(), *untouched.rbegin() + 1));
    // Index 0 is not counted where the numbering starts at 1: four elements then give a count of
    // 3.
    const int count = static_cast<int>(values.size()) - first;

    CRegistryHandler registry(m_configurator, kPresetSubPath, 0, nullptr);
    registry.SetSection(kPresetSection);
    const auto write = [&](int index) -> LONG {
        // Reports success without writing, so that the empty element standing for this value
        // doesn't replace it.
        if (untouched.contains(index)) return ERROR_SUCCESS;
        const std::vector<BYTE>& value = values[index];
        return registry.SetBinary(kPresetValue, value.data(), static_cast<DWORD>(value.size()),
                                  index);
    };
    const auto writeCount = [&] {
        // The old defaults come before the count. If they can't be written, the error is returned
        // and the count keeps its former value.
        const LONG error = StoreDefaults(registry);
        return error ? error : registry.SetDword(kPresetNumberValue, static_cast<DWORD>(count));
    };
    const auto remove = [&](int index) -> LONG {
        const LONG error = registry.DeleteValue(kPresetValue, index);
        // Below the last stored index a missing value is a gap in the old numbering and counts as
        // removed. From that index on, the error is passed to the caller.
        const bool isGap = error == LONG{ERROR_FILE_NOT_FOUND} && index < m_lastStoredIndex;
        return isGap ? ERROR_SUCCESS : error;
    };
    if (!WriteNumberedList({u"presets", first, count, write, writeCount, remove})) return false;
    if (first != 0) remove(0);
    return true;
}

LONG CPresetData::StoreDefaults(CRegistryHandler& registry) const {
    if (m_notLoaded.oldDefaults) return ERROR_SUCCESS;
    const CDevModeHolder defaults(AcquireDefaultDevMode(m_configurator));
    // Without defaults there is nothing to keep, and success lets the count still be written.
    if (!defaults) return ERROR_SUCCESS;
    defaults->DoInit(kFeatureDefaultDEVMODE);
    // A model's profile can give passwords.
    const auto secrets = ProtectSecrets(ReadSecretFields(defaults.Get()));
    // The order matters: the secrets are read, then cleared, and the settings are copied last, so
    // the plain bytes hold none. If they can't be protected, the value is stored without them.
    ClearSecretFields(defaults.Get());
    const auto* settings = reinterpret_cast<const BYTE*>(defaults->GetDevModePtr());
    std::vector<BYTE> value(settings, settings + defaults->GetSize());
    if (secrets) value.insert(value.end(), secrets->begin(), secrets->end());
    return registry.SetBinary(kOldDefaultsValue, value.data(), static_cast<DWORD>(value.size()));
}

void CPresetData::Publish() const {
    Records values;
    for (const auto& preset : m_presets) {
        if (!preset->m_isShared) continue;
        const std::optional<PresetRecord> record = MakePublicRecord(*preset);
        // All records are made before the first is written, so a failure here leaves the printer's
        // data unchanged.
        if (!record) return;
        values.push_back(WritePresetRecord(*record));
    }
    values.insert(values.end(), m_notLoaded.sharedRecords.begin(), m_notLoaded.sharedRecords.end());

    CPrinterRegistryHandler printerData(m_configurator, true);
    const auto set = [&](int index, std::span<const BYTE> value) {
        return static_cast<LONG>(printerData.SetData(GetPresetValueName(index).c_str(), REG_BINARY,
                                                     value.data(),
                                                     static_cast<DWORD>(value.size())));
    };
    // There is no count here, and a removed preset keeps its name with a value of zero bytes.
    WriteNumberedList({.name = u"shared presets",
                       .size = static_cast<int>(values.size()),
                       .write = [&](int index) { return set(index, values[index]); },
                       .writeCount = {},
                       .remove = [&](int index) { return set(index, {}); }});
}
