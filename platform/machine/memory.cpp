#include "platform/machine/memory.h"

#include <atomic>
#include <cstdlib>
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

void RaiseArrayBoundsExceeded() {
    throw std::out_of_range("array index out of range");
}
