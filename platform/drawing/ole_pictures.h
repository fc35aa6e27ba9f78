// Pictures of any file format behind one interface.
#pragma once

#include "platform/automation/com_pointer.h"
#include "platform/automation/variant.h"
#include "platform/types/basic_types.h"

// Lengths are hundredths of a millimetre at the screen's resolution.
struct IPicture : IUnknown {
    static constexpr IID kId = InterfaceId("IPicture");

    virtual HRESULT get_Width(LONG* width) = 0;
    virtual HRESULT get_Height(LONG* height) = 0;
    // The source's y counts upwards: a picture stands upright with source_y = its height and a
    // source height of minus that.
    virtual HRESULT Render(HDC context, LONG x, LONG y, LONG width, LONG height, LONG source_x,
                           LONG source_y, LONG source_width, LONG source_height,
                           const RECT* bounds) = 0;

protected:
    ~IPicture() = default;
};

// Reads BMP, JPEG and GIF files. The caller, the reserved word and the colour have no meaning here.
HRESULT OleLoadPicturePath(BSTR path, IUnknown* caller, DWORD reserved, COLORREF color,
                           const IID& id, void** picture);
