/*
 * Keeps icons as 32-bit surfaces in a table of handles and answers the icon calls from there.
 * CreateIconOf puts a surface in, DestroyIcon takes it out, and the calls between them look it up
 * by handle. The surfaces are const once stored, so drawing and GetIconInfo work from the shared
 * pixels or from copies and never change an icon.
 */
#include "platform/drawing/icons.h"

#include "platform/drawing/bitmaps.h"
#include "platform/drawing/drawing_objects.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/types/arithmetic.h"

namespace {

HandleTable<const Surface>& Icons() {
    // The table is allocated once and never deleted, so it stays usable while other static objects
    // are destroyed at exit.
    static auto& icons = *new HandleTable<const Surface>(3);
    return icons;
}

// The classic companion of the colours: black where the icon shows.
Surface MaskOf(const Surface& icon) {
    Surface mask(icon.Width(), icon.Height(), 8);
    // Whatever has some alpha counts as shown: alpha 1 gives 0 just as 255 does, so soft edges
    // become hard in the mask.
    for (int y = 0; y < icon.Height(); ++y)
        for (int x = 0; x < icon.Width(); ++x) mask.Row(y)[x] = icon.At(x, y).alpha ? 0 : 255;
    return mask;
}

}  // namespace

int IconSize() {
    // At 144 dpi this gives 48.
    return MulDiv(32, ScreenDpi(), 96);
}

HICON CreateIconOf(Surface&& surface) {
    // Drawing and the mask rely on alpha, so other depths are refused; a refused surface hasn't
    // been moved from.
    if (surface.Bits() != 32) return nullptr;
    return static_cast<HICON>(Icons().Add(std::make_shared<const Surface>(std::move(surface))));
}

const Surface* IconSurface(HICON icon) {
    // The pointer keeps no reference, so use it only while the icon stays in the table.
    return Icons().Find(icon).get();
}

int CountIcons() {
    return Icons().Count();
}

HICON LoadIconW(HINSTANCE module, LPCWSTR name) {
    return static_cast<HICON>(LoadImageW(module, name, IMAGE_ICON, IconSize(), IconSize(), 0));
}

BOOL GetIconInfo(HICON handle, ICONINFO* info) {
    const auto icon = Icons().Find(handle);
    if (!icon || !info) return FALSE;
    // The colours are copied because the caller owns the bitmap, while the icon lives on.
    Surface colors(icon->Width(), icon->Height(), 32, icon->Order());
    CopyPixels(colors, {0, 0}, *icon, icon->Bounds());
    *info = {.fIcon = TRUE,
             .xHotspot = static_cast<DWORD>(icon->Width() / 2),
             .yHotspot = static_cast<DWORD>(icon->Height() / 2),
             .hbmMask = CreateBitmapOf(MaskOf(*icon)),
             .hbmColor = CreateBitmapOf(std::move(colors))};
    return TRUE;
}

BOOL DestroyIcon(HICON icon) {
    return Icons().Remove(icon) != nullptr;
}

BOOL DrawIconEx(HDC handle, int x, int y, HICON icon_handle, int width, int height, UINT,
                HBRUSH background, UINT flags) {
    const auto context = FindContext(handle);
    const auto icon = Icons().Find(icon_handle);
    if (!context || !icon) return FALSE;
    // Zero means that no default was asked for, and a missing side then takes the icon's own
    // length. Width and height are replaced separately.
    const int default_size = flags & DI_DEFAULTSIZE ? IconSize() : 0;
    if (width <= 0) width = default_size ? default_size : icon->Width();
    if (height <= 0) height = default_size ? default_size : icon->Height();
    const RECT rect{x, y, x + width, y + height};
    if (background) FillRect(handle, &rect, background);
    // FillRect converts the rectangle itself and so gets the context's coordinates, while Blend
    // needs the surface's.
    const RECT place = context->ToSurface(rect);
    DrawClipped(*context, place, [&](const RECT& clip) {
        Blend(*icon, {0, 0, icon->Width(), icon->Height()}, *context->surface,
              {place.left, place.top, Width(place), Height(place)}, clip, {.pixel_alpha = true});
    });
    return TRUE;
}
