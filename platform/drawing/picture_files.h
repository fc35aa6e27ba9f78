// Picture files: BMP, JPEG, GIF, PNG and icon files read into surfaces.
#pragma once

#include <optional>
#include <span>

#include "platform/drawing/surface.h"
#include "platform/types/basic_types.h"

// The format is known by the first bytes. Nothing for a damaged or unknown file.
std::optional<Surface> ReadPicture(std::span<const BYTE> file);
std::optional<Surface> ReadBitmapFile(std::span<const BYTE> file);
// The picture of an icon file that suits the size best, scaled to it; 0 x 0 gives the first one as
// it is. Always 32 bits with alpha.
std::optional<Surface> ReadIconFile(std::span<const BYTE> file, int width, int height);
