/*
 * Makes device contexts, changes what is selected into them and how they clip, and answers
 * questions about them. Contexts sit in a table behind their handles, and the functions look them
 * up there and answer an error value when that fails. A surface context draws into memory its
 * caller owns, a memory context into the bitmap selected last, and a printer context is given no
 * surface. Drawing is bounded by `clipped`, which starts equal to `visible` and is only narrowed
 * until it is reset to it.
 */
#include "platform/drawing/device_context.h"

#include <cstring>

#include "platform/drawing/bitmaps.h"
#include "platform/drawing/drawing_objects.h"
#include "platform/machine/machine.h"
#include "platform/spooler/printer_queues.h"

int ScreenDpi() {
    return ThisMachine().screen.dpi;
}

namespace {

// A memory context starts with this one, and takes it back when its bitmap is to go.
HGDIOBJ DefaultBitmap() {
    // Made once, on the first call. The stock mark makes DeleteObject leave it in the table, and
    // makes SelectBitmap withhold its surface.
    static const HGDIOBJ bitmap = [] {
        auto object = std::make_shared<Bitmap>(Surface(1, 1, 8));
        object->is_stock = true;
        return DrawingObjects().Add(object);
    }();
    return bitmap;
}

template <class Kind>
Selected<Kind> Stock(int index) {
    const HGDIOBJ handle = GetStockObject(index);
    return {handle, FindDrawingObject<Kind>(handle)};
}

std::shared_ptr<DeviceContext> NewContext() {
    auto context = std::make_shared<DeviceContext>();
    context->pen = Stock<Pen>(BLACK_PEN);
    context->brush = Stock<Brush>(WHITE_BRUSH);
    context->font = Stock<Font>(SYSTEM_FONT);
    return context;
}

HDC ToHandle(std::shared_ptr<DeviceContext> context) {
    return static_cast<HDC>(DeviceContexts().Add(std::move(context)));
}

// The place holds a shared pointer beside the handle, and that keeps a deleted object alive while
// it is selected. The handle answered may therefore no longer be in the table.
template <class Kind>
HGDIOBJ Select(Selected<Kind>& place, HGDIOBJ handle, std::shared_ptr<Kind> object) {
    const HGDIOBJ before = place.handle;
    place = {handle, std::move(object)};
    return before;
}

// Nothing can be drawn into the default bitmap: all memory contexts share it.
HGDIOBJ SelectBitmap(DeviceContext& context, HGDIOBJ handle, std::shared_ptr<Bitmap> bitmap) {
    // Other contexts got their surface, or none, when they were made.
    if (!context.is_memory) return nullptr;
    // This points into the bitmap object, which stays valid because Select stores the shared
    // pointer below. That call moves `bitmap` away, so everything read from it has to come first.
    context.surface = bitmap->is_stock ? nullptr : &bitmap->surface;
    context.size = {bitmap->surface.Width(), bitmap->surface.Height()};
    context.visible = context.surface ? Region(bitmap->surface.Bounds()) : Region();
    // A new bitmap also drops the clipping set for the one before.
    context.clipped = context.visible;
    return Select(context.bitmap, handle, std::move(bitmap));
}

int Complexity(const Region& region) {
    if (region.IsEmpty()) return NULLREGION;
    return region.Rects().size() == 1 ? SIMPLEREGION : COMPLEXREGION;
}

}  // namespace

HDC CreateSurfaceDC(Surface& surface, POINT origin, SIZE size, const Region& visible,
                    bool mirrored) {
    auto context = NewContext();
    context->surface = &surface;
    context->origin = origin;
    context->size = size;
    context->visible = visible;
    // The caller's region may reach past the surface; cutting it here keeps drawing inside the
    // pixels.
    context->visible.Intersect(surface.Bounds());
    context->clipped = context->visible;
    context->is_mirrored = mirrored;
    return ToHandle(std::move(context));
}

HDC CreateCompatibleDC(HDC pattern) {
    // The pattern only has to exist; nothing is taken from it, and null is accepted.
    if (pattern && !FindContext(pattern)) return nullptr;
    auto context = NewContext();
    // Has to be set before SelectBitmap, which refuses contexts that aren't in memory.
    context->is_memory = true;
    const HGDIOBJ bitmap = DefaultBitmap();
    SelectBitmap(*context, bitmap, FindDrawingObject<Bitmap>(bitmap));
    return ToHandle(std::move(context));
}

// Takes away the table's reference; a copy in progress holds its own through Ends.
BOOL DeleteDC(HDC context) {
    return DeviceContexts().Remove(context) != nullptr;
}

