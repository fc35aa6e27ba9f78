// Paper sizes, custom papers and what the trays hold, by mouse and by keyboard.
#include "blocks/field_text.h"
#include "blocks/paper_blocks.h"
#include "features/paper/custom_papers_dialog.h"
#include "printer/paper_lists.h"
#include "tests/support/document_sheet.h"
#include "tests/support/setting_words.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The helpers turn papers into lines of text, so that a failing test shows which paper differs.
// What is stored is compared apart from what a dialog holds in memory.
class PaperFeatures : public KitTest {
protected:
    // "Card 1000 x 1500 = 7000" for each paper, and what is chosen.
    static std::string Describe(const PaperSizeData& paper) {
        char numbers[40];
        std::snprintf(numbers, sizeof numbers, " %d x %d%s = %x", paper.Width, paper.Length,
                      paper.Inch ? " in" : "", paper.Value);
        return ToUtf8(FieldText(paper.Name)) + numbers;
    }
    // Loads the list anew from the printer at each call, so it shows what was really stored and
    // not what a page or dialog still remembers. The flag picks between the papers of the device
    // and those of the user.
    std::vector<std::string> Stored(bool ofDevice) {
        CustomPaperList papers;
        LoadCustomPaperList(&printer, &papers, ofDevice);
        std::vector<std::string> lines;
        for (const PaperSizeData* paper : papers) lines.push_back(Describe(*paper));
        return lines;
    }
    static std::vector<int> MarksOf(ControlName list) {
        std::vector<int> marks;
        for (const Row& row : RowsOf(list)) marks.push_back(row.image);
        return marks;
    }
};

// --- The dialog of custom papers ---

enum { kList = 12, kAdd, kUpdate, kDelete, kName = 17, kWidthText = 19, kWidth = 21, kInches = 26 };

// Only adds a step to the script: the buttons are looked at when the user gets there, not when
// this is called. The expected values are captured by copy because the parameters are gone by
// then.
void ExpectButtons(ScriptedUser& user, bool add, bool update, bool remove) {
    user.Do([=] {
        EXPECT_EQ(IsEnabled(kAdd), add);
        EXPECT_EQ(IsEnabled(kUpdate), update);
        EXPECT_EQ(IsEnabled(kDelete), remove);
    });
}

// Length comes before width here, while Describe writes the width first: 1500, 1000 becomes "1000
// x 1500". Both are tenths of a millimetre, so the dialog shows this width as 100.
constexpr PaperSizeData kCard{0x7000, 1500, 1000, u"Card", 0};
constexpr PaperSizeData kSign{0x7001, 3000, 2000, u"Sign", 0};
constexpr const char* kCardLine = "Card 1000 x 1500 = 7000";
constexpr const char* kSignLine = "Sign 2000 x 3000 = 7001";

// One row of the table: a script for the dialog and what must be left after it. The papers and the
// chosen one are compared after a cancelled dialog too, where they must be as they were at the
// start.
struct Editing {
    std::string name;
    std::function<void(ScriptedUser&)> act;  // with Card and Sign in the list, and Sign chosen
    bool isOk;
    std::vector<std::string> papers;
    std::string chosen;
};

// GoogleTest finds this overload by the type of its argument and prints the name of a row instead
// of its raw bytes.
void PrintTo(const Editing& editing, std::ostream* out) {
    *out << editing.name;
}

class CustomPapers : public PaperFeatures, public testing::WithParamInterface<Editing> {};

