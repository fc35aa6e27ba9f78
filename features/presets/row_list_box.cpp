#include "features/presets/row_list_box.h"

#include <utility>

#include "controls/dialog_units.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/drawing/text_drawing.h"
#include "printer/feature_description.h"

namespace {

constexpr COLORREF kGround = 0xE9E9E9;
constexpr COLORREF kSelectedGround = 0xD9B79E;
constexpr COLORREF kSeparator = 0xC8C8C8;

constexpr int kDelay = 500;
constexpr int kShownFor = 7000;
constexpr int kWidestTip = 300;

}  // namespace

HWND CPresetListBase::Create(const ControlParent& parent, const RECT& rect, UINT id) {
    constexpr ControlStyle kStyle{u"LISTBOX",
                                  WS_CHILD | WS_VISIBLE | WS_VSCROLL | LBS_NOTIFY |
                                      LBS_OWNERDRAWFIXED | LBS_HASSTRINGS | LBS_NOINTEGRALHEIGHT,
                                  WS_EX_CLIENTEDGE | WS_EX_NOPARENTNOTIFY};
    if (!CreateControl(*this, kStyle, parent, {}, rect, id)) return nullptr;
    SetItemHeight(0, static_cast<UINT>(DLUToPixelsY(parent.window, kRowHeight)));
    m_tips.m_hWnd = CreateWindowExW(WS_EX_TOPMOST | WS_EX_NOACTIVATE, u"tooltips_class32", nullptr,
                                    WS_POPUP, 0, 0, 0, 0, m_hWnd, nullptr, nullptr, nullptr);
    m_tips.SetDelayTime(TTDT_INITIAL, kDelay);
    m_tips.SetDelayTime(TTDT_RESHOW, kDelay);
    m_tips.SetDelayTime(TTDT_AUTOPOP, kShownFor);
    m_tips.SetMaxTipWidth(kWidestTip);
    return m_hWnd;
}

BOOL CPresetListBase::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                           LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        MessageTo<&CPresetListBase::OnDrawItem>(OCM__BASE + WM_DRAWITEM),
        MessageTo<&CPresetListBase::OnMouse>(WM_MOUSEFIRST, WM_MOUSELAST),
        MessageTo<&CPresetListBase::OnDestroy>(WM_DESTROY),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId);
}

LRESULT CPresetListBase::OnDrawItem(DRAWITEMSTRUCT& item) {
    const bool isSelected = item.itemState & ODS_SELECTED;
    if (item.itemAction == ODA_FOCUS || static_cast<int>(item.itemID) < 0) return TRUE;
    FillRect(item.hDC, &item.rcItem, StockSolidBrush(isSelected ? kSelectedGround : kGround));
    RECT separator = item.rcItem;
    separator.top = separator.bottom - kSeparatorHeight;
    FillRect(item.hDC, &separator, StockSolidBrush(kSeparator));
    RECT area = item.rcItem;
    area.bottom = separator.top;
    DrawRow(item.hDC, static_cast<int>(item.itemID), area, isSelected);
    return TRUE;
}

void CPresetListBase::DrawRowText(HDC context, const std::u16string& text, RECT area,
                                  COLORREF colour) {
    SetBkMode(context, TRANSPARENT);
    const COLORREF before = SetTextColor(context, colour);
    DrawTextW(context, text.c_str(), -1, &area,
              DT_SINGLELINE | DT_VCENTER | DT_END_ELLIPSIS | DT_NOPREFIX);
    SetTextColor(context, before);
}

void CPresetListBase::OnMouse(UINT message, WPARAM keys, LPARAM point) {
    SetMsgHandled(FALSE);
    bool isOutside = false;
    const int row = ItemFromPoint(
        {static_cast<SHORT>(LOWORD(point)), static_cast<SHORT>(HIWORD(point))}, isOutside);
    if (message == WM_MOUSEMOVE) ShowTip(isOutside ? -1 : row);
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
