// Pictures in memory, of which the previews are composed.
//
// A picture without a size draws nothing, wherever it is put. Opacity is percent: 100 covers.
#pragma once

#include "preview/drawing_tools.h"

namespace PreviewFeature {

class CGraphicPrimitive {
public:
    CGraphicPrimitive();
    virtual ~CGraphicPrimitive();
    CGraphicPrimitive(const CGraphicPrimitive&) = delete;
    CGraphicPrimitive& operator=(const CGraphicPrimitive&) = delete;

    // Black. A size that isn't positive leaves the picture as it was.
    void Create(SIZE size);

    HDC GetDC() const { return m_context; }  // to draw into the picture
    HBITMAP GetBitmap() const { return m_bitmap.get(); }
    SIZE GetSize() const { return m_size; }

    // The whole picture onto another context.
    bool DrawAlpha(HDC target, int opacity, POINT at = {}) const;
    bool DrawTransparent(HDC target, POINT at) const;  // without the colour of its pixel (1, 1)

    // Filling a place, mirrored from side to side or from end to end.
    struct Flip {
        bool sides = false;
        bool ends = false;
    };
    bool DrawScaled(HDC target, const RECT& place, Flip flip) const;

    // A part of it.
    bool DrawAlphaPart(HDC target, int opacity, POINT at, POINT from, SIZE size) const;
    bool DrawPart(HDC target, POINT at, POINT from, SIZE size) const;

protected:
    void Take(HBITMAP bitmap);  // null: no picture

private:
    HDC m_context;
    DrawingHolder m_bitmap;
    SIZE m_size{};
};

// One colour with a frame, one pixel wide.
class CGraphicRectangle : public CGraphicPrimitive {
public:
    void Create(SIZE size, COLORREF frame, COLORREF fill);
};

// From one colour at the top to another one at the bottom.
class CGraphicGradient : public CGraphicPrimitive {
public:
    void Create(SIZE size, COLORREF top, COLORREF bottom);
};

// A shape drawn with the target's own pen and brush.
class CGraphicTriangle {
public:
    void SetPoints(POINT a, POINT b, POINT c);
    bool Draw(HDC target, POINT offset) const;

private:
    POINT m_points[3]{};
};

}  // namespace PreviewFeature