TEST_P(CustomPapers, AreKeptAsTheUserWants) {
    control.Override(u"c1", u"environment@portraitCustomSize", u"1");
    const CDevModeHolder settings = Settings();
    EditedPapers papers{.isOfDevice = false};
    // The list owns its papers, so it gets copies and the constants stay as they are. Nothing is
    // stored here, which lets the last check tell whether the dialog wrote.
    for (const PaperSizeData& paper : {kCard, kSign})
        papers.list.Add(std::make_unique<PaperSizeData>(paper));
    PaperSizeData current = kSign;
    // The script has to be complete before Run, which comes back only when a step of the script
    // has closed the dialog.
    GetParam().act(user);
    CCustomPapersDlg dialog(&printer, papers, current, settings.Get());
    EXPECT_EQ(dialog.Run(), GetParam().isOk);
    // A step that is left over means that something the script waited for, such as a question,
    // never came.
    EXPECT_TRUE(user.AllUsed());
    EXPECT_EQ(Describe(current), GetParam().chosen);
    std::vector<std::string> lines;
    for (const PaperSizeData* paper : papers.list) lines.push_back(Describe(*paper));
    EXPECT_EQ(lines, GetParam().papers);
    // A cancelled dialog must not have written at all, so the store is still empty although the
    // list in memory has both papers.
    if (!GetParam().isOk) lines.clear();
    EXPECT_EQ(Stored(false), lines);
}

