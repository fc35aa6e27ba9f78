/*
 * Lets the user choose a paper size from a combo box, with tabs for papers and envelopes where
 * envelopes are visible. OnCreate collects the offered papers and the custom ones of the device
 * and the user, and ShowTab turns them into rows. m_rows runs parallel to the combo box, except
 * that the entry for editing custom papers comes last and has no row. A value to be shown goes
 * through ShowValue to Select, while a choice by the user goes through ChooseSelected to Choose.
 */
#include "features/paper/paper_size.h"

#include <algorithm>

#include "blocks/field_text.h"
#include "core/arrays.h"
#include "core/dev_mode_holder.h"
#include "core/dev_mode_services.h"
#include "framework/feature_core.h"
#include "framework/page_interface.h"
#include "interfaces/configurator_interface.h"
#include "platform/machine/clock.h"
#include "printer/paper_lists.h"
#include "printticket/paper_size_option.h"

namespace {

enum : BYTE { kCaption = 11, kCombo, kTabs };

// Dialog units.
constexpr int kComboHeight = 14;
constexpr int kTabHeight = 12;
constexpr int kTabRise = 2;  // they reach into the gap above

// The open list reports its choice once more when the dialog has taken the focus from it.
constexpr DWORD kEchoTime = 100;

bool HasPaper(const CustomPaperList& papers, WORD value) {
    return std::ranges::any_of(
        papers, [value](const PaperSizeData* paper) { return paper->Value == value; });
}

bool IsCustomPaper(WORD value) {
    return value == kFreeCustomPaper || value >= kUserCustomPaper;
}

}  // namespace

// --- Controls ---

std::span<const SettingRow> CFeaturePaperSize::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kTabs,
         u"Tab",
         kInto<&CFeaturePaperSize::m_tabs>,
         {kColumn, -kTabRise, kRight, kTabHeight}},
        {kCombo,
         u"PaperSizeCombo",
         kInto<&CFeaturePaperSize::m_combo>,
         {kColumn, kBottom - kComboHeight},
         {kCaption, u"SizeStatic"}},
    };
    return kRows;
}

bool CFeaturePaperSize::HasRow(BYTE id) const {
    return id != kTabs || m_hasTabs;
}

int CFeaturePaperSize::GetHeight(IDevMode* working) {
    m_hasTabs = HasVisibleEnvelopes(GetConfigurator(), working);
    return m_hasTabs ? kTabHeight + kComboHeight : kComboHeight;
}

bool CFeaturePaperSize::OnCreate(IDevMode* working) {
    IConfigurator* configurator = GetConfigurator();
    // Set before the base class does its part, because HasRow uses it to decide whether there is a
    // row for the tabs.
    m_hasTabs = HasVisibleEnvelopes(configurator, working);
    CFeatureOf::OnCreate(working);
    // The order has to match the Tab values, which serve as tab indexes in ShowTab and OnTab. The
    // strings are copies because pszText needs a writable buffer.
    for (std::u16string tab : {GetControlText(u"PaperTab"), GetControlText(u"EnvelopeTab")}) {
        TCITEMW item{};
        item.mask = TCIF_TEXT;
        item.pszText = tab.data();
        if (m_hasTabs) m_tabs.InsertItem(m_tabs.GetItemCount(), item);
    }
    // An administrator can leave the size to the user's country.
    const auto open = ReadBlock<PaperSizeData>(GetPage()->GetScratchDevMode(), GetFeatureId());
    if (open.Value == 0 && configurator->GetCapabilityFlags() & kCapabilityLockMode)
        m_offered[kPapers].Add(std::make_unique<PaperSizeData>(open));
    BuildPaperSizeLists(configurator, working, &m_offered[kPapers], &m_offered[kEnvelopes], false);
    LoadCustomPaperList(configurator, &m_ofDevice, true);
    m_ofUser.Load(configurator);
    return true;
}

// --- What is shown ---

