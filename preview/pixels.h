// The pixels of a bitmap in plain memory, for what has to be computed rather than drawn.
#pragma once

#include <array>
#include <span>
#include <vector>

#include "platform/drawing/bitmaps.h"
#include "platform/drawing/device_context.h"

namespace PreviewFeature {

// 24 bits: blue, green, red. 8 bits: grey. The top row has number 0.
class Pixels {
public:
    Pixels() = default;
    explicit Pixels(HBITMAP bitmap);
    explicit Pixels(SIZE size);  // 24 bits, black

    bool IsEmpty() const { return m_bytes.empty(); }
    SIZE GetSize() const { return {m_info.header.biWidth, -m_info.header.biHeight}; }
    int BytesPerPixel() const { return m_info.header.biBitCount / 8; }
    int RowBytes() const;  // with what fills a row up
    std::span<BYTE> GetRow(int y);
    std::span<const BYTE> GetRow(int y) const;
    std::span<BYTE> GetBytes() { return m_bytes; }
    std::span<const BYTE> GetBytes() const { return m_bytes; }

    void WriteTo(HBITMAP bitmap) const;  // of the same size

private:
    const BITMAPINFO* GetInfo() const { return reinterpret_cast<const BITMAPINFO*>(&m_info); }

    struct {
        BITMAPINFOHEADER header;
        std::array<RGBQUAD, 256> colors;
    } m_info{};
    std::vector<BYTE> m_bytes;
};

// What the eye takes a colour for when it is printed without colours.
constexpr BYTE ToGray(BYTE blue, BYTE green, BYTE red) {
    return static_cast<BYTE>((77 * red + 150 * green + 29 * blue + 128) >> 8);
}

}  // namespace PreviewFeature
