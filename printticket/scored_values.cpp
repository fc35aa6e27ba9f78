/*
 * Attaches numbers, texts and parameter references to an option as scored properties, and reads
 * them back as text.
 */
#include "printticket/scored_values.h"

void AddScoredInt(const CPSOption& option, PSKeyword name, int value) {
    option.AppendChild(CPSScoredProperty::CreateWithValue(option.GetParser(), name, kIntegerType,
                                                          OwnedVariant(value)));
}

void AddScoredText(const CPSOption& option, PSKeyword name, std::u16string_view text) {
    option.AppendChild(CPSScoredProperty::CreateWithValue(option.GetParser(), name, kStringType,
                                                          OwnedVariant(text)));
}

void AddScoredParameter(const CPSOption& option, PSKeyword name, PSKeyword parameter) {
    // The reference takes the place of a value. When the property is read, its GetValue follows
    // the reference to the parameter.
    const CPSScoredProperty property = CPSScoredProperty::Create(option.GetParser(), name);
    property.AppendChild(CPSParameterRef::Create(option.GetParser(), parameter));
    option.AppendChild(property);
}

std::optional<std::u16string> GetScoredText(const CPSOption& option, PSKeyword name) {
    const CPSValue value = option.GetScoredProperty(name).GetValue();
    // A value that exists but is empty gives an empty text, not nothing, so callers can tell the
    // two apart.
    if (!value) return {};
    return value.GetValue();
}
