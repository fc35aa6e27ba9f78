#include "features/colour/colour_levels.h"

#include "core/arrays.h"
#include "interfaces/configurator_interface.h"
#include "platform/controls/track_bar.h"
#include "platform/windows/window_tree.h"
#include "settings/states/conflict_messages.h"

namespace {

constexpr BYTE kFrame = 11;

// Ids of the first row's controls; those of the next row are five further on. Arrows follow all.
enum : BYTE { kCaption = 12, kLowEnd, kSlider, kHighEnd, kNumber };
constexpr BYTE kIdsOfRow = 5;
constexpr BYTE kArrows = kCaption + kIdsOfRow * std::size(kColorLevels);

constexpr struct {
    WORD lowEnd;
    WORD highEnd;
    WORD channel;   // colours between both ends
    DWORD changed;  // tells whether the level can be changed; 0: always
} kLooks[] = {
    {4319, 4320, 0, kFieldFullBrightness},    {4321, 4322, 0, 0},
    {4323, 4324, 0, kFieldFullSaturation},    {4314, 4317, 4325, kFieldFullSaturation},
    {4316, 4315, 4326, kFieldFullSaturation}, {4318, 4313, 4327, kFieldFullSaturation},
};
static_assert(std::size(kLooks) == std::size(kColorLevels));

constexpr std::size_t kWithoutColor = 2;
constexpr std::size_t kFirstBalance = 3;  // stands a little apart

// Dialog units.
constexpr int kIndent = 12;
constexpr int kRowHeight = 20;
constexpr int kRowGap = 5;
constexpr int kFieldDrop = 3;    // sliders are higher than what stands beside them
constexpr int kChannelDrop = 2;  // the marks of a slider push its channel below the middle
constexpr int kFieldHeight = 15;
constexpr int kFieldWidth = 20;
constexpr int kFieldWidthWithArrows = 44;
// Pixels.
constexpr int kPictureSize = 16;
constexpr int kPictureGap = 3;

BYTE IdOf(std::size_t row, BYTE id) {
    return static_cast<BYTE>(id + row * kIdsOfRow);
}

}  // namespace

CFeatureAdjustmentLevels::CFeatureAdjustmentLevels(IConfigurator* configurator, DWORD featureId)
    : CFeatureOf(configurator, featureId), m_hasPictures(HasModelFlag(u"ENHANCEDSLIDER")) {}

std::size_t CFeatureAdjustmentLevels::GetRowCount(IDevMode* working) const {
    const bool hasColor = GetConfigurator() && GetConfigurator()->GetPageSetSelector(working);
    return hasColor ? m_rows.size() : kWithoutColor;
}

int CFeatureAdjustmentLevels::GetHeight(IDevMode* working) {
    const auto count = static_cast<int>(GetRowCount(working));
    return kFrameTop + count * (kRowHeight + kRowGap) + kFrameMargin;
}

std::u16string CFeatureAdjustmentLevels::GetControlName(UINT id) const {
    const int row = (LocalId(id) - kCaption) / kIdsOfRow;
    const bool isOfRow = LocalId(id) >= kCaption && LocalId(id) < kArrows;
    return isOfRow ? kColorLevels[row].control : CFeatureOf::GetControlName(id);
}

// --- Controls ---

std::span<const SettingRow> CFeatureAdjustmentLevels::GetRows() const {
    static constexpr SettingRow kRows[] = {{kFrame, u"*", kGroup, {}}};
    return kRows;
}

bool CFeatureAdjustmentLevels::OnCreate(IDevMode* working) {
    CFeatureOf::OnCreate(working);
    m_count = GetRowCount(working);
    RECT place = GetArea();
    place.left += DLUToPixelsX(kIndent);
    place.right -= DLUToPixelsX(kFrameMargin);
    place.top += DLUToPixelsY(kFrameTop);
    for (std::size_t i = 0; i < m_count; ++i) {
        if (i == kFirstBalance) place.top += DLUToPixelsY(kRowGap);
        place.bottom = place.top + DLUToPixelsY(kRowHeight);
        CreateLevel(i, place);
        place.top = place.bottom + DLUToPixelsY(kRowGap);
    }
    return true;
}

