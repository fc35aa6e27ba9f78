#include "features/device/about_links.h"

#include "blocks/paper_blocks.h"
#include "framework/feature_core.h"
#include "framework/page_interface.h"
#include "interfaces/configurator_interface.h"
#include "platform/drawing/regions.h"
#include "platform/files/file_access.h"
#include "platform/files/path_map.h"
#include "printer/model_records.h"
#include "printer/printer_texts.h"

namespace {

constexpr BYTE kFrame = 11;
constexpr BYTE kFirstLink = 12;

// Dialog units. Two links stand in a row.
constexpr SIZE kLinkSize = {150, 14};
constexpr int kGap = 5;

constexpr WORD kLetter = 1;

int GetLinkCount(IConfigurator* configurator) {
    const ConfigElement* element = GetModelElement(configurator, kFeatureAboutService);
    return element ? element->GetItems().GetSize() : 0;
}

std::u16string GetSuppliesAddress(void* configurator, HWND, LPCWSTR) {
    return static_cast<IConfigurator*>(configurator)->GetBuySuppliesLink();
}

}  // namespace

int CFeatureAboutService::GetHeight(IDevMode*) {
    const int rows = (GetLinkCount(GetConfigurator()) + 1) / 2;
    return rows == 0 ? 14 : kFrameTop + rows * (kLinkSize.cy + kGap) - kGap + kFrameMargin;
}

std::span<const SettingRow> CFeatureAboutService::GetRows() const {
    static constexpr SettingRow kRows[] = {{kFrame, u"*", kGroup, {}}};
    return kRows;
}

// Links are named after the model's items.
std::u16string CFeatureAboutService::GetControlName(UINT id) const {
    const int link = LocalId(id) - kFirstLink;
    if (link < 0 || link >= GetLinkCount(GetConfigurator()))
        return CAboutFeature::GetControlName(id);
    return GetModelElement(GetConfigurator(), GetFeatureId())->GetItems()[link]->GetName();
}

void CFeatureAboutService::EnableControls(bool enable) {
    CAboutFeature::EnableControls(enable);
    for (const HWND link : m_deadLinks) EnableWindow(link, FALSE);
}

bool CFeatureAboutService::OnCreate(IDevMode* working) {
    CAboutFeature::OnCreate(working);
    const ConfigElement* element = GetModelElement(GetConfigurator(), kFeatureAboutService);
    if (!element) return true;
    const int half = Width(GetArea()) / 2;
    const int gap = DLUToPixelsY(kGap);
    SIZE size = DLUToPixels(kLinkSize);
    if (2 * size.cx > Width(GetArea())) size.cx = half - 2 * gap;
    const int inset = (half - size.cx) / 2;
    int index = 0;
    for (const ConfigItem* item : element->GetItems()) {
        const int left = GetArea().left + (index % 2) * half + inset;
        const int top = GetArea().top + DLUToPixelsY(kFrameTop) + index / 2 * (size.cy + gap);
        AddLink(*item, {left, top, left + size.cx, top + size.cy},
                GetFirstId() | (kFirstLink + index));
        ++index;
    }
    return true;
}

void CFeatureAboutService::AddLink(const ConfigItem& item, const RECT& place, UINT id) {
    if (HasModelFlag(u"USELINKS"))
        m_links.push_back(std::make_unique<CFHyperLink>(GetConfigurator()));
    else
        m_links.push_back(std::make_unique<CFHyperLinkButton>(GetConfigurator()));
    CHyperLinkBase& link = *m_links.back();
    link.Create(GetControlParent(),
                {.id = item.GetName(),
                 .text = item.GetDisplayName(),
                 .tooltip = FindUiText(GetConfigurator(), GetID(), item.GetName() + u" Tooltip")},
                place, id);
    const bool isForSupplies = item.GetTextAttribute(u"CONFIG") == u"BuySuppliesWebLink";
    if (isForSupplies) link.SetTargetCallback(GetSuppliesAddress, GetConfigurator());
    std::u16string target = item.GetTextAttribute(u"URL");
    if (target.empty()) target = item.GetTextAttribute(u"UPDATE");
    if (!target.empty())
        link.SetHyperLink(LoadText(target).c_str());
    else if (!isForSupplies)
        OfferDemoPage(link, place, id);
}

// A print file that is installed with the driver, for either of the common papers.
void CFeatureAboutService::OfferDemoPage(CHyperLinkBase& link, const RECT& place, UINT id) {
    IDevMode* defaults = GetPage() ? GetPage()->GetDefaultDevMode() : nullptr;
    if (!defaults) return;
    const bool isLetter = ReadBlock<PaperSizeData>(defaults, kFeaturePaperSize).Value == kLetter;
    WCHAR folder[MAX_PATH] = {};
    GetWindowsDirectoryW(folder, MAX_PATH);
    const std::u16string file = std::u16string(folder) + u"\\" +
                                GetConfigurator()->GetRegistryKeyName() +
                                (isLetter ? u"Ltr.prn" : u"A4.prn");
    link.SetDemoPageFile(file.c_str());
    if (PathFileExistsW(file.c_str())) return;
    m_deadLinks.push_back(link.GetWindow());
    EnableWindow(link.GetWindow(), FALSE);
    GetToolTips()->AddRectTool(id, place, LoadText(u"No Demo page").c_str());
}
