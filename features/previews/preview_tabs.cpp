/*
 * Builds a strip of tabs from the items of this feature's description and creates one preview for
 * each usable item. Tabs and m_previews run in parallel, so a tab's index finds its preview.
 * ShowTab is the one way to switch: it hides the previews, then shows and loads the chosen one.
 * LoadFromSettings does this once per visit of the page, and SaveToSettings makes it ready for the
 * next.
 */
#include "features/previews/preview_tabs.h"

#include <algorithm>

#include "interfaces/configurator_interface.h"
#include "pages/page.h"
#include "platform/controls/tab_control.h"
#include "platform/drawing/regions.h"
#include "platform/windows/window_place.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"

namespace {

constexpr BYTE kTabs = 11;
constexpr int kTabHeight = 12;  // dialog units

// Icons of the tabs, in the order of the image list.
constexpr DWORD kPreviews[] = {kFeaturePreviewLayout, kFeaturePreviewDevice, kFeaturePreviewPreset,
                               kFeaturePreviewPresetDetailes};
// Parallel to kPreviews: the third preview has index 2 and so the icon 342.
constexpr WORD kIcons[] = {340, 341, 342, 343};

// Outside the class, so that the managers of different pages share it. It lasts as long as the
// module is loaded.
int chosenTab = 0;

// The place in the image list, or -1, which a tab control takes as no image.
int FindIcon(DWORD previewId) {
    const auto found = std::ranges::find(kPreviews, previewId);
    return found == std::end(kPreviews) ? -1 : static_cast<int>(found - std::begin(kPreviews));
}

}  // namespace

std::span<const SettingRow> CTabbedPreviewMngr::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kTabs,
         u"PreviewManagerTab",
         kInto<&CTabbedPreviewMngr::m_tabs>,
         {0, 0, kRight, kTabHeight}},
    };
    return kRows;
}

bool CTabbedPreviewMngr::OnCreate(IDevMode* working) {
    CFeature::OnCreate(working);
    m_icons = CreateImageListFromIcons({16, 16}, kIcons);
    m_tabs.SetImageList(m_icons.get());
    const ConfigElement* own = GetConfigurator()->GetFeatureNode(GetFeatureId());
    if (!own) return true;
    // Collected first and created later: the area left for them depends on the height of the tabs,
    // which can be measured only when there are tabs.
    std::vector<std::unique_ptr<IFeature>> previews;
    for (const ConfigItem* item : own->GetItems()) {
        const ConfigAttribute* name = item->FindAttribute(u"ID");
        const DWORD previewId = name ? FindFeatureIdByName(name->GetValue()) : 0;
        // Features that the model doesn't have get no tab.
        if (!GetConfigurator()->GetFeatureNode(previewId)) continue;
        auto preview = CreateFeature(GetConfigurator(), previewId);
        if (!preview) continue;
        // Only now that the preview exists, so that a skipped item can't shift the tabs against
        // m_previews.
        AddTab(item->GetDisplayName(), FindIcon(previewId));
        previews.push_back(std::move(preview));
    }
    const RECT area = GetPictureArea();
    for (auto& preview : previews) AddPreview(std::move(preview), area, working);
    return true;
}

// The text is taken by value because pszText needs a pointer to writable characters.
void CTabbedPreviewMngr::AddTab(std::u16string text, int icon) {
    TCITEMW tab{};
    tab.mask = TCIF_TEXT | TCIF_IMAGE;
    tab.pszText = text.data();
    tab.iImage = icon;
    m_tabs.InsertItem(m_tabs.GetItemCount(), tab);
}

// Gives the tabs the height that they need, and answers what is left.
RECT CTabbedPreviewMngr::GetPictureArea() {
    RECT area = GetArea();
    RECT tab{};
    m_tabs.GetItemRect(0, &tab);
    // If kTabHeight comes to 20 pixels but the first tab reaches down to 24, the strip gets 24 and
    // the pictures start 24 lower. Without tabs the rectangle stays empty and kTabHeight decides.
    const int height = std::max<int>(DLUToPixelsY(kTabHeight), tab.bottom);
    SetWindowPos(m_tabs, nullptr, 0, 0, Width(area), height,
                 SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
    area.top += height;
    return area;
}

// Hidden at first.
void CTabbedPreviewMngr::AddPreview(std::unique_ptr<IFeature> preview, const RECT& area,
                                    IDevMode* working) {
    CPage& page = PageOf(*GetPage());
    ComPtr<IXMLDOMNode> description;
    GetConfigurator()->GetLayoutNode(description.Receive(),
                                     FeatureIdNameMap::GetName(preview->GetFeatureId()));
    preview->Create(GetOwnerWindow(), description.Get(), area, working, &page, page.TakeIndex());
    preview->ShowControls(false);
    // From here on m_previews has a plain pointer, and the preview is attached to the page that
    // owns it.
    m_previews.push_back(preview.release());
    m_previews.back()->AttachToPage(&page);
}

// Shown before it is loaded, because previews refuse to load while hidden. An index past the last
// preview hides them all and answers null.
IFeature* CTabbedPreviewMngr::ShowTab(int index) {
    for (IFeature* preview : m_previews) preview->ShowControls(false);
    IFeature* chosen = index < static_cast<int>(m_previews.size()) ? m_previews[index] : nullptr;
    if (chosen) {
        chosen->ShowControls(true);
        chosen->LoadFromSettings(GetWorkingDevMode());
    }
    return chosen;
}

// Another page may have had more tabs.
bool CTabbedPreviewMngr::LoadFromSettings(IDevMode*) {
    // The test for previews comes first, so without them the flag stays unset. Later loads during
    // the same visit leave the tab alone.
    if (m_previews.empty() || std::exchange(m_isRestored, true)) return true;
    // With 3 chosen elsewhere, a page of two tabs shows its first. chosenTab stays 3 for pages
    // that have that many.
    const int tab = chosenTab < m_tabs.GetItemCount() ? chosenTab : 0;
    m_tabs.SetCurSel(tab);
    // Selecting a tab from code sends no TCN_SELCHANGE, so the preview has to be shown here.
    ShowTab(tab);
    return true;
}

bool CTabbedPreviewMngr::SaveToSettings(IDevMode*) {
    m_isRestored = false;
    return false;
}

void CTabbedPreviewMngr::OnTabSelChange() {
    chosenTab = m_tabs.GetCurSel();
    // The page is told which preview has come up, after that has loaded the working settings.
    GetPage()->GetPageBase()->OnDataChanged(ShowTab(chosenTab));
}

BOOL CTabbedPreviewMngr::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                              LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        NotifyTo<&CTabbedPreviewMngr::OnTabSelChange>(kTabs, TCN_SELCHANGE),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeature::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}
