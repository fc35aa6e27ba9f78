// Dialog templates in memory, as the driver builds them: the extended form with a font.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/types/basic_types.h"

inline constexpr DWORD DS_3DLOOK = 0x4;
inline constexpr DWORD DS_FIXEDSYS = 0x8;
inline constexpr DWORD DS_SETFONT = 0x40;
inline constexpr DWORD DS_MODALFRAME = 0x80;
inline constexpr DWORD DS_CONTROL = 0x400;

// Begins a template; the rest follows in variable length.
struct DLGTEMPLATE {
    WORD dlgVer;     // 1
    WORD signature;  // 0xFFFF
};

// A template taken apart. Places and sizes are dialog units.
struct DialogItem {
    DWORD exStyle;
    DWORD style;
    SHORT x, y, cx, cy;
    DWORD id;
    std::u16string className;
    std::u16string text;
};
struct DialogTemplate {
    DWORD exStyle;
    DWORD style;
    SHORT x, y, cx, cy;
    std::u16string title;
    int pointSize = 0;  // 0 without DS_SETFONT
    int weight = 0;
    bool italic = false;
    std::u16string face;
    std::vector<DialogItem> items;
};

// Nothing for null or a template of the old form.
std::optional<DialogTemplate> ReadDialogTemplate(const DLGTEMPLATE* bytes);
