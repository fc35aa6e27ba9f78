// A short list of reasons that needs no memory from the heap: a page asks for hundreds of them.
#pragma once

#include <algorithm>
#include <array>

#include "interfaces/feature_reasons.h"
#include "platform/types/basic_types.h"

class Reasons {
public:
    void Add(FeatureReason reason) {
        if (m_size < m_reasons.size()) m_reasons[m_size++] = reason;
    }

    void Remove(FeatureReason reason) {
        const auto first = m_reasons.begin();
        m_size = static_cast<unsigned>(std::remove(first, first + m_size, reason) - first);
    }

    void Clear() { m_size = 0; }

    bool IsEmpty() const { return m_size == 0; }
    bool Contains(FeatureReason reason) const { return std::find(begin(), end(), reason) != end(); }

    // The only reason; 0 when there is none or more than one.
    DWORD Single() const { return m_size == 1 ? DWORD{m_reasons[0]} : 0; }
    DWORD First() const { return m_size > 0 ? DWORD{m_reasons[0]} : 0; }

    const FeatureReason* begin() const { return m_reasons.data(); }
    const FeatureReason* end() const { return m_reasons.data() + m_size; }

private:
    // More than any feature has checks.
    std::array<FeatureReason, 40> m_reasons;
    unsigned m_size = 0;
};
