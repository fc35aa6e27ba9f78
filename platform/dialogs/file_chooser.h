// The drawn dialog in which a real person picks a file. For the files of this folder only.
#pragma once

#include <optional>
#include <string>

#include "platform/dialogs/file_dialogs.h"

// The path as picked or typed; nothing for Cancel.
std::optional<std::u16string> ChooseFile(const OPENFILENAMEW& request, bool save);
