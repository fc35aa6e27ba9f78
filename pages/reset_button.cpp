#include "pages/reset_button.h"

#include <algorithm>

#include "core/owned_lists.h"
#include "framework/questions.h"
#include "interfaces/dev_mode_interface.h"
#include "pages/feature_kinds.h"
#include "pages/page.h"
#include "platform/text/wide_string.h"
#include "printer/feature_names.h"

void CResetButton::Create(const RECT& place) {
    m_button = CreateControl(ControlKind::PushButton, GetPage().GetControlParent(),
                             GetDescription(), place, GetIndex());
    EnableWindow(m_button, FALSE);
    CollectFeatures();
}

void CResetButton::CollectFeatures() {
    const auto add = [this](DWORD featureId) {
        if (GetPage().GetData().FindComparer(featureId) &&
            std::ranges::find(m_featureIds, featureId) == m_featureIds.end())
            m_featureIds.push_back(featureId);
    };
    if (!m_range.onlyPopups)
        for (IFeature* feature : GetPage().CollectFeatures(m_range.first, m_range.last))
            add(feature->GetFeatureId());
    IConfigurator* configurator = GetPage().GetConfigurator();
    for (const std::u16string& popup : GetPage().CollectPopupIds(m_range.first, m_range.last)) {
        AutoTextList names(configurator);
        configurator->GetPageFeatureNames(names.Receive(), popup.c_str(), true);
        for (const CString& name : names) add(GetBlockId(FindFeatureIdByName(name)));
    }
}

bool CResetButton::CanReset(DWORD featureId) const {
    IDevMode* working = GetPage().GetWorkingDevMode();
    return working->GetFeatureState(featureId, nullptr, kAllChecks) != kStateDisabled;
}

void CResetButton::UpdateState() {
    CCommonPageData& data = GetPage().GetData();
    Enable(m_button, std::ranges::any_of(m_featureIds, [&](DWORD id) {
               const std::u16string change =
                   data.FindComparer(id)->Compare(data.GetDefaults(), data.GetWorking());
               return !change.empty() && CanReset(id);
           }));
}

void CResetButton::OnClicked() {
    const int answer = ShowQuestion(GetPage().GetConfigurator(), GetPage().GetPageWindow(),
                                    GetPage().GetPageText(GetName() + u" Confirmation Text"),
                                    GetPage().GetPageText(GetName() + u" Confirmation Title"));
    if (answer != IDYES) return;
    // A setting may become free when the one before it is back at its default.
    const CCommonPageData& data = GetPage().GetData();
    for (const DWORD id : m_featureIds)
        if (CanReset(id)) CopyControlData(id, data.GetWorking(), data.GetDefaults());
    GetPage().OnDataChangedEx(nullptr, m_featureIds);
}
