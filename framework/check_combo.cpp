/*
 * Lets the user set one number, in a drop-down list or with a check box. UseComboBox picks the
 * form, and the rows, height, display and hovering follow it, so its answer must not change once
 * the controls exist. It depends on the offered values, which is why GetHeight and OnCreate load
 * them before asking. What the user picks goes to Choose; what the mouse rests on goes to Hover,
 * until leaving brings m_value back.
 */
#include "framework/check_combo.h"

#include "framework/check_combo_core.h"
#include "platform/windows/window_place.h"

namespace {

enum : BYTE { kCaption = 11, kCombo, kCheck };

// Dialog units.
constexpr int kComboHeight = 14;
constexpr int kCheckHeight = 10;
constexpr int kMarkGap = 2;

}  // namespace

CFeatureCheckCombo::CFeatureCheckCombo(IConfigurator* configurator, DWORD featureId)
    : CFeatureOf(configurator, featureId),
      m_checkBoxWanted(IsCheckBoxWanted(configurator, featureId)) {}

std::span<const SettingRow> CFeatureCheckCombo::GetRows() const {
    // Both tables are static because the returned span only points at them.
    static constexpr SettingRow kComboRow[] = {
        {kCombo, u"*Combo", kInto<&CFeatureCheckCombo::m_combo>, {kColumn}, {kCaption, u"*Static"}},
    };
    static constexpr SettingRow kCheckRow[] = {
        {kCheck, u"*", kInto<&CFeatureCheckCombo::m_check>, {}},
    };
    return UseComboBox() ? std::span(kComboRow) : std::span(kCheckRow);
}

bool CFeatureCheckCombo::UseComboBox() const {
    return ShowsAsComboBox(m_values ? m_values->GetSize() : 0, m_checkBoxWanted);
}

void CFeatureCheckCombo::LoadValues(IDevMode* settings) {
    // The list is put in place before it is filled, so even an empty answer isn't asked for again.
    // Null settings leave the question open for a later call.
    if (!m_values && settings) settings->GetVisibleOptions(GetFeatureId(), &m_values.emplace());
}

int CFeatureCheckCombo::GetHeight(IDevMode* working) {
    LoadValues(working);
    return UseComboBox() ? kComboHeight : kCheckHeight;
}

bool CFeatureCheckCombo::OnCreate(IDevMode* working) {
    LoadValues(working);
    CFeatureOf::OnCreate(working);
    if (UseComboBox()) {
        // The list form needs at least one value, so m_values is set here. An override of
        // UseComboBox that says true has to make sure of that itself.
        m_combo.FillWithValues(GetConfigurator(), GetFeatureId(), *m_values);
        return true;
    }
    RECT place = GetArea();
    // The mark takes what is left of the area behind the check box, so the box must already stand
    // in its place.
    place.left = RectInParent(m_check).right + DLUToPixelsX(kMarkGap);
    m_ecoMark.Create({GetOwnerWindow()}, {}, place, 0);
    m_ecoMark.SetIcon(LoadIconImage(kEcoLeafIcon, IconStore::Module));
    ShowWindow(m_ecoMark, SW_HIDE);
    return true;
}

// A check box stands for the two values that are offered, else for 0 and 1.
WORD CFeatureCheckCombo::GetCheckValue(bool checked) const {
    // The tick is the index: if 3 and 7 are offered, an empty box means 3 and a ticked one 7.
    return static_cast<WORD>(IsOnOff() ? (*m_values)[checked] : checked);
}

bool CFeatureCheckCombo::IsOnOff() const {
    return m_values && m_values->GetSize() == 2;
}

void CFeatureCheckCombo::ShowValue(IDevMode*) {
    if (UseComboBox()) {
        m_combo.SelectItemByData(m_value);
        m_combo.UpdateSelectedItemState(GetWorkingDevMode(), GetFeatureId());
    } else if (!IsOnOff()) {
        m_check.SetCheck(m_value != 0);
    } else if (const int index = m_values->Find(m_value); index >= 0) {
        m_check.SetCheck(index == 1);
    }
}

bool CFeatureCheckCombo::UpdateState(IDevMode* settings) {
    // The result is the base's alone: a mark that appears or goes isn't reported as a change.
    const bool hasChanged = CFeatureOf::UpdateState(settings);
    const bool isRuled =
        settings && settings->IsEcoPrintingOn() && GetState() != kStateHidden &&
        settings->TryFeatureValue(GetFeatureId(), m_value, nullptr) == kValueRuledByEco;
    ShowWindow(m_ecoMark, isRuled ? SW_SHOW : SW_HIDE);
    return hasChanged;
}

BOOL CFeatureCheckCombo::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                              LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CFeatureCheckCombo::OnDropDown>(kCombo, CBN_DROPDOWN),
        CommandTo<&CFeatureCheckCombo::OnSelectionChanged>(kCombo, CBN_SELCHANGE),
        CommandTo<&CFeatureCheckCombo::OnCheck>(kCheck, BN_CLICKED),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureOf::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CFeatureCheckCombo::OnDropDown() {
    // The other items are brought up to date only when the list opens; elsewhere the selected one
    // is enough.
    m_combo.UpdateAllItemStates(GetWorkingDevMode(), GetFeatureId());
}

void CFeatureCheckCombo::OnSelectionChanged() {
    Choose(GetSelectedWord(m_combo));
    m_combo.UpdateSelectedItemState(GetWorkingDevMode(), GetFeatureId());
}

void CFeatureCheckCombo::OnCheck() {
    // The box is read as it stands after the click, while OnHover has to negate it because no
    // click has happened yet.
    Choose(GetCheckValue(m_check.IsChecked()));
}

// A check box offers what a click would do.
void CFeatureCheckCombo::OnHover(UINT code) {
    // In the list form the high word of the code is the row under the mouse.
    Hover(UseComboBox() ? static_cast<WORD>(m_combo.GetItemData(HIWORD(code)))
                        : GetCheckValue(!m_check.IsChecked()));
}

void CFeatureCheckCombo::OnHoverLeave(UINT) {
    Hover(m_value);
}
