#include "platform/programs/process_start.h"

#include <errno.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <thread>
#include <utility>

#include "platform/machine/last_error.h"
#include "platform/machine/machine.h"
#include "platform/programs/table_programs.h"
#include "platform/text/text_conversion.h"

namespace {

// A program that ended with its code, or one of the host system that may still run.
class Process : public SystemObject {
public:
    static std::shared_ptr<Process> Ended(DWORD exitCode) {
        return std::make_shared<Process>(-1, exitCode);
    }
    static std::shared_ptr<Process> Running(pid_t id) { return std::make_shared<Process>(id, 0); }

    Process(pid_t id, DWORD exitCode) : id_(id), exitCode_(exitCode) {}
    // Somebody has to ask for the end of a program, or the host system keeps a trace of it.
    ~Process() override {
        if (id_ > 0) std::thread([id = id_] { waitpid(id, nullptr, 0); }).detach();
    }

    bool Wait() override {
        Ask(0);
        return true;
    }
    DWORD ExitCode() {
        constexpr DWORD kStillActive = 259;
        Ask(WNOHANG);
        return id_ > 0 ? kStillActive : exitCode_;
    }

private:
    void Ask(int options) {
        if (id_ <= 0) return;
        int status = 0;
        pid_t ended;
        do {
            ended = waitpid(id_, &status, options);
        } while (ended < 0 && errno == EINTR);
        if (ended == 0) return;
        // Of a program whose end can't be learned nobody may think that it did its work.
        exitCode_ = ended > 0 && WIFEXITED(status) ? WEXITSTATUS(status) : 1;
        id_ = -1;
    }

    pid_t id_;
    DWORD exitCode_;
};

std::shared_ptr<Process> StartHostProgram(const std::string& program,
                                          const std::vector<std::u16string>& arguments) {
    std::vector<std::string> texts{program};
    for (const std::u16string& argument : arguments) texts.push_back(ToUtf8(argument));
    std::vector<char*> pointers;
    for (std::string& text : texts) pointers.push_back(text.data());
    pointers.push_back(nullptr);
    pid_t id;
    const int error =
        posix_spawnp(&id, program.c_str(), nullptr, nullptr, pointers.data(), environ);
    return error == 0 ? Process::Running(id) : nullptr;
}

bool IsBlank(WCHAR unit) {
    return unit == u' ' || unit == u'\t';
}

}  // namespace

std::shared_ptr<SystemObject> StartTableProgram(ProgramStart start) {
    Machine& machine = ThisMachine();
    const auto found = machine.programs.find(start.program);
    if (found != machine.programs.end()) {
        const ProgramFacts program = found->second;  // the program may change the table
        machine.programStarts.push_back(start);
        if (program.function) return Process::Ended(program.function(start.arguments));
        if (auto process = StartHostProgram(program.hostProgram, start.arguments)) return process;
    }
    SetLastError(ERROR_FILE_NOT_FOUND);
    return nullptr;
}

BOOL CreateProcessW(LPCWSTR application, LPWSTR commandLine, void*, void*, BOOL, DWORD, void*,
                    LPCWSTR, const STARTUPINFOW*, PROCESS_INFORMATION* process) {
    std::vector<std::u16string> words = SplitCommandLine(commandLine ? commandLine : u"");
    if (words.empty()) words.emplace_back();
    ProgramStart start{application ? application : words[0], {words.begin() + 1, words.end()}};
    const std::shared_ptr<SystemObject> started = StartTableProgram(std::move(start));
    if (!started) return FALSE;
    *process = {OpenHandle(started), OpenHandle(started), 0, 0};
    return TRUE;
}

BOOL GetExitCodeProcess(HANDLE handle, DWORD* exitCode) {
    const auto process = FindObject<Process>(handle);
    if (!process) {
        SetLastError(ERROR_INVALID_HANDLE);
        return FALSE;
    }
    *exitCode = process->ExitCode();
    return TRUE;
}

std::vector<std::u16string> SplitCommandLine(std::u16string_view line) {
    std::vector<std::u16string> arguments;
    bool quoted = false;
    bool inside = false;  // an argument has begun, perhaps an empty one
    for (std::size_t i = 0; i < line.size(); ++i) {
        if (!quoted && IsBlank(line[i])) {
            inside = false;
            continue;
        }
        if (!std::exchange(inside, true)) arguments.emplace_back();
        if (line[i] == u'"') {
            quoted = !quoted;
            continue;
        }
        if (line[i] != u'\\') {
            arguments.back() += line[i];
            continue;
        }
        const std::size_t end = std::min(line.find_first_not_of(u'\\', i), line.size());
        const std::size_t count = end - i;
        const bool beforeMark = end < line.size() && line[end] == u'"';
        arguments.back().append(beforeMark ? count / 2 : count, u'\\');
        i = end - 1;
        if (!beforeMark || count % 2 == 0) continue;
        arguments.back() += u'"';
        i = end;
    }
    return arguments;
}
