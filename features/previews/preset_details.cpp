/*
 * Shows over a picture what the selected preset does, in two lists that Fill builds by comparing
 * two sets of settings. The summary sets the document against the preset's applicable settings,
 * the problems set those against the settings as stored. Each load clears and refills both lists,
 * then decides whether the button for more information can be pressed. That button opens a dialog
 * with the text that validating a copy of the stored settings gives.
 */
#include "features/previews/preset_details.h"

#include <algorithm>

#include "controls/fitted_text.h"
#include "core/dev_mode_services.h"
#include "framework/feature_dialog.h"
#include "interfaces/configurator_interface.h"
#include "pages/change_validation.h"
#include "pages/page.h"
#include "platform/drawing/regions.h"
#include "platform/drawing/text_drawing.h"
#include "platform/windows/input.h"
#include "presets/preset_store.h"
#include "preview/bitmap_picture.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"

using namespace PreviewFeature;

namespace {

// A modal box with one text of unknown length. It is laid out for one line and adjusts its height
// once the text is in place.
class CIncompatibleOptionsInfoDialog final : public CFeatureDialog {
public:
    CIncompatibleOptionsInfoDialog(IConfigurator* configurator, std::u16string text)
        : CFeatureDialog(configurator, FeatureIdNameMap::GetName(kFeaturePreviewPresetDetailes)),
          m_text(std::move(text)) {}

    void Show(HWND parent) { DoModal(kOneLine, parent, DialogButtons::Ok); }

private:
    static constexpr SIZE kOneLine{250, 8};
    static constexpr BYTE kInfo = 11;

    std::span<const SettingRow> GetRows() const override {
        static constexpr SettingRow kRows[] = {
            {kInfo, u"IncompatibleOptionsInfo", kText, {0, 0, kRight, kOneLine.cy}},
        };
        return kRows;
    }

    // The base call goes first, as the lines after it look up kInfo, which has to exist by then.
    // The height is fitted last, to the final text.
    bool OnInitDialog() override {
        CFeatureDialog::OnInitDialog();
        SetTitle(GetControlText(u"IncompatibleOptionsInfoDialogTitle"));
        SetWindowTextW(GetControl(kInfo), m_text.c_str());
        GrowBy(-FitTextHeight(GetControl(kInfo), m_text.c_str(), true));
        return true;
    }

    // Kept until DoModal runs OnInitDialog, which is after the constructor has returned.
    const std::u16string m_text;
};

}  // namespace

// In the order of the rectangles in OnCreate. kType has no description, since NamePrinter gives it
// its text; the two lists are no rows and are created on their own.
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
    // Before CreateOver, because fitting sets the label heights in the dimensions, and CreateOver
    // copies the label rectangles from there.
    DrawingHolder font = FitLabels();
    CreateOver(m_picture, {dims.modelRect, dims.typeRect, dims.upper.label, dims.lower.label,
                           dims.buttonRect});
    NamePrinter(kModel, kType);
    // The bold font is made from the plain one, so this must come before the next line, which
    // moves the plain one away.
    SetControlFont(kProblemsLabel, BoldFont(font.get()));
    SetControlFont(kSummaryLabel, std::move(font));
    m_summary.Create(GetControlParent(), dims.upper.list, GetFirstId() | kSummary);
    m_problems.Create(GetControlParent(), dims.lower.list, GetFirstId() | kProblems);
    return true;
}

// Both look alike: as the longer one has to.
DrawingHolder CFeaturePreviewPresetDetails::FitLabels() {
    const HFONT pageFont = GetControlParent().font;
    // If the labels are 80 and 120 pixels wide, the font is fitted to the one with 120, and the
    // other has room too. max answers with a reference to one of two temporaries, so the text has
    // to be copied in this same statement.
    const std::u16string longer = std::ranges::max(
        GetControlText(u"SummaryLabel"), GetControlText(u"IncompatibleOptionsLabel"), {},
        [pageFont](const std::u16string& text) { return TextWidth(pageFont, text); });
    CPresetDetailPreviewDims& dims = m_picture.GetDims();
    DrawingHolder font = dims.upper.FitLabel(longer, pageFont);
    // Only after the upper label has been fitted, whose height the lower one takes over.
    dims.lower.SetLabelHeight(Height(dims.upper.label));
    return font;
}

