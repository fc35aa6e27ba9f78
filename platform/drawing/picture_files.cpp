#include "platform/drawing/picture_files.h"

#include <gif_lib.h>

#include <algorithm>
#include <csetjmp>
#include <cstdio>
#include <cstring>
#include <vector>

// Needs size_t and FILE from the headers above.
#include <jpeglib.h>

#include "platform/drawing/dib_format.h"

namespace {

struct JpegFailure {
    jpeg_error_mgr manager;
    std::jmp_buf place;
};

// Makes red, green and blue of cyan, magenta, yellow and black, in place. Most files hold how much
// paper is left white in place of the ink.
void MixInks(std::vector<BYTE>& line, bool is_inverted) {
    for (std::size_t pixel = 0; pixel < line.size() / 4; ++pixel) {
        const BYTE* inks = &line[4 * pixel];
        const BYTE flip = is_inverted ? 0 : 255;
        const int light = inks[3] ^ flip;
        BYTE* colour = &line[3 * pixel];
        for (int i = 0; i < 3; ++i) colour[i] = static_cast<BYTE>((inks[i] ^ flip) * light / 255);
    }
}

// The decoder jumps back here on damaged data, so nothing in this function may need a destructor.
bool DecodeJpeg(jpeg_decompress_struct& decoder, JpegFailure& failure, std::span<const BYTE> file,
                std::optional<Surface>& picture, std::vector<BYTE>& line) {
    if (setjmp(failure.place)) return false;
    jpeg_create_decompress(&decoder);
    jpeg_mem_src(&decoder, file.data(), file.size());
    jpeg_read_header(&decoder, TRUE);
    const bool has_inks =
        decoder.jpeg_color_space == JCS_CMYK || decoder.jpeg_color_space == JCS_YCCK;
    decoder.out_color_space = has_inks ? JCS_CMYK : JCS_RGB;
    if (!IsPictureSizeAllowed(decoder.image_width, decoder.image_height)) return false;
    jpeg_start_decompress(&decoder);
    picture.emplace(static_cast<int>(decoder.output_width), static_cast<int>(decoder.output_height),
                    24);
    line.resize(std::size_t(decoder.output_width) * decoder.output_components);
    while (decoder.output_scanline < decoder.output_height) {
        BYTE* target = picture->Row(static_cast<int>(decoder.output_scanline));
        JSAMPROW row = line.data();
        jpeg_read_scanlines(&decoder, &row, 1);
        if (has_inks) MixInks(line, decoder.saw_Adobe_marker);
        for (std::size_t i = 0; i < std::size_t(decoder.output_width) * 3; i += 3) {
            target[i] = line[i + 2];
            target[i + 1] = line[i + 1];
            target[i + 2] = line[i];
        }
    }
    jpeg_finish_decompress(&decoder);
    return true;
}

std::optional<Surface> ReadJpeg(std::span<const BYTE> file) {
    jpeg_decompress_struct decoder{};
    JpegFailure failure{};
    decoder.err = jpeg_std_error(&failure.manager);
    failure.manager.error_exit = [](j_common_ptr common) {
        std::longjmp(reinterpret_cast<JpegFailure*>(common->err)->place, 1);
    };
    failure.manager.output_message = [](j_common_ptr) {};
    std::optional<Surface> picture;
    std::vector<BYTE> line;
    const bool is_read = DecodeJpeg(decoder, failure, file, picture, line);
    jpeg_destroy_decompress(&decoder);
    return is_read ? std::move(picture) : std::nullopt;
}

int ReadGifBytes(GifFileType* gif, GifByteType* target, int length) {
    auto& rest = *static_cast<std::span<const BYTE>*>(gif->UserData);
    const std::size_t count = std::min<std::size_t>(length, rest.size());
    std::memcpy(target, rest.data(), count);
    rest = rest.subspan(count);
    return static_cast<int>(count);
}

// The first picture of the file, on white where it is transparent.
std::optional<Surface> ToSurface(const GifFileType& gif) {
    if (!IsPictureSizeAllowed(gif.SWidth, gif.SHeight) || gif.ImageCount < 1) return std::nullopt;
    const SavedImage& image = gif.SavedImages[0];
    const GifImageDesc& place = image.ImageDesc;
    const ColorMapObject* colours = place.ColorMap ? place.ColorMap : gif.SColorMap;
    if (!colours || !image.RasterBits) return std::nullopt;
    int transparent = NO_TRANSPARENT_COLOR;
    for (const ExtensionBlock& block :
         std::span(image.ExtensionBlocks, image.ExtensionBlockCount)) {
        GraphicsControlBlock control;
        if (block.Function == GRAPHICS_EXT_FUNC_CODE &&
            DGifExtensionToGCB(block.ByteCount, block.Bytes, &control) == GIF_OK)
            transparent = control.TransparentColor;
    }
    Surface picture(gif.SWidth, gif.SHeight, 24);
    Fill(picture, picture.Bounds(), {255, 255, 255, 255});
    for (int y = 0; y < place.Height; ++y) {
        for (int x = 0; x < place.Width; ++x) {
            const int index = image.RasterBits[std::size_t(y) * place.Width + x];
            const int column = place.Left + x;
            const int row = place.Top + y;
            if (index == transparent || index >= colours->ColorCount) continue;
            if (column >= picture.Width() || row >= picture.Height()) continue;
            const GifColorType& colour = colours->Colors[index];
            picture.Set(column, row, {colour.Blue, colour.Green, colour.Red, 255});
        }
    }
    return picture;
}

std::optional<Surface> ReadGif(std::span<const BYTE> file) {
    int error = 0;
    GifFileType* gif = DGifOpen(&file, ReadGifBytes, &error);
    if (!gif) return std::nullopt;
    std::optional<Surface> picture;
    if (IsPictureSizeAllowed(gif->SWidth, gif->SHeight) && DGifSlurp(gif) == GIF_OK)
        picture = ToSurface(*gif);
    DGifCloseFile(gif, &error);
    return picture;
}

bool StartsWith(std::span<const BYTE> file, std::string_view mark) {
    return file.size() >= mark.size() && std::memcmp(file.data(), mark.data(), mark.size()) == 0;
}

#pragma pack(push, 1)
struct BitmapFileHeader {
    WORD type;
    DWORD size;
    DWORD reserved;
    DWORD pixels;  // from the start of the file
};
#pragma pack(pop)
static_assert(sizeof(BitmapFileHeader) == 14);

}  // namespace

std::optional<Surface> ReadBitmapFile(std::span<const BYTE> file) {
    BitmapFileHeader header;
    if (!StartsWith(file, "BM") || file.size() < sizeof(header)) return std::nullopt;
    std::memcpy(&header, file.data(), sizeof(header));
    if (header.pixels < sizeof(header)) return std::nullopt;
    return ReadDib(file.subspan(sizeof(header)), header.pixels - sizeof(header), {});
}

std::optional<Surface> ReadPicture(std::span<const BYTE> file) {
    if (StartsWith(file, "BM")) return ReadBitmapFile(file);
    if (StartsWith(file, "\xFF\xD8\xFF")) return ReadJpeg(file);
    if (StartsWith(file, "GIF8")) return ReadGif(file);
    if (StartsWith(file, kPngMark)) return ReadPng(file);
    return std::nullopt;
}
