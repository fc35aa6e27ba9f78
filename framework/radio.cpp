#include "framework/radio.h"

#include "core/arrays.h"

namespace {

enum : BYTE { kFrame = 11, kPicture, kFirstRadio };

// Dialog units: the frame's caption and borders.
constexpr int kFrameTop = 13;
constexpr int kFrameRight = 6;
constexpr int kFrameHeight = 19;

constexpr struct {
    CapabilityType feature;
    WORD value;
    WORD picture;
} kPictures[] = {
    {kFeaturePrintDensity, 0, 2073},   {kFeaturePrintDensity, 1, 2074},
    {kFeaturePrintDensity, 2, 2072},   {kFeatureTonerSave, 0, 2077},
    {kFeatureTonerSave, 1, 2076},      {kFeatureTonerSave, 2, 2075},
    {kFeatureTrueTypeMode, 0, 2071},   {kFeatureTrueTypeMode, 1, 2070},
    {kFeatureTrueTypeMode, 2, 2107},   {kFeatureTrueTypeMode, 3, 2104},
    {kFeatureTrueTypeMode, 4, 2071},   {kFeatureTrueTypeMode, 5, 2070},
    {kFeatureTrueTypeMode, 6, 2107},   {kFeatureTrueTypeMode, 7, 2106},
    {kFeatureTrueTypeMode, 8, 2105},   {kFeatureHalftoneScreen, 0, 2090},
    {kFeatureHalftoneScreen, 1, 2091}, {kFeatureHalftoneScreen, 2, 2092},
    {kFeatureHalftoneScreen, 3, 2093},
};

// Of the first three choices, whatever their values: copies page by page, and whole copies.
constexpr WORD kSortPictures[2][3] = {{2095, 2098, 2099}, {2094, 2096, 2097}};

}  // namespace

std::span<const SettingRow> CFeatureRadioCap::GetRows() const {
    static constexpr SettingRow kRows[] = {{kFrame, u"*", kGroup, {}}};
    return kRows;
}

int CFeatureRadioCap::GetHeight(IDevMode* working) {
    if (!working) return 0;
    CCoreArrayEx<std::int64_t> values;
    working->GetVisibleOptions(GetFeatureId(), &values);
    return PictureColumn::GetHeight(values.GetSize()) + kFrameHeight;
}

bool CFeatureRadioCap::OnCreate(IDevMode* working) {
    CFeatureOf::OnCreate(working);
    const RECT& area = GetArea();
    m_column.Create({.parent = GetControlParent(),
                     .tip = GetDescription().tooltip,
                     .area = {area.left, area.top + DLUToPixelsY(kFrameTop),
                              area.right - DLUToPixelsX(kFrameRight), area.bottom},
                     .column = DLUToPixelsX(GetColumn()),
                     .firstId = GetFirstId() | kPicture,
                     .hoverHandler = this},
                    DescribeChoices(*this, GetFeatureId(), working));
    return true;
}

void CFeatureRadioCap::ShowValue(IDevMode*) {
    const int index = m_column.Find(m_value);
    if (index < 0) return;
    m_column.Select(index);
    m_column.Show(GetPicture(index));
}

WORD CFeatureRadioCap::GetPicture(int index) const {
    const std::optional<LONGLONG> value = m_column.GetValue(index);
    for (const auto& known : kPictures)
        if (known.feature == GetFeatureId() && known.value == value) return known.picture;
    return 0;
}

bool CFeatureRadioCap::UpdateState(IDevMode* settings) {
    if (!settings) return false;
    const bool hasChanged = CFeatureOf::UpdateState(settings);
    m_column.UpdateStates(settings, GetFeatureId(), GetState(), GetToolTips(), *this);
    ShowValue(settings);
    return hasChanged;
}

BOOL CFeatureRadioCap::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                            LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandRangeTo<&CFeatureRadioCap::OnCommand>(kPicture, 0xFF),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureOf::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CFeatureRadioCap::OnCommand(WORD code, WORD id, HWND) {
    const int index = m_column.TakeCommand(id, code);
    const std::optional<LONGLONG> value = m_column.GetValue(index);
    if (!value) return;
    m_column.Show(GetPicture(index));
    Choose(static_cast<WORD>(*value));
}

void CFeatureRadioCap::OnHover(UINT code) {
    const int index = m_column.GetHovered(LOWORD(code));
    const std::optional<LONGLONG> value = m_column.GetValue(index);
    if (!value) return;
    Hover(static_cast<WORD>(*value));
    m_column.Blink(GetPicture(index));
}

void CFeatureRadioCap::OnHoverLeave(UINT) {
    Hover(m_value);
    m_column.Show(GetPicture(m_column.GetSelected()));
}

bool CFeatureSortOptions::LoadFromSettings(IDevMode* settings) {
    m_isCollated = ReadBlock<WORD>(settings, kFeatureCollate) != 0;
    return CFeatureRadioCap::LoadFromSettings(settings);
}

bool CFeatureSortOptions::UpdateState(IDevMode* settings) {
    m_isCollated = ReadBlock<WORD>(settings, kFeatureCollate) != 0;
    return CFeatureRadioCap::UpdateState(settings);
}

WORD CFeatureSortOptions::GetPicture(int index) const {
    const bool hasPicture = index >= 0 && index < static_cast<int>(std::size(kSortPictures[0]));
    return hasPicture ? kSortPictures[m_isCollated][index] : 0;
}
