// Settings on their way into a print ticket and out of it.
#include "tests/run_program/program_run.h"

using Tickets = ProgramRun;

// Sends settings through a print ticket and back. One run writes the ticket to standard output,
// and a second one reads it from standard input, where a lone hyphen takes the place of a file
// name. The description of the settings is read from standard error here. Further tests cover
// tickets that are refused, hold a password or can't be parsed.
TEST_F(Tickets, CarrySettings) {
    // A ticket made without any --set holds nothing that differs from the defaults.
    EXPECT_EQ(Run("settings -", Run("ticket").output).messages,
              "The ticket asks for the printer's defaults.\n");

    // A value can be given by its name or by its number: the 1 for the paper type comes back as
    // Recycled.
    const Ending ticket = Run("ticket --set Duplex=ShortEdge --set PaperSize=A3 --set PaperType=1");
    EXPECT_EQ(ticket.exitCode, 0);
    EXPECT_EQ(ticket.messages, "");
    const Ending settings = Run("settings -", ticket.output);
    EXPECT_EQ(settings.exitCode, 0);
    EXPECT_EQ(settings.messages,
              "Two-sided printing: Two-sided, short edge\n"
              "Paper size: A3 (297 x 420 mm)\n"
              "Paper type: Recycled\n");
    // The blocks show raw bytes, lowest byte first, so 02 00 00 00 is the value 2 in four bytes.
    EXPECT_THAT(Run("settings - --blocks", ticket.output).messages,
                testing::HasSubstr("Two-sided, short edge\n  Duplex 02 00 00 00\n"));
    EXPECT_EQ(Run("check -", ticket.output).exitCode, 0);
    EXPECT_EQ(Run("settings -", Run("ticket --set Orientation=Landscape").output).messages,
              "Orientation: Landscape\n");
}

TEST_F(Tickets, RefuseWhatThePrinterCanNot) {
    const Ending ending = Run("ticket --set PaperSize=EnvelopeDL --set Duplex=LongEdge");
    EXPECT_EQ(ending.exitCode, 1);
    // Nothing is written, so a refused ticket can't be taken for a valid one further down a pipe.
    EXPECT_EQ(ending.output, "");
    EXPECT_THAT(ending.messages, testing::HasSubstr("Choose another paper size"));
}

TEST_F(Tickets, ShowNoSecret) {
    std::string ticket = Run("ticket").output;
    // The last closing tag is that of the root element, so the two parameters become its last
    // children.
    ticket.insert(ticket.rfind("</"),
                  "<psf:ParameterInit name='ns0000:JobAccountingAccountingLogin'>"
                  "<psf:Value xsi:type='xs:string'>ada</psf:Value></psf:ParameterInit>"
                  "<psf:ParameterInit name='ns0000:JobAccountingAccountingPassword'>"
                  "<psf:Value xsi:type='xs:string'>xyz</psf:Value></psf:ParameterInit>");
    const std::string messages = Run("settings - --blocks", ticket).messages;
    // This is "ada" as UTF-16, two bytes a character. The password would begin with 78 00 79 in
    // the same form, so it is looked for both as bytes and as text.
    EXPECT_THAT(messages, testing::HasSubstr("  JobAccounting 00 00 61 00 64 00 61 00 00 "));
    EXPECT_THAT(messages, testing::Not(testing::HasSubstr("78 00 79")));
    EXPECT_THAT(messages, testing::Not(testing::HasSubstr("xyz")));
}

TEST_F(Tickets, UnreadableOnesGetOneLine) {
    // Empty input, plain text, an element left open, a wrong root and an entity that names a local
    // file: each ends with 1 and a single line.
    const std::string texts[] = {"", "no ticket", "<open>", "<other/>",
                                 "<!DOCTYPE a [<!ENTITY e SYSTEM '/etc/passwd'>]><a>&e;</a>"};
    for (const std::string& text : texts) {
        SCOPED_TRACE(text);
        const Ending ending = Run("settings -", text);
        EXPECT_EQ(ending.exitCode, 1);
        EXPECT_THAT(ending.messages, testing::MatchesRegex("[^\n]+\n"));
    }
    const Ending missing = Run("check missing.xml");
    EXPECT_EQ(missing.exitCode, 1);
    EXPECT_EQ(missing.messages, "missing.xml can't be read.\n");
}
