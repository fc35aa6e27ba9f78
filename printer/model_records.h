// What the host's description of a printer model consists of: elements for features, their items,
// and attributes on both. The host builds the records and keeps them; the driver only reads.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/owned_lists.h"
#include "printer/parameters.h"

using ConfigAttribute = CParameter;

// The attributes that all records have. Names are exact, upper case included.
class ConfigRecord {
public:
    // Null when the record has none of that name.
    const ConfigAttribute* FindAttribute(std::u16string_view name) const;
    int GetIntAttribute(std::u16string_view name, int missing = 0) const;
    bool GetBoolAttribute(std::u16string_view name, bool missing = false) const;
    std::u16string GetTextAttribute(std::u16string_view name,
                                    std::u16string_view missing = {}) const;
    const std::vector<std::unique_ptr<ConfigAttribute>>& GetAttributes() const {
        return m_attributes;
    }

    void SetAttribute(std::u16string_view name, std::u16string_view value);

private:
    std::vector<std::unique_ptr<ConfigAttribute>> m_attributes;
};

// An entry that forbids or allows values while the feature of its name has a certain value.
class ConfigConstraint : public ConfigRecord {
public:
    explicit ConfigConstraint(std::u16string_view name) : m_name(name) {}
    const std::u16string& GetName() const { return m_name; }

private:
    std::u16string m_name;
};

// One value that a feature can take.
class ConfigItem : public ConfigRecord {
public:
    ConfigItem(std::u16string_view name, std::u16string_view value);

    const std::u16string& GetName() const { return m_name; }
    int GetValue() const { return m_value.GetInt(); }
    const std::u16string& GetValueText() const { return m_value.GetValue(); }
    const std::u16string& GetDisplayName() const { return m_displayName; }
    // The entries that depend on this item's value. They belong to the host.
    const std::vector<const ConfigConstraint*>& GetConstraints() const { return m_constraints; }

    void SetDisplayName(std::u16string_view name) { m_displayName = name; }
    void AddConstraint(const ConfigConstraint* constraint) { m_constraints.push_back(constraint); }

private:
    std::u16string m_name;
    ConfigAttribute m_value;
    std::u16string m_displayName;
    std::vector<const ConfigConstraint*> m_constraints;
};

using ConfigItemList = CSimplePtrArray<ConfigItem>;

// A feature that the model offers.
class ConfigElement : public ConfigRecord {
public:
    explicit ConfigElement(std::u16string_view value = u"TRUE") : m_value(value) {}

    const std::u16string& GetValueText() const { return m_value; }
    bool IsOn() const { return m_value == u"TRUE"; }  // exactly that

    const ConfigItemList& GetItems() const { return m_items; }  // a copy owns nothing
    ConfigItem* FindItemByValue(int value) const;               // the first one, or null
    ConfigItem* FindItemByName(std::u16string_view name) const;

    ConfigItem& AddItem(std::u16string_view name, std::u16string_view value);

private:
    std::u16string m_value;
    ConfigItemList m_items;
};
