// The paper that the sheet shows is the one that the program gets.
#include "blocks/paper_blocks.h"
#include "tests/support/sheet_fixture.h"

namespace {

// Writes a paper into new settings, opens the sheet on its Paper page and compares the text in the
// list with the number and width that come back after OK. Each paper is tried twice: left alone,
// and after choosing another one and returning to it.
class PaperSizeSheet : public SheetTest {};

TEST_F(PaperSizeSheet, APaperThatNoListHasShowsAsItIsPrinted) {
    // Lengths come first and count tenths of a millimetre: 2000 by 1500 reads "150 x 200 mm". With
    // the unit 1 the text is in inches, 1524 / 254 = 6.00 and 2540 / 254 = 10.00. The unknown
    // number 99 turns into A4 with its own width of 2100.
    const struct {
        PaperSizeData given;
        LPCWSTR shown;
        WORD value;
        WORD width;
    } kCases[] = {
        {{kFreeCustomPaper, 2000, 1500}, u"150 x 200 mm", kFreeCustomPaper, 1500},
        {{kFreeCustomPaper, 2540, 1524, u"Ticket", 1}, u"6.00 x 10.00 in", kFreeCustomPaper, 1524},
        {{99, 2000, 1500, u"Of another printer"}, u"A4 (210 x 297 mm)", 9, 2100},
    };
    const ControlName list = Field(u"Paper size");
    for (const auto& [given, shown, value, width] : kCases) {
        for (const bool looksAround : {false, true}) {
            settings.Attach(host.CreateDevMode(&printer, nullptr, true));
            WriteBlock(settings.Get(), kFeaturePaperSize, given);
            user.PickTab(u"Paper");
            user.Do([=] { EXPECT_EQ(ToUtf8(SelectedText(list)), ToUtf8(shown)); });
            // Going to A5 and back shows that a paper outside the usual list keeps its entry and
            // its measures once another was selected.
            if (looksAround) {
                user.Choose(list, u"A5 (148 x 210 mm)");
                user.Choose(list, shown);
            }
            user.Ok();
            EXPECT_TRUE(ShowDocument());
            const auto paper = ReadBlock<PaperSizeData>(settings.Get(), kFeaturePaperSize);
            EXPECT_EQ(paper.Value, value);
            EXPECT_EQ(paper.Width, width);
        }
    }
}

}  // namespace
