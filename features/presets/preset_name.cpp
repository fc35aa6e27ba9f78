#include "features/presets/preset_name.h"

#include "controls/dialog_units.h"
#include "features/presets/save_preset_dialog.h"
#include "pages/page.h"
#include "platform/windows/message_loop.h"
#include "presets/preset_store.h"
#include "printer/feature_names.h"

namespace {

constexpr int kSaveWidth = 50;  // dialog units

}  // namespace

void NameLastUsedPreset(CPresetData& presets, const CFeatureDescriptor& listTexts) {
    presets.NameLastUsed(listTexts.GetItemText(u"PresetsListbox", u"LastUsedPresetName"),
                         listTexts.GetItemText(u"PresetsListbox", u"LastUsedPresetDescription"));
}

void CPresetStatic::CreateBox(const ControlParent& parent, const SummaryPlacement& placement) {
    constexpr ControlStyle kName{
        u"STATIC", WS_CHILD | WS_VISIBLE | SS_WORDELLIPSIS | SS_EDITCONTROL | SS_CENTERIMAGE, 0};
    ControlDesc description = GetTexts().GetControlDesc(u"PresetsCombo");
    description.text.clear();
    m_name = CreateControl(kName, parent, description, placement.box, placement.firstId + 1);
    EnableWindow(m_name, FALSE);  // it can't be changed here
    RECT button = placement.rightButton;
    button.left = button.right - DLUToPixelsX(nullptr, kSaveWidth);
    m_save = CreateControl(ControlKind::PushButton, parent,
                           GetTexts().GetControlDesc(u"SavePresetButton"), button,
                           placement.firstId + 3);
    const CFeatureDescriptor listTexts(GetTexts().GetConfigurator(),
                                       FeatureIdNameMap::GetName(kFeaturePresets));
    NameLastUsedPreset(GetPresets(), listTexts);
}

void CPresetStatic::SelectPreset() {
    GetPresets().SelectMatching(GetWorkingDevMode());
}

void CPresetStatic::ShowPreset() {
    const CPreset* preset = GetPresets().GetSelected();
    // A little away from the edge, whichever the text begins at.
    const std::u16string margin = u"   ";
    const std::u16string name = preset ? preset->m_name : GetUntitledName();
    SetWindowTextW(m_name, (margin + name + margin).c_str());
    EnableButton(m_save, !preset, u"AddPresetButtonDisabledTooltip");
}

bool CPresetStatic::OnCommand(WORD, HWND control) {
    if (control != m_save) return false;
    if (CSavePresetDlg(*this).Run()) GetPage().OnDataChanged(nullptr);
    return true;
}
