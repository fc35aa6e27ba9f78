// Pictures from the module and from files.
#pragma once

#include <functional>
#include <string>

#include "preview/off_screen_picture.h"

class IConfigurator;

namespace PreviewFeature {

// A picture file that comes with the printer: "LC.bmp" is the logo of the previews.
std::u16string GetPicturePath(IConfigurator& configurator, std::u16string_view name);
inline constexpr std::u16string_view kLogoPicture = u"LC.bmp";

enum class PictureColors { Own, Gray };  // 24 bits, or 8

// The key colour, that of one of its pixels, is left out where a function says "transparent". A
// picture that can't be loaded is empty.
class CGraphicBitmap : public CGraphicPrimitive {
public:
    // Size 0 x 0 is the picture's own.
    bool LoadResource(WORD id, SIZE size = {});
    bool LoadFile(const std::u16string& path);  // .bmp files
    // Also JPEG and GIF files. `chooseSize` is told the picture's own size.
    bool LoadPicture(const std::u16string& path, PictureColors colors = PictureColors::Own,
                     const std::function<SIZE(SIZE own)>& chooseSize = std::identity());

    // Keyed on pixel (0, 0), or on another one.
    bool DrawTransparentScaled(HDC target, POINT at, float scale = 1) const;
    bool DrawTransparentScaledAt(HDC target, POINT key, POINT at, float scale = 1) const;
    bool DrawSized(HDC target, SIZE size, POINT at) const;  // its top left part
    bool DrawRightAligned(HDC target, SIZE size) const;     // its top right part, at (0, 0)
};

}  // namespace PreviewFeature
