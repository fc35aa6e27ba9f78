#include "features/watermark/overlay_files_dialog.h"

#include "blocks/field_text.h"
#include "features/watermark/overlay_core.h"
#include "framework/questions.h"
#include "platform/controls/edit.h"
#include "platform/files/file_access.h"
#include "platform/window_library/control_wrappers.h"
#include "platform/windows/input.h"
#include "printer/feature_names.h"
#include "printer/fill_text.h"

namespace {

enum : BYTE {
    kFrame = 11,
    kFiles,
    kCancel,
    kCreate,
    kLoad,
    kDelete,
    kStatusCaption,
    kStatus,
    kConfirm,
};

constexpr LPCWSTR kDialog = u"OverlayDlg";
constexpr SIZE kSize = {250, 174};  // dialog units

}  // namespace

COverlayDlg::COverlayDlg(IConfigurator* configurator, const OverlayList& list, OverlayData& overlay)
    : CFeatureDialog(configurator, FeatureIdNameMap::GetName(kFeatureOverlay)),
      m_list(list),
      m_overlay(overlay),
      m_isCreating(overlay.Mode == kOverlayCreate) {}

bool COverlayDlg::Run() {
    return DoModal(kSize, GetActiveWindow(), DialogButtons::OkCancelHelp) == IDOK;
}

std::span<const SettingRow> COverlayDlg::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kFrame, u"OverlayGroup", kGroup, {0, 0, kRight, 98}},
        {kFiles, u"OverlayList", kPlain<ControlKind::ListBox>, {6, 13, kRight - 6, 73}},
        // One place: a file is either to be made, or its making can be called off.
        {kCancel, u"CancelButton", kButton, {kRight - 162, 78, kRight - 112, 92}},
        {kCreate, u"CreateButton", kButton, {kRight - 162, 78, kRight - 112, 92}},
        {kLoad, u"LoadButton", kButton, {kRight - 109, 78, kRight - 59, 92}},
        {kDelete, u"DeleteButton", kButton, {kRight - 56, 78, kRight - 6, 92}},
        {kStatusCaption, u"CreationStatic", kText, {0, 103, kRight, 111}},
        {kStatus, u"StatusEdit", kPlain<ControlKind::MultiLineEditScroll>, {0, 114, kRight, 159}},
        {kConfirm, u"ConfirmCheck", kInto<&COverlayDlg::m_confirm>, {0, 164, kRight, 174}},
    };
    return kRows;
}

bool COverlayDlg::OnInitDialog() {
    CFeatureDialog::OnInitDialog();
    SetTitle(GetControlText(kDialog));
    SendMessageW(GetControl(kStatus), EM_SETREADONLY, TRUE, 0);
    m_confirm.SetCheck(m_overlay.Confirm != 0);

    m_paths = m_list.Load(m_overlay);
    CListBox files(GetControl(kFiles));
    files.AddString(GetItemText(u"OverlayList", u"NoOverlay").c_str());
    for (const std::u16string& path : m_paths) files.AddString(GetFileNameFromPath(path).c_str());
    const auto found = FindPath(m_paths, FieldText(m_overlay.Path));
    const bool isUsed = m_overlay.Mode != kOverlayNone && found != m_paths.end();
    Choose(isUsed ? static_cast<int>(found - m_paths.begin()) + 1 : 0);
    return true;
}

void COverlayDlg::OnHelp() {
    ShowHelpOf(kDialog);
}

// --- What is shown ---

int COverlayDlg::GetChosen() const {
    return CListBox(GetControl(kFiles)).GetCurSel();
}

void COverlayDlg::Choose(int row) {
    CListBox(GetControl(kFiles)).SetCurSel(row);
    ShowStatus();
}

