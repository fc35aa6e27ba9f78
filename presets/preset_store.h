// The presets of a property sheet. The user's are kept in the registry, shared ones also with the
// printer, where others find them.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/arrays.h"
#include "presets/preset.h"

struct PresetRecord;

// What became of a preset file.
enum class PresetImport {
    Done,        // presets whose names are known already were left out
    NoSettings,  // the host gave no settings to work with
    Unreadable,
    OtherDriver,  // made by a driver whose settings are of another kind
    UnknownDriver,
};

class CPresetData {
public:
    // Both must outlive the store.
    CPresetData(IConfigurator* configurator, IDevMode* defaults);
    // To be edited and taken over, or dropped.
    CPresetData(const CPresetData& other);
    CPresetData& operator=(const CPresetData&) = delete;

    // The first time this fills in the model's own presets. The ids are the features by which
    // settings are compared. False when the host gives no settings to work with.
    bool LoadFromRegistry(IDevMode* settings, const FeatureIdList& ids);
    void Store() const;

    // Presets that are built in aren't written, nor is the last-used one.
    bool ExportToFile(LPCWSTR path) const;
    PresetImport ImportFromFile(LPCWSTR path);

    void Add(std::unique_ptr<CPreset> preset);  // last; one without settings is dropped
    // The selected one stays selected unless it is the one that goes.
    void Remove(const CPreset& preset);
    // The last-used preset has its name from who shows it.
    void NameLastUsed(std::u16string name, std::u16string description = {});

    CPreset* FindPreset(std::u16string_view name, bool byStoredName = false) const;
    bool MatchesPreset(const CPreset* preset, IDevMode* settings) const;
    bool MatchesPresetAt(int index, IDevMode* settings) const;
    // Selects the preset that the settings come from. False when there is none.
    bool SelectStartupPreset(IDevMode* settings);
    // The selected preset stays as long as the settings are its own; else the first one that has
    // them is selected, or none.
    void SelectMatching(IDevMode* settings);
    CPreset* GetSelected() const;  // null when none is
    CPreset* GetPreset(int index) const;

    // The first one is always the last-used preset.
    std::vector<std::unique_ptr<CPreset>> m_presets;
    int m_selected = -1;
    std::u16string m_typedName;  // in the editor, while it isn't that of a preset
    bool m_changed = true;       // lists fill again

private:
    class RecordLoader;

    bool HasPresetList() const;
    void Publish() const;

    // --- Loading. False when the host gives no settings to work with ---
    bool AddDefaultPreset();
    bool AddBuiltInPresets();
    bool AddBuiltInPreset(DWORD featureId);
    bool IsPrintModePasswordEmpty() const;

    // Both make settings fit for this printer. Nothing when they are refused, else whether they
    // fitted as they were. The second one brings in what the printer keeps outside of settings.
    std::optional<bool> Judge(IDevMode* settings) const;
    std::optional<bool> Adapt(IDevMode* settings) const;
    void MirrorDuplex(IDevMode* settings) const;
    void ResolveDuplex(IDevMode* settings) const;

    bool m_isLoaded = false;  // until then there is nothing to store
    IConfigurator* m_configurator;
    IDevMode* m_defaults;
    FeatureIdList m_featureIds;
};
