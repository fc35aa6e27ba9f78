/*
 * Owns the tables behind the drawing handles, turns a caller's places into places on the surface,
 * and counts what is alive. The conversions of points and rectangles both end in the one for
 * boxes, where origin and mirroring are applied.
 */
#include "platform/drawing/drawing_objects.h"

// The tables are never destroyed: the driver's static objects free their parts at the very end.
HandleTable<DrawingObject>& DrawingObjects() {
    static auto& objects = *new HandleTable<DrawingObject>(1);
    return objects;
}

HandleTable<DeviceContext>& DeviceContexts() {
    // Its own kind keeps a pen's handle from being found here, even with equal index and
    // generation.
    static auto& contexts = *new HandleTable<DeviceContext>(2);
    return contexts;
}

std::shared_ptr<DeviceContext> FindContext(HDC context) {
    return DeviceContexts().Find(context);
}

RECT DeviceContext::ToSurface(const RECT& rect) const {
    const Box box = ToSurface(Box{rect.left, rect.top, Width(rect), Height(rect)});
    return {std::min(box.x, box.x + box.width), std::min(box.y, box.y + box.height),
            std::max(box.x, box.x + box.width), std::max(box.y, box.y + box.height)};
}

// Goes through a rectangle one pixel wide, since mirroring swaps its edges: in a width of 100,
// pixel 0 becomes 100 to 99, sorted 99 to 100, so 99.
POINT DeviceContext::ToSurface(POINT pixel) const {
    const RECT rect = ToSurface(RECT{pixel.x, pixel.y, pixel.x + 1, pixel.y + 1});
    return {rect.left, rect.top};
}

// Mirroring turns the width negative: with size.cx 100, x 10 and width 20 give 90 and -20.
Box DeviceContext::ToSurface(const Box& box) const {
    int left = box.x;
    int right = box.x + box.width;
    if (is_mirrored) {
        left = size.cx - left;
        right = size.cx - right;
    }
    return {origin.x + left, origin.y + box.y, right - left, box.height};
}

DrawingCounts CountDrawingObjects() {
    DrawingCounts counts;
    DrawingObjects().ForEach([&counts](const DrawingObject& object) {
        if (object.is_stock) return;
        if (dynamic_cast<const Font*>(&object)) ++counts.fonts;
        if (dynamic_cast<const Pen*>(&object)) ++counts.pens;
        if (dynamic_cast<const Brush*>(&object)) ++counts.brushes;
        if (dynamic_cast<const Bitmap*>(&object)) ++counts.bitmaps;
    });
    counts.contexts = DeviceContexts().Count();
    counts.icons = CountIcons();
    counts.image_lists = CountImageLists();
    counts.pictures = CountPictures();
    return counts;
}
