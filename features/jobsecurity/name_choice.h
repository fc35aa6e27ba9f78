// A name that the user types or takes from the system: a list of its sources, and the edit that
// shows it.
#pragma once

#include <span>
#include <string>

#include "controls/combo_box.h"
#include "controls/parse_edit.h"

class CFeatureDescriptor;
class ConfigRecord;
class IConfigurator;

struct NameSource {
    LPCWSTR item;                        // of the list's control in the description
    LPCWSTR attribute;                   // of the model, which can refuse it; null: always there
    LPCWSTR (*getName)(IConfigurator*);  // null: typed. That source stands last
};
inline constexpr LPCWSTR kUserNameList = u"UserNameCombobox";
extern const std::span<const NameSource> kUserNameSources;

class NameChoice {
public:
    // Without a list the name is always typed. Longer names are cut as the setting will cut them.
    NameChoice(std::span<const NameSource> sources, CFComboBox& list, CParseEdit& edit,
               std::size_t mostCharacters)
        : m_sources(sources), m_list(list), m_edit(edit), m_most(mostCharacters) {}

    // The source is the one that gives this very name.
    void Show(const CFeatureDescriptor& dialog, LPCWSTR listName, const ConfigRecord* model,
              std::u16string_view name);
    void OnSource();  // the user has chosen another one
    void SetTypedName(std::u16string_view name);

    bool IsTyped() const;
    std::u16string GetName() const { return m_edit.GetText(); }

private:
    std::u16string GetNameOf(std::size_t source) const;

    const std::span<const NameSource> m_sources;
    CFComboBox& m_list;
    CParseEdit& m_edit;
    const std::size_t m_most;
    IConfigurator* m_configurator = nullptr;
    std::size_t m_source = 0;
    std::u16string m_typed;  // comes back with its source
};
