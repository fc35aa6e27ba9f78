#include "presets/preset_store.h"

#include <algorithm>
#include <utility>

#include "interfaces/configurator_interface.h"
#include "presets/preset_matching.h"

CPresetData::CPresetData(IConfigurator* configurator, IDevMode* defaults)
    : m_configurator(configurator), m_defaults(defaults) {}

CPresetData::CPresetData(const CPresetData& other)
    : m_selected(other.m_selected),
      m_typedName(other.m_typedName),
      m_changed(other.m_changed),
      m_mayStore(other.m_mayStore),
      m_mustStore(other.m_mustStore),
      m_notLoaded(other.m_notLoaded),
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

void CPresetData::NoteChange() {
    m_changed = m_mustStore = true;
}

bool CPresetData::TakeChange() {
    return std::exchange(m_changed, false);
}

void CPresetData::Append(std::unique_ptr<CPreset> preset) {
    if (preset->m_applicable) m_presets.push_back(std::move(preset));
}

void CPresetData::Add(std::unique_ptr<CPreset> preset) {
    Append(std::move(preset));
    NoteChange();
}

void CPresetData::Remove(const CPreset& preset) {
    const int index = IndexOf(&preset);
    if (index < 0) return;
    if (m_selected == index) m_selected = -1;
    if (m_selected > index) --m_selected;
    m_presets.erase(m_presets.begin() + index);
    NoteChange();
}

bool CPresetData::CanExchange(int first, int second) const {
    return first > 0 && second > 0 && GetPreset(first) && GetPreset(second);
}

void CPresetData::Exchange(int first, int second) {
    std::swap(m_presets.at(first), m_presets.at(second));
    m_selected = m_selected == first ? second : m_selected == second ? first : m_selected;
    NoteChange();
}

void CPresetData::SetLastUsed(IDevMode* settings) {
    if (m_presets.empty() || !HasPresetList()) return;
    m_presets.front()->SetDevMode(settings);
    NoteChange();
}

void CPresetData::NameLastUsed(std::u16string name, std::u16string description) {
    if (m_presets.empty()) return;
    CPreset& preset = *m_presets.front();
    preset.m_isCompatible = true;
    preset.m_name = preset.m_storedName = std::move(name);
    preset.m_description = preset.m_storedDescription = std::move(description);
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

CPreset* CPresetData::GetLastUsed() const {
    return GetPreset(0);
}

int CPresetData::IndexOf(const CPreset* preset) const {
    const auto found = std::ranges::find(m_presets, preset, &std::unique_ptr<CPreset>::get);
    return found == m_presets.end() ? -1 : static_cast<int>(found - m_presets.begin());
}

CPreset* CPresetData::GetSelected() const {
    return GetPreset(m_selected);
}

// A usual job mustn't go by the name of a confidential preset. It matches one that this printer
// can't fulfil, and any where no page shows the kind of job; those are the user's choice alone.
bool CPresetData::IsCandidate(int index, IDevMode* settings) const {
    const CPreset& preset = *m_presets[index];
    if (index != 0 && !preset.m_isCompatible) return false;
    if (IsSecretJob(preset.m_applicable.Get()) && !IsSecretJob(settings)) return false;
    return MatchesPresetAt(index, settings);
}

void CPresetData::SelectMatching(IDevMode* settings) {
    if (MatchesPreset(GetSelected(), settings)) return;
    m_selected = -1;
    for (int i = 0; i < std::ssize(m_presets) && m_selected < 0; ++i)
        if (IsCandidate(i, settings)) m_selected = i;
}

void CPresetData::SelectMatchingOrEdited(IDevMode* settings) {
    const int before = m_selected;
    SelectMatching(settings);
    const CPreset* edited = GetPreset(before);
    if (m_selected < 0 && edited && !edited->m_isReadOnly) m_selected = before;
    if (m_selected != before) m_typedName.clear();
}

bool CPresetData::SelectStartupPreset(IDevMode* settings) {
    m_selected = -1;
    const int count = static_cast<int>(m_presets.size());
    // The last-used preset is only the answer when no other one is.
    for (int i = 1; i <= count && m_selected < 0; ++i)
        if (IsCandidate(i % count, settings)) m_selected = i % count;
    return m_selected >= 0;
}
