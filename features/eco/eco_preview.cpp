#include "features/eco/eco_preview.h"

#include "core/arrays.h"
#include "framework/link_notice.h"
#include "platform/windows/input.h"

std::span<const SettingRow> CFeatureEcoPreview::GetRows() const {
    static constexpr Edge kButtonLeft = kRight - 50;
    static constexpr SettingRow kRows[] = {
        {kSwitch, u"*", kInto<&CFeatureEcoPreview::m_switch>, {0, 3, kButtonLeft, 13}},
        {kGuide, u"EcoPreviewGuideButton", kButton, {kButtonLeft, 0, kRight, 14}},
    };
    return kRows;
}

// Some models have a richer preview than the usual one.
DWORD CFeatureEcoPreview::GetKind(bool isOn) const {
    if (!isOn) return 0;
    return HasModelFlag(u"FPPT") ? 2 : 1;
}

void CFeatureEcoPreview::ShowValue(IDevMode*) {
    if (m_value == 1) m_value = m_hovered = GetKind(true);
    m_switch.SetCheck(m_value != 0);
}

bool CFeatureEcoPreview::UpdateState(IDevMode* settings) {
    const bool hasChanged = CFeatureOf::UpdateState(settings);
    if (!settings) return hasChanged;
    CCoreArrayEx<FeatureReason> reasons;
    settings->GetFeatureState(GetFeatureId(), &reasons, kAllChecks);
    const bool canInstall = GetState() == kStateDisabled &&
                            reasons.Contains(kReasonNoNetFramework) &&
                            !reasons.Contains(kReasonSystemNotSupportNetFramework);
    EnableWindow(GetControl(kGuide), canInstall);
    ShowControl(kGuide, canInstall);
    return hasChanged;
}

BOOL CFeatureEcoPreview::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                              LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CFeatureEcoPreview::OnSwitch>(kSwitch, BN_CLICKED),
        CommandTo<&CFeatureEcoPreview::OnGuide>(kGuide, BN_CLICKED),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureOf::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CFeatureEcoPreview::OnSwitch() {
    Choose(GetKind(m_switch.IsChecked()));
}

void CFeatureEcoPreview::OnGuide() {
    CLinkNotice(GetConfigurator(), GetID(),
                {u"EcoPreviewDialogCaption", u"EcoPreviewDialogStaticExplanationNote",
                 u"EcoPreviewDialogEditboxLinkToNetFramework"})
        .Show(GetActiveWindow());
}
