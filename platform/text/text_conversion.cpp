/*
 * Converts between UTF-8 and UTF-16 one character at a time: a TakeCharacter overload reads a code
 * point off the front of the text, and an Append overload writes it in the other form. Malformed
 * input never stops a conversion but turns into U+FFFD. ToWide and ToUtf8 convert whole strings,
 * while the two platform calls share Convert, which adds the rules for buffers and lengths.
 */
#include "platform/text/text_conversion.h"

#include <algorithm>
#include <type_traits>

namespace {

constexpr char32_t kReplacement = 0xFFFD;

bool IsHighHalf(WCHAR unit) {
    return unit >= 0xD800 && unit < 0xDC00;
}
bool IsLowHalf(WCHAR unit) {
    return unit >= 0xDC00 && unit < 0xE000;
}

// Takes the next character off the text. Of bytes that are none, as many make one replacement as
// began a possible character.
char32_t TakeCharacter(std::string_view& text) {
    const auto byte = [&text](std::size_t i) { return static_cast<unsigned char>(text[i]); };
    const unsigned char lead = byte(0);
    // The lead byte tells the length. 0 marks bytes that can't begin a character; as at least one
    // byte is always taken, they never match their length and end as a replacement.
    const std::size_t length = lead < 0x80   ? 1
                               : lead < 0xC2 ? 0
                               : lead < 0xE0 ? 2
                               : lead < 0xF0 ? 3
                               : lead < 0xF5 ? 4
                                             : 0;
    // The mask strips the length bits from the lead byte. E2 82 AC starts with 2, then becomes
    // 0x82 and finally 0x20AC.
    char32_t character = length < 2 ? lead : lead & (0x7F >> length);
    std::size_t taken = 1;
    for (; taken < length && taken < text.size() && (byte(taken) & 0xC0) == 0x80; ++taken) {
        // Longer forms than needed, halves of pairs and numbers beyond the last character.
        const bool wrong =
            taken == 1 && ((lead == 0xE0 && byte(1) < 0xA0) || (lead == 0xED && byte(1) >= 0xA0) ||
                           (lead == 0xF0 && byte(1) < 0x90) || (lead == 0xF4 && byte(1) >= 0x90));
        // The second byte isn't taken, so it is read again on its own: ED A0 80 gives three
        // replacements.
        if (wrong) break;
        character = character << 6 | (byte(taken) & 0x3F);
    }
    text.remove_prefix(taken);
    // A character cut short gives one replacement for what was taken: E2 82 before "A" makes one,
    // and "A" is read next.
    return taken == length ? character : kReplacement;
}

char32_t TakeCharacter(std::u16string_view& text) {
    const WCHAR unit = text[0];
    const bool pair = IsHighHalf(unit) && text.size() > 1 && IsLowHalf(text[1]);
    // D83D DE00 gives 0x10000 + 0xF400 + 0x200 = 0x1F600. A half without its partner is replaced
    // alone.
    const char32_t character = pair ? 0x10000 + ((unit - 0xD800) << 10) + (text[1] - 0xDC00)
                               : IsHighHalf(unit) || IsLowHalf(unit) ? kReplacement
                                                                     : unit;
    text.remove_prefix(pair ? 2 : 1);
    return character;
}

void Append(std::u16string& text, char32_t character) {
    if (character < 0x10000) {
        text += static_cast<WCHAR>(character);
        return;
    }
    text += static_cast<WCHAR>(0xD800 + ((character - 0x10000) >> 10));
    // 0x10000 needn't be subtracted here, as its low ten bits are zero.
    text += static_cast<WCHAR>(0xDC00 + (character & 0x3FF));
}

void Append(std::string& text, char32_t character) {
    if (character < 0x80) {
        text += static_cast<char>(character);
        return;
    }
    const int following = character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
    // The shift makes the lead mark C0, E0 or F0 once the cast has cut it to a byte; 0x20AC has
    // two bytes following and starts with E2.
    text += static_cast<char>((0xF0 << (3 - following)) | character >> (6 * following));
    for (int i = following - 1; i >= 0; --i)
        text += static_cast<char>(0x80 | (character >> (6 * i) & 0x3F));
}

// The platform's two calls are one: a text into a buffer, or its size.
template <class From, class To>
int Convert(UINT codePage, const From* text, int length, To* buffer, int room) {
    // Both code pages are treated as UTF-8. Anything else, a null text or a length of 0 answers 0.
    if ((codePage != CP_ACP && codePage != CP_UTF8) || !text || length == 0 || length < -1)
        return 0;
    // With length -1 the closing zero is converted and counted too, so "ab" answers 3; with a
    // given length none is added.
    const std::size_t size = length < 0 ? std::char_traits<From>::length(text) + 1 : length;
    std::basic_string_view<From> rest(text, size);

    std::basic_string<To> result;
    while (!rest.empty()) {
        const std::size_t before = result.size();
        Append(result, TakeCharacter(rest));
        if (room == 0 || result.size() <= static_cast<std::size_t>(room)) continue;
        // When the room runs out, the buffer gets the characters that fit whole, never half of
        // one, and the answer is 0.
        std::copy_n(result.data(), before, buffer);
        return 0;
    }
    if (room != 0) std::ranges::copy(result, buffer);
    return static_cast<int>(result.size());
}

// Most text is ASCII, which looks the same in both forms and goes over in runs.
template <class To, class From>
std::basic_string<To> ConvertWhole(std::basic_string_view<From> text) {
    std::basic_string<To> result;
    result.reserve(text.size());
    while (!text.empty()) {
        // Compared as unsigned, because a plain char may be negative from 0x80 on and would pass
        // for ASCII.
        const auto end = std::ranges::find_if(
            text, [](std::make_unsigned_t<From> unit) { return unit >= 0x80; });
        result.append(text.begin(), end);
        text.remove_prefix(end - text.begin());
        // The run ended at a unit that isn't ASCII, so exactly one character is converted before
        // the next run.
        if (!text.empty()) Append(result, TakeCharacter(text));
    }
    return result;
}

}  // namespace

std::u16string ToWide(std::string_view text) {
    return ConvertWhole<WCHAR>(text);
}
std::string ToUtf8(std::u16string_view text) {
    return ConvertWhole<char>(text);
}

int MultiByteToWideChar(UINT codePage, DWORD, const char* text, int length, LPWSTR buffer,
                        int room) {
    // Without a buffer the room counts as 0, which makes Convert only measure.
    return Convert(codePage, text, length, buffer, buffer ? room : 0);
}

int WideCharToMultiByte(UINT codePage, DWORD, LPCWSTR text, int length, char* buffer, int room,
                        const char*, BOOL*) {
    return Convert(codePage, text, length, buffer, buffer ? room : 0);
}
