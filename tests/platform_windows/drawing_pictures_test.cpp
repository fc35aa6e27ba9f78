// Pictures from files and modules: formats, icons, image lists, OLE pictures.
#include <gtest/gtest.h>

#include <cstring>

#include "platform/drawing/dib_format.h"
#include "platform/drawing/icons.h"
#include "platform/drawing/image_list.h"
#include "platform/drawing/ole_pictures.h"
#include "platform/drawing/picture_files.h"
#include "platform/machine/machine.h"
#include "platform/modules/module_resources.h"
#include "platform/modules/module_table.h"
#include "tests/platform_windows/drawing_canvas.h"
#include "tests/support/temporary_folder.h"

namespace {

// 8 x 8 pixels of red.
constexpr std::string_view kJpeg =
    "FFD8FFDB004300100B0C0E0C0A100E0D0E1211101318281A181616183123251D283A333D3C3933383740485C4E4044"
    "57453738506D51575F626768673E4D71797064785C656763FFC00011080008000803011100021100031100FFC40014"
    "000100000000000000000000000000000005FFC40014100100000000000000000000000000000000FFC40015010101"
    "00000000000000000000000000000507FFC40014110100000000000000000000000000000000FFDA000C0301000211"
    "0311003F00144A80FFD9";
// The same in inks, as how much of the paper they leave white.
constexpr std::string_view kInkJpeg =
    "FFD8FFEE000E41646F626500640000000000FFDB004300100B0C0E0C0A100E0D0E1211101318281A18161618312325"
    "1D283A333D3C3933383740485C4E404457453738506D51575F626768673E4D71797064785C656763FFC00014080008"
    "0008044311004D11005911004B1100FFC40014000100000000000000000000000000000007FFC40014100100000000"
    "000000000000000000000000FFDA000E0443004D0059004B00003F00401F8FC80FFFD9";
// "rgb" over "wbr", of which green is transparent.
constexpr std::string_view kGif =
    "47494638376103000200910000FF000000FF000000FFFFFFFF21F90401000001002C000000000300020000020444"
    "340205003B";
// One pixel, in a frame of 20001 x 1.
constexpr std::string_view kGifWithWideFrame =
    "474946383961010001008000000000000000002C00000000214E01000002AE848FA9CBED0FA39CB4DA8BB3DEBCFB0F"
    "86E24896E689A6EACAB6EE0BC7F24CD7F68DE7FACEF7FE0F0C0A87C4A2F1884C2A97CCA6F3098D4AA7D4AAF58ACD6A"
    "B7DCAEF70B0E8BC7E4B2F98C4EABD7ECB6FB0D8FCBE7F4BAFD8ECFEBF7FCBEFF0F182838485868788898A8B8C8D8E8"
    "F808192939495969798999A9B9C9D9E9F9091A2A3A4A5A6A7A8A9AAABACADAEAFA0A1B2B3B4B5B6B7B8B9BABBBCBDB"
    "EBFB0B1C2C3C4C5C6C7C8C9CACBC9C5600003B";

// Takes the digits two at a time, so "FFD8" becomes the two bytes 0xFF and 0xD8. The condition i +
// 1 < size leaves out a last digit that has no partner.
std::string FromHex(std::string_view hex) {
    std::string bytes;
    for (std::size_t i = 0; i + 1 < hex.size(); i += 2)
        bytes += static_cast<char>(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
    return bytes;
}

// The span borrows the bytes and copies nothing, so the text must outlive its use. A temporary is
// enough only where the reading ends within the same full expression.
std::span<const BYTE> ToBytes(std::string_view text) {
    return {reinterpret_cast<const BYTE*>(text.data()), text.size()};
}

// Gives the bytes of a record as they lie in memory, low byte first on this platform. Padding
// would be included, so records written to a format must have none, as is true of the headers,
// colours and DWORDs here.
template <class Record>
std::string Raw(const Record& record) {
    return {reinterpret_cast<const char*>(&record), sizeof(record)};
}

// "rw" over "wr" with any number of bits, from its header on. Up to 8 bits red has index 0.
std::string MakeDib(int bits, int height_factor = 1) {
    // A positive height means that the bottom row is stored first. With height_factor 2 the header
    // claims four rows while two are written: in an icon the height counts the colours and the
    // mask together, and the caller appends the mask.
    const BITMAPINFOHEADER header{.biSize = sizeof(header),
                                  .biWidth = 2,
                                  .biHeight = 2 * height_factor,
                                  .biPlanes = 1,
                                  .biBitCount = static_cast<WORD>(bits),
                                  .biClrUsed = bits <= 8 ? 2u : 0u};
    std::string dib = Raw(header);
    // RGBQUAD begins with blue, so {0, 0, 255, 0} is red. Index 0 is red and index 1 white, and
    // biClrUsed must stay 2 to match these entries.
    if (bits <= 8) dib += Raw(RGBQUAD{0, 0, 255, 0}) + Raw(RGBQUAD{255, 255, 255, 0});
    // With 16 bits a colour has five bits each, so red is 0x7C00. With 24 and 32 bits 0xFF0000 is
    // stored low byte first, as blue, green, red.
    const DWORD red = bits <= 8 ? 0 : bits == 16 ? 0x7C00 : 0xFF0000;
    const DWORD white = bits <= 8 ? 1 : bits == 16 ? 0x7FFF : 0xFFFFFF;
    // The bottom row "wr" goes first, then "rw", as the positive height demands.
    for (const auto& [left, right] : {std::pair(white, red), std::pair(red, white)}) {
        std::uint64_t row = 0;
        // Below 8 bits both pixels share one byte and the left one takes the high bits. With 1 bit
        // "wr" gives (1 << 1 | 0) << 6 = 0x80, with 4 bits 1 << 4 = 0x10. From 8 bits on the left
        // pixel comes first in memory, so it takes the low bits.
        if (bits < 8)
            row = (left << bits | right) << (8 - 2 * bits);
        else
            row = left | std::uint64_t{right} << bits;
        // Rows are filled up to a multiple of 4 bytes. Two pixels of 24 bits need 6 bytes and are
        // stored in 8, while up to 16 bits they fit in 4.
        dib += Raw(row).substr(0, bits <= 16 ? 4 : 8);
    }
    return dib;
}

// Puts the file header of 14 bytes before the DIB: 2 for "BM", then size, a reserved zero and the
// start of the pixels with 4 each. That start follows 40 bytes of header and, up to 8 bits, two
// colours of 4 bytes: 62 with a palette, 54 without.
std::string MakeBitmapFile(int bits) {
    const std::string dib = MakeDib(bits);
    const DWORD start = 14 + 40 + (bits <= 8 ? 8 : 0);
    return "BM" + Raw(static_cast<DWORD>(14 + dib.size())) + Raw(DWORD{0}) + Raw(start) + dib;
}

// Copies the surface to a canvas of the same size, so that pictures of any depth can be compared
// as text: one letter for a pixel, a line break between rows.
std::string Letters(const Surface& surface) {
    const Canvas canvas(surface.Width(), surface.Height());
    CopyPixels(*BitmapSurface(canvas.bitmap), {0, 0}, surface, surface.Bounds());
    return canvas.Picture();
}

TEST(PictureFiles, AreReadInAllTheirFormats) {
    for (const int bits : {1, 4, 8, 16, 24, 32}) {
        const std::string file = MakeBitmapFile(bits);
        const auto picture = ReadPicture(ToBytes(file));
        ASSERT_TRUE(picture) << bits << " bits";
        EXPECT_EQ(Letters(*picture), "rw\nwr") << bits << " bits";
        // Each shorter beginning of the file must be refused, from the empty one to the one that
        // lacks a single byte. A half-read bitmap would pass for a whole one otherwise.
        for (std::size_t length = 0; length < file.size(); ++length)
            EXPECT_FALSE(ReadPicture(ToBytes(file).first(length))) << bits << ", " << length;
    }
    const std::string gif = FromHex(kGif);
    const auto from_gif = ReadPicture(ToBytes(gif));
    ASSERT_TRUE(from_gif);
    EXPECT_EQ(Letters(*from_gif), "rwb\nwbr");
    // Only the first frame is read, and it must have a size that can be.
    constexpr std::size_t kFrame = 33;
    // The last byte, which ends a GIF, gives way to a comma, which announces another image. What
    // follows makes no sense as one, so the reader must have stopped after the first frame.
    EXPECT_TRUE(ReadPicture(ToBytes(gif.substr(0, gif.size() - 1) + ",damaged")));
    EXPECT_FALSE(ReadPicture(ToBytes(FromHex(kGifWithWideFrame))));
    // Interlaced: the same six pixels as one column, whose rows come as 0, 4, 2, 1, 3, 5.
    std::string column = gif;
    // The size of the whole picture is at offset 6. In the frame, width, height and flags follow
    // the separator and four bytes of position, hence kFrame + 5. Both sizes become 1 x 6, and
    // flag 0x40 marks the rows as interlaced.
    column.replace(6, 4, FromHex("01000600")).replace(kFrame + 5, 5, FromHex("0100060040"));
    // The pixels come as r, w, b, w, b, r for the rows 0, 4, 2, 1, 3, 5. Sorted by row that is r,
    // w, b, b, w, r.
    EXPECT_EQ(Letters(ReadPicture(ToBytes(column)).value()), "r\nw\nb\nb\nw\nr");

    const std::string jpeg = FromHex(kJpeg);
    const std::string ink_jpeg = FromHex(kInkJpeg);
    for (const std::string& file : {jpeg, ink_jpeg}) {
        const auto picture = ReadPicture(ToBytes(file));
        ASSERT_TRUE(picture);
        EXPECT_EQ(picture->Width(), 8);
        // JPEG loses a little of each colour, so the last pixel has to be nearly red, not exactly.
        // If the ink values were taken the wrong way round, these limits would fail.
        EXPECT_GT(picture->At(7, 7).red, 245);
        EXPECT_LT(picture->At(7, 7).blue, 10);
    }

    // Packed pictures can claim more than there is room for.
    for (const auto& [width, isRead] : {std::pair(20000, true), std::pair(20001, false)}) {
        // 20000 pixels is still read and one more is not. A single row keeps the packed file
        // small, so the refusal can't come from its length.
        const std::string png = EncodePng(Surface(width, 1, 32));
        EXPECT_EQ(ReadPicture(ToBytes(png)).has_value(), isRead) << width;
    }

    // Damaged ones may give a part of the picture or nothing, but never harm.
    for (const std::string& file : {gif, jpeg, ink_jpeg})
        for (std::size_t length = 0; length < file.size(); ++length)
            ReadPicture(ToBytes(file).first(length));
}

// "rrrw" over "wwrr": a run, single pixels, a jump over what is 0 anyway.
TEST(PictureFiles, MayConsistOfRuns) {
    // Rows are stored from the bottom up. A count and an index make a run, so "\2\1" puts two
    // white pixels at the start of the lower row. A count of 0 introduces the end of a row, the
    // end of the picture, a jump or single pixels. The lengths are written out because the strings
    // contain zero bytes, at which a view made from the pointer alone would end.
    const struct {
        int bits;
        std::string_view runs;
    } cases[] = {
        {8, {"\2\1\0\0\0\2\3\0\1\1\0\1", 12}},
        {8, {"\0\4\1\1\0\0\0\0\0\3\0\0\0\0\1\1\0\1", 18}},
        {4, {"\4\x11\0\0\0\4\0\1\0\1", 10}},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.runs.size());
        const BITMAPINFOHEADER header{.biSize = sizeof(header),
                                      .biWidth = 4,
                                      .biHeight = 2,
                                      .biPlanes = 1,
                                      .biBitCount = static_cast<WORD>(row.bits),
                                      .biCompression = row.bits == 8 ? 1u : 2u,
                                      .biClrUsed = 2};
        const std::string dib = Raw(header) + Raw(RGBQUAD{0, 0, 255, 0}) +
                                Raw(RGBQUAD{255, 255, 255, 0}) + std::string(row.runs);
        const auto picture = ReadDib(ToBytes(dib), std::nullopt, {});
        ASSERT_TRUE(picture);
        // The case with 4 bits has one run of four white pixels as its lower row, so its picture
        // differs from that of the other two.
        EXPECT_EQ(Letters(*picture), row.bits == 8 ? "rrrw\nwwrr" : "rrrw\nwwww");
        // The mark for the end of the picture is part of what must be there: without its last byte
        // the DIB is refused, though all pixels are known by then.
        for (std::size_t length = 0; length < dib.size(); ++length)
            EXPECT_FALSE(ReadDib(ToBytes(dib).first(length), std::nullopt, {})) << length;
    }
}

// Builds one directory entry of 16 bytes: 8 for side, planes and depth, 4 for the size and 4 for
// the offset, which counts from the start of the file. The side must fit in one byte.
std::string MakeIconEntry(int side, std::size_t size, std::size_t offset) {
    return std::string{char(side), char(side), 0, 0, 1, 0, 24, 0} + Raw(DWORD(size)) +
           Raw(DWORD(offset));
}

// Two pictures: 2 x 2 whose left column is masked out, and 4 x 4 of green as PNG.
std::string MakeIconFile() {
    // The mask has one bit for a pixel and rows of 4 bytes. 0x80 sets the leftmost bit, so the
    // left pixel of both rows is transparent. It must follow the colours directly.
    const std::string masked = MakeDib(24, 2) + std::string("\x80\0\0\0\x80\0\0\0", 8);
    Surface green(4, 4, 32);
    Fill(green, green.Bounds(), ToPixel(kGreen));
    const std::string png = EncodePng(green);
    // The directory takes 6 + 2 * 16 = 38 bytes, where the first picture begins. That one has 40 +
    // 16 + 8 = 64 bytes, so the PNG begins at 102. Another entry would move both.
    return std::string("\0\0\1\0\2\0", 6) + MakeIconEntry(2, masked.size(), 38) +
           MakeIconEntry(4, png.size(), 38 + masked.size()) + masked + png;
}

// A library with icon 1 as above, and as bitmap 2 the strip "rw" over "wr".
class ModulePictures : public testing::Test {
protected:
    // One folder serves as drive C and as the resources of the library, so the same bitmap can be
    // loaded by number or by path. The files are written before the library is loaded from them.
    ModulePictures() {
        folder_.Write("icon/1.ico", MakeIconFile());
        folder_.Write("bitmap/2.bmp", MakeBitmapFile(24));
        machine_->drives[u'c'].folder = folder_.Path();
        machine_->libraries[u"c:\\pictures.dll"].resources = folder_.Path();
        module_ = LoadLibraryExW(u"c:\\pictures.dll", nullptr, LOAD_LIBRARY_AS_DATAFILE);
    }
    // Runs after the body of each test and so checks all of them for leaks: icons, bitmaps and
    // lists must be given back by then, or the counts differ.
    ~ModulePictures() override {
        FreeLibrary(module_);
        EXPECT_EQ(CountDrawingObjects(), before_);
    }

