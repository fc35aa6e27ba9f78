/*
 * Turns picture bytes into surfaces: DIBs from files, PNG files through cairo, and plain rows that
 * a caller has in memory. For a DIB, the header is read first and settles height, masks and colour
 * table; then come the rows, expanded beforehand if they are stored as runs, and last the alpha of
 * 32-bit results. Both file readers test lengths against the bytes at hand and answer an empty
 * optional when something doesn't fit. CopyDibRows gets a bare pointer and relies on its caller
 * for the length.
 */
#include "platform/drawing/dib_format.h"

#include <cairo/cairo.h>

#include <algorithm>
#include <bit>
#include <cstdlib>
#include <cstring>
#include <vector>

namespace {

constexpr DWORD BI_RLE8 = 1;
constexpr DWORD BI_RLE4 = 2;
constexpr DWORD BI_BITFIELDS = 3;
constexpr int kLargestSide = 20000;

// Rows fill whole units of 4 bytes. 5 pixels of 24 bits are 120 bits, so (120 + 31) / 32 * 4 gives
// 16 bytes.
std::size_t PaddedRow(int width, int bits) {
    return (static_cast<std::size_t>(width) * bits + 31) / 32 * 4;
}

// Where red, green, blue and alpha stand in a pixel of 16 or 32 bits.
struct ColorMasks {
    // ReadMasks copies the file's masks straight over these fields, so their order has to stay as
    // it is, with alpha last.
    DWORD red;
    DWORD green;
    DWORD blue;
    DWORD alpha;
};

// Moves the masked bits down and scales them to 0 to 255, rounding to the nearest. With mask 0x3E0
// a value of 16 out of 31 becomes (16 * 255 + 15) / 31 = 132. A mask of 32 bits times 255 needs
// the 64-bit type. Mask 0 leaves early, as it would mean a shift by 32 and a division by 0.
BYTE Extract(DWORD pixel, DWORD mask) {
    if (!mask) return 0;
    const std::uint64_t value = (pixel & mask) >> std::countr_zero(mask);
    const std::uint64_t largest = mask >> std::countr_zero(mask);
    return static_cast<BYTE>((value * 255 + largest / 2) / largest);
}

// Pixels stored as runs, as plain rows of one byte each. Empty when the runs end before the picture
// does. A few of them can claim any size, so that has a limit of its own.
std::vector<BYTE> ExpandRuns(std::span<const BYTE> runs, int bits, int width, int height) {
    constexpr std::size_t kMostBytes = 1 << 27;
    const std::size_t row_bytes = PaddedRow(width, 8);
    if (row_bytes * height > kMostBytes) return {};
    std::vector<BYTE> rows(row_bytes * height);
    int x = 0;
    int y = 0;
    // `place` counts within the run, not the row: with 4 bits, even places take the upper half of
    // the byte and odd ones the lower. A run of 5 with 0x2A gives 2, 10, 2, 10, 2. Pixels past the
    // right edge are dropped and x stops at the width.
    const auto put = [&](int pair, int place) {
        const int index = bits == 8 ? pair : place % 2 == 0 ? pair >> 4 : pair & 15;
        if (x < width && y < height) rows[y * row_bytes + x] = static_cast<BYTE>(index);
        x = std::min(x + 1, width);
    };
    while (runs.size() >= 2 && y < height) {
        const int count = runs[0];
        const int value = runs[1];
        runs = runs.subspan(2);
        if (count > 0) {
            for (int i = 0; i < count; ++i) put(value, i);
        } else if (value == 0) {  // the row ends
            x = 0;
            ++y;
        } else if (value == 1) {  // the picture ends
            // Ending early by this mark is valid; pixels not reached keep index 0.
            return rows;
        } else if (value == 2) {  // a jump
            if (runs.size() < 2) return {};
            x = std::min(x + runs[0], width);
            // A jump can lead past the last row. The loop then stops, and the picture counts as
            // complete.
            y += runs[1];
            runs = runs.subspan(2);
        } else {  // pixels one by one, up to an even number of bytes
            // 5 pixels of 4 bits need 3 bytes and take 4: (20 + 15) / 16 * 2.
            const std::size_t size = (value * bits + 15) / 16 * 2;
            if (runs.size() < size) return {};
            for (int i = 0; i < value; ++i) put(runs[i * bits / 8], i);
            runs = runs.subspan(size);
        }
    }
    return y >= height ? rows : std::vector<BYTE>();
}

// A picture in a file, whose every length is tested before it is used.
class DibReader {
public:
    // Only a view of the bytes is kept, so they have to outlive the reader.
    DibReader(std::span<const BYTE> bytes, DibKind kind) : bytes_(bytes), kind_(kind) {}

