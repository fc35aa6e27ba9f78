// Page texts, and what becomes of pages on other paper when more are added.
#include "features/covers/page_ranges.h"

#include <gmock/gmock.h>

#include "platform/text/text_conversion.h"

namespace {

// Ranges come out sorted, with overlapping and adjoining ones joined: "3,3,2-4,5" is 2-5. Reversed
// ends are swapped, a 0 next to a real page becomes 1, and a missing end counts like 0, so "12-"
// is 1-12. Zeros alone and words vanish, and numbers too large stop at 65535.
TEST(PageRanges, AreReadAsPeopleTypeThem) {
    const struct {
        LPCWSTR text;
        std::vector<PageRange> ranges;
    } cases[] = {
        {u"8, 2 - 4,3", {{2, 4}, {8, 8}}},
        {u"3,3,2-4,5", {{2, 5}}},
        {u"7-3", {{3, 7}}},
        {u"0-2", {{1, 2}}},
        {u"5-0", {{1, 5}}},
        {u"12-", {{1, 12}}},
        {u"", {}},
        {u"0,,x,0-0", {}},
        {u"99999999999", {{65535, 65535}}},
    };
    for (const auto& [text, ranges] : cases)
        EXPECT_EQ(ParsePageRanges(text), ranges) << ToUtf8(text);
}

// "3-7a 9b": pages on papers a and b.
ExceptionList ReadExceptions(std::istringstream text) {
    ExceptionList list;
    for (std::string word; text >> word;) {
        int first = 0;
        int last = 0;
        // For "5b" only one number is read, so it serves as the last page too.
        if (std::sscanf(word.c_str(), "%d-%d", &first, &last) < 2) last = first;
        // The code of the letter serves as the paper's type, and Describe turns it back into the
        // letter.
        list.push_back({static_cast<WORD>(word.back()), 0, static_cast<WORD>(first),
                        static_cast<WORD>(last), 0});
    }
    return list;
}

std::string Describe(const ExceptionList& exceptions) {
    std::string text;
    for (const ExceptionRecord& exception : exceptions) {
        if (!text.empty()) text += ' ';
        text += std::to_string(exception.FirstPage);
        if (exception.LastPage != exception.FirstPage)
            text += '-' + std::to_string(exception.LastPage);
        text += static_cast<char>(exception.Type);
    }
    return text;
}

// The added range takes its pages from the others: 3-7a with 5b becomes 3-4a 5b 6-7a. Neighbours
// on the same paper join, and a record that ends before it starts is dropped.
TEST(PageRanges, EveryPageHasOnePaper) {
    const struct {
        const char* before;
        const char* added;
        const char* after;
    } cases[] = {
        {"", "2-9a", "2-9a"},
        {"3-7a", "5b", "3-4a 5b 6-7a"},
        {"3-7a", "5a", "3-7a"},
        {"3-7a", "8a", "3-8a"},
        {"3-7a", "8b", "3-7a 8b"},
        {"5-7a", "4a", "4-7a"},
        {"2a 4b 6a", "3-5a", "2-6a"},
        {"2-3a 5-9b", "3-5c", "2a 3-5c 6-9b"},
        {"9-3a 65530-65535b", "65535a", "65530-65534b 65535a"},  // as a ticket can say it
    };
    for (const auto& [before, added, after] : cases) {
        ExceptionList list = ReadExceptions(std::istringstream(before));
        AddExceptionRange(list, ReadExceptions(std::istringstream(added)).front());
        EXPECT_EQ(Describe(list), after) << before << " + " << added;
    }
}

}  // namespace
