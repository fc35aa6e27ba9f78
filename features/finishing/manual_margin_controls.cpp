// The controls of the dialog of margins, and their places.
#include "features/finishing/manual_margin_dialog.h"
#include "platform/drawing/regions.h"

namespace {

// Dialog units.
constexpr int kSameSidesHeight = 15;  // of a row that some models don't have

}  // namespace

// Creates one of the two radio buttons of an axis. The table of rows takes plain functions, so the
// template arguments fix which button it is, and the dialog arrives as the owner.
template <int axis, CManualMarginDlg::ShiftPart part>
HWND CManualMarginDlg::MakeDirection(CControlOwner& owner, const ControlParent& parent,
                                     const ControlDesc& description, const RECT& rect, UINT id) {
    // The cast isn't checked: rows with this function belong in this dialog only.
    auto& dialog = static_cast<CManualMarginDlg&>(owner);
    CFRadio& radio = dialog.m_directions[axis][part];
    const HWND window = radio.Create(parent, description, rect, id);
    // Without this handler OnHover would not hear of the button, and the preview could not show
    // the direction under the mouse.
    radio.SetHoverHandler(&dialog);
    return window;
}

// Creates the number field at the given index of m_lengths. The index is a ShiftAxis for a shift,
// or else kFrontBinding or kBackBinding, and has to match the entry in kLengths, which ties the
// field to its value.
template <int length>
HWND CManualMarginDlg::MakeLength(CControlOwner& owner, const ControlParent& parent,
                                  const ControlDesc& description, const RECT& rect, UINT id) {
    auto& dialog = static_cast<CManualMarginDlg&>(owner);
    // The field takes two IDs, its row's and the next, so no other row may use that next one.
    return dialog.m_lengths[length].Create(parent, description, rect, id, id + 1);
}

