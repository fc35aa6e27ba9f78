// Icon files: a directory of pictures of several sizes, each a bitmap with a mask or a whole PNG.
#include <algorithm>
#include <cstdlib>
#include <cstring>

#include "platform/drawing/dib_format.h"
#include "platform/drawing/picture_files.h"

namespace {

// The entries follow this header at once in the file. Both structs are filled by memcpy from file
// bytes, so their layout has to match the file exactly; the assertion below catches padding or a
// changed field.
struct IconDirectory {
    WORD reserved;
    WORD type;
    WORD count;
};

struct IconEntry {
    BYTE width;  // 0: 256
    BYTE height;
    BYTE colors;
    BYTE reserved;
    WORD planes;
    WORD bits;
    DWORD size;
    DWORD offset;

    int Width() const { return width ? width : 256; }
};
static_assert(sizeof(IconDirectory) == 6 && sizeof(IconEntry) == 16);

// The smallest picture that needn't grow, else the largest; of equal ones that with more colours.
const IconEntry& Choose(std::span<const IconEntry> entries, int width) {
    // There must be at least one entry, which ReadBest ensures by its test of the count. Without a
    // wanted width the first entry wins.
    if (width <= 0) return entries.front();
    // Tuples compare from the left, and false comes before true, so a picture that would have to
    // grow loses to one that wouldn't. For width 40 and entries of 32 and 48, the ranks start
    // (true, 8) and (false, 8), and 48 wins. The bits are negated because the smallest rank is
    // taken.
    const auto rank = [width](const IconEntry& entry) {
        const int missing = width - entry.Width();
        return std::tuple(missing > 0, std::abs(missing), -entry.bits);
    };
    return *std::ranges::min_element(entries, {}, rank);
}

std::optional<Surface> ReadEntry(std::span<const BYTE> file, const IconEntry& entry) {
    // The offset is tested first, so that the subtraction can't wrap below zero.
    if (entry.offset > file.size() || entry.size > file.size() - entry.offset) return std::nullopt;
    const std::span<const BYTE> picture = file.subspan(entry.offset, entry.size);
    const bool is_png = picture.size() >= kPngMark.size() &&
                        std::memcmp(picture.data(), kPngMark.data(), kPngMark.size()) == 0;
    return is_png ? ReadPng(picture) : ReadDib(picture, std::nullopt, {.is_icon = true});
}

std::optional<Surface> ReadBest(std::span<const BYTE> file, int width) {
    IconDirectory directory;
    if (file.size() < sizeof(directory)) return std::nullopt;
    std::memcpy(&directory, file.data(), sizeof(directory));
    const bool is_icon = directory.reserved == 0 && directory.type == 1 && directory.count > 0;
    // A lone picture serves as an icon too.
    if (!is_icon) return ReadPicture(file);
    // Dividing the bytes that are there avoids a product taken from the file's own count: 38 bytes
    // leave 32 behind the header, room for two entries.
    if ((file.size() - sizeof(directory)) / sizeof(IconEntry) < directory.count)
        return std::nullopt;
    std::vector<IconEntry> entries(directory.count);
    std::memcpy(entries.data(), file.data() + sizeof(directory),
                entries.size() * sizeof(IconEntry));
    return ReadEntry(file, Choose(entries, width));
}

}  // namespace

std::optional<Surface> ReadIconFile(std::span<const BYTE> file, int width, int height) {
    auto picture = ReadBest(file, width);
    if (!picture) return std::nullopt;
    if (picture->Bits() != 32) {
        Surface deep(picture->Width(), picture->Height(), 32);
        CopyPixels(deep, {0, 0}, *picture, picture->Bounds());
        picture = std::move(deep);
    }
    // Each side falls back by itself: 32 x 0 asked of a 48 x 48 picture gives 32 x 48.
    if (width <= 0) width = picture->Width();
    if (height <= 0) height = picture->Height();
    if (width == picture->Width() && height == picture->Height()) return picture;
    return Resized(*picture, width, height);
}
