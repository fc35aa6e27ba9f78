// Pixels in packed rows, and the exact integer copies between them.
#pragma once

#include <array>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "platform/types/basic_types.h"

constexpr COLORREF RGB(unsigned red, unsigned green, unsigned blue) {
    return (red & 0xFF) | (green & 0xFF) << 8 | (blue & 0xFF) << 16;
}
constexpr BYTE GetRValue(COLORREF color) {
    return static_cast<BYTE>(color);
}
constexpr BYTE GetGValue(COLORREF color) {
    return static_cast<BYTE>(color >> 8);
}
constexpr BYTE GetBValue(COLORREF color) {
    return static_cast<BYTE>(color >> 16);
}
inline constexpr COLORREF CLR_INVALID = 0xFFFFFFFF;

struct RGBQUAD {
    BYTE rgbBlue;
    BYTE rgbGreen;
    BYTE rgbRed;
    BYTE rgbReserved;
};
static_assert(sizeof(RGBQUAD) == 4);

// One pixel of any format. Alpha isn't multiplied into the colours.
struct Pixel {
    BYTE blue;
    BYTE green;
    BYTE red;
    BYTE alpha;

    bool operator==(const Pixel&) const = default;
};
constexpr Pixel ToPixel(COLORREF color) {
    return {GetBValue(color), GetGValue(color), GetRValue(color), 255};
}
constexpr COLORREF ToColor(Pixel pixel) {
    return RGB(pixel.red, pixel.green, pixel.blue);
}

enum class RowOrder { topDown, bottomUp };

// Rows are padded to four bytes; a pixel is blue, green, red (and alpha with 32 bits), or with 8
// bits an index into the colour table. All positions count from the top left corner, whichever
// row lies first in memory.
class Surface {
public:
    Surface(int width, int height, int bits, RowOrder order = RowOrder::topDown);

    int Width() const { return width_; }
    int Height() const { return height_; }
    int Bits() const { return bits_; }
    RECT Bounds() const { return {0, 0, width_, height_}; }
    // Bytes from one row in memory to the next.
    int RowBytes() const { return row_bytes_; }
    RowOrder Order() const { return order_; }

    BYTE* Row(int y) { return memory_.data() + Offset(y); }
    const BYTE* Row(int y) const { return memory_.data() + Offset(y); }
    std::span<BYTE> Memory() { return memory_; }
    std::span<const BYTE> Memory() const { return memory_; }

    // The positions must lie inside.
    void Read(int x, int y, std::span<Pixel> pixels) const;
    void Write(int x, int y, std::span<const Pixel> pixels);
    Pixel At(int x, int y) const;
    void Set(int x, int y, Pixel pixel);

    // 8 bits only. A new table is grey: entry i has the value i.
    std::span<const RGBQUAD> Colors() const { return *colors_; }
    void SetColors(std::span<const RGBQUAD> colors);

private:
    BYTE NearestIndex(Pixel pixel) const;
    std::size_t Offset(int y) const {
        const int row = order_ == RowOrder::topDown ? y : height_ - 1 - y;
        return static_cast<std::size_t>(row) * row_bytes_;
    }

    int width_;
    int height_;
    int bits_;
    int row_bytes_;
    RowOrder order_;
    std::vector<BYTE> memory_;
    std::unique_ptr<std::array<RGBQUAD, 256>> colors_;
    // In a grey table the nearest entry is the brightness.
    bool gray_ = true;
};

// Where pixels come from and go to. A negative width or height mirrors that direction, and x or y
// is then its far edge. What lies outside `clip` stays as it is, and so does what would show places
// outside the source.
struct Box {
    int x;
    int y;
    int width;
    int height;
};

void Fill(Surface& target, const RECT& clip, Pixel pixel);
// Same size, any two formats. The areas may overlap in one surface, as they do in scrolling.
void CopyPixels(Surface& target, POINT at, const Surface& source, const RECT& area);
void Copy(const Surface& source, const Box& from, Surface& target, const Box& to, const RECT& clip,
          bool smooth);
// The whole surface at another size, in the same format.
Surface Resized(const Surface& source, int width, int height);

struct Blending {
    BYTE alpha = 255;          // of the whole picture
    bool pixel_alpha = false;  // count each pixel's own alpha too
};
void Blend(const Surface& source, const Box& from, Surface& target, const Box& to, const RECT& clip,
           Blending blending);

// Leaves out all pixels of the key colour. When shrunk, edges towards the key colour are soft.
void CopyKeyed(const Surface& source, const Box& from, Surface& target, const Box& to,
               const RECT& clip, COLORREF key, bool smooth);

// One byte for each pixel: how much of the colour covers what was there.
struct Mask {
    int width = 0;
    int height = 0;
    int row_bytes = 0;
    const BYTE* bytes = nullptr;
};
void BlendMask(const Mask& mask, POINT position, Surface& target, const RECT& clip, Pixel pixel);

// The surface as a PNG file's bytes, and a number that changes with any visible pixel.
std::string EncodePng(const Surface& surface);
// Writes to a path of the host system.
bool SavePng(const Surface& surface, const std::string& path);
std::uint32_t Checksum(const Surface& surface);
