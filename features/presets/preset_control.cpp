#include "features/presets/preset_control.h"

#include "controls/control_interfaces.h"
#include "features/presets/preset_combo_box.h"
#include "features/presets/preset_name.h"
#include "framework/questions.h"
#include "interfaces/configurator_interface.h"
#include "pages/page.h"
#include "platform/text/wide_text.h"
#include "platform/windows/input.h"
#include "platform/windows/window_place.h"
#include "presets/preset_store.h"

namespace {

struct Message {
    std::u16string_view text;
    std::u16string_view title;
    UINT buttons;
};

// By PresetMessage.
constexpr Message kMessages[] = {
    {u"NameExistsMessage", u"NameExistsTitle", MB_YESNO},
    {u"NameExistsReadOnlyMessage", u"NameExistsReadOnlyTitle", MB_OK},
    {u"DeletePresetMessage", u"DeletePresetTitle", MB_YESNO},
    {u"NameRequiredMessage", u"NameRequiredTitle", MB_OK},
    {u"DefaultNameMessage", u"DefaultNameTitle", MB_OK},
    {u"IconRequiredMessage", u"IconRequiredTitle", MB_OK},
};

}  // namespace

std::unique_ptr<CPresetControl> CPresetControl::Make(const CFeatureDescriptor& texts, CPage& page) {
    const CPresetData* presets = page.GetData().GetPresets();
    if (!presets || presets->GetList().empty()) return nullptr;
    if (texts.GetConfigurator()->GetFeatureNode(kFeaturePresets))
        return std::make_unique<CPresetStatic>(texts, page);
    return std::make_unique<CPresetCombobox>(texts, page);
}

void CPresetControl::Create(const ControlParent& parent, const SummaryPlacement& placement) {
    m_firstId = placement.firstId;
    m_label =
        CreateControl(ControlKind::StaticText, parent, m_texts.GetControlDesc(u"PresetsLabel"),
                      placement.label, placement.firstId);
    CreateBox(parent, placement);
    m_changes.SetPage(m_page);
    m_changes.Create(parent, placement.list, placement.firstId + 2);
}

CPresetData& CPresetControl::GetPresets() const {
    return *m_page.GetData().GetPresets();
}

IDevMode* CPresetControl::GetWorkingDevMode() const {
    return m_page.GetWorkingDevMode();
}

std::u16string CPresetControl::GetUntitledName() const {
    return m_texts.GetItemText(u"PresetsCombo", u"UntitledPreset");
}

void CPresetControl::Update() {
    SelectPreset();
    ShowPreset();
    m_changes.Refresh();
}

void CPresetControl::RemoveReasonTips() const {
    for (UINT_PTR id = m_firstId; id < m_firstId + kControlCount; ++id)
        m_page.GetToolTips()->RemoveTool(id);
}

void CPresetControl::Enable(bool enable) {
    EnableWindow(m_changes, enable);
}

void CPresetControl::EnableButton(HWND button, bool enable, std::u16string_view explanation) const {
    EnableWindow(button, enable);
    const auto id = static_cast<UINT_PTR>(GetDlgCtrlID(button));
    m_page.GetToolTips()->RemoveTool(id);
    if (!enable)
        m_page.GetToolTips()->AddRectTool(id, RectInParent(button),
                                          m_texts.LoadMessageText(explanation).c_str());
}

int CPresetControl::ShowMessage(PresetMessage message, HWND owner) const {
    const Message& texts = kMessages[static_cast<BYTE>(message)];
    return ShowQuestion(m_texts.GetConfigurator(), owner, m_texts.LoadMessageText(texts.text),
                        m_texts.LoadMessageText(texts.title), texts.buttons);
}

// The last-used preset's texts and that for none at all would mislead as names.
bool CPresetControl::CheckName(const std::u16string& name, HWND owner) const {
    const CPreset& lastUsed = *GetPresets().GetLastUsed();
    if (EqualNoCase(name, lastUsed.m_name)) {
        ShowMessage(PresetMessage::DefaultName, owner);
        return false;
    }
    if (name.find_first_not_of(u' ') != name.npos && name != lastUsed.m_description &&
        name != GetUntitledName())
        return true;
    ShowMessage(PresetMessage::NameRequired, owner);
    return false;
}
