// Pages as people type them, and lists of pages that are printed on other paper.
#pragma once

#include <string_view>
#include <vector>

#include "blocks/cover_blocks.h"

struct PageRange {
    int first;
    int last;

    friend bool operator==(const PageRange&, const PageRange&) = default;
};

// "8, 2-4,3" as 2 to 4 and 8: in order, each page once. What names no page is left out.
std::vector<PageRange> ParsePageRanges(std::u16string_view text);

using ExceptionList = std::vector<ExceptionRecord>;

// Every page has one paper. The new range takes its pages out of those that held them, and
// neighbours that are printed alike become one range.
void AddExceptionRange(ExceptionList& exceptions, const ExceptionRecord& added);
bool SameExceptionMedia(const ExceptionRecord& a, const ExceptionRecord& b);
