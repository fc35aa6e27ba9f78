// Memory that passes between driver and system. Blocks are counted, so that a test can ask for 0.
#pragma once

#include <cstddef>

#include "platform/types/basic_types.h"

inline constexpr UINT LMEM_ZEROINIT = 0x40;
void* LocalAlloc(UINT flags, std::size_t size);
void* LocalFree(void* block);  // null: it is freed
int LocalBlockCount();

void* CoTaskMemAlloc(std::size_t size);
void CoTaskMemFree(void* block);
int TaskBlockCount();

// For blocks of calloc: the grown part is zeros. On failure, null and the old block stays.
void* _recalloc(void* block, std::size_t count, std::size_t size);

// An index outside an array ends the program, or the test, with a message.
[[noreturn]] void RaiseArrayBoundsExceeded();
