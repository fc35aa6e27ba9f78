/*
 * Asks the system for an error's text; the system allocates the buffer, which is copied into a
 * string and then given back with LocalFree.
 */
#include "core/error_text.h"

#include "platform/machine/last_error.h"
#include "platform/machine/memory.h"

std::u16string GetSystemErrorText(DWORD code) {
    LPWSTR buffer = nullptr;
    const DWORD length =
        FormatMessageW(FORMAT_MESSAGE_ALLOCATE_BUFFER | FORMAT_MESSAGE_FROM_SYSTEM, nullptr, code,
                       0, reinterpret_cast<LPWSTR>(&buffer), 0, nullptr);
    if (length == 0) return {};
    std::u16string text(buffer, length);
    LocalFree(buffer);
    return text;
}