const Editing kEditings[] = {
    {"ADeletedPaperLeavesItsPlace",
     [](ScriptedUser& user) {
         // The answer is queued before the click because the box opens during the click. No keeps
         // Card, Yes removes it. Sign's measures are then in the fields, so Poster becomes 2000 x
         // 3000. It takes the free number 7000 but stands at the end of the list, after Sign.
         user.PickRow(kList, u"Card");
         user.AnswerBox(IDNO);
         user.Click(kDelete);
         user.AnswerBox(IDYES);
         user.Click(kDelete);
         user.Enter(kName, u"Poster");
         user.Click(kAdd);
         ExpectButtons(user, false, false, true);
         user.Press(VK_UP);  // the list has the keyboard
         user.Ok();
     },
     true,
     {kSignLine, "Poster 2000 x 3000 = 7000"},
     kSignLine},
    {"OkAddsWhatIsTyped",
     [](ScriptedUser& user) {
         // Add is never clicked: Return takes over the typed paper and chooses it. Its number is
         // 7002, as 7000 and 7001 are taken. The width is 3 and 00, so 300 mm, and the length of
         // 99999 is brought down to 457 mm, stored as 4570.
         user.Enter(kName, u"Poster");
         user.Press(VK_TAB);
         user.Type(u"3x");  // the letter is refused
         user.Do([] { EXPECT_EQ(BalloonOf(kWidth).value().title, u"Digits only"); });
         user.Type(u"00");
         user.Press(VK_TAB);
         user.Type(u"99999");
         user.Press(VK_RETURN);
     },
     true,
     {kCardLine, kSignLine, "Poster 3000 x 4570 = 7002"},
     "Poster 3000 x 4570 = 7002"},
    {"NamesAreUnique",
     [](ScriptedUser& user) {
         // With nothing changed, Sign can only be deleted. A new width under the same name can
         // update Sign but not be added beside it.
         ExpectButtons(user, false, false, true);
         user.Enter(kWidth, u"150");
         ExpectButtons(user, false, true, true);
         // Neither another paper's name nor a blank one can be used, so both Add and Update are
         // off even though the width has changed.
         for (const char16_t* name : {u"Card", u" "}) {
             user.Enter(kName, name);
             ExpectButtons(user, false, false, true);
         }
         // Names differ by case, so "card" is free beside "Card". Update then renames Sign in its
         // place, and it keeps the number 7001.
         user.Enter(kName, u"card");
         ExpectButtons(user, true, true, true);
         user.Click(kUpdate);
         user.Ok();
     },
     true,
     {kCardLine, "card 1500 x 3000 = 7001"},
     "card 1500 x 3000 = 7001"},
    {"InchesKeepTheExactLength",
     [](ScriptedUser& user) {
         // 2000 tenths of a millimetre are 7.874 inches, shown as 7.87. Read back from the field,
         // 7.87 would give 1999, so the stored length must not be taken from the text unless the
         // user has edited it.
         user.Click(kInches);
         user.Do([] {
             EXPECT_EQ(TextOf(kWidth), u"7.87");
             EXPECT_EQ(TextOf(kWidthText), u"Width: 3.54 to 12.60");
         });
         user.Click(kUpdate);
         // The width gets the keyboard and loses it again without being edited. If that rounded
         // the value, Update would be enabled in the next check.
         user.Click(kWidth);
         user.Click(kName);
         ExpectButtons(user, false, false, true);
         user.Ok();
     },
     true,
     {kCardLine, "Sign 2000 x 3000 in = 7001"},
     "Sign 2000 x 3000 in = 7001"},
    {"APrinterCanWantTheShortEdgeFirst",
     [](ScriptedUser& user) {
         // The width of 310 is now more than the length of 300. A box tells the user, and the
         // paper is kept with its sides exchanged, as 3000 x 3100.
         user.Enter(kWidth, u"310");
         user.AnswerBox(IDOK);
         user.Ok();
     },
     true,
     {kCardLine, "Sign 3000 x 3100 = 7001"},
     "Sign 3000 x 3100 = 7001"},
    {"WithoutPapersTheUsualSizeIsOffered",
     [](ScriptedUser& user) {
         // Each deletion asks its own question. When the list is empty the name is blank and the
         // width falls back to 210, and Ok adds no paper from these fields. The chosen paper stays
         // Sign, although the list no longer has it.
         user.AnswerBox(IDYES);
         user.Click(kDelete);
         user.AnswerBox(IDYES);
         user.Click(kDelete);
         ExpectButtons(user, false, false, false);
         user.Do([] {
             EXPECT_EQ(TextOf(kName), u"");
             EXPECT_EQ(TextOf(kWidth), u"210");
         });
         user.Ok();
     },
     true,
     {},
     kSignLine},
    {"CancelAsksAndKeeps",
     [](ScriptedUser& user) {
         // Yes to the question of Cancel saves the pending width just as Ok would, so Run answers
         // true and the paper is stored.
         user.Enter(kWidth, u"210");
         user.AnswerBox(IDYES);
         user.Cancel();
     },
     true,
     {kCardLine, "Sign 2100 x 3000 = 7001"},
     "Sign 2100 x 3000 = 7001"},
    {"CancelAsksAndForgets",
     [](ScriptedUser& user) {
         // The first answer confirms the deletion, the second refuses to save when Escape closes
         // the dialog. Card, already gone from the dialog's list, must be back in the caller's.
         user.AnswerBox(IDYES);
         user.Click(kDelete);
         user.AnswerBox(IDNO);
         user.Press(VK_ESCAPE);
     },
     false,
     {kCardLine, kSignLine},
     kSignLine},
    {"CancelWithoutChangesAsksNothing",
     [](ScriptedUser& user) {
         // Picking another row is no change: no question may come, as the script has no answer for
         // one, and the caller's paper stays Sign.
         user.PickRow(kList, u"Card");
         user.Cancel();
     },
     false,
     {kCardLine, kSignLine},
     kSignLine},
};
// The name of each row becomes part of its test's name, so names must be unique and made of
// letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(, CustomPapers, testing::ValuesIn(kEditings),
                         [](const auto& test) { return test.param.name; });

// --- Paper size ---

const int kSize = FeatureShelf::Control(0, 12);
// The first number is the place of the feature among those given to the page, so 0 fits each page
// here that shows a single feature.
const int kTabs = FeatureShelf::Control(0, 13);
// The last entry of the size list, which opens the dialog instead of choosing a size. The papers
// of the device have a button with the same text.
constexpr LPCWSTR kEdit = u"Custom sizes…";

