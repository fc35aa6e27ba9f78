/*
 * Keeps a picture's bytes and translates between them and pixels, so that callers needn't know the
 * format. Read and Write choose by the number of bits; with 8 bits, reading looks colours up in
 * the table and writing searches it through NearestIndex. The constructor fills in a grey table,
 * and SetColors works out again whether the table is still grey, which spares the search.
 */
#include "platform/drawing/surface.h"

#include <algorithm>
#include <cassert>
#include <cstring>

namespace {

// The weights add up to 256, so a grey pixel gives its own value back, as a grey table needs.
constexpr int Brightness(Pixel pixel) {
    return (77 * pixel.red + 150 * pixel.green + 29 * pixel.blue + 128) >> 8;
}

// Rounds up to a multiple of four: 5 pixels of 24 bits take 15 bytes and get 16.
int PaddedRow(int width, int bits) {
    return (width * (bits / 8) + 3) / 4 * 4;
}

}  // namespace

Surface::Surface(int width, int height, int bits, RowOrder order)
    : width_(width),
      height_(height),
      bits_(bits),
      row_bytes_(PaddedRow(width, bits)),
      order_(order),
      memory_(static_cast<std::size_t>(row_bytes_) * height) {
    assert(width > 0 && height > 0 && (bits == 8 || bits == 24 || bits == 32));
    if (bits != 8) return;
    // Only surfaces with 8 bits get a table; for others the pointer stays null, so Colors and
    // SetColors mustn't be called on them.
    colors_ = std::make_unique<std::array<RGBQUAD, 256>>();
    for (int i = 0; i < 256; ++i) {
        const BYTE value = static_cast<BYTE>(i);
        (*colors_)[i] = {value, value, value, 0};
    }
}

void Surface::Read(int x, int y, std::span<Pixel> pixels) const {
    const BYTE* from = Row(y) + x * (bits_ / 8);
    switch (bits_) {
        case 32:
            // A Pixel has the same four bytes in the same order as a stored 32 bit pixel.
            std::memcpy(pixels.data(), from, pixels.size_bytes());
            return;
        case 24:
            for (Pixel& pixel : pixels) {
                pixel = {from[0], from[1], from[2], 255};
                from += 3;
            }
            return;
        default:
            for (Pixel& pixel : pixels) {
                const RGBQUAD& color = (*colors_)[*from++];
                pixel = {color.rgbBlue, color.rgbGreen, color.rgbRed, 255};
            }
    }
}

void Surface::Write(int x, int y, std::span<const Pixel> pixels) {
    BYTE* to = Row(y) + x * (bits_ / 8);
    switch (bits_) {
        case 32:
            std::memcpy(to, pixels.data(), pixels.size_bytes());
            return;
        case 24:
            for (const Pixel& pixel : pixels) {
                to[0] = pixel.blue;
                to[1] = pixel.green;
                to[2] = pixel.red;
                to += 3;
            }
            return;
        default:
            for (const Pixel& pixel : pixels) *to++ = NearestIndex(pixel);
    }
}

Pixel Surface::At(int x, int y) const {
    Pixel pixel;
    Read(x, y, {&pixel, 1});
    return pixel;
}

void Surface::Set(int x, int y, Pixel pixel) {
    Write(x, y, {&pixel, 1});
}

void Surface::SetColors(std::span<const RGBQUAD> colors) {
    // A shorter table replaces only the first entries and leaves the others as they were; more
    // than 256 are cut off.
    std::ranges::copy(colors.first(std::min<std::size_t>(colors.size(), 256)), colors_->begin());
    gray_ = true;
    for (int i = 0; i < 256; ++i) {
        const RGBQUAD& color = (*colors_)[i];
        gray_ = gray_ && color.rgbBlue == i && color.rgbGreen == i && color.rgbRed == i;
    }
}

BYTE Surface::NearestIndex(Pixel pixel) const {
    if (gray_) return static_cast<BYTE>(Brightness(pixel));
    int best = 0;
    // One more than the largest possible distance, so entry 0 is always taken at first. Among
    // equally near entries the lowest wins, and an exact match ends the search.
    int best_distance = 3 * 255 * 255 + 1;
    for (int i = 0; i < 256 && best_distance > 0; ++i) {
        const RGBQUAD& color = (*colors_)[i];
        const int blue = color.rgbBlue - pixel.blue;
        const int green = color.rgbGreen - pixel.green;
        const int red = color.rgbRed - pixel.red;
        const int distance = blue * blue + green * green + red * red;
        if (distance >= best_distance) continue;
        best = i;
        best_distance = distance;
    }
    return static_cast<BYTE>(best);
}
