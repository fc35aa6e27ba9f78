// Wide text to narrow and back.
#pragma once

#include <string>
#include <string_view>

#include "platform/types/basic_types.h"

// Both code pages are UTF-8: the ANSI one needs no table of its own, and callers meet texts that
// take more bytes than characters.
inline constexpr UINT CP_ACP = 0;
inline constexpr UINT CP_UTF8 = 65001;

// What can't be converted becomes a replacement character.
std::u16string ToWide(std::string_view text);
std::string ToUtf8(std::u16string_view text);

// Length -1 converts up to the terminator and counts it. Without a buffer the answer is the room
// needed; a buffer that is too small takes the characters that fit, and the answer is 0.
int MultiByteToWideChar(UINT codePage, DWORD flags, const char* text, int length, LPWSTR buffer,
                        int room);
int WideCharToMultiByte(UINT codePage, DWORD flags, LPCWSTR text, int length, char* buffer,
                        int room, const char* defaultCharacter, BOOL* usedDefault);
