#include "features/presets/preset_options_dialog.h"

#include "core/error_text.h"
#include "framework/questions.h"
#include "pages/page.h"
#include "platform/dialogs/file_dialogs.h"
#include "platform/windows/input.h"
#include "presets/preset_store.h"
#include "printer/feature_names.h"
#include "printer/fill_text.h"

namespace {

constexpr SIZE kDialogSize{250, 210};
constexpr LPCWSTR kTitle = u"PresetsOptionsDialogTitle";
constexpr LPCWSTR kExtension = u"qtx";

// Strips with the six states of a button.
constexpr SIZE kButtonPicture{20, 16};
constexpr WORD kExportPicture = 4304;
constexpr WORD kImportPicture = 4305;
constexpr WORD kDownPicture = 4306;
constexpr WORD kUpPicture = 4307;
constexpr WORD kSharePicture = 4308;
constexpr WORD kStopSharingPicture = 4309;

bool CanButtonsShowPictures() {
    return IsSystemAtLeast(5, 1);
}

std::u16string_view GetFailureMessage(PresetImport outcome) {
    switch (outcome) {
        case PresetImport::OtherDriver:
            return u"DriverTypeIncompatibleMessageText";
        case PresetImport::Unreadable:
        case PresetImport::UnknownDriver:
            return u"DriverTypeUndefinedMessageText";
        default:
            return {};
    }
}

}  // namespace

// --- Buttons ---

HWND CFImageListButton::Create(const ControlParent& parent, const ControlDesc& description,
                               const RECT& rect, UINT id) {
    constexpr ControlStyle kStyle{u"BUTTON", WS_CHILD | WS_VISIBLE | WS_TABSTOP | BS_PUSHBUTTON,
                                  WS_EX_NOPARENTNOTIFY};
    return CreateControl(*this, kStyle, parent, description, rect, id);
}

void CFImageListButton::SetPicture(WORD strip) {
    ImageListHolder pictures = CreateImageListFromBitmaps(kButtonPicture, {&strip, 1});
    if (CanButtonsShowPictures())
        CButtonT::SetImageList(pictures.get(), BUTTON_IMAGELIST_ALIGN_CENTER);
    else
        CBitmapButton::SetImageList(pictures.get());
    m_pictures = std::move(pictures);
}

