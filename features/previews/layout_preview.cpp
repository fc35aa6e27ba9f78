/*
 * Puts a picture of the printed sheet on the page, with the paper's name, its size and the two
 * unit buttons over it, and the presets below where there are any. Loading turns the settings into
 * m_settings and redraws only on a difference; UpdateFromSettings draws a second set beside them
 * as m_pending without touching m_settings. ShowPaper writes the texts from m_settings and
 * m_isInch, so both must be current before it runs. The unit in m_isInch is what gets saved.
 */
#include "features/previews/layout_preview.h"

#include "controls/control_interfaces.h"
#include "interfaces/configurator_interface.h"
#include "pages/page.h"
#include "platform/drawing/regions.h"
#include "preview/bitmap_picture.h"
#include "preview/paper_settings.h"
#include "printer/fill_text.h"
#include "printer/length_text.h"

using namespace PreviewFeature;

// Only the unit counts here. The answer names the unit of the second settings, and is empty if
// both agree or either is missing.
std::u16string CFeaturePreviewLayout::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const WORD isInch = ReadBlock<WORD>(second, kFeaturePreviewLayout);
    if (ReadBlock<WORD>(first, kFeaturePreviewLayout) == isInch) return {};
    return GetControlText(isInch ? u"Inch" : u"Metric");
}

// The order is that of the rectangles in OnCreate, because CreateOver pairs them by position. The
// presets have no row: CreatePresets makes them.
std::span<const SettingRow> CFeaturePreviewLayout::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kPaperName, u"PaperName", kCentredText, {}},
        {kDimension, u"MmDimension", kCentredText, {}},
        {kMetric, u"Metric", kInto<&CFeaturePreviewLayout::m_metric>, {}},
        {kInch, u"Inch", kInto<&CFeaturePreviewLayout::m_inch>, {}},
    };
    return kRows;
}

bool CFeaturePreviewLayout::OnCreate(IDevMode*) {
    CLayoutPreviewDims& dims = m_picture.GetDims();
    // Calculate gets only the area, so the largest paper and the lower panel's flag are put in the
    // dimensions before it is called.
    dims.largestPaper = GetLargestPaper(*GetConfigurator());
    // Under another feature id m_presets stays null. The rest of the class asks for the pointer,
    // not for the id.
    if (GetFeatureId() == kFeaturePreviewLayout)
        m_presets = CPresetControl::Make(*this, PageOf(*GetPage()));
    dims.lowerPanelShown = m_presets != nullptr;
    dims.Calculate(GetArea());
    m_picture.SetContext(GetConfigurator());
    m_picture.SetPicturePath(GetSamplePicturePath(*GetConfigurator()));
    m_picture.CreateInDims(GetOwnerWindow(), GetFirstId() | kPicture,
                           GetPicturePath(*GetConfigurator(), kLogoPicture));

    CreateOver(m_picture, {dims.paperNameRect, dims.dimensionRect, dims.metricRect, dims.inchRect});
    SetControlFont(kPaperName, BoldFont(GetControlParent().font));
    if (m_presets) CreatePresets();
    return true;
}

// Runs after the picture has been created, since PutOver takes the label's background from it. The
// controls take a range of ids from kPresets on, the same range that the message map sends to
// OnPresets.
void CFeaturePreviewLayout::CreatePresets() {
    const CLayoutPreviewDims& dims = m_picture.GetDims();
    m_presets->Create(GetControlParent(), {.firstId = GetFirstId() | kPresets,
                                           .label = dims.presetsLabelRect,
                                           .box = dims.presetsComboRect,
                                           .list = dims.presetsListRect,
                                           .leftButton = dims.leftButtonRect,
                                           .middleButton = dims.middleButtonRect,
                                           .rightButton = dims.rightButtonRect});
    PutOver(m_picture, m_presets->GetLabel());
    // A copy, so that fitting the text can't move the place kept in the dimensions.
    RECT label = dims.presetsLabelRect;
    SetControlFont(kPresets, FitRectToText(WindowText(m_presets->GetLabel()), label, Height(label),
                                           BoldFont(GetControlParent().font).get()));
}

