// Message boxes. Whoever stands for the user answers them: a script, or a real person in front of a
// live window.
#pragma once

#include <string>

#include "platform/types/basic_types.h"

inline constexpr UINT MB_OK = 0x0;
inline constexpr UINT MB_OKCANCEL = 0x1;
inline constexpr UINT MB_YESNOCANCEL = 0x3;
inline constexpr UINT MB_YESNO = 0x4;
inline constexpr UINT MB_TYPEMASK = 0xF;
inline constexpr UINT MB_ICONERROR = 0x10;
inline constexpr UINT MB_ICONQUESTION = 0x20;
inline constexpr UINT MB_ICONEXCLAMATION = 0x30;
inline constexpr UINT MB_ICONINFORMATION = 0x40;
inline constexpr UINT MB_ICONMASK = 0xF0;
inline constexpr UINT MB_SYSTEMMODAL = 0x1000;
inline constexpr UINT MB_RTLREADING = 0x100000;
inline constexpr UINT MB_SERVICE_NOTIFICATION = 0x200000;

int MessageBoxW(HWND owner, LPCWSTR text, LPCWSTR caption, UINT type);

struct MessageBoxRequest {
    HWND owner;
    std::u16string text;
    std::u16string caption;
    UINT type;
};

// Answers boxes in place of a drawn one. Without a source, or when it answers 0, the box is drawn
// as a dialog of our own controls.
class MessageBoxAnswers {
public:
    virtual ~MessageBoxAnswers() = default;
    virtual int Answer(const MessageBoxRequest& request) = 0;
};
// Gives back the source that stood before; the caller keeps the ownership of both.
MessageBoxAnswers* SetMessageBoxAnswers(MessageBoxAnswers* answers);
