/*
 * Turns typed page lists into sorted ranges with gaps between them, and fits a new exception range
 * into a list of earlier ones. Both work alike: they collect pieces, sort them by first page and
 * then join neighbours in one pass, which looks only at the last range written.
 */
#include "features/covers/page_ranges.h"

#include <algorithm>
#include <limits>
#include <string>

namespace {

constexpr int kLastPage = std::numeric_limits<WORD>::max();

// 0 for a text that doesn't begin with a number; no page is behind the last one that settings know.
int ReadPage(std::u16string_view text) {
    int page = 0;
    for (const char16_t digit : text) {
        if (digit < u'0' || digit > u'9') break;
        // Capping after each digit keeps long input from overflowing: from 65535 the next step
        // gives 655359 at most.
        page = std::min(page * 10 + (digit - u'0'), kLastPage);
    }
    return page;
}

// A range can be typed backwards, and it can begin before the first page but not end there.
PageRange ReadRange(std::u16string_view piece) {
    const std::size_t dash = piece.find(u'-');
    const int first = ReadPage(piece.substr(0, dash));
    if (dash == piece.npos) return {first, first};
    // The braces make minmax return values. With two plain arguments it would return references,
    // one of them to a temporary that is gone after this line.
    const auto [low, high] = std::minmax({first, ReadPage(piece.substr(dash + 1))});
    // "-5" reads as 0 and 5 and becomes 1 to 5. "0-0" becomes 1 to 0, and its last page of 0 makes
    // the caller drop it.
    return {std::max(low, 1), high};
}

}  // namespace

std::vector<PageRange> ParsePageRanges(std::u16string_view text) {
    std::u16string rest(text);
    std::erase(rest, u' ');
    std::vector<PageRange> pieces;
    for (std::size_t begin = 0; begin <= rest.size();) {
        const std::size_t end = std::min(rest.find(u',', begin), rest.size());
        const PageRange range = ReadRange(std::u16string_view(rest).substr(begin, end - begin));
        if (range.last > 0) pieces.push_back(range);
        begin = end + 1;
    }
    std::ranges::sort(pieces, {}, &PageRange::first);
    std::vector<PageRange> ranges;
    for (const PageRange& piece : pieces) {
        // 5 joins 2-4 because it isn't above 4 + 1. The maximum below keeps 2-9 whole when 3-4
        // follows.
        if (ranges.empty() || piece.first > ranges.back().last + 1)
            ranges.push_back(piece);
        else
            ranges.back().last = std::max(ranges.back().last, piece.last);
    }
    return ranges;
}

bool SameExceptionMedia(const ExceptionRecord& a, const ExceptionRecord& b) {
    return a.Type == b.Type && a.Source == b.Source && a.Duplex == b.Duplex;
}

void AddExceptionRange(ExceptionList& exceptions, const ExceptionRecord& added) {
    ExceptionList parts = {added};
    for (const ExceptionRecord& old : exceptions) {
        ExceptionRecord before = old;
        // With 4-6 added, an old 2-10 leaves 2-3 here and 7-10 below; an old 5 leaves nothing.
        before.LastPage = static_cast<WORD>(std::min<int>(old.LastPage, added.FirstPage - 1));
        if (before.FirstPage <= before.LastPage) parts.push_back(before);
        ExceptionRecord after = old;
        after.FirstPage = static_cast<WORD>(std::max<int>(old.FirstPage, added.LastPage + 1));
        // If the new range ends at 65535, the next page wraps to 0 in a WORD and would pass as a
        // valid start; the first test prevents that.
        if (added.LastPage < old.LastPage && after.FirstPage <= after.LastPage)
            parts.push_back(after);
    }
    std::ranges::stable_sort(
        parts, [](const auto& a, const auto& b) { return a.FirstPage < b.FirstPage; });
    exceptions.clear();
    for (const ExceptionRecord& part : parts) {
        const bool joins = !exceptions.empty() && SameExceptionMedia(exceptions.back(), part) &&
                           exceptions.back().LastPage + 1 == part.FirstPage;
        if (joins)
            exceptions.back().LastPage = part.LastPage;
        else
            exceptions.push_back(part);
    }
}
