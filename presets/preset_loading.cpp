// Reads presets, and makes each one fit for the printer as it is now.

#include <algorithm>

#include "blocks/block_access.h"
#include "blocks/colour_blocks.h"
#include "blocks/field_text.h"
#include "blocks/job_blocks.h"
#include "blocks/layout_blocks.h"
#include "core/dev_mode_services.h"
#include "core/printer_data.h"
#include "core/registry.h"
#include "interfaces/configurator_interface.h"
#include "platform/types/result_codes.h"
#include "presets/preset_icons.h"
#include "presets/preset_matching.h"
#include "presets/preset_record.h"
#include "presets/preset_store.h"
#include "presets/protected_secrets.h"
#include "presets/stored_names.h"
#include "printer/feature_names.h"
#include "printer/model_agent.h"
#include "printer/model_records.h"
#include "printer/printer_texts.h"

namespace {

// Failed reads leave short gaps in the list. A damaged count can promise billions of values.
constexpr int kLongestGap = 100;

// Of reading a value: other than a missing one, it may be there.
bool IsFailure(LONG result) {
    return result != LONG{ERROR_SUCCESS} && result != LONG{ERROR_FILE_NOT_FOUND};
}

// The model's own preset of this stored name, or 0.
DWORD FindBuiltInPreset(IConfigurator* configurator, std::u16string_view storedName) {
    for (DWORD id = kFeaturePreset1; id <= kFeaturePreset15; ++id)
        if (const ConfigElement* element = configurator->GetFeatureNode(id);
            element && element->GetTextAttribute(u"NAME") == storedName)
            return id;
    return 0;
}

// Stored texts of built-in presets are keys, so that they follow the language.
void SetTexts(CPreset& preset, IConfigurator* configurator, DWORD builtInId, std::u16string name,
              std::u16string description) {
    const auto show = [&](const std::u16string& text) {
        return builtInId ? LoadUiText(configurator, FeatureIdNameMap::GetName(builtInId), text)
                         : text;
    };
    preset.m_name = show(name);
    preset.m_description = show(description);
    preset.m_storedName = std::move(name);
    preset.m_storedDescription = std::move(description);
}

}  // namespace

// --- Fitting settings to the printer ---

std::optional<bool> CPresetData::Judge(IDevMode* settings) const {
    settings->SetDefaultDevMode(m_defaults);
    bool isCompatible = false;
    bool isKept = true;
    if (m_configurator->IsUniversalMode())
        isKept = CallXldAgent(m_configurator, nullptr, m_configurator->GetQueueName(), nullptr,
                              kEventPresetMade, settings, &isCompatible) != kAgentFailed;
    else
        isCompatible = !settings->ValidateDevMode(true);
    settings->SetDefaultDevMode(nullptr);
    return isKept ? std::optional(isCompatible) : std::nullopt;
}

std::optional<bool> CPresetData::Adapt(IDevMode* settings) const {
    const WORD job = ReadBlock<PrintModeData>(settings, kFeaturePrintMode).Mode;
    // First, since the printer's data take away what is missing without a word.
    const CDevModeHolder usual(CreateDevModeObject(m_configurator));
    const bool fits = !usual || FitDevModeToConfiguration(m_configurator, settings, usual.Get());
    MirrorDuplex(settings);
    // One that was made for a printer without colour says nothing of it.
    if (!(settings->GetDevModePtr()->dmFields & DM_COLOR) &&
        ReadBlock<WORD>(settings, kFeatureGrayscaleAlways) == 0 &&
        CopyFeatureData(kFeatureColorMode, settings, m_defaults) == 0)
        WriteBlock(settings, kFeatureColorMode, ColorModeData{});  // they are grey
    // The printer's data would turn the preview of eco printing off.
    const WORD ecoPreview = ReadBlock<WORD>(settings, kFeatureEcoPrintingPreview);
    ApplyPrinterData(settings);
    if (ecoPreview != 0) WriteBlock(settings, kFeatureEcoPrintingPreview, ecoPreview);
    ResolveDuplex(settings);
    const std::optional<bool> isCompatible = Judge(settings);
    if (!isCompatible) return std::nullopt;
    // A private job must not print in the open without a sign.
    const bool isSameJob = ReadBlock<PrintModeData>(settings, kFeaturePrintMode).Mode == job;
    return *isCompatible && fits && (isSameJob || job == kJobNormal);
}

