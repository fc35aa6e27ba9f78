// EDIT: text that the user types, on one line or several.
#pragma once

#include <string>

#include "platform/types/basic_types.h"

inline constexpr DWORD ES_MULTILINE = 0x4;
inline constexpr DWORD ES_PASSWORD = 0x20;
inline constexpr DWORD ES_AUTOVSCROLL = 0x40;
inline constexpr DWORD ES_AUTOHSCROLL = 0x80;
inline constexpr DWORD ES_READONLY = 0x800;

inline constexpr UINT EM_GETSEL = 0xB0;
inline constexpr UINT EM_SETSEL = 0xB1;
inline constexpr UINT EM_SCROLLCARET = 0xB7;
inline constexpr UINT EM_LIMITTEXT = 0xC5;  // binds typing and pasting only; 0 is no limit
inline constexpr UINT EM_SETREADONLY = 0xCF;
inline constexpr UINT EM_GETLIMITTEXT = 0xD5;
inline constexpr UINT EM_SHOWBALLOONTIP = 0x1503;
inline constexpr UINT EM_HIDEBALLOONTIP = 0x1504;

// A single line sends EN_UPDATE and EN_CHANGE for every text it is given, also for an equal one
// and also from code. Several lines send them for the user's changes only.
inline constexpr WORD EN_SETFOCUS = 0x100;
inline constexpr WORD EN_CHANGE = 0x300;
inline constexpr WORD EN_UPDATE = 0x400;

struct EDITBALLOONTIP {
    DWORD cbStruct;
    LPCWSTR pszTitle;
    LPCWSTR pszText;
    INT ttiIcon;
};
static_assert(sizeof(EDITBALLOONTIP) == 32);

// Hides the text cursor of an edit until the edit gets the focus again.
BOOL HideCaret(HWND edit);

// The balloon that an edit shows until the next key; null without one.
struct BalloonTip {
    std::u16string title;
    std::u16string text;
    int icon = 0;
};
const BalloonTip* ShownBalloonTip(HWND edit);
