// What stands behind the handles of fonts, pens, brushes, bitmaps and device contexts. For the
// files of this folder only.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "platform/drawing/device_context.h"
#include "platform/drawing/fonts.h"
#include "platform/drawing/handle_table.h"
#include "platform/drawing/regions.h"
#include "platform/drawing/surface.h"

class FontFace;

struct DrawingObject {
    virtual ~DrawingObject() = default;
    bool is_stock = false;  // never deleted and never counted
};

struct Pen : DrawingObject {
    int width = 1;  // 0: draws nothing
    COLORREF color = 0;
    bool square_ends = false;
    std::vector<DWORD> dashes;  // drawn, left out, drawn and so on; empty: one unbroken line
};

struct Brush : DrawingObject {
    bool is_empty = false;
    COLORREF color = 0;
    std::shared_ptr<const Surface> pattern;
};

struct Bitmap : DrawingObject {
    explicit Bitmap(Surface&& pixels) : surface(std::move(pixels)) {}
    Surface surface;
    bool is_section = false;  // the caller sees the pixels
};

struct Font : DrawingObject {
    LOGFONTW description{};
    FontFace* face = nullptr;  // lives for good
    bool IsRotated() const { return description.lfEscapement % 3600 != 0; }
};

HandleTable<DrawingObject>& DrawingObjects();

template <class Kind>
std::shared_ptr<Kind> FindDrawingObject(HGDIOBJ handle) {
    return std::dynamic_pointer_cast<Kind>(DrawingObjects().Find(handle));
}

// An object in use keeps living when its handle is deleted.
template <class Kind>
struct Selected {
    HGDIOBJ handle = nullptr;
    std::shared_ptr<Kind> object;
};

struct DeviceContext {
    Surface* surface = nullptr;  // null: nothing can be drawn
    POINT origin{};
    SIZE size{};
    Region visible;  // on the surface, without the caller's own clipping
    Region clipped;  // with it
    bool is_mirrored = false;
    bool is_memory = false;

    Selected<Bitmap> bitmap;
    Selected<Pen> pen;
    Selected<Brush> brush;
    Selected<Font> font;

    COLORREF text_color = RGB(0, 0, 0);
    COLORREF background = RGB(255, 255, 255);
    int background_mode = 2;  // OPAQUE
    int stretch_mode = 1;
    ColorMatching matching;

    bool Smooth() const { return stretch_mode == HALFTONE; }

    // Places of the caller's to places on the surface.
    RECT ToSurface(const RECT& rect) const;  // sorted
    POINT ToSurface(POINT pixel) const;
    // The same for a copy's box, whose signs say how it is mirrored.
    Box ToSurface(const Box& box) const;
};

HandleTable<DeviceContext>& DeviceContexts();
// Null for a dead handle.
std::shared_ptr<DeviceContext> FindContext(HDC context);

// Calls draw(clip) with each visible part of the bounds, both in the surface's own places.
template <class Draw>
void DrawClipped(const DeviceContext& context, const RECT& bounds, Draw draw) {
    if (!context.surface) return;
    for (const RECT& rect : context.clipped.Rects()) {
        const RECT clip = Common(rect, bounds);
        if (!IsEmpty(clip)) draw(clip);
    }
}

// The other kinds keep tables of their own.
int CountIcons();
int CountImageLists();
int CountPictures();

// A font's own, or for null and dead handles the one that fresh contexts hold.
std::shared_ptr<Font> FontOrDefault(HFONT font);
