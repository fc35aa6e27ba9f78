#include "features/previews/preset_details.h"

#include "core/dev_mode_services.h"
#include "framework/message_box.h"
#include "interfaces/configurator_interface.h"
#include "pages/change_validation.h"
#include "pages/page.h"
#include "platform/windows/input.h"
#include "presets/preset_store.h"
#include "preview/bitmap_picture.h"
#include "printer/model_records.h"

using namespace PreviewFeature;

std::span<const SettingRow> CFeaturePreviewPresetDetails::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kModel, u"PrinterModel", kCentredText, {}},
        {kType, nullptr, kCentredText, {}},
        {kSummaryLabel, u"SummaryLabel", kText, {}},
        {kProblemsLabel, u"IncompatibleOptionsLabel", kText, {}},
        {kMoreInfo, u"MoreInfoButton", kButton, {}},
    };
    return kRows;
}

bool CFeaturePreviewPresetDetails::OnCreate(IDevMode*) {
    CPresetDetailPreviewDims& dims = m_picture.GetDims();
    dims.Calculate(GetArea());
    m_picture.SetContext(GetConfigurator());
    m_picture.CreateInDetailDims(GetOwnerWindow(), GetFirstId() | kPicture,
                                 GetPicturePath(*GetConfigurator(), kLogoPicture));
    CreateOver(m_picture, {dims.modelRect, dims.typeRect, dims.upperLabelRect, dims.lowerLabelRect,
                           dims.buttonRect});
    NamePrinter(kModel, kType);
    ShowInBold(kSummaryLabel, GetControlText(u"SummaryLabel"));
    ShowInBold(kProblemsLabel, GetControlText(u"IncompatibleOptionsLabel"));
    m_summary.Create(GetControlParent(), dims.upperListRect, GetFirstId() | kSummary);
    m_problems.Create(GetControlParent(), dims.lowerListRect, GetFirstId() | kProblems);
    return true;
}

const CPreset* CFeaturePreviewPresetDetails::GetPreset() const {
    const CPresetData* presets = PageOf(*GetPage()).GetData().GetPresets();
    return presets ? presets->GetSelected() : nullptr;
}

// The page has the preset's settings already, so what the preset changes shows against those of the
// document.
bool CFeaturePreviewPresetDetails::LoadFromSettings(IDevMode*) {
    if (IsHidden()) return false;
    m_summary.Clear();
    m_problems.Clear();
    if (const CPreset* preset = GetPreset()) {
        IDevMode* applicable = preset->m_applicable.Get();
        Fill(m_summary, PageOf(*GetPage()).GetData().GetDocument(), applicable);
        Fill(m_problems, applicable, preset->m_stored.Get());
    }
    UpdateMoreInfoButton();
    return true;
}

void CFeaturePreviewPresetDetails::Fill(CSummaryControl& list, IDevMode* first, IDevMode* second) {
    if (!first || !second) return;
    CCommonPageData& data = PageOf(*GetPage()).GetData();
    for (const DWORD id : data.GetFeatureIds())
        if (IsSettingInUse(id, second))
            if (const auto setting = data.DescribeFeature(id, first, second))
                list.AddItem(*setting);
}

// --- Why the printer can't do it ---

std::u16string CFeaturePreviewPresetDetails::ExplainProblems() const {
    const CPreset* preset = GetPreset();
    IDevMode* stored = preset ? preset->m_stored.Get() : nullptr;
    if (!stored) return {};
    const CDevModeHolder copy(stored->Clone(stored, 0));
    if (!copy) return {};
    copy->SetScratchDevMode(GetPage()->GetScratchDevMode());
    ApplyDevModeData(GetConfigurator(), copy.Get(), false);
    std::u16string text;
    UIValidationManager::ValidateUI(GetConfigurator(), 0, nullptr, copy.Get(),
                                    GetPage()->GetDefaultDevMode(), &text, false, nullptr, nullptr);
    return text;
}

void CFeaturePreviewPresetDetails::UpdateMoreInfoButton() {
    const bool hasInfo = m_problems.GetCount() != 0 && !ExplainProblems().empty();
    EnableWindow(GetControl(kMoreInfo), hasInfo);
    ExplainControls({kMoreInfo},
                    hasInfo ? u"" : LoadMessageText(u"MoreInfoButtonDisableReasonTooltip"));
}

bool CFeaturePreviewPresetDetails::UpdateState(IDevMode* settings) {
    const bool hasChanged = CFeaturePreview::UpdateState(settings);
    if (hasChanged) UpdateMoreInfoButton();
    return hasChanged;
}

void CFeaturePreviewPresetDetails::OnMoreInfo() {
    CFMessageBox(GetConfigurator(), ExplainProblems(),
                 GetControlText(u"IncompatibleOptionsInfoDialogTitle"))
        .Show(GetActiveWindow());
}

BOOL CFeaturePreviewPresetDetails::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                                        LPARAM lParam, LRESULT& result,
                                                        DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CFeaturePreviewPresetDetails::OnMoreInfo>(kMoreInfo, BN_CLICKED),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeaturePreview::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}
