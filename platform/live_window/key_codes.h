// Keys of the display as the platform numbers them.
#pragma once

#include <SDL_keyboard.h>

// 0 for a key that no control knows.
int KeyCodeOf(const SDL_Keysym& key);
