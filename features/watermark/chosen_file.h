// The dialogs in which a feature lets the user choose a file of its own kind.
#pragma once

#include <optional>
#include <string>

class CFeatureDescriptor;

struct FileChoice {
    std::u16string_view extension;
    std::u16string folder;   // where the dialog begins
    std::u16string current;  // chosen from the start
};

// Nothing when the user cancels. The kind of file is called by the feature's message "FilterText".
std::optional<std::u16string> ChooseFileToOpen(const CFeatureDescriptor& asker,
                                               const FileChoice& choice);
// The user has agreed to replace the file if there is one.
std::optional<std::u16string> ChooseFileToSave(const CFeatureDescriptor& asker,
                                               const FileChoice& choice);
