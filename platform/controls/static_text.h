// STATIC: texts, icons and bitmaps that nobody edits.
#pragma once

#include "platform/types/basic_types.h"

// Kinds, the low five bits of the style.
inline constexpr DWORD SS_LEFT = 0x0;  // wraps
inline constexpr DWORD SS_CENTER = 0x1;
inline constexpr DWORD SS_RIGHT = 0x2;
inline constexpr DWORD SS_ICON = 0x3;
inline constexpr DWORD SS_BITMAP = 0xE;
inline constexpr DWORD SS_TYPEMASK = 0x1F;

inline constexpr DWORD SS_NOPREFIX = 0x80;  // "&" is a letter like any other
inline constexpr DWORD SS_NOTIFY = 0x100;
inline constexpr DWORD SS_CENTERIMAGE = 0x200;
inline constexpr DWORD SS_EDITCONTROL = 0x2000;
inline constexpr DWORD SS_ENDELLIPSIS = 0x4000;
inline constexpr DWORD SS_WORDELLIPSIS = 0xC000;

// The control takes the size of the picture it is given. It never owns it.
inline constexpr UINT STM_SETICON = 0x170;
inline constexpr UINT STM_GETICON = 0x171;
inline constexpr UINT STM_SETIMAGE = 0x172;
inline constexpr UINT STM_GETIMAGE = 0x173;

// Sent for a click, with SS_NOTIFY only.
inline constexpr WORD STN_CLICKED = 0;
