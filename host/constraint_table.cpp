/*
 * Turns constraint elements into entries and finds them by a pair of feature ids. Add resolves
 * both names, parses the value lists into ConstraintValues and files the entry in the group of its
 * pair. Questions go through Related, which picks that group, and then test its entries in the
 * order of their adding. Groups hold pointers into m_entries, so entries must stay in place.
 */
#include "host/constraint_table.h"

#include <algorithm>

#include "host/config_tree.h"
#include "platform/text/wide_text.h"
#include "printer/feature_names.h"

namespace {

constexpr DWORD kIds = kLastFeatureId + 1;
constexpr LONGLONG kSmallNumbers = 64;

bool IsNumber(std::u16string_view word) {
    if (word.starts_with(u'-')) word.remove_prefix(1);
    return !word.empty() && word.find_first_not_of(u"0123456789") == word.npos;
}

}  // namespace

// Numbers from 0 to 63 become bits: "1 2 7" sets m_small to 2 + 4 + 128 = 134, and Has(7) shifts
// that right by 7 and finds 1. Negative and larger numbers go to m_large. Numbers are kept as
// words too, and an empty list matches nothing.
ConstraintValues::ConstraintValues(std::u16string_view list) : m_all(list == u"*") {
    while (true) {
        list.remove_prefix(std::min(list.find_first_not_of(u' '), list.size()));
        if (list.empty()) return;
        const std::u16string word(list.substr(0, list.find(u' ')));
        list.remove_prefix(word.size());
        m_words.push_back(word);
        if (!IsNumber(word)) continue;
        const int number = _wtoi(word.c_str());
        if (number >= 0 && number < kSmallNumbers)
            m_small |= ULONGLONG{1} << number;
        else
            m_large.push_back(number);
    }
}

bool ConstraintValues::Has(LONGLONG number) const {
    if (m_all) return true;
    if (number >= 0 && number < kSmallNumbers) return m_small >> number & 1;
    return std::find(m_large.begin(), m_large.end(), number) != m_large.end();
}

bool ConstraintValues::Has(std::u16string_view word) const {
    return m_all || std::find(m_words.begin(), m_words.end(), word) != m_words.end();
}

void ConstraintTable::Add(const ConfigNode& node) {
    const DWORD feature = FindFeatureIdByName(node.Get(u"name"));
    const DWORD by = FindFeatureIdByName(node.Get(u"by"));
    if (feature == 0 || by == 0) return;

    const std::u16string* values = node.Find(u"values");
    m_entries.push_back({node.name == u"forbid", feature, by, values != nullptr,
                         ConstraintValues(values ? *values : u""),
                         ConstraintValues(node.Get(u"when")), ConfigConstraint(node.Get(u"by"))});
    for (const ConfigAttributeText& attribute : node.attributes)
        if (attribute.name.front() >= u'A' && attribute.name.front() <= u'Z')
            m_entries.back().record.SetAttribute(attribute.name, attribute.value);

    if (m_groupOfPair.empty()) m_groupOfPair.resize(kIds * kIds);
    WORD& group = m_groupOfPair[feature * kIds + by];
    // Group 0 is the shared empty one, so 0 marks a pair without entries; the first new pair gets
    // group 1.
    if (group == 0) {
        group = static_cast<WORD>(m_groups.size());
        m_groups.emplace_back();
    }
    m_groups[group].push_back(&m_entries.back());
}

const ConstraintTable::Entries& ConstraintTable::Related(DWORD feature, DWORD by) const {
    // The table has no cells until the first entry is stored, and an id may lie beyond it; both
    // cases end at the empty group 0.
    const bool known = feature < kIds && by < kIds && !m_groupOfPair.empty();
    return m_groups[known ? m_groupOfPair[feature * kIds + by] : 0];
}

bool ConstraintTable::IsValueRelated(DWORD feature, LONGLONG value, DWORD by) const {
    const Entries& entries = Related(feature, by);
    return std::any_of(entries.begin(), entries.end(), [&](const ConstraintEntry* entry) {
        return entry->isForValues && entry->values.Has(value);
    });
}
