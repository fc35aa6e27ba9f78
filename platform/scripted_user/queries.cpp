/*
 * Reads what the windows show at the moment. Questions about a control look it up in the active
 * window and pass its handle to window functions, messages or the list readers. Those about a
 * property sheet go through CurrentSheet, which also finds a sheet that lies behind the active
 * window. The rest collect tips and count the objects that exist, with Describe turning the counts
 * into text.
 */
#include "platform/scripted_user/queries.h"

#include <algorithm>
#include <ostream>

#include "platform/controls/button.h"
#include "platform/controls/edit.h"
#include "platform/controls/tab_control.h"
#include "platform/dialogs/dialog_units.h"
#include "platform/dialogs/property_sheet.h"
#include "platform/scripted_user/list_rows.h"
#include "platform/types/arithmetic.h"
#include "platform/windows/hooks.h"
#include "platform/windows/input.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/painting.h"
#include "platform/windows/timers.h"
#include "platform/windows/window_place.h"
#include "platform/windows/window_tree.h"

namespace {

LRESULT Ask(HWND window, UINT message, WPARAM wParam = 0, LPARAM lParam = 0) {
    return SendMessageW(window, message, wParam, lParam);
}

// The nearest page or dialog round a control.
HWND PageOf(HWND control) {
    // The values don't matter: MapDialogRect succeeds only for dialogs, so the call serves as the
    // test. The search starts at the parent, so a dialog is never taken for its own page; without
    // any dialog above, the result is null.
    RECT unit{0, 0, 4, 8};
    HWND page = GetAncestor(control, GA_PARENT);
    while (page && !MapDialogRect(page, &unit)) page = GetAncestor(page, GA_PARENT);
    return page;
}

// Converts pixels back into dialog units, the reverse of MapDialogRect. With base units of 6 by
// 13, the large rectangle maps to 6000 by 13000, so a left edge at 60 pixels becomes 60 * 4000 /
// 6000 = 40 units. A page that is no dialog gives an empty rectangle.
RECT PlaceOn(HWND page, HWND control) {
    // Large enough to give back the base units themselves.
    RECT base{0, 0, 4000, 8000};
    if (!MapDialogRect(page, &base)) return {};
    RECT place = RectInParent(control);
    // RectInParent counts from the direct parent, so a control nested deeper in the page needs its
    // place moved over to the page first.
    const HWND parent = GetAncestor(control, GA_PARENT);
    if (parent != page) MapWindowPoints(parent, page, &place);
    return {MulDiv(place.left, 4000, base.right), MulDiv(place.top, 8000, base.bottom),
            MulDiv(place.right, 4000, base.right), MulDiv(place.bottom, 8000, base.bottom)};
}

HWND TabsOf(HWND sheet) {
    return reinterpret_cast<HWND>(Ask(sheet, PSM_GETTABCONTROL));
}

}  // namespace

std::u16string TextOf(ControlName control) {
    return WindowText(control.Find());
}
bool IsEnabled(ControlName control) {
    return IsWindowEnabled(control.Find()) != 0;
}
bool IsShown(ControlName control) {
    return IsWindowVisible(control.Find()) != 0;
}
bool IsChecked(ControlName control) {
    // The undetermined state of a three-state button counts as checked too, since it isn't 0.
    return Ask(control.Find(), BM_GETCHECK) != 0;
}

std::vector<Row> RowsOf(ControlName control) {
    const HWND list = control.Find();
    std::vector<Row> rows;
    for (int i = 0; i < CountRows(list); ++i) rows.push_back(ReadRow(list, i));
    return rows;
}

int SelectedRow(ControlName control) {
    return ReadSelection(control.Find());
}

std::u16string SelectedText(ControlName control) {
    const HWND list = control.Find();
    const int row = ReadSelection(list);
    // No selection and a selected row without text both give an empty text; SelectedRow tells them
    // apart.
    return row < 0 ? u"" : ReadRow(list, row).text;
}

std::u16string CellText(ControlName listView, int row, int column) {
    return ReadCell(listView.Find(), row, column);
}

RECT PlaceOf(ControlName control) {
    const HWND window = control.Find();
    return PlaceOn(PageOf(window), window);
}