    // `pixels` is where the rows start, counted from the first byte; without it they follow the
    // colour table. Reading changes the header and the colours, so a reader serves for one call.
    std::optional<Surface> Read(std::optional<std::size_t> pixels) {
        if (!ReadHeader()) return std::nullopt;
        // With a header of 40 bytes and 256 colours the rows start at 40 + 0 + 1024 = 1064.
        const std::size_t after_colors = header_.biSize + MaskBytes() + colors_.size() * 4;
        const std::size_t start = pixels.value_or(after_colors);
        if (start > bytes_.size()) return std::nullopt;
        std::span<const BYTE> rows = bytes_.subspan(start);
        std::vector<BYTE> expanded;
        // From here on the rows have one byte for each pixel, even if the runs held 4 bits, hence
        // the new bit count. `expanded` owns what `rows` then looks at. If expansion failed it is
        // empty, and the row test below refuses the picture.
        if (IsRunLength()) {
            expanded = ExpandRuns(rows, header_.biBitCount, header_.biWidth, height_);
            rows = expanded;
            header_.biBitCount = 8;
        }
        const std::size_t row_bytes = PaddedRow(header_.biWidth, header_.biBitCount);
        // Dividing avoids a product of sizes from the file. The width is at least 1, so a row is
        // never 0 bytes.
        if (rows.size() / row_bytes < std::size_t(height_)) return std::nullopt;

        // Icons always get 32 bits because their mask ends up as alpha. Other pictures keep
        // indices up to 8 bits, and 16 bits widen to 24.
        const int bits = kind_.is_icon || header_.biBitCount == 32 ? 32
                         : header_.biBitCount <= 8                 ? 8
                                                                   : 24;
        Surface surface(header_.biWidth, height_, bits, RowOrder::bottomUp);
        // With 256 entries, whatever index a byte holds finds a colour, even if the file's table
        // is short.
        colors_.resize(256);  // what the table leaves out is black
        if (bits == 8) surface.SetColors(colors_);
        std::vector<Pixel> row(header_.biWidth);
        for (int i = 0; i < height_; ++i) {
            // With a positive height the file's first row is the lowest: of 3 rows, row 0 goes to
            // y 2.
            const int y = header_.biHeight > 0 ? height_ - 1 - i : i;
            const BYTE* from = rows.data() + i * row_bytes;
            if (bits == 8) {
                for (int x = 0; x < header_.biWidth; ++x) surface.Row(y)[x] = ReadIndex(from, x);
            } else {
                ReadRow(from, row);
                surface.Write(0, y, row);
            }
        }
        // Waits until all rows are written, since whether alpha counts is judged by the whole
        // picture. What follows the rows may be an icon's mask.
        if (bits == 32) SettleAlpha(surface, rows.subspan(height_ * row_bytes));
        return surface;
    }

private:
    bool ReadHeader() {
        if (bytes_.size() < sizeof(header_)) return false;
        std::memcpy(&header_, bytes_.data(), sizeof(header_));
        if (header_.biSize < sizeof(header_) || header_.biSize > bytes_.size()) return false;
        // Tested before std::abs, which has no answer for the smallest LONG. The upper limit is
        // doubled because an icon's height counts colours and mask together: 64 stands for 32
        // rows.
        if (header_.biHeight < -kLargestSide || header_.biHeight > 2 * kLargestSide) return false;
        height_ = std::abs(header_.biHeight) / (kind_.is_icon ? 2 : 1);
        if (header_.biWidth < 1 || header_.biWidth > kLargestSide || height_ < 1) return false;
        return ReadMasks() && ReadColors();
    }

