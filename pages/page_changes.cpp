// The way of a change: from a control into the working settings, through validation, and on to all
// features that it concerns, on this page and on others.
#include <algorithm>
#include <utility>

#include "core/dev_mode_services.h"
#include "core/log.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "pages/change_validation.h"
#include "pages/feature_kinds.h"
#include "pages/page.h"
#include "pages/sheet_hook.h"
#include "platform/windows/input.h"
#include "platform/windows/message_loop.h"
#include "printer/feature_names.h"

namespace {

std::u16string NameOf(IFeature* feature) {
    std::u16string name;
    feature->GetFeatureName(name);
    return name;
}

}  // namespace

// --- The mouse rests on a value ---

CDevModeHolder CPage::CopyForTrial(IDevMode* source) const {
    CDevModeHolder copy = CopySettings(GetConfigurator(), source);
    if (copy) copy->SetScratchDevMode(m_data.GetScratch());
    return copy;
}

void CPage::OnDataChanging(IFeature* feature) {
    if (!feature || m_isRetired) return;
    LogFunctionLine(kInsideFunction, u"CPage::OnDataChanging", u"from %-20s", NameOf(feature));
    const CDevModeHolder trial = CopyForTrial(m_data.GetWorking());
    if (!trial) return;
    feature->SaveHoverToSettings(trial.Get());
    if (!feature->Compare(m_data.GetWorking(), trial.Get()).empty())
        ValidateDevModeChange(feature->GetFeatureId(), nullptr, trial.Get(), m_data.GetDefaults());
    for (const auto& shown : m_features)
        if (IsPreviewUpdatedFeature(shown->GetFeatureId())) shown->UpdateFromSettings(trial.Get());
}

// --- The user has chosen ---

void CPage::OnDataChangedEx(IFeature* feature, const std::vector<DWORD>& featureIds) {
    if (m_isRetired) return;
    IDevMode* working = m_data.GetWorking();
    const auto readOwnBlock = [&] {
        return feature ? ReadFeatureBlock(GetBlockId(feature->GetFeatureId()), working)
                       : std::vector<BYTE>();
    };
    if (feature) feature->SaveToSettings(working);
    const std::vector<BYTE> chosen = readOwnBlock();
    const bool isChange = !feature || !feature->Compare(m_data.GetShown(), working).empty();
    std::vector<DWORD> reported;
    if (isChange) reported = ResolveConflicts(feature);

    const bool differs = m_data.AddPendingDifferences();
    if (!isChange && !differs) return RefreshFeatures(kLoadPreviewed | kUpdatePreviewed);
    // The feature shows its choice, which may have been corrected back to what was shown before.
    if (readOwnBlock() == chosen)
        m_data.TakePending(feature);
    else
        m_data.AddPendingId(feature->GetFeatureId());
    for (const DWORD id : reported) m_data.AddPendingId(id);
    for (const DWORD id : featureIds) m_data.AddPendingId(id);
    LoadPendingFeatures();
    Refresh();
}

// Typing a number or dragging a slider is one change of many steps. What an early step has told
// must still stand there at the end.
bool CPage::IsStillChanging(const IFeature* changed) {
    const bool isSame = std::exchange(m_lastChanged, changed) == changed;
    return isSame &&
           (GetCapture() || SendMessageW(GetFocus(), WM_GETDLGCODE, 0, 0) & DLGC_HASSETSEL);
}

// Answers the features that the rules want loaded again, though their own block may be as it was.
std::vector<DWORD> CPage::ResolveConflicts(IFeature* changed) {
    LogFunctionLine(kInsideFunction, u"CPage::OnDataChangedEx", u"from %-20s",
                    changed ? NameOf(changed) : u"[NULL FEATURE]");
    if (!IsStillChanging(changed)) HideTrackingTip();  // of an earlier change
    CCoreArrayEx<CapabilityType> reported;
    std::u16string message;
    if (!UIValidationManager::ValidateUI(
            GetConfigurator(), changed ? DWORD{changed->GetFeatureId()} : 0, m_data.GetShown(),
            m_data.GetWorking(), m_data.GetDefaults(), &message, true, &reported, m_id.c_str()))
        LogText(u"\tValidateDM is false");
    else if (!message.empty())
        ShowTrackingTip(message.c_str());
    m_data.ReplaceUnofferedValues();
    return {reported.begin(), reported.end()};
}

