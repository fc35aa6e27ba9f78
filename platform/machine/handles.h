// Handles of the system's own objects: files, threads, processes, printers.
#pragma once

#include <memory>

#include "platform/types/basic_types.h"

// What a handle stands for. It ends with its handle.
class SystemObject {
public:
    virtual ~SystemObject() = default;
    virtual bool Wait() {
        return false;
    }  // until a thread or process ended; false: can't be waited
};

HANDLE OpenHandle(std::shared_ptr<SystemObject> object);
std::shared_ptr<SystemObject> FindObject(HANDLE handle);

// The object of a handle when it is of this kind, else null.
template <class Kind>
std::shared_ptr<Kind> FindObject(HANDLE handle) {
    return std::dynamic_pointer_cast<Kind>(FindObject(handle));
}

int OpenHandleCount();

// False, and last error 6, for a handle that isn't open.
BOOL CloseHandle(HANDLE handle);

inline constexpr DWORD INFINITE = 0xFFFFFFFF;
inline constexpr DWORD WAIT_OBJECT_0 = 0;
inline constexpr DWORD WAIT_FAILED = 0xFFFFFFFF;

// Until a thread or process ends. Nobody waits with a time-out.
DWORD WaitForSingleObject(HANDLE handle, DWORD milliseconds);
