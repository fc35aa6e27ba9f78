// Colour profiles that the user has made with the colour manager: files in a folder for each
// printer language.
#pragma once

#include <string>
#include <vector>

#include "platform/types/basic_types.h"

class IConfigurator;

// Without folder and extension. Names that the settings can't take aren't listed.
std::vector<std::u16string> ListColorProfiles(IConfigurator* configurator, WORD folderKind);

// Out of the folders of all languages. False when there was no such file, or one is still there.
bool DeleteColorProfile(IConfigurator* configurator, WORD folderKind, std::u16string_view name);
