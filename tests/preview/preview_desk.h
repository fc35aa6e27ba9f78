// Previews on a bare window, and questions about the pictures in them.
#pragma once

#include "platform/drawing/bitmaps.h"
#include "preview/off_screen_picture.h"
#include "tests/support/kit_fixture.h"
#include "tests/support/probe_window.h"

class PreviewTest : public KitTest {
protected:
    void SetUp() override {
        desktop.emplace().root.answer = [](UINT message, WPARAM, LPARAM) {
            return message == WM_GETFONT
                       ? std::optional(reinterpret_cast<LRESULT>(GetStockObject(DEFAULT_GUI_FONT)))
                       : std::nullopt;
        };
    }
    void TearDown() override {
        desktop.reset();
        KitTest::TearDown();
    }
    HWND Window() const { return desktop->root; }

    static const Surface& PixelsOf(const PreviewFeature::CGraphicPrimitive& picture) {
        return *BitmapSurface(picture.GetBitmap());
    }
    // A part of a picture that can be compared.
    static std::uint32_t Part(const Surface& pixels, const RECT& area) {
        Surface part(Width(area), Height(area), 24);
        CopyPixels(part, {0, 0}, pixels, area);
        return Checksum(part);
    }
    static bool LiesIn(const RECT& part, const RECT& whole) {
        return part.left >= whole.left && part.top >= whole.top && part.right <= whole.right &&
               part.bottom <= whole.bottom;
    }
    // The smallest rectangle that holds all pixels in which two pictures differ.
    static RECT Difference(const Surface& first, const Surface& second) {
        RECT differing{};
        for (int y = 0; y < first.Height(); ++y)
            for (int x = 0; x < first.Width(); ++x)
                if (first.At(x, y) != second.At(x, y))
                    differing = Bounds(differing, {x, y, x + 1, y + 1});
        return differing;
    }

private:
    std::optional<ProbeDesktop> desktop;
};
