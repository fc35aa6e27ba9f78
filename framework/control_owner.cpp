/*
 * Builds the controls of a page part or dialog from its table of rows, and finds their names,
 * places and help again later. CreateRows goes through the table, gives each wanted row its
 * rectangle in pixels, and makes the caption and then the field. A control's id is the owner's
 * first id combined with the row's one-byte id, and the lookups rely on that. Lengths are in
 * dialog units until they are converted with the font of the owner's window.
 */
#include "framework/control_owner.h"

#include "controls/dialog_units.h"
#include "interfaces/configurator_interface.h"
#include "platform/controls/up_down.h"
#include "platform/drawing/regions.h"
#include "platform/types/show_commands.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/window_place.h"
#include "platform/windows/window_tree.h"

namespace {

constexpr int kLockModeColumn = 166;

// A text of one line is lower than a field and stands in the middle of its height.
constexpr int kCaptionDrop = 3;
constexpr int kCaptionHeight = 8;

constexpr BYTE kNameless = 10;

// Null counts as no radio button, because the first control of a window has none before it.
bool IsRadioButton(HWND control) {
    return control && (SendMessageW(control, WM_GETDLGCODE, 0, 0) & DLGC_RADIOBUTTON);
}

}  // namespace

void CControlOwner::CreateRows(const RECT& area) {
    // The order of the table matters: the controls are created in it, which sets the tab order and
    // decides which radio buttons are neighbours.
    for (const SettingRow& row : GetRows())
        if (HasRow(row.id)) CreateRow(row, area);
}

// The caption comes first, so that its access key leads to the field.
HWND CControlOwner::CreateRow(const SettingRow& row, const RECT& area) {
    const RECT place = PlaceOf(row.place, area);
    // An id of 0 means that the row has no caption.
    if (row.caption.id) {
        const int top = place.top + DLUToPixelsY(kCaptionDrop);
        // The caption ends at the column, not at the field's own left edge.
        const RECT line{area.left + DLUToPixelsX(row.caption.left), top, DLUToPixelsX(GetColumn()),
                        top + DLUToPixelsY(kCaptionHeight)};
        CreateControl(ControlKind::StaticText, GetControlParent(), DescribeRow(row.caption.name),
                      line, GetFirstId() | row.caption.id);
    }
    return CreateRowAt(row, place);
}

HWND CControlOwner::CreateRowAt(const SettingRow& row, const RECT& rect) {
    // The bits of the two ids must not overlap. A first id of 0x300 and a row id of 12 give 0x30C,
    // whose low byte is 12 again. After a check box, two radio buttons and an edit field, the
    // group style below falls on the first radio button and on the edit field.
    const HWND control =
        row.make(*this, GetControlParent(), DescribeRow(row.name), rect, GetFirstId() | row.id);
    // Radio buttons that follow one another are a group: arrow keys neither leave nor enter it.
    if (IsRadioButton(control) != IsRadioButton(GetWindow(control, GW_HWNDPREV)))
        AddWindowStyle(control, WS_GROUP);
    return control;
}

// Each length is rounded by itself, so that equal ones stay equal wherever they stand.
RECT CControlOwner::PlaceOf(const Place& place, const RECT& area) const {
    const auto across = [&](const Edge& edge) {
        // The column is counted from the window's left edge, not the area's, so that fields in
        // different areas line up. An edge 4 units behind column 166 is the pixels of 166 plus
        // those of 4, not those of 170.
        const int start = edge.side == Side::Near     ? area.left
                          : edge.side == Side::Column ? DLUToPixelsX(GetColumn())
                                                      : area.right;
        return start + DLUToPixelsX(edge.units);
    };
    const auto down = [&](const Edge& edge) {
        // There is no column in this direction: what isn't near is counted from the bottom.
        return (edge.side == Side::Near ? area.top : area.bottom) + DLUToPixelsY(edge.units);
    };
    return {across(place.left), down(place.top), across(place.right), down(place.bottom)};
}

