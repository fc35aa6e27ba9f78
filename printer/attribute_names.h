// The vocabulary of printer descriptions.
#pragma once

#include <string_view>

// Whether the driver reads an attribute of this name anywhere. Descriptions are checked with it.
bool IsAttributeName(std::u16string_view name);
