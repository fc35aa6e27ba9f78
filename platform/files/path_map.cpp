/*
 * Turns a platform path into a host path by mapping the drive letter to a folder and then each
 * part in turn to a spelling found on disk. HostPath goes through HasDrive, DriveFolder,
 * SplitParts and HostName, while GetFullPathNameW shares the splitting but works on the text
 * alone. A drive without a folder in the machine's record gets one inside a temporary folder that
 * is made on first need, locked while the process runs and removed at its exit.
 */
#include "platform/files/path_map.h"

#include <dirent.h>
#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <ctime>
#include <filesystem>
#include <memory>
#include <vector>

#include "platform/machine/machine.h"
#include "platform/text/text_conversion.h"
#include "platform/text/wide_format.h"

namespace {

bool IsSeparator(WCHAR unit) {
    return unit == u'\\' || unit == u'/';
}

// The parts behind the drive, without "." and "..".
std::vector<std::u16string_view> SplitParts(std::u16string_view path) {
    // The views point into the caller's text and must not outlive it.
    std::vector<std::u16string_view> parts;
    while (!path.empty()) {
        const std::size_t end = std::min(path.find_first_of(u"\\/"), path.size());
        const std::u16string_view part = path.substr(0, end);
        // The last part has no separator behind it, so end + 1 would lie past the text without the
        // limit.
        path.remove_prefix(std::min(end + 1, path.size()));
        // At the root ".." does nothing, which keeps paths inside the drive: "a\..\..\b" gives
        // just "b".
        if (part == u"..") {
            if (!parts.empty()) parts.pop_back();
        } else if (!part.empty() && part != u".") {
            parts.push_back(part);
        }
    }
    return parts;
}

// "c:" alone counts as the drive's root; "c:name" would need a current folder, which nobody has.
bool HasDrive(std::u16string_view path) {
    const WCHAR letter = path.empty() ? u'\0' : LowerUnit(path[0]);
    return letter >= u'a' && letter <= u'z' && path.size() > 1 && path[1] == u':' &&
           (path.size() == 2 || IsSeparator(path[2]));
}

constexpr std::string_view kTemporaryName = "platform-folder-";

// Locks a folder until the answered file is closed; -1 when another process has it.
int LockFolder(const std::string& folder) {
    // The lock belongs to the open file, so O_CLOEXEC keeps a program started from here from
    // holding it on. O_NOFOLLOW refuses a link in the folder's place.
    const int file = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_NOFOLLOW | O_CLOEXEC);
    if (file < 0 || flock(file, LOCK_EX | LOCK_NB) == 0) return file;
    close(file);
    return -1;
}

void RemoveFolder(const std::string& folder) {
    // With an error code remove_all doesn't throw; what can't be removed stays.
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
}

// A killed process leaves its folder, without the lock, to the next one. A new folder may not have
// its lock yet.
void RemoveLeftFolders(const std::filesystem::path& place) {
    constexpr time_t kNewSeconds = 60;
    std::error_code ignored;
    for (const auto& entry : std::filesystem::directory_iterator(place, ignored)) {
        const std::string& path = entry.path().native();
        struct stat status;
        // Goes on only with folders of this user that carry the prefix and haven't changed for 60
        // seconds. lstat judges a link itself, not its target.
        if (!entry.path().filename().native().starts_with(kTemporaryName) ||
            lstat(path.c_str(), &status) != 0 || status.st_uid != geteuid() ||
            time(nullptr) - status.st_mtime < kNewSeconds)
            continue;
        const int lock = LockFolder(path);
        if (lock < 0) continue;
        // The lock is held until the folder is gone, so two processes starting together don't
        // clear the same one.
        RemoveFolder(path);
        close(lock);
    }
}

// The folder of drives that have none of their own. It goes with the process that made it. Its name
// stays to the very end, because static destructors of a module may still ask for files.
const std::string& TemporaryFolder() {
    static const std::string& folder = *new std::string([] {
        const std::filesystem::path place = std::filesystem::temp_directory_path();
        RemoveLeftFolders(place);
        std::string name = place / (std::string(kTemporaryName) + "XXXXXX");
        // mkdtemp fills in the X's within the name. After a failure the empty name is kept for the
        // whole process, and HostPath answers empty for these drives.
        if (!mkdtemp(name.data())) return std::string();
        LockFolder(name);  // for as long as the process runs
        // A forked child inherits the exit handler; comparing process ids keeps it from removing
        // its parent's folder.
        static const pid_t owner = getpid();
        std::atexit([] {
            if (getpid() == owner) RemoveFolder(TemporaryFolder());
        });
        return name;
    }());
    return folder;
}

