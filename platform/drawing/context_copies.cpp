// Copies between device contexts, and single pixels.
#include "platform/drawing/drawing_objects.h"

namespace {

// A box with negative width or height runs backwards from its corner, so the ends are sorted here:
// x 10 with width -4 becomes left 6, right 10.
RECT BoundsOf(const Box& box) {
    return {std::min(box.x, box.x + box.width), std::min(box.y, box.y + box.height),
            std::max(box.x, box.x + box.width), std::max(box.y, box.y + box.height)};
}

// The two ends of a copy, once both can take part in it.
struct Ends {
    // Shared pointers hold both contexts alive until the copy is done.
    std::shared_ptr<DeviceContext> source;
    std::shared_ptr<DeviceContext> target;
    // Both boxes are in surface positions, already taken through ToSurface.
    Box from;
    Box to;
    std::optional<Surface> overlap;  // a copy within one surface must not read what it wrote

    // An empty Ends tests false, which is how Connect reports a refusal.
    explicit operator bool() const { return source && target; }
    const Surface& Pixels() const { return overlap ? *overlap : *source->surface; }
};

// Refuses unknown handles and contexts without a surface, such as a memory context that still
// holds the default bitmap. Surfaces are compared by address, so two different contexts over one
// surface also count as overlapping. In that case the whole surface is copied, not just the box,
// and `from` therefore fits the copy unchanged.
Ends Connect(HDC source, const Box& from, HDC target, const Box& to) {
    Ends ends{FindContext(source), FindContext(target), {}, {}, {}};
    if (!ends || !ends.source->surface || !ends.target->surface) return {};
    ends.from = ends.source->ToSurface(from);
    ends.to = ends.target->ToSurface(to);
    if (ends.source->surface == ends.target->surface) {
        const Surface& pixels = *ends.source->surface;
        ends.overlap.emplace(pixels.Width(), pixels.Height(), pixels.Bits(), pixels.Order());
        // The copy takes the same colour table, so that its indices keep meaning the same colours.
        if (pixels.Bits() == 8) ends.overlap->SetColors(pixels.Colors());
        CopyPixels(*ends.overlap, {0, 0}, pixels, pixels.Bounds());
    }
    return ends;
}

}  // namespace

// Answers the mode set before; 0 means failure and can't be mistaken for a mode, as modes start at
// 1.
int SetStretchBltMode(HDC handle, int mode) {
    const auto context = FindContext(handle);
    if (!context || mode < 1 || mode > HALFTONE) return 0;
    return std::exchange(context->stretch_mode, mode);
}

BOOL StretchBlt(HDC target, int x, int y, int width, int height, HDC source, int source_x,
                int source_y, int source_width, int source_height, DWORD operation) {
    if (operation != SRCCOPY) return FALSE;
    const Ends ends = Connect(source, {source_x, source_y, source_width, source_height}, target,
                              {x, y, width, height});
    if (!ends) return FALSE;
    // The clip limits what is written, while both boxes are passed whole. The ratio between them
    // thus stays the same whichever part is drawn.
    DrawClipped(*ends.target, BoundsOf(ends.to), [&](const RECT& clip) {
        Copy(ends.Pixels(), ends.from, *ends.target->surface, ends.to, clip, ends.target->Smooth());
    });
    return TRUE;
}

// A stretch between equal sizes, with the same refusals as StretchBlt.
BOOL BitBlt(HDC target, int x, int y, int width, int height, HDC source, int source_x, int source_y,
            DWORD operation) {
    return StretchBlt(target, x, y, width, height, source, source_x, source_y, width, height,
                      operation);
}