std::vector<PlacedControl> LayoutOf(HWND page) {
    std::vector<PlacedControl> layout;
    // Takes direct children only, hidden ones included; the last field of each entry tells whether
    // it is visible.
    for (const HWND control : ChildWindows(page)) {
        WCHAR name[64];
        GetClassNameW(control, name, 64);
        layout.push_back({GetDlgCtrlID(control), name, WindowText(control), PlaceOn(page, control),
                          IsWindowVisible(control) != 0});
    }
    return layout;
}

HWND CurrentSheet() {
    // Climbs from owner to owner, since a message box or dialog over a sheet is active in its
    // place. The first window that names a tab control is the sheet; null means that there is none
    // in the chain.
    HWND window = GetActiveWindow();
    while (window && !TabsOf(window)) window = GetWindow(window, GW_OWNER);
    return window;
}

HWND ActivePage() {
    return reinterpret_cast<HWND>(Ask(CurrentSheet(), PSM_GETCURRENTPAGEHWND));
}

int ActivePageIndex() {
    return static_cast<int>(Ask(TabsOf(CurrentSheet()), TCM_GETCURSEL));
}
int PageCount() {
    return static_cast<int>(Ask(TabsOf(CurrentSheet()), TCM_GETITEMCOUNT));
}

bool CanApply() {
    // Looked up on the sheet rather than the active window, so the answer holds while a dialog
    // stands in front.
    const HWND button = GetDlgItem(CurrentSheet(), ID_APPLY_NOW);
    return IsWindowVisible(button) && IsWindowEnabled(button);
}

std::vector<TipTool> TipsOf(HWND window) {
    std::vector<TipTool> tools;
    // One tip window can serve many controls, and one control can have tools in several tip
    // windows, so all are searched and each match is kept.
    for (const HWND tip : TipWindows())
        for (TipTool& tool : TipTools(tip))
            if (tool.window == window) tools.push_back(std::move(tool));
    return tools;
}

std::optional<ShownTip> TipNow() {
    // The first tip window that shows something decides, in the order of TipWindows.
    for (const HWND tip : TipWindows())
        if (const auto shown = ShownTipOf(tip)) return shown;
    return std::nullopt;
}

std::optional<ShownTip> BalloonOf(ControlName edit) {
    const BalloonTip* balloon = ShownBalloonTip(edit.Find());
    if (!balloon) return std::nullopt;
    return ShownTip{balloon->title, balloon->text, false};
}

ObjectCounts CountObjects() {
    // The values go by position and must follow the order of the struct's fields. The 0 is the
    // tips, which are summed up below: they count registered tools, not tip windows.
    ObjectCounts counts{WindowCount(),    TimerCount(),         HookCount(), 0,
                        IsUpdateLocked(), CountDrawingObjects()};
    for (const HWND tip : TipWindows()) counts.tips += static_cast<int>(TipTools(tip).size());
    return counts;
}

// Names only what isn't zero: two windows and one timer give "2 windows, 1 timers", and an empty
// text means that nothing is left.
std::string Describe(const ObjectCounts& counts) {
    const DrawingCounts& drawing = counts.drawing;
    const struct {
        const char* name;
        int count;
    } all[] = {{"windows", counts.windows},
               {"timers", counts.timers},
               {"hooks", counts.hooks},
               {"tips", counts.tips},
               {"locks", counts.updateLocked},
               {"fonts", drawing.fonts},
               {"pens", drawing.pens},
               {"brushes", drawing.brushes},
               {"bitmaps", drawing.bitmaps},
               {"icons", drawing.icons},
               {"image lists", drawing.image_lists},
               {"contexts", drawing.contexts},
               {"pictures", drawing.pictures}};
    std::string text;
    for (const auto& one : all)
        if (one.count) text += std::to_string(one.count) + " " + one.name + ", ";
    // Cuts off the last comma and blank. Without the check, an empty text would make the new size
    // wrap round to a huge number.
    if (!text.empty()) text.resize(text.size() - 2);
    return text;
}

void PrintTo(const ObjectCounts& counts, std::ostream* out) {
    *out << Describe(counts);
}
