// The platform's basic types: fixed widths, UTF-16 text and handles.
#pragma once

#include <cstddef>
#include <cstdint>

using BYTE = std::uint8_t;
using UCHAR = std::uint8_t;
using WORD = std::uint16_t;
using USHORT = std::uint16_t;
using SHORT = std::int16_t;
using DWORD = std::uint32_t;
using UINT = std::uint32_t;
using ULONG = std::uint32_t;
using LONG = std::int32_t;
using INT = std::int32_t;
using BOOL = std::int32_t;
using HRESULT = std::int32_t;
using COLORREF = DWORD;
using ATOM = WORD;

using LONGLONG = std::int64_t;
using ULONGLONG = std::uint64_t;
using LONG_PTR = std::int64_t;
using ULONG_PTR = std::uint64_t;
using DWORD_PTR = std::uint64_t;
using UINT_PTR = std::uint64_t;
using SIZE_T = std::uint64_t;

using WPARAM = UINT_PTR;
using LPARAM = LONG_PTR;
using LRESULT = LONG_PTR;

using WCHAR = char16_t;
using LPWSTR = WCHAR*;
using LPCWSTR = const WCHAR*;

inline constexpr BOOL TRUE = 1;
inline constexpr BOOL FALSE = 0;

// Handles are never dereferenced outside the layer. Those that code could mix up have types of
// their own; drawing objects share one, because SelectObject takes them all.
using HANDLE = void*;
using HWND = struct WindowHandle*;
using HINSTANCE = struct ModuleHandle*;
using HMODULE = HINSTANCE;
using HDC = struct DeviceContextHandle*;
using HICON = struct IconHandle*;
using HCURSOR = HICON;
using HIMAGELIST = struct ImageListHandle*;
using HHOOK = struct HookHandle*;
using HKEY = struct RegistryKeyHandle*;
using HMENU = struct MenuHandle*;
using HPROPSHEETPAGE = struct PropertySheetPageHandle*;
using HGDIOBJ = void*;
using HBITMAP = HGDIOBJ;
using HBRUSH = HGDIOBJ;
using HPEN = HGDIOBJ;
using HFONT = HGDIOBJ;
using HGLOBAL = HANDLE;

inline const HANDLE INVALID_HANDLE_VALUE = reinterpret_cast<HANDLE>(~std::uintptr_t{0});
inline constexpr DWORD MAX_PATH = 260;

constexpr WORD LOWORD(ULONG_PTR value) {
    return static_cast<WORD>(value & 0xFFFF);
}
constexpr WORD HIWORD(ULONG_PTR value) {
    return static_cast<WORD>((value >> 16) & 0xFFFF);
}
constexpr DWORD MAKELONG(ULONG_PTR low, ULONG_PTR high) {
    return static_cast<DWORD>((low & 0xFFFF) | ((high & 0xFFFF) << 16));
}
constexpr LPARAM MAKELPARAM(ULONG_PTR low, ULONG_PTR high) {
    return static_cast<LPARAM>(MAKELONG(low, high));
}

struct POINT {
    LONG x;
    LONG y;
};

struct SIZE {
    LONG cx;
    LONG cy;
};

struct RECT {
    LONG left;
    LONG top;
    LONG right;
    LONG bottom;
};
