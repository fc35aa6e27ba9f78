// What the layer knows of each dialog. For the files of this folder only.
#pragma once

#include <optional>

#include "platform/types/basic_types.h"

struct DialogRecord {
    HFONT font = nullptr;  // of the template, owned
    SIZE units{};          // pixels of four horizontal and eight vertical dialog units
    std::optional<LONG_PTR> result;
    int defaultButton = 0;
    HWND litButton = nullptr;  // shown as the one that Enter presses
};

// Null for a window that is no dialog.
DialogRecord* FindDialog(HWND window);

RECT ToPixels(const RECT& rect, SIZE units);
