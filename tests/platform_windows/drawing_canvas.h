// A small bitmap in a memory context, written and read as letters.
#pragma once

#include <algorithm>
#include <string>
#include <string_view>

#include "platform/drawing/bitmaps.h"
#include "platform/drawing/device_context.h"
#include "platform/drawing/pens_and_brushes.h"

inline constexpr COLORREF kBlack = RGB(0, 0, 0);
inline constexpr COLORREF kRed = RGB(255, 0, 0);
inline constexpr COLORREF kGreen = RGB(0, 255, 0);
inline constexpr COLORREF kBlue = RGB(0, 0, 255);
inline constexpr COLORREF kWhite = RGB(255, 255, 255);
// The position of a letter here is the index of its colour in kLetterColors, so both must keep the
// same order and length.
inline constexpr std::string_view kLetters = ".rgbw";
inline constexpr COLORREF kLetterColors[] = {kBlack, kRed, kGreen, kBlue, kWhite};

class Canvas {
public:
    // Rows are separated by line breaks, with none after the last. They must be equally long and
    // use only letters from kLetters.
    Canvas(std::string_view picture, int bits) {
        // A picture of one row has no line break; find then returns its largest value, and the
        // size is the width.
        const int width = static_cast<int>(std::min(picture.find('\n'), picture.size()));
        const int height = static_cast<int>(std::ranges::count(picture, '\n')) + 1;
        Make(width, height, bits);
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x)
                SetPixel(context, x, y, kLetterColors[kLetters.find(picture[y * (width + 1) + x])]);
    }
    Canvas(int width, int height) { Make(width, height, 24); }
    ~Canvas() {
        // The context goes first, for a bitmap can't be deleted while it is selected into one.
        DeleteDC(context);
        DeleteObject(bitmap);
    }
    // A copy would share both handles and delete them a second time.
    Canvas(const Canvas&) = delete;
    Canvas& operator=(const Canvas&) = delete;

    // Reads the bitmap itself, so clipping or a mirrored layout set on the context doesn't alter
    // what a test sees.
    const Surface& Pixels() const { return *BitmapSurface(bitmap); }

    // A colour without a letter shows as "?".
    std::string Picture() const {
        std::string picture;
        for (int y = 0; y < Pixels().Height(); ++y) {
            if (y > 0) picture += '\n';
            for (int x = 0; x < Pixels().Width(); ++x) {
                const auto* color = std::ranges::find(kLetterColors, ToColor(Pixels().At(x, y)));
                picture += color == std::end(kLetterColors)
                               ? '?'
                               : kLetters[color - std::begin(kLetterColors)];
            }
        }
        return picture;
    }

    HDC context = nullptr;
    HBITMAP bitmap = nullptr;

private:
    void Make(int width, int height, int bits) {
        // BITMAPINFO declares a single palette entry, but a bitmap of 8 bits reads 256 behind the
        // header. Depths of 24 and 32 bits don't use them as a palette.
        struct {
            BITMAPINFOHEADER header;
            RGBQUAD grays[256];
        } info{{.biSize = sizeof(BITMAPINFOHEADER),
                .biWidth = width,
                .biHeight = height,
                .biPlanes = 1,
                .biBitCount = static_cast<WORD>(bits)},
               {}};
        for (int i = 0; i < 256; ++i) info.grays[i] = {BYTE(i), BYTE(i), BYTE(i), 0};
        context = CreateCompatibleDC(nullptr);
        bitmap = CreateDIBSection(nullptr, reinterpret_cast<BITMAPINFO*>(&info), DIB_RGB_COLORS,
                                  nullptr, nullptr, 0);
        SelectObject(context, bitmap);
    }
};

// The canvas may be const because only the pixels behind its handles change.
inline void FillAll(const Canvas& canvas, COLORREF color) {
    const RECT all = canvas.Pixels().Bounds();
    FillRect(canvas.context, &all, StockSolidBrush(color));
}
