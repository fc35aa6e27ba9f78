/*
 * Joins a check box and a details button over a value that the derived class holds. Both controls
 * are drawn from IsOn, GetState and the stored m_hasDetails; clicks change the value through
 * SwitchOn or EditDetails and are then reported.
 */
#include "features/finishing/check_with_dialog.h"

std::span<const SettingRow> CFeatureCheckButton::GetRows() const {
    static constexpr Edge kButtonLeft = kRight - 50;
    static constexpr SettingRow kRows[] = {
        {kSwitch, u"*", kInto<&CFeatureCheckButton::m_switch>, {0, 3, kButtonLeft, 13}},
        {kDetails, u"*Button", kButton, {kButtonLeft, 0, kRight, 14}},
    };
    return kRows;
}

bool CFeatureCheckButton::UpdateState(IDevMode* settings) {
    // Comes first, because ShowSwitch reads the state that this call sets.
    const bool hasChanged = CFeature::UpdateState(settings);
    if (settings) ShowSwitch(settings);
    return hasChanged;
}

// Details of a setting that can't be changed can still be looked at.
void CFeatureCheckButton::ShowSwitch(IDevMode* settings) {
    // Kept for OnSwitch, which has no settings at hand when it shows the controls again.
    m_hasDetails = HasDetails(settings);
    ShowSwitch();
}

void CFeatureCheckButton::ShowSwitch() {
    const bool isFree = GetState() != kStateDisabled;
    m_switch.SetCheck(IsOn());
    EnableWindow(m_switch, isFree);
    EnableWindow(GetControl(kDetails), m_hasDetails && (IsOn() || !isFree));
    // The button is off only because the box isn't checked, so the tooltip explains that. In other
    // cases the explanation is emptied.
    const bool isWaiting = m_hasDetails && isFree && !IsOn();
    ExplainControls({kDetails},
                    isWaiting ? LoadMessageText(u"ButtonDisabledForUncheckedTooltip") : u"");
}

BOOL CFeatureCheckButton::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                               LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CFeatureCheckButton::OnSwitch>(kSwitch, BN_CLICKED),
        CommandTo<&CFeatureCheckButton::OnDetails>(kDetails, BN_CLICKED),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeature::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CFeatureCheckButton::OnSwitch() {
    SwitchOn(m_switch.IsChecked());
    // After SwitchOn, since the button follows the new IsOn().
    ShowSwitch();
    ReportChange();
}

void CFeatureCheckButton::OnDetails() {
    if (EditDetails()) ReportChange();
}
