/*
 * Turns a tree of texts into maps once, at construction; lookups then try the named section before
 * the common texts.
 */
#include "host/text_table.h"

#include <algorithm>

TextTable::TextTable(const ConfigNode& texts)
    : m_language(texts.Get(u"lang")), m_isRightToLeft(texts.Get(u"rtl") == u"true") {
    for (const ConfigNode& node : texts.children) {
        if (node.name == u"common") Read(node, m_common);
        // Sections of the same name merge into one map, as operator[] creates it only the first
        // time.
        if (node.name == u"section") Read(node, m_sections[std::u16string(node.Get(u"name"))]);
    }
}

void TextTable::Read(const ConfigNode& node, Section& section) {
    for (const ConfigNode& entry : node.children) {
        // A copy, since the tree is const and marks are replaced in place: with "|" as nul, "A|B"
        // becomes A, NUL, B.
        std::u16string text = entry.text;
        // Lists of file kinds part their texts by NUL, which XML can't hold.
        if (const std::u16string_view mark = entry.Get(u"nul"); !mark.empty())
            std::replace(text.begin(), text.end(), mark.front(), u'\0');
        // A repeated key keeps its last text.
        section[std::u16string(entry.Get(u"k"))] = std::move(text);
    }
}

const std::u16string* TextTable::Find(std::u16string_view section, std::u16string_view key) const {
    const auto found = m_sections.find(section);
    if (found != m_sections.end()) {
        const auto text = found->second.find(key);
        // An empty text counts as found too and hides the common one. The pointer leads into the
        // table, so it mustn't outlive it.
        if (text != found->second.end()) return &text->second;
    }
    const auto text = m_common.find(key);
    return text == m_common.end() ? nullptr : &text->second;
}
