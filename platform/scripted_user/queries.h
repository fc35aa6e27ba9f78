// What a user could see or tell about open windows, for tests.
#pragma once

#include <iosfwd>
#include <optional>
#include <string>
#include <vector>

#include "platform/controls/tooltip.h"
#include "platform/drawing/device_context.h"
#include "platform/scripted_user/controls.h"

std::u16string TextOf(ControlName control);
bool IsEnabled(ControlName control);
bool IsShown(ControlName control);
bool IsChecked(ControlName control);

// Rows of a combo box, list box, list view or tab control.
struct Row {
    std::u16string text;
    int image = -1;
    LPARAM data = 0;
};
std::vector<Row> RowsOf(ControlName control);
int SelectedRow(ControlName control);  // -1: none
std::u16string SelectedText(ControlName control);
std::u16string CellText(ControlName listView, int row, int column);

// A control's place on its page, in dialog units of the page.
RECT PlaceOf(ControlName control);
struct PlacedControl {
    int id;
    std::u16string className;
    std::u16string text;
    RECT place;  // in dialog units
    bool shown;
};
// All controls of a page in the order of their creation.
std::vector<PlacedControl> LayoutOf(HWND page);

// Property sheets
HWND CurrentSheet();  // the active one, or the one that owns the active window
HWND ActivePage();
int ActivePageIndex();
int PageCount();
bool CanApply();

// The explanations that belong to a window or to places in it, and the one that shows now.
std::vector<TipTool> TipsOf(HWND window);
std::optional<ShownTip> TipNow();
// The balloon that an edit shows until the next key.
std::optional<ShownTip> BalloonOf(ControlName edit);

// What must be back where it was when all windows are closed.
struct ObjectCounts {
    int windows = 0;
    int timers = 0;
    int hooks = 0;
    int tips = 0;
    bool updateLocked = false;
    DrawingCounts drawing;

    bool operator==(const ObjectCounts&) const = default;
};
ObjectCounts CountObjects();
std::string Describe(const ObjectCounts& counts);
void PrintTo(const ObjectCounts& counts, std::ostream* out);
