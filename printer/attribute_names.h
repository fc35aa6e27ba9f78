// The vocabulary of printer descriptions.
#pragma once

#include <string_view>

// Whether a description may hold an attribute of this name. The driver reads them all but
// "PCLCOMMAND", a paper's number in the printer language.
bool IsAttributeName(std::u16string_view name);
