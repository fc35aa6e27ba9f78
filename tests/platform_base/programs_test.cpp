// Programs started by the driver, and how their arguments reach them.
#include <gtest/gtest.h>

#include "platform/machine/last_error.h"
#include "platform/machine/machine.h"
#include "platform/programs/process_start.h"
#include "platform/programs/shell_start.h"

using Words = std::vector<std::u16string>;

// Checks how a command line becomes words and how programs are started from it. Programs come from
// the simulated machine's table, where an entry is either a function of the test or a program of
// the host. Both CreateProcessW and the shell calls end there or in the machine's records, and the
// exit codes show which arguments arrived.
TEST(Programs, SplitTheirCommandLine) {
    // Backslashes are special only before a quote. In the row with -switch, three of them and a
    // quote give one backslash and a literal quote, so the word goes on; the four at its end give
    // two, and that quote closes it.
    const struct {
        std::u16string_view line;
        Words words;
    } rows[] = {
        {u"", {}},
        {u"  a \t b  ", {u"a", u"b"}},
        {uR"("C:\Program Files\a.exe" -static "Office 1" "")",
         {uR"(C:\Program Files\a.exe)", u"-static", u"Office 1", u""}},
        {uR"(a"b c"d)", {u"ab cd"}},
        {uR"(\\server\x "C:\dir\\" end)", {uR"(\\server\x)", uR"(C:\dir\)", u"end"}},
        {uR"("say \"hi\"" next)", {uR"(say "hi")", u"next"}},
        {uR"("\\\" -switch \\\\" x)", {uR"(\" -switch \\)", u"x"}},
        {uR"("open \)", {uR"(open \)"}},
    };
    for (const auto& row : rows) EXPECT_EQ(SplitCommandLine(row.line), row.words);
}

TEST(Programs, StartFromTheTableOnly) {
    MachineScope machine;
    machine->programs[u"C:\\Drivers\\a.exe"].function = [](const Words& arguments) {
        return static_cast<DWORD>(arguments.size());
    };
    machine->programs[u"C:\\Drivers\\host.exe"].hostProgram = "/bin/sh";

    // The line is a copy because CreateProcessW takes a writable buffer. -1 means that nothing was
    // started.
    const auto run = [](std::u16string line) {
        PROCESS_INFORMATION process{};
        if (!CreateProcessW(nullptr, line.data(), nullptr, nullptr, FALSE, 0, nullptr, nullptr,
                            nullptr, &process))
            return -1;
        DWORD code = 0;
        EXPECT_TRUE(CloseHandle(process.hThread));
        EXPECT_EQ(WaitForSingleObject(process.hProcess, INFINITE), WAIT_OBJECT_0);
        EXPECT_TRUE(GetExitCodeProcess(process.hProcess, &code));
        EXPECT_TRUE(CloseHandle(process.hProcess));
        return static_cast<int>(code);
    };
    // The function returns its number of arguments: 3 shows that the program's own name isn't
    // among them.
    EXPECT_EQ(run(uR"("c:\drivers\A.EXE" -switch "Office 1" "Model")"), 3);
    EXPECT_EQ(run(uR"(c:\drivers\host.exe -c "exit 7")"), 7);
    // The host has this program, but the table doesn't.
    EXPECT_EQ(run(u"/bin/sh -c true"), -1);
    EXPECT_EQ(GetLastError(), ERROR_FILE_NOT_FOUND);
    EXPECT_EQ(run(u""), -1);

    SHELLEXECUTEINFOW start{.cbSize = sizeof(SHELLEXECUTEINFOW),
                            .fMask = SEE_MASK_NOCLOSEPROCESS,
                            .lpVerb = u"runas",
                            .lpFile = u"C:\\Drivers\\a.exe",
                            .lpParameters = u"-static x"};
    DWORD code = 0;
    ASSERT_TRUE(ShellExecuteExW(&start));
    EXPECT_TRUE(GetExitCodeProcess(start.hProcess, &code) && CloseHandle(start.hProcess));
    EXPECT_EQ(code, 2u);
    EXPECT_TRUE(machine->programStarts.back().elevated);
    // Without the flag no handle is handed out, and the one left from the first call must be
    // cleared.
    start.fMask = 0;
    EXPECT_TRUE(ShellExecuteExW(&start));
    EXPECT_FALSE(start.hProcess);
    EXPECT_EQ(OpenHandleCount(), 0);
}

TEST(Programs, ShellIsAskedAndAnswers) {
    MachineScope machine;
    const auto open = [] {
        return reinterpret_cast<LONG_PTR>(
            ShellExecuteW(nullptr, u"open", u"http://a.example", nullptr, nullptr, SW_SHOWNORMAL));
    };
    // ShellExecuteW reports success by a value above 32.
    EXPECT_GT(open(), 32);
    EXPECT_EQ(machine->shellStarts.back().file, u"http://a.example");
    // 2 shows that the verb reached the callback and that its answer comes back unchanged.
    machine->openByShell = [](const ShellStart& start) { return start.verb == u"open" ? 2 : 42; };
    EXPECT_EQ(open(), 2);
}