// In the reports a colon marks a size that was chosen, a question mark one that is only looked at.
// A3 is chosen first, so each preview that ends has to go back to A3.
TEST_F(PaperFeatures, ASizeIsChosenOnItsTab) {
    const CDevModeHolder settings = Settings();
    ScriptedPage page(printer, *settings.Get(), {kFeaturePaperSize});
    std::vector<std::string> reports;
    user.Choose(kSize, u"A3 (297 x 420 mm)");
    user.OpenCombo(kSize);
    user.Highlight(kSize, u"A5 (148 x 210 mm)");
    user.Rest();
    // The entry that opens the dialog is no size, so resting on it previews the chosen A3 again.
    // Escape then reports A3 once more.
    user.Highlight(kSize, kEdit);
    user.Rest();
    user.Press(VK_ESCAPE);
    // This tab is already the open one, so the click only gives it the keyboard. The right arrow
    // opens the envelopes and chooses the first of them, and the down arrow in the list chooses
    // the next.
    user.Click(kTabs, {8, 8});
    user.Press(VK_RIGHT);
    user.Do([&] { EXPECT_EQ(RowsOf(kSize).front().text, u"Envelope DL (110 x 220 mm)"); });
    user.Press(VK_TAB);
    user.Press(VK_DOWN);
    // Going back to the first tab brings back A3, the size last chosen there, and not the first
    // size of the tab.
    user.Click(kTabs, {8, 8});
    user.Do([&] { reports = page.TakeReports(); });
    user.Ok();
    EXPECT_TRUE(page.Run());
    EXPECT_THAT(reports, ElementsAre("PaperSize: A3 (297 x 420 mm)", "PaperSize? A5 (148 x 210 mm)",
                                     "PaperSize? A3 (297 x 420 mm)", "PaperSize? A3 (297 x 420 mm)",
                                     "PaperSize: Envelope DL (110 x 220 mm)",
                                     "PaperSize: Envelope C5 (162 x 229 mm)",
                                     "PaperSize: A3 (297 x 420 mm)"));
}

// Six steps at the list lead to only two reports: one when Card is made and one, with nothing
// after the colon, when it is deleted. The ignored choice and the cancelled dialog must add none.
TEST_F(PaperFeatures, ACustomSizeIsMadeAndChosen) {
    const CDevModeHolder settings = Settings();
    ScriptedPage page(printer, *settings.Get(), {kFeaturePaperSize});
    user.Choose(kSize, kEdit);
    user.Enter(kName, u"Card");
    user.Enter(kWidth, u"100");
    user.Ok();
    user.Do([] { EXPECT_EQ(SelectedText(kSize), u"Card"); });
    user.Choose(kSize, kEdit);  // the list's echo opens no second dialog
    user.Do([] { EXPECT_EQ(SelectedText(kSize), u"Card"); });
    // Choosing the entry again right after a dialog has closed is ignored, so the script waits
    // before it really wants the next dialog.
    user.Wait(100);
    user.Choose(kSize, kEdit);
    user.Cancel();
    user.Wait(100);
    user.Choose(kSize, kEdit);
    // Deleting the paper that is in use makes the page fall back to A4.
    user.AnswerBox(IDYES);
    user.Click(kDelete);
    user.Ok();
    user.Do([] { EXPECT_EQ(SelectedText(kSize), u"A4 (210 x 297 mm)"); });
    user.Ok();
    EXPECT_TRUE(page.Run());
    EXPECT_THAT(page.TakeReports(), ElementsAre("PaperSize: Card, Width: 100", "PaperSize:"));
}

