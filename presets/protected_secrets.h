// Passwords and PINs of stored settings. They stand behind the settings, where readers ignore
// bytes, encrypted for the current user: "SEC1", a 32-bit length, and so many protected bytes.
#pragma once

#include <optional>
#include <span>
#include <vector>

#include "blocks/secret_fields.h"

// No bytes where there are no secrets; nothing when they can't be protected.
std::optional<std::vector<BYTE>> ProtectSecrets(const SecretFields& secrets);

// Writes them into the settings. False, with the settings as they were, when there are bytes that
// can't be opened.
bool RestoreSecrets(std::span<const BYTE> bytes, IDevMode* settings);
