#include "features/watermark/overlay.h"

#include "blocks/field_text.h"
#include "features/watermark/overlay_core.h"
#include "features/watermark/overlay_files_dialog.h"
#include "platform/windows/input.h"

namespace {

enum : BYTE { kFrame = 11, kCaption, kList };

// What rows stand for. Files have their places in the list of paths.
constexpr LONGLONG kNoFile = -2;
constexpr LONGLONG kEdit = -3;

}  // namespace

std::span<const SettingRow> CFeatureOverlay::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kFrame, u"*", kGroup, {}},
        {kList,
         u"OverlayCombo",
         kInto<&CFeatureOverlay::m_list>,
         {kColumn, 13, kRight - 6, 27},
         {kCaption, u"OverlayStatic", 12}},
    };
    return kRows;
}

// A file that is still to be made stands alone: only the dialog can call it off.
void CFeatureOverlay::FillList(OverlayList files) {
    const bool isCreating = m_value.Mode == kOverlayCreate;
    m_paths = files.Load(m_value);
    m_list.ResetContent();
    if (!isCreating) m_list.AddItem(GetItemText(u"OverlayCombo", u"None"), kNoFile);
    const auto created = FindPath(m_paths, FieldText(m_value.Path));
    for (auto path = m_paths.cbegin(); path != m_paths.cend(); ++path)
        if (!isCreating || path == created)
            m_list.AddItem(GetFileNameFromPath(*path), path - m_paths.cbegin());
    m_list.AddItem(GetItemText(u"OverlayCombo", u"Edit"), kEdit);
}

// Nothing is chosen while the settings have a file that is gone.
void CFeatureOverlay::SelectFile() {
    const auto path = FindPath(m_paths, FieldText(m_value.Path));
    if (m_value.Mode == kOverlayNone)
        m_list.SelectItemByData(kNoFile);
    else if (path != m_paths.cend())
        m_list.SelectItemByData(path - m_paths.cbegin());
    else
        m_list.SetCurSel(-1);
}

void CFeatureOverlay::ShowValue(IDevMode* settings) {
    FillList(OverlayList(GetConfigurator(), ReadBlock<WORD>(settings, kFeatureEmulationLanguage)));
    SelectFile();
}

// --- What the user does ---

BOOL CFeatureOverlay::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                           LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CFeatureOverlay::OnChosen>(kList, CBN_SELCHANGE),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureOf::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CFeatureOverlay::OnChosen() {
    const LONGLONG row = m_list.GetSelectedItemData();
    if (row == kEdit) return OnEdit();
    if (m_value.Mode == kOverlayCreate) return;
    OverlayData overlay = m_value;
    overlay.Mode = row == kNoFile ? kOverlayNone : kOverlayLoad;
    SetFieldText(overlay.Path, row == kNoFile ? std::u16string() : m_paths[row]);
    Choose(overlay);
}

void CFeatureOverlay::OnEdit() {
    const OverlayList files(GetConfigurator(),
                            ReadBlock<WORD>(GetWorkingDevMode(), kFeatureEmulationLanguage));
    OverlayData overlay = m_value;
    const bool isChosen = COverlayDlg(GetConfigurator(), files, overlay).Run();
    if (isChosen) Choose(overlay);
    ShowValue(GetWorkingDevMode());
}
