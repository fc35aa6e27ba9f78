#include "printer/model_records.h"

namespace {

// Items are also found by this attribute, so each has one that agrees with its value.
constexpr std::u16string_view kValueAttribute = u"VALUE";

}  // namespace

const ConfigAttribute* ConfigRecord::FindAttribute(std::u16string_view name) const {
    for (const auto& attribute : m_attributes)
        if (attribute->GetName() == name) return attribute.get();
    return nullptr;
}

int ConfigRecord::GetIntAttribute(std::u16string_view name, int missing) const {
    const ConfigAttribute* attribute = FindAttribute(name);
    return attribute ? attribute->GetInt() : missing;
}

bool ConfigRecord::GetBoolAttribute(std::u16string_view name, bool missing) const {
    const ConfigAttribute* attribute = FindAttribute(name);
    return attribute ? attribute->IsTrue() : missing;
}

std::u16string ConfigRecord::GetTextAttribute(std::u16string_view name,
                                              std::u16string_view missing) const {
    const ConfigAttribute* attribute = FindAttribute(name);
    return attribute ? attribute->GetValue() : std::u16string(missing);
}

void ConfigRecord::SetAttribute(std::u16string_view name, std::u16string_view value) {
    for (const auto& attribute : m_attributes)
        if (attribute->GetName() == name) return attribute->SetValue(value);
    m_attributes.push_back(std::make_unique<ConfigAttribute>(name, value));
}

ConfigItem::ConfigItem(std::u16string_view name, std::u16string_view value)
    : m_name(name), m_value(kValueAttribute, value) {
    SetAttribute(kValueAttribute, value);
}

ConfigItem* ConfigElement::FindItemByValue(int value) const {
    for (ConfigItem* item : m_items)
        if (item->GetValue() == value) return item;
    return nullptr;
}

ConfigItem* ConfigElement::FindItemByName(std::u16string_view name) const {
    for (ConfigItem* item : m_items)
        if (item->GetName() == name) return item;
    return nullptr;
}

ConfigItem& ConfigElement::AddItem(std::u16string_view name, std::u16string_view value) {
    return *m_items.Add(std::make_unique<ConfigItem>(name, value));
}
