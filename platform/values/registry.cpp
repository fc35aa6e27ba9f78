/*
 * Answers the registry calls from the shared ValueStore. Calls that look up or change something
 * turn the handle and an optional subpath into a tree and a path, test what is refused, and hand
 * that place to the store. An open key is a heap object that holds only its place, so closing it
 * just frees memory.
 */
#include "platform/values/registry.h"

#include <string>

#include "platform/machine/machine.h"
#include "platform/text/wide_string.h"
#include "platform/values/value_store.h"

// The place of an open key in the store. Paths have no backslash at either end.
struct RegistryKeyHandle {
    // A view: it has to point at a string that outlives the handle, as the constants below do.
    std::u16string_view tree;
    std::u16string path;
};

namespace {

constexpr std::u16string_view kClassesTree = u"registry: classes";
constexpr std::u16string_view kUserTree = u"registry: user";
constexpr std::u16string_view kMachineTree = u"registry: machine";

// Callers join paths from parts that may be empty: backslashes too many don't count.
void AppendPath(std::u16string& path, std::u16string_view more) {
    while (!more.empty()) {
        const std::u16string_view name = more.substr(0, more.find(u'\\'));
        if (!name.empty()) {
            if (!path.empty()) path += u'\\';
            path += name;
        }
        // The last name has no backslash behind it; removing more than is left would be undefined.
        more.remove_prefix(std::min(name.size() + 1, more.size()));
    }
}

// The trees have fixed handles that are no objects.
RegistryKeyHandle PlaceOf(HKEY key, LPCWSTR path = nullptr) {
    RegistryKeyHandle place;
    // The fixed handles are compared before *key is read, for they are numbers and point at
    // nothing. Null isn't caught here: callers refuse it first.
    if (key == HKEY_CLASSES_ROOT)
        place.tree = kClassesTree;
    else if (key == HKEY_CURRENT_USER)
        place.tree = kUserTree;
    else if (key == HKEY_LOCAL_MACHINE)
        place.tree = kMachineTree;
    else
        place = *key;
    AppendPath(place.path, ViewOf(path));
    return place;
}

bool IsTree(HKEY key) {
    return key == HKEY_CLASSES_ROOT || key == HKEY_CURRENT_USER || key == HKEY_LOCAL_MACHINE;
}

bool IsRefused(const FactsByName<bool>& faults, std::u16string_view name) {
    const auto fault = faults.find(name);
    return fault != faults.end() && fault->second;
}

bool MayWrite(const RegistryKeyHandle& place) {
    return place.tree != kMachineTree;
}

}  // namespace

LONG RegOpenCurrentUser(DWORD, HKEY* opened) {
    *opened = nullptr;
    if (ThisMachine().registryFaults.currentUser) return ERROR_ACCESS_DENIED;
    *opened = new RegistryKeyHandle{kUserTree, {}};
    return ERROR_SUCCESS;
}

LONG RegOpenKeyExW(HKEY key, LPCWSTR path, DWORD, DWORD, HKEY* opened) {
    *opened = nullptr;
    if (!key) return ERROR_INVALID_HANDLE;
    RegistryKeyHandle place = PlaceOf(key, path);
    // Faults are listed by path without the tree, so an entry refuses that path in every tree,
    // even where the key doesn't exist.
    if (IsRefused(ThisMachine().registryFaults.keys, place.path)) return ERROR_ACCESS_DENIED;
    // The root of a tree has an empty path and opens without a row in the store.
    if (!place.path.empty())
        if (const DWORD error = ValueStore::Shared().FindKey(place.tree, place.path)) return error;
    *opened = new RegistryKeyHandle(std::move(place));
    return ERROR_SUCCESS;
}

LONG RegCreateKeyExW(HKEY key, LPCWSTR path, DWORD, LPWSTR, DWORD options, DWORD access, void*,
                     HKEY* opened, DWORD* disposition) {
    const LONG result = RegOpenKeyExW(key, path, options, access, opened);
    if (disposition) *disposition = REG_OPENED_EXISTING_KEY;
    // Only a missing key goes on to be made. A null handle was answered by the call above, so
    // PlaceOf may read the key.
    if (result != LONG{ERROR_FILE_NOT_FOUND}) return result;

    RegistryKeyHandle place = PlaceOf(key, path);
    // An existing key of this tree was opened above; a missing one answers 5 here rather than 2.
    if (!MayWrite(place)) return ERROR_ACCESS_DENIED;
    if (const DWORD error = ValueStore::Shared().CreateKey(place.tree, place.path)) return error;
    if (disposition) *disposition = REG_CREATED_NEW_KEY;
    *opened = new RegistryKeyHandle(std::move(place));
    return ERROR_SUCCESS;
}

LONG RegCloseKey(HKEY key) {
    if (!key) return ERROR_INVALID_HANDLE;
    if (!IsTree(key)) delete key;
    return ERROR_SUCCESS;
}

LONG RegDeleteKeyW(HKEY key, LPCWSTR path) {
    if (!key) return ERROR_INVALID_HANDLE;
    const RegistryKeyHandle place = PlaceOf(key, path);
    if (!MayWrite(place)) return ERROR_ACCESS_DENIED;
    // Removes the rows of this one path; keys below it stay in the store.
    return ValueStore::Shared().DeleteKey(place.tree, place.path);
}

LONG RegQueryValueExW(HKEY key, LPCWSTR name, DWORD*, DWORD* type, BYTE* data, DWORD* size) {
    if (!key) return ERROR_INVALID_HANDLE;
    if (data && !size) return ERROR_INVALID_PARAMETER;
    const RegistryKeyHandle place = PlaceOf(key);
    if (IsRefused(ThisMachine().registryFaults.reads, ViewOf(name))) return ERROR_READ_FAULT;
    StoredValue value;
    if (const DWORD error = ValueStore::Shared().Read(place.tree, place.path, ViewOf(name), value))
        return error;

    if (type) *type = value.type;
    // The room is read before the size overwrites it. A value of 10 bytes with room for 4 sets the
    // size to 10, copies nothing and answers ERROR_MORE_DATA, so the caller can ask again.
    const DWORD room = size ? *size : 0;
    if (size) *size = static_cast<DWORD>(value.bytes.size());
    return !data || value.CopyTo(data, room) ? ERROR_SUCCESS : ERROR_MORE_DATA;
}

LONG RegSetValueExW(HKEY key, LPCWSTR name, DWORD, DWORD type, const BYTE* data, DWORD size) {
    if (!key) return ERROR_INVALID_HANDLE;
    const RegistryKeyHandle place = PlaceOf(key);
    if (!MayWrite(place) || ThisMachine().registryFaults.writes) return ERROR_ACCESS_DENIED;
    return ValueStore::Shared().Write(place.tree, place.path, ViewOf(name), type, {data, size});
}

LONG RegDeleteValueW(HKEY key, LPCWSTR name) {
    if (!key) return ERROR_INVALID_HANDLE;
    const RegistryKeyHandle place = PlaceOf(key);
    if (!MayWrite(place)) return ERROR_ACCESS_DENIED;
    return ValueStore::Shared().Delete(place.tree, place.path, ViewOf(name));
}
