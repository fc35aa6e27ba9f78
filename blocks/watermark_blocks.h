// What is laid over or under the pages, and jobs that become a form file.
#pragma once

#include "platform/types/basic_types.h"

inline constexpr WORD kWatermarkBold = 1;
inline constexpr WORD kWatermarkItalic = 2;

enum OverlayMode : WORD { kOverlayNone = 0, kOverlayLoad = 1, kOverlayCreate = 2 };

#pragma pack(push, 2)

// No text: no watermark.
struct WatermarkData {
    WORD FontSize;  // points
    SHORT Angle;    // degrees
    WORD FirstPageOnly;
    WORD Style;  // kWatermarkBold, kWatermarkItalic
    COLORREF Color;
    WCHAR Text[257];  // typed by the user, or the key of a predefined watermark
    WCHAR Face[33];
    WORD CharSet;
};
static_assert(sizeof(WatermarkData) == 594);

struct OverlayData {
    WORD Mode;
    WORD Confirm;  // ask before each job; only when loading
    WCHAR Path[260];
};
static_assert(sizeof(OverlayData) == 524);

// The start of an overlay file: the paper that it was made for.
struct OverlayFileHeader {
    DWORD Magic;
    SHORT PaperSize;
    SHORT Orientation;
    SHORT PrintQuality;
    BYTE Unread[18];
};
static_assert(sizeof(OverlayFileHeader) == 28);

struct OutputFormData {
    WORD Mode;  // 0: print
    WCHAR Path[260];
};
static_assert(sizeof(OutputFormData) == 522);

#pragma pack(pop)

inline constexpr DWORD kOverlayFileMagic = 0x314C564F;  // "OVL1" in the file
