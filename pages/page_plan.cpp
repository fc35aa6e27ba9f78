#include "pages/page_plan.h"

#include <algorithm>
#include <span>

#include "core/log.h"
#include "interfaces/configurator_interface.h"
#include "pages/feature_kinds.h"
#include "pages/page.h"
#include "pages/popup_button.h"
#include "pages/popup_sheet.h"
#include "pages/reset_button.h"
#include "printer/feature_names.h"

namespace {

constexpr int kLeastWidth = 250;
constexpr int kSpacing = 5;         // between settings
constexpr int kButtonDistance = 7;  // above buttons
constexpr int kPopupToReset = 3;
constexpr int kPreviewWidth = 133;

constexpr std::u16string_view kPreviewPath =
    u"./Feature[@ID='PreviewLayout' or @ID='PreviewPrinter' or @ID='PreviewAdjustment' or "
    u"@ID='PreviewManager2' or @ID='PreviewManager']";

std::u16string ReadAttribute(const XmlNode& element, std::u16string_view name) {
    return CDomParser::GetAttributeValue(element, name);
}

// Puts one thing below the others, all of them as wide as the widest.
void Stack(SIZE& size, SIZE item, int distance) {
    if (item.cy <= 0) return;
    size.cx = std::max(size.cx, item.cx);
    size.cy += (size.cy > 0 ? distance : 0) + item.cy;
}
int NextTop(int top, SIZE size, int distance) {
    return size.cy > 0 ? top + size.cy + distance : top;
}

void LogItem(LPCWSTR creator, const std::u16string& name, LPCWSTR outcome) {
    LogFunctionLine(kInsideFunction, creator, u"[%s] ... %s", name, outcome);
}

}  // namespace

PagePlan::PagePlan(CPage& page, const XmlNode& layout, bool bCreate)
    : m_page(page), m_bCreate(bCreate) {
    LogFunctionLine(kInsideFunction, u"CPage::CreateControls", u"m_id = %s  bCreate = %s",
                    page.GetName(), bCreate ? u"TRUE" : u"FALSE");
    m_itemsSize = AddItems(layout, kPageMargin, 0);
    CreatePreview(layout);
}

// Buttons follow all else, whatever the order in the description.
SIZE PagePlan::AddItems(const XmlNode& element, int top, int level) {
    const BYTE firstIndex = m_lastIndex + 1;
    SIZE size{kLeastWidth, 0};
    for (const XmlNode& child : CDomParser::GetChildNodes(element))
        Stack(size, AddItem(child, NextTop(top, size, kSpacing), level), kSpacing);
    for (const XmlNode& button : CDomParser::SelectNodes(element, u"./Button"))
        Stack(size, CreateButton(button, NextTop(top, size, kButtonDistance), level),
              kButtonDistance);
    if (size.cy > 0) {
        const int height =
            AddFooter(element, NextTop(top, size, kButtonDistance), level, firstIndex);
        Stack(size, {0, height}, kButtonDistance);
    }
    return size;
}

SIZE PagePlan::AddItem(const XmlNode& element, int top, int level) {
    const std::u16string kind = CDomParser::GetNodeName(element);
    if (kind == u"Group") return CreateGroup(element, top, level);
    if (kind != u"Feature" || ReadAttribute(element, u"ID").starts_with(u"Preview")) return {};
    return AddFeature(element, top, level);
}

// Answers the width of what is inside, so that groups don't widen the page.
SIZE PagePlan::CreateGroup(const XmlNode& element, int top, int level) {
    const std::size_t box = m_items.size();
    m_items.push_back({.index = ++m_lastIndex, .level = level, .top = top});
    m_items[box].name = ReadAttribute(element, u"NAME");
    SIZE size = AddItems(element, top + kGroupTop, level + 1);
    if (size.cy == 0) {
        m_items.resize(box);
        return {};
    }
    size.cy += kGroupTop + kGroupBottom;
    m_items[box].size = size;
    return size;
}

SIZE PagePlan::AddFeature(const XmlNode& element, int top, int level) {
    PageItem item = CreateFeature(element);
    const SIZE size = item.size;
    if (!item.feature || size.cy <= 0) return {};
    item.top = top;
    item.level = level;
    m_items.push_back(std::move(item));
    return size;
}

