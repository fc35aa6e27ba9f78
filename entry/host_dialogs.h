// Messages and questions that the host asks the driver to show, outside of any sheet. Each answers
// the button that the user pressed, or -1 when it can't be shown.
#pragma once

#include "platform/types/basic_types.h"

// The type is a HostDialogType.
LONG UIShowMessage(HANDLE printer, LPCWSTR name, DWORD type, LPARAM parameter);
LONG ShowConfirmDlg(HANDLE printer, LPCWSTR name, DWORD type, LPARAM parameter);
