// What the controls of the page layout show and do.
#include <algorithm>

#include "features/layout/booklet_fold_dialog.h"
#include "features/layout/layout_choices.h"
#include "features/layout/layout_options.h"
#include "framework/control_set.h"
#include "framework/questions.h"
#include "platform/windows/input.h"

// Ties each list to its control and to the field it sets, for showing in ShowChoices and for
// reading in GetOffered. OnListChosen is called for the ids from kType to kFold, so a list added
// here needs an id within that range.
const CFeatureLayoutOptions::ListField CFeatureLayoutOptions::kLists[] = {
    {kType, &CFeatureLayoutOptions::m_type, &LayoutOptionsData::Type},
    {kPageCount, &CFeatureLayoutOptions::m_pagesPerSide, &LayoutOptionsData::PagesPerSideIndex},
    {kOrder, &CFeatureLayoutOptions::m_pageOrder, &LayoutOptionsData::PageOrder},
    {kPoster, &CFeatureLayoutOptions::m_poster, &LayoutOptionsData::PosterIndex},
    {kFold, &CFeatureLayoutOptions::m_fold, &LayoutOptionsData::FoldMethod},
};

// --- Between settings and value ---

bool CFeatureLayoutOptions::LoadFromSettings(IDevMode* settings) {
    // These copies are what HasNewOptions compares with and what OnUndo goes back to.
    m_loadedValue = ReadBlock<LayoutOptionsData>(settings, GetFeatureId());
    m_loadedFinishing = ReadBlock<WORD>(settings, kFeatureBookletFinishing);
    return CFeatureOf::LoadFromSettings(settings);
}

bool CFeatureLayoutOptions::SaveToSettings(IDevMode* settings) {
    // The finishing is kept in the block of another feature, so the base class doesn't write it
    // along with the value.
    if (m_flags.hasBookletFinishing) WriteBlock(settings, kFeatureBookletFinishing, m_finishing);
    return CFeatureOf::SaveToSettings(settings);
}

// Only what belongs to the type is shown, and counts for the job.
LayoutOptionsData CFeatureLayoutOptions::FitToOffer(LayoutOptionsData value,
                                                    IDevMode* settings) const {
    // Lists of sizes start behind the single page.
    const auto fitSize = [](WORD index, LayoutItems items) {
        // Index 0 or one past the end becomes 1, the first size that these lists offer.
        return index > 0 && index < items.size() ? index : WORD{1};
    };
    // Comes first, since the type decides which of the other fields are checked below.
    if (value.Type >= GetTypes().size()) value.Type = kLayoutSinglePage;
    if (value.Type == kLayoutNup) {
        value.PagesPerSideIndex = fitSize(value.PagesPerSideIndex, kPagesPerSideItems);
        const auto sheet = ReadBlock<OrientationData>(settings, kFeatureOrientation);
        // Needs the corrected number of pages from above, because the orders on offer depend on
        // it.
        value.PageOrder = FitPageOrder(value.PageOrder, sheet.Orientation, value.PagesPerSideIndex);
    } else if (value.Type == kLayoutPoster) {
        value.PosterIndex = fitSize(value.PosterIndex, kPosterItems);
        if (value.PosterOverlap > kMaxPosterOverlap) value.PosterOverlap = kMaxPosterOverlap;
    } else if (value.Type == kLayoutBooklet && m_flags.foldMethodAvailable) {
        value.FoldMethod = KnownFoldMethod(value.FoldMethod);
        // A stored 0 becomes 1, and too large a number becomes kMaxSheetsPerSet.
        value.SheetsPerSet = std::clamp<WORD>(WORD{value.SheetsPerSet}, 1, kMaxSheetsPerSet);
    }
    if (HasBorder(value.Type)) value.Border = m_border.Fit(value.Border);
    return value;
}

// Decides both whether FitToOffer checks the border and whether ShowRows shows its controls.
bool CFeatureLayoutOptions::HasBorder(WORD type) const {
    return type == kLayoutNup || (type == kLayoutSinglePage && m_flags.singlePageBorder);
}

// Another page may have changed the finishing, and rules the order of the pages.
bool CFeatureLayoutOptions::UpdateState(IDevMode* settings) {
    if (!settings) return false;
    const bool hasChanged = CFeatureOf::UpdateState(settings);
    // Calls the base class directly, because the override would also replace the loaded copies,
    // and undo would then lose the state it goes back to.
    CFeatureOf::LoadFromSettings(settings);
    m_type.UpdateAllItemStates(settings, GetFeatureId());
    // The finishing can be chosen for preformatted booklets only, and only while the whole feature
    // is enabled.
    const bool isFinishingFree =
        GetState() == kStateEnabled && m_value.Type == kLayoutPreformattedBooklet;
    ExplainControls({kFinishingPicture, kFirstFinishing, kLastFinishing},
                    m_finishingColumn.UpdateState(settings, isFinishingFree));
    return hasChanged;
}

// --- What is shown ---

