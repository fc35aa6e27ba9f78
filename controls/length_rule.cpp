#include "controls/length_rule.h"

#include <algorithm>

#include "platform/machine/locale.h"
#include "platform/text/wide_text.h"
#include "printer/length_text.h"

namespace {

constexpr int kTenthsInInch = 254;
constexpr int kLongest = 1'000'000;  // of either unit: beyond every range, and safe to multiply

int ReadNumber(const std::u16string& text) {
    return std::min(_wtoi(text.c_str()), kLongest);
}

// Asked anew each time: the user may change it while a dialog is open.
WCHAR GetDecimalSeparator() {
    WCHAR text[4] = u".";
    GetLocaleInfoW(LOCALE_USER_DEFAULT, LOCALE_SDECIMAL, text, 4);
    return text[0];
}

}  // namespace

bool CEditHandlerInchMetric::IsValidText(std::u16string_view text) const {
    const WCHAR separator = GetDecimalSeparator();
    const auto separators = m_inches ? std::ranges::count(text, separator) : 0;
    const auto digits = std::ranges::count_if(text, [](WCHAR unit) { return iswdigit(unit); });
    return !text.empty() && separators <= 1 &&
           separators + digits == static_cast<std::ptrdiff_t>(text.size());
}

std::u16string CEditHandlerInchMetric::ToText(int value) const {
    return FormatLength(value, m_inches);
}

int CEditHandlerInchMetric::ToNumber(const std::u16string& text) const {
    if (!m_inches) return ReadNumber(text) * 10;
    const auto separator = text.find(GetDecimalSeparator());
    const int inches = ReadNumber(text.substr(0, separator));
    if (separator == text.npos) return inches * kTenthsInInch;
    // ".5" and ".50" are the same, and what follows the second digit doesn't count.
    std::u16string decimals = text.substr(separator + 1, 2);
    decimals.resize(2, u'0');
    return inches * kTenthsInInch + (ReadNumber(decimals) * kTenthsInInch + 50) / 100;
}
