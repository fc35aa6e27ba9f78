// The driver's sheets, operated by files of steps.
#include <filesystem>

#include "tests/run_program/program_run.h"

namespace {

using testing::HasSubstr;

// Operates the driver's sheets through step files and reads back what the program reports. Play
// writes the steps into the test's temporary folder and runs the sheet on them. That folder is
// also the program's data home, so what one run stores is there for the next run of the same test,
// while another test starts with a new folder. Several tests depend on this order of runs: one run
// changes something, and a later one shows whether it was kept.
class Sheets : public ProgramRun {
protected:
    // The extra words stand between the command and its options, so "device --printer u1" becomes
    // "sheet device --printer u1 --steps" and the file.
    Ending Play(const std::string& steps, const std::string& words = "") const {
        return Run("sheet " + words + " --steps " + folder.Write("steps", steps));
    }
    // How a complaint about a line begins.
    std::string AtLine(int line) const {
        return folder.Path("steps") + ", line " + std::to_string(line) + ": ";
    }
};

}  // namespace

TEST_F(Sheets, ChangeSettingsByTheirControls) {
    // The steps also try what the file format allows: empty lines, leading blanks, tabs, quoted
    // names and a line end with a carriage return. Thick is undone by the defaults, so the paper
    // type is missing from the final report. The report has its own order, since the paper source
    // was changed first and is listed last.
    const Ending ending = Play(
        "page \"Paper\"\n"
        "\n"
        "choose PaperType.PaperTypeCombo Thick\n"
        "show PaperType.PaperTypeCombo\n"
        "press \"Defaults\"\n"
        "answer Yes\n"
        "show PaperType.PaperTypeCombo\n"
        "  choose  PaperSource.PaperSourceCombo\t\"Tray 2\"\r\n"
        "click Collate.Collate\n"
        "page Colour\n"
        "type AdjustmentLevels.BrightnessLevel 70\n"  // a text and a slider are called so, too
        "press OK");
    EXPECT_EQ(ending.exitCode, 0);
    EXPECT_EQ(ending.output,
              "PaperType.PaperTypeCombo: \"\", enabled, visible, row \"Thick\"\n"
              "PaperType.PaperTypeCombo: \"\", enabled, visible, row \"Plain\"\n"
              "Changed:\n"
              "  Adjustments: Brightness 70\n"
              "  Collate copies: Off\n"
              "  Paper source: Tray 2\n");
}

TEST_F(Sheets, KeepSavedFavourites) {
    // The first OK closes the dialog that saves the favourite, the last one the sheet. Portrait
    // takes back Landscape, so the job has no change to report, although the favourite was stored.
    const Ending ending = Play(
        "press Landscape\n"
        "press Save…\n"
        "type Presets.PresetNameEditbox Wide\n"
        "click Presets.Presets\n"  // the pictures; a hidden frame is called so, too
        "press OK\n"
        "press Portrait\n"
        "press OK");
    EXPECT_EQ(ending.output, "Nothing was changed.\n");
    // A second run finds the favourite by its name, and choosing it brings Landscape back. So both
    // the name and its settings have outlived the first run.
    EXPECT_EQ(Play("page Favourites\nchoose Presets.PresetsListbox Wide\npress OK").output,
              "Changed:\n  Orientation: Landscape\n");
}

TEST_F(Sheets, KeepThePrintersOwnSettings) {
    // The text ends in an open "press ", to which each run adds its button.
    const std::string steps = "page System\ntype JobTimeout.JobTimeoutSpin 45\npress ";
    // Cancel comes first on purpose. Had it kept the 45, the run with OK would find nothing to
    // change and couldn't report the time-out.
    EXPECT_EQ(Play(steps + "Cancel", "device").output, "Cancelled: nothing was changed.\n");
    EXPECT_EQ(Play(steps + "OK", "device").output, "Changed:\n  Job time-out: 45 seconds\n");
    EXPECT_THAT(Play("page System\nshow JobTimeout.JobTimeoutSpin", "device").output,
                HasSubstr("JobTimeoutSpin: \"45\", enabled, visible\n"));
}

