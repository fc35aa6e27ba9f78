#include "features/layout/booklet_fold_dialog.h"

#include "blocks/block_access.h"
#include "core/arrays.h"
#include "features/layout/layout_choices.h"
#include "platform/drawing/regions.h"
#include "platform/windows/message_loop.h"
#include "printer/feature_names.h"

namespace {

// Dialog units.
constexpr int kWidth = 250;
constexpr int kSectionGap = 5;
constexpr int kRowStep = 17;

// Sections stand one below the other. Each begins with one of these rows; its other rows follow.
int GetSectionHeight(BYTE firstRow) {
    using enum CBookletFoldMethodDlg::Control;
    switch (firstRow) {
        case kFinishing:
            return kFrameTop + BookletFinishingColumn::GetHeight() + kFrameMargin;
        case kGutter:
            return 15;
        case kFullSize:
        case kRightBinding:
            return 10;
        case kPages:
            return 67;
        default:
            return 0;
    }
}

}  // namespace

CBookletFoldMethodDlg::CBookletFoldMethodDlg(IConfigurator* configurator, IDevMode* settings,
                                             LayoutOptionsData& layout, WORD& finishing)
    : CFeatureDialog(configurator, FeatureIdNameMap::GetName(kFeatureLayoutOptions)),
      m_flags(ReadLayoutFlags(configurator, BorderRule::AsListed)),
      m_settings(settings),
      m_layout(layout),
      m_finishing(finishing),
      m_chosenFinishing(finishing),
      m_border(configurator, m_flags) {}

int CBookletFoldMethodDlg::Show(HWND parent) {
    int height = -kSectionGap;
    for (const SettingRow& row : GetRows())
        if (const int section = GetSectionHeight(row.id); section != 0 && HasRow(row.id))
            height += section + kSectionGap;
    return DoModal({kWidth, height}, parent, DialogButtons::OkCancelHelp);
}

// --- Controls ---

std::span<const SettingRow> CBookletFoldMethodDlg::GetRows() const {
    using Dialog = CBookletFoldMethodDlg;
    static constexpr SettingRow kRows[] = {
        {kFinishing, u"FoldOption", kGroup, {}},
        {kGutter,
         u"FoldEdit",
         kInto<&Dialog::m_gutter, kGutterArrows>,
         {kColumn, 0, kColumn + 44},
         {kGutterCaption, u"FoldGutterStatic"}},
        {kGutterRange, u"FoldDimsStatic", kText, {kColumn + 49, 3}},
        {kFullSize, u"FoldNoneReducedCheck", kInto<&Dialog::m_fullSize>, {}},
        {kRightBinding, u"FoldPassOnRightPageCheck", kInto<&Dialog::m_rightBinding>, {}},
        {kPages, nullptr, kGroup, {}},
        {kBorderList,
         u"PrintPageBorderCombo",
         kInto<&Dialog::m_border>,
         {kColumn, 13, kRight - 6, 27},
         {kBorderCaption, u"PrintPageBorderStatic", 12}},
        {kBorderCheck, u"PrintPageBorderCheck", kInto<&Dialog::m_border>, {12, 15, kRight - 6, 25}},
        {kPageCount,
         u"PagesPSideCombo",
         kInto<&Dialog::m_pagesPerSide>,
         {kColumn, 30, kColumn + 44, 44},
         {kPageCountCaption, u"PagesPSideStatic", 12}},
        {kOrder,
         u"PageOrderCombo",
         kInto<&Dialog::m_pageOrder>,
         {kColumn, 47, kRight - 6, 61},
         {kOrderCaption, u"PageOrderStatic", 12}},
    };
    return kRows;
}

bool CBookletFoldMethodDlg::HasRow(BYTE id) const {
    switch (id) {
        case kFinishing:
            return m_flags.hasBookletFinishing;
        case kGutter:
        case kGutterRange:
            return m_flags.hasGutter;
        case kFullSize:
            return m_flags.nonReducedBooklet;
        case kRightBinding:
            return m_flags.rtlBookshelf;
        case kBorderList:
            return m_flags.offersPagesInBooklet && !m_flags.borderAsCheckBox;
        case kBorderCheck:
            return m_flags.offersPagesInBooklet && m_flags.borderCount == 2;
        default:
            return m_flags.offersPagesInBooklet;
    }
}

std::u16string CBookletFoldMethodDlg::GetControlName(UINT id) const {
    const std::u16string choice = m_finishingColumn.GetControlName(id);
    return choice.empty() ? CFeatureDialog::GetControlName(id) : choice;
}

void CBookletFoldMethodDlg::CreateRows(const RECT& area) {
    RECT section = area;
    section.bottom = area.top - DLUToPixelsY(kSectionGap);
    for (const SettingRow& row : GetRows()) {
        if (!HasRow(row.id)) continue;
        if (const int height = GetSectionHeight(row.id)) {
            section.top = section.bottom + DLUToPixelsY(kSectionGap);
            section.bottom = section.top + DLUToPixelsY(height);
        }
        // Without a border to choose, the other rows of the pages take its place.
        const bool isMoved = m_flags.borderCount < 2 && (row.id == kPageCount || row.id == kOrder);
        CreateRow(row, isMoved ? Moved(section, 0, -DLUToPixelsY(kRowStep)) : section);
        if (row.id == kFinishing) CreateFinishing(section);
    }
}

