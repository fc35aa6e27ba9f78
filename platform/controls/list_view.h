// SysListView32: a table with columns, or pictures at places of their own. One row can be selected.
#pragma once

#include "platform/windows/messages.h"

inline constexpr DWORD LVS_ICON = 0x0;
inline constexpr DWORD LVS_REPORT = 0x1;
inline constexpr DWORD LVS_TYPEMASK = 0x3;
inline constexpr DWORD LVS_SINGLESEL = 0x4;
inline constexpr DWORD LVS_SHOWSELALWAYS = 0x8;
inline constexpr DWORD LVS_SORTASCENDING = 0x10;  // insertion finds the place, in any letter case
inline constexpr DWORD LVS_NOSORTHEADER = 0x8000;
inline constexpr DWORD LVS_EX_FULLROWSELECT = 0x20;

inline constexpr UINT LVM_SETIMAGELIST = 0x1003;
inline constexpr UINT LVM_GETITEMCOUNT = 0x1004;
inline constexpr UINT LVM_DELETEITEM = 0x1008;
inline constexpr UINT LVM_DELETEALLITEMS = 0x1009;
inline constexpr UINT LVM_GETNEXTITEM = 0x100C;
inline constexpr UINT LVM_GETITEMRECT = 0x100E;
inline constexpr UINT LVM_ENSUREVISIBLE = 0x1013;
inline constexpr UINT LVM_SETCOLUMNWIDTH = 0x101E;
inline constexpr UINT LVM_SETITEMSTATE = 0x102B;
inline constexpr UINT LVM_GETITEMSTATE = 0x102C;
inline constexpr UINT LVM_SORTITEMS = 0x1030;
inline constexpr UINT LVM_SETITEMPOSITION32 = 0x1031;
inline constexpr UINT LVM_SETEXTENDEDLISTVIEWSTYLE = 0x1036;
inline constexpr UINT LVM_GETEXTENDEDLISTVIEWSTYLE = 0x1037;
inline constexpr UINT LVM_SETCOLUMNORDERARRAY = 0x103A;
inline constexpr UINT LVM_GETCOLUMNORDERARRAY = 0x103B;
inline constexpr UINT LVM_GETITEMW = 0x104B;
inline constexpr UINT LVM_SETITEMW = 0x104C;
inline constexpr UINT LVM_INSERTITEMW = 0x104D;
inline constexpr UINT LVM_INSERTCOLUMNW = 0x1061;
inline constexpr UINT LVM_SETITEMTEXTW = 0x1074;

inline constexpr WPARAM LVSIL_NORMAL = 0;  // pictures of the icon view
inline constexpr WPARAM LVSIL_SMALL = 1;   // pictures before the first column
inline constexpr UINT LVNI_SELECTED = 0x2;

inline constexpr UINT LVIF_TEXT = 0x1;
inline constexpr UINT LVIF_IMAGE = 0x2;
inline constexpr UINT LVIF_PARAM = 0x4;
inline constexpr UINT LVIF_STATE = 0x8;
inline constexpr UINT LVIS_FOCUSED = 0x1;
inline constexpr UINT LVIS_SELECTED = 0x2;

struct LVITEMW {
    UINT mask;
    int iItem;
    int iSubItem;  // the column, for texts
    UINT state;
    UINT stateMask;
    LPWSTR pszText;
    int cchTextMax;
    int iImage;
    LPARAM lParam;
};

inline constexpr UINT LVCF_FMT = 0x1;
inline constexpr UINT LVCF_WIDTH = 0x2;
inline constexpr UINT LVCF_TEXT = 0x4;
inline constexpr int LVCFMT_LEFT = 0;

struct LVCOLUMNW {
    UINT mask;
    int fmt;
    int cx;
    LPWSTR pszText;
    int cchTextMax;
    int iSubItem;
};

// Sent at once, and only when a state bit really changes, whoever changes it: first for the row
// that loses the selection, then for the new one.
inline constexpr UINT LVN_ITEMCHANGED = static_cast<UINT>(-101);
struct NMLISTVIEW {
    NMHDR hdr;
    int iItem;
    int iSubItem;
    UINT uNewState;
    UINT uOldState;
    UINT uChanged;
    POINT ptAction;
    LPARAM lParam;  // the row's data
};

// Gets the data of an earlier and a later row; they change places only for an answer above 0.
using PFNLVCOMPARE = int (*)(LPARAM earlier, LPARAM later, LPARAM value);
