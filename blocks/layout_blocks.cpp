/*
 * Turns stored layout numbers into values that are fit for use. The Known functions keep a number
 * that is in range and replace others, mostly through Within. PagesPerSide and PosterSheets pass
 * their index through these before they touch a table, so no stored number reads past its end. The
 * Find functions go the other way, from a count to its index.
 */
#include "blocks/layout_blocks.h"

#include <algorithm>
#include <iterator>
#include <span>

namespace {

// What a new printer starts with takes the place of a value that no list offers.
constexpr WORD kDefaultPagesPerSideIndex = 1;
constexpr WORD kDefaultPosterIndex = 1;

// The last value itself is still allowed.
constexpr WORD Within(WORD value, WORD last, WORD fallback) {
    return value <= last ? value : fallback;
}

// A count that isn't in the table has no index: 9 pages per side give 4, but 3 give nothing.
std::optional<WORD> FindIndex(std::span<const WORD> counts, int count) {
    const auto found = std::find(counts.begin(), counts.end(), count);
    if (found == counts.end()) return std::nullopt;
    return static_cast<WORD>(found - counts.begin());
}

}  // namespace

WORD PagesPerSide(WORD index) {
    // Index 3 gives 6 pages; index 6 is past the end, becomes 1 and gives 2.
    return kPagesPerSide[KnownPagesPerSideIndex(index)];
}
WORD PosterSheets(WORD index) {
    return kPosterSheets[KnownPosterIndex(index)];
}

std::optional<WORD> FindPagesPerSideIndex(int pages) {
    return FindIndex(kPagesPerSide, pages);
}
std::optional<WORD> FindPosterIndex(int sheets) {
    return FindIndex(kPosterSheets, sheets);
}

WORD KnownLayoutType(WORD type) {
    return Within(type, kLayoutPreformattedBooklet, kLayoutSinglePage);
}

WORD KnownPagesPerSideIndex(WORD index) {
    return Within(index, std::size(kPagesPerSide) - 1, kDefaultPagesPerSideIndex);
}

WORD KnownPageOrder(WORD order) {
    return Within(order, kOrderUp, kOrderRightThenDown);
}

WORD KnownPosterIndex(WORD index) {
    return Within(index, std::size(kPosterSheets) - 1, kDefaultPosterIndex);
}

// These two count upwards in what is done to the sheets: more than the most is the most.
WORD KnownFoldMethod(WORD method) {
    return Within(method, kFoldInSets, kFoldInSets);
}
WORD KnownBookletFinishing(WORD finishing) {
    return Within(finishing, kBookletFoldStitch, kBookletFoldStitch);
}

WORD KnownDuplexMode(WORD mode) {
    return Within(mode, kDuplexPrinterDefault, kDuplexOff);
}
WORD KnownOrientation(WORD orientation) {
    // Anything but portrait counts as landscape, 0 included.
    return orientation == kPortrait ? kPortrait : kLandscape;
}
WORD KnownRotation(WORD rotation) {
    return rotation == 90 || rotation == 180 ? rotation : 0;
}
