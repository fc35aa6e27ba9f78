#include "pages/popup_sheet.h"

#include <algorithm>

#include "core/xml_document.h"
#include "interfaces/configurator_interface.h"
#include "pages/page.h"
#include "pages/sheet_hook.h"
#include "pages/sheet_pages.h"
#include "platform/text/wide_text.h"
#include "printer/printer_texts.h"

namespace {

XmlNode GetPopupNode(IConfigurator* configurator, const std::u16string& popupId) {
    XmlNode node;
    configurator->GetPageNode(node.Receive(), popupId.c_str());
    return node;
}

// A popup is one page of its own, or a list of pages. None for an element that is neither.
std::vector<std::u16string> ListPages(IConfigurator* configurator, const std::u16string& popupId) {
    const XmlNode node = GetPopupNode(configurator, popupId);
    if (!node) return {};
    if (CDomParser::GetAttributeNode(node, u"TYPE")) {
        const std::u16string type = CDomParser::GetAttributeValue(node, u"TYPE");
        return EqualNoCase(type, u"popup") ? std::vector{popupId} : std::vector<std::u16string>();
    }
    std::vector<std::u16string> ids;
    for (const XmlNode& page : CDomParser::SelectNodes(node, u"./Page"))
        ids.push_back(CDomParser::GetAttributeValue(page, u"ID"));
    return ids;
}

// Whether the user pressed OK.
bool RunSheet(CCommonPageData& data, HWND parent, const std::u16string& title) {
    IConfigurator* configurator = data.GetConfigurator();
    const bool hasHelp =
        data.m_pages.size() == 1 && !(configurator->GetCapabilityFlags() & kCapabilityLockMode);
    std::vector<HPROPSHEETPAGE> pages;
    for (const auto& page : data.m_pages)
        pages.push_back(page->CreatePage(configurator, data.m_pageSize, true, hasHelp));
    PROPSHEETHEADERW header{};
    header.dwSize = sizeof header;
    header.dwFlags = PSH_NOAPPLYNOW;
    header.hwndParent = parent;
    header.pszCaption = title.c_str();
    header.nPages = static_cast<UINT>(pages.size());
    header.phpage = pages.data();
    const bool isOk = PropertySheetW(&header) == 1;
    SetHookedPage(parent);
    return isOk;
}

}  // namespace

bool IsPopupPageEmpty(CCommonPageData& data, const std::u16string& popupId) {
    const std::vector<std::u16string> ids = ListPages(data.GetConfigurator(), popupId);
    return !ids.empty() && std::ranges::none_of(ids, [&](const std::u16string& id) {
        return CPage(data, id).HasItems();
    });
}

void ShowPopupSheet(CPage& parent, const std::u16string& popupId) {
    CCommonPageData& parentData = parent.GetData();
    IConfigurator* configurator = parent.GetConfigurator();
    SheetRequest request;
    request.configurator = configurator;
    request.kind = SheetKind::Popup;
    request.settings = CloneSettings(parentData.GetRequest().settings);
    CCommonPageData data;
    data.Init(std::move(request), parentData.GetFeatureIds());
    for (const std::u16string& id : ListPages(configurator, popupId)) {
        auto page = std::make_unique<CPage>(data, id);
        if (page->HasItems()) data.m_pages.push_back(std::move(page));
    }
    if (data.m_pages.empty()) return;
    UnifyPageLayouts(data);
    const std::u16string title =
        CDomParser::GetAttributeValue(GetPopupNode(configurator, popupId), u"NAME");
    if (!RunSheet(data, parent.GetPageWindow(), LoadUiText(configurator, popupId, title))) return;
    parentData.TakeOverLocks(data);
    parent.LoadDevMode(data.GetWorking());
    parent.ReloadPendingFeatures(0);
}
