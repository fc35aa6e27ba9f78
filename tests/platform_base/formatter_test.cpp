/*
 * Checks how format texts in the Windows style are filled in, with one argument for each row of a
 * table and then with a buffer of fixed size. The rows go straight to FormatArguments, while
 * FormatInto has to answer as well whether the text fitted.
 */
#include <gtest/gtest.h>

#include "platform/text/wide_format.h"

TEST(Formatter, WritesEachConversion) {
    const struct {
        std::u16string_view format;
        FormatArgument argument;
        std::u16string_view text;
    } rows[] = {
        {u"<%s>", u"é 漢", u"<é 漢>"},
        {u"<%s>", LPCWSTR{nullptr}, u"<(null)>"},
        {u"from %-20s|", u"Duplex", u"from Duplex              |"},
        {u"%-3s|", u"longer", u"longer|"},
        {u"%c:\\", u'c', u"c:\\"},
        {u"100 %% of %d", 5, u"100 % of 5"},
        {u"%d", INT32_MIN, u"-2147483648"},
        {u"VALUE=%ld", 0x1'0000'0007, u"VALUE=7"},
        {u"%u", -1, u"4294967295"},
        {u"%hd", 0x1FFFF, u"-1"},
        {u"%hu", 0x1FFFF, u"65535"},
        {u"%I64d", INT64_MIN, u"-9223372036854775808"},
        {u"%I64u", ~0ULL, u"18446744073709551615"},
        {u"%.4d", 7, u"0007"},
        {u"%.2d", -3, u"-03"},
        {u"%04d", -3, u"-003"},
        {u"%02u", 123, u"123"},
        {u"%5d|", 42, u"   42|"},
        {u"%f", 2.5, u"2.500000"},
        {u"%x", 0xABCDEF, u"abcdef"},
        {u"%.8x", reinterpret_cast<void*>(0x7FFF'0000'12AB), u"000012ab"},
        {u"%0.2x", 0xA, u"0a"},
        {u"%.2X", 0xAB, u"AB"},
        {u"0x%.8p", reinterpret_cast<void*>(0x12AB), u"0x000012AB"},
        {u"%.8p", reinterpret_cast<void*>(0x7FFF'0000'12AB), u"7FFF000012AB"},
        // What the format gets wrong can be seen, and does no harm.
        {u"%d and %s", 1, u"1 and %s"},
        {u"%q %d", 1, u"%q 1"},
        {u"%d%", 1, u"1%"},
        {u"%s", 12, u"12"},
        {u"%d", u"text", u"text"},
    };
    // The conversion decides how much of a number counts: %hd keeps the low 16 bits of 0x1FFFF,
    // which are FFFF, so -1. A precision adds zeros but never cuts, as 7FFF000012AB shows.
    for (const auto& row : rows) EXPECT_EQ(FormatArguments(row.format, {row.argument}), row.text);
}

TEST(Formatter, AnswersWhenATextDoesNotFit) {
    WCHAR buffer[6] = u"-----";
    EXPECT_TRUE(FormatInto(buffer, u"%s%d", u"abc", 12));
    EXPECT_EQ(std::u16string_view(buffer), u"abc12");
    // Six characters leave no room for the closing zero in a buffer of six. It is then emptied,
    // not filled with part of the text.
    EXPECT_FALSE(FormatInto(buffer, u"%s%d", u"abc", 123));
    EXPECT_EQ(std::u16string_view(buffer), u"");
}
