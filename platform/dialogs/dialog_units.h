// Dialog units: lengths measured in the letters of a dialog's font, so that a layout fits its texts
// at any resolution.
#pragma once

#include "platform/types/basic_types.h"

// Width and height in pixels of an average letter of the font that is selected in the context. Four
// horizontal units are one width, eight vertical ones one height.
SIZE MeasureBaseUnits(HDC context);

// Dialog units into pixels, by the font of the dialog's template. False, and the rectangle
// unchanged, for a window that is no dialog.
BOOL MapDialogRect(HWND dialog, RECT* rect);
