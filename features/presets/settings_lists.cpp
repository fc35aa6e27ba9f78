#include "features/presets/settings_lists.h"

#include "platform/windows/input.h"

namespace {

constexpr int kTextMargin = 5;
constexpr COLORREF kLabel = 0;
constexpr COLORREF kValue = 0x707070;

}  // namespace

void CSummaryControl::Clear() {
    m_settings.clear();
    ResetContent();
}

void CSummaryControl::AddItem(const CChangesData& setting) {
    m_settings.push_back(setting);
    AddString(setting.name.c_str());
}

void CSummaryControl::DrawRow(HDC context, int row, const RECT& area, bool) {
    const CChangesData& setting = m_settings[row];
    const LONG middle = (area.top + area.bottom) / 2;
    const LONG left = area.left + kTextMargin;
    DrawRowText(context, setting.name, {left, area.top, area.right, middle}, kLabel);
    DrawRowText(context, setting.value, {left, middle, area.right, area.bottom}, kValue);
}

CPresetListBase::RowTip CSummaryControl::GetTip(int row) const {
    return {m_settings[row].name, m_settings[row].value};
}

// The list takes the focus, so that keys and wheel scroll it.
void CSummaryControl::OnClick() {
    SetFocus(m_hWnd);
}

BOOL CSummaryControl::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                           LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        MessageTo<&CSummaryControl::OnClick>(WM_LBUTTONDOWN),
        MessageTo<&CSummaryControl::OnClick>(WM_LBUTTONDBLCLK),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CPresetListBase::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}