HGDIOBJ SelectObject(HDC handle, HGDIOBJ object) {
    const auto context = FindContext(handle);
    if (!context) return nullptr;
    if (auto font = FindDrawingObject<Font>(object)) return Select(context->font, object, font);
    if (auto pen = FindDrawingObject<Pen>(object)) return Select(context->pen, object, pen);
    if (auto brush = FindDrawingObject<Brush>(object)) return Select(context->brush, object, brush);
    if (auto bitmap = FindDrawingObject<Bitmap>(object))
        return SelectBitmap(*context, object, bitmap);
    return nullptr;
}

BOOL DeleteObject(HGDIOBJ handle) {
    const auto object = DrawingObjects().Find(handle);
    if (!object) return FALSE;
    if (!object->is_stock) DrawingObjects().Remove(handle);
    return TRUE;
}

int GetObjectW(HGDIOBJ handle, int size, void* buffer) {
    // Copies as much of the record as fits and answers that number of bytes. A size of 24 for a
    // BITMAP of 32 bytes copies everything before bmBits and answers 24.
    const auto answer = [size, buffer](const auto& record) {
        const int full = sizeof(record);
        if (!buffer) return full;
        if (size <= 0) return 0;
        std::memcpy(buffer, &record, std::min(size, full));
        return std::min(size, full);
    };
    if (const auto font = FindDrawingObject<Font>(handle)) return answer(font->description);
    const auto bitmap = FindDrawingObject<Bitmap>(handle);
    if (!bitmap) return 0;
    Surface& surface = bitmap->surface;
    return answer(BITMAP{.bmType = 0,
                         .bmWidth = surface.Width(),
                         .bmHeight = surface.Height(),
                         .bmWidthBytes = surface.RowBytes(),
                         .bmPlanes = 1,
                         .bmBitsPixel = static_cast<WORD>(surface.Bits()),
                         .bmBits = bitmap->is_section ? surface.Memory().data() : nullptr});
}

int GetDeviceCaps(HDC context, int index) {
    if (!FindContext(context)) return 0;
    return index == LOGPIXELSX || index == LOGPIXELSY ? ScreenDpi() : 0;
}

int SelectClipRgn(HDC handle, HRGN region) {
    const auto context = FindContext(handle);
    if (!context || region) return ERROR_REGION;
    // Undoes earlier IntersectClipRect calls, but never reaches beyond `visible`.
    context->clipped = context->visible;
    return SIMPLEREGION;
}

int IntersectClipRect(HDC handle, int left, int top, int right, int bottom) {
    const auto context = FindContext(handle);
    if (!context) return ERROR_REGION;
    // The rectangle is converted with the layout of this moment; a later SetLayout doesn't move
    // the clipping.
    context->clipped.Intersect(context->ToSurface(RECT{left, top, right, bottom}));
    return Complexity(context->clipped);
}

DWORD SetLayout(HDC handle, DWORD layout) {
    const auto context = FindContext(handle);
    if (!context) return CLR_INVALID;
    const DWORD before = GetLayout(handle);
    // Only this one bit is kept, so GetLayout answers LAYOUT_RTL or 0 whatever else was passed.
    context->is_mirrored = layout & LAYOUT_RTL;
    return before;
}

DWORD GetLayout(HDC handle) {
    const auto context = FindContext(handle);
    if (!context) return CLR_INVALID;
    return context->is_mirrored ? LAYOUT_RTL : 0;
}

// Only the device name counts; the other arguments are ignored.
HDC CreateDCW(LPCWSTR, LPCWSTR device, LPCWSTR, const DEVMODEW*) {
    if (!device || !FindPrinterQueue(device)) return nullptr;
    return ToHandle(NewContext());
}

// Answers TRUE on success, not the earlier mode as SetStretchBltMode does.
int SetICMMode(HDC handle, int mode) {
    const auto context = FindContext(handle);
    if (!context || (mode != ICM_OFF && mode != ICM_ON)) return 0;
    context->matching.mode = mode;
    return TRUE;
}

BOOL ColorMatchToTarget(HDC handle, HDC target, DWORD action) {
    const auto context = FindContext(handle);
    if (!context || !FindContext(target)) return FALSE;
    if (action != CS_ENABLE && action != CS_DISABLE) return FALSE;
    // The handle is noted without holding the target context, which can be deleted in the
    // meantime. Switching off needs a valid target handle as well.
    context->matching.target = action == CS_ENABLE ? target : nullptr;
    return TRUE;
}

// An unknown handle gets the same answer as a context whose matching was never set.
ColorMatching ColorMatchingOf(HDC handle) {
    const auto context = FindContext(handle);
    return context ? context->matching : ColorMatching{};
}
