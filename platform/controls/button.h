// BUTTON: push buttons, check boxes, radio buttons and group boxes.
#pragma once

#include "platform/types/basic_types.h"

// Kinds, the low four bits of the style.
inline constexpr DWORD BS_PUSHBUTTON = 0x0;
inline constexpr DWORD BS_DEFPUSHBUTTON = 0x1;
inline constexpr DWORD BS_AUTOCHECKBOX = 0x3;
inline constexpr DWORD BS_GROUPBOX = 0x7;
inline constexpr DWORD BS_AUTORADIOBUTTON = 0x9;
inline constexpr DWORD BS_TYPEMASK = 0xF;
inline constexpr DWORD BS_MULTILINE = 0x2000;

inline constexpr UINT BM_GETCHECK = 0xF0;
inline constexpr UINT BM_SETCHECK = 0xF1;  // notifies nobody
inline constexpr UINT BM_GETSTATE = 0xF2;
inline constexpr UINT BM_SETSTYLE = 0xF4;
inline constexpr UINT BM_CLICK = 0xF5;
inline constexpr UINT BCM_GETIDEALSIZE = 0x1601;
inline constexpr UINT BCM_SETIMAGELIST = 0x1602;
inline constexpr UINT BCM_SETSHIELD = 0x160C;

inline constexpr WPARAM BST_UNCHECKED = 0;
inline constexpr WPARAM BST_CHECKED = 1;
inline constexpr WPARAM BST_PUSHED = 4;
inline constexpr WPARAM BST_FOCUS = 8;

// The only notification that a button sends: handlers react to any code.
inline constexpr WORD BN_CLICKED = 0;

// Pictures of a push button: one for all states, or six in the order normal, hot, pressed,
// disabled, default, hot with a stylus.
struct BUTTON_IMAGELIST {
    HIMAGELIST himl;
    RECT margin;
    UINT uAlign;
};
inline constexpr UINT BUTTON_IMAGELIST_ALIGN_LEFT = 0;
inline constexpr UINT BUTTON_IMAGELIST_ALIGN_RIGHT = 1;
inline constexpr UINT BUTTON_IMAGELIST_ALIGN_CENTER = 4;

// Checks one radio button of a range of ids and unchecks the others.
BOOL CheckRadioButton(HWND dialog, int first, int last, int checked);
