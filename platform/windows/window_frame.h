// Frames: borders, title bar and scroll bars round the client area, how much room they take, how
// they look and what the mouse does with them. Only for the files of this folder.
//
// Places in a frame count from the window's corner, mirrored where the window is.
#pragma once

#include "platform/types/basic_types.h"

struct Window;

struct FrameWidths {
    int left = 0;
    int top = 0;
    int right = 0;
    int bottom = 0;
};
// Borders and title bar; with `bars` the shown scroll bars too.
FrameWidths MeasureFrame(DWORD style, DWORD exStyle, bool bars);

void PaintFrame(const Window& window, HDC context);
void RepaintFrame(HWND window);  // when the loop is idle

enum class FramePart { None, Title, CloseBox, HorizontalBar, VerticalBar };
FramePart FramePartAt(const Window& window, POINT inFrame);
POINT ScreenToFrame(const Window& window, POINT onScreen);

// The mouse on a frame. A press may start dragging, which then takes all mouse input until the
// button is released.
void PressFrame(Window& window, POINT onScreen);
bool IsDraggingFrame();
void DragFrame(POINT onScreen);
void ReleaseFrame(POINT onScreen);
// What the mouse rests on looks hot. Null: the mouse is on no frame.
void MoveOverFrame(Window* window, POINT onScreen);
