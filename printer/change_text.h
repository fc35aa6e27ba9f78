// Words for a changed setting: "On, Position: Left".
#pragma once

#include <string>
#include <string_view>

class ChangeText {
public:
    // Entries stand behind commas.
    void Add(std::u16string_view entry);
    void Add(std::u16string_view label, std::u16string_view value);

    bool IsEmpty() const { return m_text.empty(); }
    const std::u16string& Text() const { return m_text; }

private:
    std::u16string m_text;
};
