/*
 * Holds the special pages of a document while they are edited, and turns them into display rows
 * and back into the settings block. Sheets and page ranges are two lists sorted by page, and
 * GetRows merges them between the covers. A row carries a position in one of these lists, so rows
 * obtained before a change may no longer fit after it. Additions are made on a copy that replaces
 * the list only on success.
 */
#include "features/covers/special_pages_list.h"

#include <algorithm>
#include <cstring>

namespace {

// The comparison takes in type, source and page.
bool IsSameInsert(const InsertRecord& a, const InsertRecord& b) {
    return std::memcmp(&a, &b, sizeof(a)) == 0;
}

// Only first pages are compared; ranges that begin at the same page keep their order in the stable
// sort.
bool IsBefore(const ExceptionRecord& a, const ExceptionRecord& b) {
    return a.FirstPage < b.FirstPage;
}

}  // namespace

// Tickets can bring lists in any order, and ranges that begin before the first page or have no end.
SpecialPagesList::SpecialPagesList(const SpecialPagesData& pages)
    : m_inserts(pages.Inserts, pages.Inserts + CountInserts(pages)),
      m_exceptions(pages.Exceptions, pages.Exceptions + CountExceptions(pages)),
      m_cover(pages.Cover) {
    // The first page is put right before the last one is compared with it: 0 to 0 becomes 1 to 1,
    // and 5 to 0 becomes 5 to 5.
    for (ExceptionRecord& exception : m_exceptions) {
        if (exception.FirstPage == 0) exception.FirstPage = 1;
        if (exception.LastPage < exception.FirstPage) exception.LastPage = exception.FirstPage;
    }
    SortInserts();
    std::ranges::stable_sort(m_exceptions, IsBefore);
}

SpecialPagesData SpecialPagesList::ToBlock() const {
    // The block starts as zeros, so unused places after the copied records end the lists. The
    // copies don't check for room; they rely on the limits that the two Add methods keep.
    SpecialPagesData pages{};
    std::ranges::copy(m_inserts, pages.Inserts);
    std::ranges::copy(m_exceptions, pages.Exceptions);
    pages.Cover = m_cover;
    return pages;
}

// Sheets at the same page keep their order. This preserves what SwapRows did and puts a newly
// added sheet behind those already there.
void SpecialPagesList::SortInserts() {
    std::ranges::stable_sort(m_inserts, {}, &InsertRecord::Page);
}

// A sheet "after page 3" and pages "from 3" stand in this order: the sheet was put there for them.
std::vector<SpecialPagesList::Row> SpecialPagesList::GetRows() const {
    std::vector<Row> rows;
    // The mode is a set of bits, so a cover on both sides gives two rows for one record.
    if (m_cover.Mode & kCoverFront) rows.push_back({PageKind::Cover, kCoverFront});
    int insert = 0;
    for (int i = 0; i < static_cast<int>(m_exceptions.size()); ++i) {
        // The position in the sheets carries on from one range to the next. With sheets after
        // pages 0, 3 and 5 and a range 3-4, the first two stand before the range and the third
        // after it. A sheet inside a range, such as after page 4 of 3-7, follows the whole range.
        for (; insert < static_cast<int>(m_inserts.size()) &&
               m_inserts[insert].Page <= m_exceptions[i].FirstPage;
             ++insert)
            rows.push_back({PageKind::Insert, insert});
        rows.push_back({PageKind::Exception, i});
    }
    for (; insert < static_cast<int>(m_inserts.size()); ++insert)
        rows.push_back({PageKind::Insert, insert});
    if (m_cover.Mode & kCoverBack) rows.push_back({PageKind::Cover, kCoverBack});
    return rows;
}

// --- Changes ---

