#include "host/printer_files.h"

#include <algorithm>
#include <fstream>
#include <iterator>
#include <memory>

#include "host/change_stamp.h"
#include "platform/text/text_conversion.h"
#include "platform/text/wide_format.h"

namespace {

namespace fs = std::filesystem;

constexpr int kMostBases = 8;
constexpr std::u16string_view kCommonFolder = u"common";
constexpr std::u16string_view kDefaultLanguage = u"en";

// Missing files have a time as well, so that their coming is seen.
fs::file_time_type TimeOf(const fs::path& path) {
    std::error_code error;
    const auto time = fs::last_write_time(path, error);
    return error ? fs::file_time_type::min() : time;
}

// Several hosts and reloads share what was read from a file.
struct ReadFileContent {
    fs::file_time_type time;
    std::optional<ConfigNode> content;
};
std::map<fs::path, ReadFileContent>& KnownFiles() {
    static std::map<fs::path, ReadFileContent> files;
    return files;
}

std::optional<ConfigNode> ReadXmlFile(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    const std::string bytes(std::istreambuf_iterator<char>(file), {});
    return ReadConfigText(ToWide(bytes));
}

// Paths of pictures and companions are written as they lie in the printer's folder.
void ResolvePath(ConfigNode& printer, std::u16string_view attribute, std::u16string_view folder) {
    const std::u16string* path = printer.Find(attribute);
    if (!path || path->find(u':') != path->npos) return;
    std::u16string full = Format(u"%c:\\%s\\%s", kPrinterDrive, folder, *path);
    std::replace(full.begin(), full.end(), u'/', u'\\');
    printer.Set(attribute, full);
}

}  // namespace

std::vector<std::u16string> ListPrinterFolders(const fs::path& root) {
    std::vector<std::u16string> folders;
    std::error_code error;
    for (const fs::directory_entry& entry : fs::directory_iterator(root, error))
        if (fs::exists(entry.path() / "printer.xml"))
            folders.push_back(entry.path().filename().u16string());
    std::erase(folders, kCommonFolder);
    std::sort(folders.begin(), folders.end());
    return folders;
}

PrinterFiles::PrinterFiles(PrinterSource source) : m_source(std::move(source)) {
    AddFolder(std::u16string(kCommonFolder), 0);
    AddFolder(m_source.folder, 0);
    for (const std::u16string& variant : m_source.variants) AddVariant(variant);
    for (const std::u16string& folder : m_folders)
        for (const char* file : {"printer.xml", "model.xml", "layout.xml"})
            m_times.emplace(m_source.root / folder / file, fs::file_time_type());
    for (auto& [path, time] : m_times) time = TimeOf(path);
}

void PrinterFiles::AddFolder(const std::u16string& folder, int depth) {
    if (const ConfigNode* printer = ReadFile(m_source.root / folder / "printer.xml")) {
        std::u16string base(printer->Get(u"base"));
        if (base == u"*") base = m_source.modelFolder;
        if (!base.empty() && depth < kMostBases) AddFolder(base, depth + 1);
    }
    if (std::find(m_folders.begin(), m_folders.end(), folder) == m_folders.end())
        m_folders.push_back(folder);
}

void PrinterFiles::AddVariant(const std::u16string& name) {
    for (auto folder = m_folders.rbegin(); folder != m_folders.rend(); ++folder) {
        const fs::path path = m_source.root / *folder / "variants" / (name + u".xml");
        if (!fs::exists(path)) continue;
        m_variants.push_back(path);
        m_times.emplace(path, fs::file_time_type());
        return;
    }
    m_problem = Format(u"%s has no variant %s", m_source.folder, name);
}

const ConfigNode* PrinterFiles::ReadFile(const fs::path& path) {
    const auto time = TimeOf(path);
    m_times[path] = time;
    if (time == fs::file_time_type::min()) return nullptr;
    auto [known, isNew] = KnownFiles().try_emplace(path);
    if (isNew || known->second.time != time) known->second = {time, ReadXmlFile(path)};
    if (known->second.content) return &*known->second.content;
    m_problem = Format(u"%s can't be read", path.u16string());
    return nullptr;
}

ConfigNode PrinterFiles::ReadLayers(std::u16string_view element, const std::u16string& file) {
    ConfigNode result{std::u16string(element), {}, {}, {}};
    for (const std::u16string& folder : m_folders) {
        const ConfigNode* layer = ReadFile(m_source.root / folder / file);
        if (!layer) continue;
        LayOver(result, *layer);
        ResolvePath(result, u"stem", folder);
        ResolvePath(result, u"data", folder);
    }
    for (const fs::path& variant : m_variants)
        if (const ConfigNode* content = ReadFile(variant))
            if (const ConfigNode* layer = content->FindChild(element)) LayOver(result, *layer);
    if (const ConfigNode* layer = m_source.changes.FindChild(element)) LayOver(result, *layer);
    return result;
}

ConfigNode PrinterFiles::ReadTexts() {
    ConfigNode texts = ReadLayers(u"texts", u"texts/" + std::u16string(kDefaultLanguage) + u".xml");
    if (m_source.language != kDefaultLanguage)
        LayOver(texts, ReadLayers(u"texts", u"texts/" + m_source.language + u".xml"));
    return texts;
}

bool PrinterFiles::HaveChanged() const {
    return std::any_of(m_times.begin(), m_times.end(),
                       [](const auto& file) { return TimeOf(file.first) != file.second; });
}

DWORD PrinterFiles::GetStamp() const {
    ChangeStamp stamp;
    for (const auto& [path, time] : m_times) {
        stamp.Add(path.u16string());
        stamp.Add(static_cast<ULONGLONG>(time.time_since_epoch().count()));
    }
    for (const std::u16string& variant : m_source.variants) stamp.Add(variant);
    stamp.Add(m_source.modelFolder);
    stamp.Add(m_source.language);
    stamp.Add(WriteConfigText(m_source.changes));
    return stamp.Get();
}
