// Bytes as base64 text, in the form in which tickets and preset files hold them.
#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

#include "platform/types/basic_types.h"

// The characters of whole 3-byte groups stand in lines of 76, each full line ends with CR LF, and
// the last, partial group with its "=" follows without a break.
std::string EncodeBase64(const void* bytes, std::size_t size);

// Skips every character outside the alphabet.
std::vector<BYTE> DecodeBase64(std::string_view text);