std::string TemporaryDrive(WCHAR letter) {
    if (TemporaryFolder().empty()) return {};
    const std::string drive = TemporaryFolder() + '/' + static_cast<char>(letter);
    // mkdir succeeds only when the drive is new, so later calls skip the subfolders and just
    // answer the name.
    if (mkdir(drive.c_str(), 0700) == 0 && letter == u'c')
        for (const char* folder : {"/Windows", "/Drivers"}) mkdir((drive + folder).c_str(), 0700);
    return drive;
}

std::string DriveFolder(WCHAR letter) {
    const auto& drives = ThisMachine().drives;
    const auto drive = drives.find(LowerUnit(letter));
    if (drive == drives.end()) return {};
    return drive->second.folder.empty() ? TemporaryDrive(drive->first) : drive->second.folder;
}

// "C:\Windows" has 10 characters: the answer is 10 when it was copied, else 11, which counts the
// closing zero.
UINT GivePath(std::u16string_view path, LPWSTR buffer, DWORD room) {
    const UINT length = static_cast<UINT>(path.size());
    return CopyText(buffer, room, path) ? length : length + 1;
}

}  // namespace

std::string HostName(const std::string& folder, std::u16string_view name) {
    const std::string exact = ToUtf8(name);
    struct stat ignored;
    // A right spelling saves reading the folder. lstat also finds a link whose target is gone.
    if (lstat((folder + '/' + exact).c_str(), &ignored) == 0) return exact;
    const std::unique_ptr<DIR, int (*)(DIR*)> entries(opendir(folder.c_str()), closedir);
    // In a folder that can't be opened the loop ends at once, and the name stays as written.
    while (const dirent* entry = entries ? readdir(entries.get()) : nullptr)
        if (EqualNoCase(ToWide(entry->d_name), name)) return entry->d_name;
    return exact;
}

std::string HostPath(std::u16string_view path) {
    if (path.size() >= MAX_PATH || !HasDrive(path)) return {};
    std::string found = DriveFolder(path[0]);
    if (found.empty()) return {};
    // Each part is looked up in the folder found so far, so the order matters. Behind a part that
    // doesn't exist, the others keep their spelling too.
    for (const std::u16string_view part : SplitParts(path.substr(2)))
        found += '/' + HostName(found, part);
    return found;
}

UINT GetDriveTypeW(LPCWSTR root) {
    const auto& drives = ThisMachine().drives;
    const std::u16string_view path = root ? root : u"";
    const auto drive = HasDrive(path) ? drives.find(LowerUnit(path[0])) : drives.end();
    if (drive == drives.end()) return DRIVE_NO_ROOT_DIR;
    return drive->second.fixed ? DRIVE_FIXED : DRIVE_REMOVABLE;
}

UINT GetWindowsDirectoryW(LPWSTR buffer, UINT room) {
    return GivePath(ThisMachine().windowsFolder, buffer, room);
}

DWORD GetFullPathNameW(LPCWSTR path, DWORD room, LPWSTR buffer, LPWSTR* name) {
    if (!path || !HasDrive(path)) return 0;
    std::u16string full{path[0], u':'};
    // Place of the backslash before the last part: "c:\a\..\b.txt" becomes "c:\b.txt" with last at
    // 2, so the name starts at 3.
    std::size_t last = full.size();
    for (const std::u16string_view part : SplitParts(path + 2)) {
        last = full.size();
        (full += u'\\') += part;
    }
    // A bare drive becomes its root, "c:\". There last + 1 equals the length, so no name is given.
    if (full.size() == 2) full += u'\\';
    const DWORD length = GivePath(full, buffer, room);
    const bool given = length == full.size();
    if (name) *name = given && last + 1 < length ? buffer + last + 1 : nullptr;
    return length;
}
