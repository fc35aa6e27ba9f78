// For dialogs that the host asks for outside of any sheet.
#pragma once

#include "platform/types/basic_types.h"

// The window that the user works with, or null. A 32-bit program's can't own our dialogs.
HWND OwnerWindowForHostDialog();
