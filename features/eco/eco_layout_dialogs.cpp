/*
 * Two modal dialogs for details of the eco layout: border and page order for several pages a side,
 * fold and further options for booklets. Both start in Run and write to the caller's data only in
 * OnOK, so leaving them by Cancel changes nothing. The first reads its controls straight into the
 * layout. The second works on the copies m_changed and m_changedFinishing, since its undo button
 * and its options dialog change them while it is open. The settings give the state before, to
 * which undo returns.
 */
#include "features/eco/eco_layout_dialogs.h"

#include <algorithm>

#include "blocks/block_access.h"
#include "core/dev_mode_holder.h"
#include "features/layout/booklet_fold_dialog.h"
#include "features/layout/layout_choices.h"
#include "platform/windows/input.h"
#include "platform/windows/window_place.h"
#include "printer/feature_names.h"

namespace {

// Dialog units.
constexpr int kWidth = 250;
// Keeps the controls 6 units inside the right edge, within the frame.
constexpr Edge kInnerRight = kRight - 6;

}  // namespace

// --- What both have in common ---

CEcoDetailsDialog::CEcoDetailsDialog(IConfigurator* configurator, const Titles& titles,
                                     IDevMode* settings, LayoutOptionsData& layout)
    : CFeatureDialog(configurator, FeatureIdNameMap::GetName(kFeatureLayoutOptions)),
      m_flags(ReadLayoutFlags(configurator, BorderRule::AsListed)),
      m_settings(settings),
      m_layout(layout),
      m_titles(titles) {}

bool CEcoDetailsDialog::Run(HWND parent) {
    // The height is asked for here and not in the constructor, where a virtual call wouldn't reach
    // the derived class.
    return DoModal({kWidth, GetHeight()}, parent, DialogButtons::OkCancelHelp) == IDOK;
}

bool CEcoDetailsDialog::OnInitDialog() {
    CFeatureDialog::OnInitDialog();
    // The dialog itself is opened under the name of the layout feature, which gives the rows their
    // texts. Title and frame are described with eco printing and need a descriptor of their own.
    const CFeatureDescriptor eco(GetConfigurator(), FeatureIdNameMap::GetName(kFeatureEcoPrinting));
    SetTitle(eco.GetControlText(m_titles.dialog));
    SetWindowTextW(GetControl(kFrame), eco.GetControlText(m_titles.frame).c_str());
    return true;
}

// --- Several pages a side ---

CEcoLayoutDialog::CEcoLayoutDialog(IConfigurator* configurator, IDevMode* settings,
                                   LayoutOptionsData& layout)
    : CEcoDetailsDialog(configurator, {u"PrintOptionsDlg", u"PrintOptionsGroup"}, settings, layout),
      m_border(configurator, m_flags) {}

int CEcoLayoutDialog::GetHeight() const {
    // The lower row ends at 42 as a check box and at 46 as a list, so both heights leave 6 units
    // below it.
    return m_flags.borderAsCheckBox ? 48 : 52;
}

// A check box for the border stands last, a list first.
std::span<const SettingRow> CEcoLayoutDialog::GetRows() const {
    using Dialog = CEcoLayoutDialog;
    // The page order takes the first place when the border is a check box and the second when it
    // is a list.
    static constexpr Place kFirst = {kColumn, 13, kInnerRight, 27};
    static constexpr Place kSecond = {kColumn, 32, kInnerRight, 46};
    static constexpr Caption kOrderName = {kOrderCaption, u"PageOrderStatic", 12};
    // Both tables tie their border control to m_border, but only one table is in use, so the other
    // methods needn't know which kind it is.
    static constexpr SettingRow kWithList[] = {
        {kFrame, nullptr, kGroup, {}},
        {kBorderList,
         u"PrintPageBorderCombo",
         kInto<&Dialog::m_border>,
         kFirst,
         {kBorderCaption, u"PrintPageBorderStatic", 12}},
        {kOrder, u"PageOrderCombo", kInto<&Dialog::m_pageOrder>, kSecond, kOrderName},
    };
    static constexpr SettingRow kWithCheck[] = {
        {kFrame, nullptr, kGroup, {}},
        {kOrder, u"PageOrderCombo", kInto<&Dialog::m_pageOrder>, kFirst, kOrderName},
        {kBorderCheck,
         u"PrintPageBorderCheck",
         kInto<&Dialog::m_border>,
         {kColumn, 32, kInnerRight, 42}},
    };
    // Must follow the same flag as GetHeight, or the rows and the frame around them wouldn't fit.
    if (m_flags.borderAsCheckBox) return kWithCheck;
    return kWithList;
}