// Caption, number and slider; or caption, slider between two pictures, and number with arrows.
void CFeatureAdjustmentLevels::CreateLevel(std::size_t index, const RECT& place) {
    LevelSliderRow& row = m_rows[index];
    const ControlParent parent = GetControlParent();
    const ControlDesc description = GetControlDesc(kColorLevels[index].control);
    const ControlDesc tip{.tooltip = description.tooltip};
    const auto id = [&](BYTE control) { return GetFirstId() | IdOf(index, control); };

    const int top = place.top + DLUToPixelsY(kFieldDrop);
    const int bottom = top + DLUToPixelsY(kFieldHeight);
    const int column = DLUToPixelsX(GetColumn());
    const int field = DLUToPixelsX(m_hasPictures ? kFieldWidthWithArrows : kFieldWidth);
    const int fieldLeft = m_hasPictures ? place.right - field : column;
    const int picture = kPictureSize + kPictureGap;
    const RECT slider{column + (m_hasPictures ? picture : field + kPictureGap), place.top,
                      m_hasPictures ? fieldLeft - picture - kPictureGap : place.right,
                      place.bottom};

    CreateControl(ControlKind::StaticText, parent, description,
                  {place.left, top + DLUToPixelsY(kFieldDrop), column, bottom}, id(kCaption));
    const int pictureTop =
        (place.top + place.bottom - kPictureSize) / 2 + DLUToPixelsY(kChannelDrop);
    const auto addPicture = [&](CFIcon& icon, int left, WORD name, BYTE control) {
        icon.Create(parent, tip, {left, pictureTop, left + kPictureSize, pictureTop + kPictureSize},
                    id(control));
        icon.SetIcon(LoadIconImage(name, IconStore::Module));
    };
    if (m_hasPictures) addPicture(row.lowEnd, column, kLooks[index].lowEnd, kLowEnd);
    row.slider.Create(parent, tip, slider, id(kSlider));
    row.slider.SetRange(0, kMaxLevel);
    row.slider.SetTicFreq(10);
    row.slider.SetPageSize(10);
    if (m_hasPictures) {
        if (kLooks[index].channel) row.slider.SetBitmap(kLooks[index].channel);
        addPicture(row.highEnd, slider.right + kPictureGap, kLooks[index].highEnd, kHighEnd);
    }
    const UINT arrows = GetFirstId() | (kArrows + static_cast<UINT>(index));
    row.number.Create(parent, tip, {fieldLeft, top, fieldLeft + field, bottom}, id(kNumber),
                      m_hasPictures ? arrows : 0);
    row.number.SetRange(0, kMaxLevel);
    row.number.SetBalloonTip(LoadMessageText(u"WrongInputBaloonTitle"),
                             LoadMessageText(u"WrongInputBaloonMessage"));
}

// --- What is shown ---

AdjustmentLevelsData CFeatureAdjustmentLevels::FitToOffer(AdjustmentLevelsData value,
                                                          IDevMode*) const {
    for (const auto& level : kColorLevels)
        if (value.*level.field > kMaxLevel) value.*level.field = kMaxLevel;
    return value;
}

void CFeatureAdjustmentLevels::ShowValue(IDevMode*) {
    for (std::size_t i = 0; i < m_count; ++i)
        m_rows[i].slider.SetPos(m_rows[i].number.Follow(m_value.*kColorLevels[i].field));
}

bool CFeatureAdjustmentLevels::UpdateState(IDevMode* settings) {
    if (!settings) return false;
    const bool hasChanged = CFeatureOf::UpdateState(settings);
    for (std::size_t i = 0; i < m_count; ++i)
        if (kLooks[i].changed) UpdateLevel(i, settings);
    return hasChanged;
}

// A feature that can't be used explains that for all of its controls.
void CFeatureAdjustmentLevels::UpdateLevel(std::size_t index, IDevMode* settings) {
    CCoreArrayEx<FeatureReason> reasons;
    const bool isEnabled = GetState() == kStateEnabled;
    const bool isRefused =
        isEnabled && settings->TryFeatureValue(kLooks[index].changed, 0, &reasons) == kValueRefused;
    for (BYTE id = kCaption; id <= kNumber; ++id)
        EnableWindow(GetControl(IdOf(index, id)), isEnabled && !isRefused);
    EnableWindow(GetControl(static_cast<BYTE>(kArrows + index)), isEnabled && !isRefused);
    ExplainControls(
        {IdOf(index, kCaption), IdOf(index, kSlider), IdOf(index, kNumber)},
        isRefused ? ComposeConflictMessage(reasons, GetConfigurator(), GetID()) : std::u16string());
}

// --- What the user does ---

BOOL CFeatureAdjustmentLevels::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                                    LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandRangeTo<&CFeatureAdjustmentLevels::OnEdit>(kNumber, kArrows - 1, EN_CHANGE),
        MessageTo<&CFeatureAdjustmentLevels::OnSlide>(WM_HSCROLL),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureOf::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

AdjustmentLevelsData CFeatureAdjustmentLevels::GetOffered(std::size_t index, int level) const {
    AdjustmentLevelsData levels = m_value;
    levels.*kColorLevels[index].field = static_cast<WORD>(level);
    return levels;
}

void CFeatureAdjustmentLevels::OnEdit(WORD, WORD id, HWND) {
    const std::size_t index = (LocalId(id) - kCaption) / kIdsOfRow;
    LevelSliderRow& row = m_rows[index];
    if (!row.number.TakeChange()) return;
    row.slider.SetPos(row.number.GetValue());
    Choose(GetOffered(index, row.number.GetValue()));
}

// While it is being dragged, a slider only shows what it would give.
void CFeatureAdjustmentLevels::OnSlide(WPARAM wParam, LPARAM lParam) {
    const int id = LocalId(GetDlgCtrlID(reinterpret_cast<HWND>(lParam)));
    const std::size_t index = (id - kCaption) / kIdsOfRow;
    const int level = m_rows[index].slider.GetPos();
    const WORD before = m_hovered.*kColorLevels[index].field;
    m_rows[index].number.SetValue(level);
    if (LOWORD(wParam) == TB_THUMBTRACK) {
        if (level != before) Hover(GetOffered(index, level));
    } else if (level != m_value.*kColorLevels[index].field) {
        Choose(GetOffered(index, level));
    }
}
