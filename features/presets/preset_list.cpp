#include "features/presets/preset_list.h"

#include "controls/dialog_units.h"
#include "features/presets/preset_choice.h"
#include "pages/page.h"
#include "platform/drawing/icons.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/drawing/regions.h"
#include "platform/drawing/text_drawing.h"
#include "platform/types/arithmetic.h"
#include "platform/types/show_commands.h"
#include "platform/windows/input.h"
#include "platform/windows/window_place.h"
#include "presets/preset_store.h"

using namespace PreviewFeature;

namespace {

constexpr COLORREF kTitle = 0;
constexpr COLORREF kDimmed = 0x707070;
constexpr COLORREF kOnSelected = 0xFFFFFF;
constexpr COLORREF kWarning = 0x0000FF;
constexpr COLORREF kColumnLine = 0xC8C8C8;

// Pixels of a row.
constexpr int kIconSize = 64;
constexpr int kIconLeft = 2;
constexpr int kLineLeft = 68;
constexpr int kNoteLeft = 71;
constexpr int kTextLeft = 78;
constexpr int kTextRight = 25;  // leaves room for the mark of shared presets
constexpr int kGap = 3;
constexpr SIZE kMark{20, 16};
constexpr SIZE kSharedMark{20, 17};

constexpr BYTE kDetailsButton = 11;
constexpr SIZE kDetailsSize{50, 14};  // dialog units

// By PresetWarning.
constexpr std::u16string_view kWarnings[] = {
    u"",
    u"",
    u"SecurePrintWarningMessage",
    u"JobAccountingPasswordWarningMessage",
    u"JobAccountingPincodeWarningMessage",
};

int PointsToPixels(int points) {
    return MulDiv(points, ScreenDpi(), 72);
}

}  // namespace

CPresetListEntire::CPresetListEntire(const CFeatureDescriptor& texts)
    : CPresetListBase({42, 0xC89876, 0xFCF8F4, 0xFFFFFF, 0}), m_texts(texts) {}

void CPresetListEntire::Start(CPage& page) {
    m_page = &page;
    const auto font = reinterpret_cast<HFONT>(SendMessageW(m_hWnd, WM_GETFONT, 0, 0));
    m_titleFont = FontOfHeight(font, PointsToPixels(9), 600);
    m_noteFont = FontOfHeight(font, PointsToPixels(7), FW_NORMAL);
    m_sharedMark = LoadIconImage(kSharedPresetIcon, IconStore::Module);
    m_incompatibleMark = LoadIconImage(kChangesOthersIcon, IconStore::Module);
    m_warningMark = LoadIconImage(kRefusedIcon, IconStore::Module);
    const SIZE size = ::DLUToPixels(nullptr, kDetailsSize);
    m_details = CreateControl(ControlKind::PushButton, {m_hWnd, font, page.GetToolTips()},
                              m_texts.GetControlDesc(u"DetailsButton"), {0, 0, size.cx, size.cy},
                              kDetailsButton);
    ShowWindow(m_details, SW_HIDE);
}

// --- Which presets ---

CPresetData* CPresetListEntire::GetPresets() const {
    return m_page ? m_page->GetData().GetPresets() : nullptr;
}

CPreset* CPresetListEntire::GetSelected() const {
    const CPresetData* presets = GetPresets();
    return presets ? presets->GetPreset(GetCurSel()) : nullptr;
}

void CPresetListEntire::Refill() {
    CPresetData* presets = GetPresets();
    if (!presets) return;
    presets->SelectMatching(m_page->GetWorkingDevMode());
    if (presets->TakeChange()) {
        ClearRows();
        for (const auto& preset : presets->GetList()) AddString(preset->m_name.c_str());
    }
    SetCurSel(presets->GetSelectedIndex());
    UpdateDetailsButton();
}

void CPresetListEntire::ApplySelection() {
    CPreset* preset = GetSelected();
    if (!preset) return;
    if (GetCurSel() == GetPresets()->GetSelectedIndex() && !AsksForJobDetails(*m_page, *preset))
        return;
    ChoosePreset(*m_page, GetCurSel());
    Refill();
}

void CPresetListEntire::DeleteSelected() {
    const CPreset* preset = GetSelected();
    if (!preset || preset->m_isReadOnly) return;
    CPresetData& presets = *GetPresets();
    presets.Remove(*preset);
    Refill();
    SetCurSel(presets.IndexOf(presets.GetLastUsed()));
    ApplySelection();
}

// --- What a preset needs to know ---

std::u16string CPresetListEntire::GetWarning(CPreset& preset) const {
    const PresetWarning warning =
        preset.GetWarningState(m_page->GetConfigurator(), m_page->GetDefaultDevMode());
    const std::u16string_view message = kWarnings[static_cast<int>(warning)];
    return message.empty() ? u"" : m_texts.LoadMessageText(message);
}

