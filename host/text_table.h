// A printer's texts in one language.
#pragma once

#include <map>

#include "host/config_tree.h"

class TextTable {
public:
    TextTable() = default;
    explicit TextTable(const ConfigNode& texts);

    // Null when neither the section nor the common texts have the key.
    const std::u16string* Find(std::u16string_view section, std::u16string_view key) const;

    const std::u16string& GetLanguage() const { return m_language; }
    bool IsRightToLeft() const { return m_isRightToLeft; }

private:
    using Section = std::map<std::u16string, std::u16string, std::less<>>;
    static void Read(const ConfigNode& node, Section& section);

    std::map<std::u16string, Section, std::less<>> m_sections;
    Section m_common;
    std::u16string m_language;
    bool m_isRightToLeft = false;
};
