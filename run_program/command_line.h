// The words behind ./run.
#pragma once

#include <optional>
#include <string>
#include <vector>

struct CommandLine {
    std::string argument;  // kind of sheet, name of a dialog, or file of a print ticket
    std::string printer = "c1";
    std::string variant;
    std::string pictures;               // folder
    std::string steps;                  // file
    std::vector<std::string> settings;  // Feature=value
    bool blocks = false;
};

// Answers with the exit code. A wrong word is told in one line.
int RunCall(const std::vector<std::string>& words);
