// A window's own scroll bar: where its parts are, how they look, what the mouse does with them.
// Only for the files of this folder.
#pragma once

#include "platform/types/basic_types.h"

struct Window;

// The bar's place in the window's frame.
RECT ScrollBarPlace(const Window& window, int bar);
void PaintScrollBar(const Window& window, HDC context, int bar, bool hot);

void PressScrollBar(Window& window, int bar, POINT inFrame);
void DragScrollBar(Window& window, int bar, POINT inFrame);
void ReleaseScrollBar(Window& window, int bar);
