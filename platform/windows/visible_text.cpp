/*
 * Replaces each UTF-16 unit of a window's text by the sign that the window answers to
 * EM_GETPASSWORDCHAR, if any.
 */
#include "platform/windows/visible_text.h"

#include "platform/windows/message_loop.h"
#include "platform/windows/window_tree.h"

std::u16string VisibleText(HWND window) {
    std::u16string text = WindowText(window);
    if (const LRESULT dot = SendMessageW(window, EM_GETPASSWORDCHAR, 0, 0))
        text.assign(text.size(), static_cast<char16_t>(dot));
    return text;
}
