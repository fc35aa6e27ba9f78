/*
 * Lets the user pick colour or greyscale and type the pages it is for, both kept in one
 * PageColorMonoData. A click or an edit is compared with m_value, and only a real difference goes
 * to Choose(), as a changed copy. ShowValue() takes the opposite way, from m_value to the
 * controls.
 */
#include "features/colour/page_colours.h"

#include "blocks/field_text.h"

namespace {

// The two radio buttons must stay neighbours, since the message map handles them as a range from
// kColor to kGrayscale.
enum : BYTE { kFrame = 11, kColor, kGrayscale, kRange, kInfo };

}  // namespace

std::span<const SettingRow> CFeaturePageColorMono::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kFrame, u"*", kGroup, {}},
        {kColor, u"ColorRadio", kInto<&CFeaturePageColorMono::m_color>, {12, 13, kColumn, 23}},
        {kGrayscale,
         u"GrayscaleRadio",
         kInto<&CFeaturePageColorMono::m_grayscale>,
         {kColumn, 13, kRight - 6, 23}},
        {kRange, u"PageRange", kInto<&CFeaturePageColorMono::m_range>, {12, 28, kRight - 6, 43}},
        {kInfo, u"InfoStatic", kText, {12, 48, kRight - 6, 72}},
    };
    return kRows;
}

bool CFeaturePageColorMono::OnCreate(IDevMode* working) {
    CFeatureOf::OnCreate(working);
    m_range.AddHandler(&m_rangeRule);
    // The limit is one less than the size of the field, the same as the data part gives in the
    // capabilities.
    m_range.SetLimitText(std::size(m_value.Range) - 1);
    m_range.SetBalloonTip(LoadMessageText(u"RangeBaloonTitle"),
                          LoadMessageText(u"RangeBaloonMessage"));
    return true;
}

// A range that the user is typing comes back as it is and keeps its cursor.
void CFeaturePageColorMono::ShowValue(IDevMode*) {
    m_color.SetCheck(m_value.Mode != 0);
    m_grayscale.SetCheck(m_value.Mode == 0);
    const std::u16string range(FieldText(m_value.Range));
    if (m_range.GetText() != range) m_range.SetText(range);
}

BOOL CFeaturePageColorMono::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                                 LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandRangeTo<&CFeaturePageColorMono::OnMode>(kColor, kGrayscale, BN_CLICKED),
        CommandTo<&CFeaturePageColorMono::OnRange>(kRange, EN_CHANGE),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureOf::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CFeaturePageColorMono::OnMode(WORD, WORD id, HWND) {
    PageColorMonoData pages = m_value;
    // The comparison gives 1 for kColor and 0 for kGrayscale, the two values that the mode has.
    pages.Mode = LocalId(id) == kColor;
    if (pages.Mode != m_value.Mode) Choose(pages);
}

void CFeaturePageColorMono::OnRange() {
    const std::u16string range = m_range.GetText();
    // A change notice for text that m_value already holds ends here, so setting the text from
    // ShowValue() chooses nothing.
    if (range == FieldText(m_value.Range)) return;
    PageColorMonoData pages = m_value;
    SetFieldText(pages.Range, range);
    Choose(pages);
}
