/*
 * Lays out a slider with its two texts and an optional check box for Auto, and keeps them in step
 * with one number. The range is fetched once at construction and decides whether the check box is
 * made at all. Values from the settings reach the controls through ShowValue; clicks and drags go
 * the other way, through OnAuto and OnSlide to Choose. While Auto is on, the slider and its texts
 * are disabled.
 */
#include "framework/slider.h"

#include <algorithm>

#include "platform/drawing/regions.h"

namespace {

enum : BYTE { kFrame = 11, kAuto, kSlider, kLeftText, kRightText };

// Dialog units, and one length in pixels.
constexpr int kSideMargin = 12;
constexpr int kTopMargin = 13;
constexpr int kTextHeight = 8;
constexpr int kCheckHeight = 10;
constexpr int kSliderHeight = 20;
constexpr int kSidePixels = 24;

}  // namespace

CFeatureTrackbar::CFeatureTrackbar(IConfigurator* configurator, DWORD featureId)
    : CFeatureOf(configurator, featureId), m_range(GetSliderRange(configurator, featureId)) {}

std::span<const SettingRow> CFeatureTrackbar::GetRows() const {
    // CreateRows takes these rows by position, so their order matters: the slider is last here,
    // though its id comes before those of the texts. The places keep their defaults because
    // CreateRows works out the rectangles itself.
    static constexpr SettingRow kRows[] = {
        {kFrame, u"*", kGroup, {}},
        {kAuto, u"AutoCheckbox", kInto<&CFeatureTrackbar::m_auto>, {}},
        {kLeftText, u"LeftStatic", kText, {}},
        {kRightText, u"RightStatic", kText, {}},
        {kSlider, u"TrackBar", kInto<&CFeatureTrackbar::m_slider>, {}},
    };
    return kRows;
}

// The check box takes a third of the width, and the texts share the room above the slider.
void CFeatureTrackbar::CreateRows(const RECT& area) {
    const auto rows = GetRows();
    // In an area 300 pixels wide this leaves 276: the check box gets 92 of them and the left text
    // 69.
    const int width = Width(area) - kSidePixels;
    const int right = area.right - DLUToPixelsX(kSideMargin);
    int left = area.left + DLUToPixelsX(kSideMargin);
    const int top = area.top + DLUToPixelsY(kTopMargin);
    const int middle = top + DLUToPixelsY(kTextHeight);

    CreateRowAt(rows[0], area);
    if (m_range.HasAuto()) {
        // Half a slider's height below the top margin, which puts the check box beside the slider,
        // not beside the texts.
        const int checkTop = top + DLUToPixelsY(kSliderHeight) / 2;
        CreateRowAt(rows[1],
                    {left, checkTop, left + width / 3, checkTop + DLUToPixelsY(kCheckHeight)});
        // The texts and the slider begin after the check box. Without Auto they begin at the side
        // margin.
        left += width / 3;
    }
    CreateRowAt(rows[2], {left, top, left + width / 4, middle});
    const HWND rightText = CreateRowAt(rows[3], {left + width / 4, top, right, middle});
    AddWindowStyle(rightText, SS_RIGHT);
    CreateRowAt(rows[4], {left, middle, right, middle + DLUToPixelsY(kSliderHeight)});
    m_slider.SetRange(m_range.minimum, m_range.maximum);
}

// The number for Auto lies outside the range and must be let through first. With a range of 2 to
// 11 and Auto as 1, a 1 stays, 0 becomes 2 and 20 becomes 11. If the maximum is below the minimum,
// the minimum wins.
WORD CFeatureTrackbar::FitToOffer(WORD value, IDevMode*) const {
    if (m_range.HasAuto() && value == m_range.autoValue) return value;
    return static_cast<WORD>(std::max(m_range.minimum, std::min<int>(value, m_range.maximum)));
}

void CFeatureTrackbar::ShowValue(IDevMode*) {
    if (m_range.HasAuto()) m_auto.SetCheck(IsAuto());
    // Under Auto the slider isn't moved, so it keeps the place that OnAuto takes up when the box
    // is cleared.
    if (!IsAuto()) m_slider.SetPos(m_value);
    // A disabled feature is left alone, or showing a value would make its slider usable again.
    if (GetState() != kStateDisabled) EnableSlider(!IsAuto());
}

void CFeatureTrackbar::EnableControls(bool enable) {
    CFeatureOf::EnableControls(enable);
    // Comes after the base class, so that enabling the feature doesn't free the slider while Auto
    // is on.
    if (IsAuto()) EnableSlider(false);
}

void CFeatureTrackbar::EnableSlider(bool enable) {
    for (const BYTE id : {kSlider, kLeftText, kRightText}) EnableWindow(GetControl(id), enable);
}

BOOL CFeatureTrackbar::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                            LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CFeatureTrackbar::OnAuto>(kAuto, BN_CLICKED),
        MessageTo<&CFeatureTrackbar::OnSlide>(WM_HSCROLL),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureOf::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CFeatureTrackbar::OnAuto() {
    // Clearing the box chooses the number at which the slider stands.
    const int value = m_auto.IsChecked() ? m_range.autoValue : m_slider.GetPos();
    EnableSlider(!m_auto.IsChecked());
    Choose(static_cast<WORD>(value));
}

void CFeatureTrackbar::OnSlide() {
    // A drag reports many places that are the same number.
    if (m_slider.GetPos() != m_value) Choose(static_cast<WORD>(m_slider.GetPos()));
}
