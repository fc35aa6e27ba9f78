#include "features/presets/preset_combo_box.h"

#include <algorithm>

#include "controls/control_interfaces.h"
#include "features/presets/preset_choice.h"
#include "pages/page.h"
#include "platform/text/wide_text.h"
#include "platform/windows/input.h"
#include "platform/windows/message_loop.h"
#include "presets/preset_store.h"

namespace {

constexpr WORD kPresetPictures[] = {kChangesOthersIcon};
enum PresetPicture { kNone = -1, kIncompatible };

// Strips with the six states of a button.
constexpr SIZE kButtonPicture{24, 23};
constexpr WORD kAddPicture = 314;
constexpr WORD kUpdatePicture = 311;
constexpr WORD kDeletePicture = 312;

}  // namespace

void CPresetCombobox::CreateButton(Button& button, const ControlParent& parent,
                                   ControlDesc description, WORD picture, const RECT& rect,
                                   UINT id) {
    button.window.Create(parent, description, rect, id);
    button.pictures = CreateImageListFromBitmaps(kButtonPicture, {&picture, 1});
    button.window.SetImageList(button.pictures.get(), BUTTON_IMAGELIST_ALIGN_CENTER);
}

void CPresetCombobox::CreateBox(const ControlParent& parent, const SummaryPlacement& placement) {
    const CFeatureDescriptor& texts = GetTexts();
    m_box.CreateEditable(parent, texts.GetControlDesc(u"PresetsCombo"), placement.box,
                         placement.firstId + 1);
    m_box.SetPictures({20, 16}, kPresetPictures);
    CreateButton(m_add, parent, texts.GetControlDesc(u"AddButton"), kAddPicture,
                 placement.leftButton, placement.firstId + 3);
    CreateButton(m_update, parent, texts.GetControlDesc(u"UpdateButton"), kUpdatePicture,
                 placement.middleButton, placement.firstId + 4);
    CreateButton(m_delete, parent, texts.GetControlDesc(u"DeleteButton"), kDeletePicture,
                 placement.rightButton, placement.firstId + 5);
    GetPresets().NameLastUsed(texts.GetItemText(u"PresetsCombo", u"DefaultPreset"));
}

// --- What is shown ---

void CPresetCombobox::ShowPreset() {
    m_isFilling = true;
    FillRows();
    SetWindowTextW(m_box, GetName().c_str());
    m_isFilling = false;
    UpdateButtons();
}

void CPresetCombobox::SelectPreset() {
    GetPresets().SelectMatchingOrEdited(GetWorkingDevMode());
}

void CPresetCombobox::FillRows() {
    m_box.ResetContent();
    for (const auto& preset : GetPresets().GetList())
        m_box.AddItemWithImage(preset->m_name, 0, preset->m_isCompatible ? kNone : kIncompatible);
    m_box.SetCurSel(GetPresets().GetSelectedIndex());
}

std::u16string CPresetCombobox::GetName() const {
    const CPresetData& presets = GetPresets();
    if (!presets.GetTypedName().empty()) return presets.GetTypedName();
    const CPreset* preset = presets.GetSelected();
    return preset ? preset->m_name : GetUntitledName();
}

void CPresetCombobox::Enable(bool enable) {
    CPresetControl::Enable(enable);
    EnableWindow(m_box, enable);
}

void CPresetCombobox::UpdateButtons() {
    const CPreset* preset = GetPresets().GetSelected();
    const bool isOwn = preset && !preset->m_isReadOnly;
    const bool isUnchanged = isOwn && GetPresets().MatchesPreset(preset, GetWorkingDevMode());
    const bool isRenamed = isOwn && GetName() != preset->m_name;
    EnableButton(m_add.window, !preset || (isRenamed && !isUnchanged),
                 u"AddPresetButtonDisabledTooltip");
    EnableButton(m_update.window, isOwn && isRenamed == isUnchanged,
                 u"UpdatePresetButtonDisabledTooltip");
    EnableButton(m_delete.window, isUnchanged, u"DeletePresetButtonDisabledTooltip");
    // A disabled field would keep the keyboard out of the list as well.
    CEdit(m_box.GetEditCtrl()).SetReadOnly(preset && !isOwn);
    const LPCWSTR action = isRenamed && isUnchanged ? u"RenameButton" : u"UpdateButton";
    GetPage().UpdateTool(m_update.window, GetTexts().GetControlDesc(action).tooltip.c_str());
}

// --- What the user does ---

bool CPresetCombobox::OnCommand(WORD code, HWND control) {
    if (control == m_box) {
        if (m_isFilling) return false;
        if (code == CBN_SELCHANGE) OnChoose();
        if (code == CBN_EDITCHANGE) OnType();
        return false;
    }
    if (control == m_add.window)
        AddPreset();
    else if (control == m_update.window)
        UpdatePreset();
    else if (control == m_delete.window)
        DeletePreset();
    else
        return false;
    if (!GetFocus()) SetFocus(m_box);  // the button was disabled
    return true;
}

void CPresetCombobox::OnChoose() {
    const int row = m_box.GetCurSel();
    if (row < 0) return;
    GetPresets().SetTypedName({});
    ChoosePreset(GetPage(), row);
    Update();
}

void CPresetCombobox::OnType() {
    GetPresets().SetTypedName(WindowText(m_box));
    UpdateButtons();
}

bool CPresetCombobox::TakeName(const std::u16string& name, const CPreset* edited) {
    const HWND owner = GetPage().GetPageWindow();
    if (!CheckName(name, owner)) return false;
    CPresetData& presets = GetPresets();
    const auto list = presets.GetList();
    const auto namesake = std::ranges::find_if(list, [&](const auto& preset) {
        return preset.get() != edited && EqualNoCase(preset->m_name, name);
    });
    if (namesake == list.end()) return true;
    if (ShowMessage(PresetMessage::NameExists, owner) != IDYES) return false;
    presets.Remove(**namesake);
    return true;
}

void CPresetCombobox::AddPreset() {
    const std::u16string name = GetName();
    if (!TakeName(name, nullptr)) return;
    CPresetData& presets = GetPresets();
    presets.Add(std::make_unique<CPreset>(name, GetWorkingDevMode()));
    presets.Select(*presets.GetList().back());
    presets.SetTypedName({});
    Update();
}

void CPresetCombobox::UpdatePreset() {
    CPresetData& presets = GetPresets();
    CPreset* preset = presets.GetSelected();
    const std::u16string name = GetName();
    if (!preset || preset->m_isReadOnly || !TakeName(name, preset)) return;
    preset->m_name = preset->m_storedName = name;
    // Under a new name alone it keeps also what this printer can't do.
    if (!presets.MatchesPreset(preset, GetWorkingDevMode()))
        preset->SetDevMode(GetWorkingDevMode());
    presets.SetTypedName({});
    presets.NoteChange();
    Update();
}

void CPresetCombobox::DeletePreset() {
    CPresetData& presets = GetPresets();
    const CPreset* preset = presets.GetSelected();
    if (!preset || preset->m_isReadOnly ||
        ShowMessage(PresetMessage::DeletePreset, GetPage().GetPageWindow()) != IDYES)
        return;
    presets.Remove(*preset);
    presets.SetTypedName({});
    Update();
}