void CPage::LoadPendingFeatures() {
    for (const auto& feature : m_features) {
        if (!m_data.TakePending(feature.get())) continue;
        LogText(u"\tCall SetData for %s", NameOf(feature.get()));
        feature->LoadFromSettings(m_data.GetWorking());
    }
}

bool CPage::ReloadPendingFeatures(DWORD) {
    if (m_isRetired) return false;
    m_data.AddPendingDifferences();
    LoadPendingFeatures();
    Refresh();
    UpdateLockBoxes();
    return true;
}

// --- Refreshing what is shown ---

void CPage::Refresh() {
    SetChanged(!m_data.RefreshChangesList().empty());
    RefreshPageControls();
    RefreshFeatures(kUpdateState | kLoadPreviewed | kUpdatePreviewed);
}

void CPage::RefreshPageControls() {
    for (const auto& control : m_controls) control->UpdateState();
}

// States depend on values, so all values come first.
void CPage::RefreshFeatures(unsigned what) {
    IDevMode* working = m_data.GetWorking();
    const auto forEach = [&](unsigned usual, unsigned previewed, auto operation) {
        for (const auto& feature : m_features)
            if (what & (IsPreviewUpdatedFeature(feature->GetFeatureId()) ? previewed : usual))
                (feature.get()->*operation)(working);
    };
    forEach(kLoad, kLoadPreviewed, &IFeature::LoadFromSettings);
    forEach(kUpdateState, kUpdatePreviewed, &IFeature::UpdateState);
}

void CPage::RefreshAllFeatures() {
    RefreshFeatures(kLoad | kUpdateState | kLoadPreviewed | kUpdatePreviewed);
}

const ChangesList& CPage::GetChangesList(bool recompute) {
    if (recompute) SetChanged(!m_data.RefreshChangesList().empty());
    return m_data.GetChangesList();
}

// --- Whole settings, and single ones from the document ---

// What the trays hold stands beside the DEVMODE. It belongs to the printer: other settings of a
// document, such as a preset, know nothing of it.
void CPage::LoadDevMode(IDevMode* settings) {
    IDevMode* working = m_data.GetWorking();
    const std::vector<DWORD> changed = m_data.CollectChangedFeatures(working, settings);
    if (changed.empty() && IsSameDevMode(settings, working)) return;
    const CDevModeHolder before = CopySettings(GetConfigurator(), working);
    if (!before) return;
    working->CopyFrom(settings);
    std::ranges::copy(before->GetDevModePtr()->dmDeviceName,
                      working->GetDevModePtr()->dmDeviceName);
    if (m_data.GetRequest().kind == SheetKind::Document)
        ::CopyFeatureData(kFeatureAdvancedTrayOptions, working, before.Get());
    OnDataChangedEx(nullptr, changed);
}

// Some features correct what they are shown, so they get a copy.
void CPage::CopyFeatureData(DWORD featureId) {
    if (IFeature* feature = FindFeature(featureId)) {
        const CDevModeHolder document = CopyForTrial(m_data.GetDocument());
        if (!document) return;
        feature->LoadFromSettings(document.Get());
        feature->UpdateState(document.Get());
        return OnDataChanged(feature);
    }
    if (!m_data.FindComparer(featureId)) return;
    CopyControlData(featureId, m_data.GetWorking(), m_data.GetDocument());
    OnDataChangedEx(nullptr, {featureId});
}

// --- Which page is shown ---

bool CPage::OnSetActive() {
    ReloadPendingFeatures(0);
    SetHookedPage(m_hWnd);
    return true;
}

// Tabs between previews remember the one that was shown.
bool CPage::OnKillActive() {
    HideTrackingTip();
    IFeature* tabs = FindFeature(kFeaturePreviewManager);
    if (!tabs) tabs = FindFeature(kFeaturePreviewManager2);
    if (tabs) tabs->SaveToSettings(nullptr);
    return true;
}

void CPage::ShowFeaturePage(DWORD featureId) const {
    WCHAR pageId[kTextRoom] = u"";
    GetConfigurator()->GetFeaturePageId(pageId, kTextRoom, FeatureIdNameMap::GetName(featureId));
    const int index = m_data.FindPageByName(pageId);
    if (pageId != m_id && index >= 0)
        SendMessageW(GetPropertySheet(), PSM_SETCURSEL, static_cast<WPARAM>(index), 0);
}