TEST_F(PaperFeatures, StoredSizesSurviveFailuresOfTheStore) {
    CustomPaperList papers;
    for (const PaperSizeData& paper : {kCard, kSign})
        papers.Add(std::make_unique<PaperSizeData>(paper));
    printer.StoreCustomPaperList(&papers, false);
    // Queues the way into the dialog, the given steps and the Ok, and then shows the page, which
    // plays them. The faults are lifted before the store is read, as they would also spoil the
    // reading. Each time both old papers must still be there.
    const auto edit = [&](std::function<void()> steps) {
        user.Choose(kSize, kEdit);
        steps();
        user.Ok();
        ShowPage(Settings(), {kFeaturePaperSize});
        machine->registryFaults = {};
        EXPECT_THAT(Stored(false), ElementsAre(kCardLine, kSignLine));
    };
    // Only one of the two stored papers becomes unreadable, so the dialog gets a list that is
    // incomplete rather than empty.
    machine->registryFaults
        .reads[std::u16string(u"UI") + printer.GetConfigurationKey() + u"PaperSizeCustomData1"] =
        true;
    edit([&] {
        user.Do([] { EXPECT_EQ(RowsOf(kList).size(), 1u); });
        // Poster joins the one paper that could be read, and the page still has both when the
        // dialog opens again. The store must not be replaced by this shortened list, or the
        // unreadable paper would be lost.
        user.Enter(kName, u"Poster");
        user.Ok();
        user.Wait(100);
        user.Choose(kSize, kEdit);
        user.Do([] { EXPECT_EQ(RowsOf(kList).size(), 2u); });
    });
    // Now reading works and writing fails: the deletion is confirmed in the dialog but must leave
    // the stored papers whole.
    machine->registryFaults.writes = true;
    edit([&] {
        user.AnswerBox(IDYES);
        user.Click(kDelete);
    });
}

// By another program, while the sheet is open.
TEST_F(PaperFeatures, SizesThatWereStoredMeanwhileStay) {
    for (const bool ofDevice : {false, true}) {
        SCOPED_TRACE(ofDevice);
        const DWORD feature = ofDevice ? kFeatureDeviceCustomPaper : kFeaturePaperSize;
        const auto edit = [&](LPCWSTR name) {
            ofDevice ? user.Click(kEdit) : user.Choose(kSize, kEdit);
            user.Enter(kName, name);
            user.Click(kAdd);
            user.Ok();
            user.Wait(100);
        };
        edit(u"Poster");
        // Plays the other program between two visits to the dialog: it adds Sign to the stored
        // list behind the back of the open page.
        user.Do([&] {
            CustomPaperList papers;
            LoadCustomPaperList(&printer, &papers, ofDevice);
            papers.Add(std::make_unique<PaperSizeData>(kSign));
            printer.StoreCustomPaperList(&papers, ofDevice);
        });
        // Roll has to be added to what is stored by now. Writing back the list that the page knew
        // after Poster would drop Sign.
        edit(u"Roll");
        ShowPage(Settings(), {feature});
        std::string names;
        // Four letters are enough to tell the papers apart: "Poster" becomes "Post ". "Bann" is
        // the banner that the device has from the start.
        for (const std::string& paper : Stored(ofDevice)) names += paper.substr(0, 4) + " ";
        EXPECT_EQ(names, ofDevice ? "Bann Post Sign Roll " : "Post Sign Roll ");
    }
}

TEST_F(PaperFeatures, TheListOfSizesFollowsThePrinter) {
    // Shows a page with the given paper and answers the rows of its list. They are read while the
    // list is open, and Escape closes it without choosing.
    const auto rows = [&](WORD paper) {
        const CDevModeHolder settings = Settings();
        // The mark at A6 below is about printing on both sides, so the duplex setting is part of
        // what the list depends on.
        PutWords(*settings.Get(), {kFeatureDuplex, {1}});
        PutWords(*settings.Get(), {kFeaturePaperSize, {paper}});
        ScriptedPage page(printer, *settings.Get(), {kFeaturePaperSize});
        std::vector<Row> found;
        user.OpenCombo(kSize);
        user.Do([&] { found = RowsOf(kSize); });
        user.Press(VK_ESCAPE);
        user.Ok();
        EXPECT_TRUE(page.Run());
        return found;
    };
    const std::vector<Row> usual = rows(9);
    EXPECT_EQ(usual.front().text, u"A4 (210 x 297 mm)");
    EXPECT_EQ(usual.front().image, -1);
    EXPECT_EQ(usual.at(3).text, u"A6 (105 x 148 mm)");
    EXPECT_EQ(usual.at(3).image, 1) << "can't be printed on both sides";
    // Papers of the device come after the usual sizes, and the entry for editing stays last.
    EXPECT_EQ(usual.at(usual.size() - 2).text, u"Banner 210 x 450");
    EXPECT_EQ(usual.back().text, kEdit);

    control.SetAttribute(u"PaperSize", {}, u"EDITCUSTOMPAPER", u"false");
    control.Variant(u"c1", u"lock");
    // The printer is loaded again so that the changed attribute and the variant count for the next
    // page.
    printer.Load();
    const std::vector<Row> locked = rows(0);
    EXPECT_EQ(locked.front().text, u"Usual size in your country");
    EXPECT_NE(locked.back().text, kEdit);
}

