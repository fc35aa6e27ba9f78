// Numbers and texts that belong to an option: its scored properties.
#pragma once

#include <optional>

#include "printticket/ps_parameters.h"

// A ticket's option holds the value itself.
void AddScoredInt(const CPSOption& option, PSKeyword name, int value);
void AddScoredText(const CPSOption& option, PSKeyword name, std::u16string_view text);
// An option of the capabilities refers to a parameter, which stands for any value.
void AddScoredParameter(const CPSOption& option, PSKeyword name, PSKeyword parameter);

// Nothing when the option has no such property or the property no value. An empty name reads the
// first property, whatever it is called.
std::optional<std::u16string> GetScoredText(const CPSOption& option, PSKeyword name = {});
// Nothing either for what is no number of this type.
template <class Number = int>
std::optional<Number> GetScoredNumber(const CPSOption& option, PSKeyword name = {}) {
    return option.GetScoredProperty(name).GetValue().GetNumber<Number>();
}
