// Settings on their way into a print ticket and out of it.
#include "tests/run_program/program_run.h"

using Tickets = ProgramRun;

// Sends settings through a print ticket and back. One run writes the ticket to standard output, a
// second one reads it from standard input and describes the settings on its own standard output.
// The other tests change the ticket's text between the two runs, or ask for settings and input
// that have to be refused.
TEST_F(Tickets, CarrySettings) {
    // Without --set the ticket has nothing to say beyond the defaults.
    EXPECT_EQ(Run("settings -", Run("ticket").output).output,
              "The ticket asks for the printer's defaults.\n");

    // Names and numbers are both accepted as values: paper type 1 returns as Recycled.
    const Ending ticket = Run("ticket --set Duplex=ShortEdge --set PaperSize=A3 --set PaperType=1");
    EXPECT_EQ(ticket.exitCode, 0);
    EXPECT_EQ(ticket.messages, "");
    const Ending settings = Run("settings -", ticket.output);
    EXPECT_EQ(settings.exitCode, 0);
    EXPECT_EQ(settings.output,
              "Two-sided printing: Two-sided, short edge\n"
              "Paper size: A3 (297 x 420 mm)\n"
              "Paper type: Recycled\n");
    // The block holds the value 2 in four bytes, lowest first.
    EXPECT_THAT(Run("settings - --blocks", ticket.output).output,
                testing::HasSubstr("Two-sided, short edge\n  Duplex 02 00 00 00\n"));
    EXPECT_EQ(Run("check -", ticket.output).exitCode, 0);
    EXPECT_EQ(Run("settings -", Run("ticket --set Orientation=Landscape").output).output,
              "Orientation: Landscape\n");
}

TEST_F(Tickets, RefuseWhatThePrinterCanNot) {
    // What was asked for has to survive the check of all settings together. Copies=0 is corrected
    // to 1, and the program refuses with both values named instead of writing a ticket that
    // differs from the request.
    const struct {
        std::string settings;
        const char* why;
    } cases[] = {
        {"PaperSize=EnvelopeDL --set Duplex=LongEdge", "Choose another paper size"},
        {"Duplex=LongEdge --set PaperType=Transparency", "Duplex=LongEdge didn't last"},
        {"Copies=0", "Copies=0 didn't last: the ticket would say 1."},
    };
    for (const auto& [settings, why] : cases) {
        SCOPED_TRACE(settings);
        const Ending ending = Run("ticket --set " + settings);
        EXPECT_EQ(ending.exitCode, 1);
        EXPECT_EQ(ending.output, "");
        EXPECT_THAT(ending.messages, testing::HasSubstr(why));
    }
}

TEST_F(Tickets, AreReadInTheirOwnEncoding) {
    std::string ticket = Run("ticket --set Orientation=Landscape").output;
    // Drops the XML declaration, whose encoding wouldn't fit the versions built below. The 2 is
    // the length of "?>".
    ticket.erase(0, ticket.find("?>") + 2);
    std::string little = "\xFF\xFE", big = "\xFE\xFF";
    // Turns each byte into one UTF-16 unit, with the zero after it or before it. This holds only
    // while the ticket is plain ASCII.
    for (const char sign : ticket) little += {sign, 0}, big += {0, sign};
    // The byte F6 followed by a blank isn't valid UTF-8, so this version can be read only by a
    // parser that heeds the declared encoding.
    const std::string latin = "<?xml version='1.0' encoding='ISO-8859-1'?><!-- \xF6 -->" + ticket;
    // The last version is UTF-8 with a byte order mark. All four have to give the same answer.
    for (const std::string& bytes : {little, big, latin, "\xEF\xBB\xBF" + ticket})
        EXPECT_EQ(Run("settings -", bytes).output, "Orientation: Landscape\n");
}

TEST_F(Tickets, ShowNoSecret) {
    std::string ticket = Run("ticket").output;
    // Inserted before the root's closing tag, so that the root holds both parameters.
    ticket.insert(ticket.rfind("</"),
                  "<psf:ParameterInit name='ns0000:JobAccountingAccountingLogin'>"
                  "<psf:Value xsi:type='xs:string'>ada</psf:Value></psf:ParameterInit>"
                  "<psf:ParameterInit name='ns0000:JobAccountingAccountingPassword'>"
                  "<psf:Value xsi:type='xs:string'>xyz</psf:Value></psf:ParameterInit>");
    const std::string told = Run("settings - --blocks", ticket).output;
    // The login "ada" shows as UTF-16 bytes. The password in that form would contain 78 00 79, and
    // neither this nor its plain text may appear.
    EXPECT_THAT(told, testing::HasSubstr("  JobAccounting 00 00 61 00 64 00 61 00 00 "));
    EXPECT_THAT(told, testing::Not(testing::HasSubstr("78 00 79")));
    EXPECT_THAT(told, testing::Not(testing::HasSubstr("xyz")));
}

TEST_F(Tickets, UnreadableOnesGetOneLine) {
    const std::string texts[] = {"", "no ticket", "<open>", "<other/>",
                                 "<!DOCTYPE a [<!ENTITY e SYSTEM '/etc/passwd'>]><a>&e;</a>"};
    // None of these may pass for a ticket that asks for nothing: each must fail with exactly one
    // line.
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
