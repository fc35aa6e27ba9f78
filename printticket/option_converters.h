// What the values of a setting are called in documents.
#pragma once

#include <span>

#include "printticket/ps_names.h"

struct DMOption {
    int value;
    PSKeyword keyword;
};

// Values and keywords, looked up both ways. Neither need be unique: the first one counts. The order
// is that in which capabilities list the options.
class DMOptionMap {
public:
    constexpr DMOptionMap() = default;
    constexpr DMOptionMap(std::span<const DMOption> options) : m_options(options) {}

    PSKeyword GetOption(int value) const;   // an empty public one for a value without keyword
    int GetValue(PSKeyword keyword) const;  // 0 also for a keyword that isn't here: see IndexOf
    int IndexOf(PSKeyword keyword) const;   // -1: not here

    int GetSize() const { return static_cast<int>(m_options.size()); }
    const DMOption& operator[](int index) const { return m_options[index]; }
    auto begin() const { return m_options.begin(); }
    auto end() const { return m_options.end(); }

private:
    std::span<const DMOption> m_options;
};

// How the options of a feature are written.
class CDMOptionConverter : public DMOptionMap {
public:
    constexpr CDMOptionConverter(std::span<const DMOption> options,
                                 std::u16string_view valueName = u"Value",
                                 bool hasDisplayNames = false)
        : DMOptionMap(options), m_valueName(valueName), m_hasDisplayNames(hasDisplayNames) {}

    // The scored property that carries the value itself; empty: options carry none.
    std::u16string_view GetValueName() const { return m_valueName; }
    // Whether options in capabilities have display names.
    bool HasDisplayNames() const { return m_hasDisplayNames; }

private:
    std::u16string_view m_valueName;
    bool m_hasDisplayNames;
};
