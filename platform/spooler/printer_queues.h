// Printer queues and the handles by which programs use them.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/types/structures.h"

// One queue. The printer's host makes them; tests change their fields while they are in use.
struct PrinterQueue {
    std::u16string name;
    std::u16string port;
    std::vector<BYTE> devMode;  // stored settings with their private part; empty: none
    bool mayWrite = true;       // whether the user may change the printer's own settings
};

// Takes the place of a queue of the same name. Names match without case.
PrinterQueue& AddPrinterQueue(PrinterQueue queue);
PrinterQueue* FindPrinterQueue(std::u16string_view name);
void RemovePrinterQueue(std::u16string_view name);

struct PRINTER_DEFAULTSW {
    LPWSTR pDatatype;
    DEVMODEW* pDevMode;
    DWORD DesiredAccess;
};
inline constexpr DWORD PRINTER_ACCESS_ADMINISTER = 0x00004;
inline constexpr DWORD PRINTER_ACCESS_USE = 0x00008;
inline constexpr DWORD PRINTER_READ = 0x20008;
inline constexpr DWORD PRINTER_ALL_ACCESS = 0xF000C;

inline constexpr DWORD ERROR_INSUFFICIENT_BUFFER = 122;
inline constexpr DWORD ERROR_INVALID_PRINTER_NAME = 1801;

// Without defaults the printer is opened for reading. On failure the handle is null.
BOOL OpenPrinterW(LPCWSTR name, HANDLE* printer, const PRINTER_DEFAULTSW* defaults);
BOOL ClosePrinter(HANDLE printer);

// Levels 2 (PRINTER_INFO_2W) and 5 (PRINTER_INFO_5W). One block holds the record and all it points
// to. Too small a buffer, or none, fails and tells the needed size.
BOOL GetPrinterW(HANDLE printer, DWORD level, BYTE* info, DWORD size, DWORD* needed);
