#include "platform/modules/module_table.h"

#include <dlfcn.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <list>
#include <utility>

#include "platform/files/path_map.h"
#include "platform/machine/debug_output.h"
#include "platform/machine/last_error.h"
#include "platform/machine/processes.h"
#include "platform/text/text_conversion.h"
#include "platform/text/wide_format.h"

// A loaded library.
struct ModuleHandle {
    std::u16string path;
    LibraryFacts files;
    void* code = nullptr;   // of the host system's loader
    bool attached = false;  // its entry function has been told of the process
    int users = 1;
};

namespace {

using EntryFunction = BOOL (*)(HINSTANCE, DWORD reason, void*);

std::list<ModuleHandle>& Modules() {
    static auto& modules = *new std::list<ModuleHandle>;  // libraries may be freed at the very end
    return modules;
}

ModuleHandle* FindModule(HMODULE handle) {
    const auto found =
        std::ranges::find(Modules(), handle, [](ModuleHandle& module) { return &module; });
    return found == Modules().end() ? nullptr : handle;
}

std::u16string SystemLibrary(std::u16string_view name) {
    return Format(u"%s\\System32\\%s", ThisMachine().windowsFolder, name);
}

// The full path that a name stands for; empty for one relative to a folder.
std::u16string LibraryPath(std::u16string_view name) {
    const std::size_t last = name.find_last_of(u"\\/") + 1;
    std::u16string path = last == 0 ? SystemLibrary(name) : std::u16string(name);
    if (name.find(u'.', last) == name.npos) path += u".dll";
    WCHAR full[MAX_PATH];
    const DWORD length = GetFullPathNameW(path.c_str(), MAX_PATH, full, nullptr);
    return length < MAX_PATH ? std::u16string(full, length) : std::u16string();
}

std::string FolderBeside(const std::u16string& path) {
    const std::string folder = HostPath(path.substr(0, path.rfind(u'.')));
    std::error_code ignored;
    return std::filesystem::is_directory(folder, ignored) ? folder : std::string();
}

// What the machine has under this path.
std::optional<LibraryFacts> FindLibrary(const std::u16string& path) {
    if (path.empty()) return std::nullopt;
    const Machine& machine = ThisMachine();
    LibraryFacts files;
    const auto known = machine.libraries.find(path);
    if (known != machine.libraries.end()) files = known->second;
    if (files.resources.empty()) files.resources = FolderBeside(path);

    const bool isSystem = EqualNoCase(path, SystemLibrary(u"kernel32.dll"));
    if (isSystem && !machine.isWow64ProcessMissing)
        files.functions["IsWow64Process"] = reinterpret_cast<NativeFunction>(IsWow64Process);
    if (known == machine.libraries.end() && files.resources.empty() && !isSystem)
        return std::nullopt;
    return files;
}

BOOL CallEntry(ModuleHandle& module, DWORD reason) {
    const auto entry = reinterpret_cast<EntryFunction>(dlsym(module.code, "DllMain"));
    return !entry || entry(&module, reason, nullptr);
}

void Detach(ModuleHandle& module) {
    if (std::exchange(module.attached, false)) CallEntry(module, DLL_PROCESS_DETACH);
}

// For a program that ends without freeing its libraries.
void DetachAll() {
    for (auto module = Modules().rbegin(); module != Modules().rend(); ++module) Detach(*module);
}

void Remove(ModuleHandle& module) {
    Detach(module);
    if (module.code) dlclose(module.code);
    std::erase_if(Modules(), [&module](ModuleHandle& other) { return &other == &module; });
}

// The host system's loader builds the statics. The entry function may ask for its module, which
// therefore stands in the table already.
bool LoadCode(ModuleHandle& module) {
    module.code = dlopen(module.files.code.c_str(), RTLD_NOW | RTLD_LOCAL);
    if (!module.code) {
        OutputDebugStringW(ToWide(dlerror()).c_str());
        return false;
    }
    std::atexit(DetachAll);  // after the module's own statics, so that it runs before they end
    module.attached = true;
    return CallEntry(module, DLL_PROCESS_ATTACH);
}

HMODULE Load(LPCWSTR name, bool asData) {
    const std::u16string path = LibraryPath(name ? name : u"");
    for (ModuleHandle& module : Modules()) {
        const bool serves = asData || module.code || module.files.code.empty();
        if (!serves || !EqualNoCase(module.path, path)) continue;
        ++module.users;
        return &module;
    }
    std::optional<LibraryFacts> files = FindLibrary(path);
    if (files) {
        ModuleHandle& module = Modules().emplace_back(path, std::move(*files));
        if (asData || module.files.code.empty() || LoadCode(module)) return &module;
        module.attached = false;
        Remove(module);
    }
    SetLastError(ERROR_FILE_NOT_FOUND);
    return nullptr;
}

}  // namespace

HMODULE LoadLibraryW(LPCWSTR path) {
    return Load(path, false);
}

HMODULE LoadLibraryExW(LPCWSTR path, HANDLE, DWORD flags) {
    return Load(path, (flags & LOAD_LIBRARY_AS_DATAFILE) != 0);
}

HMODULE OpenStandInLibrary(std::u16string path, NativeFunctions functions) {
    return &Modules().emplace_back(std::move(path), LibraryFacts{"", std::move(functions), ""});
}

BOOL FreeLibrary(HMODULE handle) {
    ModuleHandle* module = FindModule(handle);
    if (!module) {
        SetLastError(ERROR_INVALID_HANDLE);
        return FALSE;
    }
    if (--module->users == 0) Remove(*module);
    return TRUE;
}

int LoadedLibraryCount() {
    return static_cast<int>(Modules().size());
}

NativeFunction GetProcAddress(HMODULE handle, const char* name) {
    const ModuleHandle* module = FindModule(handle);
    if (!module) return nullptr;
    if (module->code) return reinterpret_cast<NativeFunction>(dlsym(module->code, name));
    const auto function = module->files.functions.find(name);
    return function == module->files.functions.end() ? nullptr : function->second;
}

DWORD GetModuleFileNameW(HMODULE handle, LPWSTR buffer, DWORD room) {
    const ModuleHandle* module = FindModule(handle);
    const std::u16string_view path = module ? module->path : ThisMachine().modulePath;
    if (room == 0) return 0;
    const std::u16string_view given = path.substr(0, room - 1);
    CopyText(buffer, room, given);
    return static_cast<DWORD>(given.size());
}

std::string ResourceFolder(HMODULE handle) {
    const ModuleHandle* module = FindModule(handle);
    return module ? module->files.resources : std::string();
}