// Also null on a page that has no presets at all. It is asked anew each time, so no pointer to a
// preset is kept here.
const CPreset* CFeaturePreviewPresetDetails::GetPreset() const {
    const CPresetData* presets = PageOf(*GetPage()).GetData().GetPresets();
    return presets ? presets->GetSelected() : nullptr;
}

// The page has the preset's settings already, so what the preset changes shows against those of the
// document.
bool CFeaturePreviewPresetDetails::LoadFromSettings(IDevMode*) {
    if (IsHidden()) return false;
    // Cleared before the preset is looked up, so that without one both lists end up empty.
    m_summary.Clear();
    m_problems.Clear();
    if (const CPreset* preset = GetPreset()) {
        IDevMode* applicable = preset->m_applicable.Get();
        Fill(m_summary, PageOf(*GetPage()).GetData().GetDocument(), applicable);
        Fill(m_problems, applicable, preset->m_stored.Get());
    }
    // Last, because it counts the problems just listed.
    UpdateMoreInfoButton();
    return true;
}

// Adds to the list without clearing it. The rows follow the page's order of features, and a
// feature is left out if its setting is not in use in the second settings or if there is nothing
// to describe. With either settings missing, no row is added.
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
    // Empty without a preset, without stored settings or if they can't be copied.
    const CPreset* preset = GetPreset();
    IDevMode* stored = preset ? preset->m_stored.Get() : nullptr;
    if (!stored) return {};
    // Applying and validating work on this copy, which leaves the preset's own settings alone; the
    // holder keeps it until the text is returned.
    const CDevModeHolder copy(stored->Clone(stored, kPlainCopy));
    if (!copy) return {};
    // The copy gets the page's scratch settings before ApplyDevModeData works on it.
    copy->SetScratchDevMode(GetPage()->GetScratchDevMode());
    ApplyDevModeData(GetConfigurator(), copy.Get(), false);
    std::u16string text;
    // Run for its text: the result of the call itself is not used.
    UIValidationManager::ValidateUI(GetConfigurator(), 0, nullptr, copy.Get(),
                                    GetPage()->GetDefaultDevMode(), &text, false, nullptr, nullptr);
    return text;
}

// The tip belongs to a place, where the other tabs have controls of their own.
void CFeaturePreviewPresetDetails::UpdateMoreInfoButton() {
    // The cheap tests stand first, since ExplainProblems copies and validates a whole set of
    // settings. It runs only for a visible preview that lists a problem.
    const bool hasInfo = !IsHidden() && m_problems.GetCount() != 0 && !ExplainProblems().empty();
    EnableWindow(GetControl(kMoreInfo), hasInfo);
    ExplainControls({kMoreInfo}, hasInfo || IsHidden()
                                     ? u""
                                     : LoadMessageText(u"MoreInfoButtonDisableReasonTooltip"));
}

// The base sets the flag that IsHidden reads, so it goes first. On showing, the button waits for
// LoadFromSettings, which fills the lists that it depends on.
void CFeaturePreviewPresetDetails::ShowControls(bool show) {
    CFeaturePreview::ShowControls(show);
    if (!show) UpdateMoreInfoButton();
}

// When the base reports a change, the button is set again by its own condition instead of keeping
// the state that the base gave it.
bool CFeaturePreviewPresetDetails::UpdateState(IDevMode* settings) {
    const bool hasChanged = CFeaturePreview::UpdateState(settings);
    if (hasChanged) UpdateMoreInfoButton();
    return hasChanged;
}

// The text is worked out again at the click. The dialog is a temporary, which is enough because
// Show returns only after it has been closed.
void CFeaturePreviewPresetDetails::OnMoreInfo() {
    CIncompatibleOptionsInfoDialog(GetConfigurator(), ExplainProblems()).Show(GetActiveWindow());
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
