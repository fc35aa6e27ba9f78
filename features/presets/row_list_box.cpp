#include "features/presets/row_list_box.h"

#include <utility>

#include "controls/dialog_units.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/drawing/regions.h"
#include "platform/drawing/text_drawing.h"
#include "platform/windows/painting.h"
#include "platform/windows/window_place.h"
#include "printer/feature_description.h"

namespace {

constexpr COLORREF kBelowRows = 0xD6D4D2;
constexpr COLORREF kSeparator = 0x707070;

constexpr int kDelay = 500;
constexpr int kShownFor = 7000;
constexpr int kWidestTip = 300;

void DrawColored(HDC context, const std::u16string& text, RECT area, COLORREF color, UINT format) {
    SetBkMode(context, TRANSPARENT);
    const COLORREF before = SetTextColor(context, color);
    DrawTextW(context, text.c_str(), -1, &area, format | DT_END_ELLIPSIS | DT_NOPREFIX);
    SetTextColor(context, before);
}

}  // namespace

HWND CPresetListBase::Create(const ControlParent& parent, const RECT& rect, UINT id) {
    constexpr ControlStyle kStyle{u"LISTBOX",
                                  WS_CHILD | WS_VISIBLE | WS_TABSTOP | WS_VSCROLL | LBS_NOTIFY |
                                      LBS_OWNERDRAWFIXED | LBS_HASSTRINGS | LBS_NOINTEGRALHEIGHT,
                                  WS_EX_CLIENTEDGE | WS_EX_NOPARENTNOTIFY};
    if (!CreateControl(*this, kStyle, {parent.window, parent.font}, {}, rect, id)) return nullptr;
    SetItemHeight(0, static_cast<UINT>(DLUToPixelsY(parent.window, m_look.rowHeight)));
    m_tips.m_hWnd = CreateWindowExW(WS_EX_TOPMOST | WS_EX_NOACTIVATE, u"tooltips_class32", nullptr,
                                    WS_POPUP, 0, 0, 0, 0, m_hWnd, nullptr, nullptr, nullptr);
    m_tips.SetDelayTime(TTDT_INITIAL, kDelay);
    m_tips.SetDelayTime(TTDT_RESHOW, kDelay);
    m_tips.SetDelayTime(TTDT_AUTOPOP, kShownFor);
    m_tips.SetMaxTipWidth(kWidestTip);
    return m_hWnd;
}

void CPresetListBase::ShowRows(int count) {
    RECT row{};
    GetItemRect(0, &row);
    RECT client{};
    GetClientRect(m_hWnd, &client);
    const RECT place = RectInParent(m_hWnd);
    MoveWindow(m_hWnd, place.left, place.top, Width(place),
               Height(place) + count * Height(row) - Height(client), TRUE);
}

BOOL CPresetListBase::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                           LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        MessageTo<&CPresetListBase::OnDrawItem>(OCM__BASE + WM_DRAWITEM),
        MessageTo<&CPresetListBase::OnCtlColor>(OCM__BASE + WM_CTLCOLORLISTBOX),
        MessageTo<&CPresetListBase::OnMouse>(WM_MOUSEFIRST, WM_MOUSELAST),
        MessageTo<&CPresetListBase::OnDestroy>(WM_DESTROY),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId);
}

LRESULT CPresetListBase::OnDrawItem(DRAWITEMSTRUCT& item) {
    const bool isSelected = item.itemState & ODS_SELECTED;
    const int row = static_cast<int>(item.itemID);
    if (item.itemAction == ODA_FOCUS || row < 0) return TRUE;
    FillRect(item.hDC, &item.rcItem,
             StockSolidBrush(isSelected ? m_look.selected : GetGround(row)));
    RECT separator = item.rcItem;
    separator.top = separator.bottom - m_look.separator;
    FillRect(item.hDC, &separator, StockSolidBrush(kSeparator));
    RECT area = item.rcItem;
    area.bottom = separator.top;
    DrawRow(item.hDC, row, area, isSelected);
    return TRUE;
}

HBRUSH CPresetListBase::OnCtlColor() {
    return StockSolidBrush(m_look.even == m_look.odd ? kBelowRows : GetGround(GetCount()));
}

void CPresetListBase::DrawRowText(HDC context, const std::u16string& text, RECT area,
                                  COLORREF color) {
    DrawColored(context, text, area, color, DT_SINGLELINE | DT_VCENTER);
}

void CPresetListBase::DrawParagraph(HDC context, const std::u16string& text, RECT area,
                                    COLORREF color) {
    TEXTMETRICW font{};
    GetTextMetricsW(context, &font);
    area.bottom -= Height(area) % font.tmHeight;
    DrawColored(context, text, area, color, DT_WORDBREAK | DT_EDITCONTROL);
}

// --- Rows ---

void CPresetListBase::ClearRows() {
    ShowTip(-1);
    ResetContent();
}

int CPresetListBase::RowAt(LPARAM point) const {
    bool isOutside = false;
    const int row = ItemFromPoint(
        {static_cast<SHORT>(LOWORD(point)), static_cast<SHORT>(HIWORD(point))}, isOutside);
    return isOutside ? -1 : row;
}

void CPresetListBase::RepaintRow(int row) const {
    RECT place{};
    if (row >= 0 && GetItemRect(row, &place)) InvalidateRect(m_hWnd, &place, FALSE);
}

// --- Tips ---

void CPresetListBase::OnMouse(UINT message, WPARAM keys, LPARAM point) {
    SetMsgHandled(FALSE);
    if (message == WM_MOUSEMOVE) ShowTip(RowAt(point));
    m_tips.RelayEvent({m_hWnd, message, keys, point, 0, {}});
}

void CPresetListBase::ShowTip(int row) {
    if (std::exchange(m_hotRow, row) == row) return;
    TOOLINFOW tool{};
    tool.cbSize = kToolInfoSize;
    tool.uFlags = TTF_IDISHWND;
    tool.hwnd = GetParent(m_hWnd);
    tool.uId = reinterpret_cast<UINT_PTR>(m_hWnd);
    m_tips.DelTool(tool);
    if (row < 0) return;
    const RowTip tip = GetTip(row);
    tool.lpszText = tip.text.c_str();
    m_tips.SetTitle(TTI_INFO, tip.title.c_str());
    m_tips.AddTool(tool);
}

void CPresetListBase::OnDestroy() {
    SetMsgHandled(FALSE);
    DestroyWindow(std::exchange(m_tips.m_hWnd, nullptr));
}
