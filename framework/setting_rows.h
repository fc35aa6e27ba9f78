// The controls of a feature or dialog as a table: each row makes one control, its caption included.
//
//     std::span<const SettingRow> CFeatureStapler::GetRows() const {
//         static constexpr SettingRow kRows[] = {
//             {kKind, u"*Combo", kInto<&CFeatureStapler::m_kind>, {kColumn, 0, kRight, 14},
//              {kKindCaption, u"*Static"}},
//             {kPlace, u"StaplePositionCombo", kInto<&CFeatureStapler::m_place>,
//              {kColumn, 19, kRight, 33}, {kPlaceCaption, u"StaplePositionStatic", 12}},
//         };
//         return kRows;
//     }
#pragma once

#include <concepts>

#include "controls/control_creation.h"
#include "controls/control_interfaces.h"

class CControlOwner;

// Edges are dialog units. Plain numbers count from the area's left and top.
enum class Side : BYTE {
    Near,
    Column,  // where fields begin: at the same place for all features of a page
    Far,     // the area's right or bottom
};
struct Edge {
    constexpr Edge(int units) : units(static_cast<SHORT>(units)) {}
    constexpr Edge(Side side, int units = 0) : side(side), units(static_cast<SHORT>(units)) {}

    Side side = Side::Near;
    SHORT units;
};
constexpr Edge operator+(Side side, int units) {
    return {side, units};
}
constexpr Edge operator-(Side side, int units) {
    return {side, -units};
}
inline constexpr Side kColumn = Side::Column;
inline constexpr Side kRight = Side::Far;
inline constexpr Side kBottom = Side::Far;

// Dialog units between a frame and what stands in it: above, where its title is, and at its right
// and bottom.
inline constexpr int kFrameTop = 13;
inline constexpr int kFrameMargin = 6;

struct Place {
    Edge left = 0;
    Edge top = 0;
    Edge right = kRight;
    Edge bottom = kBottom;
};

// Makes the control of a row.
using ControlMaker = HWND (*)(CControlOwner& owner, const ControlParent& parent,
                              const ControlDesc& description, const RECT& rect, UINT id);

// A control that needs no object: kPlain<ControlKind::GroupBox>. GetControl gives its window.
template <ControlKind kind>
inline constexpr ControlMaker kPlain =
    [](CControlOwner&, const ControlParent& parent, const ControlDesc& description,
       const RECT& rect,
       UINT id) -> HWND { return CreateControl(kind, parent, description, rect, id); };
inline constexpr ControlMaker kText = kPlain<ControlKind::StaticText>;
inline constexpr ControlMaker kGroup = kPlain<ControlKind::GroupBox>;
inline constexpr ControlMaker kButton = kPlain<ControlKind::PushButton>;

// The text before a field: it begins at `left`, ends where the column begins, and stands on the
// field's line.
struct Caption {
    BYTE id = 0;  // 0: none
    LPCWSTR name = nullptr;
    SHORT left = 0;
};

struct SettingRow {
    BYTE id;       // 11 and up; features have their own ids, whatever stands beside them
    LPCWSTR name;  // of the control in the description. An asterisk at its beginning stands for the
                   // name of the feature or dialog; alone, it is the thing's own text and tip
    ControlMaker make;
    Place place;
    Caption caption = {};
};

namespace setting_rows {

template <class Owner, class Control>
HWND Make(Control Owner::*member, CControlOwner& owner, const ControlParent& parent,
          const ControlDesc& description, const RECT& rect, UINT id, auto... arrowsId) {
    Owner& object = static_cast<Owner&>(owner);
    Control& control = object.*member;
    const HWND window = control.Create(parent, description, rect, id, arrowsId...);
    if constexpr (std::derived_from<Owner, CHoverHandler> &&
                  requires { control.SetHoverHandler(&object); })
        control.SetHoverHandler(&object);
    return window;
}

}  // namespace setting_rows

// A control that is a member of the feature or dialog. When the owner is a CHoverHandler, it hears
// of the mouse on it. A spin edit has arrows when they get an id: kInto<&CMyDlg::m_copies,
// kArrows>.
template <auto member, BYTE arrows = 0>
inline constexpr ControlMaker kInto = [](CControlOwner& owner, const ControlParent& parent,
                                         const ControlDesc& description, const RECT& rect,
                                         UINT id) -> HWND {
    if constexpr (arrows == 0)
        return setting_rows::Make(member, owner, parent, description, rect, id);
    else
        return setting_rows::Make(member, owner, parent, description, rect, id,
                                  (id & 0xFF00) | arrows);
};