void CFeatureLayoutOptions::ShowValue(IDevMode* settings) {
    // Both members must be read before ShowChoices, which fills the page orders by the orientation
    // and shows the finishing.
    m_orientation = ReadBlock<OrientationData>(settings, kFeatureOrientation).Orientation;
    m_finishing = ReadBlock<WORD>(settings, kFeatureBookletFinishing);
    ShowChoices();
}

void CFeatureLayoutOptions::ShowChoices() {
    // Brought into range first, as ShowPictures uses it as an index into kFoldPictures.
    m_value.FoldMethod = KnownFoldMethod(m_value.FoldMethod);
    // The number of pages comes ahead of the loop, because it decides which orders the next line
    // puts into the list; the loop then selects among these.
    SelectComboItemOrFirst(m_pagesPerSide, m_value.PagesPerSideIndex);
    FillPageOrderCombo(m_pageOrder, *this, m_orientation, m_value.PagesPerSideIndex);
    for (const ListField& list : kLists)
        SelectComboItemOrFirst(this->*list.list, m_value.*list.field);
    m_border.ShowOrFirst(m_value.Border);
    ShowNumbers();
    ShowPictures();
    ShowRows();
    EnableRows();
}

void CFeatureLayoutOptions::ShowPictures() {
    if (m_flags.foldMethodAvailable) m_foldPicture.SetIcon(kFoldPictures[m_value.FoldMethod]);
    m_finishingColumn.Show(m_finishing);
}

void CFeatureLayoutOptions::ShowNumbers() {
    const bool inches = m_value.Inch != 0;
    const std::u16string range =
        GetControlText(inches ? u"PosterOverlapLimitInchStatic" : u"PosterOverlapLimitMmStatic");
    // The unit is switched first, so that the range below is described in the same unit as its
    // text.
    m_overlap.GetRule().SetInches(inches);
    m_overlap.UpdateTextLimit();
    SetWindowTextW(GetControl(kOverlapRange), m_overlap.GetRule().DescribeRange(range).c_str());
    m_value.PosterOverlap = static_cast<WORD>(m_overlap.Follow(m_value.PosterOverlap));
    // The number of sheets has a field to follow only on models that offer the fold method.
    if (m_flags.foldMethodAvailable)
        m_value.SheetsPerSet = static_cast<WORD>(m_sheets.Follow(m_value.SheetsPerSet));
}

void CFeatureLayoutOptions::ShowRows() {
    static constexpr struct {
        WORD type;
        ControlSet controls;
    } kPanels[] = {
        {kLayoutNup, {kPageCountCaption, kPageCount, kOrderCaption, kOrder}},
        {kLayoutPoster,
         {kPosterCaption, kPoster, kOverlapCaption, kOverlap, kOverlapArrows, kOverlapRange}},
        {kLayoutBooklet,
         {kFoldCaption, kFold, kSheets, kSheetsArrows, kSheetsRange, kFoldPicture, kUndo,
          kOptions}},
        {kLayoutPreformattedBooklet,
         {kFinishingCaption, kFinishingPicture, kFirstFinishing, kSecondFinishing, kLastFinishing}},
    };
    // Showing single controls here would bring parts of a hidden feature back into view.
    if (GetState() == kStateHidden) return;
    // At most one panel matches the type; a single page matches none, so all four are hidden.
    for (const auto& [type, controls] : kPanels)
        for (const BYTE id : controls) ShowControl(id, type == m_value.Type);
    // The border stays out of the panels because it can belong to two types.
    for (const BYTE id : {kBorderCaption, kBorderList, kBorderCheck})
        ShowControl(id, HasBorder(m_value.Type));
}

// Within a feature that can be used.
void CFeatureLayoutOptions::EnableRows() {
    // In a disabled feature the calls below could enable single controls again.
    if (GetState() == kStateDisabled) return;
    // A number of sheets per set has a meaning only when folding in sets.
    for (const BYTE id : {kSheets, kSheetsArrows})
        EnableWindow(GetControl(id), m_value.FoldMethod == kFoldInSets);
    EnableWindow(GetControl(kUndo), HasNewOptions());
}

// Goes through the same kBookletOptions that OnUndo restores, so after an undo nothing counts as
// new. An option missing from that list would neither enable the button nor be reset.
bool CFeatureLayoutOptions::HasNewOptions() const {
    return m_finishing != m_loadedFinishing ||
           std::ranges::any_of(kBookletOptions, [this](auto option) {
               return m_value.*option != m_loadedValue.*option;
           });
}

// --- What the user does ---

