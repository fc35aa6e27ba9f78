// What the system calls an error.
#pragma once

#include <string>

#include "platform/types/basic_types.h"

// With its line end. Empty for a code that the system has no text for.
std::u16string GetSystemErrorText(DWORD code);
