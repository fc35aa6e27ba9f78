/*
 * Lets the user scale pages by a percentage or fit them to another paper, with two optional check
 * boxes below. The constructor decides by model which rows exist and adds up their height. User
 * actions build a new ScalingData out of m_value and hand it to Choose; UpdateState then refreshes
 * the list of papers, its selection and the scale's controls. m_papers mirrors the list and is
 * what a chosen item's value is looked up in, so both change together in LoadPapers.
 */
#include "features/layout/scaling.h"

#include <algorithm>

#include "blocks/field_text.h"
#include "core/arrays.h"
#include "features/layout/scaling_core.h"
#include "platform/windows/input.h"
#include "printer/paper_lists.h"
#include "printticket/paper_size_option.h"
#include "settings/states/conflict_messages.h"

namespace {

// kMargins and kTrayPaper have to stay next to each other, since the message map handles them as
// one range.
enum : BYTE {
    kPaperCaption = 12,
    kPaper,
    kScaleCaption,
    kScale,
    kArrows,
    kPercent,
    kMargins,
    kTrayPaper,
};

// Item of the list that fits pages to no paper.
constexpr LONGLONG kNoPaper = 0;

// Leaves out the name, so a paper that is merely called something else counts as the same.
bool IsSameSize(const PaperSizeData& a, const PaperSizeData& b) {
    return a.Value == b.Value && a.Width == b.Width && a.Length == b.Length;
}

// The result points into the vector and holds until that vector changes; null means that no paper
// has this value.
const PaperSizeData* FindPaper(const std::vector<PaperSizeData>& papers, LONGLONG value) {
    const auto found = std::ranges::find(papers, value, &PaperSizeData::Value);
    return found == papers.end() ? nullptr : &*found;
}

}  // namespace

// What stands below the list of papers belongs to its first item, and so stands further in.
CFeatureScalingOptions::CFeatureScalingOptions(IConfigurator* configurator, DWORD featureId)
    : CFeatureOf(configurator, featureId) {
    SHORT indent = 0;
    if (IsFitToPageOffered(configurator)) {
        m_rows.push_back({kPaper,
                          u"FitToPageCombo",
                          kInto<&CFeatureScalingOptions::m_paper>,
                          {kColumn, 0, kRight, 14},
                          {kPaperCaption, u"FitToPageStatic"}});
        // The list ends at 14, and the next row starts 3 units lower.
        m_height = 17;
        indent = 12;
    }
    // With the list of papers everything below starts 12 units further in; without it, at kColumn
    // itself.
    const Edge left = kColumn + indent;
    m_rows.push_back({kScale,
                      u"PercentageEdit",
                      kInto<&CFeatureScalingOptions::m_scale, kArrows>,
                      {left, m_height, kColumn + (indent + 44), m_height + 15},
                      {kScaleCaption, u"PercentageStatic", indent}});
    m_rows.push_back({kPercent,
                      u"Percentage2Static",
                      kText,
                      {kColumn + (indent + 47), m_height + 3, kRight, m_height + 11}});
    m_height += 15;
    // Each box takes 13 units, 3 of them as a gap. With the list, the scale ends at 17 + 15 = 32,
    // the first box lies at 35 to 45 and the second at 48 to 58. If the first is missing, the
    // second moves up into its place.
    const auto addCheckBox = [&](LPCWSTR flag, BYTE id, LPCWSTR name, ControlMaker make) {
        if (!HasModelFlag(flag)) return;
        m_rows.push_back({id, name, make, {left, m_height + 3, kRight, m_height + 13}});
        m_height += 13;
    };
    addCheckBox(u"MINMARGIN", kMargins, u"MinimizeMarginCheck",
                kInto<&CFeatureScalingOptions::m_margins>);
    addCheckBox(u"AUTOCHANGE", kTrayPaper, u"AutoSettingsCheck",
                kInto<&CFeatureScalingOptions::m_trayPaper>);
}