class PaperPage : public DocumentSheetTest {};

TEST_F(PaperPage, ADeletedSizeIsGoneFromAllLists) {
    CustomPaperList papers;
    papers.Add(std::make_unique<PaperSizeData>(kCard));
    printer.StoreCustomPaperList(&papers, false);
    // The lists have no caption of their own, so each is found as the window that follows its
    // label. The search runs when a step uses the name, because the page does not exist yet while
    // the script is written.
    const auto listBehind = [](LPCWSTR caption) {
        return ControlName(ToUtf8(caption), [name = ControlName(caption)](HWND) {
            return GetWindow(name.In(ActivePage()), GW_HWNDNEXT);
        });
    };
    const ControlName fit = listBehind(u"Fit to paper");
    user.PickTab(u"Paper");
    // Card is seen here first, so that its absence after the deletion proves something. The
    // deletion goes through the other list, and this one has to follow.
    user.Do([=] { EXPECT_EQ(RowsOf(fit).back().text, u"Card"); });
    user.Choose(listBehind(u"Paper size"), kEdit);
    user.AnswerBox(IDYES);
    user.Click(kDelete);
    user.Ok();
    user.Do([=] { EXPECT_NE(RowsOf(fit).back().text, u"Card"); });
    user.Cancel();
    ShowDocument();
}

// --- Papers of the device ---

TEST_F(PaperFeatures, PapersOfTheDeviceAreNoSettingOfTheDocument) {
    const CDevModeHolder settings = Settings();
    ScriptedPage page(printer, *settings.Get(), {kFeatureDeviceCustomPaper});
    control.Record();
    // Applying an untouched page must not send the papers to the device. The calls are looked at
    // later, with the dialog open, and there must be none.
    user.Do([&] { EXPECT_TRUE(page.features[0]->Apply()); });
    user.Click(kEdit);
    user.Do([&] {
        EXPECT_THAT(control.GetCalls(u"StoreCustomPaperData"), IsEmpty()) << "nothing was edited";
        EXPECT_EQ(SelectedText(kList), u"Banner 210 x 450");
    });
    // Only the name is typed, so Roll gets the measures of the selected banner. Ok adds it without
    // a click on Add, under the next number, 8001.
    user.Enter(kName, u"Roll");
    user.Ok();
    user.Do([&] { EXPECT_TRUE(page.features[0]->Apply()); });
    user.Ok();
    EXPECT_TRUE(page.Run());
    EXPECT_THAT(Stored(true),
                ElementsAre("Banner 210 x 450 2100 x 4500 = 8000", "Roll 2100 x 4500 = 8001"));
    EXPECT_THAT(control.GetCalls(u"StoreCustomPaperData"), testing::SizeIs(2));
    // The papers belong to the device, so even a new one is not reported as a changed setting.
    EXPECT_THAT(page.TakeReports(), IsEmpty());
}

// --- Trays ---

