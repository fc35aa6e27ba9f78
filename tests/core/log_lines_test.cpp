// The diagnostic log: what its lines look like, and that nothing is written while it is off.
#include <gmock/gmock.h>

#include "core/log.h"
#include "platform/machine/clock.h"
#include "platform/machine/machine.h"

namespace {

using testing::ElementsAre;

class LogLines : public testing::Test {
protected:
    LogLines() {
        StopClock({2024, 3, 4, 7, 9, 5, 1, 250});
        LogOpen(nullptr, true);
    }
    ~LogLines() override { LogOpen(nullptr, false); }

    // Lines of this thread, less its number.
    std::vector<std::u16string> Lines() {
        std::vector<std::u16string> lines = machine->debugOutput;
        for (std::u16string& line : lines)
            if (line.starts_with(u"[Thread: ")) line.erase(0, line.find(u' ', 9));
        return lines;
    }

    MachineScope machine;
};

TEST_F(LogLines, HaveStampAndFunction) {
    {
        const Logger scope(u"void Apply()");
        AdvanceClock(1234);
        LogFunctionLine(kInsideFunction, u"CPage::OnApply", u"%d of %s", 3, u"Copies");
    }
    LogText(u"plain");
    LogRaw(u"bare");
    LogErrorCode(123456);
    EXPECT_THAT(
        Lines(),
        ElementsAre(u"  Time: 09:05:01:250]  <<< Function void Apply() : enter\n",
                    u"  Time: 09:05:02:484]  === Function CPage::OnApply : 3 of Copies\n",
                    u"  Time: 09:05:02:484]  >>> Function void Apply() : leave after 1.234 "
                    u"sec.\n\n",
                    u"plain\n", u"bare", u"  Time: 09:05:02:484]  Last error code: 123456\n"));
}

TEST_F(LogLines, AreCutAndSilentWhenOff) {
    LogText(u"%s", std::u16string(5000, u'x'));
    LogOpen(nullptr, false);
    LogLine(u"unseen");
    const Logger scope(u"unseen");
    EXPECT_THAT(Lines(), ElementsAre(std::u16string(2047, u'x') + u'\n'));
}

// Fields of a DEVMODE may fill their room without a terminator.
TEST(ChangeReport, DescribesFieldsInTheRoomThatIsLeft) {
    const WCHAR before[] = {u'A', u'4', u'!', u'?'};
    const WCHAR after[] = {u'A', u'5', 0, u'?'};
    WCHAR report[600];
    EXPECT_EQ(FormatStringChange(before, after, 3, u"form", report, 600), 16u);
    EXPECT_EQ(std::u16string(report), u"form: A4! -> A5\n");
    EXPECT_EQ(FormatStringChange(before, before, 3, u"form", report, 600), 0u);
    EXPECT_EQ(FormatBinaryChange(before, after, 4, u"private", report, 100), 1u);
    EXPECT_EQ(std::u16string(report), u".");
    EXPECT_EQ(FormatBinaryChange(before, after, 4, u"private", report, 2), 0u);
}

}  // namespace
