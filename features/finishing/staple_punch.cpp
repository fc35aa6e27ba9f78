/*
 * Shows a finishing setting as one or two lists and turns the user's choices into a record of kind
 * and position. The constructor settles which features the lists stand for, and a position id of 0
 * then drops the second list from rows, height, filling and updates alike. Choices and hovering
 * both build a whole record from m_value with one member replaced, so the other member is kept.
 * The position list can be used only while a kind other than 0 is set, which is why
 * EnablePosition() runs again after a value is shown, the state is updated or a kind is chosen.
 */
#include "features/finishing/staple_punch.h"

#include "features/finishing/staple_punch_core.h"

namespace {

// Takes just the options the settings report as visible, so the list may be shorter than what the
// model describes.
void FillWithOffers(CFComboBox& list, IConfigurator* configurator, DWORD id, IDevMode* settings) {
    CCoreArrayEx<LONGLONG> values;
    settings->GetVisibleOptions(id, &values);
    list.FillWithValues(configurator, id, values);
}

}  // namespace

// The base gets the kind's id even if featureId is the second id of the setting. That second id
// yields position 0, so such an instance shows the kind alone.
CFeatureComboCombo::CFeatureComboCombo(IConfigurator* configurator, DWORD featureId)
    : CFeatureOf(configurator, FindKindAndPosition(configurator, featureId).kind),
      m_positionId(FindKindAndPosition(configurator, featureId).position) {}

// Both ids of a setting have their controls described by the same names.
std::span<const SettingRow> CFeatureComboCombo::GetRows() const {
    using Self = CFeatureComboCombo;
    static constexpr Place kFirst = {kColumn, 0, kRight, 14};
    // Starts 5 units below the first list and is indented by 12, as is its caption. Its bottom,
    // 33, and that of kFirst, 14, are the two heights GetHeight() returns, so change them
    // together.
    static constexpr Place kSecond = {kColumn + 12, 19, kRight, 33};
    static constexpr SettingRow kStaples[] = {
        {kKind, u"StaplerCombo", kInto<&Self::m_kind>, kFirst, {kKindCaption, u"StaplerStatic"}},
        {kPosition,
         u"StaplePositionCombo",
         kInto<&Self::m_position>,
         kSecond,
         {kPositionCaption, u"StaplePositionStatic", 12}},
    };
    static constexpr SettingRow kHoles[] = {
        {kKind,
         u"HolePunchingCombo",
         kInto<&Self::m_kind>,
         kFirst,
         {kKindCaption, u"HolePunchingStatic"}},
        {kPosition,
         u"HolePunchingPositionCombo",
         kInto<&Self::m_position>,
         kSecond,
         {kPositionCaption, u"HolePunchingPositionStatic", 12}},
    };
    // One comparison is enough, since the constructor has already replaced a second id by the
    // first.
    return GetFeatureId() == kFeatureStapler ? kStaples : kHoles;
}

// Only the list is asked about here: its caption is part of the same row.
bool CFeatureComboCombo::HasRow(BYTE id) const {
    return id != kPosition || m_positionId != 0;
}

int CFeatureComboCombo::GetHeight(IDevMode*) {
    return m_positionId != 0 ? 33 : 14;
}

bool CFeatureComboCombo::OnCreate(IDevMode* working) {
    CFeatureOf::OnCreate(working);
    FillWithOffers(m_kind, GetConfigurator(), GetFeatureId(), working);
    if (m_positionId != 0) FillWithOffers(m_position, GetConfigurator(), m_positionId, working);
    return true;
}

void CFeatureComboCombo::ShowValue(IDevMode*) {
    m_kind.SelectItemByData(m_value.Kind);
    if (m_positionId != 0) m_position.SelectItemByData(m_value.Position);
    EnablePosition();
}

// Without staples or holes there is no edge to choose.
void CFeatureComboCombo::EnablePosition() {
    // A disabled feature is left alone, or a kind other than 0 would enable the position of a
    // setting that can't be changed.
    if (m_positionId == 0 || GetState() == kStateDisabled) return;
    // Caption and list change together, and their tooltips with them.
    for (const BYTE id : {kPositionCaption, kPosition}) {
        EnableWindow(GetControl(id), m_value.Kind != 0);
        GetToolTips()->ShowTool(GetControl(id), m_value.Kind != 0);
    }
}

bool CFeatureComboCombo::UpdateState(IDevMode* settings) {
    const bool hasChanged = CFeatureOf::UpdateState(settings);
    // Without settings there is nothing to check the selected items against, so only the base's
    // result counts.
    if (!settings) return hasChanged;
    // Follows the base's update because it depends on GetState().
    EnablePosition();
    m_kind.UpdateSelectedItemState(settings, GetFeatureId());
    if (m_positionId != 0) m_position.UpdateSelectedItemState(settings, m_positionId);
    return hasChanged;
}

BOOL CFeatureComboCombo::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                              LPARAM lParam, LRESULT& result, DWORD mapId) {
    // OnKindChosen is virtual, so this entry also reaches the override in CFeatureStapler.
    // Messages the map doesn't handle go on to the base.
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CFeatureComboCombo::OnKindDropDown>(kKind, CBN_DROPDOWN),
        CommandTo<&CFeatureComboCombo::OnKindChosen>(kKind, CBN_SELCHANGE),
        CommandTo<&CFeatureComboCombo::OnPositionDropDown>(kPosition, CBN_DROPDOWN),
        CommandTo<&CFeatureComboCombo::OnPositionChosen>(kPosition, CBN_SELCHANGE),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureOf::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CFeatureComboCombo::OnKindDropDown() {
    // The states of all items are brought up to date only when the list opens; at other times the
    // selected item is enough.
    m_kind.UpdateAllItemStates(GetWorkingDevMode(), GetFeatureId());
}

void CFeatureComboCombo::OnPositionDropDown() {
    m_position.UpdateAllItemStates(GetWorkingDevMode(), m_positionId);
}

void CFeatureComboCombo::OnKindChosen() {
    // The position is passed on unchanged even with kind 0, so it is still there when a kind is
    // chosen again.
    Choose({GetSelectedWord(m_kind), m_value.Position});
    m_kind.UpdateSelectedItemState(GetWorkingDevMode(), GetFeatureId());
    // Must follow Choose(), as it goes by the kind in m_value.
    EnablePosition();
}

void CFeatureComboCombo::OnPositionChosen() {
    Choose({m_value.Kind, GetSelectedWord(m_position)});
    m_position.UpdateSelectedItemState(GetWorkingDevMode(), m_positionId);
}

void CFeatureComboCombo::OnHover(UINT code) {
    // Starts from the current value, so that hovering over a position keeps the chosen kind, and
    // the reverse. The high word of the code is the item's index in the list: 2 there offers the
    // data of the third item.
    StaplerData offered = m_value;
    if (LocalId(code) == kKind)
        offered.Kind = static_cast<WORD>(m_kind.GetItemData(HIWORD(code)));
    else
        offered.Position = static_cast<WORD>(m_position.GetItemData(HIWORD(code)));
    Hover(offered);
}

void CFeatureComboCombo::OnHoverLeave(UINT) {
    // Goes back to the chosen value, as nothing was chosen by hovering.
    Hover(m_value);
}

void CFeatureStapler::OnKindChosen() {
    // The base goes first, so the warning comes when the new kind has already been chosen.
    CFeatureComboCombo::OnKindChosen();
    ShowStaplePositionWarning();
}
