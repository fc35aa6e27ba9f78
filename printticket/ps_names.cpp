/*
 * Turns texts into names that XML accepts, and back, and works out what an item of the model is
 * called. There are two pairs of conversions, which can't be mixed: one replaces the characters of
 * a fixed table, the other writes any unsuitable character with its own code. "_a39_" is a comma
 * to the first and an apostrophe to the second. Item names go through the first.
 */
#include "printticket/ps_names.h"

#include <optional>

#include "interfaces/configurator_interface.h"
#include "platform/text/wide_format.h"
#include "platform/text/wide_text.h"
#include "printer/model_records.h"

namespace {

struct NameEscape {
    char16_t unit;
    std::u16string_view text;
};

constexpr NameEscape kNameEscapes[] = {
    {u' ', u"_a32_"}, {u'-', u"_a95_"}, {u'(', u"_a40_"},  {u')', u"_a41_"},
    {u',', u"_a39_"}, {u'/', u"_a47_"}, {u'\\', u"_a92_"}, {u'\u2122', u"_u8482_"},
    {u'@', u"_a64_"}, {u'&', u"_a38_"}, {u'~', u"_a126_"},
};

struct UnitRange {
    char16_t first;
    char16_t last;
};

// What XML lets a name begin with, the colon apart, and what may follow. Characters beyond these 16
// bits and the hyphen are written as codes.
constexpr UnitRange kNameStarts[] = {
    {u'A', u'Z'},     {u'_', u'_'},     {u'a', u'z'},     {0x00C0, 0x00D6}, {0x00D8, 0x00F6},
    {0x00F8, 0x02FF}, {0x0370, 0x037D}, {0x037F, 0x1FFF}, {0x200C, 0x200D}, {0x2070, 0x218F},
    {0x2C00, 0x2FEF}, {0x3001, 0xD7FF}, {0xF900, 0xFDCF}, {0xFDF0, 0xFFFD},
};
constexpr UnitRange kNameParts[] = {
    {u'.', u'.'}, {u'0', u'9'}, {0x00B7, 0x00B7}, {0x0300, 0x036F}, {0x203F, 0x2040},
};

template <std::size_t count>
bool IsIn(const UnitRange (&ranges)[count], char16_t unit) {
    for (const UnitRange& range : ranges)
        if (unit >= range.first && unit <= range.last) return true;
    return false;
}

bool IsNameStartChar(char16_t unit) {
    return IsIn(kNameStarts, unit);
}

bool IsNameChar(char16_t unit) {
    return IsNameStartChar(unit) || IsIn(kNameParts, unit);
}

const NameEscape* FindEscape(char16_t unit) {
    for (const NameEscape& escape : kNameEscapes)
        if (escape.unit == unit) return &escape;
    return nullptr;
}

const NameEscape* FindEscapeAt(std::u16string_view text) {
    for (const NameEscape& escape : kNameEscapes)
        if (text.starts_with(escape.text)) return &escape;
    return nullptr;
}

// Takes a character's own code, such as "_a32_", from the beginning of a name.
std::optional<char16_t> TakeCode(std::u16string_view& name) {
    // "_a32_x" gives a space and leaves "x". Anything that isn't a complete code leaves the name
    // untouched, and the caller copies its first character as it is: "_a32" lacks the closing "_",
    // "_a_" has no digits and reads as 0, and "_a65536_" doesn't fit into 16 bits.
    constexpr std::u16string_view kStart = u"_a";
    if (!name.starts_with(kStart)) return {};
    const std::size_t end = name.find_first_not_of(u"0123456789", kStart.size());
    if (end == name.npos || name[end] != u'_') return {};
    const int code = _wtoi(std::u16string(name.substr(kStart.size(), end - kStart.size())).c_str());
    if (code == 0 || code > 0xFFFF) return {};
    name.remove_prefix(end + 1);
    return static_cast<char16_t>(code);
}

bool HasDigitPrefix(std::u16string_view name) {
    return name.size() > 1 && name[0] == u'_' && iswdigit(name[1]);
}

}  // namespace

