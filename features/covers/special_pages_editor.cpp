// The editor of special pages: from its controls to records and back, and what its buttons can do.
#include <algorithm>
#include <cstring>

#include "features/covers/special_pages.h"
#include "platform/text/wide_format.h"
#include "platform/windows/input.h"

// --- What the editor says ---

PageKind CFeatureSpecialPages::GetKind() const {
    return static_cast<PageKind>(m_kind.GetSelectedItemData());
}

InsertRecord CFeatureSpecialPages::ReadInsert() const {
    return {GetSelectedWord(m_type), GetSelectedWord(m_source), 0};
}

ExceptionRecord CFeatureSpecialPages::ReadException() const {
    const InsertRecord paper = ReadInsert();
    return {paper.Type, paper.Source, 0, 0, static_cast<BYTE>(m_duplexMode)};
}

CoverPageData CFeatureSpecialPages::ReadCover() const {
    const InsertRecord paper = ReadInsert();
    CoverPageData cover = m_cover;
    cover.Type = paper.Type;
    cover.Source = paper.Source;
    return cover;
}

// Page 0 stands for the place before the first page.
std::vector<PageRange> CFeatureSpecialPages::ReadPages() const {
    if (GetKind() == PageKind::Exception) return ParsePageRanges(m_exceptionPages.GetText());
    if (m_before.IsChecked()) return {{0, 0}};
    return ParsePageRanges(m_insertPages.GetText());
}

// --- What it shows ---

void CFeatureSpecialPages::ShowKind(PageKind kind) {
    m_kind.SelectItemByData(static_cast<int>(kind));
}

// A paper that the printer no longer has leaves the choice as it is.
void CFeatureSpecialPages::ShowPaper(WORD source, WORD type) {
    m_source.SelectItemByData(source);
    m_type.SelectItemByData(type);
}

void CFeatureSpecialPages::ShowInsert(const InsertRecord& insert) {
    ShowKind(PageKind::Insert);
    ShowPaper(insert.Source, insert.Type);
    m_before.SetCheck(insert.Page == 0);
    m_after.SetCheck(insert.Page != 0);
    m_insertPages.SetText(Format(u"%d", std::max<int>(insert.Page, 1)));
}

void CFeatureSpecialPages::ShowException(const ExceptionRecord& exception) {
    ShowKind(PageKind::Exception);
    ShowPaper(exception.Source, exception.Type);
    m_duplexMode = kDuplexOff;
    if (m_duplex.Find(exception.Duplex) >= 0) m_duplexMode = exception.Duplex;
    const int first = std::max<int>(exception.FirstPage, 1);
    const int last = exception.LastPage;
    m_exceptionPages.SetText(last > first ? Format(u"%d-%d", first, last) : Format(u"%d", first));
}

// Where no cover can be had, the editor offers a sheet.
void CFeatureSpecialPages::ShowCover(const CoverPageData& cover) {
    ShowKind(PageKind::Cover);
    ShowPaper(cover.Source, cover.Type);
    m_cover = cover;
    if (!CompleteCover()) ShowKind(PageKind::Insert);
}

void CFeatureSpecialPages::ShowSelectedPage() {
    const auto row = GetSelectedRow();
    if (!row) return;
    if (row->kind == PageKind::Insert) ShowInsert(m_pages.GetInsert(*row));
    if (row->kind == PageKind::Exception) ShowException(m_pages.GetException(*row));
    if (row->kind == PageKind::Cover) ShowCover(m_pages.GetCover());
}

// --- Its buttons ---

// The chosen row, when it is what the editor speaks of: a sheet or range at the same pages.
bool CFeatureSpecialPages::IsAtSelectedPages() const {
    const auto row = GetSelectedRow();
    if (!row || row->kind != GetKind()) return false;
    if (row->kind == PageKind::Cover) return true;
    PageRange pages{};
    if (row->kind == PageKind::Insert)
        pages.first = pages.last = m_pages.GetInsert(*row).Page;
    else
        pages = {m_pages.GetException(*row).FirstPage, m_pages.GetException(*row).LastPage};
    return ReadPages() == std::vector{pages};
}

// Tried on a copy of the list: it is full when there is no room for all of the pages.
bool CFeatureSpecialPages::CanAdd() const {
    SpecialPagesList pages = m_pages;
    switch (GetKind()) {
        case PageKind::Insert:
            return !(m_before.IsChecked() && pages.HasInsertWithSameMedia(ReadInsert())) &&
                   pages.AddInsertPages(ReadInsert(), ReadPages());
        case PageKind::Exception:
            return !IsAtSelectedPages() && pages.AddExceptionPages(ReadException(), ReadPages());
        default:
            return m_pages.GetCover().Mode == kCoverNone && m_isCoverFree;
    }
}

bool CFeatureSpecialPages::CanUpdate() const {
    if (GetKind() == PageKind::Cover) {
        const CoverPageData cover = ReadCover();
        return m_pages.GetCover().Mode != kCoverNone && m_isCoverFree &&
               std::memcmp(&cover, &m_pages.GetCover(), sizeof(cover)) != 0;
    }
    if (!IsAtSelectedPages()) return false;
    if (GetKind() == PageKind::Exception)
        return !SameExceptionMedia(ReadException(), m_pages.GetException(*GetSelectedRow()));
    const InsertRecord& old = m_pages.GetInsert(*GetSelectedRow());
    InsertRecord insert = ReadInsert();
    insert.Page = old.Page;
    return std::memcmp(&insert, &old, sizeof(old)) != 0 &&
           !(insert.Page == 0 && m_pages.HasInsertWithSameMedia(insert));
}

void CFeatureSpecialPages::UpdateButtons() {
    const bool isEnabled = CanEdit();
    const int selected = GetSelectedIndex();
    const auto canSwap = [&](int upper) {
        return upper >= 0 && upper + 1 < static_cast<int>(m_rows.size()) &&
               m_pages.CanSwap(m_rows[upper], m_rows[upper + 1]);
    };
    const struct {
        BYTE id;
        bool can;
    } buttons[] = {
        {kUp, canSwap(selected - 1)},
        {kDown, selected >= 0 && canSwap(selected)},
        {kAdd, CanAdd()},
        {kUpdate, CanUpdate()},
        {kDelete, selected >= 0},
        {kReset, selected >= 0},
    };
    for (const auto& button : buttons) EnableWindow(GetControl(button.id), isEnabled && button.can);
}
