// A number that changes with what went into it.
#pragma once

#include <string_view>

#include "platform/types/basic_types.h"

class ChangeStamp {
public:
    void Add(std::u16string_view text) {
        for (const char16_t unit : text) Add(ULONGLONG{unit});
        Add(ULONGLONG{0});
    }
    void Add(ULONGLONG value) { m_hash = (m_hash ^ value) * 0x100000001B3; }
    DWORD Get() const { return static_cast<DWORD>(m_hash ^ (m_hash >> 32)); }

private:
    ULONGLONG m_hash = 0xCBF29CE484222325;
};