TEST_F(Sheets, CallRowsOfATableByTheirLeftmostText) {
    const std::string trays = "AdvancedTrayOptions.AdvancedTrayOptionsTrayInfoList";
    const Ending ending =
        Play("page Trays\nchoose " + trays + " \"Tray 2\"\nshow " + trays, "device");
    EXPECT_THAT(ending.output, HasSubstr("row \"Tray 2\"\n"));
}

TEST_F(Sheets, NameTheControlsOfAModelThatWasPicked) {
    // The text looked for ends at the opening quote, so any value will do. What counts is that the
    // control can be called by this name once the model is chosen.
    const Ending ending = Play(
        "click XLDPrinterModel.XLDPrinterModelAutoSelectCheck\n"
        "choose XLDPrinterModel.XLDPrinterModelCombo \"Small Office M1\"\n"
        "page Options\n"
        "show AvailableMemory.AvailableMemorySpin",
        "device --printer u1");
    EXPECT_THAT(ending.output, HasSubstr("AvailableMemorySpin: \""));
}

TEST_F(Sheets, DrawTheirPages) {
    // No command is given here, only the option, and the sheet's pages are drawn all the same.
    const Ending ending = Run("--pictures " + folder.Path("pictures"));
    EXPECT_EQ(ending.exitCode, 0);
    int pages = 0;
    for (const auto& file : std::filesystem::directory_iterator(folder.Path("pictures"))) {
        // An empty or nearly empty file would show that a page wasn't drawn.
        EXPECT_GT(file.file_size(), 1000u);
        EXPECT_THAT(ending.output, HasSubstr(file.path().string() + "\n"));
        ++pages;
    }
    // Without this, a folder with no pictures would pass, because the loop would have nothing to
    // check.
    EXPECT_GT(pages, 2);
}

TEST_F(Sheets, ShowAVariantOfThePrinter) {
    // The same step fails on the ordinary printer and succeeds on the variant, so the button
    // belongs to the variant alone.
    EXPECT_EQ(Play("press Lock").exitCode, 1);
    EXPECT_EQ(Play("press Lock", "--variant lock").exitCode, 0);
}

TEST_F(Sheets, StoreNoPasswordInTheClear) {
    // Enters the same password twice, as the dialog asks for a confirmation. The first OK closes
    // that dialog and the second one the sheet, which is when the settings are stored.
    const auto account = [](const std::string& password) {
        return "choose JobAccounting.UserNameCombobox \"Sign-in name\"\n"
               "type JobAccounting.PasswordEdit " +
               password +
               "\n"
               "type JobAccounting.PasswordConfirmEdit " +
               password +
               "\n"
               "press OK\npress OK";
    };
    // Searches the raw bytes of the database for the password as UTF-16 text, so 13571357 is
    // looked for as 16 bytes. The search goes on one byte after each find, and thus counts
    // overlapping places too.
    const auto countStored = [&](std::u16string_view password) {
        std::ifstream file(folder.Path("printer-driver-ui/values.db"), std::ios::binary);
        const std::string bytes(std::istreambuf_iterator<char>(file), {});
        const std::string_view wanted(reinterpret_cast<const char*>(password.data()),
                                      password.size() * sizeof(char16_t));
        int count = 0;
        for (auto at = bytes.find(wanted); at != bytes.npos; at = bytes.find(wanted, at + 1))
            ++count;
        return count;
    };
    const std::string open = "press \"Job accounting…\"\n";
    // A run that failed would have stored nothing, and the count below would mean nothing, hence
    // ASSERT.
    ASSERT_EQ(Play("page Job\n" + open + account("13571357")).exitCode, 0);
    EXPECT_EQ(countStored(u"13571357"), 0);

    // The administrator's is the printer's own, and stands nowhere else.
    const std::string forAll = "click JobAccounting.AdminAccountingCheckbox\n";
    ASSERT_EQ(Play("page System\n" + open + forAll + account("97531864"), "device").exitCode, 0);
    // An ordinary sheet is confirmed after the printer's own. If it copied the administrator's
    // password into the job's settings, the count would rise above 1.
    ASSERT_EQ(Play("press OK").exitCode, 0);
    EXPECT_EQ(countStored(u"97531864"), 1);
}

