// The print system's common property-sheet UI: it asks a driver's callback for pages, runs them as
// one sheet and tells the callback how it ended.
#pragma once

#include "platform/types/basic_types.h"

// Functions that the callback calls while it handles a reason. The first arguments are the sheet's
// handle and one of CPSFUNC_….
using PFNCOMPROPSHEET = LONG_PTR (*)(HANDLE sheet, UINT function, LPARAM first, LPARAM second);
inline constexpr UINT CPSFUNC_ADD_HPROPSHEETPAGE = 0;  // gives back the engine's handle of the page
inline constexpr UINT CPSFUNC_DELETE_HCOMPROPSHEET = 6;
inline constexpr UINT CPSFUNC_SET_HSTARTPAGE = 7;
inline constexpr UINT CPSFUNC_SET_RESULT = 9;

inline constexpr DWORD_PTR CPSUI_CANCEL = 2;
inline constexpr DWORD_PTR CPSUI_OK = 1;

// Why the callback is called.
inline constexpr WORD PROPSHEETUI_REASON_INIT = 0;
inline constexpr WORD PROPSHEETUI_REASON_GET_INFO_HEADER = 1;
inline constexpr WORD PROPSHEETUI_REASON_DESTROY = 2;
inline constexpr WORD PROPSHEETUI_REASON_SET_RESULT = 3;
inline constexpr WORD PROPSHEETUI_REASON_GET_ICON = 4;

// Lives from INIT to DESTROY; UserData and Result are the callback's.
struct PROPSHEETUI_INFO {
    WORD cbSize;
    WORD Version;
    WORD Flags;
    WORD Reason;
    HANDLE hComPropSheet;
    PFNCOMPROPSHEET pfnComPropSheet;
    LPARAM lParamInit;
    DWORD_PTR UserData;
    DWORD_PTR Result;
};

inline constexpr WORD PSUIHDRF_NOAPPLYNOW = 0x2;
inline constexpr WORD PSUIHDRF_USEHICON = 0x8;

struct PROPSHEETUI_INFO_HEADER {
    WORD cbSize;
    WORD Flags;
    LPWSTR pTitle;
    HWND hWndParent;
    HINSTANCE hInst;
    HICON hIcon;
};
static_assert(sizeof(PROPSHEETUI_INFO_HEADER) == 40);

struct PROPSHEETUI_GETICON_INFO {
    WORD cbSize;
    WORD Flags;
    WORD cxIcon;
    WORD cyIcon;
    HICON hIcon;
};

struct SETRESULT_INFO {
    WORD cbSize;
    WORD wReserved;
    HANDLE hSetResult;
    LRESULT Result;
};

using PFNPROPSHEETUI = LONG (*)(PROPSHEETUI_INFO* info, LPARAM parameter);

// Runs the sheet of a callback. The parameter is the document's or the device's header. Gives back
// 1 when a sheet was shown, 0 or below when the callback refused at INIT; result gets CPSUI_OK or
// CPSUI_CANCEL. DESTROY comes in every case. The title is the sheet's unless the callback gives
// another; the icons that the callback gives are ended with the sheet.
LONG CommonPropertySheetUIW(HWND owner, PFNPROPSHEETUI callback, LPARAM parameter, DWORD* result,
                            LPCWSTR title = nullptr);