    bool IsRunLength() const {
        return header_.biCompression == BI_RLE8 || header_.biCompression == BI_RLE4;
    }

    // Masks follow the shortest header and stand inside all longer ones.
    std::size_t MaskBytes() const {
        return header_.biCompression == BI_BITFIELDS && header_.biSize == sizeof(header_) ? 12 : 0;
    }

    bool ReadMasks() {
        // Without masks of its own, a 16-bit picture has 5 bits for each colour and no alpha. For
        // 32 bits the initial value of `masks_` applies.
        if (header_.biBitCount == 16) masks_ = {0x7C00, 0x3E0, 0x1F, 0};
        if (header_.biCompression == BI_RGB) return true;
        // Runs are accepted only in their own bit count, bottom row first, and not in icons.
        if (IsRunLength())
            return header_.biBitCount == (header_.biCompression == BI_RLE8 ? 8 : 4) &&
                   header_.biHeight > 0 && !kind_.is_icon;
        if (header_.biCompression != BI_BITFIELDS) return false;
        if (header_.biBitCount != 16 && header_.biBitCount != 32) return false;
        // A fourth mask, for alpha, exists only in headers that reach 40 + 16 = 56 bytes.
        const std::size_t count = header_.biSize >= 56 ? 16 : 12;
        if (bytes_.size() < sizeof(header_) + count) return false;
        // Clearing matters when 12 bytes are copied: alpha then stays 0, which ReadRow takes as
        // opaque.
        masks_ = {};
        std::memcpy(&masks_, bytes_.data() + sizeof(header_), count);
        return true;
    }

    bool ReadColors() {
        constexpr WORD kKnown[] = {1, 4, 8, 16, 24, 32};
        if (std::ranges::find(kKnown, header_.biBitCount) == std::end(kKnown)) return false;
        if (header_.biBitCount > 8) return true;
        const DWORD most = 1u << header_.biBitCount;
        // 0 stands for the full table, and larger claims are cut: with 4 bits there are at most 16
        // colours.
        const DWORD count = header_.biClrUsed ? std::min(header_.biClrUsed, most) : most;
        // The subtraction can't wrap, because ReadHeader has made sure that biSize fits into the
        // bytes.
        if (bytes_.size() - header_.biSize < count * sizeof(RGBQUAD)) return false;
        colors_.resize(count);
        std::memcpy(colors_.data(), bytes_.data() + header_.biSize, count * sizeof(RGBQUAD));
        return true;
    }

    // Up to 8 bits.
    BYTE ReadIndex(const BYTE* from, std::size_t x) const {
        const int bits = header_.biBitCount;
        const std::size_t bit = x * bits;
        // The first pixel sits in the highest bits. With 4 bits, pixel 0 is shifted down by 4 and
        // pixel 1 by 0, and the mask 15 removes the rest.
        return from[bit / 8] >> (8 - bits - bit % 8) & ((1u << bits) - 1);
    }

    void ReadRow(const BYTE* from, std::vector<Pixel>& row) const {
        const int bits = header_.biBitCount;
        for (std::size_t x = 0; x < row.size(); ++x) {
            if (bits <= 8) {
                const RGBQUAD color = colors_[ReadIndex(from, x)];
                row[x] = {color.rgbBlue, color.rgbGreen, color.rgbRed, 255};
            } else if (bits == 24) {
                row[x] = {from[3 * x], from[3 * x + 1], from[3 * x + 2], 255};
            } else {
                DWORD value = 0;
                // Copies 2 or 4 bytes; with 2 the upper half of `value` stays 0.
                std::memcpy(&value, from + x * (bits / 8), bits / 8);
                row[x] = {Extract(value, masks_.blue), Extract(value, masks_.green),
                          Extract(value, masks_.red),
                          masks_.alpha ? Extract(value, masks_.alpha) : BYTE{255}};
            }
        }
    }

