// Pictures of windows, as files to look at and as numbers to compare.
#pragma once

#include <string>

#include "platform/types/basic_types.h"

// Frame and children included, whatever lies over the window. False: it couldn't be written.
bool SavePicture(HWND window, const std::string& path);
std::uint32_t PictureChecksum(HWND window);
