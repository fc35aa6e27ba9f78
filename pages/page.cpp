#include "pages/page.h"

#include <algorithm>

#include "core/owned_lists.h"
#include "pages/feature_kinds.h"
#include "pages/page_plan.h"
#include "platform/text/wide_string.h"
#include "platform/windows/message_loop.h"
#include "printer/feature_names.h"
#include "printer/printer_texts.h"

CPage::CPage(CCommonPageData& data, std::u16string_view id) : m_data(data), m_id(id) {
    const XmlNode layout = GetPageNode();
    m_title = GetPageText(layout ? CDomParser::GetAttributeValue(layout, u"NAME") : m_id);
    m_psp.pszTitle = m_title.c_str();
    m_psp.dwFlags |= PSP_USETITLE;
}

CPage::~CPage() = default;

std::u16string CPage::GetPageText(std::u16string_view key) const {
    return LoadUiText(GetConfigurator(), m_id, key);
}

XmlNode CPage::GetPageNode() const {
    XmlNode node;
    GetConfigurator()->GetPageNode(node.Receive(), m_id.c_str());
    return node;
}

bool CPage::IsLockMode() const {
    return (GetConfigurator()->GetCapabilityFlags() & kCapabilityLockMode) != 0;
}

// --- Size ---

void CPage::GetPageSize(SIZE& size) {
    const XmlNode layout = GetPageNode();
    if (m_itemsSize.cy == 0 && layout && HasContent()) {
        PagePlan plan(*this, layout, false);
        m_itemsSize = plan.GetItemsSize();
        if (plan.GetPreview().feature) m_previewSize = plan.GetPreview().size;
    }
    size = GetContentSize();
}

bool CPage::HasItems() {
    SIZE size{};
    GetPageSize(size);
    return m_itemsSize.cy > 0;
}

SIZE CPage::GetContentSize() const {
    if (m_itemsSize.cy == 0) return {0, 0};
    return {GetItemsLeft() + m_itemsSize.cx + m_previewSize.cx + kPageMargin,
            m_itemsSize.cy + 2 * kPageMargin};
}

void CPage::ApplyUnifiedLayout(int height) {
    m_itemsSize.cy = height;
    if (m_previewSize.cx > 0) m_previewSize.cy = height + 2 * kPageMargin;
}

// Previews and the mode of printing alone make no page.
bool CPage::HasContent() const {
    AutoTextList names(GetConfigurator());
    GetConfigurator()->GetPageFeatureNames(names.Receive(), m_id.c_str(), true);
    return std::ranges::any_of(names, [&](const CString& name) {
        const DWORD id = FindFeatureIdByName(name);
        return !IsPreviewFeature(id) && id != kFeaturePrintMode &&
               GetConfigurator()->GetFeatureNode(id) && IsFeatureSupported(m_data, id) &&
               m_data.FindComparer(id);
    });
}

// --- Items ---

ControlParent CPage::GetControlParent() {
    return {m_hWnd, reinterpret_cast<HFONT>(SendMessageW(m_hWnd, WM_GETFONT, 0, 0)), this};
}

void CPage::AddFeature(IFeature* feature) {
    m_features.emplace_back(feature);
}

IFeature* CPage::FindFeature(DWORD featureId) const {
    const auto found = std::ranges::find_if(
        m_features, [&](const auto& feature) { return feature->GetFeatureId() == featureId; });
    return found == m_features.end() ? nullptr : found->get();
}

std::vector<IFeature*> CPage::CollectFeatures(BYTE first, BYTE last) const {
    std::vector<IFeature*> features;
    for (const auto& feature : m_features)
        if (feature->GetIndex() >= first && feature->GetIndex() <= last)
            features.push_back(feature.get());
    return features;
}

std::vector<std::u16string> CPage::CollectPopupIds(BYTE first, BYTE last) const {
    std::vector<std::u16string> ids;
    for (const auto& control : m_controls)
        if (control->GetIndex() >= first && control->GetIndex() <= last &&
            !control->GetPopupId().empty())
            ids.emplace_back(control->GetPopupId());
    return ids;
}
