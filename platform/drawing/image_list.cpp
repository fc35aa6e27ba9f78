/*
 * Holds lists of equally sized 32-bit pictures behind handles and draws them by index. Pictures
 * come in either from an icon, resized to fit, or from a bitmap strip that AddStrip cuts into
 * pieces, making a key colour transparent on the way. The list owns copies in both cases, so the
 * icon or bitmap may go afterwards. Drawing needs only the alpha stored in the pictures, not the
 * key.
 */
#include "platform/drawing/image_list.h"

#include <algorithm>

#include "platform/drawing/bitmaps.h"
#include "platform/drawing/drawing_objects.h"
#include "platform/drawing/icons.h"

namespace {

struct ImageList {
    int width;
    int height;
    std::vector<Surface> pictures{};  // 32 bits with alpha

    // Answers null for an index out of range. The pointer goes into the vector, so adding a
    // picture may leave it dangling.
    const Surface* Find(int index) const {
        return index >= 0 && index < static_cast<int>(pictures.size()) ? &pictures[index] : nullptr;
    }
};

HandleTable<ImageList>& Lists() {
    static auto& lists = *new HandleTable<ImageList>(4);
    return lists;
}

Surface Piece(const Surface& strip, int left, int width, int height) {
    Surface piece(width, height, 32);
    CopyPixels(piece, {0, 0}, strip, {left, 0, left + width, height});
    return piece;
}

// Clears only the alpha of matching pixels and keeps their colour. The comparison is exact: a
// shade next to the key stays visible.
void Hide(Surface& picture, COLORREF key) {
    std::vector<Pixel> row(picture.Width());
    for (int y = 0; y < picture.Height(); ++y) {
        picture.Read(0, y, row);
        for (Pixel& pixel : row)
            if (ToColor(pixel) == key) pixel.alpha = 0;
        picture.Write(0, y, row);
    }
}

int AddStrip(ImageList& list, const Surface& strip, COLORREF mask) {
    // The key is settled before cutting, from the whole strip's first pixel, so later pieces use
    // the same colour and not their own corner.
    if (mask == CLR_DEFAULT) mask = ToColor(strip.At(0, 0));
    const int first = static_cast<int>(list.pictures.size());
    // A rest narrower than a picture is dropped: a strip of 70 at width 16 gives pieces at 0, 16,
    // 32 and 48 and leaves 6 columns. The list's width must be positive, or the loop wouldn't end.
    for (int left = 0; left + list.width <= strip.Width(); left += list.width) {
        list.pictures.push_back(Piece(strip, left, list.width, list.height));
        if (mask != CLR_NONE) Hide(list.pictures.back(), mask);
    }
    return first;
}

}  // namespace

int CountImageLists() {
    return Lists().Count();
}

HIMAGELIST ImageList_Create(int width, int height, UINT, int, int) {
    if (width <= 0 || height <= 0) return nullptr;
    return static_cast<HIMAGELIST>(Lists().Add(std::make_shared<ImageList>(width, height)));
}

BOOL ImageList_Destroy(HIMAGELIST list) {
    return Lists().Remove(list) != nullptr;
}

int ImageList_GetImageCount(HIMAGELIST handle) {
    const auto list = Lists().Find(handle);
    return list ? static_cast<int>(list->pictures.size()) : 0;
}

BOOL ImageList_GetIconSize(HIMAGELIST handle, int* width, int* height) {
    const auto list = Lists().Find(handle);
    if (!list || !width || !height) return FALSE;
    *width = list->width;
    *height = list->height;
    return TRUE;
}

int ImageList_ReplaceIcon(HIMAGELIST handle, int index, HICON icon) {
    const auto list = Lists().Find(handle);
    const Surface* pixels = IconSurface(icon);
    // With three pictures, 0 to 2 replace, -1 appends, and 3 or -2 fail.
    if (!list || !pixels || index < -1 || (index >= 0 && !list->Find(index))) return -1;
    Surface picture = Resized(*pixels, list->width, list->height);
    if (index >= 0) {
        list->pictures[index] = std::move(picture);
        return index;
    }
    list->pictures.push_back(std::move(picture));
    return static_cast<int>(list->pictures.size()) - 1;
}

int ImageList_AddMasked(HIMAGELIST handle, HBITMAP bitmap, COLORREF mask) {
    const auto list = Lists().Find(handle);
    const Surface* strip = BitmapSurface(bitmap);
    // A strip too narrow for one picture would add nothing, and the index answered would then name
    // no picture.
    if (!list || !strip || strip->Width() < list->width) return -1;
    return AddStrip(*list, *strip, mask);
}

// The list takes its height from the bitmap, and without a width its pictures are square: a strip
// of 64 x 16 gives four of 16 x 16. A mask colour given by the caller goes before the transparency
// flag, and a 32-bit strip isn't keyed by the flag alone.
HIMAGELIST ImageList_LoadImageW(HINSTANCE module, LPCWSTR name, int width, int, COLORREF mask,
                                UINT type, UINT flags) {
    if (type != IMAGE_BITMAP) return nullptr;
    const HBITMAP bitmap = LoadImageW(module, name, IMAGE_BITMAP, 0, 0, flags);
    const Surface* strip = BitmapSurface(bitmap);
    if (!strip) return nullptr;
    // The flag asks for a background that doesn't show: the colour of the first pixel.
    if (mask == CLR_NONE && (flags & LR_LOADTRANSPARENT) && strip->Bits() != 32) mask = CLR_DEFAULT;
    auto list = std::make_shared<ImageList>(width > 0 ? width : strip->Height(), strip->Height());
    AddStrip(*list, *strip, mask);
    // The strip points into this bitmap, so it may be deleted only after AddStrip has copied the
    // pieces.
    DeleteObject(bitmap);
    return static_cast<HIMAGELIST>(Lists().Add(std::move(list)));
}

BOOL ImageList_Draw(HIMAGELIST handle, int index, HDC context_handle, int x, int y, UINT) {
    const auto list = Lists().Find(handle);
    const auto context = FindContext(context_handle);
    // The index is tested here, so a bad one fails before anything is drawn.
    const Surface* picture = list ? list->Find(index) : nullptr;
    if (!context || !picture) return FALSE;
    const RECT place = context->ToSurface(RECT{x, y, x + list->width, y + list->height});
    DrawClipped(*context, place, [&](const RECT& clip) {
        Blend(*picture, {0, 0, list->width, list->height}, *context->surface,
              {place.left, place.top, Width(place), Height(place)}, clip, {.pixel_alpha = true});
    });
    return TRUE;
}
