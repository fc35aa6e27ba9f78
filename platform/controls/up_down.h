// msctls_updown32: the two arrows beside a number. They report what the user wants and never write
// the number themselves.
#pragma once

#include "platform/windows/messages.h"

inline constexpr DWORD UDS_ALIGNRIGHT = 0x4;
inline constexpr DWORD UDS_AUTOBUDDY = 0x10;  // takes the edit made just before and narrows it
inline constexpr DWORD UDS_ARROWKEYS = 0x20;

inline constexpr UINT UDM_SETRANGE = 0x465;
inline constexpr UINT UDM_SETPOS = 0x467;
inline constexpr UINT UDM_GETPOS = 0x468;
inline constexpr UINT UDM_GETBUDDY = 0x46A;
inline constexpr UINT UDM_SETRANGE32 = 0x46F;

// Before a move. The answer 0 lets the control move its own position, any other doesn't.
inline constexpr UINT UDN_DELTAPOS = static_cast<UINT>(-722);
struct NMUPDOWN {
    NMHDR hdr;
    int iPos;
    int iDelta;  // +1 is up
};
