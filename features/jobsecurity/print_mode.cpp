#include "features/jobsecurity/print_mode.h"

#include "core/arrays.h"
#include "features/jobsecurity/job_retention_core.h"
#include "features/jobsecurity/print_mode_dialog.h"
#include "framework/page_interface.h"
#include "interfaces/configurator_interface.h"
#include "platform/windows/input.h"

namespace {

enum : BYTE { kCaption = 11, kKind };

constexpr int kHeight = 14;

}  // namespace

// A printer that offers no kinds of job needs no list.
int CFeaturePrintMode::GetHeight(IDevMode* working) {
    CCoreArrayEx<std::int64_t> kinds;
    working->GetVisibleOptions(GetFeatureId(), &kinds);
    return kinds.IsEmpty() ? 0 : kHeight;
}

std::span<const SettingRow> CFeaturePrintMode::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kKind,
         u"PrintModeCombo",
         kInto<&CFeaturePrintMode::m_kind>,
         {kColumn, 0, kRight, kHeight},
         {kCaption, u"PrintModeStatic"}},
    };
    return kRows;
}

void CFeaturePrintMode::ShowValue(IDevMode* settings) {
    FillKinds(settings);
}

// A setting that the administrator has fixed can still be completed, within its kind or those that
// are left.
bool CFeaturePrintMode::IsFixed(IDevMode* settings) {
    CCoreArrayEx<FeatureReason> reasons;
    return settings->GetFeatureState(GetFeatureId(), &reasons, kAllChecks) == kStateDisabled &&
           reasons.Contains(kReasonPreinstalledFeature);
}

bool CFeaturePrintMode::CanKeep(IDevMode* settings, WORD kind) {
    if (kind == m_value.Mode) return true;
    return !(GetConfigurator()->GetCapabilityFlags() & kCapabilityLockMode) &&
           settings->TryFeatureValue(GetFeatureId(), kind, nullptr) != kValueRefused;
}

void CFeaturePrintMode::FillKinds(IDevMode* settings) {
    CCoreArrayEx<std::int64_t> kinds;
    settings->GetVisibleOptions(GetFeatureId(), &kinds);
    if (IsFixed(settings))
        for (int i = kinds.GetSize(); i-- > 0;)
            if (!CanKeep(settings, static_cast<WORD>(kinds[i]))) kinds.RemoveAt(i);
    m_kind.FillWithValues(GetConfigurator(), GetFeatureId(), kinds);
    m_kind.SelectItemByData(m_value.Mode);
}

bool CFeaturePrintMode::UpdateState(IDevMode* settings) {
    const bool hasChanged = CFeatureOf::UpdateState(settings);
    if (!settings) return hasChanged;
    FillKinds(settings);
    if (GetState() != kStateDisabled) return hasChanged;
    // The reason can change while the state stays.
    const bool isFixed = IsFixed(settings);
    EnableControls(isFixed);
    if (isFixed) SetFeatureAreaTooltip(GetPage(), this, nullptr);
    return hasChanged;
}

BOOL CFeaturePrintMode::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                             LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CFeaturePrintMode::OnDropDown>(kKind, CBN_DROPDOWN),
        CommandTo<&CFeaturePrintMode::OnSelectionChanged>(kKind, CBN_SELCHANGE),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureOf::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CFeaturePrintMode::OnDropDown() {
    m_kind.UpdateAllItemStates(GetWorkingDevMode(), GetFeatureId());
}

// A kind that the other settings refuse asks for nothing: the page says why it can't be.
void CFeaturePrintMode::OnSelectionChanged() {
    if (m_kind.GetCurSel() < 0) return;
    PrintModeData job = m_value;
    job.Mode = GetSelectedWord(m_kind);
    if (job.Mode != kJobNormal &&
        GetWorkingDevMode()->TryFeatureValue(GetFeatureId(), job.Mode, nullptr) != kValueRefused &&
        !CPrintModeDlg(GetConfigurator(), GetWorkingDevMode(), job).Run(GetActiveWindow())) {
        m_kind.SelectItemByData(m_value.Mode);
        return;
    }
    if (!IsKeptInBox(job.Mode)) job.StoreFlag = 0;
    Choose(job);
    m_kind.SelectItemByData(m_value.Mode);
    m_kind.UpdateSelectedItemState(GetWorkingDevMode(), GetFeatureId());
}
