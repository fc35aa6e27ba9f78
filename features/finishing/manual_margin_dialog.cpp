/*
 * Edits the margin in a dialog that shows the rows of one kind at a time, binding or image shift,
 * next to a preview. The dialog works on its own copy of the data: a change by the user goes into
 * the copy, the back follows the front where both are to be the same, and then the affected
 * controls and the preview are brought up to date. Several methods rely on consecutive control
 * IDs. OK hands the copy to the caller if the settings allow changes.
 */
#include "features/finishing/manual_margin_dialog.h"

#include "blocks/block_access.h"
#include "core/arrays.h"
#include "platform/drawing/regions.h"
#include "platform/windows/message_loop.h"
#include "printer/feature_names.h"
#include "settings/states/conflict_messages.h"

namespace {

// Dialog units.
constexpr SIZE kSize = {375, 190};
// 15 units less than kSize has, the height of the row that is missing.
constexpr int kSizeWithoutSameSides = 175;
constexpr int kPreviewLeft = 255;

constexpr std::u16string_view kEdges[] = {u"Left", u"Right", u"Top"};  // by BindingPosition

}  // namespace

struct CManualMarginDlg::Length {
    BYTE field;
    BYTE range;
    LPCWSTR rangeInMillimetres;
    LPCWSTR rangeInInches;
    WORD ManualMarginData::*value;
};
// The index is that of m_lengths: first the shifts in the order of ShiftAxis, then the widths for
// the binding. ShowLengths takes every index below kShiftAxisCount for a shift, so further lengths
// belong at the end.
constexpr CManualMarginDlg::Length CManualMarginDlg::kLengths[kLengthCount] = {
    {ShiftId(kFrontAcross, kDistance), ShiftId(kFrontAcross, kDistanceRange), u"FrontLeftRightInfo",
     u"FrontLeftRightInfoInch", &ManualMarginData::FrontHorizontal},
    {ShiftId(kFrontAlong, kDistance), ShiftId(kFrontAlong, kDistanceRange), u"FrontTopBottomInfo",
     u"FrontTopBottomInfoInch", &ManualMarginData::FrontVertical},
    {ShiftId(kBackAcross, kDistance), ShiftId(kBackAcross, kDistanceRange), u"BackLeftRightInfo",
     u"BackLeftRightInfoInch", &ManualMarginData::BackHorizontal},
    {ShiftId(kBackAlong, kDistance), ShiftId(kBackAlong, kDistanceRange), u"BackTopBottomInfo",
     u"BackTopBottomInfoInch", &ManualMarginData::BackVertical},
    {kFrontWidth, kFrontWidthRange, u"BindFrontInfo", u"BindFrontInfoInch",
     &ManualMarginData::BindingFront},
    {kBackWidth, kBackWidthRange, u"BindBackInfo", u"BindBackInfoInch",
     &ManualMarginData::BindingBack},
};

// Lengths are in the unit that the preview of the layout has.
CManualMarginDlg::CManualMarginDlg(IConfigurator* configurator, ManualMarginData& margin,
                                   IDevMode* settings)
    : CFeatureDialog(configurator, FeatureIdNameMap::GetName(kFeatureManualMargin)),
      m_result(margin),
      m_margin(margin),
      m_settings(settings),
      m_hasSameSides(!HasModelFlag(configurator, kFeatureManualMargin, u"HIDEFRONTBACKDIFMARGIN")) {
    m_margin.Inch = ReadBlock<WORD>(settings, kFeaturePreviewLayout);
}

bool CManualMarginDlg::Run(HWND parent) {
    const SIZE size = {kSize.cx, m_hasSameSides ? kSize.cy : kSizeWithoutSameSides};
    return DoModal(size, parent, DialogButtons::OkCancelHelp) == IDOK && m_isChangeable;
}

bool CManualMarginDlg::HasDetails(IDevMode* settings) {
    CCoreArrayEx<LONGLONG> types;
    settings->GetVisibleOptions(kFeatureManualMargin, &types);
    return !types.IsEmpty();
}

// Opening replaces what the controls can't show. That is no change for someone who may only look.
bool CManualMarginDlg::OnOK() {
    if (m_isChangeable) m_result = m_margin;
    return true;
}

// --- What is shown ---

