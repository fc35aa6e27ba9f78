#include "features/device/power_save.h"

#include "core/arrays.h"

std::span<const SettingRow> CFeaturePowerSave::GetRows() const {
    using Self = CFeaturePowerSave;
    static constexpr SettingRow kRows[] = {
        {kSwitch, u"*", kInto<&Self::m_switch>, {0, 0, kRight, 10}},
        {kDelay, u"TimeDelayCombo", kInto<&Self::m_delay>, {12, 13, 112, 27}},
        {kDelayText, u"TimeDelay", kText, {115, 16, kRight, 24}},
    };
    return kRows;
}

// Without a delay there is nothing to switch on, and no control.
bool CFeaturePowerSave::OnCreate(IDevMode* working) {
    CCoreArrayEx<LONGLONG> delays;
    working->GetVisibleOptions(GetFeatureId(), &delays);
    if (delays.IsEmpty()) return false;
    CFeatureOf::OnCreate(working);
    m_delay.FillWithValues(GetConfigurator(), GetFeatureId(), delays);
    return true;
}

// A delay that isn't offered shows as off.
WORD CFeaturePowerSave::FitToOffer(WORD delay, IDevMode* settings) const {
    CCoreArrayEx<LONGLONG> delays;
    if (delay != 0) settings->GetVisibleOptions(GetFeatureId(), &delays);
    return delays.Contains(delay) ? delay : WORD{0};
}

// The first delay is proposed to those who switch power saving on.
void CFeaturePowerSave::ShowValue(IDevMode*) {
    const bool isOn = m_value != 0 && m_delay.SelectItemByData(m_value) >= 0;
    if (!isOn) m_delay.SetCurSel(0);
    m_switch.SetCheck(isOn);
    EnableDelay();
}

void CFeaturePowerSave::EnableDelay() {
    if (GetState() == kStateDisabled) return;
    for (const BYTE id : {kDelay, kDelayText}) EnableWindow(GetControl(id), m_switch.IsChecked());
}

bool CFeaturePowerSave::UpdateState(IDevMode* settings) {
    const bool hasChanged = CFeatureOf::UpdateState(settings);
    EnableDelay();
    m_delay.UpdateAllItemStates(settings, GetFeatureId());
    return hasChanged;
}

BOOL CFeaturePowerSave::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                             LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CFeaturePowerSave::OnSwitch>(kSwitch, BN_CLICKED),
        CommandTo<&CFeaturePowerSave::OnDelay>(kDelay, CBN_SELCHANGE),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureOf::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CFeaturePowerSave::OnSwitch() {
    EnableDelay();
    Choose(m_switch.IsChecked() ? GetSelectedWord(m_delay) : WORD{0});
}

void CFeaturePowerSave::OnDelay() {
    Choose(GetSelectedWord(m_delay));
}
