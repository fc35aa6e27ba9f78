// Lengths as people read them.
#pragma once

#include <string>

// From tenths of a millimetre: "210" in whole millimetres, or "8.27" in inches with the user's
// decimal separator.
std::u16string FormatLength(int tenths, bool inches);
