#include "presets/preset_store.h"

#include <algorithm>

#include "blocks/secret_fields.h"
#include "core/dev_mode_services.h"
#include "core/printer_data.h"
#include "core/registry.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/values/registry.h"
#include "presets/preset_matching.h"
#include "presets/preset_record.h"
#include "presets/stored_names.h"

namespace {

void PublishPreset(CPrinterRegistryHandler& printerData, const CPreset& preset, int index) {
    IDevMode* settings = preset.GetDevMode(false);
    const CDevModeHolder copy(settings->Clone(settings, 0));
    if (!copy) return;
    ClearSecretFields(copy.Get());
    const std::vector<BYTE> record = WritePresetRecord(preset, *copy.Get());
    printerData.SetData(GetPresetValueName(index).c_str(), REG_BINARY, record.data(),
                        static_cast<DWORD>(record.size()));
}

}  // namespace

CPresetData::CPresetData(IConfigurator* configurator, IDevMode* defaults)
    : m_configurator(configurator), m_defaults(defaults) {}

CPresetData::CPresetData(const CPresetData& other)
    : m_selected(other.m_selected),
      m_typedName(other.m_typedName),
      m_changed(other.m_changed),
      m_isLoaded(other.m_isLoaded),
      m_configurator(other.m_configurator),
      m_defaults(other.m_defaults),
      m_featureIds(other.m_featureIds) {
    for (const auto& preset : other.m_presets)
        m_presets.push_back(std::make_unique<CPreset>(*preset));
}

// Without the preset list there is no last-used preset to keep.
bool CPresetData::HasPresetList() const {
    return m_configurator->GetFeatureNode(kFeaturePresets) != nullptr;
}

void CPresetData::Add(std::unique_ptr<CPreset> preset) {
    if (!preset->m_applicable) return;
    m_presets.push_back(std::move(preset));
    m_changed = true;
}

void CPresetData::Remove(const CPreset& preset) {
    const auto found = std::ranges::find(m_presets, &preset, &std::unique_ptr<CPreset>::get);
    if (found == m_presets.end()) return;
    const int index = static_cast<int>(found - m_presets.begin());
    if (m_selected == index) m_selected = -1;
    if (m_selected > index) --m_selected;
    m_presets.erase(found);
    m_changed = true;
}

void CPresetData::NameLastUsed(std::u16string name, std::u16string description) {
    if (m_presets.empty()) return;
    CPreset& preset = *m_presets.front();
    preset.m_isCompatible = true;
    preset.m_name = preset.m_storedName = std::move(name);
    preset.m_description = preset.m_storedDescription = std::move(description);
}

// Old records go last, so that an end in the middle loses none.
void CPresetData::Store() const {
    if (!m_isLoaded) return;
    const int first = HasPresetList() ? 0 : 1;
    const int count = static_cast<int>(m_presets.size());

    CRegistryHandler registry(m_configurator, kPresetSubPath, 0, nullptr);
    registry.SetSection(kPresetSection);
    for (int i = first; i < count; ++i) {
        IDevMode* settings = m_presets[i]->GetDevMode(i == 0);
        const std::vector<BYTE> record = WritePresetRecord(*m_presets[i], *settings);
        registry.SetBinary(kPresetValue, record.data(), static_cast<DWORD>(record.size()), i);
    }
    if (first != 0) registry.DeleteValue(kPresetValue, 0);
    registry.DeleteValuesFrom(kPresetValue, count);

    if (const CDevModeHolder defaults(AcquireDefaultDevMode(m_configurator)); defaults) {
        defaults->DoInit(kFeatureDefaultDEVMODE);
        registry.SetBinary(kOldDefaultsValue, defaults->GetDevModePtr(), defaults->GetSize());
    }
    registry.SetDword(kPresetNumberValue, static_cast<DWORD>(count - first));

    if (HasPresetList() && !m_configurator->IsOfflineMode()) Publish();
}

void CPresetData::Publish() const {
    CPrinterRegistryHandler printerData(m_configurator, true);
    int published = 0;
    for (const auto& preset : m_presets)
        if (preset->m_isShared) PublishPreset(printerData, *preset, published++);
    while (printerData.SetData(GetPresetValueName(published).c_str(), 0, nullptr, 0) ==
           ERROR_SUCCESS)
        ++published;
}

CPreset* CPresetData::FindPreset(std::u16string_view name, bool byStoredName) const {
    for (const auto& preset : m_presets)
        if ((byStoredName ? preset->m_storedName : preset->m_name) == name) return preset.get();
    return nullptr;
}

bool CPresetData::MatchesPreset(const CPreset* preset, IDevMode* settings) const {
    return preset &&
           DevModesMatch(m_configurator, settings, preset->m_applicable.Get(), &m_featureIds);
}

bool CPresetData::MatchesPresetAt(int index, IDevMode* settings) const {
    return MatchesPreset(m_presets.at(index).get(), settings);
}

CPreset* CPresetData::GetPreset(int index) const {
    const bool exists = index >= 0 && index < static_cast<int>(m_presets.size());
    return exists ? m_presets[index].get() : nullptr;
}

CPreset* CPresetData::GetSelected() const {
    return GetPreset(m_selected);
}

void CPresetData::SelectMatching(IDevMode* settings) {
    if (MatchesPreset(GetSelected(), settings)) return;
    const auto found = std::ranges::find_if(
        m_presets, [&](const auto& preset) { return MatchesPreset(preset.get(), settings); });
    m_selected = found == m_presets.end() ? -1 : static_cast<int>(found - m_presets.begin());
}

bool CPresetData::SelectStartupPreset(IDevMode* settings) {
    m_selected = -1;
    const int count = static_cast<int>(m_presets.size());
    // The last-used preset is only the answer when no other one is. One that this printer can't
    // fulfil isn't: a usual job would go by the name of a confidential one.
    for (int i = 1; i <= count; ++i) {
        const int index = i % count;
        if (index != 0 && !m_presets[index]->m_isCompatible) continue;
        if (!MatchesPresetAt(index, settings)) continue;
        m_selected = index;
        return true;
    }
    return false;
}