bool CManualMarginDlg::OnInitDialog() {
    CFeatureDialog::OnInitDialog();
    SetTitle(GetControlText(u"ManualMarginDlg"));
    RECT preview = GetContentRect();
    preview.left += DLUToPixelsX(kPreviewLeft);
    m_preview.CreateInDims(m_hWnd, preview, *m_settings, *GetConfigurator());

    CCoreArrayEx<LONGLONG> types;
    m_settings->GetVisibleOptions(kFeatureManualMargin, &types);
    m_type.FillWithValues(GetConfigurator(), kFeatureManualMargin, types);
    // A kind that the model lacks becomes a binding margin, where there is one.
    if (m_type.SelectItemByData(m_margin.MarginType) < 0) m_margin.MarginType = kMarginBinding;
    SelectComboItemOrFirst(m_type, m_margin.MarginType);
    // The number of the edge is stored with its item, so OnEdge and OnHover get a BindingPosition
    // back directly.
    for (WORD edge = 0; edge < std::size(kEdges); ++edge)
        m_edge.AddItem(GetItemText(u"BindCombo", kEdges[edge]), edge);
    SelectComboItemOrFirst(m_edge, m_margin.BindingPosition);
    m_reduction.SetCheck(m_margin.BindingReduction != 0);
    m_bindingSame.SetCheck(m_margin.BindingSame != 0);
    m_shiftSame.SetCheck(m_margin.ShiftSame != 0);
    ShowLengths();
    ShowDirections();
    ShowRowsOfType();
    ShowPreview();

    CCoreArrayEx<FeatureReason> reasons;
    m_isChangeable =
        m_settings->GetFeatureState(kFeatureManualMargin, &reasons, kAllChecks) != kStateDisabled;
    // Has to come last: ShowRowsOfType enables controls by its own rules, which would unlock parts
    // of a locked dialog.
    if (!m_isChangeable) DisableAll(reasons);
    return true;
}

void CManualMarginDlg::ShowLengths() {
    const bool inches = m_margin.Inch != 0;
    const auto [min, max] = GetShiftRange(GetConfigurator());
    // Makes the data equal before the fields are filled, so that they show the front's lengths for
    // the back.
    if (m_margin.BindingSame) m_margin.BindingBack = m_margin.BindingFront;
    if (m_margin.ShiftSame) CopyShiftToBack(m_margin);
    for (int i = 0; i < kLengthCount; ++i) {
        const Length& length = kLengths[i];
        auto& field = m_lengths[i];
        field.GetRule().SetInches(inches);
        if (i < kShiftAxisCount)
            field.SetRange(min, max);
        else
            field.SetRange(0, kWidestBinding);
        field.SetBalloonTip(LoadMessageText(u"WrongInputBaloonTitle"),
                            LoadMessageText(u"WrongInputBaloonMessage"));
        // The field has its unit and range by now, and what it makes of the value goes back into
        // the margin, so that both agree.
        m_margin.*length.value = static_cast<WORD>(field.SetValue(m_margin.*length.value));
        const std::u16string range =
            GetControlText(inches ? length.rangeInInches : length.rangeInMillimetres);
        SetWindowTextW(GetControl(length.range), field.GetRule().DescribeRange(range).c_str());
    }
}

void CManualMarginDlg::ShowDirections() {
    for (int axis = 0; axis < kShiftAxisCount; ++axis) {
        const bool isToEnd = m_margin.*kShiftFields[axis].direction != 0;
        m_directions[axis][kToStart].SetCheck(!isToEnd);
        m_directions[axis][kToEnd].SetCheck(isToEnd);
    }
}

void CManualMarginDlg::ShowRowsOfType() {
    const bool isShift = m_margin.MarginType == kMarginImageShift;
    // The end is one past the last shift control. IDs from kShiftSame on belong to the shift and
    // those before it to the binding: for a binding isShift is false, so kBackWidth gives false ==
    // false and is shown.
    for (BYTE id = kEdgeCaption; id < ShiftId(kShiftAxisCount, kToStart); ++id)
        ShowControl(id, isShift == (id >= kShiftSame));
    EnableBack();
    ExplainSameSides();
}

// While the back is like the front there is nothing to set for it.
void CManualMarginDlg::EnableBack() {
    const auto enable = [this](BYTE first, BYTE last, bool isFree) {
        for (BYTE id = first; id <= last; ++id) EnableWindow(GetControl(id), isFree);
    };
    // The ranges run over consecutive IDs and so include the captions and the texts of the ranges.
    enable(kBackWidthCaption, kBackWidthRange, m_margin.BindingSame == 0);
    enable(kBackCaption, kBackCaption, m_margin.ShiftSame == 0);
    enable(ShiftId(kBackAcross, kToStart), ShiftId(kBackAlong, kDistanceRange),
           m_margin.ShiftSame == 0);
}

// The settings know the answer only for the margin that they hold.
void CManualMarginDlg::ExplainSameSides() {
    if (!m_hasSameSides) return;
    const auto stored = ReadBlock<ManualMarginData>(m_settings, kFeatureManualMargin);
    ManualMarginData tried = stored;
    // For the question below, the stored margin gets the kind chosen in the dialog, because a
    // refusal can depend on it; the other values stay as stored.
    tried.MarginType = m_margin.MarginType;
    WriteBlock(m_settings, kFeatureManualMargin, tried);
    const bool isShift = m_margin.MarginType == kMarginImageShift;
    CCoreArrayEx<FeatureReason> reasons;
    // The value 0 means sides that may differ. If it is refused, the box can't be cleared, so it
    // is disabled and explains why.
    const bool isFixed = m_settings->TryFeatureValue(isShift ? kFieldShiftSame : kFieldBindingSame,
                                                     0, &reasons) == kValueRefused;
    // Puts the stored margin back, so that the trial doesn't outlast the question, even if the
    // user cancels.
    WriteBlock(m_settings, kFeatureManualMargin, stored);

    // Other controls lie where the hidden box is.
    ExplainControls({isShift ? kBindingSame : kShiftSame}, u"");
    const BYTE id = isShift ? kShiftSame : kBindingSame;
    EnableWindow(GetControl(id), !isFixed);
    ExplainControls({id},
                    isFixed ? ComposeConflictMessage(reasons, GetConfigurator(), GetID()) : u"");
}

