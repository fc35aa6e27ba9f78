#include "features/device/font_table.h"

#include <algorithm>

#include "platform/drawing/regions.h"
#include "platform/machine/installed_fonts.h"
#include "platform/text/wide_text.h"
#include "platform/window_library/control_wrappers.h"
#include "platform/windows/screen.h"

namespace {

constexpr LONGLONG kNoFont = 0xFFFF;

}  // namespace

std::span<const SettingRow> CFeatureSubstitutionTable::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kFaces, u"SubstitutionTableList", kPlain<ControlKind::ListView>, {0, 0, kRight, 60}},
        {kDeviceFont,
         u"SubstitutionTableCombo",
         kInto<&CFeatureSubstitutionTable::m_deviceFont>,
         {0, 65, kRight, 79}},
    };
    return kRows;
}

// One row for each font of the computer, which are in alphabetical order.
bool CFeatureSubstitutionTable::OnCreate(IDevMode* working) {
    CFeature::OnCreate(working);
    CListViewCtrl list(GetControl(kFaces));
    const int half = Width(GetArea()) / 2;
    const int scrollBar = GetSystemMetrics(SM_CXVSCROLL) + 2 * GetSystemMetrics(SM_CXEDGE);
    list.InsertColumn(0, GetItemText(u"SubstitutionTableList", u"SysFontsColumn").c_str(), half);
    list.InsertColumn(1, GetItemText(u"SubstitutionTableList", u"DevFontsColumn").c_str(),
                      half - scrollBar);
    list.AddExtendedStyle(LVS_EX_FULLROWSELECT);

    m_deviceFonts = GetDeviceFonts(GetConfigurator(), working);
    std::ranges::sort(m_deviceFonts, LessNoCase());
    const auto copies = std::ranges::unique(m_deviceFonts);
    m_deviceFonts.erase(copies.begin(), copies.end());
    m_deviceFont.AddItem(GetItemText(u"SubstitutionTableCombo", u"DontSubstituteItem"), kNoFont);
    for (std::size_t i = 0; i < m_deviceFonts.size(); ++i)
        m_deviceFont.AddItem(m_deviceFonts[i], static_cast<LONGLONG>(i));

    LVITEMW row{};
    row.mask = LVIF_TEXT;
    for (const std::u16string& face : InstalledFontFaces()) {
        row.pszText = const_cast<LPWSTR>(face.c_str());
        list.InsertItem(row);
        ++row.iItem;
    }
    return true;
}

bool CFeatureSubstitutionTable::LoadFromSettings(IDevMode* settings) {
    if (!settings) return false;
    m_table = ReadSubstitutionTable(settings);
    CListViewCtrl list(GetControl(kFaces));
    for (int row = 0; row < list.GetItemCount(); ++row) ShowSubstitute(row);
    if (list.GetSelectedIndex() < 0) list.SelectItem(0);
    OnFace();
    return true;
}

// A row whose device font is gone shows as no substitute, and is stored as none.
bool CFeatureSubstitutionTable::SaveToSettings(IDevMode* settings) {
    std::erase_if(m_table, [this](const FontSubstitution& row) {
        return std::ranges::count(m_deviceFonts, row.deviceFont) == 0;
    });
    return WriteSubstitutionTable(settings, m_table);
}

std::u16string_view CFeatureSubstitutionTable::GetSubstitute(std::u16string_view face) const {
    return FindDeviceFont(m_table, m_deviceFonts, face);
}

void CFeatureSubstitutionTable::ShowSubstitute(int row) {
    const std::u16string font(GetSubstitute(InstalledFontFaces()[row]));
    CListViewCtrl(GetControl(kFaces))
        .SetItemText(row, 1,
                     font.empty()
                         ? GetItemText(u"SubstitutionTableCombo", u"DontSubstituteItem").c_str()
                         : font.c_str());
}

BOOL CFeatureSubstitutionTable::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                                     LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        NotifyTo<&CFeatureSubstitutionTable::OnFace>(kFaces, LVN_ITEMCHANGED),
        CommandTo<&CFeatureSubstitutionTable::OnDeviceFont>(kDeviceFont, CBN_SELCHANGE),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeature::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CFeatureSubstitutionTable::OnFace() {
    const int row = CListViewCtrl(GetControl(kFaces)).GetSelectedIndex();
    const std::u16string_view font =
        row < 0 ? std::u16string_view() : GetSubstitute(InstalledFontFaces()[row]);
    const auto place = std::ranges::find(m_deviceFonts, font);
    m_deviceFont.SelectItemByData(place == m_deviceFonts.end() ? kNoFont
                                                               : place - m_deviceFonts.begin());
}

void CFeatureSubstitutionTable::OnDeviceFont() {
    const int row = CListViewCtrl(GetControl(kFaces)).GetSelectedIndex();
    if (row < 0) return;
    const std::u16string& face = InstalledFontFaces()[row];
    const LONGLONG font = m_deviceFont.GetSelectedItemData();
    std::erase_if(m_table, [&face](const FontSubstitution& old) { return old.face == face; });
    if (font != kNoFont) m_table.push_back({face, m_deviceFonts[static_cast<std::size_t>(font)]});
    ReportChange();
    LoadFromSettings(GetWorkingDevMode());  // which may have no room for another font
}
