#include "platform/machine/memory.h"

#include <malloc.h>

#include <algorithm>
#include <atomic>
#include <cstdlib>
#include <cstring>
#include <stdexcept>

namespace {

std::atomic<int> localBlocks = 0;
std::atomic<int> taskBlocks = 0;

void* Counted(void* block, std::atomic<int>& count) {
    if (block) ++count;
    return block;
}

void Free(void* block, std::atomic<int>& count) {
    if (block) --count;
    std::free(block);
}

}  // namespace

void* LocalAlloc(UINT flags, std::size_t size) {
    return Counted(flags & LMEM_ZEROINIT ? std::calloc(1, size) : std::malloc(size), localBlocks);
}

void* LocalFree(void* block) {
    Free(block, localBlocks);
    return nullptr;
}

int LocalBlockCount() {
    return localBlocks;
}

void* CoTaskMemAlloc(std::size_t size) {
    return Counted(std::malloc(size), taskBlocks);
}
void CoTaskMemFree(void* block) {
    Free(block, taskBlocks);
}
int TaskBlockCount() {
    return taskBlocks;
}

void* _recalloc(void* block, std::size_t count, std::size_t size) {
    void* grown = std::calloc(count, size);
    if (!grown || !block) return grown;
    // A block may be larger than was asked for; the surplus holds the zeros that calloc put there.
    std::memcpy(grown, block, std::min(malloc_usable_size(block), count * size));
    std::free(block);
    return grown;
}

void RaiseArrayBoundsExceeded() {
    throw std::out_of_range("array index out of range");
}