// --- What the user does ---

BOOL CManualMarginDlg::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                            LRESULT& result, DWORD mapId) {
    // The last two ranges overlap and are told apart by the notification: clicks come from
    // buttons, EN_CHANGE from fields. OnLength skips IDs that aren't fields.
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CManualMarginDlg::OnType>(kType, CBN_SELCHANGE),
        CommandTo<&CManualMarginDlg::OnEdge>(kEdge, CBN_SELCHANGE),
        CommandTo<&CManualMarginDlg::OnCheck>(kReduction, BN_CLICKED),
        CommandTo<&CManualMarginDlg::OnCheck>(kBindingSame, BN_CLICKED),
        CommandTo<&CManualMarginDlg::OnCheck>(kShiftSame, BN_CLICKED),
        CommandRangeTo<&CManualMarginDlg::OnDirection>(kShifts, ShiftId(kBackAlong, kDistanceRange),
                                                       BN_CLICKED),
        CommandRangeTo<&CManualMarginDlg::OnLength>(kFrontWidth,
                                                    ShiftId(kBackAlong, kDistanceRange), EN_CHANGE),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureDialog::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CManualMarginDlg::OnType() {
    m_margin.MarginType = GetSelectedWord(m_type);
    ShowRowsOfType();
    ShowPreview();
}

void CManualMarginDlg::OnEdge() {
    m_margin.BindingPosition = GetSelectedWord(m_edge);
    ShowPreview();
}

void CManualMarginDlg::OnCheck() {
    m_margin.BindingReduction = m_reduction.IsChecked();
    // Without the boxes there is nothing to read, and the stored answers stay in force.
    if (m_hasSameSides) {
        m_margin.BindingSame = m_bindingSame.IsChecked();
        m_margin.ShiftSame = m_shiftSame.IsChecked();
    }
    // ShowLengths also copies the directions to a back that follows the front, so ShowDirections
    // has to come after it.
    ShowLengths();
    ShowDirections();
    EnableBack();
    ShowPreview();
}

void CManualMarginDlg::OnDirection(WORD, WORD id, HWND) {
    // The IDs from kShifts on run axis by axis with kShiftParts each: an offset of 2 * kShiftParts
    // + 1 is kBackAcross and direction 1. The remainder is the direction itself, so kToStart has
    // to be 0.
    const int axis = (id - kShifts) / kShiftParts;
    m_margin.*kShiftFields[axis].direction = (id - kShifts) % kShiftParts;
    if (m_margin.ShiftSame) CopyShiftToBack(m_margin);
    ShowDirections();
    ShowPreview();
}

// The length that is being typed keeps its text.
void CManualMarginDlg::OnLength(WORD, WORD id, HWND) {
    // An ID without a field gives kLengthCount, the distance to the end.
    const auto typed = std::ranges::find(kLengths, id, &Length::field) - kLengths;
    if (typed == kLengthCount || !m_lengths[typed].TakeChange()) return;
    m_margin.*kLengths[typed].value = static_cast<WORD>(m_lengths[typed].GetValue());
    if (m_margin.BindingSame) m_margin.BindingBack = m_margin.BindingFront;
    if (m_margin.ShiftSame) CopyShiftToBack(m_margin);
    // Typing a length of 30 for the front across with ShiftSame set makes the back's value 30, and
    // its field follows.
    for (int i = 0; i < kLengthCount; ++i)
        if (i != typed) m_lengths[i].Follow(m_margin.*kLengths[i].value);
    ShowPreview();
}

// Check boxes and the list of types report as well, but offer nothing that the preview could show.
void CManualMarginDlg::OnHover(UINT code) {
    ManualMarginData offered = m_margin;
    // Negative for IDs before kShifts, as the subtraction is done in int. The offered change goes
    // into a copy, so m_margin remains the chosen state.
    const int part = LOWORD(code) - kShifts;
    if (LOWORD(code) == kEdge)
        offered.BindingPosition = static_cast<WORD>(m_edge.GetItemData(HIWORD(code)));
    else if (part >= 0)
        offered.*kShiftFields[part / kShiftParts].direction = part % kShiftParts;
    else
        return;
    m_preview.DrawMargins(m_margin, &offered);
}

void CManualMarginDlg::OnHoverLeave(UINT) {
    ShowPreview();
}
