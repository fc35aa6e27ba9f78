// Pictures as bitmap headers describe them, and PNG pictures. For the files of this folder only.
#pragma once

#include <optional>
#include <span>
#include <string_view>

#include "platform/drawing/bitmaps.h"
#include "platform/drawing/surface.h"

// For every picture of a given size: a few packed bytes can claim any. The largest cameras stay
// below the limit.
bool IsPictureSizeAllowed(unsigned width, unsigned height);

// An empty surface whose memory is laid out as the header says. Nothing unless it has 8, 24 or 32
// bits and a size that can be.
std::optional<Surface> MakeDibSurface(const BITMAPINFOHEADER& header, int row_count);
// The colours that follow the header, when it has any.
void TakeColors(Surface& surface, const BITMAPINFO& info);
// The same with the pixels of a caller's memory.
std::optional<Surface> CopyDibRows(const BITMAPINFO& info, const void* bits, int row_count);

// A header with its colours and, `pixels` bytes from its start, the pixels of a whole picture: what
// follows a bitmap file's first header, and what stands in an icon file. An icon's height counts
// its mask too.
struct DibKind {
    bool is_icon = false;
};
std::optional<Surface> ReadDib(std::span<const BYTE> bytes, std::optional<std::size_t> pixels,
                               DibKind kind);

inline constexpr std::string_view kPngMark = "\x89PNG\r\n\x1A\n";
std::optional<Surface> ReadPng(std::span<const BYTE> file);
