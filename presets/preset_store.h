// The presets of a property sheet. The user's are kept in the registry, shared ones also with the
// printer, where others find them.
#pragma once

#include <memory>
#include <optional>
#include <set>
#include <span>
#include <string>
#include <vector>

#include "core/arrays.h"
#include "presets/preset.h"

class CRegistryHandler;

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
    // Only after a change since loading: a sheet that was just looked at mustn't undo what another
    // one has stored meanwhile. What couldn't be loaded is kept.
    void Store() const;

    // Presets that are built in aren't written, nor is the last-used one. Answers an error code.
    DWORD ExportToFile(LPCWSTR path) const;
    PresetImport ImportFromFile(LPCWSTR path);

    void Add(std::unique_ptr<CPreset> preset);  // last; one without settings is dropped
    // The selected one stays selected unless it is the one that goes.
    void Remove(const CPreset& preset);
    bool CanExchange(int first, int second) const;  // the last-used preset keeps its place
    void Exchange(int first, int second);           // their places; the selected one stays selected
    void NoteChange();                              // of a preset in the list
    // Whether there was a change since the last call: the list in a window then fills again.
    bool TakeChange();
    void SetLastUsed(IDevMode* settings);
    // The last-used preset has its name from who shows it.
    void NameLastUsed(std::u16string name, std::u16string description = {});

    CPreset* FindPreset(std::u16string_view name, bool byStoredName = false) const;
    bool MatchesPreset(const CPreset* preset, IDevMode* settings) const;
    bool MatchesPresetAt(int index, IDevMode* settings) const;
    // Selects the preset that the settings come from. False when there is none.
    bool SelectStartupPreset(IDevMode* settings);
    // The selected preset stays as long as the settings are its own; else the first one that has
    // them and suits the printer is selected, or none.
    void SelectMatching(IDevMode* settings);
    // For the editor: a preset of the user's also stays selected while its settings are being
    // changed. The typed name goes when the selection moves.
    void SelectMatchingOrEdited(IDevMode* settings);
    void Select(const CPreset& preset) { m_selected = IndexOf(&preset); }
    CPreset* GetSelected() const;                        // null when none is
    int GetSelectedIndex() const { return m_selected; }  // -1 when none is

    std::span<const std::unique_ptr<CPreset>> GetList() const { return m_presets; }
    CPreset* GetPreset(int index) const;
    CPreset* GetLastUsed() const;              // null while nothing is loaded
    int IndexOf(const CPreset* preset) const;  // -1 when it isn't in the list

    // What stands in the editor, while it isn't the name of a preset; else empty.
    const std::u16string& GetTypedName() const { return m_typedName; }
    void SetTypedName(std::u16string name) { m_typedName = std::move(name); }

private:
    class RecordLoader;

    using Records = std::vector<std::vector<BYTE>>;

    // What is stored but isn't in the list.
    struct NotLoaded {
        Records records;        // that couldn't be used; they are stored again behind the presets
        Records sharedRecords;  // of those, as they are published
        std::set<int> values;   // that are empty or couldn't be read; they stay where they are
        bool oldDefaults = false;
    };

    bool HasPresetList() const;
    void Append(std::unique_ptr<CPreset> preset);
    bool IsCandidate(int index, IDevMode* settings) const;

    // --- Storing ---
    bool StoreOwn() const;
    LONG StoreDefaults(CRegistryHandler& registry) const;
    void Publish() const;

    // --- Loading. False when the host gives no settings to work with ---
    bool AddDefaultPreset();
    bool AddBuiltInPresets();
    bool AddBuiltInPreset(DWORD featureId);
    bool IsPrintModePasswordEmpty() const;
    void KeepRefused(const CPreset& preset, std::vector<BYTE> record);

    // Both make settings fit for this printer. Nothing when they are refused, else whether they
    // fitted as they were. The second one brings in what the printer keeps outside of settings.
    std::optional<bool> Judge(IDevMode* settings) const;
    std::optional<bool> Adapt(IDevMode* settings) const;
    void ApplyPrinterData(IDevMode* settings) const;
    void MirrorDuplex(IDevMode* settings) const;
    void ResolveDuplex(IDevMode* settings) const;

    // The first one is always the last-used preset.
    std::vector<std::unique_ptr<CPreset>> m_presets;
    int m_selected = -1;
    std::u16string m_typedName;
    bool m_changed = true;
    bool m_mayStore = false;  // it is known what the registry holds
    bool m_mustStore = false;
    int m_lastStoredIndex = 0;  // as it was loaded; values before it can be missing
    NotLoaded m_notLoaded;
    IConfigurator* m_configurator;
    IDevMode* m_defaults;
    FeatureIdList m_featureIds;
};
