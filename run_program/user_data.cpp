/*
 * Places drive C and the stored values in a folder of the user's for the length of a run.
 * OpenUserData attaches them, and CloseUserData puts the value store back to memory.
 */
#include "run_program/user_data.h"

#include <cstdlib>
#include <filesystem>

#include "platform/machine/machine.h"
#include "platform/values/value_store.h"

namespace {

namespace fs = std::filesystem;

constexpr const char* kFolder = "printer-driver-ui";

fs::path GetDataFolder() {
    // A relative path there is to be ignored.
    const char* data = std::getenv("XDG_DATA_HOME");
    if (data && fs::path(data).is_absolute()) return fs::path(data) / kFolder;
    const char* home = std::getenv("HOME");
    return fs::path(home ? home : "/nonexistent") / ".local/share" / kFolder;
}

}  // namespace

void OpenUserData() {
    const fs::path folder = GetDataFolder();
    std::error_code error;
    fs::create_directories(folder / "drive_c", error);
    // If the folder can't be made, drive C keeps the setting it had.
    if (!error) ThisMachine().drives[u'c'].folder = folder / "drive_c";
    ValueStore::Shared().UseFile(folder / "values.db");
}

bool CloseUserData() {
    // Asked before the switch to memory, while the store still uses the file.
    const bool hasFailed = ValueStore::Shared().HasFailed();
    ValueStore::Shared().UseMemory();
    return !hasFailed;
}
