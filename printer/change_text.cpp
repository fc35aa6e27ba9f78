#include "printer/change_text.h"

void ChangeText::Add(std::u16string_view entry) {
    if (!IsEmpty()) m_text += u", ";
    m_text += entry;
}

void ChangeText::Add(std::u16string_view label, std::u16string_view value) {
    Add(std::u16string(label).append(u": ").append(value));
}
