#include "pages/sheet_data.h"

#include <algorithm>

#include "core/dev_mode_services.h"
#include "framework/feature_interface.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "pages/change_validation.h"
#include "pages/feature_kinds.h"
#include "pages/page.h"
#include "platform/controls/tab_control.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/painting.h"
#include "presets/preset_store.h"
#include "printer/model_records.h"

LONG_PTR SheetRequest::CallSheet(UINT function, LPARAM first, LPARAM second) const {
    return pfnComPropSheet ? pfnComPropSheet(hComPropSheet, function, first, second) : 0;
}

CCommonPageData::CCommonPageData() = default;

CCommonPageData::~CCommonPageData() {
    UpdateLockState();
    Clear();
}

void CCommonPageData::Init(SheetRequest request, const FeatureIdList& featureIds) {
    m_request = std::move(request);
    m_featureIds = featureIds;
    m_modelChanged = false;
    if (m_request.kind == SheetKind::Document) LoadPresets();
    GetShown()->CopyFrom(GetWorking());
    ReplaceUnofferedValues();
    GetShown()->CopyFrom(GetWorking());
}

void CCommonPageData::LoadPresets() {
    m_presets = std::make_unique<CPresetData>(GetConfigurator(), GetDefaults());
    if (m_presets->LoadFromRegistry(GetDocument(), m_featureIds))
        m_presets->SelectStartupPreset(GetWorking());
}

void CCommonPageData::SetPresetData(const CPresetData& presets) {
    m_presets = std::make_unique<CPresetData>(presets);
}

void CCommonPageData::RetirePages() {
    PageList pages = std::exchange(m_pages, {});
    for (const auto& page : pages) page->Retire();
    Clear();
    m_deferredPages = std::move(pages);
}

// Pages and comparers look at the settings until they end.
void CCommonPageData::Clear() {
    m_hook.Remove();
    m_pages.clear();
    m_deferredPages.clear();
    m_comparers.clear();
    m_pending.clear();
    m_changes.clear();
    m_presets.reset();
    m_featureIds.RemoveAll();
    m_modelChanged = false;
    const SheetRequest ended = std::exchange(m_request, SheetRequest());
}

int CCommonPageData::FindPageByName(std::u16string_view name) const {
    const auto found =
        std::ranges::find_if(m_pages, [&](const auto& page) { return page->GetName() == name; });
    return found == m_pages.end() ? -1 : static_cast<int>(found - m_pages.begin());
}

// --- Differences ---

IFeature* CCommonPageData::FindComparer(DWORD featureId) {
    const auto [place, isNew] = m_comparers.try_emplace(featureId);
    if (isNew && !IsSecondOfPair(featureId))
        place->second = CreateFeature(GetConfigurator(), featureId);
    return place->second.get();
}

std::optional<CChangesData> CCommonPageData::DescribeFeature(DWORD featureId, IDevMode* first,
                                                             IDevMode* second) {
    ICompare* feature = FindComparer(featureId);
    if (!feature) return std::nullopt;
    return ComposeChangesData(*feature, featureId, GetConfigurator(), first, second);
}

std::vector<DWORD> CCommonPageData::CollectChangedFeatures(IDevMode* first, IDevMode* second) {
    std::vector<DWORD> changed;
    for (const DWORD id : m_featureIds)
        if (ICompare* feature = FindComparer(id);
            feature && !feature->Compare(first, second).empty())
            changed.push_back(id);
    return changed;
}

const ChangesList& CCommonPageData::RefreshChangesList() {
    ChangesList present;
    for (const DWORD id : m_featureIds)
        if (std::optional<CChangesData> row = DescribeFeature(id, GetDocument(), GetWorking()))
            present.push_back(std::move(*row));
    UpdateChangesList(m_changes, std::move(present));
    return m_changes;
}

// --- Keeping pages and working settings alike ---

void CCommonPageData::ReplaceUnofferedValues() {
    IDevMode* working = GetWorking();
    if (working->GetMode() != 0) return;
    for (const DWORD id : m_featureIds)
        if (IFeature* feature = FindComparer(id); feature && feature->ReplaceUnoffered(working))
            ValidateDevModeChange(id, GetShown(), working, GetDefaults());
}

void CCommonPageData::AddPendingId(DWORD featureId) {
    for (const auto& page : m_pages)
        if (const IFeature* feature = page->FindFeature(featureId)) m_pending.insert(feature);
}

bool CCommonPageData::AddPendingDifferences() {
    bool hasFound = false;
    for (const DWORD id : m_featureIds) {
        if (CompareFeatureData(GetBlockId(id), GetShown(), GetWorking()) == 0) continue;
        AddPendingId(id);
        hasFound = true;
    }
    GetShown()->CopyFrom(GetWorking());
    return hasFound;
}

// --- Locks ---

void CCommonPageData::SetFeatureLock(DWORD featureId, bool lock) {
    const ConfigElement* element = GetConfigurator()->GetFeatureNode(featureId);
    if (!element) return;
    m_earlierLocks.try_emplace(featureId, element->GetBoolAttribute(u"LOCK"));
    GetConfigurator()->SetFeatureAttribute(featureId, u"LOCK", lock);
}

void CCommonPageData::RestoreFeatureLocks() {
    if (!GetConfigurator()) return;
    std::erase_if(m_earlierLocks, [&](const auto& earlier) {
        const auto& [featureId, wasLocked] = earlier;
        const ConfigElement* element = GetConfigurator()->GetFeatureNode(featureId);
        if (!element) return false;
        if (element->GetBoolAttribute(u"LOCK") != wasLocked)
            GetConfigurator()->SetFeatureAttribute(featureId, u"LOCK", wasLocked);
        return true;
    });
}

// A sheet can end without OK or Cancel; only applying makes its locks last.
void CCommonPageData::UpdateLockState() {
    if (!m_wasApplied) RestoreFeatureLocks();
}

void CCommonPageData::TakeOverLocks(const CCommonPageData& popup) {
    m_earlierLocks.insert(popup.m_earlierLocks.begin(), popup.m_earlierLocks.end());
}

// --- Pages that were built again ---

void CCommonPageData::SelectPendingTab() {
    const int tab = std::exchange(m_pendingTab, -1);
    if (tab == -1 || m_pages.empty()) return;
    const HWND sheet = m_pages.front()->GetPropertySheet();
    const auto tabs = reinterpret_cast<HWND>(SendMessageW(sheet, PSM_GETTABCONTROL, 0, 0));
    LockWindowUpdate(nullptr);
    // A click shows the page, while selecting its tab alone would not.
    RECT place{};
    SendMessageW(tabs, TCM_GETITEMRECT, static_cast<WPARAM>(tab), reinterpret_cast<LPARAM>(&place));
    PostMessageW(tabs, WM_LBUTTONDOWN, MK_LBUTTON, MAKELPARAM(place.left + 1, place.top + 1));
}