void CBookletFoldMethodDlg::CreateFinishing(const RECT& frame) {
    m_finishingColumn.Create({.parent = GetControlParent(),
                              .tip = GetFirstControlDesc().tooltip,
                              .area = {frame.left, frame.top + DLUToPixelsY(kFrameTop),
                                       frame.right - DLUToPixelsX(kFrameMargin), frame.bottom},
                              .column = DLUToPixelsX(GetColumn()),
                              .firstId = kFinishingPicture,
                              .hoverHandler = this},
                             *this, m_settings);
}

// --- Values ---

bool CBookletFoldMethodDlg::OnInitDialog() {
    CFeatureDialog::OnInitDialog();
    SetTitle(GetControlText(u"BookletFoldMethodDlg"));
    m_finishingColumn.Show(m_chosenFinishing);
    m_fullSize.SetCheck(m_layout.NonReducedBooklet != 0);
    m_rightBinding.SetCheck(m_layout.PassRightPage != 0);
    if (m_flags.hasGutter) ShowGutter();
    if (m_flags.offersPagesInBooklet) ShowPages();
    UpdateStates();
    return true;
}

void CBookletFoldMethodDlg::ShowGutter() {
    const bool inches = m_layout.Inch != 0;
    m_gutter.GetRule().SetInches(inches);
    m_gutter.SetRange(m_flags.narrowestGutter, m_flags.widestGutter);
    m_gutter.SetValue(m_layout.Gutter);
    const std::u16string range = GetControlText(inches ? u"FoldDimsInchStatic" : u"FoldDimsStatic");
    SetWindowTextW(GetControl(kGutterRange), m_gutter.GetRule().DescribeRange(range).c_str());
}

void CBookletFoldMethodDlg::ShowPages() {
    SetWindowTextW(GetControl(kPages), GetItemText(u"TypeCombo", u"MultiplePagePerSide").c_str());
    WORD border = m_layout.BookletBorder;
    m_border.Fill();
    m_border.ShowOrFirst(border);
    WORD pages = m_layout.BookletPagesPerSideIndex;
    FillPagesPerSideCombo(m_pagesPerSide, *this, true);
    SelectComboItemOrFirst(m_pagesPerSide, pages);
    ShowPageOrders(m_layout.BookletPageOrder);
}

// A single page needs no order.
void CBookletFoldMethodDlg::ShowPageOrders(WORD order) {
    const WORD pages = GetSelectedWord(m_pagesPerSide);
    const WORD orientation =
        ReadBlock<OrientationData>(m_settings, kFeatureOrientation).Orientation;
    FillPageOrderCombo(m_pageOrder, *this, orientation, pages);
    SelectComboItemOrFirst(m_pageOrder, order);
    for (const BYTE id : {kOrderCaption, kOrder}) ShowControl(id, pages != 0);
}

void CBookletFoldMethodDlg::UpdateStates() {
    const std::u16string obstacle = m_finishingColumn.UpdateState(m_settings, true);
    EnableWindow(GetControl(kFinishing), obstacle.empty());
    ExplainControls({kFinishing}, obstacle);

    CCoreArrayEx<FeatureReason> reasons;
    const bool isForbidden = m_settings->GetFeatureState(kFeatureLayoutOptions, &reasons,
                                                         kAllChecks) == kStateDisabled ||
                             m_settings->TryFeatureValue(kFeatureLayoutOptions, kLayoutBooklet,
                                                         &reasons) == kValueRefused;
    if (isForbidden) DisableAll(reasons);
}

bool CBookletFoldMethodDlg::OnOK() {
    m_finishing = m_chosenFinishing;
    if (m_flags.hasGutter) m_layout.Gutter = static_cast<WORD>(m_gutter.GetValue());
    if (m_flags.nonReducedBooklet) m_layout.NonReducedBooklet = m_fullSize.IsChecked();
    if (m_flags.rtlBookshelf) m_layout.PassRightPage = m_rightBinding.IsChecked();
    if (!m_flags.offersPagesInBooklet) return true;
    m_layout.BookletBorder = m_border.GetChosen();
    m_layout.BookletPagesPerSideIndex = GetSelectedWord(m_pagesPerSide);
    m_layout.BookletPageOrder = GetSelectedWord(m_pageOrder);
    return true;
}

// --- What the user does ---

BOOL CBookletFoldMethodDlg::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                                 LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CBookletFoldMethodDlg::OnPagesPerSide>(kPageCount, CBN_SELCHANGE),
        CommandRangeTo<&CBookletFoldMethodDlg::OnFinishing>(kFinishingPicture, 0xFF, BN_CLICKED),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureDialog::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CBookletFoldMethodDlg::OnPagesPerSide() {
    ShowPageOrders(GetSelectedWord(m_pageOrder));
}

void CBookletFoldMethodDlg::OnFinishing(WORD, WORD id, HWND) {
    m_chosenFinishing = m_finishingColumn.GetOffered(id).value_or(m_chosenFinishing);
    m_finishingColumn.Show(m_chosenFinishing);
}

void CBookletFoldMethodDlg::OnHover(UINT code) {
    m_finishingColumn.BlinkOffered(LOWORD(code));
}

void CBookletFoldMethodDlg::OnHoverLeave(UINT) {
    m_finishingColumn.Show(m_chosenFinishing);
}
