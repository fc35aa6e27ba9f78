// Controls as high as the text in them.
#pragma once

#include "platform/types/basic_types.h"

// By how many pixels the control is higher than the text, wrapped at the control's width; negative
// when the text needs more. With `resize` the control takes the text's height.
int FitTextHeight(HWND control, LPCWSTR text, bool resize);
