#include "controls/fitted_text.h"

#include "platform/drawing/device_context.h"
#include "platform/drawing/text_drawing.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/window_place.h"

int FitTextHeight(HWND control, LPCWSTR text, bool resize) {
    RECT place = RectInParent(control);
    RECT needed{0, 0, place.right - place.left, 0};
    const HDC context = CreateCompatibleDC(nullptr);
    SelectObject(context, reinterpret_cast<HFONT>(SendMessageW(control, WM_GETFONT, 0, 0)));
    DrawTextW(context, text, -1, &needed, DT_CALCRECT | DT_WORDBREAK | DT_EDITCONTROL);
    DeleteDC(context);
    const int height = place.bottom - place.top;
    if (resize)
        MoveWindow(control, place.left, place.top, place.right - place.left, needed.bottom, TRUE);
    return height - needed.bottom;
}
