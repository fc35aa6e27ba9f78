#include "controls/page_place.h"

#include "platform/drawing/regions.h"
#include "platform/windows/messages.h"
#include "platform/windows/window_place.h"
#include "platform/windows/window_tree.h"

namespace {

// How the tabs, all other children and the sheet itself give way.
struct Change {
    RECT tabs;
    POINT others;
    RECT sheet;
};

void Apply(const RECT& change, HWND window) {
    const RECT place = RectInParent(window);
    MoveWindow(window, place.left + change.left, place.top + change.top,
               Width(place) + change.right, Height(place) + change.bottom, TRUE);
}

void Shrink(HWND sheet, HWND page, const Change& change) {
    for (const HWND child : ChildWindows(sheet)) {
        if (IsOfClass(child, u"SysTabControl32"))
            Apply(change.tabs, child);
        else if (child != page)
            Apply({change.others.x, change.others.y, 0, 0}, child);
    }
    Apply(change.sheet, sheet);
}

}  // namespace

// Rectangles of changes: how far to move, then how much to grow.
void KeepPageInPlace(WINDOWPOS& proposed) {
    // Only the sheet's first placing comes without flags.
    if (proposed.flags != 0) return;
    const HWND page = proposed.hwnd;
    const HWND sheet = GetParent(page);
    const RECT present = RectInParent(page);
    if (const int surplus = proposed.cy - Height(present)) {
        proposed.cy -= surplus;
        Shrink(sheet, page, {{0, 0, 0, -surplus}, {0, -surplus}, {0, 0, 0, -surplus}});
    }
    const int x = proposed.x;
    const int y = proposed.y;
    if (x == 0 && y == 0) return;
    proposed.x = proposed.y = 0;
    Shrink(sheet, page, {{-2 * x, -2 * y, 2 * x, y}, {-2 * x, -y}, {x, 0, -2 * x, -y}});
    // The Tab key would stop there, under the page.
    ShowWindow(FindWindowExW(sheet, nullptr, u"SysTabControl32", nullptr), SW_HIDE);
}
