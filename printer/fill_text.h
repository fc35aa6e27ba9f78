// Fills the placeholders of texts that come from translations.
#pragma once

#include <concepts>
#include <initializer_list>
#include <string>
#include <string_view>

class FillArgument {
public:
    FillArgument(std::u16string_view text) : m_text(text) {}
    FillArgument(const std::u16string& text) : m_text(text) {}
    FillArgument(const char16_t* text) : m_text(text ? text : u"") {}
    FillArgument(std::integral auto number);

    const std::u16string& Text() const { return m_text; }

private:
    void SetNumber(long long number);
    void SetNumber(unsigned long long number);

    std::u16string m_text;
};

FillArgument::FillArgument(std::integral auto number) {
    if constexpr (std::signed_integral<decltype(number)>)
        SetNumber(static_cast<long long>(number));
    else
        SetNumber(static_cast<unsigned long long>(number));
}

std::u16string FillPlaceholders(std::u16string_view pattern,
                                std::initializer_list<FillArgument> arguments);

// %s, %d, %u and %ld take the arguments in order, whatever their kind; %% gives the sign itself. A
// translation can't do harm: every other placeholder, and each one too many, stays as written.
template <class... Arguments>
std::u16string FillText(std::u16string_view pattern, const Arguments&... arguments) {
    return FillPlaceholders(pattern, {FillArgument(arguments)...});
}
