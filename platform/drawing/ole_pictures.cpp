/*
 * Loads a picture file into a reference-counted object that tells its size in hundredths of a
 * millimetre and draws itself to a device context. OleLoadPicturePath reads and decodes the file,
 * then hands out the interface asked for. Sizes and source rectangles pass through ToUnits and
 * ToPixels, which both use the screen's resolution and so undo each other up to rounding.
 */
#include "platform/drawing/ole_pictures.h"

#include <cmath>

#include "platform/drawing/drawing_objects.h"
#include "platform/drawing/picture_files.h"
#include "platform/files/file_access.h"
#include "platform/types/arithmetic.h"

namespace {

constexpr int kUnitsPerInch = 2540;

// Raised by the constructor and lowered by the destructor, so it counts living pictures, not
// references.
int picture_count = 0;

class Picture final : public IPicture {
public:
    // References start at 0: the maker must take one before any Release, which would otherwise
    // wrap the unsigned count and never delete.
    explicit Picture(Surface&& pixels) : pixels_(std::move(pixels)) { ++picture_count; }

    HRESULT QueryInterface(const IID& id, void** object) override {
        if (!object) return E_POINTER;
        *object = id == IPicture::kId || id == IUnknown::kId ? this : nullptr;
        if (!*object) return E_NOINTERFACE;
        AddRef();
        return S_OK;
    }
    ULONG AddRef() override { return ++references_; }
    ULONG Release() override {
        const ULONG rest = --references_;
        if (rest == 0) delete this;
        return rest;
    }

    HRESULT get_Width(LONG* width) override { return Answer(width, ToUnits(pixels_.Width())); }
    HRESULT get_Height(LONG* height) override { return Answer(height, ToUnits(pixels_.Height())); }

    HRESULT Render(HDC handle, LONG x, LONG y, LONG width, LONG height, LONG source_x,
                   LONG source_y, LONG source_width, LONG source_height, const RECT*) override {
        const auto context = FindContext(handle);
        if (!context || !context->surface) return E_FAIL;
        const LONG full_height = ToUnits(pixels_.Height());
        // Turns the upward source into rows counted from the top. For 96 pixels at 96 dpi,
        // source_y 2540 and source height -2540 give top 0 and height 96.
        const Box from{ToPixels(source_x), ToPixels(full_height - source_y), ToPixels(source_width),
                       ToPixels(-source_height)};
        const Box to = context->ToSurface(Box{x, y, width, height});
        const RECT bounds = context->ToSurface(RECT{x, y, x + width, y + height});
        DrawClipped(*context, bounds, [&](const RECT& clip) {
            Copy(pixels_, from, *context->surface, to, clip, true);
        });
        return S_OK;
    }

private:
    // Private, so that a picture can't stand on the stack and goes only through Release.
    ~Picture() { --picture_count; }

    // At 96 dpi one pixel becomes 26 units, rounded from 26.46, and 26 units become one pixel
    // again.
    static LONG ToUnits(int pixels) { return MulDiv(pixels, kUnitsPerInch, ScreenDpi()); }
    static int ToPixels(LONG units) { return MulDiv(units, ScreenDpi(), kUnitsPerInch); }
    static HRESULT Answer(LONG* place, LONG value) {
        if (!place) return E_POINTER;
        *place = value;
        return S_OK;
    }

    Surface pixels_;
    ULONG references_ = 0;
};

}  // namespace

int CountPictures() {
    return picture_count;
}

HRESULT OleLoadPicturePath(BSTR path, IUnknown*, DWORD, COLORREF, const IID& id, void** picture) {
    if (!picture) return E_POINTER;
    *picture = nullptr;
    const auto file = path ? ReadWholeFile(path) : std::nullopt;
    auto pixels = file ? ReadPicture(*file) : std::nullopt;
    if (!pixels) return E_FAIL;
    // This pointer holds a reference during the query. On success the caller has its own; for an
    // unknown interface the picture goes when the pointer does.
    const ComPtr<IPicture> made(new Picture(std::move(*pixels)));
    return made->QueryInterface(id, picture);
}
