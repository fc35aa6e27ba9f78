/*
 * Takes list storage from the host's allocator, or from the C heap without one. A block must be
 * resized and freed with the allocator it came from.
 */
#include "core/arrays.h"

#include <cstdlib>

#include "interfaces/host_interface.h"

void* AllocListStorage(ICoreAllocator* allocator, int count, std::size_t elementSize) {
    return allocator ? allocator->Alloc(count, elementSize) : std::calloc(count, elementSize);
}

void* ResizeListStorage(ICoreAllocator* allocator, void* old, int count, std::size_t elementSize) {
    if (allocator) return allocator->Realloc(old, count, elementSize);
    return std::realloc(old, count * elementSize);
}

void FreeListStorage(ICoreAllocator* allocator, void* storage) {
    allocator ? allocator->Free(storage) : std::free(storage);
}
