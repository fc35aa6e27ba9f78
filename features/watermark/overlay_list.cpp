/*
 * Keeps a user's overlay paths as numbered registry values and remembers the folder in which to
 * look for them. Load reads the numbers from 0 up, drops paths whose files are gone and adds the
 * document's own path; Save writes the edited list back by position. Load also records in
 * m_isUnreadable how its reading ended, and Save obeys that flag, so both belong on the same
 * object, with Load first.
 */
#include "features/watermark/overlay_list.h"

#include <algorithm>

#include "blocks/field_text.h"
#include "core/log.h"
#include "core/numbered_list.h"
#include "core/registry.h"
#include "platform/files/file_access.h"
#include "platform/files/path_map.h"
#include "platform/text/wide_text.h"
#include "platform/types/result_codes.h"

namespace {

constexpr LPCWSTR kFolder = u"EntryDir";

// In the user's part of the printer's values.
class OverlayRegistry : public CRegistryHandler {
public:
    explicit OverlayRegistry(IConfigurator* configurator)
        : CRegistryHandler(configurator, u"UI", 0, nullptr) {
        SetSection(u"Overlay");
    }

    // Tells a value that is empty from one that is missing or can't be read.
    LONG ReadPath(LPCWSTR name, int number, std::u16string& path) {
        path = GetString(name, number);
        if (!path.empty()) return ERROR_SUCCESS;
        // The size is asked for without a buffer. Two bytes or fewer are at most a lone
        // terminator, so the path is stored but empty; a larger size means that there is data
        // which GetString didn't give.
        DWORD size = 0;
        if (const LONG error = GetBinary(name, nullptr, &size, number)) return error;
        return size <= sizeof(WCHAR) ? ERROR_SUCCESS : ERROR_INVALID_DATA;
    }
};

}  // namespace

std::vector<std::u16string>::const_iterator FindPath(const std::vector<std::u16string>& paths,
                                                     std::u16string_view path) {
    return std::ranges::find_if(
        paths, [path](const std::u16string& known) { return EqualNoCase(known, path); });
}

OverlayList::OverlayList(IConfigurator* configurator, WORD language)
    : m_configurator(configurator), m_language(language) {}

// Lists and files part the languages differently. Stored lists know it so.
std::u16string_view OverlayList::GetExtension() const {
    return m_language == 0 ? u"OVS" : u"OVP";
}
LPCWSTR OverlayList::GetValueName() const {
    // Language 2, for example, would have files of type OVP, but share the value name with
    // language 0.
    return m_language == 1 ? u"PCLData" : u"ZQLData";
}

std::vector<std::u16string> OverlayList::Load(const OverlayData& current) {
    const std::u16string own(FieldText(current.Path));
    const auto isUsable = [&](const std::u16string& path) {
        return (current.Mode == kOverlayCreate && path == own) || PathFileExistsW(path.c_str());
    };
    std::vector<std::u16string> paths;
    OverlayRegistry registry(m_configurator);
    LONG error = ERROR_SUCCESS;
    // An empty value is left out but doesn't end the loop. The first error does, and for a
    // complete list that is the missing number after the last one.
    for (int number = 0; error == ERROR_SUCCESS; ++number) {
        std::u16string path;
        error = registry.ReadPath(GetValueName(), number, path);
        if (!path.empty() && isUsable(path)) paths.push_back(path);
    }
    m_isUnreadable = error != ERROR_FILE_NOT_FOUND;
    if (m_isUnreadable) LogLine(u"OverlayList::Load - can't read a value, error %d", error);
    // FindPath ignores case, so C:\A.OVP isn't added beside c:\a.ovp.
    if (current.Mode != kOverlayNone && FindPath(paths, own) == paths.end() && isUsable(own))
        paths.push_back(own);
    return paths;
}

void OverlayList::Save(const std::vector<std::u16string>& paths) const {
    if (m_isUnreadable) return;
    OverlayRegistry registry(m_configurator);
    const LPCWSTR name = GetValueName();
    // Numbers are positions in the list, so gaps close: of values 0, 1 and 2 with the file of 1
    // gone, two are left, as 0 and 1.
    WriteNumberedList(
        {.name = u"overlays",
         .size = static_cast<int>(paths.size()),
         .write =
             [&](int number) { return registry.SetString(name, paths[number].c_str(), number); },
         .remove = [&](int number) { return registry.DeleteValue(name, number); }});
}

std::u16string OverlayList::GetEntryDir() const {
    std::u16string folder = OverlayRegistry(m_configurator).GetString(kFolder);
    if (!folder.empty() && PathFileExistsW(folder.c_str())) return folder;
    for (WCHAR drive = u'a'; drive <= u'y'; ++drive) {
        folder = std::u16string{drive, u':', u'\\'};
        // GetDriveTypeW needs the root with its backslash, to which the folder's name is then
        // added.
        if (GetDriveTypeW(folder.c_str()) != DRIVE_FIXED) continue;
        folder += u"FormOver";
        CreateDirectoryW(folder.c_str(), nullptr);
        return folder;
    }
    return folder;
}

void OverlayList::StoreEntryDir(std::u16string_view folder) const {
    OverlayRegistry(m_configurator).SetString(kFolder, std::u16string(folder).c_str());
}
