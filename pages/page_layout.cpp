// Makes the windows of a page, each where the plan puts it.
#include <algorithm>

#include "controls/dialog_units.h"
#include "core/log.h"
#include "interfaces/configurator_interface.h"
#include "pages/foreground.h"
#include "pages/page.h"
#include "pages/page_plan.h"
#include "pages/sheet_buttons.h"
#include "pages/sheet_hook.h"
#include "platform/controls/button.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/window_place.h"

namespace {

// Dialog units.
constexpr int kLockWidth = 55;
constexpr int kTextHeight = 10;

// The height of a box that stands on the first line of a feature, at whose top it begins. Frames,
// pictures and lists have no line.
int GetFirstLineHeight(HWND page, BYTE index, LONG top) {
    const int height = DLUToPixelsY(page, kTextHeight);
    for (const HWND control : ChildWindows(page)) {
        if (GetOwnerIndex(GetDlgCtrlID(control)) != index) continue;
        const RECT first = RectInParent(control);
        const int line = first.top + first.bottom - 2 * top;  // with the same middle
        return line < 2 * height ? line : height;
    }
    return height;
}

}  // namespace

bool CPage::OnInitDialog() {
    const HWND sheet = GetPropertySheet();
    if (!m_mayShow) {
        LogFunctionLine(kInsideFunction, u"CPage::OnInitDialog", u"Closing property sheet...");
        ShowWindow(sheet, SW_SHOWMINNOACTIVE);
        PostMessageW(sheet, PSM_PRESSBUTTON, PSBTN_CANCEL, 0);
        return false;
    }
    StartPage();
    if (!IsModalDialog()) AddSheetButtons(sheet);
    if (GetConfigurator()->GetCapabilityFlags() & kCapabilityPrivateSchema)
        ForceForegroundWindow(sheet);
    SetHookedPage(m_hWnd);

    const XmlNode layout = GetPageNode();
    if (!layout) return false;
    SetWindowTextW(m_hWnd, m_title.c_str());
    CreateControls(layout);
    if (m_data.m_scrollRange > 0) {
        // The height's dialog units serve as pixels, but no step may pass over a setting.
        RECT visible{};
        GetClientRect(m_hWnd, &visible);
        m_scroller.Start(m_hWnd, *this, m_data.m_scrollRange,
                         std::min(GetContentSize().cy, visible.bottom));
    }
    if (IsModalDialog())
        StartModalDialog();
    else
        RefreshFeatures(kLoad);  // the rest follows when the page becomes active
    return true;
}

void CPage::AddSheetButtons(HWND sheet) {
    if (IsLockMode()) CustomizeHelpButton(sheet);
    if (m_data.GetRequest().kind == SheetKind::Document) AddStatusMonitorButton(*this, sheet);
}

void CPage::CreateControls(const XmlNode& layout) {
    PagePlan plan(*this, layout, true);
    for (PageItem& item : plan.GetItems()) CreateItem(item, GetPlace(item));
    m_lastIndex = plan.GetLastIndex();
    if (plan.GetPreview().feature) CreateItem(plan.GetPreview(), GetPreviewPlace());
}

void CPage::CreateItem(PageItem& item, const RECT& place) {
    const RECT rect = DLURectToPixels(m_hWnd, place);
    if (item.control) {
        item.control->Create(rect);
        m_controls.push_back(std::move(item.control));
        return;
    }
    if (!item.feature) {
        ControlDesc description;
        description.text = GetPageText(item.name);
        CreateControl(ControlKind::GroupBox, GetControlParent(), description, rect, item.index);
        return;
    }
    XmlNode description;
    GetConfigurator()->GetLayoutNode(description.Receive(), item.name.c_str());
    IFeature* feature = item.feature.release();
    feature->Create(m_hWnd, description.Get(), rect, GetWorkingDevMode(), this, item.index);
    feature->AttachToPage(this);
    if (item.hasLock && IsLockMode()) CreateLockBox(feature, place);
}

int CPage::GetItemsLeft() const {
    return kPageMargin + (IsLockMode() ? kLockColumn : 0);
}

// Each group's content stands a little inside the group, on both sides.
RECT CPage::GetPlace(const PageItem& item) const {
    const int start = GetItemsLeft() + item.level * kGroupLeft;
    const int end = GetItemsLeft() + m_itemsSize.cx - item.level * kGroupRight;
    const int top = item.isAtBottom ? kPageMargin + m_itemsSize.cy - item.size.cy : item.top;
    RECT place{start, top, end, top + item.size.cy};
    if (item.side == PageItem::Side::Left) place.right = start + item.size.cx;
    if (item.side == PageItem::Side::Right) {
        place.right -= item.distance;
        place.left = place.right - item.size.cx;
    }
    return place;
}

RECT CPage::GetPreviewPlace() const {
    const int left = GetItemsLeft() + m_itemsSize.cx + kPreviewGap;
    return {left, 0, left + m_previewSize.cx, m_previewSize.cy};
}

// Beside the feature, in the column that lock mode leaves free for it.
void CPage::CreateLockBox(IFeature* feature, const RECT& place) {
    const DWORD id = feature->GetFeatureId();
    if (!GetConfigurator()->GetFeatureNode(id)) return;
    constexpr ControlStyle style{
        u"BUTTON", WS_CHILD | WS_VISIBLE | WS_TABSTOP | BS_MULTILINE | BS_AUTOCHECKBOX, 0};
    RECT box =
        DLURectToPixels(m_hWnd, {kPageMargin, place.top, kPageMargin + kLockWidth, place.bottom});
    box.bottom = box.top + GetFirstLineHeight(m_hWnd, feature->GetIndex(), box.top);
    ControlDesc description;
    description.text = GetPageText(u"Lock");
    m_lockBoxes[feature] = CreateControl(style, GetControlParent(), description, box, kLockBoxId);
}
