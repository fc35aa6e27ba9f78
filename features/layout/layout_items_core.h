// What the lists of the page layout offer: items of their controls, by the value that settings
// hold.
#pragma once

#include <span>
#include <string_view>

using LayoutItems = std::span<const std::u16string_view>;

inline constexpr std::u16string_view kLayoutTypeItems[] = {
    u"SinglePagePerSide", u"MultiplePagePerSide", u"PosterPrinting", u"BookletPrinting",
    u"PreFormattedBookletPrinting"};
inline constexpr std::u16string_view kPagesPerSideItems[] = {u"1", u"2", u"4", u"6", u"9", u"16"};
inline constexpr std::u16string_view kPosterItems[] = {u"", u"Poster2x2", u"Poster3x3",
                                                       u"Poster4x4"};
inline constexpr std::u16string_view kFoldMethodItems[] = {u"AllPagesAtOnce", u"DivideInToSets"};