    // The caller owns the icon and must destroy it before the fixture ends.
    HICON LoadIcon(int size) {
        return static_cast<HICON>(
            LoadImageW(module_, MAKEINTRESOURCEW(1), IMAGE_ICON, size, size, 0));
    }

    MachineScope machine_;
    TemporaryFolder folder_;
    // Taken before the constructor's body runs, so that whatever loading the module might create
    // has to be gone again too.
    DrawingCounts before_ = CountDrawingObjects();
    HMODULE module_ = nullptr;
};

TEST_F(ModulePictures, IconsComeInTheSizeThatIsAskedFor) {
    // Size 0 takes the picture in its own size, here the 2 x 2 one. Its left column is masked, so
    // of "rw" over "wr" only ".w" over ".r" reaches the black ground. Size 4 finds the green PNG.
    constexpr struct {
        int asked;
        int size;
        const char* drawn;  // on black
    } kCases[] = {{0, 2, ".w..\n.r..\n....\n...."}, {4, 4, "gggg\ngggg\ngggg\ngggg"}};
    for (const auto& test : kCases) {
        const HICON icon = LoadIcon(test.asked);
        ASSERT_TRUE(icon);
        EXPECT_EQ(IconSurface(icon)->Width(), test.size);
        const Canvas canvas(4, 4);
        EXPECT_TRUE(DrawIconEx(canvas.context, 0, 0, icon, 0, 0, 0, nullptr, DI_NORMAL));
        EXPECT_EQ(canvas.Picture(), test.drawn);
        DestroyIcon(icon);
    }
    // An unknown number and a missing module both give null, not some other icon.
    EXPECT_EQ(LoadImageW(module_, MAKEINTRESOURCEW(9), IMAGE_ICON, 0, 0, 0), nullptr);
    EXPECT_EQ(LoadImageW(nullptr, MAKEINTRESOURCEW(1), IMAGE_ICON, 0, 0, 0), nullptr);

    // Without a size the icon comes as 32 x 32, larger than both stored pictures, and its hot spot
    // is the centre, 16.
    const HICON large = LoadIconW(module_, MAKEINTRESOURCEW(1));
    ICONINFO info{};
    ASSERT_TRUE(GetIconInfo(large, &info));
    EXPECT_EQ(info.xHotspot, 16u);
    EXPECT_EQ(BitmapSurface(info.hbmColor)->Width(), 32);
    // GetIconInfo hands out bitmaps that belong to the caller. Destroying the icon doesn't free
    // them.
    for (const HGDIOBJ bitmap : {info.hbmColor, info.hbmMask}) DeleteObject(bitmap);
    DestroyIcon(large);
}

TEST_F(ModulePictures, BitmapsComeFromModulesAndFiles) {
    const HBITMAP own = LoadBitmapW(module_, MAKEINTRESOURCEW(2));
    // Stretching from 2 to 6 pixels makes three of each, so "rw" becomes "rrrwww".
    const HBITMAP wide = LoadImageW(module_, MAKEINTRESOURCEW(2), IMAGE_BITMAP, 6, 2, 0);
    // The folder is called "bitmap" and the path says "Bitmap": names are found whatever their
    // case.
    const HBITMAP file = LoadImageW(nullptr, u"C:\\Bitmap\\2.bmp", IMAGE_BITMAP, 0, 0,
                                    LR_LOADFROMFILE | LR_DEFAULTSIZE | LR_CREATEDIBSECTION);
    ASSERT_TRUE(own && wide && file);
    EXPECT_EQ(Letters(*BitmapSurface(own)), "rw\nwr");
    EXPECT_EQ(Letters(*BitmapSurface(wide)), "rrrwww\nwwwrrr");
    EXPECT_EQ(Letters(*BitmapSurface(file)), "rw\nwr");
    // LR_COPYRETURNORG allows the original to be returned, but the wish for a DIB section leads to
    // a new bitmap, which must be deleted on its own.
    const HBITMAP copy =
        CopyImage(file, IMAGE_BITMAP, 0, 0, LR_CREATEDIBSECTION | LR_COPYRETURNORG);
    EXPECT_NE(copy, file);
    EXPECT_EQ(Letters(*BitmapSurface(copy)), "rw\nwr");
    for (const HBITMAP bitmap : {own, wide, file, copy}) DeleteObject(bitmap);
}

TEST_F(ModulePictures, ImageListsCutStripsAndTakeIcons) {
    // Pictures of 1 x 2 cut the strip of 2 x 2 into two, with the indices 0 and 1.
    const HIMAGELIST list = ImageList_Create(1, 2, ILC_COLOR32 | ILC_MASK, 0, 0);
    const HBITMAP strip = LoadBitmapW(module_, MAKEINTRESOURCEW(2));
    // CLR_DEFAULT makes the colour of the first pixel transparent, and the strip begins with red.
    // The result is the index of the first picture added.
    EXPECT_EQ(ImageList_AddMasked(list, strip, CLR_DEFAULT), 0);  // red doesn't show
    const HICON icon = LoadIcon(4);
    // Index -1 appends, here as number 2. An index past the end, such as 7, is refused and leaves
    // the count at 3.
    EXPECT_EQ(ImageList_ReplaceIcon(list, -1, icon), 2);
    EXPECT_EQ(ImageList_ReplaceIcon(list, 7, icon), -1);
    EXPECT_EQ(ImageList_GetImageCount(list), 3);

    const Canvas canvas("bbbb\nbbbb", 24);
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(ImageList_Draw(list, i, canvas.context, i, 0, 0));
    // Column 0 has "r" over "w" and shows blue for its red, column 1 the reverse, column 2 the
    // green icon. Column 3 is untouched.
    EXPECT_EQ(canvas.Picture(), "bwgb\nwbgb");
    EXPECT_FALSE(ImageList_Draw(list, 3, canvas.context, 0, 0, 0));

    // CLR_NONE asks for no transparent colour, so the red that was missing above is drawn now, in
    // column 3.
    const HIMAGELIST loaded =
        ImageList_LoadImageW(module_, MAKEINTRESOURCEW(2), 1, 6, CLR_NONE, IMAGE_BITMAP, 0);
    EXPECT_EQ(ImageList_GetImageCount(loaded), 2);
    EXPECT_TRUE(ImageList_Draw(loaded, 0, canvas.context, 3, 0, 0));
    EXPECT_EQ(canvas.Picture(), "bwgr\nwbgw");
    DestroyIcon(icon);
    // The lists keep pictures of their own, so the icon and the strip are freed separately from
    // them.
    for (const HIMAGELIST made : {list, loaded}) ImageList_Destroy(made);
    DeleteObject(strip);
}

TEST_F(ModulePictures, OlePicturesStandUprightInBitmaps) {
    folder_.Write("zc.gif", FromHex(kGif));
    const BSTR path = SysAllocString(u"c:\\zc.gif");
    ComPtr<IPicture> picture;
    ASSERT_EQ(OleLoadPicturePath(path, nullptr, 0, 0, IPicture::kId,
                                 reinterpret_cast<void**>(picture.Receive())),
              S_OK);
    SysFreeString(path);
    LONG width = 0;
    LONG height = 0;
    picture->get_Width(&width);
    picture->get_Height(&height);
    // OLE measures in hundredths of a millimetre, 2540 to the inch: 3 * 2540 / 96 = 79.4 gives 79,
    // and 2 * 2540 / 96 = 52.9 gives 53.
    EXPECT_EQ(width, 79);  // 3 pixels at 96 dpi
    EXPECT_EQ(height, 53);

    const Canvas color(3, 2);
    // In these units y points upwards. The source therefore starts at the full height and has a
    // negative extent; with 0 and height the picture would stand on its head.
    picture->Render(color.context, 0, 0, 3, 2, 0, height, width, -height, nullptr);
    EXPECT_EQ(color.Picture(), "rwb\nwbr");
    const Canvas gray("...\n...", 8);
    picture->Render(gray.context, 0, 0, 3, 2, 0, height, width, -height, nullptr);
    // On a gray canvas red keeps its share of the brightness, about 30 percent of 255.
    EXPECT_EQ(GetPixel(gray.context, 0, 0), RGB(77, 77, 77));
}

}  // namespace
