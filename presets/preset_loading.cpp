// Reads presets, and makes each one fit for the printer as it is now.

#include <algorithm>

#include "blocks/block_access.h"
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
#include "presets/stored_names.h"
#include "printer/feature_names.h"
#include "printer/model_agent.h"
#include "printer/model_records.h"
#include "printer/printer_texts.h"

namespace {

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
    MirrorDuplex(settings);
    // The printer's data would turn the preview of eco printing off.
    const WORD ecoPreview = ReadBlock<WORD>(settings, kFeatureEcoPrintingPreview);
    ApplyDevModeData(m_configurator, settings, false);
    if (ecoPreview != 0) WriteBlock(settings, kFeatureEcoPrintingPreview, ecoPreview);
    ResolveDuplex(settings);
    return Judge(settings);
}

// A printer with a duplex unit turns the sheets itself, others let the user do it. A preset may
// come from either: its mode first stands in both settings, then in the one that works here.
void CPresetData::MirrorDuplex(IDevMode* settings) const {
    if (!m_configurator->GetFeatureNode(kFeatureDuplexManual)) return;
    const auto findChanged = [&](DWORD id) -> std::optional<DuplexData> {
        const auto duplex = ReadBlock<DuplexData>(settings, id);
        const bool isChanged = duplex.Mode != ReadBlock<DuplexData>(m_defaults, id).Mode;
        return isChanged ? std::optional(duplex) : std::nullopt;
    };
    std::optional<DuplexData> duplex = findChanged(kFeatureDuplex);
    if (ReadBlock<DuplexData>(settings, kFeatureDuplex).Mode == kDuplexOff)
        if (const auto manual = findChanged(kFeatureDuplexManual);
            manual && manual->Mode != kDuplexOff)
            duplex = manual;
    if (!duplex) return;
    WriteBlock(settings, kFeatureDuplexManual, *duplex);
    WriteBlock(settings, kFeatureDuplex, *duplex);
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
    Add(std::move(preset));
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
    CDevModeHolder stored(settings->Clone(settings.Get(), 0));
    const std::optional<bool> isCompatible = Adapt(settings.Get());
    if (!isCompatible) return true;

    auto preset = std::make_unique<CPreset>();
    SetTexts(*preset, m_configurator, featureId, element->GetTextAttribute(u"NAME"),
             element->GetTextAttribute(u"DESCRIPTION"));
    preset->m_icon = GetPresetIconId(element->GetTextAttribute(u"ICON"));
    preset->m_applicable = std::move(settings);
    preset->m_stored = std::move(stored);
    preset->m_isCompatible = *isCompatible;
    preset->m_isReadOnly = !element->GetBoolAttribute(u"DELETABLE");
    preset->m_isShared = element->GetBoolAttribute(u"SHARED");
    preset->m_hasDetails = element->GetBoolAttribute(u"SECURE");
    preset->m_showsWarning = preset->m_hasDetails && IsPrintModePasswordEmpty();
    Add(std::move(preset));
    return true;
}

bool CPresetData::IsPrintModePasswordEmpty() const {
    return ReadBlock<PrintModeData>(m_defaults, kFeaturePrintMode).Password[0] == u'\0';
}

// --- Stored presets ---

class CPresetData::RecordLoader {
public:
    RecordLoader(CPresetData& store, CDevModeHolder scratch)
        : m_store(store), m_settings(std::move(scratch)) {}

    // A preset whose setting stood at a default that has changed since follows the new one.
    void FollowDefaults(const std::vector<BYTE>& oldDefaults) {
        m_defaults = CDevModeHolder(AcquireDefaultDevMode(m_store.m_configurator));
        if (!m_defaults) return;
        m_defaults->DoInit(kFeatureDefaultDEVMODE);
        m_oldDefaults = CDevModeHolder(m_defaults->Clone(m_defaults.Get(), 0));
        const DEVMODEW* bytes = CheckDevModeBytes(oldDefaults.data(), oldDefaults.size());
        if (!m_oldDefaults || !bytes || m_oldDefaults->SetDevMode(bytes) == 0) return;
        if (IsSameDevMode(m_oldDefaults.Get(), m_defaults.Get())) return;
        for (DWORD id = 0; id <= kLastFeatureId; ++id)
            if (CompareFeatureData(id, m_oldDefaults.Get(), m_defaults.Get()) != 0)
                m_changedIds.push_back(id);
    }

