/*
 * Checks the platform's text functions: reading numbers from wide text, character classes, case
 * mapping and comparison, conversion between UTF-8 and UTF-16, and Base64. Several tests walk a
 * table of rows with the expected result beside each input. The tests share no state, so they can
 * run in any order.
 */
#include <gtest/gtest.h>

#include "platform/text/base64.h"
#include "platform/text/text_conversion.h"
#include "platform/text/wide_text.h"

TEST(WideText, ReadsNumbers) {
    const struct {
        LPCWSTR text;
        int base;
        LONG number;
        // Units up to the end pointer, with leading blanks and the sign: " \t-12x" gives 2 + 1 + 2
        // = 5. It is 0 where no digit is found, and 1 for "0x", where the zero alone is the
        // number.
        int length;
    } rows[] = {
        {u" \t-12x", 10, -12, 5},
        {u"+7", 10, 7, 2},
        {u"x1", 10, 0, 0},
        {u"", 10, 0, 0},
        {u"--1", 10, 0, 0},
        {u"99999999999", 10, INT32_MAX, 11},
        {u"-99999999999", 10, INT32_MIN, 12},
        {u"0809", 16, 0x809, 4},
        {u"0x1Fg", 16, 0x1F, 4},
        {u"0x", 16, 0, 1},
        {u"١٢", 10, 0, 0},
    };
    for (const auto& row : rows) {
        LPWSTR end = nullptr;
        EXPECT_EQ(wcstol(row.text, &end, row.base), row.number) << ToUtf8(row.text);
        EXPECT_EQ(end - row.text, row.length) << ToUtf8(row.text);
    }
    EXPECT_DOUBLE_EQ(_wtof(u" -1.25mm"), -1.25);
    // The comma ends the number, as the decimal sign is a point.
    EXPECT_DOUBLE_EQ(_wtof(u"1,5"), 1);
}

TEST(WideText, KnowsItsCharacters) {
    const struct {
        WCHAR unit;
        bool digit;
        bool alphanumeric;
        bool printable;
    } rows[] = {
        {u'7', true, true, true},     {u'z', false, true, true},   {u'é', false, true, true},
        {u'Я', false, true, true},    {u'漢', false, true, true},  {u'가', false, true, true},
        {u'٣', false, true, true},    {u'-', false, false, true},  {u' ', false, false, true},
        {u'\n', false, false, false}, {0x85, false, false, false}, {0xA0, false, false, true},
    };
    for (const auto& row : rows) {
        // The answers are compared with a bool, so a yes that is another number than 1 fails.
        EXPECT_EQ(iswdigit(row.unit), row.digit) << int{row.unit};
        EXPECT_EQ(iswalnum(row.unit), row.alphanumeric) << int{row.unit};
        EXPECT_EQ(iswprint(row.unit), row.printable) << int{row.unit};
    }
}

TEST(WideText, MapsAndIgnoresCase) {
    WCHAR path[] = u"C:\\ÄÖ\\Straße ΣЯ İ";
    // Mapping works in place, so a character whose other case needs two units stays as it is, like
    // İ here and ß below.
    EXPECT_EQ(std::u16string_view(CharLowerW(path)), u"c:\\äö\\straße σя İ");
    WCHAR word[] = u"äß ﬁ ı";
    EXPECT_EQ(std::u16string_view(CharUpperW(word)), u"Äß ﬁ ı");

    EXPECT_TRUE(EqualNoCase(u"TRUE", u"true"));
    EXPECT_TRUE(EqualNoCase(u"Größe.TXT", u"GRÖßE.txt"));
    EXPECT_FALSE(EqualNoCase(u"file", u"fıle"));
    EXPECT_LT(CompareNoCase(u"abc", u"ABD"), 0);
    EXPECT_LT(CompareNoCase(u"ab", u"ABC"), 0);
    // Null sorts before the empty text.
    EXPECT_LT(lstrcmpW(nullptr, u""), 0);
}

TEST(WideText, ConvertsBetweenUtf8AndUtf16) {
    const struct {
        std::string_view utf8;
        std::u16string_view wide;
    } rows[] = {
        {"aé漢", u"aé漢"},
        {"\xF0\x9F\x96\xA8", u"\U0001F5A8"},
        {"a\xFFz", u"a\uFFFDz"},
        {"\xE6\xBC", u"\uFFFD"},                  // cut in the middle
        {"\xC0\xAF", u"\uFFFD\uFFFD"},            // a slash in disguise
        {"\xED\xA0\x80", u"\uFFFD\uFFFD\uFFFD"},  // half a pair
    };
    // A valid start that is cut short gives one U+FFFD, other bad bytes give one each: E6 BC
    // becomes one, ED A0 80 three.
    for (const auto& row : rows) EXPECT_EQ(ToWide(row.utf8), row.wide) << row.utf8;
    EXPECT_EQ(ToUtf8(u"é漢\U0001F5A8"), "é漢\U0001F5A8");
    EXPECT_EQ(ToUtf8(std::u16string{u'a', 0xD800, u'b'}), "a\uFFFDb");
}

TEST(WideText, ConvertsIntoBuffers) {
    // CP_ACP works as UTF-8: 1 byte for a, 2 for é, 1 for the terminator that the length -1
    // includes.
    EXPECT_EQ(WideCharToMultiByte(CP_ACP, 0, u"aé", -1, nullptr, 0, nullptr, nullptr), 4);
    char narrow[4] = {'#', '#', '#', '#'};
    // Five bytes are needed and three offered. The second é doesn't fit, so the result is 0 and
    // the marks behind the first é stay.
    EXPECT_EQ(WideCharToMultiByte(CP_ACP, 0, u"éé", -1, narrow, 3, nullptr, nullptr), 0);
    EXPECT_EQ(std::string_view(narrow, 4), "é##");  // whole characters only
    WCHAR wide[3];
    EXPECT_EQ(MultiByteToWideChar(CP_UTF8, 0, "aé", -1, wide, 3), 3);
    EXPECT_EQ(std::u16string_view(wide), u"aé");
    EXPECT_EQ(MultiByteToWideChar(CP_UTF8, 0, "aé", 1, nullptr, 0), 1);
    // Another code page is refused even for plain ASCII.
    EXPECT_EQ(MultiByteToWideChar(1252, 0, "a", -1, wide, 3), 0);
}

TEST(Base64, BreaksFullLinesAndReadsAnything) {
    const struct {
        std::size_t size;
        // 57 bytes make 76 characters, and CR LF follows such a line even at the end: 78. Of 113
        // bytes, 56 are left for the second line, which gets no break: 78 + 76 = 154.
        std::size_t length;
        std::string_view end;
    } rows[] = {{0, 0, ""},
                {1, 4, "AA=="},
                {57, 78, "AAAA\r\n"},
                {58, 82, "\r\nAA=="},
                {113, 154, "AAAAAA="}};
    for (const auto& row : rows) {
        const std::string text = EncodeBase64(std::string(row.size, '\0').data(), row.size);
        EXPECT_EQ(text.size(), row.length);
        EXPECT_TRUE(text.ends_with(row.end)) << text;
        EXPECT_EQ(DecodeBase64(text), std::vector<BYTE>(row.size));
    }
    EXPECT_EQ(EncodeBase64("\xFB\xFF\xFE", 3), "+//+");
    // Blanks, line breaks and the minus are skipped, which leaves the +//+ from above.
    EXPECT_EQ(DecodeBase64(" + /\r\n/-+="), (std::vector<BYTE>{0xFB, 0xFF, 0xFE}));
}