TEST_F(Sheets, ShowAPasswordAsDots) {
    const Ending ending = Play(
        "page System\n"
        "press \"Job accounting…\"\n"
        "click JobAccounting.AdminAccountingCheckbox\n"
        "type JobAccounting.PasswordEdit 97531\n"
        "show JobAccounting.PasswordEdit",
        "device");
    // One dot for each of the five characters typed: the length shows, the text doesn't.
    EXPECT_THAT(ending.output, HasSubstr("PasswordEdit: \"●●●●●\""));
}

TEST_F(Sheets, FailWhenNothingCanBeKept) {
    // A folder in the place of the database can't be opened as a file. Unlike missing permissions,
    // this also holds when the tests run as root.
    std::filesystem::create_directories(folder.Path("printer-driver-ui/values.db"));
    const Ending ending = Play("press OK");
    EXPECT_EQ(ending.exitCode, 1);
    EXPECT_THAT(ending.messages, HasSubstr("values.db"));
}

TEST_F(Sheets, HaveTheHostsDialogsBesideThem) {
    const struct {
        const char* name;
        std::string button;
    } cases[] = {{"manual-duplex", "OK"},      {"eco", "No"},
                 {"overlay-created", "Yes"},   {"overlay-loaded", "No"},
                 {"overlay-mismatch", "Yes"},  {"printer-added", "OK"},
                 {"printer-added-twice", "No"}};
    // Each dialog is run twice, once to be answered and once to be drawn. The picture is named
    // after the dialog, so "eco" gives eco.png.
    for (const auto& [name, button] : cases) {
        SCOPED_TRACE(name);
        const std::string words = std::string("dialog ") + name;
        EXPECT_EQ(Run(words + " --steps " + folder.Write("steps", "press " + button)).output,
                  "Answer: " + button + "\n");
        EXPECT_EQ(Run(words + " --pictures " + folder.Path()).exitCode, 0);
        EXPECT_TRUE(std::filesystem::exists(folder.Path(name + std::string(".png"))));
    }
}

TEST_F(Sheets, NameTheStepThatCanNotBeDone) {
    const struct {
        const char* steps;
        int line;
        const char* why;
    } cases[] = {
        // No steps: the sheet isn't even opened.
        {"press OK\n\nchose A.B C", 3, "no step “chose”"},
        {"page", 1, "it must read: page \"Title\""},
        {"page Paper now", 1, "it must read"},
        {"page \"Paper", 1, "quote"},
        {"click Collate", 1, "it must read: click Feature.Control"},
        {"wait 1s", 1, "it must read: wait MILLISECONDS"},
        // Steps that the sheet doesn't allow
        {"page Paper\npage Pepper", 2, "no “Pepper” in this list, only "},
        {"page Paper\nclick Collate.Colate", 2, "PaperType.PaperTypeCombo"},
        {"page Paper\nchoose PaperType.PaperTypeCombo Wood", 2, "Recycled"},
        {"press Apply", 1, "greyed out"},
        {"press Maybe", 1, "Cancel"},
        {"answer Yes", 1, "no question is open"},
        {"press OK\npress OK", 2, "the sheet is closed"},
        {"picture /missing/a.png", 1, "/missing/a.png"},
    };
    for (const auto& [steps, line, why] : cases) {
        SCOPED_TRACE(steps);
        const Ending ending = Play(steps);
        EXPECT_EQ(ending.exitCode, 1);
        EXPECT_THAT(ending.messages, testing::StartsWith(AtLine(line)));
        EXPECT_THAT(ending.messages, HasSubstr(why));
        EXPECT_THAT(ending.messages, testing::MatchesRegex("[^\n]+\n"));
    }
}