    // Damaged records and settings that don't suit the printer at all are left out.
    void Load(const std::vector<BYTE>& bytes, bool onlyNewNames = false) {
        std::optional<PresetRecord> record = ReadPresetRecord(bytes);
        if (!record || m_settings->SetDevMode(record->GetDevMode()) == 0) return;
        for (const DWORD id : m_changedIds)
            if (CompareFeatureData(id, m_settings.Get(), m_oldDefaults.Get()) == 0)
                CopyFeatureData(id, m_settings.Get(), m_defaults.Get());

        IConfigurator* configurator = m_store.m_configurator;
        auto preset = std::make_unique<CPreset>();
        const DWORD builtInId = FindBuiltInPreset(configurator, record->name);
        SetTexts(*preset, configurator, builtInId, std::move(record->name),
                 std::move(record->description));
        if (onlyNewNames &&
            m_store.FindPreset(builtInId ? preset->m_storedName : preset->m_name, builtInId != 0))
            return;

        preset->m_stored = Copy();
        const std::optional<bool> isCompatible = m_store.Adapt(m_settings.Get());
        if (!isCompatible) return;
        const CDevModeHolder usual(CreateDevModeObject(configurator));
        const bool fits =
            !usual || FitDevModeToConfiguration(configurator, m_settings.Get(), usual.Get());
        preset->m_applicable = Copy();
        preset->m_isCompatible = *isCompatible && fits;
        preset->m_icon = record->icon;
        preset->m_isShared = record->isShared;
        preset->m_isReadOnly = record->isReadOnly;
        preset->m_showsWarning = record->showsWarning;
        preset->m_hasDetails = record->hasDetails;
        m_store.Add(std::move(preset));
    }

private:
    CDevModeHolder Copy() { return CDevModeHolder(m_settings->Clone(m_settings.Get(), 0)); }

    CPresetData& m_store;
    CDevModeHolder m_settings;
    CDevModeHolder m_defaults;
    CDevModeHolder m_oldDefaults;
    std::vector<DWORD> m_changedIds;
};

bool CPresetData::LoadFromRegistry(IDevMode* settings, const FeatureIdList& ids) {
    m_featureIds = ids;
    CDevModeHolder scratch(CreateDevMode(m_configurator, settings->GetDevModePtr(), false));
    if (!scratch) return false;
    RecordLoader loader(*this, std::move(scratch));

    CRegistryHandler registry(m_configurator, kPresetSubPath, 0, nullptr);
    registry.SetSection(kPresetSection);
    loader.FollowDefaults(registry.GetBinary(kOldDefaultsValue));

    if (HasPresetList() && !m_configurator->IsUniversalMode())
        loader.Load(registry.GetBinary(kPresetValue, 0));
    if (m_presets.empty() && !AddDefaultPreset()) return false;

    DWORD count = 0;
    if (registry.GetDword(kPresetNumberValue, &count) != ERROR_SUCCESS) {
        if (!AddBuiltInPresets()) return false;
    } else {
        std::vector<BYTE> record;
        for (int i = 1; !(record = registry.GetBinary(kPresetValue, i)).empty(); ++i)
            loader.Load(record);
    }

    if (HasPresetList() && m_configurator->IsOfflineMode()) {
        CPrinterRegistryHandler printerData(m_configurator, false);
        std::vector<BYTE> record;
        for (int i = 0; !(record = printerData.GetBinary(GetPresetValueName(i).c_str())).empty();
             ++i)
            loader.Load(record, true);
    }
    m_isLoaded = true;
    return true;
}
