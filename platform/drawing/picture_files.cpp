/*
 * Turns the bytes of a picture file held in memory into a surface. ReadPicture looks at the
 * leading bytes and hands the whole file to one reader; bitmaps go on to ReadDib and PNG files to
 * ReadPng, while JPEG and GIF are decoded here with libjpeg and giflib into 24 bit surfaces. For
 * these two, an outer function opens and releases the library's state and an inner one does the
 * work that can fail, so the release happens on failure too. An empty optional stands for failure
 * all the way up.
 */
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

// The manager has to stay the first member: libjpeg hands back only a pointer to it, and
// error_exit casts that pointer to the whole struct to find the place to jump to.
struct JpegFailure {
    jpeg_error_mgr manager;
    std::jmp_buf place;
};

// Makes red, green and blue of cyan, magenta, yellow and black, in place. Most files hold how much
// paper is left white in place of the ink.
void MixInks(std::vector<BYTE>& line, bool is_inverted) {
    // Going forwards is what makes this work in place: three bytes are written for four read, so
    // the writing never overtakes inks not yet used. Black is read before the first colour is
    // stored, as both share the first pixel's bytes.
    for (std::size_t pixel = 0; pixel < line.size() / 4; ++pixel) {
        const BYTE* inks = &line[4 * pixel];
        // Exclusive or with 255 gives 255 - value, with 0 the value itself. Cyan 55 without black
        // gives red 200 * 255 / 255 = 200; inverted values of 200 and 128 give 200 * 128 / 255 =
        // 100.
        const BYTE flip = is_inverted ? 0 : 255;
        const int light = inks[3] ^ flip;
        BYTE* color = &line[3 * pixel];
        for (int i = 0; i < 3; ++i) color[i] = static_cast<BYTE>((inks[i] ^ flip) * light / 255);
    }
}