bool CFeaturePreviewLayout::LoadFromSettings(IDevMode* settings) {
    if (!settings) return false;
    // Stands before the test for hidden, so the presets follow the settings even while another tab
    // covers this one.
    if (m_presets) IsHidden() ? m_presets->SelectPreset() : m_presets->Update();
    if (IsHidden()) return false;
    const WORD unit = ReadBlock<WORD>(settings, kFeaturePreviewLayout);
    const PreviewSettings next = ReadPreviewSettings(*settings, *GetConfigurator());
    // The first load has to draw even if the settings equal the empty ones that m_settings starts
    // with.
    const bool isNew = !m_isDrawn || !(next == m_settings);
    m_settings = next;
    CPaperSettings::GetInstance().Load(settings, GetConfigurator());
    // Also needed when the settings are the same but a pending choice is still drawn: drawing
    // without one removes it.
    if (isNew || m_pending) Draw(std::nullopt);
    // The exchange must stay on the left: behind a true isNew it would be skipped and m_isInch
    // would keep the old unit. From 0 to 1 it answers 0, which differs from 1, and ShowPaper
    // already finds 1 in m_isInch.
    if (std::exchange(m_isInch, unit) != unit || isNew) ShowPaper();
    return true;
}

bool CFeaturePreviewLayout::UpdateFromSettings(IDevMode* settings) {
    if (!settings || IsHidden()) return false;
    std::optional pending = ReadPreviewSettings(*settings, *GetConfigurator());
    // A choice that changes nothing in the picture counts as none. If another was drawn before,
    // the next line then differs and draws the sheet without it.
    if (*pending == m_settings) pending.reset();
    if (pending != m_pending) Draw(pending);
    return true;
}

void CFeaturePreviewLayout::Draw(const std::optional<PreviewSettings>& pending) {
    // Stored first, so that the pointer given to the picture is to the member and not to the
    // caller's value.
    m_pending = pending;
    m_picture.DrawLayout(m_settings, m_pending ? &*m_pending : nullptr);
    m_isDrawn = true;
}

bool CFeaturePreviewLayout::SaveToSettings(IDevMode* settings) {
    return WriteBlock(settings, kFeaturePreviewLayout, m_isInch);
}

void CFeaturePreviewLayout::ShowControls(bool show) {
    CFeaturePreview::ShowControls(show);
    if (m_presets && !show) m_presets->RemoveReasonTips();
}

// The base version is not called, so the name and the size of the paper are left as they are.
void CFeaturePreviewLayout::EnableControls(bool enable) {
    EnableWindow(m_metric, enable);
    EnableWindow(m_inch, enable);
    if (m_presets) m_presets->Enable(enable);
}

void CFeaturePreviewLayout::ShowPaper() {
    m_metric.SetCheck(!m_isInch);
    m_inch.SetCheck(m_isInch);
    const PaperSizeData& paper = m_settings.GetSheetPaper();
    SetWindowTextW(GetControl(kPaperName), GetPaperName(paper).c_str());
    // The table created this text with the millimetre description. Text and tooltip both depend on
    // the unit, so both are replaced here.
    const ControlDesc dimension = GetControlDesc(m_isInch ? u"InchDimension" : u"MmDimension");
    const std::u16string size = FillText(dimension.text, FormatLength(paper.Width, m_isInch),
                                         FormatLength(paper.Length, m_isInch));
    SetWindowTextW(GetControl(kDimension), size.c_str());
    GetToolTips()->UpdateTool(GetControl(kDimension), dimension.tooltip.c_str());
}

// Serves both buttons, and reads the unit from the inch button alone. The change is reported last,
// when m_isInch already holds what SaveToSettings would write.
void CFeaturePreviewLayout::OnUnitClicked() {
    m_isInch = m_inch.IsChecked();
    ShowPaper();
    ReportChange();
}

void CFeaturePreviewLayout::OnPresets(WORD code, WORD, HWND control) {
    // What the presets don't handle is marked as unhandled, so that the message can go on to the
    // base class.
    SetMsgHandled(m_presets->OnCommand(code, control));
}

BOOL CFeaturePreviewLayout::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                                 LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CFeaturePreviewLayout::OnUnitClicked>(kMetric, BN_CLICKED),
        CommandTo<&CFeaturePreviewLayout::OnUnitClicked>(kInch, BN_CLICKED),
        CommandRangeTo<&CFeaturePreviewLayout::OnPresets>(
            kPresets, kPresets + CPresetControl::kControlCount - 1),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeaturePreview::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}
