/*
 * Lets the caller draw into a coverage mask the size of the visible part of its bounds, then
 * blends one colour through it onto the surface.
 */
#include "platform/drawing/vector_shapes.h"

void BlendShape(const DeviceContext& context, const RECT& bounds, Pixel color,
                const VectorDrawing& draw) {
    const RECT area = Common(bounds, context.clipped.Bounds());
    if (!context.surface || IsEmpty(area)) return;
    cairo_surface_t* cover = cairo_image_surface_create(CAIRO_FORMAT_A8, Width(area), Height(area));
    cairo_t* cairo = cairo_create(cover);
    // Puts the area's corner at the mask's origin, so `draw` can use surface positions.
    cairo_translate(cairo, -area.left, -area.top);
    draw(cairo);
    cairo_destroy(cairo);
    cairo_surface_flush(cover);
    const Mask mask{Width(area), Height(area), cairo_image_surface_get_stride(cover),
                    cairo_image_surface_get_data(cover)};
    DrawClipped(context, area, [&](const RECT& clip) {
        BlendMask(mask, {area.left, area.top}, *context.surface, clip, color);
    });
    // The mask's pixels belong to `cover`, which must therefore outlast the blending.
    cairo_surface_destroy(cover);
}
