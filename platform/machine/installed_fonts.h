// The names of the installed TrueType fonts, known without drawing.
#pragma once

#include <string>
#include <vector>

// Each face once, in alphabetical order, at most 31 characters long.
const std::vector<std::u16string>& InstalledFontFaces();
