// The module's three exported functions.
#include <utility>

#include "core/log.h"
#include "core/module_state.h"
#include "entry/core_object.h"
#include "interfaces/host_interface.h"
#include "platform/controls/common_controls.h"
#include "platform/modules/module_table.h"

// C linkage keeps the three names unmangled, so a host can look them up by their plain names;
// default visibility keeps them exported in a build that hides other symbols.
#define EXPORTED extern "C" __attribute__((visibility("default")))

namespace {

constexpr DWORD kAllControlClasses = 0x3FFF;

CCore* core = nullptr;  // lives as long as the module is loaded

// Runs once per load, ahead of both other exports, so the core exists before CoreInitialize hands
// it to a host.
void Attach(HINSTANCE instance) {
    const INITCOMMONCONTROLSEX classes{sizeof classes, kAllControlClasses};
    InitCommonControlsEx(&classes);
    Module().instance = instance;
    Module().provider = nullptr;
    core = new CCore;
}

// Clearing both pointers keeps later code in the process from reaching a core that has been
// destroyed; the null test covers a detach without a core.
void Detach() {
    Module().provider = nullptr;
    if (core) core->Destroy(1);
    core = nullptr;
}

}  // namespace

// Only the two process reasons change state; the thread reasons are just logged. The answer is
// TRUE for every reason, so a load is not refused here.
EXPORTED BOOL DllMain(HINSTANCE instance, DWORD reason, void*) {
    const Logger logger(u"int __cdecl DllMain(struct HINSTANCE__ *,unsigned long,void *)");
    switch (reason) {
        case DLL_PROCESS_ATTACH:
            LogLine(u"Core::DllMain() : DLL_PROCESS_ATTACH");
            Attach(instance);
            break;
        case DLL_PROCESS_DETACH:
            LogLine(u"Core::DllMain() : DLL_PROCESS_DETACH");
            Detach();
            break;
        case DLL_THREAD_ATTACH:
            LogLine(u"Core::DllMain() : DLL_THREAD_ATTACH");
            break;
        case DLL_THREAD_DETACH:
            LogLine(u"Core::DllMain() : DLL_THREAD_DETACH");
            break;
    }
    return TRUE;
}

// Binds the module to its host. False without the library of icons; the host stays bound then.
EXPORTED BOOL CoreInitialize(ICoreHost* host) {
    // Tested before anything is stored, so a failed call leaves an earlier binding as it was.
    if (!host) return FALSE;
    ModuleState& module = Module();
    module.host = host;
    // The host gets the address of the provider slot, not its value, and can so fill it in later.
    host->RegisterCore(&module.provider, core);
    StartModuleLog();
    if (!module.resourceLibrary)  // a host may bind twice and release once
        module.resourceLibrary =
            LoadLibraryExW(GetResourceLibraryPath().c_str(), nullptr, LOAD_LIBRARY_AS_DATAFILE);
    return module.resourceLibrary != nullptr;
}

// Can be called again without a bind in between: the exchange empties the library slot before the
// handle is freed, so a second call finds null, frees nothing and answers TRUE.
EXPORTED BOOL CoreRelease() {
    LogClose();
    ModuleState& module = Module();
    module.host = nullptr;
    const HMODULE library = std::exchange(module.resourceLibrary, nullptr);
    return !library || FreeLibrary(library);
}