// A record of zeros would end the stored list.
bool SpecialPagesList::AddInsertPages(const InsertRecord& insert,
                                      const std::vector<PageRange>& pages) {
    // If two places are free and pages 4-6 are asked for, the third sheet fails and the copy is
    // dropped, so none of them is added.
    std::vector<InsertRecord> inserts = m_inserts;
    for (const PageRange& range : pages) {
        // The counter is an int, because a WORD would wrap after 65535 and never pass a range that
        // ends there.
        for (int page = range.first; page <= range.last; ++page) {
            const InsertRecord added{insert.Type, insert.Source, static_cast<WORD>(page)};
            if (inserts.size() == kMaxInserts || IsEmptyInsertRecord(added)) return false;
            inserts.push_back(added);
        }
    }
    m_inserts = std::move(inserts);
    SortInserts();
    // No pages leave the list unchanged but still count as failure.
    return !pages.empty();
}

bool SpecialPagesList::AddExceptionPages(const ExceptionRecord& exception,
                                         const std::vector<PageRange>& pages) {
    // The limit is checked on the final number of ranges, not during the loop. Nothing is sorted
    // here, so AddExceptionRange has to keep the order by first page that GetRows needs.
    ExceptionList exceptions = m_exceptions;
    for (const PageRange& range : pages) {
        ExceptionRecord added = exception;
        added.FirstPage = static_cast<WORD>(range.first);
        added.LastPage = static_cast<WORD>(range.last);
        AddExceptionRange(exceptions, added);
    }
    if (pages.empty() || exceptions.size() > kMaxExceptions) return false;
    m_exceptions = std::move(exceptions);
    return true;
}

// The page in the given record is ignored. As the sheet's page doesn't change, the list stays
// sorted and the row stays valid.
void SpecialPagesList::SetInsertPaper(const Row& row, const InsertRecord& insert) {
    m_inserts[row.index].Type = insert.Type;
    m_inserts[row.index].Source = insert.Source;
}

void SpecialPagesList::Delete(const Row& row) {
    switch (row.kind) {
        case PageKind::Insert:
            // Later sheets move up by one, so rows fetched before this call point at the wrong
            // ones.
            m_inserts.erase(m_inserts.begin() + row.index);
            break;
        case PageKind::Exception:
            m_exceptions.erase(m_exceptions.begin() + row.index);
            break;
        case PageKind::Cover:
            // Only the mode is cleared; the other cover fields keep their values.
            m_cover.Mode = kCoverNone;
            break;
    }
}

bool SpecialPagesList::CanSwap(const Row& upper, const Row& lower) const {
    // The kinds are checked first, since a cover's index is a side and not a position. Different
    // pages are refused because a swap would break the sorting.
    return upper.kind == PageKind::Insert && lower.kind == PageKind::Insert &&
           GetInsert(upper).Page == GetInsert(lower).Page &&
           !IsSameInsert(GetInsert(upper), GetInsert(lower));
}

// Call this only when CanSwap agrees; nothing is checked or sorted here.
void SpecialPagesList::SwapRows(const Row& upper, const Row& lower) {
    std::swap(m_inserts[upper.index], m_inserts[lower.index]);
}

// --- Questions ---

std::optional<SpecialPagesList::Row> SpecialPagesList::FindRowForPage(PageKind kind,
                                                                      int page) const {
    std::optional<Row> found;
    for (const Row& row : GetRows()) {
        if (row.kind != kind) continue;
        // The search goes on after a match, so of sheets 1 and 2, both after page 3, sheet 2 is
        // found. That is where a newly added one stands. A range is returned at once, and a cover
        // is not found by page.
        if (kind == PageKind::Insert && GetInsert(row).Page == page) found = row;
        if (kind == PageKind::Exception && GetException(row).FirstPage <= page &&
            page <= GetException(row).LastPage)
            return row;
    }
    return found;
}

bool SpecialPagesList::HasInsertWithSameMedia(const InsertRecord& insert) const {
    return std::ranges::any_of(m_inserts, [&](const InsertRecord& known) {
        return known.Type == insert.Type && known.Source == insert.Source;
    });
}