// "4x6 (in)" becomes "_4x6_a32__a40_in_a41_" with the digit prefix. Characters outside the table
// pass unchanged.
std::u16string EscapePrintSchemaName(std::u16string_view text, bool digitPrefix) {
    std::u16string name;
    if (digitPrefix && !text.empty() && iswdigit(text.front())) name = u"_";
    for (char16_t unit : text) {
        if (const NameEscape* escape = FindEscape(unit))
            name += escape->text;
        else
            name += unit;
    }
    return name;
}

std::u16string UnescapePrintSchemaName(std::u16string_view text) {
    std::u16string plain;
    while (!text.empty()) {
        // Codes outside the table, such as "_a65_", aren't decoded here and stay as text.
        const NameEscape* escape = FindEscapeAt(text);
        plain += escape ? escape->unit : text.front();
        text.remove_prefix(escape ? escape->text.size() : 1);
    }
    if (HasDigitPrefix(plain)) plain.erase(0, 1);
    return plain;
}

std::u16string EscapeToNCName(std::u16string_view text, bool digitPrefix) {
    std::u16string name;
    if (digitPrefix && !text.empty() && iswdigit(text.front())) name = u"_";
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char16_t unit = text[i];
        const char16_t next = i + 1 < text.size() ? text[i + 1] : u'\0';
        // "_a" and "_u" would read as the beginning of a code.
        const bool isCode = unit == u'_' && (next == u'a' || next == u'u');
        // The first character has to pass the stricter test. "4x6" becomes "_a52_x6" without the
        // digit prefix; with it, the name already holds "_", the 4 counts as a following character
        // and the result is "_4x6". A text "_a" becomes "_a95_a", so that it reads back as itself.
        if (!isCode && (name.empty() ? IsNameStartChar(unit) : IsNameChar(unit)))
            name += unit;
        else
            name += Format(u"_a%d_", static_cast<int>(unit));
    }
    return name;
}

std::u16string UnescapeNCName(std::u16string_view name) {
    // This can't damage a code at the beginning, since that has an "a" after its "_" and not a
    // digit.
    if (HasDigitPrefix(name)) name.remove_prefix(1);
    std::u16string text;
    while (!name.empty()) {
        // TakeCode shortens the name itself when it succeeds, so just a plain character is removed
        // below.
        const std::optional<char16_t> coded = TakeCode(name);
        text += coded ? *coded : name.front();
        if (!coded) name.remove_prefix(1);
    }
    return text;
}

ItemKeyword GetPrintSchemaName(const ConfigItem* item, bool digitPrefix) {
    ItemKeyword keyword;
    if (!item) {
        keyword.isPrivate = false;
        return keyword;
    }
    const ConfigAttribute* given = item->FindAttribute(u"PSNAME");
    keyword.isGiven = given && !given->GetValue().empty();
    std::u16string_view name = keyword.isGiven ? given->GetValue() : item->GetName();
    // A colon separates a prefix just in a name given by PSNAME; in the item's own name it is
    // ordinary text. "psk:ISOA4" is public, while "ISOA4" or any other prefix stays private. The
    // prefix is cut off before escaping.
    const std::size_t colon = keyword.isGiven ? name.find(u':') : name.npos;
    if (colon != name.npos) {
        keyword.isPrivate = name.substr(0, colon) != u"psk";
        name.remove_prefix(colon + 1);
    }
    keyword.name = EscapePrintSchemaName(name, digitPrefix);
    return keyword;
}

std::u16string GetPrintSchemaNameText(const ConfigItem* item, bool digitPrefix) {
    return GetPrintSchemaName(item, digitPrefix).name;
}

bool IsPrivateNamespaceOff(IConfigurator* configurator) {
    return !configurator || !(configurator->GetCapabilityFlags() & kCapabilityPrivateSchema);
}
