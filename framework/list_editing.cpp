/*
 * Runs the list, the buttons and the name field of a dialog whose entries belong to the derived
 * class. A stored or deleted entry, like a new selection, ends in Choose, which selects a row, has
 * ShowEntry fill the fields and enables the buttons by GetActions. Entries and rows share their
 * indexes, so both have to change together. OK and Cancel consult the same GetActions to find
 * typing that no button has stored yet.
 */
#include "framework/list_editing.h"

#include "framework/questions.h"
#include "platform/window_library/control_wrappers.h"
#include "platform/windows/input.h"

CListEditingDialog::CListEditingDialog(IConfigurator* configurator, std::u16string_view id,
                                       const Controls& controls)
    : CFeatureDialog(configurator, id), m_controls(controls) {}

BOOL CListEditingDialog::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                              LPARAM lParam, LRESULT& result, DWORD mapId) {
    // Built for each message, since the ids are members and not constants. The range lets typing
    // in the derived class's own edits update the buttons too.
    const MessageEntry map[] = {
        CommandTo<&CListEditingDialog::OnChoose>(m_controls.list, LBN_SELCHANGE),
        CommandTo<&CListEditingDialog::OnAdd>(m_controls.add, BN_CLICKED),
        CommandTo<&CListEditingDialog::OnUpdate>(m_controls.update, BN_CLICKED),
        CommandTo<&CListEditingDialog::OnDelete>(m_controls.remove, BN_CLICKED),
        CommandRangeTo<&CListEditingDialog::UpdateButtons>(0, 0xFF, EN_CHANGE),
    };
    return Dispatch(map, window, message, wParam, lParam, result, mapId) ||
           CFeatureDialog::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CListEditingDialog::FillList(const std::vector<std::u16string>& names, int chosen) {
    CListBox list(GetControl(m_controls.list));
    list.ResetContent();
    // The list box must not sort: a row's place is the index by which the derived class knows its
    // entry.
    for (const std::u16string& name : names) list.AddString(name.c_str());
    Choose(chosen);
}

int CListEditingDialog::GetChosen() const {
    return CListBox(GetControl(m_controls.list)).GetCurSel();
}

void CListEditingDialog::Choose(int index) {
    CListBox(GetControl(m_controls.list)).SetCurSel(index);
    ShowEntry(index);
    UpdateButtons();
}

std::u16string CListEditingDialog::GetEntryName(int index) const {
    return CListBox(GetControl(m_controls.list)).GetText(index);
}

// Two entries of one name couldn't be told apart.
CListEditingDialog::Actions CListEditingDialog::GetActions() {
    const std::u16string name = WindowText(GetControl(m_controls.name));
    const CListBox list(GetControl(m_controls.list));
    const int chosen = list.GetCurSel();
    // With A and B listed and A chosen, typing B allows neither add nor update, typing C allows
    // both, and A itself allows update once another field has changed. Names are compared exactly,
    // so case and spaces count; a name of spaces alone is refused.
    bool isFree = name.find_first_not_of(u' ') != name.npos;
    for (int row = 0; row < list.GetCount(); ++row)
        if (row != chosen && GetEntryName(row) == name) isFree = false;
    const bool isOwn = chosen >= 0 && GetEntryName(chosen) == name;
    return {.add = isFree && !isOwn,
            .update = isFree && chosen >= 0 && (!isOwn || AreFieldsChanged()),
            .remove = chosen >= 0};
}

void CListEditingDialog::UpdateButtons() {
    const Actions actions = GetActions();
    EnableWindow(GetControl(m_controls.add), actions.add);
    EnableWindow(GetControl(m_controls.update), actions.update);
    EnableWindow(GetControl(m_controls.remove), actions.remove);
}

// The button that changed the list may be disabled now, and the keyboard would be dead.
void CListEditingDialog::ChooseChanged(int index) {
    m_isChanged = true;
    SetFocus(GetControl(m_controls.list));
    Choose(index);
}

void CListEditingDialog::Store(int index) {
    const std::u16string name = StoreEntry(index);
    CListBox list(GetControl(m_controls.list));
    // For a new entry the index is the row count: DeleteString then fails without effect and
    // InsertString appends. With 3 rows, OnAdd passes 3 and the new row is the fourth.
    list.DeleteString(index);
    list.InsertString(index, name.c_str());
    ChooseChanged(index);
}

void CListEditingDialog::OnChoose() {
    Choose(GetChosen());
}

void CListEditingDialog::OnAdd() {
    Store(CListBox(GetControl(m_controls.list)).GetCount());
}

void CListEditingDialog::OnUpdate() {
    Store(GetChosen());
}

void CListEditingDialog::OnDelete() {
    if (AskQuestion(*this, u"DeleteConfirmationMessageText", u"DeleteConfirmationMessageTitle") !=
        IDYES)
        return;
    const int index = GetChosen();
    CListBox(GetControl(m_controls.list)).DeleteString(index);
    ChooseChanged(DeleteEntry(index));
}

bool CListEditingDialog::OnOK() {
    const Actions actions = GetActions();
    // Where both are possible, add wins: a new name typed over that of a chosen entry makes
    // another entry and leaves the old one.
    if (actions.add)
        OnAdd();
    else if (actions.update)
        OnUpdate();
    return true;
}

// Yes is as good as OK.
bool CListEditingDialog::OnCancel() {
    const Actions actions = GetActions();
    if (!m_isChanged && !actions.add && !actions.update) return true;
    if (AskQuestion(*this, u"SaveChangesMessage", u"SaveChangesTitle") != IDYES) return true;
    // Posted, so that it is handled after this Cancel has returned; OnOK then stores what was
    // typed.
    PostMessageW(GetPropertySheet(), PSM_PRESSBUTTON, PSBTN_OK, 0);
    return false;
}