// A custom paper has its measures with it, wherever it comes from; 0 leaves the size to the
// country. Any other paper that the printer doesn't offer gives way to the usual one.
PaperSizeData CFeaturePaperSize::FitToOffer(PaperSizeData paper, IDevMode* settings) const {
    if (paper.Value == 0 || IsCustomPaper(paper.Value)) return paper;
    CCoreArrayEx<std::int64_t> offered;
    settings->GetVisibleOptions(GetFeatureId(), &offered);
    // An empty list says nothing about the offer, so the paper is kept.
    if (offered.IsEmpty() || offered.Contains(paper.Value)) return paper;
    const CDevModeHolder defaults(AcquireDefaultDevMode(GetConfigurator()));
    const auto usual = ReadBlock<PaperSizeData>(defaults.Get(), GetFeatureId());
    // With 9 and 11 offered, a paper of value 8 gives way to the default one; if that is 1, and so
    // not offered either, 9 is taken. If the record for 9 can't be completed, the paper stays as
    // it was.
    if (offered.Contains(usual.Value)) return usual;
    PaperSizeData first{.Value = static_cast<WORD>(offered[0])};
    return GetConfigurator()->CompletePaperSize(&first) ? first : paper;
}

// Its value can be another paper's: on another computer, or since the stored one was edited.
bool CFeaturePaperSize::IsStored(const PaperSizeData& paper) const {
    const auto isSame = [&](const PaperSizeData* stored) { return IsSamePaper(*stored, paper); };
    return std::ranges::any_of(m_ofDevice, isSame) || std::ranges::any_of(m_ofUser.list, isSame);
}

// Custom papers stand on every tab.
CFeaturePaperSize::Tab CFeaturePaperSize::GetTabOf(const PaperSizeData& paper) const {
    // A value that is in both lists belongs to the papers. A custom one that is in neither stays
    // on the current tab, so showing it doesn't switch tabs.
    if (HasPaper(m_offered[kPapers], paper.Value)) return kPapers;
    if (HasPaper(m_offered[kEnvelopes], paper.Value)) return kEnvelopes;
    return IsCustomPaper(paper.Value) ? m_tab : kPapers;
}

// Both additions belong together: the index in the combo box is used directly as an index into
// m_rows.
void CFeaturePaperSize::AddRow(const PaperSizeData& paper, std::u16string_view text) {
    m_rows.push_back(paper);
    m_combo.AddItem(text, paper.Value);
}

void CFeaturePaperSize::ShowTab(Tab tab) {
    m_tab = tab;
    if (m_hasTabs) m_tabs.SetCurSel(tab);
    m_rows.clear();
    m_combo.ResetContent();
    for (const CustomPaperList* papers : {&m_offered[tab], &m_ofDevice, &m_ofUser.list})
        for (const PaperSizeData* paper : *papers)
            AddRow(*paper, paper->Value == 0 ? GetControlText(u"DefaultByLocale")
                                             : std::u16string(FieldText(paper->Name)));
    // Its name, if it has one, may be left over from another paper.
    if (m_unlisted) AddRow(*m_unlisted, DescribeMeasures(*m_unlisted));
    const ConfigElement* model = GetModelElement(GetConfigurator(), GetFeatureId());
    // Added straight to the combo box and after all rows, so that the indexes of the papers stay
    // equal in both. Without a model element for this feature, editing is offered too.
    if (!model || model->GetBoolAttribute(u"EDITCUSTOMPAPER", true))
        m_combo.AddItem(GetItemText(u"PaperSizeCombo", u"EditItem"), kEditCustomPapersEntry);
}

// Lists of earlier versions can have several papers of one value.
int CFeaturePaperSize::FindRow(const PaperSizeData& paper) const {
    // The first row with the value is taken unless a later one is the same paper: if rows 2 and 5
    // share the value and only 5 is the same paper, the result is 5; if neither is, it is 2.
    int found = -1;
    for (int row = 0; row < static_cast<int>(m_rows.size()); ++row)
        if (m_rows[row].Value == paper.Value && (found < 0 || IsSamePaper(m_rows[row], paper)))
            found = row;
    return found;
}

