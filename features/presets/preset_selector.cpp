#include "features/presets/preset_selector.h"

#include "features/presets/preset_name.h"
#include "features/presets/preset_options_dialog.h"
#include "framework/questions.h"
#include "interfaces/configurator_interface.h"
#include "pages/page.h"
#include "platform/windows/input.h"
#include "presets/preset_store.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"

namespace {

constexpr int kUsualRows = 6;
constexpr int kRowHeight = 42;  // dialog units
constexpr int kBelowTheList = 21;

int GetRowsShown(IConfigurator* configurator) {
    const ConfigElement* model =
        configurator->GetProfile(FeatureIdNameMap::GetName(kFeaturePresets));
    const int count = model ? model->GetIntAttribute(u"VISIBLEPRESETSCOUNT") : 0;
    return count > 0 ? count : kUsualRows;
}

}  // namespace

CFeaturePresets::CFeaturePresets(IConfigurator* configurator, DWORD featureId)
    : CFeature(configurator, featureId), m_rowsShown(GetRowsShown(configurator)) {}

int CFeaturePresets::GetHeight(IDevMode*) {
    return m_rowsShown * kRowHeight + kBelowTheList;
}

std::span<const SettingRow> CFeaturePresets::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kList, u"PresetsListbox", kInto<&CFeaturePresets::m_list>, {0, 0, kRight, kBottom - 19}},
        {kDelete, u"DeleteButton", kButton, {kRight - 105, kBottom - 14, kRight - 55, kBottom}},
        {kOptions, u"OptionsButton", kButton, {kRight - 50, kBottom - 14, kRight, kBottom}},
    };
    return kRows;
}

bool CFeaturePresets::OnCreate(IDevMode* working) {
    CFeature::OnCreate(working);
    CPage& page = PageOf(*GetPage());
    m_list.Start(page);
    m_list.ShowRows(m_rowsShown);
    if (CPresetData* presets = page.GetData().GetPresets()) NameLastUsedPreset(*presets, *this);
    return true;
}

bool CFeaturePresets::LoadFromSettings(IDevMode*) {
    m_list.Refill();
    return true;
}

bool CFeaturePresets::UpdateState(IDevMode* settings) {
    const bool hasChanged = CFeature::UpdateState(settings);
    if (GetState() == kStateEnabled) UpdateDeleteButton();
    return hasChanged;
}

void CFeaturePresets::UpdateDeleteButton() {
    const CPreset* preset = m_list.GetSelected();
    const bool canDelete = preset && !preset->m_isReadOnly;
    EnableWindow(GetControl(kDelete), canDelete);
    ExplainControls({kDelete},
                    canDelete ? u"" : LoadMessageText(u"DeleteButtonDisableReasonTooltip"));
}

void CFeaturePresets::OnChoose() {
    m_list.ApplySelection();
    UpdateDeleteButton();
}

void CFeaturePresets::OnDelete() {
    if (AskQuestion(*this, u"DeletePresetMessageText", u"DeletePresetMessageTitle",
                    MB_YESNO | MB_ICONQUESTION) != IDYES)
        return;
    m_list.DeleteSelected();
    UpdateDeleteButton();
    if (!GetFocus()) SetFocus(m_list);  // the button was disabled
}

void CFeaturePresets::OnOptions() {
    if (CPresetsOptionsDlg(PageOf(*GetPage())).Run())
        GetPage()->GetPageBase()->OnDataChanged(nullptr);
}

BOOL CFeaturePresets::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                           LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CFeaturePresets::OnChoose>(kList, LBN_SELCHANGE),
        CommandTo<&CFeaturePresets::OnChoose>(kList, LBN_DBLCLK),
        CommandTo<&CFeaturePresets::OnDelete>(kDelete, BN_CLICKED),
        CommandTo<&CFeaturePresets::OnOptions>(kOptions, BN_CLICKED),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeature::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}