PageItem PagePlan::CreateFeature(const XmlNode& element) {
    const std::u16string id = ReadAttribute(element, u"ID");
    PageItem item{.index = ++m_lastIndex};
    item.name = GetFirstOfPair(id);
    const DWORD own = FindFeatureIdByName(id);
    const DWORD first = FindFeatureIdByName(item.name);
    IConfigurator* configurator = m_page.GetConfigurator();

    LPCWSTR outcome = u"OK";
    if (!configurator->GetFeatureNode(first))
        outcome = u"Not available";
    else if (!IsFeatureSupported(m_page.GetData(), first))
        outcome = u"Not supported";
    else if (!(item.feature = ::CreateFeature(configurator, own)))
        outcome = u"Failed";
    LogFunctionLine(kInsideFunction, u"CPage::CreateFeature", u"(bCreate = %s) [%s] ... %s",
                    m_bCreate ? u"TRUE" : u"FALSE", id, outcome);
    if (!item.feature) return item;

    IDevMode* working = m_page.GetWorkingDevMode();
    item.size = {item.feature->GetWidth(working), item.feature->GetHeight(working)};
    item.hasLock = ReadAttribute(element, u"LOCK") == u"TRUE" && !IsSecondOfPair(own);
    return item;
}

void PagePlan::CreatePreview(const XmlNode& layout) {
    const XmlNode element = CDomParser::SelectSingleNode(layout, kPreviewPath);
    if (!element) return;
    XmlNode description;
    m_page.GetConfigurator()->GetLayoutNode(description.Receive(),
                                            ReadAttribute(element, u"ID").c_str());
    if (!description) return;
    m_preview = CreateFeature(description);
    m_preview.size.cx = m_preview.size.cy > 0 ? kPreviewWidth : 0;
    m_preview.hasLock = false;
}

// --- Controls of the page ---

template <class Control, class... Arguments>
PageItem& PagePlan::AddControl(std::u16string_view name, int top, int level,
                               const Arguments&... more) {
    PageItem item{
        .index = ++m_lastIndex, .level = level, .top = top, .side = PageItem::Side::Right};
    item.control = std::make_unique<Control>(m_page, name, item.index, more...);
    item.size = item.control->GetSize();
    return m_items.emplace_back(std::move(item));
}

SIZE PagePlan::CreateButton(const XmlNode& element, int top, int level) {
    const std::u16string name = ReadAttribute(element, u"NAME");
    const std::u16string popup = ReadAttribute(element, u"POPUP");
    if (IsPopupPageEmpty(m_page.GetData(), popup)) {
        LogItem(u"CPage::CreateButton", name, u"Failed (empty destination)");
        return {};
    }
    SIZE size = AddControl<CPopupButton>(name, top, level, popup).size;
    LogItem(u"CPage::CreateButton", name, u"OK");
    if (!CDomParser::GetAttributeNode(element, u"RESET")) return size;

    PageItem& reset = CreateResetButton(element, top, level, {m_lastIndex, m_lastIndex, true});
    reset.distance = size.cx + kPopupToReset;
    size.cx += reset.size.cx;
    return size;
}

PageItem& PagePlan::CreateResetButton(const XmlNode& element, int top, int level,
                                      const ResetRange& range) {
    const std::u16string name = ReadAttribute(element, u"RESET");
    LogItem(u"CPage::CreateResetButton", name, u"OK");
    return AddControl<CResetButton>(name, top, level, range);
}

void PagePlan::CreateStartupCheckbox(const XmlNode& element, int top, int level) {
    const std::u16string name = ReadAttribute(element, u"STARTUPCHECK");
    AddControl<CStartupCheckbox>(name, top, level).side = PageItem::Side::Left;
    LogItem(u"CPage::CreateStartupCheckbox", name, u"OK");
}

// The row below a page or group: its start-up box on the left, its reset button on the right.
int PagePlan::AddFooter(const XmlNode& element, int top, int level, BYTE firstIndex) {
    const std::size_t first = m_items.size();
    if (CDomParser::GetAttributeNode(element, u"RESET"))
        CreateResetButton(element, top, level, {firstIndex, m_lastIndex, false});
    if (CDomParser::GetAttributeNode(element, u"STARTUPCHECK"))
        CreateStartupCheckbox(element, top, level);

    const std::span row(m_items.begin() + first, m_items.end());
    LONG height = 0;
    for (const PageItem& item : row) height = std::max(height, item.size.cy);
    for (PageItem& item : row) {
        item.size.cy = height;
        item.isAtBottom = level == 0;
    }
    return height;
}
