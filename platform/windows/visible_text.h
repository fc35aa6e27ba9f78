// A window's text as somebody in front of the screen sees it.
#pragma once

#include <string>

#include "platform/types/basic_types.h"

// An edit answers the sign that it shows in place of each character; 0 when it hides nothing.
inline constexpr UINT EM_GETPASSWORDCHAR = 0xD2;

// For messages to people: a password is dots there too.
std::u16string VisibleText(HWND window);
