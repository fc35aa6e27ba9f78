/*
 * Leaves the active window by a posted message, so the call returns before the window reacts, even
 * if its closing brings up another question.
 */
#include "platform/scripted_user/dismissal.h"

#include "platform/dialogs/dialog_window.h"
#include "platform/windows/input.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/window_tree.h"

void DismissActiveWindow() {
    const HWND window = GetActiveWindow();
    const HWND no = GetDlgItem(window, IDNO);
    if (no && !GetDlgItem(window, IDCANCEL))
        PostMessageW(window, WM_COMMAND, IDNO, reinterpret_cast<LPARAM>(no));
    else
        PostMessageW(window, WM_SYSCOMMAND, SC_CLOSE, 0);
}
