#include "controls/dialog_units.h"

#include "platform/dialogs/dialog_units.h"
#include "platform/drawing/device_context.h"
#include "platform/types/arithmetic.h"
#include "platform/windows/window_tree.h"

SIZE CalcDialogBaseUnits(HWND window) {
    // A fresh context holds its own font, that of the window not being selected.
    const HDC context = CreateCompatibleDC(nullptr);
    if (!IsWindow(window)) SelectObject(context, GetStockObject(DEFAULT_GUI_FONT));
    const SIZE units = MeasureBaseUnits(context);
    DeleteDC(context);
    return units;
}

RECT DLURectToPixels(HWND window, RECT units) {
    if (IsWindow(window)) {
        MapDialogRect(window, &units);
        return units;
    }
    const SIZE base = CalcDialogBaseUnits(nullptr);
    return {MulDiv(units.left, base.cx, 4), MulDiv(units.top, base.cy, 8),
            MulDiv(units.right, base.cx, 4), MulDiv(units.bottom, base.cy, 8)};
}

int DLUToPixelsX(HWND window, int units) {
    return DLURectToPixels(window, {0, 0, units, 0}).right;
}

int DLUToPixelsY(HWND window, int units) {
    return DLURectToPixels(window, {0, 0, 0, units}).bottom;
}

SIZE DLUToPixels(HWND window, SIZE units) {
    const RECT pixels = DLURectToPixels(window, {0, 0, units.cx, units.cy});
    return {pixels.right, pixels.bottom};
}

POINT DLUToPixels(HWND window, POINT units) {
    const RECT pixels = DLURectToPixels(window, {0, 0, units.x, units.y});
    return {pixels.right, pixels.bottom};
}

SIZE PixelsToDLU(HWND window, SIZE pixels) {
    const SIZE base = CalcDialogBaseUnits(window);
    return {MulDiv(pixels.cx, 4, base.cx), MulDiv(pixels.cy, 8, base.cy)};
}

int PixelsToDLUX(HWND window, int pixels) {
    return PixelsToDLU(window, {pixels, 0}).cx;
}

int PixelsToDLUY(HWND window, int pixels) {
    return PixelsToDLU(window, {0, pixels}).cy;
}
