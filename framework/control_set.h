// Controls that belong together, for tables that say what is shown or enabled as one. Each is
// named, so that the order of the ids means nothing.
#pragma once

#include <algorithm>
#include <array>
#include <initializer_list>

#include "platform/types/basic_types.h"

class ControlSet {
public:
    consteval ControlSet(std::initializer_list<BYTE> ids) {
        for (const BYTE id : ids) m_ids.at(m_count++) = id;
    }

    const BYTE* begin() const { return m_ids.data(); }
    const BYTE* end() const { return m_ids.data() + m_count; }
    bool IsEmpty() const { return m_count == 0; }
    bool Contains(BYTE id) const { return std::find(begin(), end(), id) != end(); }

private:
    std::array<BYTE, 15> m_ids{};  // a longer set doesn't compile
    BYTE m_count = 0;
};
