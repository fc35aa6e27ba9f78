#include "features/device/power_save.h"

#include <algorithm>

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

bool CFeaturePowerSave::OnCreate(IDevMode* working) {
    CFeatureOf::OnCreate(working);
    CCoreArrayEx<LONGLONG> delays;
    working->GetVisibleOptions(GetFeatureId(), &delays);
    m_delay.FillWithValues(GetConfigurator(), GetFeatureId(), delays);
    return true;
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
    const LONGLONG delay = m_switch.IsChecked() ? m_delay.GetSelectedItemData() : 0;
    Choose(static_cast<WORD>(std::max<LONGLONG>(delay, 0)));  // none is offered
}

void CFeaturePowerSave::OnDelay() {
    Choose(static_cast<WORD>(m_delay.GetSelectedItemData()));
}
