// Lets a scrolling page follow the keyboard focus and the mouse wheel. Both go to the page's
// controls, so the page hears of them through a hook.
#pragma once

#include "platform/types/basic_types.h"

// What the page gets.
inline constexpr UINT kPageFocusMoved = 0x400;  // WM_USER
inline constexpr UINT kPageWheelTurned = 0x401;

// Of a sheet whose pages scroll. There is one hook, however many such sheets are open.
class SheetHook {
public:
    SheetHook() = default;
    ~SheetHook() { Remove(); }
    SheetHook(const SheetHook&) = delete;
    SheetHook& operator=(const SheetHook&) = delete;

    void Install();
    void Remove();

private:
    bool m_isInstalled = false;
};

// The page that the user sees.
void SetHookedPage(HWND page);
