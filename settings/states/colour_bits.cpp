// Colour values of two bits each, kept in an array of five words.
#include "settings/states/dev_mode_states.h"

namespace {

constexpr int kWords = 5;

// A code is two digits: the word from 1, and the pair of its bits, counted from the high end.
constexpr bool NamesBits(int code) {
    return code > 10 && code / 10 <= kWords;
}

// How far the pair stands from the low end; pairs 0 and 9 lie outside of the word.
constexpr int ShiftOf(int code) {
    return (8 - code % 10) * 2;
}
constexpr bool IsInWord(int code) {
    return code % 10 >= 1 && code % 10 <= 8;
}

}  // namespace

int CDevModeStates::GetFeatureBitCode(DWORD id, bool color) const {
    return GetModelNumber(id, color ? u"COLOR" : u"GRAY");
}

bool CDevModeStates::GetFeatureBits(DWORD id, const WORD* words, WORD* value) {
    const int code = GetFeatureBitCode(id, IsColorOn());
    if (!NamesBits(code)) return false;
    *value = IsInWord(code) ? (words[code / 10 - 1] >> ShiftOf(code)) & 3 : 0;
    return true;
}

// The value counts in both colour modes.
bool CDevModeStates::SetFeatureBits(DWORD id, WORD* words, WORD value) {
    bool any = false;
    for (const bool color : {false, true}) {
        const int code = GetFeatureBitCode(id, color);
        if (!NamesBits(code)) continue;
        any = true;
        if (!IsInWord(code)) continue;
        WORD& word = words[code / 10 - 1];
        word = static_cast<WORD>((word & ~(3 << ShiftOf(code))) | ((value & 3) << ShiftOf(code)));
    }
    return any;
}
