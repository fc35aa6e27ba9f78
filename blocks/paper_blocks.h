// Papers in settings: a size with its form name, where it prints, and what a tray holds.
#pragma once

#include "platform/types/basic_types.h"

// Paper values that stand for no standard size.
inline constexpr WORD kFreeCustomPaper = 256;           // its size stands in the record itself
inline constexpr WORD kUserCustomPaper = 0x7000;        // + n: the user's stored papers
inline constexpr WORD kDeviceCustomPaper = 0x8000;      // + n: those stored for the device
inline constexpr WORD kEditCustomPapersEntry = 0xFFFF;  // "Edit…" in a list, never stored

// Fields at even places need no padding: with an alignment of two bytes, the records have their
// stored layout and texts can still be read in place. The other files' records do the same.
#pragma pack(push, 2)

// Also the form in which custom papers are stored. Lengths are tenths of a millimetre.
struct PaperSizeData {
    WORD Value;
    WORD Length;
    WORD Width;
    WCHAR Name[32];
    WORD Inch;  // 1: the size is shown and edited in inches
};
static_assert(sizeof(PaperSizeData) == 72);

// What one tray holds. Settings keep any number of these; the first one of a tray counts.
struct AdvancedTrayOptionEntry {
    WORD Source;
    WORD Size;  // kAnyPaper: not fixed
    WORD Type;  // kAnyPaper: not fixed
    WORD ShortEdgeFeed;
};
static_assert(sizeof(AdvancedTrayOptionEntry) == 8);

#pragma pack(pop)

inline constexpr WORD kAnyPaper = 0xFFFF;

// Where a paper prints, in dots of 1/300 inch. Passed between host and driver, never stored.
struct PaperGeometry {
    SHORT Left;
    SHORT Top;
    SHORT Right;
    SHORT Bottom;
    SHORT StartX;
    SHORT StartY;
    SHORT Width;
    SHORT Height;
    WCHAR Name[32];
    bool Metric;  // the paper is defined in whole millimetres
};

// Tenths of a millimetre from dots of 1/300 inch. A metric paper measures whole millimetres.
constexpr int TenthsFromDots(int dots, bool metric) {
    const int tenths = (dots * 254 + 150) / 300;
    return metric ? (tenths + 5) / 10 * 10 : tenths;
}

constexpr int DotsFromTenths(int tenths) {
    return (tenths * 300 + 127) / 254;
}