void COverlayDlg::ShowStatus() {
    const int row = GetChosen();
    m_isCreating = m_isCreating && row > 0;
    std::u16string status = LoadMessageText(row <= 0       ? u"NoOverlayStatus"
                                            : m_isCreating ? u"CreateStatus"
                                                           : u"LoadStatus");
    if (row > 0) status += u"\r\n" + m_paths[row - 1];
    SetWindowTextW(GetControl(kStatus), status.c_str());

    ShowControl(kCancel, m_isCreating);
    ShowControl(kCreate, !m_isCreating);
    const bool isLoaded = row > 0 && !m_isCreating;
    const struct {
        BYTE id;
        bool can;
    } controls[] = {
        {kFiles, !m_isCreating}, {kLoad, !m_isCreating}, {kDelete, isLoaded}, {kConfirm, isLoaded}};
    for (const auto& control : controls) EnableWindow(GetControl(control.id), control.can);
    ExplainControls({kConfirm},
                    isLoaded ? std::u16string() : LoadMessageText(u"ConfirmationDisabledTooltip"));
}

// --- What the user does ---

BOOL COverlayDlg::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                       LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&COverlayDlg::ShowStatus>(kFiles, LBN_SELCHANGE),
        CommandTo<&COverlayDlg::OnCreateButton>(kCreate, BN_CLICKED),
        CommandTo<&COverlayDlg::OnCancelButton>(kCancel, BN_CLICKED),
        CommandTo<&COverlayDlg::OnLoadButton>(kLoad, BN_CLICKED),
        CommandTo<&COverlayDlg::OnDeleteButton>(kDelete, BN_CLICKED),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureDialog::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

FileChoice COverlayDlg::GetFileChoice() const {
    const std::u16string extension(m_list.GetExtension());
    const std::u16string kind = FillText(LoadMessageText(u"FilterText"), extension);
    return {.filter = kind + u'\0' + u"*." + extension,
            .extension = extension,
            .folder = m_list.GetEntryDir()};
}

// Behind the others; a path stands in the list once.
void COverlayDlg::AddOverlay(const std::u16string& path) {
    m_list.StoreEntryDir(std::u16string_view(path).substr(0, path.rfind(u'\\')));
    CListBox files(GetControl(kFiles));
    if (const auto known = FindPath(m_paths, path); known != m_paths.end()) {
        files.DeleteString(static_cast<int>(known - m_paths.begin()) + 1);
        m_paths.erase(known);
    }
    m_paths.push_back(path);
    files.AddString(GetFileNameFromPath(path).c_str());
    Choose(static_cast<int>(m_paths.size()));
}

// The keyboard goes on in the list: the button that was pressed is gone or disabled now.
void COverlayDlg::RemoveChosen() {
    const int row = GetChosen();
    m_isCreating = false;
    m_replaced.reset();
    m_paths.erase(m_paths.begin() + row - 1);
    CListBox(GetControl(kFiles)).DeleteString(row);
    Choose(row - 1);
    SetFocus(GetControl(kFiles));
}

void COverlayDlg::OnCreateButton() {
    const auto path = ChooseFileToSave(GetFileChoice());
    if (!path) return;
    m_isCreating = true;
    m_replaced = path;
    AddOverlay(*path);
    SetFocus(GetControl(kCancel));
}

void COverlayDlg::OnLoadButton() {
    if (const auto path = ChooseFileToOpen(GetFileChoice())) AddOverlay(*path);
}

void COverlayDlg::OnCancelButton() {
    if (AskQuestion(*this, u"ConfirmCancelStatus", u"ConfirmStatusTitle") == IDYES) RemoveChosen();
}

void COverlayDlg::OnDeleteButton() {
    if (AskQuestion(*this, u"ConfirmDeleteStatus", u"ConfirmStatusTitle") != IDYES) return;
    m_deleted.push_back(m_paths[GetChosen() - 1]);
    RemoveChosen();
}

// Until now no file has changed. One that is to be made anew gives way to the job, and one that was
// deleted and chosen again stays.
bool COverlayDlg::OnOK() {
    const int row = GetChosen();
    m_overlay.Mode = row <= 0 ? kOverlayNone : m_isCreating ? kOverlayCreate : kOverlayLoad;
    SetFieldText(m_overlay.Path, row > 0 ? m_paths[row - 1] : std::u16string());
    if (m_overlay.Mode == kOverlayLoad) m_overlay.Confirm = m_confirm.IsChecked();
    for (const std::u16string& path : m_deleted)
        if (FindPath(m_paths, path) == m_paths.end()) DeleteFileW(path.c_str());
    if (m_replaced) DeleteFileW(m_replaced->c_str());
    m_list.Save(m_paths);
    return true;
}
