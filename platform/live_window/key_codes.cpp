/*
 * Translates SDL key symbols into platform key codes, by table where the numbers are unrelated and
 * by arithmetic for digits, letters and function keys.
 */
#include "platform/live_window/key_codes.h"

#include "platform/windows/input.h"

namespace {

struct KeyCode {
    SDL_Keycode display;
    int code;
};
constexpr KeyCode kKeyCodes[] = {
    {SDLK_BACKSPACE, VK_BACK},  {SDLK_TAB, VK_TAB},       {SDLK_RETURN, VK_RETURN},
    {SDLK_KP_ENTER, VK_RETURN}, {SDLK_LSHIFT, VK_SHIFT},  {SDLK_RSHIFT, VK_SHIFT},
    {SDLK_LCTRL, VK_CONTROL},   {SDLK_RCTRL, VK_CONTROL}, {SDLK_LALT, VK_MENU},
    {SDLK_ESCAPE, VK_ESCAPE},   {SDLK_SPACE, VK_SPACE},   {SDLK_PAGEUP, VK_PRIOR},
    {SDLK_PAGEDOWN, VK_NEXT},   {SDLK_END, VK_END},       {SDLK_HOME, VK_HOME},
    {SDLK_LEFT, VK_LEFT},       {SDLK_UP, VK_UP},         {SDLK_RIGHT, VK_RIGHT},
    {SDLK_DOWN, VK_DOWN},       {SDLK_INSERT, VK_INSERT}, {SDLK_DELETE, VK_DELETE},
};

}  // namespace

int KeyCodeOf(const SDL_Keysym& key) {
    for (const KeyCode& known : kKeyCodes)
        if (known.display == key.sym) return known.code;
    // Digits have their character's number on both sides.
    if (key.sym >= SDLK_0 && key.sym <= SDLK_9) return key.sym;
    // SDL numbers letters by their small form, the platform by the capital: SDLK_c is 99, and 99 -
    // 97 + 65 gives 67, "C".
    if (key.sym >= SDLK_a && key.sym <= SDLK_z) return key.sym - SDLK_a + 'A';
    if (key.sym >= SDLK_F1 && key.sym <= SDLK_F12) return key.sym - SDLK_F1 + VK_F1;
    return 0;
}
