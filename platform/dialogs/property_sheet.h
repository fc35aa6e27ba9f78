// Property sheets: a window with tabs, one page behind each, and OK, Cancel, Apply and Help.
#pragma once

#include "platform/dialogs/dialog_window.h"
#include "platform/windows/messages.h"

struct PROPSHEETPAGEW;

// Asked when a page's handle or window is made and when the handle goes.
using LPFNPSPCALLBACKW = UINT (*)(HWND window, UINT message, PROPSHEETPAGEW* page);
inline constexpr UINT PSPCB_ADDREF = 0;
inline constexpr UINT PSPCB_RELEASE = 1;
inline constexpr UINT PSPCB_CREATE = 2;  // the answer 0 refuses the page's window

inline constexpr DWORD PSP_DLGINDIRECT = 0x1;  // pResource is a template in memory
inline constexpr DWORD PSP_USETITLE = 0x8;
inline constexpr DWORD PSP_HASHELP = 0x20;
inline constexpr DWORD PSP_USECALLBACK = 0x80;
inline constexpr DWORD PSP_PREMATURE = 0x400;  // the window is made with the sheet
inline constexpr DWORD PSP_USEFUSIONCONTEXT = 0x4000;

struct PROPSHEETPAGEW {
    DWORD dwSize;
    DWORD dwFlags;
    HINSTANCE hInstance;
    union {
        LPCWSTR pszTemplate;
        const DLGTEMPLATE* pResource;
    };
    HICON hIcon;
    LPCWSTR pszTitle;
    DLGPROC pfnDlgProc;
    LPARAM lParam;
    LPFNPSPCALLBACKW pfnCallback;
    UINT* pcRefParent;
    LPCWSTR pszHeaderTitle;
    LPCWSTR pszHeaderSubTitle;
    HANDLE hActCtx;
};
static_assert(sizeof(PROPSHEETPAGEW) == 96);

inline constexpr DWORD PSH_USEHICON = 0x2;
inline constexpr DWORD PSH_NOAPPLYNOW = 0x80;

struct PROPSHEETHEADERW {
    DWORD dwSize;
    DWORD dwFlags;
    HWND hwndParent;
    HINSTANCE hInstance;
    HICON hIcon;
    LPCWSTR pszCaption;
    UINT nPages;
    UINT nStartPage;
    UINT_PTR reserved;  // keeps the place of a second form of the start page
    HPROPSHEETPAGE* phpage;
    void* pfnCallback;
    void* watermark[3];
};
static_assert(sizeof(PROPSHEETHEADERW) == 96);

// The page is copied, but not its texts and its template: they must outlive the sheet.
HPROPSHEETPAGE CreatePropertySheetPageW(const PROPSHEETPAGEW* page);
// Only for pages that no sheet has taken; a sheet destroys its own.
BOOL DestroyPropertySheetPage(HPROPSHEETPAGE page);

// 1 exactly when OK was pressed and every page agreed, 0 after Cancel, -1 on error.
LONG_PTR PropertySheetW(const PROPSHEETHEADERW* header);

// Notifications to a page, by WM_NOTIFY with a PSHNOTIFY.
struct PSHNOTIFY {
    NMHDR hdr;
    LPARAM lParam;  // with PSN_APPLY: 1 for OK, 0 for Apply
};
inline constexpr UINT PSN_SETACTIVE = static_cast<UINT>(-200);
inline constexpr UINT PSN_KILLACTIVE = static_cast<UINT>(-201);
inline constexpr UINT PSN_APPLY = static_cast<UINT>(-202);
inline constexpr UINT PSN_RESET = static_cast<UINT>(-203);
inline constexpr UINT PSN_HELP = static_cast<UINT>(-205);
inline constexpr UINT PSN_WIZBACK = static_cast<UINT>(-206);
inline constexpr UINT PSN_WIZNEXT = static_cast<UINT>(-207);
inline constexpr UINT PSN_WIZFINISH = static_cast<UINT>(-208);
inline constexpr UINT PSN_QUERYCANCEL = static_cast<UINT>(-209);
inline constexpr UINT PSN_GETOBJECT = static_cast<UINT>(-210);
inline constexpr UINT PSN_TRANSLATEACCELERATOR = static_cast<UINT>(-212);
inline constexpr UINT PSN_QUERYINITIALFOCUS = static_cast<UINT>(-213);

inline constexpr LRESULT PSNRET_NOERROR = 0;
inline constexpr LRESULT PSNRET_INVALID = 1;
inline constexpr LRESULT PSNRET_INVALID_NOCHANGEPAGE = 2;

// Messages to the sheet.
inline constexpr UINT PSM_SETCURSEL = 0x465;
inline constexpr UINT PSM_REMOVEPAGE = 0x466;
inline constexpr UINT PSM_ADDPAGE = 0x467;
inline constexpr UINT PSM_CHANGED = 0x468;  // enables Apply for the whole sheet
inline constexpr UINT PSM_CANCELTOCLOSE = 0x46B;
inline constexpr UINT PSM_QUERYSIBLINGS = 0x46C;
inline constexpr UINT PSM_UNCHANGED = 0x46D;  // greys Apply for the whole sheet
inline constexpr UINT PSM_APPLY = 0x46E;
inline constexpr UINT PSM_PRESSBUTTON = 0x471;
inline constexpr UINT PSM_GETTABCONTROL = 0x474;
inline constexpr UINT PSM_GETCURRENTPAGEHWND = 0x476;
inline constexpr UINT PSM_SETTITLEW = 0x478;
inline constexpr UINT PSM_HWNDTOINDEX = 0x481;
inline constexpr UINT PSM_INDEXTOHWND = 0x482;
inline constexpr UINT PSM_PAGETOINDEX = 0x483;
inline constexpr UINT PSM_INDEXTOPAGE = 0x484;

inline constexpr DWORD PSH_PROPTITLE = 0x1;  // PSM_SETTITLEW: "Properties for …"

inline constexpr WPARAM PSBTN_OK = 3;
inline constexpr WPARAM PSBTN_APPLYNOW = 4;
inline constexpr WPARAM PSBTN_CANCEL = 5;
inline constexpr WPARAM PSBTN_HELP = 6;

// Ids of the sheet's own children, beside IDOK, IDCANCEL and IDHELP.
inline constexpr int ID_APPLY_NOW = 0x3021;
inline constexpr int kSheetTabControl = 0x3020;
