#include "platform/modules/module_resources.h"

#include <dirent.h>

#include <map>
#include <memory>
#include <string>
#include <tuple>

#include "platform/files/file_access.h"
#include "platform/files/path_map.h"
#include "platform/modules/module_table.h"
#include "platform/text/text_conversion.h"
#include "platform/text/wide_format.h"

namespace {

LPCWSTR KindFolder(ResourceKind kind) {
    switch (kind) {
        case ResourceKind::Icon:
            return u"icon";
        case ResourceKind::Bitmap:
            return u"bitmap";
        case ResourceKind::String:
            return u"string";
    }
    return u"";
}

// The file named by the number, with any extension or none.
std::string FindNumber(const std::string& folder, WORD id) {
    const std::string number = std::to_string(id);
    const std::unique_ptr<DIR, int (*)(DIR*)> entries(opendir(folder.c_str()), closedir);
    while (const dirent* entry = entries ? readdir(entries.get()) : nullptr) {
        const std::string_view name = entry->d_name;
        if (name.substr(0, name.find('.')) == number) return folder + '/' + entry->d_name;
    }
    return {};
}

}  // namespace

// A module keeps its resources while it is loaded, so each file is read once.
std::optional<std::vector<BYTE>> ReadResource(HMODULE module, ResourceKind kind, WORD id) {
    static std::map<std::tuple<std::string, ResourceKind, WORD>, std::optional<std::vector<BYTE>>>
        known;
    const std::string folder = ResourceFolder(module);
    if (folder.empty()) return std::nullopt;
    const auto [resource, isNew] = known.try_emplace({folder, kind, id});
    if (!isNew) return resource->second;
    const std::string file = FindNumber(folder + '/' + HostName(folder, KindFolder(kind)), id);
    if (!file.empty()) resource->second = ReadHostFile(file);
    return resource->second;
}

int LoadStringW(HMODULE module, UINT id, LPWSTR buffer, int room) {
    if (room <= 0) return 0;
    const auto bytes = ReadResource(module, ResourceKind::String, static_cast<WORD>(id));
    const std::string_view utf8(bytes ? reinterpret_cast<const char*>(bytes->data()) : "",
                                bytes ? bytes->size() : 0);
    const std::u16string text = ToWide(utf8).substr(0, room - 1);
    CopyText(buffer, room, text);
    return static_cast<int>(text.size());
}