bool CEcoLayoutDialog::OnInitDialog() {
    CEcoDetailsDialog::OnInitDialog();
    // The choices have to be there before the current one can be shown; the same goes for the page
    // order below.
    m_border.Fill();
    m_border.Show(m_layout.Border);
    // The orders on offer depend on the orientation and on the pages per side. Neither can change
    // in this dialog, so filling the list once is enough.
    const WORD orientation =
        ReadBlock<OrientationData>(m_settings, kFeatureOrientation).Orientation;
    FillPageOrderCombo(m_pageOrder, *this, orientation, m_layout.PagesPerSideIndex);
    m_pageOrder.SelectItemByData(m_layout.PageOrder);
    return true;
}

// A border or an order that isn't on offer here stays until the user wants another one.
bool CEcoLayoutDialog::OnOK() {
    m_layout.Border = m_border.GetChosenOr(m_layout.Border);
    // A negative index means that nothing is selected, and then there is no word to read.
    if (m_pageOrder.GetCurSel() >= 0) m_layout.PageOrder = GetSelectedWord(m_pageOrder);
    return true;
}

// --- Booklets ---

CEcoBookletDialog::CEcoBookletDialog(IConfigurator* configurator, IDevMode* settings,
                                     LayoutOptionsData& layout, bool hasFinishing, WORD& finishing)
    : CEcoDetailsDialog(configurator, {u"BookletDlg", u"BookletGroup"}, settings, layout),
      m_hasFinishing(hasFinishing),
      m_finishing(finishing),
      m_changed(layout),
      m_changedFinishing(finishing) {}

int CEcoBookletDialog::GetHeight() const {
    // The buttons at the bottom end at 72, which leaves 6 units as in the other dialog.
    return 78;
}

std::span<const SettingRow> CEcoBookletDialog::GetRows() const {
    using Dialog = CEcoBookletDialog;
    // The field for the sheets brings its arrows as a second control with an id of its own, so
    // whoever enables one must enable the other.
    static constexpr SettingRow kRows[] = {
        {kFrame, nullptr, kGroup, {}},
        {kFold,
         u"FoldMethodCombo",
         kInto<&Dialog::m_fold>,
         {kColumn, 13, kInnerRight, 27},
         {kFoldCaption, u"FoldMethodStatic", 12}},
        {kSheets,
         u"FoldMethodSpinEdit",
         kInto<&Dialog::m_sheets, kSheetsArrows>,
         {kColumn, 32, kColumn + 44, 47}},
        {kSheetsRange, u"FoldMethodSpinEditStatic", kText, {kColumn + 50, 35, kInnerRight, 43}},
        {kUndo, u"Reset", kButton, {kRight - 151, 58, kRight - 101, 72}},
        {kOptions, u"Advanced", kButton, {kRight - 98, 58, kInnerRight, 72}},
    };
    return kRows;
}

bool CEcoBookletDialog::OnInitDialog() {
    CEcoDetailsDialog::OnInitDialog();
    // Needs the caption, which the base class has created by now, and must come before ShowFold,
    // which sets the icon.
    CreatePicture();
    FillLayoutCombo(m_fold, *this, u"FoldMethodCombo", kFoldMethodItems);
    // ShowFold passes the value through the same function, so the list and the picture agree even
    // on an unusual one.
    m_fold.SelectItemByData(KnownFoldMethod(m_changed.FoldMethod));
    m_sheets.SetRange(1, kMaxSheetsPerSet);
    m_sheets.SetValue(m_changed.SheetsPerSet);
    // Has to follow SetRange, since the text describes the range that the field now has.
    SetWindowTextW(
        GetControl(kSheetsRange),
        m_sheets.GetRule().DescribeRange(GetControlText(u"FoldMethodSpinEditStatic")).c_str());
    ShowFold();
    ShowUndo();
    EnableWindow(GetControl(kOptions), m_flags.HasBookletOptions());
    return true;
}

// Below the caption of the list, as on the page of layouts.
void CEcoBookletDialog::CreatePicture() {
    const RECT frame = GetContentRect();
    const RECT caption = RectInParent(GetControl(kFoldCaption));
    // Centers the icon between the left edge of the frame and the column of controls. For an icon
    // of 32 pixels between 10 and 110 this gives (10 + 110 - 32) / 2 = 44, with 34 pixels free on
    // either side.
    const int left = (frame.left + DLUToPixelsX(GetColumn()) - CBlinkIcon::kSize) / 2;
    const int top = (caption.bottom + frame.bottom - CBlinkIcon::kSize) / 2;
    m_picture.Create(GetControlParent(), {.tooltip = GetFirstControlDesc().tooltip},
                     {left, top, left + CBlinkIcon::kSize, top + CBlinkIcon::kSize}, kPicture);
}