bool CFeatureScalingOptions::OnCreate(IDevMode* working) {
    CFeatureOf::OnCreate(working);
    // Follows the base class, which creates the list that this fills.
    LoadPapers(working);
    m_scale.SetRange(kMinScalingPercentage, kMaxScalingPercentage);
    m_scale.SetBalloonTip(LoadMessageText(u"TypeErrorTitle"), LoadMessageText(u"TypeErrorMessage"));
    return true;
}

// --- Papers that pages can be fitted to ---

std::vector<PaperSizeData> CFeatureScalingOptions::ListPapers(IDevMode* settings) const {
    CustomPaperList found;
    BuildPaperSizeLists(GetConfigurator(), settings, &found, nullptr, true);
    if (HasModelFlag(u"CUSTOMPAPER")) LoadCustomPaperList(GetConfigurator(), &found, false);
    std::vector<PaperSizeData> papers;
    // Copies the papers, because the list they come from ends with this method.
    for (const PaperSizeData* paper : found) papers.push_back(*paper);
    return papers;
}

// The user's own papers come and go while the page is open.
void CFeatureScalingOptions::LoadPapers(IDevMode* settings) {
    std::vector<PaperSizeData> papers = ListPapers(settings);
    // An unchanged list is left alone, as refilling it would lose the selection and the item
    // states.
    if (std::ranges::equal(papers, m_papers, IsSamePaper)) return;
    m_papers = std::move(papers);

    m_paper.ResetContent();
    // The item for no paper comes first. Its value of 0 is what ShowPaper selects while pages
    // aren't fitted.
    m_paper.AddItem(GetItemText(u"FitToPageCombo", u"None"), kNoPaper);
    for (const PaperSizeData& paper : m_papers) m_paper.AddItem(FieldText(paper.Name), paper.Value);
}

// Pages can't be fitted to a paper that is gone. While they aren't fitted to any, the paper for it
// goes with the document's: it counts as soon as that one is too large for the printer.
ScalingData CFeatureScalingOptions::FitToOffer(ScalingData value, IDevMode* settings) const {
    value.Percentage =
        std::clamp<WORD>(WORD{value.Percentage}, kMinScalingPercentage, kMaxScalingPercentage);
    const std::vector<PaperSizeData> papers = ListPapers(settings);
    // With no papers to choose from, type and target stay as they are; the percentage has been
    // limited already.
    if (papers.empty()) return value;
    const PaperSizeData* target = FindPaper(papers, value.Target.Value);
    // Both a plain percentage and a paper that is gone end up here, so a lost target turns fitting
    // off instead of moving to another paper.
    if (value.Type != kScalingFitToPage || !target) {
        value.Type = kScalingPercentage;
        const auto own = ReadBlock<PaperSizeData>(settings, kFeaturePaperSize);
        // If the document's paper isn't in the list, a stored target that is still offered stays.
        if (const PaperSizeData* paper = FindPaper(papers, own.Value)) target = paper;
    }
    if (!target) target = &papers.front();
    // A target of equal size keeps its stored data. One with the same value but new measurements,
    // such as an edited custom paper, is replaced as a whole.
    if (!IsSameSize(*target, value.Target)) value.Target = *target;
    return value;
}

// --- What is shown ---

void CFeatureScalingOptions::ShowValue(IDevMode* settings) {
    m_scale.Follow(m_value.Percentage);
    m_margins.SetCheck(m_value.MinimizeMargins != 0);
    m_trayPaper.SetCheck(m_value.Automatic != 0);
    ShowPaper(settings);
}

void CFeatureScalingOptions::ShowPaper(IDevMode* settings) {
    // The target is kept even while pages aren't fitted, so the type has to decide what is
    // selected.
    m_paper.SelectItemByData(m_value.Type == kScalingFitToPage ? m_value.Target.Value : kNoPaper);
    m_paper.UpdateSelectedItemState(settings, GetFeatureId());
}

