// Shapes of curves and lines as masks, made by cairo. For the files of this folder only.
#pragma once

#include <cairo/cairo.h>

#include <functional>

#include "platform/drawing/drawing_objects.h"

// What `draw` puts into a cairo context becomes a mask, and the mask blends the colour into the
// context's surface. Positions are the surface's own.
using VectorDrawing = std::function<void(cairo_t* cairo)>;
void BlendShape(const DeviceContext& context, const RECT& bounds, Pixel color,
                const VectorDrawing& draw);
