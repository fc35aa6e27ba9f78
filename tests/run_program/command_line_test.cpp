// What the program makes of the words behind ./run.
#include "tests/run_program/program_run.h"

using CommandLine = ProgramRun;

// Starts the program with all sorts of words and judges it by its exit code, its standard output
// and its complaints. Words it can't make sense of end with 2, output that can't be written with
// 1, and success with 0. Complaints come on standard error, so standard output stays empty when
// the words are wrong.
TEST_F(CommandLine, WrongWordGetsOneLine) {
    const struct {
        const char* words;
        const char* named;
    } cases[] = {
        {"sheets", "sheets"},
        {"sheet printer", "printer"},
        {"ticket now", "now"},
        {"ticket --steps file", "--steps"},
        {"ticket --set", "--set"},
        {"ticket --printer c9", "c9"},
        {"ticket --set Duplexx=1", "Duplexx"},
        {"ticket --set Duplex=Sideways", "LongEdge"},  // tells what it can be
        {"--printer m1 --variant lock", "lock"},
        {"dialog", "name"},
        {"dialog echo", "echo"},
        {"settings", "standard input"},
        {"check a.xml b.xml", "b.xml"},
    };
    for (const auto& [words, named] : cases) {
        SCOPED_TRACE(words);
        const Ending ending = Run(words);
        EXPECT_EQ(ending.exitCode, 2);
        EXPECT_EQ(ending.output, "");
        // The expression has to match the whole text, so this allows exactly one line, neither
        // empty nor without its line end.
        EXPECT_THAT(ending.messages, testing::MatchesRegex("[^\n]+\n"));
        EXPECT_THAT(ending.messages, testing::HasSubstr(named));
    }
}

TEST_F(CommandLine, ListsPrintersByTheNameThatOpensThem) {
    const std::string printers = Run("printers").output;
    // The first column is what --printer takes, as the next run shows with m1.
    EXPECT_THAT(printers, testing::HasSubstr("m1  Small Office  (variants: public)\n"));
    const Ending ending = Run("capabilities --printer m1");
    EXPECT_EQ(ending.exitCode, 0);
    EXPECT_THAT(ending.output, testing::StartsWith("<?xml"));
    EXPECT_THAT(ending.output, testing::HasSubstr("<psf:PrintCapabilities "));
    EXPECT_EQ(ending.messages, "");
}

TEST_F(CommandLine, HelpComesByAnyOfItsNames) {
    const std::string help = Run("help").output;
    EXPECT_THAT(help, testing::HasSubstr("./run ticket"));
    for (const char* words : {"--help", "-h", "sheet --help"}) EXPECT_EQ(Run(words).output, help);
}

TEST_F(CommandLine, OutputThatIsLostIsAFailure) {
    // Run puts the words last in its command, so this redirection overrides the one to the output
    // file. Writing to /dev/full fails as on a full disk, and the program has to notice that
    // before it ends.
    for (const std::string words : {"ticket", "printers"})
        EXPECT_EQ(Run(words + " >/dev/full").exitCode, 1) << words;
}