// The binding rows and the shift rows lie over each other from 32 downwards; ShowRowsOfType leaves
// only one set visible. The four blocks of a shift have one pattern: those along the paper stand
// 28 units below those across it (65 and 93), and the back 69 below the front (65 and 134). The
// table is static, so the returned span stays valid.
std::span<const SettingRow> CManualMarginDlg::GetRows() const {
    using Self = CManualMarginDlg;
    static constexpr Edge kEnd = 244;  // the preview stands behind
    static constexpr Edge kFieldEnd = kColumn + 44;
    // Five units after the end of the number field.
    static constexpr Edge kRange = kColumn + 49;
    static constexpr SettingRow kRows[] = {
        {kFrame, u"MarginOptionsGroup", kGroup, {0, 0, 250}},
        {kType,
         u"MarginCombo",
         kInto<&Self::m_type>,
         {kColumn, 13, kEnd, 27},
         {kTypeCaption, u"MarginStatic", 12}},

        {kEdge,
         u"BindCombo",
         kInto<&Self::m_edge>,
         {kColumn + 12, 32, kEnd, 46},
         {kEdgeCaption, u"BindStatic", 12}},
        {kReduction, u"BindReduction", kInto<&Self::m_reduction>, {24, 51, kEnd, 61}},
        {kBindingSame, u"BindSameCheck", kInto<&Self::m_bindingSame>, {24, 66, kEnd, 76}},
        {kFrontWidth,
         u"BindFrontSpin",
         MakeLength<kFrontBinding>,
         {kColumn, 81, kFieldEnd, 96},
         {kFrontWidthCaption, u"BindFrontStatic", 24}},
        {kFrontWidthRange, u"BindFrontInfo", kText, {kRange, 84, kEnd, 92}},
        {kBackWidth,
         u"BindBackSpin",
         MakeLength<kBackBinding>,
         {kColumn, 98, kFieldEnd, 113},
         {kBackWidthCaption, u"BindBackStatic", 24}},
        {kBackWidthRange, u"BindBackInfo", kText, {kRange, 101, kEnd, 109}},

        {kShiftSame, u"ShiftSameCheck", kInto<&Self::m_shiftSame>, {24, 35, kEnd, 45}},
        {kFrontCaption, u"FrontSideStatic", kText, {24, 52, kEnd, 60}},
        {ShiftId(kFrontAcross, kToStart),
         u"ShiftLeftRadio",
         MakeDirection<kFrontAcross, kToStart>,
         {36, 65, kColumn, 75}},
        {ShiftId(kFrontAcross, kToEnd),
         u"ShiftRightRadio",
         MakeDirection<kFrontAcross, kToEnd>,
         {36, 78, kColumn, 88}},
        {ShiftId(kFrontAcross, kDistance),
         u"FrontLeftRightSpin",
         MakeLength<kFrontAcross>,
         {kColumn, 68, kFieldEnd, 83}},
        {ShiftId(kFrontAcross, kDistanceRange),
         u"FrontLeftRightInfo",
         kText,
         {kRange, 71, kEnd, 79}},
        {ShiftId(kFrontAlong, kToStart),
         u"ShiftTopRadio",
         MakeDirection<kFrontAlong, kToStart>,
         {36, 93, kColumn, 103}},
        {ShiftId(kFrontAlong, kToEnd),
         u"ShiftBottomRadio",
         MakeDirection<kFrontAlong, kToEnd>,
         {36, 106, kColumn, 116}},
        {ShiftId(kFrontAlong, kDistance),
         u"FrontTopBottomSpin",
         MakeLength<kFrontAlong>,
         {kColumn, 96, kFieldEnd, 111}},
        {ShiftId(kFrontAlong, kDistanceRange),
         u"FrontTopBottomInfo",
         kText,
         {kRange, 99, kEnd, 107}},
        {kBackCaption, u"BackSideStatic", kText, {24, 121, kEnd, 129}},
        {ShiftId(kBackAcross, kToStart),
         u"ShiftBackLeftRadio",
         MakeDirection<kBackAcross, kToStart>,
         {36, 134, kColumn, 144}},
        {ShiftId(kBackAcross, kToEnd),
         u"ShiftBackRightRadio",
         MakeDirection<kBackAcross, kToEnd>,
         {36, 147, kColumn, 157}},
        {ShiftId(kBackAcross, kDistance),
         u"BackLeftRightSpin",
         MakeLength<kBackAcross>,
         {kColumn, 137, kFieldEnd, 152}},
        {ShiftId(kBackAcross, kDistanceRange),
         u"BackLeftRightInfo",
         kText,
         {kRange, 140, kEnd, 148}},
        {ShiftId(kBackAlong, kToStart),
         u"ShiftBackTopRadio",
         MakeDirection<kBackAlong, kToStart>,
         {36, 162, kColumn, 172}},
        {ShiftId(kBackAlong, kToEnd),
         u"ShiftBackBottomRadio",
         MakeDirection<kBackAlong, kToEnd>,
         {36, 175, kColumn, 185}},
        {ShiftId(kBackAlong, kDistance),
         u"BackTopBottomSpin",
         MakeLength<kBackAlong>,
         {kColumn, 165, kFieldEnd, 180}},
        {ShiftId(kBackAlong, kDistanceRange),
         u"BackTopBottomInfo",
         kText,
         {kRange, 168, kEnd, 176}},
    };
    return kRows;
}

bool CManualMarginDlg::HasRow(BYTE id) const {
    // Both boxes go together, as one model flag hides them.
    return m_hasSameSides || (id != kBindingSame && id != kShiftSame);
}

// The rows below a missing one move up.
void CManualMarginDlg::CreateRows(const RECT& area) {
    // A missing box leaves 15 units: kFrontWidth moves from 81 to 66, where kBindingSame would
    // have been. Rows are chosen by ID and not by their place in the table, so the IDs of rows
    // below a box must stay above kBindingSame.
    const RECT moved = m_hasSameSides ? area : Moved(area, 0, -DLUToPixelsY(kSameSidesHeight));
    for (const SettingRow& row : GetRows())
        if (HasRow(row.id)) CreateRow(row, row.id > kBindingSame ? moved : area);
}
