// Rows of a combo box, shared by the COMBOBOX that shows them and the ComboBoxEx32 round it. For
// the files of this folder only.
#pragma once

#include <string>
#include <vector>

#include "platform/types/basic_types.h"

struct ComboRow {
    std::u16string text;
    LPARAM data = 0;
    int image = -1;
    int selectedImage = -1;
};
using ComboRows = std::vector<ComboRow>;

// A COMBOBOX answers its ComboRows*. Their number changes by CB_ messages only.
inline constexpr UINT kGetComboRows = 0x17F0;
// Height of the rows, and with wParam -1 of the closed field.
inline constexpr UINT CB_SETITEMHEIGHT = 0x153;
