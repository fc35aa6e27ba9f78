// A user at a combo box. Only for the files of this folder.
#pragma once

#include "platform/scripted_user/controls.h"

void OpenList(HWND combo);
void HighlightRow(HWND combo, const RowName& row);
void ChooseRow(HWND combo, const RowName& row);
