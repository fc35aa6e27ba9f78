/*
 * Searches a folder once, at the start, and then hands out the results singly. FindFirstFileW
 * stores the map from FindNames behind a handle and fetches the first entry through FindNextFileW,
 * which takes one entry out of the map at each success. Names and file data are those of the
 * start, whatever changes in the folder meanwhile.
 */
#include "platform/files/file_search.h"

#include <dirent.h>
#include <sys/stat.h>

#include <map>
#include <memory>
#include <string>

#include "platform/files/file_access.h"
#include "platform/files/path_map.h"
#include "platform/machine/last_error.h"
#include "platform/text/text_conversion.h"
#include "platform/text/wide_format.h"
#include "platform/text/wide_text.h"

namespace {

using Names = std::map<std::u16string, struct stat, LessNoCase>;

struct FileSearch : SystemObject {
    explicit FileSearch(Names names) : found(std::move(names)) {}
    Names found;  // those not told yet
};

// "*" stands for any characters, none included.
bool Matches(std::u16string_view name, std::u16string_view pattern) {
    const std::size_t star = pattern.find(u'*');
    if (star == pattern.npos) return EqualNoCase(name, pattern);
    if (!EqualNoCase(name.substr(0, star), pattern.substr(0, star))) return false;
    const std::u16string_view behind = pattern.substr(star + 1);
    // Lets the star cover ever more characters, from none to the whole rest. For "ab.txt" and
    // "a*.txt", ".txt" is tried against "b.txt", then against ".txt", which fits. Further stars
    // are handled by the recursion.
    for (std::size_t i = star; i <= name.size(); ++i)
        if (Matches(name.substr(i), behind)) return true;
    return false;
}

// Leaves out names too long for cFileName with its final zero, and entries without readable data,
// such as broken links. Of names that LessNoCase holds equal, the first stays.
void AddName(Names& names, std::u16string name, const std::string& hostPath) {
    struct stat status;
    if (name.size() < MAX_PATH && stat(hostPath.c_str(), &status) == 0)
        names.emplace(std::move(name), status);
}

Names FindNames(std::u16string_view path) {
    Names names;
    const std::string hostPath = path.size() < MAX_PATH ? HostPath(path) : std::string();
    // Without a separator, npos + 1 wraps to 0, which the next line rejects, as it does a path
    // that ends in a separator.
    const std::size_t name = path.find_last_of(u"\\/") + 1;
    if (hostPath.empty() || name == 0 || name == path.size()) return names;
    if (path.find(u'*', name) == path.npos) {
        AddName(names, ToWide(hostPath.substr(hostPath.rfind('/') + 1)), hostPath);
        return names;
    }
    const std::string folder = HostPath(path.substr(0, name));
    const std::unique_ptr<DIR, int (*)(DIR*)> entries(opendir(folder.c_str()), closedir);
    // A folder that can't be opened yields no names; the null pointer is never passed to readdir.
    while (const dirent* entry = entries ? readdir(entries.get()) : nullptr) {
        std::u16string found = ToWide(entry->d_name);
        if (found != u"." && found != u".." && Matches(found, path.substr(name)))
            AddName(names, std::move(found), folder + '/' + entry->d_name);
    }
    return names;
}

}  // namespace

HANDLE FindFirstFileW(LPCWSTR path, WIN32_FIND_DATAW* found) {
    const HANDLE search = OpenHandle(std::make_shared<FileSearch>(FindNames(path ? path : u"")));
    if (FindNextFileW(search, found)) return search;
    // Without a first result the caller gets no handle, so the search is closed here.
    FindClose(search);
    return INVALID_HANDLE_VALUE;
}

BOOL FindNextFileW(HANDLE handle, WIN32_FIND_DATAW* found) {
    const auto search = FindObject<FileSearch>(handle);
    if (!search || search->found.empty()) {
        SetLastError(search ? ERROR_FILE_NOT_FOUND : ERROR_INVALID_HANDLE);
        return FALSE;
    }
    // The extracted node keeps name and data alive until the return, though the map no longer has
    // them.
    const auto next = search->found.extract(search->found.begin());
    const struct stat& status = next.mapped();
    *found = {};
    found->dwFileAttributes =
        S_ISDIR(status.st_mode) ? FILE_ATTRIBUTE_DIRECTORY : FILE_ATTRIBUTE_NORMAL;
    // A size of 5 GiB, 0x140000000, becomes high 1 and low 0x40000000.
    found->nFileSizeHigh = static_cast<DWORD>(status.st_size >> 32);
    found->nFileSizeLow = static_cast<DWORD>(status.st_size);
    CopyText(found->cFileName, MAX_PATH, next.key());
    return TRUE;
}

BOOL FindClose(HANDLE search) {
    return CloseHandle(search);
}
