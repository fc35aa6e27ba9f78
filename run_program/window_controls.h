// What a person finds in the window that is in use.
#pragma once

#include <string>
#include <vector>

#include "platform/types/basic_types.h"

// With what lies inside of them, in the order of their creation.
std::vector<HWND> ListControls(HWND window);

// By its text, without the mark of the access key; null when none shows. Of several, one that can
// be pressed.
HWND FindButton(const std::string& text);
// Texts of the buttons that show.
std::vector<std::string> ListButtons();

// "A4", enabled, visible, row "A4 (210 x 297 mm)"
std::string DescribeControl(HWND control);
