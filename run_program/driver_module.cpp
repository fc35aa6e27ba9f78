/*
 * Registers the driver's two libraries and its icon with the machine, then loads the module and
 * binds it to the host. The constructor needs that order, because LoadLibraryW is given the same
 * name under which InstallDriver entered the module in the machine's table.
 */
#include "run_program/driver_module.h"

#include <filesystem>

#include "interfaces/host_interface.h"
#include "platform/files/path_map.h"
#include "platform/machine/machine.h"
#include "platform/modules/module_table.h"
#include "run_program/messages.h"

namespace {

namespace fs = std::filesystem;

constexpr LPCWSTR kModule = u"C:\\Drivers\\TORMIXUC.DLL";
constexpr LPCWSTR kIconLibrary = u"C:\\Drivers\\tormixur.dll";
constexpr LPCWSTR kIcon = u"C:\\Drivers\\tormixuc.ico";

// The build puts the module beside this program.
void InstallDriver() {
    const fs::path resources = fs::path(PROJECT_FOLDER) / "resources";
    auto& libraries = ThisMachine().libraries;
    std::error_code error;
    // The link leads to the running program, so the module is found whatever the working folder
    // is.
    libraries[kModule] = {fs::read_symlink("/proc/self/exe", error).parent_path() / "tormixuc.so",
                          {},
                          resources / "module"};
    libraries[kIconLibrary] = {"", {}, resources / "library"};

    const fs::path icon = HostPath(kIcon);
    // The folder has to exist before the copy. Errors land in the error code instead of being
    // thrown.
    fs::create_directories(icon.parent_path(), error);
    fs::copy_file(resources / "tormixuc.ico", icon, fs::copy_options::update_existing, error);
}

template <class Function>
Function FindFunction(HMODULE module, const char* name) {
    return reinterpret_cast<Function>(GetProcAddress(module, name));
}

}  // namespace

DriverModule::DriverModule(ICoreHost& host) {
    InstallDriver();
    m_module = LoadLibraryW(kModule);
    const auto initialize = FindFunction<BOOL (*)(ICoreHost*)>(m_module, "CoreInitialize");
    // A module without this entry point counts as not bound, just like one that answers FALSE.
    m_isBound = initialize && initialize(&host);
    if (m_isBound) return;
    Say("The driver can't be loaded.");
    for (const std::u16string& line : ThisMachine().debugOutput) Say(line);
}

DriverModule::~DriverModule() {
    // Has to come before FreeLibrary, since the function's code lies in the module.
    if (const auto release = FindFunction<BOOL (*)()>(m_module, "CoreRelease")) release();
    FreeLibrary(m_module);
}
