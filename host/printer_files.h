// The files that describe a printer, layer over layer.
//
// The lowest layer is common/, then come the folders that printer.xml names as base, the printer's
// own folder, its variants that are switched on, and what a test changed.
#pragma once

#include <filesystem>
#include <map>

#include "host/config_tree.h"
#include "platform/types/basic_types.h"

// Printers' files are found here on the platform's drives.
inline constexpr char16_t kPrinterDrive = u'z';

struct PrinterSource {
    std::filesystem::path root;  // folder of all printers
    std::u16string folder;
    std::u16string modelFolder;  // stands for base="*", the model of a universal queue
    std::vector<std::u16string> variants;
    std::u16string language = u"en";
    ConfigNode changes;  // holds elements printer, model, layout, texts like a variant's file
    bool helpNamesControls = false;  // a script asks for help to learn which control it sees

    bool operator==(const PrinterSource&) const = default;
};

// Folders with a printer.xml, in alphabetical order.
std::vector<std::u16string> ListPrinterFolders(const std::filesystem::path& root);

class PrinterFiles {
public:
    explicit PrinterFiles(PrinterSource source);

    // Empty when all is well, else which file can't be used.
    const std::u16string& GetProblem() const { return m_problem; }
    const PrinterSource& GetSource() const { return m_source; }
    const std::vector<std::u16string>& GetFolders() const { return m_folders; }  // lowest first
    // Those of the printer's own folder, in alphabetical order.
    std::vector<std::u16string> ListVariants() const;

    ConfigNode ReadPrinter() { return ReadLayers(u"printer", u"printer.xml"); }
    ConfigNode ReadModel() { return ReadLayers(u"model", u"model.xml"); }
    ConfigNode ReadLayout() { return ReadLayers(u"layout", u"layout.xml"); }
    // English, and over it the texts of the language.
    ConfigNode ReadTexts();

    bool HaveChanged() const;
    DWORD GetStamp() const;  // follows from the files and all that the source names

private:
    ConfigNode ReadLayers(std::u16string_view element, const std::u16string& file);
    const ConfigNode* ReadFile(const std::filesystem::path& path);
    void AddFolder(const std::u16string& folder, int depth);
    void AddVariant(const std::u16string& name);

    PrinterSource m_source;
    std::vector<std::u16string> m_folders;  // lowest first
    std::vector<std::filesystem::path> m_variants;
    std::map<std::filesystem::path, std::filesystem::file_time_type> m_times;
    std::u16string m_problem;
};
