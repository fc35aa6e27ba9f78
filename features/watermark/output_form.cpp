#include "features/watermark/output_form.h"

#include "blocks/field_text.h"
#include "features/watermark/chosen_file.h"
#include "interfaces/configurator_interface.h"
#include "platform/controls/edit.h"
#include "platform/windows/input.h"

namespace {

enum : BYTE { kSaved = 11, kPath, kBrowse };

}  // namespace

// It is called by the file, and explained by the feature.
HWND CFeatureOutputForm::MakeCheckBox(CControlOwner& owner, const ControlParent& parent,
                                      const ControlDesc& own, const RECT& rect, UINT id) {
    ControlDesc description = own;
    description.text = owner.GetControlText(u"FilePathEdit");
    return setting_rows::Make(&CFeatureOutputForm::m_isSaved, owner, parent, description, rect, id);
}

std::span<const SettingRow> CFeatureOutputForm::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kSaved, u"*", MakeCheckBox, {0, 0, kRight, 10}},
        {kPath, u"FilePathEdit", kPlain<ControlKind::Edit>, {12, 13, kRight - 53, 28}},
        {kBrowse, u"FilePathButton", kButton, {kRight - 50, 13, kRight, 28}},
    };
    return kRows;
}

bool CFeatureOutputForm::OnCreate(IDevMode* working) {
    CFeatureOf::OnCreate(working);
    SendMessageW(GetControl(kPath), EM_SETREADONLY, TRUE, 0);
    return true;
}

void CFeatureOutputForm::ShowValue(IDevMode*) {
    m_isSaved.SetCheck(m_value.Mode != 0);
    SetWindowTextW(GetControl(kPath), std::u16string(FieldText(m_value.Path)).c_str());
}

bool CFeatureOutputForm::UpdateState(IDevMode* settings) {
    const bool hasChanged = CFeatureOf::UpdateState(settings);
    const bool isUsed = GetState() == kStateEnabled && m_value.Mode != 0;
    EnableWindow(GetControl(kPath), isUsed);
    EnableWindow(GetControl(kBrowse), isUsed);
    return hasChanged;
}

BOOL CFeatureOutputForm::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                              LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CFeatureOutputForm::OnCheck>(kSaved, BN_CLICKED),
        CommandTo<&CFeatureOutputForm::OnBrowse>(kBrowse, BN_CLICKED),
        CommandTo<&CFeatureOutputForm::OnFocus>(kPath, EN_SETFOCUS),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureOf::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CFeatureOutputForm::OnCheck() {
    OutputFormData form = m_value;
    form.Mode = m_isSaved.IsChecked();
    Choose(form);
}

// In place of a key the host answers the filter itself, which doesn't end at its first NUL.
std::u16string CFeatureOutputForm::GetFilter() const {
    std::u16string filter(kTextRoom, u'\0');
    GetConfigurator()->GetMessageKey(filter.data(), kTextRoom, GetID().c_str(), u"FilterText");
    return filter;
}

void CFeatureOutputForm::OnBrowse() {
    const std::u16string current(FieldText(m_value.Path));
    const auto path =
        ChooseFileToSave({.filter = GetFilter(), .extension = u"FOM", .current = current});
    if (!path || *path == current) return;
    OutputFormData form = m_value;
    SetFieldText(form.Path, *path);
    Choose(form);
    ShowValue(nullptr);
}

// Nothing can be typed there.
void CFeatureOutputForm::OnFocus(WORD, WORD, HWND edit) {
    HideCaret(edit);
}
