// Which values of a feature are forbidden while another feature has certain values.
//
// Rules and lists ask thousands of these questions while settings are made consistent, so entries
// are found by the two feature ids, and numbers are compared as numbers.
#pragma once

#include <deque>
#include <string>
#include <string_view>
#include <vector>

#include "platform/types/basic_types.h"
#include "printer/model_records.h"

struct ConfigNode;

// "1 2 7", "Letter A4" or "*".
class ConstraintValues {
public:
    explicit ConstraintValues(std::u16string_view list);

    bool Has(LONGLONG number) const;
    bool Has(std::u16string_view word) const;

private:
    bool m_all = false;
    ULONGLONG m_small = 0;  // one bit for each number below 64
    std::vector<LONGLONG> m_large;
    std::vector<std::u16string> m_words;
};

struct ConstraintEntry {
    bool forbids;
    DWORD feature;
    DWORD by;
    bool isForValues;         // answers questions about values, else about the whole feature
    ConstraintValues values;  // of the feature
    ConstraintValues when;    // of the other one
    ConfigConstraint record;
};

// The value of a question, as it was asked.
template <class Value>
concept ConstraintValue =
    std::is_same_v<Value, LONGLONG> || std::is_same_v<Value, std::u16string_view>;

class ConstraintTable {
public:
    // Entries that were added first win.
    void Add(const ConfigNode& entry);

    // The entry that decides: null when none covers the question.
    template <ConstraintValue B>
    ConstraintEntry* ForFeature(DWORD feature, DWORD by, B byValue) const {
        for (ConstraintEntry* entry : Related(feature, by))
            if (!entry->isForValues && entry->when.Has(byValue)) return entry;
        return nullptr;
    }
    template <ConstraintValue A, ConstraintValue B>
    ConstraintEntry* ForValue(DWORD feature, A value, DWORD by, B byValue) const {
        for (ConstraintEntry* entry : Related(feature, by))
            if (entry->isForValues && entry->values.Has(value) && entry->when.Has(byValue))
                return entry;
        return nullptr;
    }

    bool IsRelated(DWORD feature, DWORD by) const { return !Related(feature, by).empty(); }
    bool IsValueRelated(DWORD feature, LONGLONG value, DWORD by) const;

    const std::deque<ConstraintEntry>& GetEntries() const { return m_entries; }

private:
    using Entries = std::vector<ConstraintEntry*>;
    const Entries& Related(DWORD feature, DWORD by) const;

    std::deque<ConstraintEntry> m_entries;  // they stay where they are
    std::vector<Entries> m_groups{1};       // the first one is empty
    std::vector<WORD> m_groupOfPair;        // by both ids
};
