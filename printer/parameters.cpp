#include "printer/parameters.h"

#include <cstring>
#include <limits>
#include <vector>

#include "platform/text/wide_text.h"
#include "printer/fill_text.h"
#include "printer/model_records.h"

namespace {

using LengthWord = WORD;  // stands before each text and counts its bytes

BYTE* PutText(BYTE* place, std::u16string_view text) {
    const LengthWord bytes = static_cast<LengthWord>(text.size() * sizeof(WCHAR));
    std::memcpy(place, &bytes, sizeof(bytes));
    std::memcpy(place + sizeof(bytes), text.data(), bytes);
    return place + sizeof(bytes) + bytes;
}

// The bytes taken; 0, and the text as before, when the buffer doesn't hold all of it.
UINT TakeText(const BYTE* place, UINT room, std::u16string* text) {
    LengthWord bytes = 0;
    if (room < sizeof(bytes)) return 0;
    std::memcpy(&bytes, place, sizeof(bytes));
    if (room - sizeof(bytes) < bytes) return 0;
    text->resize(bytes / sizeof(WCHAR));
    std::memcpy(text->data(), place + sizeof(bytes), text->size() * sizeof(WCHAR));
    return sizeof(bytes) + bytes;
}

// "A=1;B=2" as pairs. A piece without "=" wants nothing.
std::vector<CParameter> ParseSpec(std::u16string_view spec) {
    std::vector<CParameter> wanted;
    while (true) {
        const std::size_t end = std::min(spec.find(u';'), spec.size());
        const std::u16string_view pair = spec.substr(0, end);
        const std::size_t equals = pair.find(u'=');
        if (equals != pair.npos)
            wanted.emplace_back(pair.substr(0, equals), pair.substr(equals + 1));
        if (end == spec.size()) return wanted;
        spec.remove_prefix(end + 1);
    }
}

bool HasParameter(const ConfigItem& item, const CParameter& wanted) {
    for (const auto& attribute : item.GetAttributes())
        if (attribute->IsEqual(wanted)) return true;
    return false;
}

bool HasAllParameters(const ConfigItem& item, const std::vector<CParameter>& wanted) {
    for (const CParameter& parameter : wanted)
        if (!HasParameter(item, parameter)) return false;
    return true;
}

}  // namespace

CParameter::CParameter(std::u16string_view name, std::u16string_view value) : m_name(name) {
    SetValue(value);
}

void CParameter::SetValue(std::u16string_view value) {
    m_value = value;
    m_number = _wtoi(m_value.c_str());
    m_isTrue = EqualNoCase(m_value, u"true");
}

bool CParameter::IsEqual(const CParameter& other) const {
    return m_name == other.m_name && m_value == other.m_value;
}

UINT CParameter::Serialize(BYTE* buffer, UINT size) const {
    constexpr std::size_t longest = std::numeric_limits<LengthWord>::max() / sizeof(WCHAR);
    const std::u16string_view name = std::u16string_view(m_name).substr(0, longest);
    const std::u16string_view value = std::u16string_view(m_value).substr(0, longest);
    const UINT needed =
        static_cast<UINT>(2 * sizeof(LengthWord) + (name.size() + value.size()) * sizeof(WCHAR));
    if (buffer && size >= needed) PutText(PutText(buffer, name), value);
    return needed;
}

UINT CParameter::Deserialize(const BYTE* buffer, UINT size) {
    if (!buffer) return 0;
    const UINT nameSize = TakeText(buffer, size, &m_name);
    std::u16string value = m_value;
    const UINT valueSize = TakeText(buffer + nameSize, size - nameSize, &value);
    SetValue(value);
    return nameSize + valueSize;
}

ConfigItem* FindItemBySpec(const ConfigElement& element, std::u16string_view spec,
                           LONGLONG number) {
    const std::vector<CParameter> wanted = ParseSpec(FillText(spec, number));
    for (ConfigItem* item : element.GetItems())
        if (HasAllParameters(*item, wanted)) return item;
    return nullptr;
}
