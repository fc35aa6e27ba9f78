// The dialogs in which a feature lets the user choose a file of its own kind.
#pragma once

#include <optional>
#include <string>

struct FileChoice {
    std::u16string filter;  // descriptions and their patterns, parted by NUL
    std::u16string extension;
    std::u16string folder;   // where the dialog begins
    std::u16string current;  // chosen from the start
};

// Nothing when the user cancels.
std::optional<std::u16string> ChooseFileToOpen(const FileChoice& choice);
// The user has agreed to replace the file if there is one.
std::optional<std::u16string> ChooseFileToSave(const FileChoice& choice);