void CEcoBookletDialog::TakeFold() {
    m_changed.FoldMethod = GetSelectedWord(m_fold);
    // Taken even while the field is disabled, so the number isn't lost when the user tries another
    // fold and comes back.
    m_changed.SheetsPerSet = static_cast<WORD>(m_sheets.GetValue());
}

// Goes by m_changed and not by the list, so a new selection must pass through TakeFold first.
void CEcoBookletDialog::ShowFold() {
    const WORD fold = KnownFoldMethod(m_changed.FoldMethod);
    m_picture.SetIcon(kFoldPictures[fold]);
    // The number of sheets matters only for folding in sets.
    for (const BYTE id : {kSheets, kSheetsArrows})
        EnableWindow(GetControl(id), fold == kFoldInSets);
}

// The settings have what was there before.
void CEcoBookletDialog::ShowUndo() {
    const auto before = ReadBlock<LayoutOptionsData>(m_settings, kFeatureLayoutOptions);
    // Looks at the same options that OnUndo restores, so the two must stay in step. Finishing
    // counts only where the caller says there is one.
    const bool isChanged =
        (m_hasFinishing &&
         m_changedFinishing != ReadBlock<WORD>(m_settings, kFeatureBookletFinishing)) ||
        std::ranges::any_of(kBookletOptions,
                            [&](auto option) { return m_changed.*option != before.*option; });
    EnableWindow(GetControl(kUndo), isChanged);
}

BOOL CEcoBookletDialog::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                             LPARAM lParam, LRESULT& result, DWORD mapId) {
    // The sheets have no entry, because TakeFold reads the field whenever the number is needed.
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CEcoBookletDialog::OnFold>(kFold, CBN_SELCHANGE),
        CommandTo<&CEcoBookletDialog::OnUndo>(kUndo, BN_CLICKED),
        CommandTo<&CEcoBookletDialog::OnOptions>(kOptions, BN_CLICKED),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CEcoDetailsDialog::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CEcoBookletDialog::OnFold() {
    // The order matters: ShowFold would otherwise draw the fold that was chosen before.
    TakeFold();
    ShowFold();
}

void CEcoBookletDialog::OnUndo() {
    const auto before = ReadBlock<LayoutOptionsData>(m_settings, kFeatureLayoutOptions);
    // Only the copies go back to the earlier state; the caller's layout isn't touched until OK.
    for (const auto option : kBookletOptions) m_changed.*option = before.*option;
    if (m_hasFinishing) m_changedFinishing = ReadBlock<WORD>(m_settings, kFeatureBookletFinishing);
    SetFocus(GetControl(kOptions));  // this button is about to be disabled
    ShowUndo();
}

// What is possible depends on the layout that is chosen here.
void CEcoBookletDialog::OnOptions() {
    // Brings the fold and the sheets on screen into m_changed, so that the options dialog starts
    // from them.
    TakeFold();
    // The layout is written to a clone, since the real settings must keep the earlier state for
    // undo.
    const CDevModeHolder settings(m_settings->Clone(m_settings, kPlainCopy));
    WriteBlock(settings.Get(), kFeatureLayoutOptions, m_changed);
    CBookletFoldMethodDlg(GetConfigurator(), settings.Get(), m_changed, m_changedFinishing)
        .Show(GetActiveWindow());
    // The options dialog may have changed the copies, so whether undo has something to do is
    // decided anew.
    ShowUndo();
}

void CEcoBookletDialog::OnHover(UINT code) {
    // The high word is the row under the mouse, the low word the control. A row with the current
    // fold starts no blinking, as its picture is already there.
    const LONGLONG fold = m_fold.GetItemData(HIWORD(code));
    if (LOWORD(code) == kFold && fold != m_changed.FoldMethod)
        m_picture.SetBlinkIcon(kFoldPictures[fold]);
}

void CEcoBookletDialog::OnHoverLeave(UINT) {
    // Replaces the blinking preview by the picture of the fold that is really chosen.
    ShowFold();
}

bool CEcoBookletDialog::OnOK() {
    // Without this a number of sheets typed last would be lost, as no message reports it.
    TakeFold();
    m_layout = m_changed;
    m_finishing = m_changedFinishing;
    return true;
}