// An administrator's accounting is never stored with a preset. Where the printer's data say nothing
// of it, the defaults do.
void CPresetData::ApplyPrinterData(IDevMode* settings) const {
    if (ReadBlock<JobAccountingData>(settings, kFeatureJobAccounting).AdminAccounting != 0)
        CopyFeatureData(kFeatureJobAccounting, settings, m_defaults);
    ApplyDevModeData(m_configurator, settings, false);
}

// A printer with a duplex unit turns the sheets itself, others let the user do it. A preset may
// come from either: its mode first stands in both settings, then in the one that works here. A mode
// by hand counts only if there was no unit where it was chosen. The model's own presets have none.
void CPresetData::MirrorDuplex(IDevMode* settings) const {
    if (!m_configurator->GetFeatureNode(kFeatureDuplexManual)) return;
    const auto findChanged = [&](DWORD id) -> std::optional<DuplexData> {
        const auto duplex = ReadBlock<DuplexData>(settings, id);
        const bool isChanged = duplex.Mode != ReadBlock<DuplexData>(m_defaults, id).Mode;
        return isChanged ? std::optional(duplex) : std::nullopt;
    };
    std::optional<DuplexData> duplex;
    if (settings->GetDuplexFeatureId() == kFeatureDuplexManual)
        duplex = findChanged(kFeatureDuplexManual);
    if (!duplex) duplex = findChanged(kFeatureDuplex);
    if (!duplex) return;
    WriteBlock(settings, kFeatureDuplex, *duplex);
    // By hand there is no default of the printer's.
    if (duplex->Mode == kDuplexPrinterDefault) duplex->Mode = kDuplexOff;
    WriteBlock(settings, kFeatureDuplexManual, *duplex);
}

void CPresetData::ResolveDuplex(IDevMode* settings) const {
    if (!m_configurator->GetFeatureNode(kFeatureDuplexManual)) return;
    const bool hasUnit = ReadBlock<WORD>(settings, kFeatureDuplexUnit) != 0;
    const DWORD used = hasUnit ? kFeatureDuplex : kFeatureDuplexManual;
    const DWORD unused = hasUnit ? kFeatureDuplexManual : kFeatureDuplex;
    const auto duplex = ReadBlock<DuplexData>(settings, used);
    if (duplex.Mode == ReadBlock<DuplexData>(m_defaults, used).Mode) return;
    WriteBlock(settings, unused, DuplexData{});
    WriteBlock(settings, used, duplex);
}

// --- Presets of the model ---

bool CPresetData::AddDefaultPreset() {
    CDevModeHolder settings(AcquireDefaultDevMode(m_configurator));
    if (!settings) return false;
    settings->DoInit(kFeatureDefaultDEVMODE);
    ApplyDevModeData(m_configurator, settings.Get(), false);
    // The list always begins with this preset, also when the model's agent refuses it.
    const bool isCompatible = Judge(settings.Get()).value_or(false);

    auto preset = std::make_unique<CPreset>();
    preset->m_applicable = std::move(settings);
    preset->m_icon = kLastUsedPresetIcon;
    preset->m_isCompatible = isCompatible;
    preset->m_isReadOnly = true;
    Append(std::move(preset));
    return true;
}

// The preset list can name them in an order of its own.
bool CPresetData::AddBuiltInPresets() {
    const ConfigElement* list = m_configurator->GetFeatureNode(kFeaturePresets);
    if (list && !list->GetItems().IsEmpty())
        return std::ranges::all_of(list->GetItems(), [&](const ConfigItem* item) {
            return AddBuiltInPreset(FindFeatureIdByName(item->GetName()));
        });
    for (DWORD id = kFeaturePreset1; id <= kFeaturePreset15; ++id)
        if (!AddBuiltInPreset(id)) return false;
    return true;
}

bool CPresetData::AddBuiltInPreset(DWORD featureId) {
    const ConfigElement* element = m_configurator->GetFeatureNode(featureId);
    if (!element) return true;
    CDevModeHolder settings(AcquireDefaultDevMode(m_configurator));
    if (!settings) return false;
    settings->DoInit(kFeatureDefaultDEVMODE);
    settings->DoInit(featureId);
    CDevModeHolder stored(settings->Clone(settings.Get(), kPlainCopy));
    const std::optional<bool> isCompatible = Adapt(settings.Get());

    auto preset = std::make_unique<CPreset>();
    SetTexts(*preset, m_configurator, featureId, element->GetTextAttribute(u"NAME"),
             element->GetTextAttribute(u"DESCRIPTION"));
    preset->m_icon = GetPresetIconId(element->GetTextAttribute(u"ICON"));
    preset->m_applicable = std::move(settings);
    preset->m_stored = std::move(stored);
    preset->m_isCompatible = isCompatible.value_or(false);
    preset->m_isReadOnly = !element->GetBoolAttribute(u"DELETABLE");
    preset->m_isShared = element->GetBoolAttribute(u"SHARED");
    preset->m_hasDetails = element->GetBoolAttribute(u"SECURE");
    preset->m_showsWarning = preset->m_hasDetails && IsPrintModePasswordEmpty();
    if (isCompatible)
        Append(std::move(preset));
    else if (const std::optional<PresetRecord> record = MakeOwnRecord(*preset, false))
        KeepRefused(*preset, WritePresetRecord(*record));
    return true;
}

