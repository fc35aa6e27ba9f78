/*
 * Lists and deletes the profile files that lie in the configurator's folders. Both functions build
 * their paths with PathOf, which adds the extension, so callers deal in bare names.
 */
#include "features/colour/colour_profiles.h"

#include "blocks/profile_name.h"
#include "interfaces/configurator_interface.h"
#include "platform/files/file_access.h"
#include "platform/files/file_search.h"

namespace {

constexpr std::u16string_view kExtension = u".ucs";

std::u16string PathOf(IConfigurator* configurator, WORD folderKind, std::u16string_view name) {
    // Filled with zeros, so it reads as an empty string if nothing is written to it.
    WCHAR folder[MAX_PATH + 1] = {};
    configurator->GetColorProfileFolder(folder, std::size(folder), folderKind);
    // No separator is put in between: the folder has to come with one at its end.
    return std::u16string(folder).append(name).append(kExtension);
}

}  // namespace

std::vector<std::u16string> ListColorProfiles(IConfigurator* configurator, WORD folderKind) {
    std::vector<std::u16string> names;
    WIN32_FIND_DATAW file;
    const HANDLE search = FindFirstFileW(PathOf(configurator, folderKind, u"*").c_str(), &file);
    // A folder without profiles and a search that fails both give an empty list.
    if (search == INVALID_HANDLE_VALUE) return names;
    do {
        std::u16string_view name = file.cFileName;
        // Cuts four characters, so that "sky.ucs" is listed as "sky".
        name.remove_suffix(kExtension.size());
        const bool isFile = !(file.dwFileAttributes & FILE_ATTRIBUTE_DIRECTORY);
        if (isFile && IsValidProfileName(name)) names.emplace_back(name);
    } while (FindNextFileW(search, &file));
    FindClose(search);
    return names;
}

bool DeleteColorProfile(IConfigurator* configurator, WORD folderKind, std::u16string_view name) {
    bool isFound = false;
    bool isGone = true;
    // The given kind may come up twice. Once its file is deleted, the test for existence passes
    // over the second turn.
    for (const WORD kind : {folderKind, WORD{1}, WORD{0}, WORD{3}}) {
        const std::u16string path = PathOf(configurator, kind, name);
        if (!PathFileExistsW(path.c_str())) continue;
        isFound = true;
        if (!DeleteFileW(path.c_str())) isGone = false;
    }
    return isFound && isGone;
}
