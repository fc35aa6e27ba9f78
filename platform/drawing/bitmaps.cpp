/*
 * Makes, loads, copies, reads and writes bitmaps behind the Win32 calls, with Surface as the store
 * of pixels. New bitmaps go through Add into the table of drawing objects, and the caller gets
 * their handle. GetDIBits and SetDIBits find the object again by that handle and copy rows between
 * it and the caller's memory; FindRows translates the row numbers for both. Pictures from files
 * and resources are decoded, resized if asked, and then become a bitmap or an icon.
 */
#include "platform/drawing/bitmaps.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>

#include "platform/drawing/dib_format.h"
#include "platform/drawing/drawing_objects.h"
#include "platform/drawing/icons.h"
#include "platform/drawing/picture_files.h"
#include "platform/files/file_access.h"
#include "platform/modules/module_resources.h"

namespace {

HBITMAP Add(Surface&& surface, bool is_section) {
    auto bitmap = std::make_shared<Bitmap>(std::move(surface));
    bitmap->is_section = is_section;
    return DrawingObjects().Add(std::move(bitmap));
}

// The rows that a header's own counting means: its first row is the bottom one or the top one.
struct Rows {
    int top;
    int count;
};
// first counts from the bottom when biHeight is positive. In a bitmap 10 high, first 2 and count 3
// are the rows from 10 - 2 - 3 = 5 on, or from 2 on if biHeight is negative. The result is cut to
// the bitmap and counts from its top row.
Rows FindRows(const Surface& surface, const BITMAPINFOHEADER& header, UINT first, UINT count) {
    const int height = surface.Height();
    if (first >= UINT(height)) return {0, 0};
    // count is cut as unsigned first, since a huge one would turn negative as an int.
    const int found =
        std::min<int>(std::min<UINT>(count, height), height - static_cast<int>(first));
    const int start = static_cast<int>(first);
    return {header.biHeight > 0 ? height - start - found : start, found};
}

Surface Clone(const Surface& surface) {
    Surface copy(surface.Width(), surface.Height(), surface.Bits(), surface.Order());
    // An 8-bit surface goes by its color table; without it the same bytes would mean other colors.
    if (surface.Bits() == 8) copy.SetColors(surface.Colors());
    std::ranges::copy(surface.Memory(), copy.Memory().data());
    return copy;
}

std::optional<std::vector<BYTE>> ReadImage(HINSTANCE module, LPCWSTR name, ResourceKind kind,
                                           UINT flags) {
    if (flags & LR_LOADFROMFILE) return name ? ReadWholeFile(name) : std::nullopt;
    // Resources are found by number here; a name given as text finds nothing.
    if (!IS_INTRESOURCE(name)) return std::nullopt;
    return ReadResource(module, kind, static_cast<WORD>(reinterpret_cast<ULONG_PTR>(name)));
}

}  // namespace

HBITMAP CreateDIBSection(HDC, const BITMAPINFO* info, UINT usage, void** bits, HANDLE section,
                         DWORD) {
    // First of all, so that a failure leaves the caller a null pointer.
    if (bits) *bits = nullptr;
    if (!info || usage != DIB_RGB_COLORS || section) return nullptr;
    std::optional<Surface> surface =
        MakeDibSurface(info->bmiHeader, std::abs(info->bmiHeader.biHeight));
    if (!surface) return nullptr;
    TakeColors(*surface, *info);
    // Points into the surface's own memory, which must stay where it is when Add moves the surface
    // into its Bitmap.
    if (bits) *bits = surface->Memory().data();
    return Add(std::move(*surface), true);
}

int GetDIBits(HDC, HBITMAP handle, UINT first_row, UINT row_count, void* bits, BITMAPINFO* info,
              UINT usage) {
    const auto bitmap = FindDrawingObject<Bitmap>(handle);
    if (!bitmap || !info || usage != DIB_RGB_COLORS) return 0;
    const Surface& surface = bitmap->surface;
    BITMAPINFOHEADER& header = info->bmiHeader;
    if (!bits) {
        const WORD asked = header.biBitCount ? header.biBitCount : surface.Bits();
        header.biWidth = surface.Width();
        header.biHeight = surface.Height();
        header.biPlanes = 1;
        header.biBitCount = asked;
        header.biCompression = BI_RGB;
        // Rows are padded to 4 bytes: 5 pixels of 24 bits are 120 bits, (120 + 31) / 32 = 4 units
        // of 32 bits, so 16 bytes a row.
        header.biSizeImage = (surface.Width() * asked + 31) / 32 * 4 * surface.Height();
        return surface.Height();
    }
    const Rows rows = FindRows(surface, header, first_row, row_count);
    std::optional<Surface> copy = MakeDibSurface(header, rows.count);
    if (!copy) return 0;
    // The caller's struct needs room for the color table behind the header. An 8-bit bitmap passes
    // on its own colors; for other depths the table is the one MakeDibSurface gave the copy.
    if (copy->Bits() == 8) {
        if (surface.Bits() == 8) copy->SetColors(surface.Colors());
        std::ranges::copy(copy->Colors(), info->bmiColors);
    }
    CopyPixels(*copy, {0, 0}, surface, {0, rows.top, surface.Width(), rows.top + rows.count});
    std::ranges::copy(copy->Memory(), static_cast<BYTE*>(bits));
    // For the whole image by its header, even if fewer rows were copied.
    header.biSizeImage = copy->RowBytes() * std::abs(header.biHeight);
    return rows.count;
}

