/*
 * Fits a sheet's tabs, buttons and frame to a page by shifting their present rectangles.
 * KeepPageInPlace works out the differences from the proposed placing, ChangeSheet hands them out
 * by window class, and ChangePlace applies them. They are relative, so the same change made twice
 * moves things twice.
 */
#include "controls/page_place.h"

#include "platform/drawing/regions.h"
#include "platform/windows/messages.h"
#include "platform/windows/window_place.h"
#include "platform/windows/window_tree.h"

namespace {

void ChangePlace(HWND window, const RECT& change) {
    const RECT place = RectInParent(window);
    MoveWindow(window, place.left + change.left, place.top + change.top,
               Width(place) + change.right, Height(place) + change.bottom, TRUE);
}

}  // namespace

void ChangeSheet(HWND sheet, const SheetChange& change) {
    for (const HWND child : ChildWindows(sheet)) {
        if (IsOfClass(child, u"SysTabControl32"))
            ChangePlace(child, change.tabs);
        else if (!IsOfClass(child, u"#32770"))
            ChangePlace(child, {change.buttons.x, change.buttons.y, 0, 0});
    }
    ChangePlace(sheet, change.sheet);
}

void KeepPageInPlace(WINDOWPOS& proposed) {
    // Only the sheet's first placing comes without flags.
    if (proposed.flags != 0) return;
    const HWND sheet = GetParent(proposed.hwnd);
    const RECT present = RectInParent(proposed.hwnd);
    // A proposed height of 300 for a page of 260 leaves 40: the buttons go up by 40, tabs and
    // sheet lose 40. A negative surplus enlarges them instead.
    if (const int surplus = proposed.cy - Height(present)) {
        proposed.cy -= surplus;
        ChangeSheet(sheet, {{0, 0, 0, -surplus}, {0, -surplus}, {0, 0, 0, -surplus}});
    }
    const int x = proposed.x;
    const int y = proposed.y;
    if (x == 0 && y == 0) return;
    proposed.x = proposed.y = 0;
    // With x 10 and y 30 the sheet moves right by 10 and gets 20 narrower and 30 shorter, while
    // the buttons go 20 left and 30 up.
    ChangeSheet(sheet, {{-2 * x, -2 * y, 2 * x, y}, {-2 * x, -y}, {x, 0, -2 * x, -y}});
    // The Tab key would stop there, under the page.
    ShowWindow(FindWindowExW(sheet, nullptr, u"SysTabControl32", nullptr), SW_HIDE);
}
