#include "preview/pixels.h"

namespace PreviewFeature {

Pixels::Pixels(HBITMAP bitmap) {
    BITMAP description{};
    if (!GetObjectW(bitmap, sizeof description, &description)) return;
    BITMAPINFOHEADER& header = m_info.header;
    header.biSize = sizeof header;
    header.biWidth = description.bmWidth;
    header.biHeight = -description.bmHeight;
    header.biPlanes = 1;
    header.biBitCount = description.bmBitsPixel == 8 ? 8 : 24;
    m_bytes.resize(static_cast<std::size_t>(RowBytes()) * description.bmHeight);
    GetDIBits(nullptr, bitmap, 0, description.bmHeight, m_bytes.data(),
              const_cast<BITMAPINFO*>(GetInfo()), DIB_RGB_COLORS);
}

Pixels::Pixels(SIZE size) {
    m_info.header = {.biSize = sizeof(BITMAPINFOHEADER),
                     .biWidth = size.cx,
                     .biHeight = -size.cy,
                     .biPlanes = 1,
                     .biBitCount = 24};
    m_bytes.resize(static_cast<std::size_t>(RowBytes()) * size.cy);
}

int Pixels::RowBytes() const {
    return (m_info.header.biWidth * m_info.header.biBitCount + 31) / 32 * 4;
}

std::span<BYTE> Pixels::GetRow(int y) {
    return std::span(m_bytes).subspan(static_cast<std::size_t>(RowBytes()) * y,
                                      m_info.header.biWidth * BytesPerPixel());
}

std::span<const BYTE> Pixels::GetRow(int y) const {
    return const_cast<Pixels&>(*this).GetRow(y);
}

void Pixels::WriteTo(HBITMAP bitmap) const {
    if (!IsEmpty())
        SetDIBits(nullptr, bitmap, 0, GetSize().cy, m_bytes.data(), GetInfo(), DIB_RGB_COLORS);
}

}  // namespace PreviewFeature
