/*
 * Shows raster compression as a list of levels and, for one feature id, also as a slider over the
 * same value. Both controls report to Take(), which stores the value, brings the two into line and
 * passes it to Choose(). The automatic level exists in the list alone, and while it is chosen the
 * slider is disabled.
 */
#include "features/colour/raster_compression.h"

#include "core/arrays.h"
#include "features/colour/raster_compression_core.h"
#include "interfaces/configurator_interface.h"
#include "platform/controls/static_text.h"
#include "platform/controls/track_bar.h"
#include "platform/windows/input.h"
#include "platform/xml/dom_interfaces.h"

namespace {

enum : BYTE {
    kFrame = 11,
    kLevelCaption,
    kSliderCaption,
    kLevel,
    kSlider,
    kLeftText,
    kRightText,
};

// The strongest compression is at the slider's left end. "Automatic" has no place on it.
constexpr int MirrorLevel(int levelOrPosition) {
    return kCompressionMaximum + kCompressionMinimum - levelOrPosition;
}

}  // namespace

// Both kinds have one description.
bool CFeatureRasterCompression::Create(HWND parent, IXMLDOMNode*, const RECT& rect,
                                       IDevMode* working, IFeaturePage* page, BYTE index) {
    // The node passed in is ignored in favour of the shared description. The local pointer holds
    // that node until the base class has finished with it.
    ComPtr<IXMLDOMNode> node;
    GetConfigurator()->GetLayoutNode(node.Receive(), kCompressionDescription.data());
    return CFeatureOf::Create(parent, node.Get(), rect, working, page, index);
}

std::span<const SettingRow> CFeatureRasterCompression::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kFrame, u"*", kGroup, {}},
        {kLevel,
         u"LevelCombo",
         kInto<&CFeatureRasterCompression::m_level>,
         {kColumn, 13, kRight - 6, 27},
         {kLevelCaption, u"LevelStatic", 12}},
        {kSliderCaption, u"QualityStatic", kText, {12, 48, kColumn, 58}},
        {kLeftText, u"LeftStatic", kText, {kColumn, 32, kColumn + 69, 40}},
        {kRightText, u"RightStatic", kText, {kColumn + 69, 32, kRight - 6, 40}},
        {kSlider,
         u"TrackBar",
         kInto<&CFeatureRasterCompression::m_slider>,
         {kColumn, 40, kRight - 6, 60}},
    };
    return kRows;
}

// Without the slider only the frame and the list exist, so OnCreate() must stop before it touches
// the other controls.
bool CFeatureRasterCompression::HasRow(BYTE id) const {
    return HasTrackBar() || id == kFrame || id == kLevel;
}

bool CFeatureRasterCompression::OnCreate(IDevMode* working) {
    CFeatureOf::OnCreate(working);
    CCoreArrayEx<std::int64_t> offered;
    // Without settings nothing counts as offered, and the list stays empty unless this is the kind
    // with the slider.
    if (working) working->GetVisibleOptions(GetFeatureId(), &offered);
    const CFeatureRasterCompressionCore core(GetConfigurator(), GetFeatureId());
    // The driver's own levels suit every model that has them.
    for (const CompressionLevel& level : core.GetLevels())
        if (HasTrackBar() || offered.Contains(level.value))
            m_level.AddItem(level.text, level.value);
    if (!HasTrackBar()) return true;
    const HWND rightText = GetControl(kRightText);
    AddWindowStyle(rightText, SS_RIGHT);
    m_slider.SetRange(kCompressionMinimum, kCompressionMaximum);
    return true;
}

void CFeatureRasterCompression::ShowValue(IDevMode*) {
    m_level.SelectItemByData(m_value);
    // For the automatic level the slider keeps its last position, since mirroring that value would
    // give it a meaningless one.
    if (HasTrackBar() && m_value != kCompressionAuto) m_slider.SetPos(MirrorLevel(m_value));
    EnableTrackBar();
}

bool CFeatureRasterCompression::UpdateState(IDevMode* settings) {
    const bool hasChanged = CFeatureOf::UpdateState(settings);
    // Comes after the base class has settled the state, because the slider depends on both the
    // state and the value.
    EnableTrackBar();
    return hasChanged;
}

void CFeatureRasterCompression::EnableTrackBar() {
    const bool isFree = GetState() == kStateEnabled && m_value != kCompressionAuto;
    for (const BYTE id : {kSliderCaption, kLeftText, kRightText, kSlider})
        EnableWindow(GetControl(id), isFree);
}

// --- What the user does ---

BOOL CFeatureRasterCompression::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                                     LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CFeatureRasterCompression::OnLevel>(kLevel, CBN_SELCHANGE),
        MessageTo<&CFeatureRasterCompression::OnSlide>(WM_HSCROLL),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureOf::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CFeatureRasterCompression::Take(LONGLONG value) {
    // A negative value must stop here: as a WORD, -1 would turn into 65535. An unchanged value
    // needs no new choice either.
    if (value < 0 || value == m_value) return;
    // The value is stored first, since ShowValue() sets the list and the slider from it.
    m_value = static_cast<WORD>(value);
    ShowValue(GetWorkingDevMode());
    Choose(m_value);
}

// A drag counts where it ends.
void CFeatureRasterCompression::OnSlide(WPARAM wParam, LPARAM) {
    // Notices during the drag are skipped. Several may follow at its end, but Take() drops those
    // that repeat the value.
    if (LOWORD(wParam) != TB_THUMBTRACK) Take(MirrorLevel(m_slider.GetPos()));
}
