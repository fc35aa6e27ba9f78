// SysDateTimePick32: a date or a time, stepped field by field.
#pragma once

#include "platform/types/structures.h"

inline constexpr DWORD DTS_UPDOWN = 0x1;
inline constexpr DWORD DTS_TIMEFORMAT = 0x9;
inline constexpr DWORD DTS_RIGHTALIGN = 0x20;

inline constexpr UINT DTM_GETSYSTEMTIME = 0x1001;
inline constexpr UINT DTM_SETSYSTEMTIME =
    0x1002;  // refuses moments that don't exist, such as zeros
inline constexpr UINT DTM_GETRANGE = 0x1003;
inline constexpr UINT DTM_SETRANGE = 0x1004;

inline constexpr WPARAM GDT_VALID = 0;
inline constexpr WPARAM GDTR_MIN = 1;
inline constexpr WPARAM GDTR_MAX = 2;