bool CPresetListEntire::HasDetails(CPreset& preset) const {
    return preset.m_hasDetails && !GetWarning(preset).empty();
}

void CPresetListEntire::OnDetailsButton() {
    if (!GetSelected()) return;
    EditSecurePrintDetails(*m_page, GetCurSel());
    Refill();
}

// --- Rows ---

void CPresetListEntire::DrawRow(HDC context, int row, const RECT& area, bool isSelected) {
    CPreset* preset = GetPresets()->GetPreset(row);
    if (!preset) return;
    const COLORREF dimmed = isSelected ? kOnSelected : kDimmed;
    const LONG middle = area.top + (Height(area) + 1) / 2;
    RECT text{area.left + kTextLeft, area.top, area.right - kTextRight, middle};
    {
        const Selection bold(context, m_titleFont.get());
        DrawRowText(context, preset->m_name, text, isSelected ? kOnSelected : kTitle);
    }

    text.top = middle;
    text.bottom = area.bottom;
    const std::u16string warning = preset->m_showsWarning ? GetWarning(*preset) : u"";
    const bool hasNote = !warning.empty() || !preset->m_isCompatible;
    if (hasNote) text.bottom -= kMark.cy + kGap;
    DrawParagraph(context, preset->m_description, text, dimmed);
    const RECT note{area.left + kNoteLeft, text.bottom, text.right, area.bottom - kGap};
    if (!warning.empty())
        DrawNote(context, note, m_warningMark, warning, kWarning);
    else if (hasNote)
        DrawNote(context, note, m_incompatibleMark,
                 m_texts.LoadMessageText(u"PresetIsNotValidWarningMessage"), dimmed);

    const RECT line{area.left + kLineLeft, area.top, area.left + kLineLeft + 1, area.bottom};
    FillRect(context, &line, StockSolidBrush(kColumnLine));
    if (const HICON icon = GetIcon(preset->m_icon))
        DrawIconEx(context, area.left + kIconLeft, area.top + (Height(area) - kIconSize) / 2, icon,
                   kIconSize, kIconSize, 0, nullptr, DI_NORMAL);
    if (preset->m_isShared)
        DrawIconEx(context, area.right - kGap - kSharedMark.cx, area.bottom - kGap - kSharedMark.cy,
                   m_sharedMark.get(), kSharedMark.cx, kSharedMark.cy, 0, nullptr, DI_NORMAL);
    UpdateDetailsButton();
}

void CPresetListEntire::DrawNote(HDC context, const RECT& text, const IconHolder& mark,
                                 const std::u16string& note, COLORREF color) const {
    DrawIconEx(context, text.left, (text.top + text.bottom - kMark.cy) / 2, mark.get(), kMark.cx,
               kMark.cy, 0, nullptr, DI_NORMAL);
    const Selection small(context, m_noteFont.get());
    DrawRowText(context, note, {text.left + kMark.cx + kGap, text.top, text.right, text.bottom},
                color);
}

HICON CPresetListEntire::GetIcon(WORD id) {
    const auto [place, isNew] = m_icons.try_emplace(id);
    if (isNew && id != 0) place->second = LoadIconImage(id, IconStore::ResourceLibrary);
    return place->second.get();
}

CPresetListBase::RowTip CPresetListEntire::GetTip(int row) const {
    const CPreset* preset = GetPresets()->GetPreset(row);
    if (!preset) return {};
    return {preset->m_name, preset->m_description.empty() ? u"-" : preset->m_description};
}

// --- The button on the selected row ---

// Rows also move when the list is scrolled, and are drawn then.
void CPresetListEntire::UpdateDetailsButton() {
    CPreset* preset = GetSelected();
    const bool isShown = preset && HasDetails(*preset);
    ShowWindow(m_details, isShown ? SW_SHOW : SW_HIDE);
    if (!isShown) return;
    RECT row{};
    GetItemRect(GetCurSel(), &row);
    const RECT before = RectInParent(m_details);
    const int left = row.right - kGap - Width(before);
    const int top = row.top + kGap;
    if (before.left != left || before.top != top)
        MoveWindow(m_details, left, top, Width(before), Height(before), TRUE);
}

// The button can't take the keyboard away from its list.
void CPresetListEntire::OnKey(WPARAM key, LPARAM) {
    if (key == VK_SPACE && IsWindowVisible(m_details)) return OnDetailsButton();
    SetMsgHandled(FALSE);
}

BOOL CPresetListEntire::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                             LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CPresetListEntire::OnDetailsButton>(kDetailsButton),
        MessageTo<&CPresetListEntire::OnKey>(WM_KEYDOWN),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CPresetListBase::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}
