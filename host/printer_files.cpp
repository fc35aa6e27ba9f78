#include "host/printer_files.h"

#include <algorithm>
#include <memory>

#include "host/change_stamp.h"
#include "platform/files/file_access.h"
#include "platform/text/text_conversion.h"
#include "platform/text/wide_format.h"
#include "platform/xml/xml_reading.h"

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
    std::u16string problem;  // when there is no content
};
std::map<fs::path, ReadFileContent>& KnownFiles() {
    static std::map<fs::path, ReadFileContent> files;
    return files;
}

ReadFileContent ReadXmlFile(const fs::path& path, fs::file_time_type time) {
    if (const auto bytes = ReadHostFile(path)) {
        const std::u16string text = ToWide(std::string(bytes->begin(), bytes->end()));
        if (auto content = ReadConfigText(text)) return {time, std::move(content)};
        if (const auto fault = FindXmlFault(text))
            return {time, std::nullopt,
                    Format(u"%s, line %d: faulty XML (%s)", path.u16string(), fault->line,
                           fault->reason)};
    }
    return {time, std::nullopt, Format(u"%s can't be read", path.u16string())};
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
    // The layers of the layout are joined only when a page is asked for: too late to tell a fault.
    for (const std::u16string& folder : m_folders) ReadFile(m_source.root / folder / "layout.xml");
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

std::vector<std::u16string> PrinterFiles::ListVariants() const {
    std::vector<std::u16string> names;
    std::error_code error;
    for (const auto& file :
         fs::directory_iterator(m_source.root / m_source.folder / "variants", error))
        if (file.path().extension() == ".xml") names.push_back(file.path().stem().u16string());
    std::sort(names.begin(), names.end());
    return names;
}

const ConfigNode* PrinterFiles::ReadFile(const fs::path& path) {
    const auto time = TimeOf(path);
    m_times[path] = time;
    if (time == fs::file_time_type::min()) return nullptr;
    auto [known, isNew] = KnownFiles().try_emplace(path);
    if (isNew || known->second.time != time) known->second = ReadXmlFile(path, time);
    if (known->second.content) return &*known->second.content;
    m_problem = known->second.problem;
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