TEST_F(PaperFeatures, TraysAreToldWhatTheyHold) {
    const int trays = FeatureShelf::Control(0, 12);
    const int size = FeatureShelf::Control(0, 15);
    const int type = FeatureShelf::Control(0, 17);
    const CDevModeHolder settings = Settings();
    // Tray 2 holds size 9, which is A4, and no particular type. It must be in the settings before
    // the page is made.
    const AdvancedTrayOptionEntry known{2, 9, kAnyPaper, 1};
    settings->SetFeatureData(kFeatureAdvancedTrayOptions, &known, sizeof(known));
    ScriptedPage page(printer, *settings.Get(), {kFeatureAdvancedTrayOptions});
    user.Choose(size, u"A3 (297 x 420 mm)");  // of the first tray
    // Going back to any size takes the entry of the first tray away again: its report is empty,
    // and at the end the settings hold words for tray 2 alone.
    user.Choose(size, u"Any size");
    user.PickRow(trays, 1);
    user.Do([&] {
        EXPECT_EQ(CellText(trays, 1, 1), u"Tray 2");
        EXPECT_EQ(RowsOf(trays)[1].image, 1) << "short edge first";
        EXPECT_EQ(SelectedText(size), u"A4 (210 x 297 mm)");
        EXPECT_FALSE(IsEnabled(size)) << "was known before";
        // Without automatic configuration the size is no longer taken as known from the device, so
        // after a refresh the user may choose it.
        WriteBlock(settings.Get(), kFeatureAutoConfiguration, DWORD{0});
        page.Refresh();
        EXPECT_TRUE(IsEnabled(size)) << "but not from the device";
    });
    user.OpenCombo(type);
    user.Do([=] {
        // The three comparisons together decide between 0 and -1: types 5, 7 and 8 carry a mark,
        // the others none.
        for (const Row& row : RowsOf(type))
            EXPECT_EQ(row.image, row.data == 5 || row.data == 7 || row.data == 8 ? 0 : -1)
                << ToUtf8(row.text);
    });
    user.Press(VK_ESCAPE);
    user.Choose(type, u"Thick");
    user.Do([&] {
        // A refresh fills the page from the settings again and must lose neither the selected row
        // nor the type just chosen.
        page.Refresh();
        EXPECT_EQ(SelectedRow(trays), 1);
        EXPECT_EQ(CellText(trays, 1, 2), u"Thick");
    });
    user.Ok();
    EXPECT_TRUE(page.Run());
    // Only the third word has changed, from any type to 3 for Thick. The tray, its size and the
    // last word are as they were put in.
    EXPECT_THAT(ReadWords(*settings.Get(), kFeatureAdvancedTrayOptions), ElementsAre(2, 9, 3, 1));
    EXPECT_THAT(page.TakeReports(),
                ElementsAre("AdvancedTrayOptions: Tray: Tray 1, Paper size: A3 (297 x 420 mm)",
                            "AdvancedTrayOptions:",
                            "AdvancedTrayOptions: Tray: Tray 2, Paper type: Thick"));
}

// Two features share a page, and a choice in the first must reach the list of the second without a
// refresh by the test.
TEST_F(PaperFeatures, TraysComeAndGo) {
    const int installed = FeatureShelf::Control(0, 12);
    const int trays = FeatureShelf::Control(1, 12);
    const CDevModeHolder settings = Settings();
    ScriptedPage page(printer, *settings.Get(),
                      {kFeatureOptionalTray, kFeatureAdvancedTrayOptions});
    // Looks at the second row, counted from 0. When the optional tray is gone, the multi-purpose
    // tray moves up into that row.
    const auto expectSecondTray = [&](const char* tray) {
        user.Do([=] { EXPECT_EQ(ToUtf8(CellText(trays, 1, 1)), tray); });
    };
    expectSecondTray("Tray 2");
    user.Choose(installed, u"Not installed");
    expectSecondTray("Multi-purpose tray");
    user.Choose(installed, u"Installed");
    expectSecondTray("Tray 2");
    user.Ok();
    EXPECT_TRUE(page.Run());
}

}  // namespace
