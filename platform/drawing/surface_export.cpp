// Surfaces as PNG files and checksums.
#include <cairo/cairo.h>

#include <fstream>

#include "platform/drawing/surface.h"

namespace {

// Cairo hands over the PNG piece by piece, and `target` is the string given as closure, which
// grows with each call.
cairo_status_t Append(void* target, const unsigned char* bytes, unsigned length) {
    static_cast<std::string*>(target)->append(reinterpret_cast<const char*>(bytes), length);
    return CAIRO_STATUS_SUCCESS;
}

}  // namespace

// The pixels are copied to 32 bits first, the layout CAIRO_FORMAT_RGB24 expects. The cairo image
// only borrows that memory, so it is destroyed while `rows` still lives. A failed encoding gives
// an empty string.
std::string EncodePng(const Surface& surface) {
    Surface rows(surface.Width(), surface.Height(), 32);
    CopyPixels(rows, {0, 0}, surface, surface.Bounds());
    cairo_surface_t* image = cairo_image_surface_create_for_data(
        rows.Memory().data(), CAIRO_FORMAT_RGB24, rows.Width(), rows.Height(), rows.RowBytes());
    std::string png;
    if (cairo_surface_write_to_png_stream(image, Append, &png) != CAIRO_STATUS_SUCCESS) png.clear();
    cairo_surface_destroy(image);
    return png;
}

bool SavePng(const Surface& surface, const std::string& path) {
    const std::string png = EncodePng(surface);
    std::ofstream file(path, std::ios::binary);
    file.write(png.data(), static_cast<std::streamsize>(png.size()));
    // Closing first writes out what is still buffered, so that good() also reports a failure of
    // that last write.
    file.close();
    return !png.empty() && file.good();
}

// FNV-1a over size and colours, so that format and row order don't matter.
std::uint32_t Checksum(const Surface& surface) {
    std::uint32_t sum = 2166136261u;
    // Takes a whole 32-bit value per step, and the product wraps around.
    const auto add = [&sum](std::uint32_t value) { sum = (sum ^ value) * 16777619u; };
    add(surface.Width());
    add(surface.Height());
    std::vector<Pixel> row(surface.Width());
    for (int y = 0; y < surface.Height(); ++y) {
        surface.Read(0, y, row);
        for (const Pixel& pixel : row) add(ToColor(pixel));
    }
    return sum;
}
