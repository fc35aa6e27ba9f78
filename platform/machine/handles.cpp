/*
 * Maps handle values to shared objects in one table behind a mutex. OpenHandle enters an object,
 * FindObject hands out a further share of it, and CloseHandle removes the entry. An object still
 * in use elsewhere thus outlives its handle.
 */
#include "platform/machine/handles.h"

#include <map>
#include <mutex>

#include "platform/machine/last_error.h"

namespace {

struct HandleTable {
    std::mutex mutex;
    std::map<HANDLE, std::shared_ptr<SystemObject>> objects;
    std::uintptr_t last = 0;
};

HandleTable& Handles() {
    static HandleTable& table = *new HandleTable;  // handles may still be closed at the very end
    return table;
}

}  // namespace

HANDLE OpenHandle(std::shared_ptr<SystemObject> object) {
    HandleTable& table = Handles();
    const std::scoped_lock lock(table.mutex);
    // The first handle is 4, the next 8. The count never goes back on closing, so a stale handle
    // doesn't meet a newer object.
    table.last += 4;
    const HANDLE handle = reinterpret_cast<HANDLE>(table.last);
    table.objects.emplace(handle, std::move(object));
    return handle;
}

std::shared_ptr<SystemObject> FindObject(HANDLE handle) {
    HandleTable& table = Handles();
    const std::scoped_lock lock(table.mutex);
    const auto found = table.objects.find(handle);
    return found == table.objects.end() ? nullptr : found->second;
}

int OpenHandleCount() {
    HandleTable& table = Handles();
    const std::scoped_lock lock(table.mutex);
    return static_cast<int>(table.objects.size());
}

BOOL CloseHandle(HANDLE handle) {
    // Without this share, erase could run the destructor under the mutex, and one that closes
    // another handle would wait for itself.
    const std::shared_ptr<SystemObject> object = FindObject(handle);  // ends outside the lock
    HandleTable& table = Handles();
    const std::scoped_lock lock(table.mutex);
    if (table.objects.erase(handle) == 1) return TRUE;
    SetLastError(ERROR_INVALID_HANDLE);
    return FALSE;
}

DWORD WaitForSingleObject(HANDLE handle, DWORD) {
    // Waits without the lock, so other threads can go on using handles.
    const std::shared_ptr<SystemObject> object = FindObject(handle);
    if (object && object->Wait()) return WAIT_OBJECT_0;
    SetLastError(ERROR_INVALID_HANDLE);
    return WAIT_FAILED;
}
