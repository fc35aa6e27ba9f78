#include "features/watermark/overlay_list.h"

#include <algorithm>

#include "blocks/field_text.h"
#include "core/registry.h"
#include "platform/files/file_access.h"
#include "platform/files/path_map.h"
#include "platform/text/wide_text.h"

namespace {

constexpr LPCWSTR kFolder = u"EntryDir";

// In the user's part of the printer's values.
class OverlayRegistry : public CRegistryHandler {
public:
    explicit OverlayRegistry(IConfigurator* configurator)
        : CRegistryHandler(configurator, u"UI", 0, nullptr) {
        SetSection(u"Overlay");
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
    return m_language == 1 ? u"PCLData" : u"ZQLData";
}

std::vector<std::u16string> OverlayList::Load(const OverlayData& current) const {
    const std::u16string own(FieldText(current.Path));
    const auto isUsable = [&](const std::u16string& path) {
        return (current.Mode == kOverlayCreate && path == own) || PathFileExistsW(path.c_str());
    };
    std::vector<std::u16string> paths;
    OverlayRegistry registry(m_configurator);
    for (int i = 0;; ++i) {
        const std::u16string path = registry.GetString(GetValueName(), i);
        if (path.empty()) break;
        if (isUsable(path)) paths.push_back(path);
    }
    if (current.Mode != kOverlayNone && FindPath(paths, own) == paths.end() && isUsable(own))
        paths.push_back(own);
    return paths;
}

void OverlayList::Save(const std::vector<std::u16string>& paths) const {
    OverlayRegistry registry(m_configurator);
    int index = 0;
    for (const std::u16string& path : paths)
        registry.SetString(GetValueName(), path.c_str(), index++);
    registry.DeleteValuesFrom(GetValueName(), index);
}

std::u16string OverlayList::GetEntryDir() const {
    std::u16string folder = OverlayRegistry(m_configurator).GetString(kFolder);
    if (!folder.empty() && PathFileExistsW(folder.c_str())) return folder;
    for (WCHAR drive = u'a'; drive <= u'y'; ++drive) {
        folder = std::u16string{drive, u':', u'\\'};
        if (GetDriveTypeW(folder.c_str()) != DRIVE_FIXED) continue;
        folder += u"FormOver";
        CreateDirectoryW(folder.c_str(), nullptr);
        return folder;
    }
    return {};
}

void OverlayList::StoreEntryDir(std::u16string_view folder) const {
    OverlayRegistry(m_configurator).SetString(kFolder, std::u16string(folder).c_str());
}
