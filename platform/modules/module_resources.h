// Pictures and texts that a library holds under numbers.
#pragma once

#include <optional>
#include <vector>

#include "platform/types/basic_types.h"

// A number in the place of a name, as the loaders of pictures take it.
inline LPWSTR MAKEINTRESOURCEW(WORD id) {
    return reinterpret_cast<LPWSTR>(ULONG_PTR{id});
}
inline bool IS_INTRESOURCE(LPCWSTR name) {
    return reinterpret_cast<ULONG_PTR>(name) <= 0xFFFF;
}

// Each is a file named by its number in a folder named by its kind.
enum class ResourceKind { Icon, Bitmap, String };

// The bytes of the file; nothing when it is missing, which it always is without a module.
std::optional<std::vector<BYTE>> ReadResource(HMODULE module, ResourceKind kind, WORD id);

// The length of the text, which is cut to the room; 0 when it is missing.
int LoadStringW(HMODULE module, UINT id, LPWSTR buffer, int room);
