// A program of the host system that a test starts, reads from and ends.
#pragma once

#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <string>
#include <vector>

extern char** environ;

class ChildProcess {
public:
    explicit ChildProcess(std::vector<std::string> command) {
        std::vector<char*> arguments;
        for (std::string& word : command) arguments.push_back(word.data());
        arguments.push_back(nullptr);
        int ends[2];
        if (pipe(ends) != 0) return;
        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        posix_spawn_file_actions_adddup2(&actions, ends[1], 1);
        posix_spawn_file_actions_addclose(&actions, ends[0]);
        if (posix_spawnp(&process_, arguments[0], &actions, nullptr, arguments.data(), environ) !=
            0)
            process_ = 0;
        posix_spawn_file_actions_destroy(&actions);
        close(ends[1]);
        output_ = ends[0];
    }
    ~ChildProcess() {
        Terminate();
        Wait();
        if (output_ >= 0) close(output_);
    }
    ChildProcess(const ChildProcess&) = delete;
    ChildProcess& operator=(const ChildProcess&) = delete;

    // Without its end; waits for it. Empty when the program has closed its output.
    std::string ReadLine() {
        std::string line;
        char next = 0;
        while (read(output_, &next, 1) == 1 && next != '\n') line += next;
        return line;
    }
    void Terminate() {
        if (process_) kill(process_, SIGTERM);
    }
    // The exit code, -1 for any other end.
    int Wait() {
        int status = -1;
        if (process_) waitpid(process_, &status, 0);
        process_ = 0;
        return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
    }

private:
    pid_t process_ = 0;
    int output_ = -1;
};