// The decoder jumps back here on damaged data, so nothing in this function may need a destructor.
bool DecodeJpeg(jpeg_decompress_struct& decoder, JpegFailure& failure, std::span<const BYTE> file,
                std::optional<Surface>& picture, std::vector<BYTE>& line) {
    // Gives 0 when first passed and 1 after a jump. It has to come before the first libjpeg call,
    // and the picture and the line belong to the caller so that they outlive the jump.
    if (setjmp(failure.place)) return false;
    jpeg_create_decompress(&decoder);
    jpeg_mem_src(&decoder, file.data(), file.size());
    jpeg_read_header(&decoder, TRUE);
    // libjpeg turns YCCK into CMYK but neither of them into RGB, so MixInks does the last step.
    const bool has_inks =
        decoder.jpeg_color_space == JCS_CMYK || decoder.jpeg_color_space == JCS_YCCK;
    decoder.out_color_space = has_inks ? JCS_CMYK : JCS_RGB;
    // Judged by the header alone, before memory is taken for the picture.
    if (!IsPictureSizeAllowed(decoder.image_width, decoder.image_height)) return false;
    jpeg_start_decompress(&decoder);
    picture.emplace(static_cast<int>(decoder.output_width), static_cast<int>(decoder.output_height),
                    24);
    line.resize(std::size_t(decoder.output_width) * decoder.output_components);
    while (decoder.output_scanline < decoder.output_height) {
        // jpeg_read_scanlines moves output_scanline on, so the row is looked up before the call.
        BYTE* target = picture->Row(static_cast<int>(decoder.output_scanline));
        JSAMPROW row = line.data();
        jpeg_read_scanlines(&decoder, &row, 1);
        if (has_inks) MixInks(line, decoder.saw_Adobe_marker);
        // libjpeg gives red first, the surface keeps blue first.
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
    // libjpeg's own handler ends the process, and a replacement must not return to the decoder,
    // hence the jump.
    failure.manager.error_exit = [](j_common_ptr common) {
        std::longjmp(reinterpret_cast<JpegFailure*>(common->err)->place, 1);
    };
    failure.manager.output_message = [](j_common_ptr) {};
    std::optional<Surface> picture;
    std::vector<BYTE> line;
    const bool is_read = DecodeJpeg(decoder, failure, file, picture, line);
    jpeg_destroy_decompress(&decoder);
    // After a failure halfway the surface already exists with some of its rows; it is dropped.
    return is_read ? std::move(picture) : std::nullopt;
}

// The span behind UserData is the reading position: each call cuts what it copied off the front.
// With 10 bytes left and 16 wanted it gives 10, then 0, and giflib takes the short count as an
// error.
int ReadGifBytes(GifFileType* gif, GifByteType* target, int length) {
    auto& rest = *static_cast<std::span<const BYTE>*>(gif->UserData);
    const std::size_t count = std::min<std::size_t>(length, rest.size());
    std::memcpy(target, rest.data(), count);
    rest = rest.subspan(count);
    return static_cast<int>(count);
}

// Reads on to the pixels of the first frame, and answers which of its colours is transparent.
std::optional<int> FindFirstFrame(GifFileType& gif) {
    GraphicsControlBlock control{};
    // This value is -1, which no pixel index equals, so "no transparent colour" stays distinct
    // from the empty answer for a damaged file.
    control.TransparentColor = NO_TRANSPARENT_COLOR;
    GifRecordType record = UNDEFINED_RECORD_TYPE;
    while (DGifGetRecordType(&gif, &record) == GIF_OK && record == EXTENSION_RECORD_TYPE) {
        int kind = 0;
        GifByteType* block = nullptr;  // its first byte is its length
        if (DGifGetExtension(&gif, &kind, &block) != GIF_OK) return std::nullopt;
        if (block && kind == GRAPHICS_EXT_FUNC_CODE)
            DGifExtensionToGCB(block[0], block + 1, &control);
        // The remaining blocks of an extension have to be read before the next record can be; a
        // null block marks the end.
        while (block)
            if (DGifGetExtensionNext(&gif, &block) != GIF_OK) return std::nullopt;
    }
    if (record != IMAGE_DESC_RECORD_TYPE || DGifGetImageDesc(&gif) != GIF_OK) return std::nullopt;
    return control.TransparentColor;
}

// The rows of a frame in the order in which the file has them.
std::vector<int> RowsOf(const GifImageDesc& frame) {
    std::vector<int> rows;
    const auto add = [&](int first, int step) {
        for (int y = first; y < frame.Height; y += step) rows.push_back(y);
    };
    if (!frame.Interlace) {
        add(0, 1);
        return rows;
    }
    // Interlaced rows come in four passes. With a height of 10 they are 0 8, then 4, then 2 6,
    // then 1 3 5 7 9.
    add(0, 8);
    for (const int step : {8, 4, 2}) add(step / 2, step);
    return rows;
}

// On white where it is transparent. The other frames of an animation aren't looked at.
std::optional<Surface> ReadFirstFrame(GifFileType& gif) {
    // Has to run first, because it reads the description that fills in gif.Image.
    const std::optional<int> transparent = FindFirstFrame(gif);
    const GifImageDesc& frame = gif.Image;
    const ColorMapObject* colors = frame.ColorMap ? frame.ColorMap : gif.SColorMap;
    if (!transparent || !colors || !IsPictureSizeAllowed(gif.SWidth, gif.SHeight) ||
        !IsPictureSizeAllowed(frame.Width, frame.Height))
        return std::nullopt;

    Surface picture(gif.SWidth, gif.SHeight, 24);
    Fill(picture, picture.Bounds(), {255, 255, 255, 255});
    // A frame may reach beyond the picture: 20 wide at 90 in a picture of 100 shows 10 pixels. One
    // that starts further right gives a negative width, and the loop below doesn't run.
    const int shown_width = std::min(frame.Width, picture.Width() - frame.Left);
    std::vector<GifPixelType> line(frame.Width);
    for (const int y : RowsOf(frame)) {
        // Rows below the picture are read as well, since the compressed lines can only be taken in
        // sequence.
        if (DGifGetLine(&gif, line.data(), frame.Width) != GIF_OK) return std::nullopt;
        if (frame.Top + y >= picture.Height()) continue;
        for (int x = 0; x < shown_width; ++x) {
            if (line[x] == *transparent || line[x] >= colors->ColorCount) continue;
            const GifColorType& color = colors->Colors[line[x]];
            picture.Set(frame.Left + x, frame.Top + y, {color.Blue, color.Green, color.Red, 255});
        }
    }
    return picture;
}

std::optional<Surface> ReadGif(std::span<const BYTE> file) {
    int error = 0;
    // Opening already reads through the callback and moves this function's own copy of the span,
    // which has to live until the file is closed.
    GifFileType* gif = DGifOpen(&file, ReadGifBytes, &error);
    if (!gif) return std::nullopt;
    std::optional<Surface> picture = ReadFirstFrame(*gif);
    DGifCloseFile(gif, &error);
    return picture;
}

bool StartsWith(std::span<const BYTE> file, std::string_view mark) {
    return file.size() >= mark.size() && std::memcmp(file.data(), mark.data(), mark.size()) == 0;
}

#pragma pack(push, 1)
// Without the packing, size would move to offset 4 and the header would take 16 bytes.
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
    // A smaller offset would wrap round in the unsigned subtraction below. ReadDib counts from
    // behind this header, so an offset of 54 becomes 40.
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
