/*
 * Loads bitmaps from the module's resources or from files and draws them whole, in part or with a
 * key colour. The loading methods hand their bitmap to the base class, whose device context the
 * drawing methods then copy from. LoadPicture differs from the others in that it renders an OLE
 * picture into a new section, whose size the caller can choose and whose depth follows the wanted
 * colours.
 */
#include "preview/bitmap_picture.h"

#include "core/module_state.h"
#include "interfaces/configurator_interface.h"
#include "platform/automation/com_pointer.h"
#include "platform/automation/variant.h"
#include "platform/drawing/bitmaps.h"
#include "platform/drawing/ole_pictures.h"
#include "platform/modules/module_resources.h"
#include "platform/types/arithmetic.h"

namespace PreviewFeature {

namespace {

// IPicture measures in hundredths of a millimetre, 2540 to the inch. At 96 pixels per inch a width
// of 5080 gives 192 pixels.
constexpr int kUnitsPerInch = 2540;

HBITMAP CreateSection(SIZE size, PictureColors colors) {
    struct {
        BITMAPINFOHEADER header;
        // BITMAPINFO itself has room for one colour, but an 8-bit section reads a table of 256
        // behind the header.
        RGBQUAD colors[256];
    } info{.header = {.biSize = sizeof(BITMAPINFOHEADER),
                      .biWidth = size.cx,
                      .biHeight = size.cy,
                      .biPlanes = 1,
                      .biBitCount = static_cast<WORD>(colors == PictureColors::Gray ? 8 : 24)}};
    for (int i = 0; i < 256; ++i) {
        const BYTE gray = static_cast<BYTE>(i);
        // Index and brightness are the same number, so the bytes of a grey picture can be used as
        // levels directly.
        info.colors[i] = {gray, gray, gray, 0};
    }
    return CreateDIBSection(nullptr, reinterpret_cast<BITMAPINFO*>(&info), DIB_RGB_COLORS, nullptr,
                            nullptr, 0);
}

}  // namespace

std::u16string GetPicturePath(IConfigurator& configurator, std::u16string_view name) {
    // No separator is added, so the folder has to end with one.
    return std::u16string(configurator.GetDataFolder()).append(name);
}

bool CGraphicBitmap::LoadResource(WORD id, SIZE size) {
    Take(LoadImageW(Module().instance, MAKEINTRESOURCEW(id), IMAGE_BITMAP, size.cx, size.cy,
                    LR_CREATEDIBSECTION));
    return GetBitmap();
}

bool CGraphicBitmap::LoadFile(const std::u16string& path) {
    Take(LoadImageW(nullptr, path.c_str(), IMAGE_BITMAP, 0, 0, LR_LOADFROMFILE | LR_DEFAULTSIZE));
    return GetBitmap();
}

bool CGraphicBitmap::LoadPicture(const std::u16string& path, PictureColors colors,
                                 const std::function<SIZE(SIZE own)>& chooseSize) {
    // Lets go of the former picture first, so that a file that fails leaves this one empty.
    Take(nullptr);
    ComPtr<IPicture> picture;
    if (FAILED(OleLoadPicturePath(OwnedBstr(path).Get(), nullptr, 0, 0, IPicture::kId,
                                  reinterpret_cast<void**>(picture.Receive()))))
        return false;

    LONG width = 0;
    LONG height = 0;
    picture->get_Width(&width);
    picture->get_Height(&height);
    const SIZE size =
        chooseSize({MulDiv(width, GetDeviceCaps(GetDC(), LOGPIXELSX), kUnitsPerInch),
                    MulDiv(height, GetDeviceCaps(GetDC(), LOGPIXELSY), kUnitsPerInch)});
    // The section must be taken over before the rendering, which draws into this object's device
    // context.
    Take(CreateSection(size, colors));
    // OLE pictures count their rows from the bottom. Starting at `height` and going by -height
    // puts the picture upright.
    picture->Render(GetDC(), 0, 0, size.cx, size.cy, 0, height, width, -height, nullptr);
    return GetBitmap();
}

bool CGraphicBitmap::DrawTransparentScaled(HDC target, POINT at, float scale) const {
    return DrawTransparentScaledAt(target, {0, 0}, at, scale);
}

bool CGraphicBitmap::DrawTransparentScaledAt(HDC target, POINT key, POINT at, float scale) const {
    const auto [width, height] = GetSize();
    // The key colour is read from this picture, not from the target, and the pixels that have it
    // are left out.
    return GetBitmap() && TransparentBlt(target, at.x, at.y, static_cast<int>(width * scale),
                                         static_cast<int>(height * scale), GetDC(), 0, 0, width,
                                         height, GetPixel(GetDC(), key.x, key.y));
}

bool CGraphicBitmap::DrawSized(HDC target, SIZE size, POINT at) const {
    return DrawPart(target, at, {}, size);
}

bool CGraphicBitmap::DrawRightAligned(HDC target, SIZE size) const {
    // From a picture 300 wide, a size of 100 takes the columns from 200 on.
    return DrawPart(target, {}, {GetSize().cx - size.cx, 0}, size);
}

}  // namespace PreviewFeature
