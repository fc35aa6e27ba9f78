/*
 * Draws settings as list rows of two lines, a label above its value, and lets the user act on
 * them. CSettingList keeps a vector in step with the rows; the two lists built on it differ in how
 * they treat the mouse. The list of changes is refilled by Refresh, and its clicks go back to the
 * page, either to take a setting back or to show the page of that setting. The selected row is
 * kept in the page's data and not in the control, so it can be restored after a refill.
 */
#include "features/presets/settings_lists.h"

#include <algorithm>

#include "interfaces/dev_mode_interface.h"
#include "pages/page.h"
#include "platform/drawing/image_list.h"
#include "platform/drawing/regions.h"
#include "platform/windows/input.h"

namespace {

constexpr int kTextMargin = 5;
constexpr COLORREF kLabel = 0;
constexpr COLORREF kValue = 0x707070;
constexpr COLORREF kSelectedValue = 0xFFFFFF;

constexpr int kButtonSize = 18;
enum ButtonPicture { kUsual, kHot, kSelected, kHotSelected };
// In the order of ButtonPicture, whose values serve as indexes into the image list made from
// these.
constexpr WORD kButtonPictures[] = {283, 259, 296, 297};

// The button sits one pixel in from the top right corner: a row with right 200 and top 24 gives
// {181, 25, 199, 43}. Drawing and hit testing both use this, so they can't drift apart.
constexpr RECT ButtonRect(const RECT& row) {
    return {row.right - 1 - kButtonSize, row.top + 1, row.right - 1, row.top + 1 + kButtonSize};
}

}  // namespace

bool IsSettingInUse(DWORD featureId, IDevMode* settings) {
    // Settings other than the two duplex ones pass without a look at the printer's choice.
    const bool isDuplex = featureId == kFeatureDuplex || featureId == kFeatureDuplexManual;
    return !isDuplex || settings->GetDuplexFeatureId() == featureId;
}

// --- All of them ---

CSettingList::CSettingList() : CPresetListBase({24, 0xD9B79E, 0xE9E9E9, 0xE9E9E9, 2}) {}

void CSettingList::Clear() {
    // Rows and settings must be emptied together, because a row number is used directly as an
    // index into m_settings.
    ClearRows();
    m_settings.clear();
}

void CSettingList::AddItem(const CChangesData& setting) {
    // The setting goes in before its row, so that a row has its data as soon as it exists.
    m_settings.push_back(setting);
    AddString(setting.name.c_str());
}

void CSettingList::DrawRow(HDC context, int row, const RECT& area, bool isSelected) {
    const CChangesData& setting = m_settings[row];
    // Each text gets half the height: a row from 24 to 48 has its label in 24 to 36 and its value
    // in 36 to 48.
    const LONG middle = (area.top + area.bottom) / 2;
    const LONG left = area.left + kTextMargin;
    DrawRowText(context, setting.name, {left, area.top, area.right, middle}, kLabel);
    DrawRowText(context, setting.value, {left, middle, area.right, area.bottom},
                isSelected ? kSelectedValue : kValue);
}

CPresetListBase::RowTip CSettingList::GetTip(int row) const {
    return {m_settings[row].name, m_settings[row].value};
}

// --- The summary ---

// The list takes the focus, so that keys and wheel scroll it.
void CSummaryControl::OnClick() {
    // The message map keeps the press from the list box, which would otherwise select a row, so
    // the focus that a press normally brings has to be set here.
    SetFocus(m_hWnd);
}

BOOL CSummaryControl::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                           LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        MessageTo<&CSummaryControl::OnClick>(WM_LBUTTONDOWN),
        MessageTo<&CSummaryControl::OnClick>(WM_LBUTTONDBLCLK),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CSettingList::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

// --- Changes ---

void CPresetListOptions::Refresh() {
    Clear();
    // The row numbers have changed their meaning, so the old hot row no longer counts.
    m_hotButton = -1;
    int& selected = m_page->GetData().m_selectedChange;
    for (const CChangesData& change : m_page->GetChangesList(false))
        if (IsSettingInUse(change.featureId, m_page->GetWorkingDevMode())) AddItem(change);
    // The selection stays at its position but within the list. With row 2 selected and only two
    // rows left it becomes min(2, 1) = 1; an empty list gives -1, which clears it. As selected is
    // a reference, the page's data is corrected too.
    selected = std::min(selected, GetCount() - 1);
    SetCurSel(selected);
}

void CPresetListOptions::DrawRow(HDC context, int row, const RECT& area, bool isSelected) {
    const RECT button = ButtonRect(area);
    RECT text = area;
    text.right = button.left - 2;
    CSettingList::DrawRow(context, row, text, isSelected);
    if (!m_buttons)
        m_buttons = CreateImageListFromBitmaps({kButtonSize, kButtonSize}, kButtonPictures);
    const bool isHot = row == m_hotButton;
    const ButtonPicture picture =
        isSelected ? (isHot ? kHotSelected : kSelected) : (isHot ? kHot : kUsual);
    ImageList_Draw(m_buttons.get(), picture, context, button.left, button.top, ILD_TRANSPARENT);
}

