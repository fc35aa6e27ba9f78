// What is known of mouse and keys, and how the loops get messages of it. Only for the files of this
// folder.
#pragma once

#include <array>

#include "platform/windows/messages.h"

struct InputState {
    POINT mouse{};
    bool mouseSeen = false;  // it has a place only once somebody moved it
    HWND over = nullptr;     // the window that the mouse was last told to
    std::array<bool, 256> down{};
};
InputState& TheInput();

// What is held down, as mouse messages carry it.
WPARAM HeldKeys();

// Windows that asked to hear of a resting or leaving mouse.
inline constexpr ULONGLONG kNever = ~ULONGLONG{0};
ULONGLONG HoverDue();
bool FireHover();  // false: nobody waits, or not yet long enough
void MouseMoved();
void MouseLeft(HWND now);  // tells the windows that it is no longer over

enum class Input { None, Done, Message };
// The next thing that mouse or keyboard did. Done: a frame dealt with it, there is no message.
Input TakeInput(MSG& message);
void TellWatchers(const MSG& message);

bool FireDueTimer();