int SetDIBits(HDC, HBITMAP handle, UINT first_row, UINT row_count, const void* bits,
              const BITMAPINFO* info, UINT usage) {
    const auto bitmap = FindDrawingObject<Bitmap>(handle);
    if (!bitmap || !info || usage != DIB_RGB_COLORS) return 0;
    const Rows rows = FindRows(bitmap->surface, info->bmiHeader, first_row, row_count);
    const auto source = CopyDibRows(*info, bits, rows.count);
    if (!source) return 0;
    CopyPixels(bitmap->surface, {0, rows.top}, *source, source->Bounds());
    return rows.count;
}

int StretchDIBits(HDC handle, int x, int y, int width, int height, int source_x, int source_y,
                  int source_width, int source_height, const void* bits, const BITMAPINFO* info,
                  UINT usage, DWORD operation) {
    const auto context = FindContext(handle);
    if (!context || !info || usage != DIB_RGB_COLORS || operation != SRCCOPY) return 0;
    const int rows = std::abs(info->bmiHeader.biHeight);
    const auto source = CopyDibRows(*info, bits, rows);
    if (!source) return 0;
    // The place in the source counts from the row that comes first.
    if (info->bmiHeader.biHeight > 0) source_y = rows - source_y - source_height;
    // source_y counts from the top by now: of 100 bottom-up rows, 30 from row 10 on start at 100 -
    // 10 - 30 = 60.
    const Box to = context->ToSurface(Box{x, y, width, height});
    const RECT bounds = context->ToSurface(RECT{x, y, x + width, y + height});
    DrawClipped(*context, bounds, [&](const RECT& clip) {
        Copy(*source, {source_x, source_y, source_width, source_height}, *context->surface, to,
             clip, context->Smooth());
    });
    return rows;
}

HANDLE LoadImageW(HINSTANCE module, LPCWSTR name, UINT type, int width, int height, UINT flags) {
    if (type == IMAGE_ICON) {
        const auto file = ReadImage(module, name, ResourceKind::Icon, flags);
        if (flags & LR_DEFAULTSIZE && width == 0 && height == 0) width = height = IconSize();
        auto picture = file ? ReadIconFile(*file, width, height) : std::nullopt;
        return picture ? CreateIconOf(std::move(*picture)) : nullptr;
    }
    if (type != IMAGE_BITMAP) return nullptr;
    const auto file = ReadImage(module, name, ResourceKind::Bitmap, flags);
    auto picture = file ? ReadPicture(*file) : std::nullopt;
    if (!picture) return nullptr;
    // Each side on its own: 32 by 0 makes a 16 by 16 picture 32 by 16.
    if (width <= 0) width = picture->Width();
    if (height <= 0) height = picture->Height();
    if (!IsPictureSizeAllowed(width, height)) return nullptr;
    if (width != picture->Width() || height != picture->Height())
        picture = Resized(*picture, width, height);
    return Add(std::move(*picture), flags & LR_CREATEDIBSECTION);
}

HBITMAP LoadBitmapW(HINSTANCE module, LPCWSTR name) {
    return LoadImageW(module, name, IMAGE_BITMAP, 0, 0, 0);
}

HANDLE CopyImage(HANDLE image, UINT type, int width, int height, UINT flags) {
    const auto bitmap = type == IMAGE_BITMAP ? FindDrawingObject<Bitmap>(image) : nullptr;
    const Surface* source = bitmap               ? &bitmap->surface
                            : type == IMAGE_ICON ? IconSurface(static_cast<HICON>(image))
                                                 : nullptr;
    if (!source) return nullptr;
    if (width <= 0) width = source->Width();
    if (height <= 0) height = source->Height();
    if (!IsPictureSizeAllowed(width, height)) return nullptr;
    const bool same_size = width == source->Width() && height == source->Height();
    // A copy in either case, so the new handle never shares pixels with the old one.
    Surface copy = same_size ? Clone(*source) : Resized(*source, width, height);
    if (type == IMAGE_ICON) return CreateIconOf(std::move(copy));
    return Add(std::move(copy), flags & LR_CREATEDIBSECTION);
}

// The pointer is borrowed and holds only as long as the bitmap exists.
Surface* BitmapSurface(HBITMAP handle) {
    const auto bitmap = FindDrawingObject<Bitmap>(handle);
    return bitmap ? &bitmap->surface : nullptr;
}

HBITMAP CreateBitmapOf(Surface&& surface) {
    return Add(std::move(surface), true);
}
