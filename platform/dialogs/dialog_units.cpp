/*
 * Measures the average letter of a font and turns dialog units into pixels with it.
 */
#include "platform/dialogs/dialog_units.h"

#include "platform/dialogs/dialog_record.h"
#include "platform/drawing/text_drawing.h"
#include "platform/types/arithmetic.h"

SIZE MeasureBaseUnits(HDC context) {
    constexpr std::u16string_view kLetters =
        u"ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";
    constexpr int kCount = static_cast<int>(kLetters.size());
    SIZE size{};
    GetTextExtentPointW(context, kLetters.data(), kCount, &size);
    // Half the count is added to round to the nearest: a width of 345 gives (345 + 26) / 52 = 7.
    return {(size.cx + kCount / 2) / kCount, size.cy};
}

RECT ToPixels(const RECT& rect, SIZE units) {
    // With letters 7 pixels wide, 8 units become 8 * 7 / 4 = 14 pixels.
    return {MulDiv(rect.left, units.cx, 4), MulDiv(rect.top, units.cy, 8),
            MulDiv(rect.right, units.cx, 4), MulDiv(rect.bottom, units.cy, 8)};
}

BOOL MapDialogRect(HWND dialog, RECT* rect) {
    const DialogRecord* record = FindDialog(dialog);
    if (!record || !rect) return FALSE;
    *rect = ToPixels(*rect, record->units);
    return TRUE;
}
