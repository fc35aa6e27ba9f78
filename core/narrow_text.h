// Holders of a converted text. Null stays null.
#pragma once

#include <optional>
#include <string>

#include "platform/text/text_conversion.h"

template <UINT codePage>
class CMultiByteToWideCharT {
public:
    explicit CMultiByteToWideCharT(const char* text) {
        if (text) m_text = ToWide(text);
    }
    operator LPCWSTR() const { return m_text ? m_text->c_str() : nullptr; }

private:
    std::optional<std::u16string> m_text;
};

template <UINT codePage>
class CWideCharToMultiByteT {
public:
    explicit CWideCharToMultiByteT(LPCWSTR text) {
        if (text) m_text = ToUtf8(text);
    }
    operator const char*() const { return m_text ? m_text->c_str() : nullptr; }

private:
    std::optional<std::string> m_text;
};

// Both code pages are UTF-8 here.
static_assert(CP_ACP == 0 && CP_UTF8 == 65001);
