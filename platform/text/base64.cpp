/*
 * Turns bytes into base64 in lines of 76 characters and back. Encoding takes three bytes at a
 * time; decoding gathers bits character by character and so needs neither line breaks nor padding.
 */
#include "platform/text/base64.h"

namespace {

constexpr std::string_view kAlphabet =
    "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
// A line of 76 characters holds 57 bytes.
constexpr std::size_t kLineBytes = 76 / 4 * 3;

// 1 to 3 bytes as four characters.
void EncodeGroup(std::string& text, const BYTE* bytes, std::size_t count) {
    // Missing bytes count as zero bits, and count + 1 characters carry data: the single byte 0x41
    // becomes "QQ==".
    DWORD bits = 0;
    for (std::size_t i = 0; i < 3; ++i) bits = bits << 8 | (i < count ? bytes[i] : 0);
    for (std::size_t i = 0; i < 4; ++i)
        text += i <= count ? kAlphabet[bits >> (18 - 6 * i) & 0x3F] : '=';
}

}  // namespace

std::string EncodeBase64(const void* bytes, std::size_t size) {
    const BYTE* from = static_cast<const BYTE*>(bytes);
    const std::size_t whole = size - size % 3;
    std::string text;
    text.reserve((size + 2) / 3 * 4 + size / kLineBytes * 2);
    for (std::size_t i = 0; i < whole; i += 3) {
        EncodeGroup(text, from + i, 3);
        if ((i + 3) % kLineBytes == 0) text += "\r\n";
    }
    if (whole < size) EncodeGroup(text, from + whole, size - whole);
    return text;
}

std::vector<BYTE> DecodeBase64(std::string_view text) {
    std::vector<BYTE> bytes;
    bytes.reserve(text.size() / 4 * 3 + 2);
    DWORD bits = 0;
    int count = 0;
    for (const char character : text) {
        const std::size_t value = kAlphabet.find(character);
        if (value == std::string_view::npos) continue;
        // Old bits run out at the top unharmed, since fewer than 8 are still wanted. For "QQ" 12
        // bits arrive, the upper 8 give 0x41 and the last 4 are dropped.
        bits = bits << 6 | static_cast<DWORD>(value);
        count += 6;
        if (count < 8) continue;
        count -= 8;
        bytes.push_back(static_cast<BYTE>(bits >> count));
    }
    return bytes;
}