BOOL CFeatureLayoutOptions::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                                 LPARAM lParam, LRESULT& result, DWORD mapId) {
    // The two ranges rely on the order of the ids: the lists lie between kType and kFold, the
    // finishing buttons between kFinishingPicture and kLastFinishing. What no entry handles goes
    // to the base class.
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CFeatureLayoutOptions::OnTypeDropDown>(kType, CBN_DROPDOWN),
        CommandRangeTo<&CFeatureLayoutOptions::OnListChosen>(kType, kFold, CBN_SELCHANGE),
        CommandTo<&CFeatureLayoutOptions::OnBorderClicked>(kBorderCheck, BN_CLICKED),
        CommandTo<&CFeatureLayoutOptions::OnOverlap>(kOverlap, EN_CHANGE),
        CommandTo<&CFeatureLayoutOptions::OnSheets>(kSheets, EN_CHANGE),
        CommandTo<&CFeatureLayoutOptions::OnUndo>(kUndo, BN_CLICKED),
        CommandTo<&CFeatureLayoutOptions::OnOptions>(kOptions, BN_CLICKED),
        CommandRangeTo<&CFeatureLayoutOptions::OnFinishing>(kFinishingPicture, kLastFinishing,
                                                            BN_CLICKED),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureOf::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

// What a click on the border, or on that row of a list, gives.
LayoutOptionsData CFeatureLayoutOptions::GetOffered(UINT id, int row) const {
    // Starts from the present value, so that only the field of the control in question differs. An
    // id that belongs to neither a list nor the border gives the value unchanged.
    LayoutOptionsData value = m_value;
    for (const ListField& list : kLists)
        if (list.id == LocalId(id))
            value.*list.field = static_cast<WORD>((this->*list.list).GetItemData(row));
    if (LocalId(id) == kBorderList || LocalId(id) == kBorderCheck)
        value.Border = m_border.GetOffered(m_value.Border, row);
    return value;
}

// Shown first: what doesn't fit the new value, such as the order of the pages, then changes too.
void CFeatureLayoutOptions::Take(const LayoutOptionsData& value) {
    m_value = value;
    ShowChoices();
    Choose(m_value);
}

void CFeatureLayoutOptions::OnHover(UINT code) {
    // The code packs the id of the control into its low word and the row into its high word.
    const LayoutOptionsData value = GetOffered(LOWORD(code), HIWORD(code));
    // Blinks only when the row would change the fold method, so hovering over other lists leaves
    // this picture alone.
    if (value.FoldMethod != m_value.FoldMethod)
        m_foldPicture.SetBlinkIcon(kFoldPictures[value.FoldMethod]);
    m_finishingColumn.BlinkOffered(LOWORD(code));
    Hover(value);
}

void CFeatureLayoutOptions::OnHoverLeave(UINT) {
    // Sets the pictures back to the chosen fold method and finishing after OnHover made them
    // blink.
    ShowPictures();
    Hover(m_value);
}

void CFeatureLayoutOptions::OnTypeDropDown() {
    m_type.UpdateAllItemStates(GetWorkingDevMode(), GetFeatureId());
}

void CFeatureLayoutOptions::OnListChosen(WORD, WORD id, HWND list) {
    const LayoutOptionsData value = GetOffered(id, CComboBoxExT<CWindow>(list).GetCurSel());
    const bool isBooklet = value.Type == kLayoutBooklet || value.Type == kLayoutPreformattedBooklet;
    // Leaving for a type that isn't a booklet drops the finishing, while a change between the two
    // booklet types keeps it. This has to happen before Take, which shows the finishing and passes
    // on the choice.
    if (value.Type != m_value.Type && !isBooklet) m_finishing = kBookletUnfolded;
    Take(value);
}

void CFeatureLayoutOptions::OnBorderClicked() {
    // A check box has no rows, so the row is simply 0.
    Take(GetOffered(kBorderCheck, 0));
}

void CFeatureLayoutOptions::OnOverlap() {
    // Windows sends EN_CHANGE also when the program itself sets the text, so TakeChange decides
    // whether there is something to take over.
    if (!m_overlap.TakeChange()) return;
    m_value.PosterOverlap = static_cast<WORD>(m_overlap.GetValue());
    // Goes to Choose without Take, so that ShowNumbers doesn't handle the field again while the
    // user is typing in it.
    Choose(m_value);
}

void CFeatureLayoutOptions::OnSheets() {
    if (!m_sheets.TakeChange()) return;
    m_value.SheetsPerSet = static_cast<WORD>(m_sheets.GetValue());
    Choose(m_value);
}

void CFeatureLayoutOptions::OnFinishing(WORD, WORD id, HWND) {
    const auto finishing = m_finishingColumn.GetOffered(id);
    // Without a finishing for this button, the present one stays.
    if (!finishing) return;
    m_finishing = *finishing;
    // The finishing isn't part of the value, so the same value is taken again: this refreshes the
    // pictures and the undo button and passes on the choice.
    Take(m_value);
}

void CFeatureLayoutOptions::OnUndo() {
    if (AskQuestion(*this, u"ResetAdvancedBookletOptionsMessageText",
                    u"ResetAdvancedBookletOptionsMessageTitle") != IDYES)
        return;
    // Restores the booklet options alone; other fields, such as the border, keep what was chosen
    // since loading.
    for (const auto option : kBookletOptions) m_value.*option = m_loadedValue.*option;
    m_finishing = m_loadedFinishing;
    SetFocus(GetControl(kOptions));  // this button is about to be disabled
    Take(m_value);
}

void CFeatureLayoutOptions::OnOptions() {
    CBookletFoldMethodDlg dialog(GetConfigurator(), GetWorkingDevMode(), m_value, m_finishing);
    // Any answer other than OK skips Take, so nothing is shown anew or chosen.
    if (dialog.Show(GetActiveWindow()) == IDOK) Take(m_value);
}