int CPresetListOptions::FindButton(LPARAM point) const {
    // The coordinates are read as signed, since a captured mouse can be left of or above the list:
    // 0xFFFF means -1, not 65535.
    const int row = RowAt(point);
    RECT place{};
    const bool isOnButton = row >= 0 && GetItemRect(row, &place) &&
                            Contains(ButtonRect(place), {static_cast<SHORT>(LOWORD(point)),
                                                         static_cast<SHORT>(HIWORD(point))});
    return isOnButton ? row : -1;
}

void CPresetListOptions::SetHotButton(int row) {
    if (row == m_hotButton) return;
    // The row that loses the highlight is repainted as well as the one that gains it; its number
    // has to be used before it is overwritten.
    RepaintRow(m_hotButton);
    m_hotButton = row;
    RepaintRow(row);
}

void CPresetListOptions::OnMouseMove(WPARAM, LPARAM point) {
    SetMsgHandled(FALSE);
    // Windows drops a request for WM_MOUSELEAVE once it has sent the message, so it is renewed
    // with each move. Without it a button would stay hot after the mouse has left.
    TRACKMOUSEEVENT request{sizeof request, TME_LEAVE, m_hWnd, HOVER_DEFAULT};
    TrackMouseEvent(&request);
    SetHotButton(FindButton(point));
}

void CPresetListOptions::OnMouseLeave() {
    SetMsgHandled(FALSE);
    SetHotButton(-1);
}

// A click on a button doesn't select the row.
void CPresetListOptions::OnClick(WPARAM, LPARAM point) {
    const int row = FindButton(point);
    // Elsewhere in the row the press goes on to the list box, which selects the row and takes the
    // capture that OnRelease looks for.
    if (row < 0) return SetMsgHandled(FALSE);
    m_page->CopyFeatureData(GetSetting(row).featureId);
}

// The first click has taken a setting back, and the next row has moved under the mouse.
void CPresetListOptions::OnDoubleClick(WPARAM, LPARAM point) {
    if (FindButton(point) < 0) SetMsgHandled(FALSE);
}

// A row may be chosen since an earlier visit. The list box is silent then, but the user wants to go
// there again.
void CPresetListOptions::OnRelease(WPARAM, LPARAM point) {
    SetMsgHandled(FALSE);
    // A press on a button never reached the list box and so brought no capture; its release ends
    // here and doesn't open a page.
    if (GetCapture() != m_hWnd || RowAt(point) < 0) return;
    // A different selection is a new choice, which reaches OnChoose through LBN_SELCHANGE; going
    // on here would handle it twice.
    if (GetCurSel() != m_page->GetData().m_selectedChange) return;
    // The capture is given up first, because OnChoose can switch to another page and hide this
    // list.
    ReleaseCapture();
    OnChoose();
}

void CPresetListOptions::OnChoose() {
    SetMsgHandled(FALSE);
    const int row = GetCurSel();
    if (row < 0) return;
    // Stored before the page changes, so that a list refreshed on the way there selects the same
    // row.
    m_page->GetData().m_selectedChange = row;
    m_page->ShowFeaturePage(GetSetting(row).featureId);
    if (!IsWindowVisible(m_hWnd)) FocusSameList();
}

// The keys go on in the list of the page that shows now, or through the tabs where it has none.
void CPresetListOptions::FocusSameList() const {
    const HWND sheet = m_page->GetPropertySheet();
    const auto tabs = reinterpret_cast<HWND>(SendMessageW(sheet, PSM_GETTABCONTROL, 0, 0));
    // The matching list has the same low byte in its control id, below the index of the preview on
    // its own page: index 3 and an own id of 0x0512 give 0x0312. The handle stays null where no
    // visible page has such a preview, and the focus then goes to the tabs.
    HWND list = nullptr;
    for (const auto& page : m_page->GetData().m_pages)
        if (const IFeature* preview = page->FindFeature(kFeaturePreviewLayout);
            preview && IsWindowVisible(page->GetPageWindow()))
            list = GetDlgItem(page->GetPageWindow(),
                              preview->GetIndex() << 8 | (GetDlgCtrlID(m_hWnd) & 0xFF));
    SetFocus(IsWindowVisible(list) ? list : tabs);
}

BOOL CPresetListOptions::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                              LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        ReflectedCommandTo<&CPresetListOptions::OnChoose>(LBN_SELCHANGE),
        MessageTo<&CPresetListOptions::OnMouseMove>(WM_MOUSEMOVE),
        MessageTo<&CPresetListOptions::OnMouseLeave>(WM_MOUSELEAVE),
        MessageTo<&CPresetListOptions::OnClick>(WM_LBUTTONDOWN),
        MessageTo<&CPresetListOptions::OnRelease>(WM_LBUTTONUP),
        MessageTo<&CPresetListOptions::OnDoubleClick>(WM_LBUTTONDBLCLK),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CSettingList::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}
