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
std::optional<int> GetScoredInt(const CPSOption& option, PSKeyword name = {});     // text: 0
std::optional<int> GetScoredNumber(const CPSOption& option, PSKeyword name = {});  // text: nothing
// For what settings keep in a word: nothing for a text, nor for a number that doesn't fit.
std::optional<WORD> GetScoredWord(const CPSOption& option, PSKeyword name);
