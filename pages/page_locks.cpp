// Lock mode: an administrator fixes settings, and each has a box beside it for that.
#include <algorithm>

#include "core/dev_mode_services.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "pages/feature_kinds.h"
#include "pages/page.h"
#include "platform/window_library/control_wrappers.h"
#include "printer/model_records.h"

IFeature* CPage::FindLockedFeature(HWND box) const {
    const auto found =
        std::ranges::find_if(m_lockBoxes, [&](const auto& entry) { return entry.second == box; });
    return found == m_lockBoxes.end() ? nullptr : found->first;
}

// The administrator's accounting has no box of its own.
void CPage::SetLock(DWORD featureId, bool isLocked) {
    m_data.SetFeatureLock(featureId, isLocked);
    if (featureId == kFeatureJobAccounting)
        m_data.SetFeatureLock(kFeatureAdminJobAccounting, isLocked);
}

void CPage::OnLockBoxClicked(WORD, WORD, HWND box) {
    IFeature* feature = FindLockedFeature(box);
    if (!feature) return;
    SetLock(feature->GetFeatureId(), CButton(box).IsChecked());
    feature->UpdateState(m_data.GetWorking());
    RefreshPageControls();
}

void CPage::UpdateLockBoxes() {
    for (const auto& [feature, box] : m_lockBoxes) {
        const DWORD id = feature->GetFeatureId();
        // Only one of the two ways to print both sides is in use.
        if (id == kFeatureDuplex || id == kFeatureDuplexManual)
            ShowWindow(box, m_data.GetWorking()->GetDuplexFeatureId() == id ? SW_SHOW : SW_HIDE);
        const ConfigElement* element = GetConfigurator()->GetFeatureNode(id);
        if (!element && id == kFeatureJobAccounting)
            element = GetConfigurator()->GetFeatureNode(kFeatureAdminJobAccounting);
        if (element) CButton(box).SetCheck(element->GetBoolAttribute(u"LOCK"));
    }
}

// Unlocks everything, also what no page shows, and goes back to the printer's defaults.
void CPage::OnResetAll() {
    if (!IsLockMode()) return;
    for (const DWORD id : m_data.GetFeatureIds())
        if (!IsSecondOfPair(id)) SetLock(id, false);
    UpdateLockBoxes();
    Refresh();
    const CDevModeHolder defaults(AcquireDefaultDevMode(GetConfigurator()));
    if (!defaults) return;
    ApplyDevModeData(GetConfigurator(), defaults.Get(), false);
    LoadDevMode(defaults.Get());
}

// Locks work at once, so a Cancel has to take them back.
bool CPage::OnQueryCancel() {
    if (IsLockMode()) {
        m_data.m_wasApplied = false;
        m_data.RestoreFeatureLocks();
    }
    return true;
}
