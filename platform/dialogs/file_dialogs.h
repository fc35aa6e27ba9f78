// The dialogs that ask for a file to open or to save.
#pragma once

#include <optional>
#include <string>

#include "platform/types/basic_types.h"

inline constexpr DWORD OFN_OVERWRITEPROMPT = 0x2;
inline constexpr DWORD OFN_HIDEREADONLY = 0x4;
inline constexpr DWORD OFN_FILEMUSTEXIST = 0x1000;

struct OPENFILENAMEW {
    DWORD lStructSize;
    HWND hwndOwner;
    HINSTANCE hInstance;
    LPCWSTR lpstrFilter;  // pairs of text and pattern, ended by two zeros
    LPWSTR lpstrCustomFilter;
    DWORD nMaxCustFilter;
    DWORD nFilterIndex;
    LPWSTR lpstrFile;
    DWORD nMaxFile;
    LPWSTR lpstrFileTitle;
    DWORD nMaxFileTitle;
    LPCWSTR lpstrInitialDir;
    LPCWSTR lpstrTitle;
    DWORD Flags;
    WORD nFileOffset;  // where the name begins behind its folder
    WORD nFileExtension;
    LPCWSTR lpstrDefExt;
    LPARAM lCustData;
    void* lpfnHook;
    LPCWSTR lpTemplateName;
    void* pvReserved;
    DWORD dwReserved;
    DWORD FlagsEx;
};
static_assert(sizeof(OPENFILENAMEW) == 152);

// False when the user cancels.
BOOL GetOpenFileNameW(OPENFILENAMEW* request);
BOOL GetSaveFileNameW(OPENFILENAMEW* request);

// Answers file dialogs in place of a drawn one. A path is tested against the request's flags as if
// the user had typed it; nothing is Cancel.
class FileDialogAnswers {
public:
    virtual ~FileDialogAnswers() = default;
    virtual std::optional<std::u16string> Answer(const OPENFILENAMEW& request, bool save) = 0;
};
// Gives back the source that stood before; the caller keeps the ownership of both.
FileDialogAnswers* SetFileDialogAnswers(FileDialogAnswers* answers);
