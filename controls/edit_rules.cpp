#include "controls/edit_rules.h"

#include <algorithm>

#include "platform/text/wide_format.h"
#include "platform/text/wide_text.h"
#include "printer/fill_text.h"

namespace {

constexpr std::u16string_view kSlashes = u"/\\";
constexpr WCHAR kFirstHangul = 0xAC00;
constexpr WCHAR kLastHangul = 0xD7A3;
constexpr int kMostPageDigits = 4;

bool IsAscii(WCHAR unit) {
    return unit >= 1 && unit <= 127;
}

bool IsDigit(WCHAR unit) {
    return iswdigit(unit);
}

bool IsLetterOrDigit(WCHAR unit) {
    return iswalnum(unit);
}

bool IsSlash(WCHAR unit) {
    return kSlashes.find(unit) != kSlashes.npos;
}

}  // namespace

void CEditHandler::SetRange(int minimum, int maximum) {
    m_minimum = minimum;
    m_maximum = maximum;
}

std::u16string CEditHandler::DescribeRange(std::u16string_view pattern) const {
    return FillText(pattern, ToText(m_minimum), ToText(m_maximum));
}

int CEditHandler::GetMaxTextLength() const {
    return static_cast<int>(ToText(m_maximum).size());
}

std::u16string CEditHandler::Format(int value) {
    return ToText(Keep(value));
}

int CEditHandler::SetText(const std::u16string& text) {
    // A number can be shown rounded: as long as its text is unchanged, so is the number.
    return Keep(text == ToText(m_value) ? m_value : ToNumber(text));
}

// The maximum wins over a minimum that lies above it.
int CEditHandler::Keep(int value) {
    return m_value = std::min(std::max(value, m_minimum), m_maximum);
}

std::u16string CEditHandler::ToText(int value) const {
    return ::Format(u"%d", value);
}

int CEditHandler::ToNumber(const std::u16string& text) const {
    return _wtoi(text.c_str());
}

bool CEditHandlerSimple::IsValidText(std::u16string_view text) const {
    return std::ranges::all_of(text, IsDigit);
}

bool CEditHandlerAngle::IsValidText(std::u16string_view text) const {
    if (text.empty()) return false;
    if (text.front() == u'-') text.remove_prefix(1);
    return std::ranges::all_of(text, IsDigit);
}

// The sign needs room too.
int CEditHandlerAngle::GetMaxTextLength() const {
    return CEditHandler::GetMaxTextLength() + 1;
}

bool CAlfaNumericHandler::IsValidText(std::u16string_view text) const {
    return std::ranges::all_of(text, [this](WCHAR unit) {
        return m_isExtended ? IsAscii(unit) && !IsSlash(unit) : IsLetterOrDigit(unit);
    });
}

bool CAlfaNumericSlashHandler::IsValidText(std::u16string_view text) const {
    return std::ranges::all_of(text, [this](WCHAR unit) {
        return m_isExtended ? IsAscii(unit) : IsLetterOrDigit(unit) || IsSlash(unit);
    });
}

bool CKoreanSupportHandler::IsValidText(std::u16string_view text) const {
    return m_hasAllLanguages || std::ranges::all_of(text, [this](WCHAR unit) {
               return IsAscii(unit) || (m_hasKorean && unit >= kFirstHangul && unit <= kLastHangul);
           });
}

bool CRestrictedSymbolsHandler::IsValidText(std::u16string_view text) const {
    return text.find_first_of(m_forbidden) == text.npos;
}

// One item has at most one dash. Dash and comma never touch, but each may begin or end the text:
// it may not be complete yet.
bool CPageRangeHandler::IsValidText(std::u16string_view text) const {
    bool hasDash = false;
    int digits = 0;
    WCHAR before = 0;
    for (const WCHAR unit : text) {
        const bool follows = before == u',' || before == u'-';
        if (unit == u',') {
            if (follows) return false;
            hasDash = false;
        } else if (unit == u'-') {
            if (follows || hasDash) return false;
            hasDash = true;
        } else if (!iswdigit(unit) || digits == kMostPageDigits) {
            return false;
        }
        digits = iswdigit(unit) ? digits + 1 : 0;
        before = unit;
    }
    return true;
}
