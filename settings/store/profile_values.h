// Reads the defaults that a printer's model names in a profile, word by word, into a block.
#pragma once

#include <cstring>
#include <iterator>
#include <string_view>

#include "interfaces/configurator_interface.h"
#include "printer/model_records.h"
#include "settings/states/setting_fields.h"

inline constexpr std::size_t kWordSize = sizeof(WORD);

// A word of a block and the attribute of the profile's item that sets it.
struct ItemWord {
    LPCWSTR attribute;  // null: the item's own value
    std::size_t offset = 0;
    bool isFlag = false;
};

class ProfileValues {
public:
    ProfileValues(IConfigurator* configurator, DWORD profileId);

    // False, and the word keeps its value, when the profile has no default for it.
    bool ReadDefault(DWORD id, WORD* word) const {
        return m_configurator->GetProfileDefault(m_profile, id, word);
    }
    // The default for the id by which the model knows the field, at the field's place.
    void ReadDefault(const ConstraintField& field, void* block) const;

    // Null when the profile says nothing of the feature.
    const ConfigItem* FindItem(DWORD id) const;

    template <std::size_t count>
    void ReadItem(DWORD id, const ItemWord (&words)[count], void* block) const {
        if (const ConfigItem* item = FindItem(id))
            for (const ItemWord& word : words) ReadWord(*item, word, block);
    }

private:
    static void ReadWord(const ConfigItem& item, const ItemWord& word, void* block);

    IConfigurator* m_configurator;
    ConfigElement* m_profile;
};