// In place of a paper that the list doesn't have, the usual one.
void CFeaturePaperSize::Select(const PaperSizeData& paper) {
    int row = FindRow(paper);
    if (row < 0)
        row = FindRow(ReadBlock<PaperSizeData>(GetPage()->GetDefaultDevMode(), GetFeatureId()));
    // If the usual paper has no row either, the first row is chosen.
    if (!m_rows.empty()) m_combo.SetCurSel(std::max(row, 0));
}

void CFeaturePaperSize::ShowValue(IDevMode*) {
    const bool isUnlisted = IsCustomPaper(m_value.Value) && !IsStored(m_value) &&
                            !HasPaper(m_offered[kPapers], m_value.Value);
    // Kept when another paper is chosen later, so its row stays in the list and the user can
    // return to it.
    if (isUnlisted) m_unlisted = m_value;
    const Tab tab = GetTabOf(m_value);
    if (m_rows.empty() || tab != m_tab || isUnlisted) ShowTab(tab);
    Select(m_value);
}

// --- What the user does ---

BOOL CFeaturePaperSize::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                             LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        NotifyTo<&CFeaturePaperSize::OnTab>(kTabs, TCN_SELCHANGE),
        CommandTo<&CFeaturePaperSize::OnDropDown>(kCombo, CBN_DROPDOWN),
        CommandTo<&CFeaturePaperSize::OnSelectionChanged>(kCombo, CBN_SELCHANGE),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureOf::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CFeaturePaperSize::OnTab() {
    // m_tab still names the tab being left; ShowTab changes it, so this has to come first.
    m_lastOfTab[m_tab] = m_value;
    ShowTab(static_cast<Tab>(m_tabs.GetCurSel()));
    if (m_rows.empty()) return;
    m_combo.SetCurSel(std::max(FindRow(m_lastOfTab[m_tab]), 0));
    ChooseSelected();
}

void CFeaturePaperSize::OnDropDown() {
    for (int row = 0; row < static_cast<int>(m_rows.size()); ++row)
        m_combo.UpdateItemState(GetWorkingDevMode(), GetFeatureId(), row, m_rows[row].Value);
}

void CFeaturePaperSize::OnSelectionChanged() {
    // Has to be caught first: this entry has no row, and ChooseSelected would index past the end
    // of m_rows.
    if (m_combo.GetSelectedItemData() == kEditCustomPapersEntry) return EditPapers();
    // A real choice ends the wait for an echo, so that editing can be opened again at once.
    m_editedAt.reset();
    ChooseSelected();
}

void CFeaturePaperSize::ChooseSelected() {
    Choose(m_rows[m_combo.GetCurSel()]);
    m_combo.UpdateSelectedItemState(GetWorkingDevMode(), GetFeatureId());
    ShowStaplePositionWarning();
}

void CFeaturePaperSize::EditPapers() {
    // Unsigned subtraction stays right when the tick count wraps: closed at 4294967290 and
    // reported again at 40 gives 46 ms, which is taken as the echo, and the current paper is
    // selected again.
    if (m_editedAt && GetTickCount() - *m_editedAt < kEchoTime) return Select(m_value);
    // The dialog changes this copy, so m_value stays as it was until ChooseSelected.
    PaperSizeData paper = m_value;
    m_ofUser.Load(GetConfigurator());
    CCustomPapersDlg dialog(GetConfigurator(), m_ofUser, paper, GetPage()->GetDefaultDevMode());
    const bool isEdited = dialog.Run();
    // Taken after the dialog has closed, also on Cancel, since the echo can follow either way.
    m_editedAt = GetTickCount();
    if (!isEdited) return Select(m_value);
    // Other lists offer these papers too, also when this setting stays as it is.
    GetPage()->GetPageBase()->OnDataChanged(nullptr);
    // The rows are copies, so edited papers appear only after they are built anew.
    ShowTab(m_tab);
    Select(paper);
    if (!m_rows.empty()) ChooseSelected();
}

void CFeaturePaperSize::OnHover(UINT code) {
    // The high word is the row. For the editing entry it equals the size of m_rows, so nothing is
    // previewed.
    if (HIWORD(code) < m_rows.size()) Hover(m_rows[HIWORD(code)]);
}

void CFeaturePaperSize::OnHoverLeave(UINT) {
    Hover(m_value);
}
