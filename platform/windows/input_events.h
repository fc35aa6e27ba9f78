// The way in for real input: a scripted user and the live window put events in here, the message
// loops make messages of them, one at a time and in their order.
#pragma once

#include "platform/types/basic_types.h"

enum class MouseButton { Left, Right };

// A new user begins: the mouse has no place yet, nothing is held and nothing waits.
void ResetInput();

void FeedMouseMove(POINT screen);
// The second press of a double click has clicks = 2: whoever feeds knows the user's speed.
void FeedMouseButton(MouseButton button, bool down, int clicks = 1);
void FeedMouseWheel(int delta);  // 120 a notch, positive away from the user
void FeedKey(int key, bool down);
// One unit of typed text. Control characters come from their keys and are not fed.
void FeedCharacter(char16_t character);
