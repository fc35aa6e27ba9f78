// The program behind ./run, started as a person starts it, in a home of its own and without a
// display.
#pragma once

#include <gmock/gmock.h>

#include <cstdlib>
#include <fstream>
#include <iterator>
#include <string>

#include "tests/support/temporary_folder.h"

class ProgramRun : public testing::Test {
protected:
    struct Ending {
        int exitCode;
        std::string output;    // what was asked for
        std::string messages;  // complaints
    };

    // The words may redirect standard output elsewhere.
    Ending Run(const std::string& words, const std::string& input = "") const {
        const std::string command =
            "env -u DISPLAY -u WAYLAND_DISPLAY XDG_DATA_HOME=" + folder.Path() +
            " " RUN_PROGRAM " <" + folder.Write("input", input) + " >" + folder.Path("output") +
            " 2>" + folder.Path("messages") + " " + words;
        const int status = std::system(command.c_str());
        return {WIFEXITED(status) ? WEXITSTATUS(status) : -1, Read("output"), Read("messages")};
    }

    TemporaryFolder folder;

private:
    std::string Read(const std::string& file) const {
        std::ifstream stream(folder.Path(file));
        return {std::istreambuf_iterator(stream), {}};
    }
};
