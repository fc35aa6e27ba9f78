// Worker threads.
#pragma once

#include "platform/machine/handles.h"

using ThreadFunction = DWORD (*)(void* parameter);

// Runs at once. The handle can be closed before the thread ends.
HANDLE CreateThread(void* security, std::size_t stackSize, ThreadFunction function, void* parameter,
                    DWORD flags, DWORD* threadId);

DWORD GetCurrentThreadId();  // small numbers, in the order in which threads ask
