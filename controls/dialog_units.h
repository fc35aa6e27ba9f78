// Dialog units into pixels and back, for pages, dialogs and what is measured before they exist.
//
// Units are those of the window. Without a window, or with a dead one, they are those of the font
// in which all pages and dialogs are written. A window that is no dialog has none: what is to be
// converted into pixels then comes back as it was.
#pragma once

#include "platform/types/basic_types.h"

// Width and height of an average letter: 4 by 8 units.
SIZE CalcDialogBaseUnits(HWND window);

int DLUToPixelsX(HWND window, int units);
int DLUToPixelsY(HWND window, int units);
SIZE DLUToPixels(HWND window, SIZE units);
POINT DLUToPixels(HWND window, POINT units);
RECT DLURectToPixels(HWND window, RECT units);

// For lengths that come in pixels, such as those of pictures. A window counts by the font of its
// fresh device context here, which is not the font of its texts: measure without a window.
int PixelsToDLUX(HWND window, int pixels);
int PixelsToDLUY(HWND window, int pixels);
SIZE PixelsToDLU(HWND window, SIZE pixels);