bool CPresetData::IsPrintModePasswordEmpty() const {
    return ReadBlock<PrintModeData>(m_defaults, kFeaturePrintMode).Password[0] == u'\0';
}

// --- Stored presets ---

// The model's agent may take it the next time.
void CPresetData::KeepRefused(const CPreset& preset, std::vector<BYTE> record) {
    m_notLoaded.records.push_back(std::move(record));
    if (!preset.m_isShared) return;
    if (const std::optional<PresetRecord> shared = MakePublicRecord(preset))
        m_notLoaded.sharedRecords.push_back(WritePresetRecord(*shared));
}

class CPresetData::RecordLoader {
public:
    RecordLoader(CPresetData& store, CDevModeHolder scratch)
        : m_store(store),
          m_configurator(store.m_configurator),
          m_settings(std::move(scratch)),
          m_registry(m_configurator, kPresetSubPath, 0, nullptr) {
        m_registry.SetSection(kPresetSection);
    }

    LONG ReadCount(DWORD* count) { return m_registry.GetDword(kPresetNumberValue, count); }

    // A preset whose setting stood at a default that has changed since follows the new one. But the
    // duplex unit stays: it tells which of the two duplex settings the preset uses.
    void FollowDefaults() {
        std::vector<BYTE> value;
        m_store.m_notLoaded.oldDefaults =
            IsFailure(m_registry.ReadBinary(kOldDefaultsValue, value));
        const DEVMODEW* devMode = CheckDevModeBytes(value.data(), value.size());
        if (!devMode) return;
        m_defaults = CDevModeHolder(AcquireDefaultDevMode(m_configurator));
        if (!m_defaults) return;
        m_defaults->DoInit(kFeatureDefaultDEVMODE);
        m_oldDefaults = CDevModeHolder(m_defaults->Clone(m_defaults.Get(), kPlainCopy));
        if (!m_oldDefaults || m_oldDefaults->SetDevMode(devMode) == 0) return;
        RestoreSecrets(std::span(value).subspan(devMode->dmSize + devMode->dmDriverExtra),
                       m_oldDefaults.Get());
        if (IsSameDevMode(m_oldDefaults.Get(), m_defaults.Get())) return;
        for (DWORD id = 0; id <= kLastFeatureId; ++id)
            if (id != kFeatureDuplexUnit &&
                CompareFeatureData(id, m_oldDefaults.Get(), m_defaults.Get()) != 0)
                m_changedIds.push_back(id);
    }

    // A record that can't be used is replaced: nobody has saved it.
    void LoadLastUsed() {
        std::vector<BYTE> value;
        if (IsFailure(m_registry.ReadBinary(kPresetValue, value, 0)))
            m_store.m_notLoaded.values.insert(0);
        if (auto preset = Read(value); preset && Fit(*preset)) m_store.Append(std::move(preset));
    }

    // The list ends at the first missing value that isn't below the count; the count also ends one
    // of which nothing can be read.
    void LoadOwn(DWORD count) {
        int& last = m_store.m_lastStoredIndex;
        for (int index = 1;; ++index) {
            std::vector<BYTE> value;
            const LONG result = m_registry.ReadBinary(kPresetValue, value, index);
            if (result == LONG{ERROR_FILE_NOT_FOUND}) {
                if (static_cast<DWORD>(index) >= count || index - last > kLongestGap) return;
                continue;
            }
            last = index;
            if (value.empty()) {
                m_store.m_notLoaded.values.insert(index);
                if (IsFailure(result) && static_cast<DWORD>(index) > count) return;
            } else if (auto preset = Read(value); !preset) {
                m_store.m_notLoaded.records.push_back(std::move(value));
            } else if (Fit(*preset)) {
                m_store.Append(std::move(preset));
            } else {
                m_store.KeepRefused(*preset, std::move(value));
            }
        }
    }