bool CFeatureScalingOptions::UpdateState(IDevMode* settings) {
    if (!settings) return false;
    const bool hasChanged = CFeatureOf::UpdateState(settings);
    // The papers come first, because a refill clears the selection that ShowPaper then restores.
    // UpdateScale relies on m_value, which the base class has dealt with by then.
    LoadPapers(settings);
    ShowPaper(settings);
    UpdateScale(settings);
    return hasChanged;
}

// Pages that are fitted to a paper have no scale of their own.
void CFeatureScalingOptions::UpdateScale(IDevMode* settings) {
    const bool isFitted = m_value.Type == kScalingFitToPage;
    const bool isFree = GetState() == kStateEnabled && !isFitted;
    CCoreArrayEx<FeatureReason> reasons;
    // Settings are tried only while the scale is free, so a disabled or fitted page collects no
    // reasons.
    const bool isRefused =
        isFree && settings->TryFeatureValue(kFieldLargestScaling, 0, &reasons) == kValueRefused;

    std::u16string text;
    // At most one of the two texts applies: a refusal needs pages that aren't fitted, the other
    // message needs fitted ones. In all other cases the text stays empty.
    if (isRefused) text = ComposeConflictMessage(reasons, GetConfigurator(), GetID());
    if (GetState() == kStateEnabled && isFitted)
        text = LoadMessageText(u"ScalingDisabledDueToOutputSize");
    ExplainControls({kScaleCaption, kScale, kPercent}, text);
    for (const BYTE id : {kScaleCaption, kScale, kArrows, kPercent})
        EnableWindow(GetControl(id), isFree && !isRefused);
    // Minimal margins depend on fitting but not on the refusal, so this box can stay usable while
    // the scale is blocked.
    EnableWindow(m_margins, isFree);
}

// --- What the user does ---

BOOL CFeatureScalingOptions::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                                  LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CFeatureScalingOptions::OnDropDown>(kPaper, CBN_DROPDOWN),
        CommandTo<&CFeatureScalingOptions::OnPaperChosen>(kPaper, CBN_SELCHANGE),
        CommandTo<&CFeatureScalingOptions::OnEdit>(kScale, EN_CHANGE),
        CommandRangeTo<&CFeatureScalingOptions::OnCheck>(kMargins, kTrayPaper, BN_CLICKED),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureOf::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

// Changes one part of a copy of m_value, so it can serve a preview as well as a real choice.
ScalingData CFeatureScalingOptions::GetOffered(UINT id, int row) const {
    ScalingData value = m_value;
    switch (LocalId(id)) {
        case kPaper:
            // Assumes no fitting until the row's value is found among the papers. The first item
            // has no paper there and so leaves the percentage type, with the target untouched.
            value.Type = kScalingPercentage;
            if (const PaperSizeData* paper = FindPaper(m_papers, m_paper.GetItemData(row))) {
                value.Type = kScalingFitToPage;
                value.Target = *paper;
            }
            break;
        case kMargins:
            value.MinimizeMargins = value.MinimizeMargins == 0;
            break;
        case kTrayPaper:
            value.Automatic = value.Automatic == 0;
            break;
    }
    return value;
}

// The states of all items are worked out when the list opens; at other times the selected one is
// enough.
void CFeatureScalingOptions::OnDropDown() {
    m_paper.UpdateAllItemStates(GetWorkingDevMode(), GetFeatureId());
}

void CFeatureScalingOptions::OnPaperChosen() {
    // FitToOffer completes the choice: after "None" the target goes back to the document's own
    // paper if that is offered.
    Choose(FitToOffer(GetOffered(kPaper, m_paper.GetCurSel()), GetWorkingDevMode()));
}

void CFeatureScalingOptions::OnCheck(WORD, WORD id, HWND) {
    // Check boxes have no rows, so the 0 is ignored.
    Choose(GetOffered(id, 0));
}

void CFeatureScalingOptions::OnEdit() {
    // Windows also sends EN_CHANGE for text that the program sets, so nothing is chosen unless the
    // field reports a change to take.
    if (!m_scale.TakeChange()) return;
    ScalingData value = m_value;
    value.Percentage = static_cast<WORD>(m_scale.GetValue());
    Choose(value);
}
