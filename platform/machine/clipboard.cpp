/*
 * Serves clipboard text from the machine's record, with an open flag that OpenClipboard sets,
 * GetClipboardData requires and CloseClipboard drops.
 */
#include "platform/machine/clipboard.h"

#include "platform/machine/machine.h"

BOOL OpenClipboard(HWND) {
    ClipboardFacts& clipboard = ThisMachine().clipboard;
    if (clipboard.busy || clipboard.open) return FALSE;
    clipboard.open = true;
    return TRUE;
}

HANDLE GetClipboardData(UINT format) {
    ClipboardFacts& clipboard = ThisMachine().clipboard;
    const bool present = clipboard.open && clipboard.text && format == CF_UNICODETEXT;
    // Points into the record's own text, so the caller has nothing to free.
    return present ? clipboard.text->data() : nullptr;
}

BOOL CloseClipboard() {
    ClipboardFacts& clipboard = ThisMachine().clipboard;
    const bool wasOpen = clipboard.open;
    clipboard.open = false;
    return wasOpen;
}
