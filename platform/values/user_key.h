// The random key under which a user's secrets are stored, and its file.
#pragma once

#include <array>
#include <filesystem>
#include <optional>

#include "platform/types/basic_types.h"

using UserKey = std::array<BYTE, 32>;

std::optional<UserKey> MakeUserKey();

// Makes the file, for its user alone, when there is none; processes that do so at the same time end
// with the same key. Nothing when the file can't be made, can't be read or holds no key: it is
// never replaced, since everything that was stored under its key would be lost.
std::optional<UserKey> LoadUserKey(const std::filesystem::path& file);
