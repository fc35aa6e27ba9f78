#include "pages/sheet_pages.h"

#include <algorithm>

#include "controls/dialog_units.h"
#include "controls/page_place.h"
#include "core/owned_lists.h"
#include "pages/feature_kinds.h"
#include "pages/page.h"
#include "pages/start_page.h"
#include "platform/drawing/regions.h"
#include "platform/text/wide_string.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/screen.h"
#include "platform/windows/window_place.h"
#include "printer/feature_names.h"

namespace {

constexpr int kSheetFrame = 41;  // dialog units that a sheet needs above and below its pages

std::vector<std::u16string> ListPageIds(IConfigurator* configurator, SheetKind kind,
                                        const SheetLayout& layout, bool selector) {
    AutoTextList leading(configurator);
    AutoTextList others(configurator);
    if (kind == SheetKind::Device)
        configurator->GetDevicePageIds(others.Receive(), selector);
    else
        configurator->GetDocumentPageIds(others.Receive(), selector);
    if (kind == SheetKind::Document && !layout.isAdvanced)
        configurator->GetLeadingDocumentPageIds(leading.Receive(), selector);
    std::vector<std::u16string> ids;
    for (const AutoTextList* list : {&leading, &others})
        for (const CString& id : *list) ids.emplace_back(id);
    return ids;
}

TextList ListFeatureNames(IConfigurator* configurator, const std::vector<std::u16string>& pageIds) {
    TextList all;
    for (const std::u16string& pageId : pageIds) {
        AutoTextList names(configurator);
        configurator->GetPageFeatureNames(names.Receive(), pageId.c_str(), true);
        for (const CString& name : names)
            if (!all.Contains(name)) all.Add(name);
    }
    return all;
}

// Two settings of the system are for administrators.
bool IsOffered(IConfigurator* configurator, DWORD featureId) {
    const DWORD first = FindFeatureIdByName(GetFirstOfPair(FeatureIdNameMap::GetName(featureId)));
    if (!configurator->GetFeatureNode(first)) return false;
    return configurator->GetCapabilityFlags() & kCapabilityLockMode ||
           (featureId != kFeatureLiveUpdate && featureId != kFeatureAMPVCollector);
}

FeatureIdList ListFeatureIds(IConfigurator* configurator,
                             const std::vector<std::u16string>& pageIds) {
    CCoreArrayEx<CapabilityType> ids;
    configurator->GetCapabilityTypes(&ids, ListFeatureNames(configurator, pageIds));
    for (int i = ids.GetSize(); i-- > 0;)
        if (!IsOffered(configurator, ids[i])) ids.RemoveAt(i);
    return ids;
}

// Answers how many pixels don't fit.
int FitSizeToScreenHeight(SIZE& size) {
    const int screen = GetSystemMetrics(SM_CYFULLSCREEN) - GetSystemMetrics(SM_CYSMCAPTION);
    const int available = PixelsToDLUY(nullptr, screen) - kSheetFrame;
    // A range shorter than the scroll bar's thumb isn't worth it.
    if (size.cy <= available + PixelsToDLUY(nullptr, GetSystemMetrics(SM_CYVTHUMB))) return 0;
    const int cut = DLUToPixelsY(nullptr, size.cy - available);
    size = {size.cx + PixelsToDLUX(nullptr, GetSystemMetrics(SM_CXVSCROLL)), available};
    return cut;
}

// The open sheet grows with its pages; its buttons stay at its lower right corner, and on the
// screen.
void ResizeOpenSheet(HWND page, SIZE pageSize) {
    const HWND sheet = GetParent(page);
    const RECT old = RectInParent(page);
    const SIZE size = DLUToPixels(page, pageSize);
    const int dx = size.cx - Width(old);
    const int dy = size.cy - Height(old);
    const RECT place = RectInParent(sheet);
    const int screen = GetSystemMetrics(SM_CYFULLSCREEN) + GetSystemMetrics(SM_CYCAPTION);
    // It may also stand on another screen, below this one.
    const int beyond = place.top < screen ? place.bottom + dy - screen : 0;
    const int up = std::clamp<int>(beyond, 0, std::max<int>(place.top, 0));
    ChangeSheet(sheet, {{0, 0, dx, dy}, {dx, dy}, {0, -up, dx, dy}});
}

}  // namespace

void CreateSheetPages(CCommonPageData& data, SheetRequest request, const SheetLayout& layout) {
    IConfigurator* configurator = request.configurator;
    const bool selector = configurator->GetPageSetSelector(request.settings.defaults.Get());
    const std::vector<std::u16string> pageIds =
        ListPageIds(configurator, request.kind, layout, selector);
    data.Init(std::move(request), ListFeatureIds(configurator, pageIds));

    for (const std::u16string& pageId : pageIds) {
        auto page = std::make_unique<CPage>(data, pageId);
        if (!page->HasItems()) continue;
        page->m_mayShow = layout.mayShow;
        data.m_pages.push_back(std::move(page));
    }
    if (data.m_pages.empty()) return;
    UnifyPageLayouts(data);
    if (layout.openPage)
        ResizeOpenSheet(layout.openPage, data.m_pageSize);
    else
        FindStartupPage(configurator, data.m_pages, selector).m_defaultStartPage = true;
}

void AddPagesToSheet(CCommonPageData& data) {
    const SheetRequest& request = data.GetRequest();
    IConfigurator* configurator = request.configurator;
    const bool isDocument = request.kind == SheetKind::Document;
    const bool hasHelp = isDocument && configurator->GetCapabilityFlags() & kCapabilityLockMode;
    for (const auto& page : data.m_pages) {
        const HPROPSHEETPAGE handle =
            page->CreatePage(configurator, data.m_pageSize, isDocument, hasHelp);
        page->m_hSheetPage =
            request.CallSheet(CPSFUNC_ADD_HPROPSHEETPAGE, reinterpret_cast<LPARAM>(handle));
    }
    if (isDocument)
        request.CallSheet(CPSFUNC_SET_HSTARTPAGE,
                          FindStartTab(configurator, data.m_pages).m_hSheetPage);
}

void UnifyPageLayouts(CCommonPageData& data) {
    int height = 0;
    for (const auto& page : data.m_pages)
        height = std::max({height, page->GetItemsSize().cy, page->GetPreviewSize().cy});
    data.m_pageSize = {};
    for (const auto& page : data.m_pages) {
        page->ApplyUnifiedLayout(height);
        data.m_pageSize = {std::max(data.m_pageSize.cx, page->GetContentSize().cx),
                           page->GetContentSize().cy};
    }
    data.m_scrollRange = FitSizeToScreenHeight(data.m_pageSize);
    if (data.m_scrollRange > 0) data.m_hook.Install();
}