    // Many files leave alpha at 0 throughout and mean an opaque picture. Icons of that kind have a
    // mask of one bit for each pixel behind their colours: 1 is transparent.
    void SettleAlpha(Surface& surface, std::span<const BYTE> mask) const {
        // The bit count has to be tested too: ReadRow gives pixels of up to 8 and of 24 bits alpha
        // 255, which would pass for real alpha and hide the icon's mask.
        const bool has_alpha = header_.biBitCount == 32 && HasAlpha(surface);
        if (has_alpha) return;
        const std::size_t row_bytes = PaddedRow(surface.Width(), 1);
        // A mask that is too short is ignored as a whole, and the picture becomes opaque.
        const bool is_masked = kind_.is_icon && mask.size() / row_bytes >= std::size_t(height_);
        std::vector<Pixel> row(surface.Width());
        for (int y = 0; y < height_; ++y) {
            surface.Read(0, y, row);
            for (int x = 0; x < surface.Width(); ++x) {
                // The mask's first row is the lowest one, and each row is padded to 4 bytes.
                const std::size_t place = (height_ - 1 - y) * row_bytes + x / 8;
                const bool is_hidden = is_masked && (mask[place] >> (7 - x % 8) & 1);
                row[x].alpha = is_hidden ? 0 : 255;
            }
            surface.Write(0, y, row);
        }
    }

    static bool HasAlpha(const Surface& surface) {
        std::vector<Pixel> row(surface.Width());
        for (int y = 0; y < surface.Height(); ++y) {
            surface.Read(0, y, row);
            if (std::ranges::any_of(row, [](Pixel pixel) { return pixel.alpha != 0; })) return true;
        }
        return false;
    }

    std::span<const BYTE> bytes_;
    DibKind kind_;
    BITMAPINFOHEADER header_{};
    int height_ = 0;
    ColorMasks masks_{0xFF0000, 0xFF00, 0xFF, 0xFF000000};
    std::vector<RGBQUAD> colors_;
};

// Width and height stand behind the mark and the head of the first part, highest byte first.
bool IsPngSizeAllowed(std::span<const BYTE> file) {
    constexpr std::size_t kWidth = 16;
    constexpr std::size_t kHeight = 20;
    if (file.size() < kHeight + 4) return false;
    const auto number = [file](std::size_t at) {
        return unsigned{file[at]} << 24 | file[at + 1] << 16 | file[at + 2] << 8 | file[at + 3];
    };
    return IsPictureSizeAllowed(number(kWidth), number(kHeight));
}

struct PngSource {
    std::span<const BYTE> rest;
};

// Cairo asks for the file piece by piece, and `rest` shrinks with each answer. Asking for more
// than is left fails the whole picture.
cairo_status_t ReadPngBytes(void* source, unsigned char* target, unsigned length) {
    std::span<const BYTE>& rest = static_cast<PngSource*>(source)->rest;
    if (rest.size() < length) return CAIRO_STATUS_READ_ERROR;
    std::memcpy(target, rest.data(), length);
    rest = rest.subspan(length);
    return CAIRO_STATUS_SUCCESS;
}

}  // namespace

// Side and area are limited separately: 20000 x 20000 passes the first test, but its 400 million
// pixels exceed the 134,217,728 allowed.
bool IsPictureSizeAllowed(unsigned width, unsigned height) {
    constexpr std::uint64_t kMostPixels = 1 << 27;
    return width > 0 && height > 0 && std::max(width, height) <= unsigned{kLargestSide} &&
           std::uint64_t{width} * height <= kMostPixels;
}

