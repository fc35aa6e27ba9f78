// What the user does with special pages.
#include <algorithm>

#include "features/covers/special_pages.h"
#include "framework/page_interface.h"
#include "framework/questions.h"
#include "platform/windows/input.h"

// Handles the dialog's messages through a table that ties controls and notifications to the
// handlers below. A range entry takes in each id between its two ends, so kKind to kType covers
// kSource too, and a control numbered into such a range lands in that handler. The base class gets
// the message only if Dispatch returns false.
BOOL CFeatureSpecialPages::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                                LPARAM lParam, LRESULT& result, DWORD mapId) {
    using T = CFeatureSpecialPages;
    static constexpr MessageEntry kMap[] = {
        NotifyTo<&T::OnRowChanged>(kList, LVN_ITEMCHANGED),
        CommandTo<&T::OnAdd>(kAdd, BN_CLICKED),
        CommandTo<&T::OnUpdate>(kUpdate, BN_CLICKED),
        CommandTo<&T::OnDelete>(kDelete, BN_CLICKED),
        CommandTo<&T::OnReset>(kReset, BN_CLICKED),
        CommandRangeTo<&T::OnMove>(kUp, kDown, BN_CLICKED),
        CommandTo<&T::OnChosen>(kKind, CBN_SELCHANGE),
        CommandRangeTo<&T::OnDropDown>(kKind, kType, CBN_DROPDOWN),
        CommandTo<&T::OnChosen>(kSource, CBN_SELCHANGE),
        CommandTo<&T::OnChosen>(kType, CBN_SELCHANGE),
        CommandRangeTo<&T::OnPlaceChosen>(kBefore, kAfter, BN_CLICKED),
        CommandTo<&T::UpdateButtons>(kInsertPages, EN_UPDATE),
        CommandTo<&T::UpdateButtons>(kExceptionPages, EN_UPDATE),
        CommandRangeTo<&T::OnColumnClicked>(kCovers, kEnd - 1, BN_CLICKED),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeature::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

// --- The list ---

void CFeatureSpecialPages::Commit(const std::optional<Row>& selected) {
    // Callers change m_pages first and then come here. The list is filled before a row is chosen
    // in it, and the change is reported once both are done.
    FillList();
    SelectRow(selected);
    ReportChange();
    if (!GetFocus()) SetFocus(GetControl(kList));  // the button was disabled
}

// The pages are read once, so that the row to select is looked up by the same first page that was
// added. A failed add leaves the list as it was and commits nothing; no pages at all count as a
// failure too, which is why front() can be used below.
void CFeatureSpecialPages::OnAdd() {
    const std::vector<PageRange> pages = ReadPages();
    switch (GetKind()) {
        case PageKind::Insert:
            if (!m_pages.AddInsertPages(ReadInsert(), pages)) return;
            break;
        case PageKind::Exception:
            if (!m_pages.AddExceptionPages(ReadException(), pages)) return;
            break;
        default:
            // Adding a cover and changing it are the same step: the one cover record is replaced.
            return OnUpdate();
    }
    Commit(m_pages.FindRowForPage(GetKind(), pages.front().first));
}

void CFeatureSpecialPages::OnUpdate() {
    if (GetKind() == PageKind::Cover) {
        m_pages.SetCover(ReadCover());
        const std::vector<Row> rows = m_pages.GetRows();
        // A front cover is the first row. With a back cover only, the first row can be a sheet and
        // the cover is the last one.
        return Commit(rows.front().kind == PageKind::Cover ? rows.front() : rows.back());
    }
    const std::optional<Row> row = GetSelectedRow();
    if (!row || row->kind != GetKind()) return;
    if (row->kind == PageKind::Insert) {
        m_pages.SetInsertPaper(*row, ReadInsert());
        return Commit(row);
    }
    // The page is kept as a number, since the next call puts a new list in place and the row's
    // index may not fit it any more.
    const int first = m_pages.GetException(*row).FirstPage;
    m_pages.AddExceptionPages(ReadException(), ReadPages());
    Commit(m_pages.FindRowForPage(PageKind::Exception, first));
}

// Without a selection nobody is asked, and any answer but yes leaves the list alone.
void CFeatureSpecialPages::OnDelete() {
    const int index = GetSelectedIndex();
    if (index < 0 || AskQuestion(*this, u"ConfirmDeleteMessage", u"ConfirmDeleteTitle") != IDYES)
        return;
    m_pages.Delete(m_rows[index]);
    // A list without a cover gets the unused one as its cover record, also when the deleted row
    // was a sheet or range.
    if (m_pages.GetCover().Mode == kCoverNone) m_pages.SetCover(GetUnusedCover());
    const std::vector<Row> rows = m_pages.GetRows();
    // The selection stays at the same position or moves to the new last row. Deleting index 2 of
    // front cover, sheet and back cover takes both covers away, so min(2, 0) selects the sheet.
    // The empty list is handled first, because size() - 1 would wrap around.
    Commit(rows.empty() ? std::nullopt
                        : std::optional(rows[std::min<std::size_t>(index, rows.size() - 1)]));
}

void CFeatureSpecialPages::OnReset() {
    if (AskQuestion(*this, u"ResetMessage", u"ResetMessageTitle") != IDYES) return;
    // The whole list is replaced by the one in the default settings, not just the selected row.
    m_pages = SpecialPagesList(
        ReadBlock<SpecialPagesData>(GetPage()->GetDefaultDevMode(), GetFeatureId()));
    const std::vector<Row> rows = m_pages.GetRows();
    Commit(rows.empty() ? std::nullopt : std::optional(rows.front()));
}

void CFeatureSpecialPages::OnMove(WORD, WORD id, HWND) {
    const int index = GetSelectedIndex();
    const int other = LocalId(id) == kUp ? index - 1 : index + 1;
    if (index < 0 || other < 0 || other >= static_cast<int>(m_rows.size())) return;
    const Row& upper = m_rows[std::min(index, other)];
    const Row& lower = m_rows[std::max(index, other)];
    if (!m_pages.CanSwap(upper, lower)) return;
    m_pages.SwapRows(upper, lower);
    // After the swap the moved sheet has the index of its former neighbour, so that neighbour's
    // row selects it. Moving sheet 0 down selects sheet 1, which is the same sheet.
    Commit(m_rows[other]);
}

void CFeatureSpecialPages::OnRowChanged() {
    // Changes that the program makes to the list send this notification too. Without the check,
    // filling the list would overwrite what the editor shows.
    if (m_isFilling) return;
    ShowSelectedPage();
    UpdateEditor();
}

// --- The editor ---

void CFeatureSpecialPages::OnDropDown(WORD, WORD id, HWND) {
    // The source and type lists are checked against trial settings, the kind list against the
    // working ones. The states are refreshed when a list opens.
    const CDevModeHolder trial = MakeTrial();
    const Kind& kind = FindKind(GetKind());
    switch (LocalId(id)) {
        case kKind:
            m_kind.UpdateAllItemStates(GetWorkingDevMode(), GetFeatureId());
            break;
        case kSource:
            m_source.UpdateAllItemStates(trial.Get(), kind.source);
            break;
        case kType:
            m_type.UpdateAllItemStates(trial.Get(), kind.type);
            break;
    }
}

// The cover is completed before the choices are fitted to the settings, and the editor is updated
// last so that it shows the outcome.
void CFeatureSpecialPages::OnChosen() {
    if (GetKind() == PageKind::Cover) CompleteCover();
    FitToSettings();
    UpdateEditor();
}

void CFeatureSpecialPages::OnPlaceChosen(WORD, WORD id, HWND) {
    // Both buttons are set from the one id, so choosing one clears the other. ReadPages looks at
    // m_before alone.
    m_before.SetCheck(LocalId(id) == kBefore);
    m_after.SetCheck(LocalId(id) == kAfter);
    UpdateEditor();
}

// The picture of the kind belongs to all kinds; the others have two places at most.
void CFeatureSpecialPages::OnColumnClicked(WORD, WORD id, HWND) {
    if (LocalId(id) == kCovers && GetKind() != PageKind::Cover) {
        // For a sheet, a click on the picture changes to the other place. For a range of pages it
        // does nothing.
        if (GetKind() == PageKind::Insert)
            OnPlaceChosen(0, m_before.IsChecked() ? kAfter : kBefore, nullptr);
        return;
    }
    // The id is put to all three columns; one that offers nothing for it keeps its setting. The
    // duplex mode is kept apart from m_cover because it goes into the records of page ranges.
    if (const auto mode = m_covers.GetOffered(id)) m_cover.Mode = *mode;
    if (const auto option = m_options.GetOffered(id)) m_cover.Option = *option;
    if (const auto mode = m_duplex.GetOffered(id)) m_duplexMode = *mode;
    OnChosen();
}
