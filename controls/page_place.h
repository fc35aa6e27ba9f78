// An open sheet grows and shrinks with its pages. The only page of a dialog or popup fills it: no
// tabs and no margins.
#pragma once

#include "platform/types/basic_types.h"

struct WINDOWPOS;

// What changes for the tabs, for the buttons around them and for the sheet itself, in pixels.
// Rectangles say how far to move, then how much to grow.
struct SheetChange {
    RECT tabs;
    POINT buttons;
    RECT sheet;
};
// Pages stay: the sheet places them itself.
void ChangeSheet(HWND sheet, const SheetChange& change);

// For the page's WM_WINDOWPOSCHANGING. When the sheet places the page for the first time, the page
// keeps its height and the sheet, with all that stands on it, shrinks round it.
void KeepPageInPlace(WINDOWPOS& proposed);