BOOL CFImageListButton::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                             LPARAM lParam, LRESULT& result, DWORD mapId) {
    return !CanButtonsShowPictures() &&
           CBitmapButton::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

// --- The dialog ---

CPresetsOptionsDlg::CPresetsOptionsDlg(CPage& page)
    : CFeatureDialog(page.GetConfigurator(), FeatureIdNameMap::GetName(kFeaturePresets)),
      m_page(page) {}

bool CPresetsOptionsDlg::Run() {
    return m_page.GetData().GetPresets() &&
           DoModal(kDialogSize, GetActiveWindow(), DialogButtons::OkCancel) == IDOK;
}

std::span<const SettingRow> CPresetsOptionsDlg::GetRows() const {
    using Dialog = CPresetsOptionsDlg;
    static constexpr SettingRow kRows[] = {
        {kCaption, u"PresetsListboxLabel", kText, {0, 0, kRight, 8}},
        {kList, nullptr, kInto<&Dialog::m_list>, {0, 11, kRight, 191}},
        {kShare, u"ShareButton", kInto<&Dialog::m_share>, {0, 196, 46, 210}},
        {kUp, u"UpButton", kInto<&Dialog::m_up>, {51, 196, 97, 210}},
        {kDown, u"DownButton", kInto<&Dialog::m_down>, {102, 196, 148, 210}},
        {kImport, u"ImportButton", kInto<&Dialog::m_import>, {153, 196, 199, 210}},
        {kExport, u"ExportButton", kInto<&Dialog::m_export>, {204, 196, kRight, 210}},
    };
    return kRows;
}

bool CPresetsOptionsDlg::OnInitDialog() {
    CFeatureDialog::OnInitDialog();
    SetTitle(GetControlText(kTitle));
    m_up.SetPicture(kUpPicture);
    m_down.SetPicture(kDownPicture);
    m_import.SetPicture(kImportPicture);
    m_export.SetPicture(kExportPicture);
    m_list.Start(m_page);
    UpdateButtons();
    return true;
}

void CPresetsOptionsDlg::UpdateButtons() {
    const CPreset* preset = m_list.GetSelected();
    m_share.SetPicture(preset && preset->m_isShared ? kStopSharingPicture : kSharePicture);
    EnableWindow(m_share, m_list.CanShare());
    EnableWindow(m_up, m_list.CanMove(-1));
    EnableWindow(m_down, m_list.CanMove(1));

    // The list's end needs no explanation.
    const std::u16string onTop = LoadMessageText(u"LastUsedFavoriteIsAlwaysOnTopReasonTooltip");
    ExplainControls({kShare},
                    m_list.CanShare() ? u"" : LoadMessageText(u"ShareButtonDisableReasonTooltip"));
    ExplainControls({kUp}, m_list.GetCurSel() <= 1 ? onTop : u"");
    ExplainControls({kDown}, m_list.GetCurSel() == 0 ? onTop : u"");
}

void CPresetsOptionsDlg::OnShare() {
    m_list.ToggleShared();
    UpdateButtons();
}

void CPresetsOptionsDlg::OnMove(WORD, WORD id, HWND) {
    m_list.MoveSelected(id == kUp ? -1 : 1);
    UpdateButtons();
    if (!GetFocus()) SetFocus(m_list);  // the button was disabled
}

// --- Files ---

std::u16string CPresetsOptionsDlg::AskForFile(bool save) const {
    std::u16string filter = FillText(LoadMessageText(u"FilterText"), kExtension);
    filter.append(1, u'\0').append(u"*.").append(kExtension).append(2, u'\0');
    WCHAR path[MAX_PATH] = {};
    OPENFILENAMEW request{};
    request.lStructSize = sizeof request;
    request.hwndOwner = m_hWnd;
    request.lpstrFilter = filter.c_str();
    request.lpstrFile = path;
    request.nMaxFile = MAX_PATH;
    request.lpstrDefExt = kExtension;
    request.Flags = OFN_HIDEREADONLY | (save ? OFN_OVERWRITEPROMPT : OFN_FILEMUSTEXIST);
    return (save ? GetSaveFileNameW(&request) : GetOpenFileNameW(&request)) ? path : u"";
}

void CPresetsOptionsDlg::OnImportButtonClick() {
    const std::u16string path = AskForFile(false);
    if (path.empty()) return;
    const std::u16string_view message =
        GetFailureMessage(m_list.GetStore().ImportFromFile(path.c_str()));
    if (!message.empty()) AskQuestion(*this, message, u"ImportErrorMessageTitle", MB_OK);
    m_list.Refill();
    UpdateButtons();
}

void CPresetsOptionsDlg::OnExportButtonClick() {
    const std::u16string path = AskForFile(true);
    if (path.empty()) return;
    if (const DWORD error = m_list.GetStore().ExportToFile(path.c_str()))
        ShowQuestion(GetConfigurator(), GetOwnerWindow(), GetSystemErrorText(error),
                     GetControlText(kTitle), MB_OK);
}

bool CPresetsOptionsDlg::OnOK() {
    m_page.GetData().SetPresetData(m_list.GetStore());
    return true;
}

BOOL CPresetsOptionsDlg::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                              LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CPresetsOptionsDlg::OnShare>(kShare, BN_CLICKED),
        CommandRangeTo<&CPresetsOptionsDlg::OnMove>(kUp, kDown, BN_CLICKED),
        CommandTo<&CPresetsOptionsDlg::OnImportButtonClick>(kImport, BN_CLICKED),
        CommandTo<&CPresetsOptionsDlg::OnExportButtonClick>(kExport, BN_CLICKED),
        CommandTo<&CPresetsOptionsDlg::UpdateButtons>(kList, LBN_SELCHANGE),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureDialog::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}
