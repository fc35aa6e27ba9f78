/*
 * Holds the one module state that Module() hands out, and derives names from the module's file
 * path. The stem goes to the registry handler through which StartModuleLog reads its switch. The
 * instance must be set before that, because a null one yields the running program's path.
 */
#include "core/module_state.h"

#include <string_view>

#include "core/log.h"
#include "core/registry.h"
#include "interfaces/host_interface.h"
#include "platform/modules/module_table.h"
#include "platform/text/wide_text.h"
#include "platform/types/result_codes.h"

namespace {

constinit ModuleState state;

std::u16string GetModulePath() {
    // One character more than the call is told of, and zeroed, so a path cut at 256 still ends in
    // a terminator.
    WCHAR path[257] = {};
    GetModuleFileNameW(state.instance, path, 256);
    return path;
}

}  // namespace

ModuleState& Module() {
    return state;
}

ICoreAllocator* HostAllocator() {
    return state.host ? state.host->GetAllocator() : nullptr;
}

std::u16string GetModuleStem() {
    std::u16string name = GetModulePath();
    const auto slash = name.rfind(u'\\');
    if (slash == name.npos) return name;
    name.erase(0, slash + 1);
    const auto dot = name.rfind(u'.');
    if (dot == name.npos) return name;
    name.resize(dot);
    CharLowerW(name.data());
    // C:\Drivers\ABCDUI.DLL gives abcdui and then abcd; a stem of one or two characters stays
    // whole.
    if (name.size() > 2) name.resize(name.size() - 2);
    return name;
}

std::u16string GetResourceLibraryPath() {
    std::u16string path = GetModulePath();
    const auto dot = path.rfind(u'.');
    if (path.find(u'\\') == path.npos || dot == path.npos) return path;
    path.resize(dot);
    CharLowerW(path.data());
    // Lower case makes this test independent of the file's spelling: AbcUC.DLL becomes abcur.dll.
    // With another ending the path is returned without its extension.
    if (path.ends_with(u"uc")) path.replace(path.size() - 2, 2, u"ur.dll");
    return path;
}

void StartModuleLog() {
    CRegistryHandler registry(nullptr, nullptr, 0, GetModuleStem().c_str());
    DWORD wanted = 0;
    // A value that can't be read counts as off, just like 0.
    const bool isOn = registry.GetDword(u"DEBUGLOG", &wanted) == ERROR_SUCCESS && wanted != 0;
    LogOpen(nullptr, isOn);
}