    void LoadShared() {
        CPrinterRegistryHandler printerData(m_configurator, false);
        for (int index = 0;; ++index) {
            const std::vector<BYTE> value =
                printerData.GetBinary(GetPresetValueName(index).c_str());
            if (value.empty()) return;
            auto preset = Read(value);
            if (!preset || IsKnown(*preset) || !Fit(*preset)) continue;
            preset->AskForMissingPassword();
            m_store.Append(std::move(preset));
        }
    }

private:
    bool IsKnown(const CPreset& preset) const {
        const bool isBuiltIn = FindBuiltInPreset(m_configurator, preset.m_storedName) != 0;
        return m_store.FindPreset(isBuiltIn ? preset.m_storedName : preset.m_name, isBuiltIn);
    }

    // The preset with its stored settings, which stay in the scratch object. Null for a damaged
    // record.
    std::unique_ptr<CPreset> Read(std::span<const BYTE> bytes) {
        std::optional<PresetRecord> record = ReadPresetRecord(bytes);
        if (!record || m_settings->SetDevMode(record->GetDevMode()) == 0) return nullptr;
        const bool hasSecrets = RestoreSecrets(record->secrets, m_settings.Get());
        ClearAdminCredentials(m_settings.Get());
        for (const DWORD id : m_changedIds)
            if (CompareFeatureData(id, m_settings.Get(), m_oldDefaults.Get()) == 0)
                CopyFeatureData(id, m_settings.Get(), m_defaults.Get());

        auto preset = std::make_unique<CPreset>();
        preset->m_stored = Copy();
        if (!preset->m_stored) return nullptr;
        const DWORD builtInId = FindBuiltInPreset(m_configurator, record->name);
        SetTexts(*preset, m_configurator, builtInId, std::move(record->name),
                 std::move(record->description));
        preset->m_icon = record->icon;
        preset->m_isShared = record->isShared;
        preset->m_isReadOnly = record->isReadOnly;
        preset->m_showsWarning = record->showsWarning;
        preset->m_hasDetails = record->hasDetails;
        if (!hasSecrets) {
            preset->m_closedSecrets = std::move(record->secrets);
            preset->m_showsWarning = true;  // the list shows it only where a secret is needed
        }
        // Some printers keep private jobs without a password; a secure box always needs one.
        if (!hasSecrets ||
            IsSecureUserBox(ReadBlock<PrintModeData>(m_settings.Get(), kFeaturePrintHold)))
            preset->AskForMissingPassword();
        return preset;
    }

    // Gives the preset that was just read its applicable settings. False when they are refused.
    bool Fit(CPreset& preset) {
        const std::optional<bool> isCompatible = m_store.Adapt(m_settings.Get());
        if (!isCompatible) return false;
        preset.m_applicable = Copy();
        preset.m_isCompatible = *isCompatible;
        return static_cast<bool>(preset.m_applicable);
    }

    CDevModeHolder Copy() {
        return CDevModeHolder(m_settings->Clone(m_settings.Get(), kPlainCopy));
    }

    CPresetData& m_store;
    IConfigurator* m_configurator;
    CDevModeHolder m_settings;
    CRegistryHandler m_registry;
    CDevModeHolder m_defaults;
    CDevModeHolder m_oldDefaults;
    std::vector<DWORD> m_changedIds;
};

bool CPresetData::LoadFromRegistry(IDevMode* settings, const FeatureIdList& ids) {
    m_featureIds = ids;
    CDevModeHolder scratch(CreateDevMode(m_configurator, settings->GetDevModePtr(), false));
    if (!scratch) return false;
    RecordLoader loader(*this, std::move(scratch));
    // On a universal queue the old defaults may be those of another model.
    if (!m_configurator->IsUniversalMode()) loader.FollowDefaults();

    if (HasPresetList() && !m_configurator->IsUniversalMode()) loader.LoadLastUsed();
    if (m_presets.empty() && !AddDefaultPreset()) return false;

    DWORD count = 0;
    const LONG counted = loader.ReadCount(&count);
    const bool isFirstUse = counted == LONG{ERROR_FILE_NOT_FOUND};
    const bool isUnknown = IsFailure(counted) && counted != LONG{ERROR_MORE_DATA};
    if (!isFirstUse) loader.LoadOwn(count);
    if ((isFirstUse || (isUnknown && m_presets.size() == 1)) && !AddBuiltInPresets()) return false;

    if (HasPresetList() && m_configurator->IsOfflineMode()) loader.LoadShared();
    m_mayStore = !isUnknown;
    m_mustStore = isFirstUse;
    return true;
}
