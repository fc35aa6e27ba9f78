#include "printer/fill_text.h"

#include <algorithm>

#include "platform/text/wide_format.h"

namespace {

constexpr std::u16string_view kPlaceholders[] = {u"%s", u"%d", u"%u", u"%ld"};

// The placeholder that the text begins with; empty when it is none that we fill.
std::u16string_view PlaceholderAt(std::u16string_view text) {
    for (const std::u16string_view placeholder : kPlaceholders)
        if (text.starts_with(placeholder)) return placeholder;
    return {};
}

}  // namespace

void FillArgument::SetNumber(long long number) {
    m_text = Format(u"%I64d", number);
}
void FillArgument::SetNumber(unsigned long long number) {
    m_text = Format(u"%I64u", number);
}

std::u16string FillPlaceholders(std::u16string_view pattern,
                                std::initializer_list<FillArgument> arguments) {
    std::u16string filled;
    const FillArgument* argument = arguments.begin();
    while (!pattern.empty()) {
        const std::size_t plain = std::min(pattern.find(u'%'), pattern.size());
        filled += pattern.substr(0, plain);
        pattern.remove_prefix(plain);

        const std::u16string_view placeholder = PlaceholderAt(pattern);
        if (pattern.starts_with(u"%%")) {
            filled += u'%';
            pattern.remove_prefix(2);
        } else if (!placeholder.empty() && argument != arguments.end()) {
            filled += (argument++)->Text();
            pattern.remove_prefix(placeholder.size());
        } else if (!pattern.empty()) {
            filled += u'%';
            pattern.remove_prefix(1);
        }
    }
    return filled;
}
