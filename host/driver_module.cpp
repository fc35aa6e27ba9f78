/*
 * Enters the driver's module and icon library in the machine's library table, then loads the
 * module and hands it the host through CoreInitialize. The destructor goes the other way round:
 * CoreRelease has to run while the module is still loaded.
 */
#include "host/driver_module.h"

#include "interfaces/host_interface.h"
#include "platform/files/path_map.h"
#include "platform/machine/machine.h"

namespace {

namespace fs = std::filesystem;

constexpr LPCWSTR kModule = u"C:\\Drivers\\TORMIXUC.DLL";
constexpr LPCWSTR kIconLibrary = u"C:\\Drivers\\tormixur.dll";
constexpr LPCWSTR kIcon = u"C:\\Drivers\\tormixuc.ico";

void InstallDriver(const fs::path& module, const fs::path& resources) {
    auto& libraries = ThisMachine().libraries;
    libraries[kModule] = {module, {}, resources / "module"};
    libraries[kIconLibrary] = {"", {}, resources / "library"};

    const fs::path icon = HostPath(kIcon);
    // Both calls report into this variable instead of throwing, so a missing icon doesn't keep the
    // module from loading.
    std::error_code error;
    fs::create_directories(icon.parent_path(), error);
    fs::copy_file(resources / "tormixuc.ico", icon, fs::copy_options::update_existing, error);
}

}  // namespace

DriverModule::DriverModule(ICoreHost& host, const fs::path& module, const fs::path& resources) {
    InstallDriver(module, resources);
    m_module = LoadLibraryW(kModule);
    m_isBound = Call("CoreInitialize", &host);
}

DriverModule::~DriverModule() {
    Call("CoreRelease");
    FreeLibrary(m_module);
}