ControlParent CControlOwner::GetControlParent() {
    const HWND window = GetOwnerWindow();
    return {window, reinterpret_cast<HFONT>(SendMessageW(window, WM_GETFONT, 0, 0)), GetToolTips()};
}

// "*Combo" of the feature "Duplex" is "DuplexCombo".
std::u16string CControlOwner::GetFullName(std::u16string_view name) const {
    return name.starts_with(u'*') ? GetID().append(name.substr(1)) : std::u16string(name);
}

ControlDesc CControlOwner::DescribeRow(LPCWSTR name) const {
    if (!name) return {};
    // A lone star stands for the owner's own description; as a name it would be the bare id.
    if (std::u16string_view(name) == u"*") return GetDescription();
    return GetControlDesc(GetFullName(name));
}

std::u16string CControlOwner::GetControlName(UINT id) const {
    // Callers may pass the full id or the local one, as only the low byte counts.
    const BYTE localId = static_cast<BYTE>(id);
    if (localId == kNameless) return {};
    // The arrows of a field belong to it.
    if (const HWND arrows = GetControl(localId); IsOfClass(arrows, u"msctls_updown32"))
        return GetControlName(static_cast<UINT>(
            GetDlgCtrlID(reinterpret_cast<HWND>(SendMessageW(arrows, UDM_GETBUDDY, 0, 0)))));
    // A match without a name falls through to the owner's id, like an id that no row has.
    for (const SettingRow& row : GetRows()) {
        if (row.id == localId && row.name) return GetFullName(row.name);
        if (row.caption.id == localId && row.caption.name) return GetFullName(row.caption.name);
    }
    return GetID();
}

HWND CControlOwner::GetControl(BYTE id) const {
    return GetDlgItem(GetOwnerWindow(), static_cast<int>(GetFirstId() | id));
}

void CControlOwner::ShowControl(BYTE id, bool show) const {
    ShowWindow(GetControl(id), show ? SW_SHOW : SW_HIDE);
}

void CControlOwner::ExplainControls(std::initializer_list<BYTE> ids, const std::u16string& text) {
    RECT area{};
    // One tool covers the rectangle around the controls and goes by the first id, so the list must
    // not be empty. Calls that are to replace each other's text must begin with the same control.
    for (const BYTE id : ids) area = Bounds(area, RectInParent(GetControl(id)));
    const UINT toolId = GetFirstId() | *ids.begin();
    GetToolTips()->RemoveTool(toolId);
    GetToolTips()->AddRectTool(toolId, area, text.c_str());
}

void CControlOwner::ShowHelpOf(std::u16string_view control) {
    if (!GetConfigurator()) return;
    std::u16string topic = GetControlHelp(control);
    // A control without a topic of its own opens that of its owner.
    if (topic.empty()) topic = GetHelp();
    GetConfigurator()->ShowHelp(GetOwnerWindow(), topic.c_str(), 0, 0);
}

int CControlOwner::GetColumn() const {
    // Without a configurator the usual column applies. Captions and fields both ask here, so they
    // move together.
    const bool isWide =
        GetConfigurator() && GetConfigurator()->GetCapabilityFlags() & kCapabilityLockMode;
    return isWide ? kLockModeColumn : kUsualColumn;
}

int CControlOwner::DLUToPixelsX(int units) const {
    // The leading colons reach the global function, which this member would otherwise hide; the
    // same goes for the three below.
    return ::DLUToPixelsX(GetOwnerWindow(), units);
}

int CControlOwner::DLUToPixelsY(int units) const {
    return ::DLUToPixelsY(GetOwnerWindow(), units);
}

SIZE CControlOwner::DLUToPixels(SIZE units) const {
    return ::DLUToPixels(GetOwnerWindow(), units);
}

RECT CControlOwner::DLURectToPixels(RECT units) const {
    return ::DLURectToPixels(GetOwnerWindow(), units);
}