// The number of rows comes from the caller; of biHeight only the sign is used, for the row order.
std::optional<Surface> MakeDibSurface(const BITMAPINFOHEADER& header, int row_count) {
    const int bits = header.biBitCount;
    if (bits != 8 && bits != 24 && bits != 32) return std::nullopt;
    if (header.biCompression != BI_RGB) return std::nullopt;
    if (header.biWidth < 1 || header.biWidth > kLargestSide) return std::nullopt;
    if (row_count < 1 || row_count > kLargestSide) return std::nullopt;
    return Surface(header.biWidth, row_count, bits,
                   header.biHeight > 0 ? RowOrder::bottomUp : RowOrder::topDown);
}

void TakeColors(Surface& surface, const BITMAPINFO& info) {
    if (surface.Bits() != 8) return;
    const DWORD used = info.bmiHeader.biClrUsed;
    // `bmiColors` is declared with one entry, but the caller has to supply as many as biClrUsed
    // says, or 256 when it is 0.
    surface.SetColors({info.bmiColors, used ? std::min<DWORD>(used, 256) : 256});
}

std::optional<Surface> CopyDibRows(const BITMAPINFO& info, const void* bits, int row_count) {
    std::optional<Surface> surface = MakeDibSurface(info.bmiHeader, row_count);
    if (!surface || !bits) return std::nullopt;
    TakeColors(*surface, info);
    // Reads as many bytes as the surface holds, so `bits` has to cover `row_count` full rows in
    // the surface's own layout.
    std::memcpy(surface->Memory().data(), bits, surface->Memory().size());
    return surface;
}

std::optional<Surface> ReadDib(std::span<const BYTE> bytes, std::optional<std::size_t> pixels,
                               DibKind kind) {
    return DibReader(bytes, kind).Read(pixels);
}

std::optional<Surface> ReadPng(std::span<const BYTE> file) {
    if (!IsPngSizeAllowed(file)) return std::nullopt;
    PngSource source{file};
    // Cairo answers an object even on failure, with the error as its status. That is why it is
    // destroyed on every path.
    cairo_surface_t* image = cairo_image_surface_create_from_png_stream(ReadPngBytes, &source);
    std::optional<Surface> surface;
    const int width = cairo_image_surface_get_width(image);
    const int height = cairo_image_surface_get_height(image);
    if (cairo_surface_status(image) == CAIRO_STATUS_SUCCESS && width > 0 && height > 0) {
        const bool has_alpha = cairo_image_surface_get_format(image) == CAIRO_FORMAT_ARGB32;
        surface.emplace(width, height, 32);
        std::vector<Pixel> row(width);
        for (int y = 0; y < height; ++y) {
            // Rows are copied singly because cairo's stride can be wider than the pixels.
            std::memcpy(row.data(),
                        cairo_image_surface_get_data(image) +
                            std::size_t(y) * cairo_image_surface_get_stride(image),
                        row.size() * sizeof(Pixel));
            for (Pixel& pixel : row) {
                // Without an alpha channel the fourth byte has no meaning, so it is set to opaque.
                if (!has_alpha) pixel.alpha = 255;
                if (pixel.alpha == 0 || pixel.alpha == 255) continue;
                // Cairo stores colours already multiplied by alpha, and this divides it out again:
                // 64 at alpha 128 becomes (64 * 255 + 64) / 128 = 128. Alpha 0 was skipped above,
                // as it would be the divisor.
                const auto whole = [alpha = pixel.alpha](BYTE part) {
                    return static_cast<BYTE>(std::min(255, (part * 255 + alpha / 2) / alpha));
                };
                pixel = {whole(pixel.blue), whole(pixel.green), whole(pixel.red), pixel.alpha};
            }
            surface->Write(0, y, row);
        }
    }
    cairo_surface_destroy(image);
    return surface;
}
