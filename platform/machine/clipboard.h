// The clipboard as a reader of text sees it.
#pragma once

#include "platform/types/basic_types.h"

inline constexpr UINT CF_UNICODETEXT = 13;

BOOL OpenClipboard(HWND owner);  // false while another program, or this one, holds it
// The text itself (an LPCWSTR), valid until the clipboard is closed; null when there is none.
HANDLE GetClipboardData(UINT format);
BOOL CloseClipboard();
