#include "printticket/scored_values.h"

#include <limits>

namespace {

CPSValue FindValue(const CPSOption& option, PSKeyword name) {
    return option.GetScoredProperty(name).GetValue();
}

}  // namespace

void AddScoredInt(const CPSOption& option, PSKeyword name, int value) {
    option.AppendChild(CPSScoredProperty::CreateWithValue(option.GetParser(), name, kIntegerType,
                                                          OwnedVariant(value)));
}

void AddScoredText(const CPSOption& option, PSKeyword name, std::u16string_view text) {
    option.AppendChild(CPSScoredProperty::CreateWithValue(option.GetParser(), name, kStringType,
                                                          OwnedVariant(text)));
}

void AddScoredParameter(const CPSOption& option, PSKeyword name, PSKeyword parameter) {
    const CPSScoredProperty property = CPSScoredProperty::Create(option.GetParser(), name);
    property.AppendChild(CPSParameterRef::Create(option.GetParser(), parameter));
    option.AppendChild(property);
}

std::optional<std::u16string> GetScoredText(const CPSOption& option, PSKeyword name) {
    const CPSValue value = FindValue(option, name);
    if (!value) return {};
    return value.GetValue();
}

std::optional<int> GetScoredInt(const CPSOption& option, PSKeyword name) {
    const CPSValue value = FindValue(option, name);
    if (!value) return {};
    return value.GetIntValue();
}

std::optional<int> GetScoredNumber(const CPSOption& option, PSKeyword name) {
    return FindValue(option, name).GetNumber();
}

std::optional<WORD> GetScoredWord(const CPSOption& option, PSKeyword name) {
    const std::optional<int> number = GetScoredNumber(option, name);
    if (!number || *number < 0 || *number > std::numeric_limits<WORD>::max()) return {};
    return static_cast<WORD>(*number);
}
