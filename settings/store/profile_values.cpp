/*
 * Looks up a model's defaults by feature name in one profile and copies them as 16-bit words to
 * byte offsets in the caller's block. Where the profile is silent the word stays, so a fallback
 * must be there beforehand.
 */
#include "settings/store/profile_values.h"

#include "printer/feature_names.h"

ProfileValues::ProfileValues(IConfigurator* configurator, DWORD profileId)
    : m_configurator(configurator),
      m_profile(configurator->GetProfile(FeatureIdNameMap::GetName(profileId))) {}

void ProfileValues::ReadDefault(const ConstraintField& field, void* block) const {
    BYTE* place = static_cast<BYTE*>(block) + field.offset;
    WORD word;
    // Starts from the block's own word, which is then written back unchanged if the profile has no
    // default.
    std::memcpy(&word, place, sizeof(word));
    ReadDefault(field.model, &word);
    std::memcpy(place, &word, sizeof(word));
}

const ConfigItem* ProfileValues::FindItem(DWORD id) const {
    return m_profile ? m_profile->FindItemByName(FeatureIdNameMap::GetName(id)) : nullptr;
}

void ProfileValues::ReadWord(const ConfigItem& item, const ItemWord& word, void* block) {
    int value = item.GetValue();
    if (word.attribute) {
        const ConfigAttribute* attribute = item.FindAttribute(word.attribute);
        if (!attribute) return;
        value = word.isFlag ? attribute->IsTrue() : attribute->GetInt();
    }
    const WORD stored = static_cast<WORD>(value);
    std::memcpy(static_cast<BYTE*>(block) + word.offset, &stored, sizeof(stored));
}
