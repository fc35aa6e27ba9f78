#include "printticket/option_converters.h"

PSKeyword DMOptionMap::GetOption(int value) const {
    for (const DMOption& option : m_options)
        if (option.value == value) return option.keyword;
    return Public({});
}

int DMOptionMap::GetValue(PSKeyword keyword) const {
    const int index = IndexOf(keyword);
    return index < 0 ? 0 : m_options[index].value;
}

int DMOptionMap::IndexOf(PSKeyword keyword) const {
    for (int i = 0; i < GetSize(); ++i)
        if (m_options[i].keyword == keyword) return i;
    return -1;
}
