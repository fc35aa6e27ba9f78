/*
 * Lets the user choose where on the page a copy's number stands and shows the choice in a preview.
 * The dialog edits its own copy of the numbering data: opening fills the list and settles a
 * position, a selection changes the copy and redraws, and hovering only draws what an entry would
 * give. OK alone carries the copy back to the caller's data, and only if the settings allow a
 * change.
 */
#include "features/finishing/copy_numbering_dialog.h"

#include "core/arrays.h"
#include "features/finishing/copy_numbering_core.h"
#include "interfaces/dev_mode_interface.h"
#include "printer/feature_names.h"

namespace {

// Dialog units.
constexpr SIZE kSize = {375, 120};
constexpr int kPreviewLeft = 255;

}  // namespace

CCopySetNumberingDlg::CCopySetNumberingDlg(IConfigurator* configurator,
                                           CopySetNumberingData& numbering, IDevMode* settings)
    : CFeatureDialog(configurator, FeatureIdNameMap::GetName(kFeatureCopySetNumbering)),
      m_result(numbering),
      m_numbering(numbering),
      m_settings(settings) {}

bool CCopySetNumberingDlg::Run(HWND parent) {
    // OK isn't enough: with a disabled feature m_result stayed as it was, so the caller must not
    // hear of a change.
    return DoModal(kSize, parent, DialogButtons::OkCancelHelp) == IDOK && m_isChangeable;
}

std::span<const SettingRow> CCopySetNumberingDlg::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kPosition,
         u"PositionCombo",
         kInto<&CCopySetNumberingDlg::m_position>,
         {kColumn, 0, 243, 14},
         {kCaption, u"PositionStatic"}},
    };
    return kRows;
}

bool CCopySetNumberingDlg::OnInitDialog() {
    CFeatureDialog::OnInitDialog();
    SetTitle(GetControlText(u"CopySetNumberinDlg"));
    CCoreArrayEx<LONGLONG> positions;
    m_settings->GetVisibleOptions(kFeatureCopySetNumbering, &positions);
    m_position.FillWithValues(GetConfigurator(), kFeatureCopySetNumbering, positions);
    // With positions 1, 2 and 4 on offer, a stored 0 becomes 4. An empty list offers no
    // replacement, so the stored position stays.
    if (!positions.IsEmpty() && !positions.Contains(m_numbering.Position))
        m_numbering.Position = kUsualNumberingPosition;
    SelectComboItemOrFirst(m_position, m_numbering.Position);

    RECT preview = GetContentRect();
    preview.left += DLUToPixelsX(kPreviewLeft);
    m_preview.CreateInDims(m_hWnd, preview, *m_settings, *GetConfigurator());
    m_preview.DrawNumbering(m_numbering);

    CCoreArrayEx<FeatureReason> reasons;
    m_isChangeable = m_settings->GetFeatureState(kFeatureCopySetNumbering, &reasons, kAllChecks) !=
                     kStateDisabled;
    // Comes after the controls are filled, so that a locked dialog still shows the current
    // position.
    if (!m_isChangeable) DisableAll(reasons);
    return true;
}

// Opening replaces what the controls can't show. That is no change for someone who may only look.
bool CCopySetNumberingDlg::OnOK() {
    if (m_isChangeable) m_result = m_numbering;
    return true;
}

BOOL CCopySetNumberingDlg::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                                LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CCopySetNumberingDlg::OnPosition>(kPosition, CBN_SELCHANGE),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureDialog::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CCopySetNumberingDlg::OnPosition() {
    m_numbering.Position = GetSelectedWord(m_position);
    m_preview.DrawNumbering(m_numbering);
}

void CCopySetNumberingDlg::OnHover(UINT code) {
    CopySetNumberingData offered = m_numbering;
    // The high word of the code is the index in the list, and the item's data is the position;
    // m_numbering stays the chosen one.
    offered.Position = static_cast<WORD>(m_position.GetItemData(HIWORD(code)));
    m_preview.DrawNumbering(offered, &m_numbering);
}

void CCopySetNumberingDlg::OnHoverLeave(UINT) {
    m_preview.DrawNumbering(m_numbering);
}