BOOL AlphaBlend(HDC target, int x, int y, int width, int height, HDC source, int source_x,
                int source_y, int source_width, int source_height, BLENDFUNCTION function) {
    if (function.BlendOp != AC_SRC_OVER || function.BlendFlags != 0) return FALSE;
    // Backwards boxes, which StretchBlt lets through, are refused here. The test looks at the
    // caller's numbers, before ToSurface converts them.
    if (width < 0 || height < 0 || source_width < 0 || source_height < 0) return FALSE;
    const Ends ends = Connect(source, {source_x, source_y, source_width, source_height}, target,
                              {x, y, width, height});
    if (!ends) return FALSE;
    const bool pixel_alpha = function.AlphaFormat & AC_SRC_ALPHA;
    // Alpha for each pixel needs a source that stores it, and that takes 32 bits.
    if (pixel_alpha && ends.Pixels().Bits() != 32) return FALSE;
    DrawClipped(*ends.target, BoundsOf(ends.to), [&](const RECT& clip) {
        Blend(ends.Pixels(), ends.from, *ends.target->surface, ends.to, clip,
              {function.SourceConstantAlpha, pixel_alpha});
    });
    return TRUE;
}

// Unlike AlphaBlend, this has no test for negative sizes; BoundsOf sorts the ends as it does for
// StretchBlt.
BOOL TransparentBlt(HDC target, int x, int y, int width, int height, HDC source, int source_x,
                    int source_y, int source_width, int source_height, COLORREF key) {
    const Ends ends = Connect(source, {source_x, source_y, source_width, source_height}, target,
                              {x, y, width, height});
    if (!ends) return FALSE;
    DrawClipped(*ends.target, BoundsOf(ends.to), [&](const RECT& clip) {
        CopyKeyed(ends.Pixels(), ends.from, *ends.target->surface, ends.to, clip, key,
                  ends.target->Smooth());
    });
    return TRUE;
}

BOOL GradientFill(HDC handle, TRIVERTEX* vertices, ULONG vertex_count, void* rects,
                  ULONG rect_count, ULONG mode) {
    const auto context = FindContext(handle);
    if (!context || !vertices || !rects || mode != GRADIENT_FILL_RECT_V) return FALSE;
    // Rectangles are painted one after the other, so those before one with a bad vertex index stay
    // painted when the answer is FALSE.
    for (const GRADIENT_RECT& rect : std::span(static_cast<GRADIENT_RECT*>(rects), rect_count)) {
        if (rect.UpperLeft >= vertex_count || rect.LowerRight >= vertex_count) return FALSE;
        const TRIVERTEX& top = vertices[rect.UpperLeft];
        const TRIVERTEX& bottom = vertices[rect.LowerRight];
        const RECT area = context->ToSurface(RECT{top.x, top.y, bottom.x, bottom.y});
        const int height = Height(area);
        DrawClipped(*context, area, [&](const RECT& clip) {
            for (int y = clip.top; y < clip.bottom; ++y) {
                // Steps count from the top of the area and not of the clip, so a partial repaint
                // gives each row the same colour as a full one.
                const int step = y - area.top;
                // Vertex colours have 16 bits and the shift keeps the upper 8. From 0xFF00 to 0
                // over 4 rows the results are 255, 191, 127 and 63; the bottom colour itself would
                // come one row later. The product is taken in 64 bits because a large difference
                // times many rows can exceed an int.
                const auto channel = [&](int first, int last) {
                    return static_cast<BYTE>((first + std::int64_t{last - first} * step / height) >>
                                             8);
                };
                const Pixel pixel{channel(top.Blue, bottom.Blue), channel(top.Green, bottom.Green),
                                  channel(top.Red, bottom.Red), 255};
                Fill(*context->surface, {clip.left, y, clip.right, y + 1}, pixel);
            }
        });
    }
    return TRUE;
}

COLORREF GetPixel(HDC handle, int x, int y) {
    const auto context = FindContext(handle);
    if (!context) return CLR_INVALID;
    const POINT place = context->ToSurface(POINT{x, y});
    // A memory context with the default bitmap has no surface, but its region is empty too, so
    // this test also keeps the null pointer from being used.
    if (!context->clipped.Contains(place)) return CLR_INVALID;
    return ToColor(context->surface->At(place.x, place.y));
}

COLORREF SetPixel(HDC handle, int x, int y, COLORREF color) {
    const auto context = FindContext(handle);
    if (!context) return CLR_INVALID;
    const POINT place = context->ToSurface(POINT{x, y});
    if (!context->clipped.Contains(place)) return CLR_INVALID;
    // The answer is the colour asked for, not one read back from the surface.
    context->surface->Set(place.x, place.y, ToPixel(color));
    return color;
}
