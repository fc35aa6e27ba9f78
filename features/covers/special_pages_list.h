// The special pages of a document in the order in which people read them: front cover, inserted
// sheets and pages on other paper by their page, back cover.
#pragma once

#include <optional>
#include <vector>

#include "features/covers/page_ranges.h"

// By these numbers the settings are asked whether a kind is possible.
enum class PageKind : BYTE { Insert = 0, Cover = 1, Exception = 2 };

class SpecialPagesList {
public:
    struct Row {
        PageKind kind;
        int index;  // among its kind; of a cover, its side: kCoverFront or kCoverBack

        friend bool operator==(const Row&, const Row&) = default;
    };

    explicit SpecialPagesList(const SpecialPagesData& pages = {});
    SpecialPagesData ToBlock() const;

    std::vector<Row> GetRows() const;
    const InsertRecord& GetInsert(const Row& row) const { return m_inserts[row.index]; }
    const ExceptionRecord& GetException(const Row& row) const { return m_exceptions[row.index]; }
    const CoverPageData& GetCover() const { return m_cover; }

    // A sheet after each page, or one before the first. False, and no change, when settings can't
    // hold them all.
    bool AddInsertPages(const InsertRecord& insert, const std::vector<PageRange>& pages);
    bool AddExceptionPages(const ExceptionRecord& exception, const std::vector<PageRange>& pages);
    void SetCover(const CoverPageData& cover) { m_cover = cover; }
    // The sheet stays where it is.
    void SetInsertPaper(const Row& row, const InsertRecord& insert);
    // Both covers go together.
    void Delete(const Row& row);

    // Sheets at the same place can change their order, if it makes a difference.
    bool CanSwap(const Row& upper, const Row& lower) const;
    void SwapRows(const Row& upper, const Row& lower);

    // The last sheet after that page, or the range that holds it.
    std::optional<Row> FindRowForPage(PageKind kind, int page) const;
    bool HasInsertWithSameMedia(const InsertRecord& insert) const;  // at whatever page

private:
    void SortInserts();

    std::vector<InsertRecord> m_inserts;
    ExceptionList m_exceptions;
    CoverPageData m_cover;
};
