// Rows of any kind of list: combo boxes, list boxes, list views and tab controls. Only for the
// files of this folder.
#pragma once

#include "platform/scripted_user/queries.h"

int CountRows(HWND list);
Row ReadRow(HWND list, int index);
int ReadSelection(HWND list);  // -1: none
// In the list's client area, which it may lie outside of.
RECT RowPlace(HWND list, int index);
std::u16string ReadCell(HWND listView, int row, int column);
