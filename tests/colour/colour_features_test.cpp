// Colour and quality, by mouse and by keyboard.
#include <filesystem>
#include <fstream>

#include "blocks/colour_blocks.h"
#include "blocks/field_text.h"
#include "features/colour/quality.h"
#include "platform/values/registry.h"
#include "tests/support/kit_fixture.h"
#include "tests/support/setting_words.h"
#include "tests/support/temporary_folder.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Controls of the first feature on a page, and another place to rest the mouse.
int Id(int localId) {
    // Slot 0 is the place of the tested feature, which each page here therefore names first.
    return FeatureShelf::Control(0, localId);
}
// Exists only on pages that list a second feature, as the one of the table-driven test does.
const int kCollate = FeatureShelf::Control(1, 13);

// One scripted visit to a page and the reports it must cause, in order. In a report a colon
// follows the name when the setting has changed, and a question mark when a value is only
// previewed. Nothing behind the sign is how the default reads.
struct Use {
    std::string name;
    DWORD feature;
    std::function<void(ScriptedUser&)> act;
    std::vector<std::string> reports;
};

// GoogleTest finds this by its name when it prints a parameter. Without it a failure would show
// the bytes of the struct.
void PrintTo(const Use& use, std::ostream* out) {
    *out << use.name;
}

class ColorFeatures : public KitTest, public testing::WithParamInterface<Use> {};

// The steps are only noted down at first and are played by page.Run(), so the closing Ok has to be
// in the script before it. The reports are compared as a whole: one too many fails as well.
TEST_P(ColorFeatures, ReportWhatTheUserDoes) {
    const CDevModeHolder settings = Settings();
    ScriptedPage page(printer, *settings.Get(), {GetParam().feature, kFeatureCollate});
    GetParam().act(user);
    user.Ok();
    EXPECT_TRUE(page.Run());
    EXPECT_EQ(page.TakeReports(), GetParam().reports);
}

// Each row of the colour sliders.
int Slider(int row) {
    // A row takes five ids, counted from 14: row 1 has its slider at 19 and its number at 21.
    return Id(14 + 5 * row);
}
int Number(int row) {
    return Id(16 + 5 * row);
}

// Local ids of the controls for colour matching, to be passed through Id(). They aren't the
// methods kept in the settings, which are called kMatching and so on. A name without a number
// follows the one before it, so kRgb is 14 and kAdd is 27; a new name in between would shift those
// behind it.
enum Matching {
    kDefault = 12,
    kIcm,
    kRgb,
    kRegional,
    kIcmMethod = 17,
    kIntent = 19,
    kCmykBypass,
    kSimulation = 22,
    kRgbTable = 24,
    kRegionalTable,
    kDelete,
    kAdd,
};

const Use kUses[] = {
    {"ColorModeByMouse",
     kFeatureColorMode,
     [](ScriptedUser& user) {
         const int picture = Id(12), color = Id(13), gray = Id(14), pureBlack = Id(64);
         // Greyscale must clear this box and not just disable it: the last report has no pure
         // black text, so the choice doesn't return with colour.
         user.Click(pureBlack);
         user.Click(gray);
         user.Do([=] { EXPECT_FALSE(IsEnabled(pureBlack) || IsChecked(pureBlack)); });
         user.Click(picture);
         user.Do([=] { EXPECT_TRUE(IsEnabled(pureBlack) && IsChecked(color)); });
     },
     {"ColorMode: Pure black text: On", "ColorMode: Greyscale", "ColorMode:"}},
    {"SlidersShowTheirValueWhileTheyAreDragged",
     kFeatureAdjustmentLevels,
     [](ScriptedUser& user) {
         // One slide gives two reports, a preview with 52 during the drag and the change to 52 at
         // its end. The arrow key then goes on from there to 53.
         user.Slide(Slider(0), 52);
         user.Do([] { EXPECT_EQ(TextOf(Number(0)), u"52"); });
         user.Press(VK_RIGHT);
     },
     {"AdjustmentLevels? Brightness 52", "AdjustmentLevels: Brightness 52",
      "AdjustmentLevels: Brightness 53"}},
    {"SlidersFollowTheirNumbers",
     kFeatureAdjustmentLevels,
     [](ScriptedUser& user) {
         // The arrows beside the numbers have the ids from 42 on, one for each row. Row 5 goes
         // from 50 to 49 here.
         user.StepDown(Id(42 + 5));
         user.Click(Number(1));
         // Home and Shift+End select the old number, so that the typed digits replace it instead
         // of joining it. The 1 is reported at once, and the 5 makes it 15.
         user.Press(VK_HOME);
         user.Press(VK_END, {.shift = true});
         user.Type(u"1x");  // the letter is refused
         user.Do([] { EXPECT_EQ(BalloonOf(Number(1)).value().title, u"Digits only"); });
         user.Type(u"5");
         user.Do([] {
             EXPECT_EQ(TextOf(Number(1)), u"15");
             // The slider is asked for its own position, since the text only proves what the
             // number field holds.
             const HWND slider = ControlName(Slider(1)).Find();
             EXPECT_EQ(SendMessageW(slider, TBM_GETPOS, 0, 0), 15);
         });
     },
     {"AdjustmentLevels: Yellow to blue 49", "AdjustmentLevels: Contrast 1, Yellow to blue 49",
      "AdjustmentLevels: Contrast 15, Yellow to blue 49"}},
    {"YellowIsToldBeforeMagenta",
     kFeatureAdjustmentLevels,
     [](ScriptedUser& user) {
         // Magenta is changed first and also has the lower row, yet the report names yellow first.
         // The order in reports is thus neither that of the rows nor that of the changes.
         user.StepUp(Id(42 + 4));
         user.StepDown(Id(42 + 5));
     },
     {"AdjustmentLevels: Magenta to green 51",
      "AdjustmentLevels: Yellow to blue 49, Magenta to green 51"}},
    {"AMethodOpensItsLists",
     kFeatureAdjustmentColorMatching,
     [](ScriptedUser& user) {
         user.Do([] { EXPECT_FALSE(IsEnabled(Id(kIntent)) || IsEnabled(Id(kRgbTable))); });
         user.Click(Id(kIcm));
         user.Choose(Id(kIntent), u"Charts");
         // No report may come from this click: the expected ones go from Charts straight to the
         // next change.
         user.Click(Id(kIcm));  // is chosen: nothing is lost
         user.Choose(Id(kIcmMethod), u"By the driver");
         user.Click(Id(kCmykBypass));
         user.Click(Id(kRgb));
         user.Do([] {
             EXPECT_FALSE(IsChecked(Id(kIcm)) || IsEnabled(Id(kIntent)));
             EXPECT_TRUE(IsEnabled(Id(kSimulation)) && IsEnabled(Id(kRgbTable)));
             // Leaving the method puts its list back to Photos, so Charts doesn't wait there for a
             // return.
             EXPECT_EQ(SelectedText(Id(kIntent)), u"Photos");
         });
         user.Choose(Id(kSimulation), u"Press A");
         user.Click(Id(kDefault));
     },
     {"AdjustmentColorMatching: Colour profiles: Photos, Converted: By Windows, "
      "Leave CMYK colours as they are: Off",
      "AdjustmentColorMatching: Colour profiles: Charts, Converted: By Windows, "
      "Leave CMYK colours as they are: Off",
      "AdjustmentColorMatching: Colour profiles: Charts, Converted: By the driver, "
      "Leave CMYK colours as they are: Off",
      "AdjustmentColorMatching: Colour profiles: Charts, Converted: By the driver, "
      "Leave CMYK colours as they are: On",
      "AdjustmentColorMatching: Screen colours: Standard, Simulate: Printer default",
      "AdjustmentColorMatching: Screen colours: Standard, Simulate: Press A",
      "AdjustmentColorMatching:"}},
    {"MethodsAndTablesUnderTheMouse",
     kFeatureAdjustmentColorMatching,
     [](ScriptedUser& user) {
         user.MoveTo(Id(kRegional));
         // The preview comes when the mouse rests on a method, and moving away takes it back,
         // which is the report with nothing behind its question mark.
         user.Rest();
         user.MoveTo(kCollate);
         user.Click(Id(kRegional));
         user.OpenCombo(Id(kRegionalTable));
         user.Highlight(Id(kRegionalTable), u"Asian");
         user.Rest();
         // Escape drops the highlighted row. European is reported as a preview, not as a change,
         // because Asian was never chosen.
         user.Press(VK_ESCAPE);
     },
     {"AdjustmentColorMatching? Regional colours: European", "AdjustmentColorMatching?",
      "AdjustmentColorMatching: Regional colours: European",
      "AdjustmentColorMatching? Regional colours: Asian",
      "AdjustmentColorMatching? Regional colours: European"}},
    {"QualityByMouse",
     kFeatureQuality,
     [](ScriptedUser& user) {
         constexpr int kPicture = 12;
         constexpr int kGlossy = 64;
         user.Click(Id(kPicture));
         user.Do([] { EXPECT_FALSE(IsEnabled(Id(kGlossy))) << "the paper isn't glossy"; });
         // A disabled control must still show its tip, as that tells the user how to make it
         // available.
         user.MoveTo(Id(kGlossy));
         user.Rest();
         user.Do([] {
             EXPECT_THAT(ToUtf8(TipNow().value().text),
                         testing::HasSubstr("Choose another paper type"));
         });
         // Each click on the picture takes another quality, Draft at first and now Best.
         user.Click(Id(kPicture));
     },
     {"Quality: Draft", "Quality: Best"}},
    {"CompressionByListAndSlider",
     kFeatureRasterCompression,
     [](ScriptedUser& user) {
         constexpr int kLevel = 14;
         constexpr int kPosition = 15;
         user.Do([] { EXPECT_FALSE(IsEnabled(Id(kPosition))); });
         user.Choose(Id(kLevel), u"Least");
         // List and slider show one value, so position 1 selects Most in the list without a choice
         // there.
         user.Slide(Id(kPosition), 1);
         user.Do([] { EXPECT_EQ(SelectedText(Id(kLevel)), u"Most"); });
         user.Choose(Id(kLevel), u"Automatic");
     },
     {"RasterCompression: Least", "RasterCompression: Most", "RasterCompression:"}},
    {"PagesInGrayscale",
     kFeaturePageColorMono,
     [](ScriptedUser& user) {
         constexpr int kGrayscale = 13;
         constexpr int kRange = 14;
         user.Click(Id(kGrayscale));
         // Tab leads from the button into the field for the range, where the typing has to land.
         user.Press(VK_TAB);
         // Each character that is taken gives a report and a refused one gives none: eight are
         // typed, three are refused, five reports follow.
         user.Type(u"1--3,,x7");  // a second dash, a second comma and the letter are refused
         user.Do([] {
             EXPECT_EQ(TextOf(Id(kRange)), u"1-3,7");
             EXPECT_TRUE(IsChecked(Id(kGrayscale)));
         });
     },
     {"PageColorMono: In greyscale", "PageColorMono: In greyscale: 1",
      "PageColorMono: In greyscale: 1-", "PageColorMono: In greyscale: 1-3",
      "PageColorMono: In greyscale: 1-3,", "PageColorMono: In greyscale: 1-3,7"}},
};
// The names of the rows become part of the names of the tests, so they must be unique and hold
// only letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(, ColorFeatures, testing::ValuesIn(kUses),
                         [](const auto& test) { return test.param.name; });

// The first page has a type of its own as well, which means nothing while it has no source.
TEST_F(KitTest, GlossyPaperCanBePrintedGlossily) {
    const CDevModeHolder settings = Settings();
    // With paper type 6 the Glossy box can be clicked. With the paper of the default settings it
    // is disabled, as QualityByMouse checks.
    PutWords(*settings.Get(), {kFeaturePaperType, {6}});
    ScriptedPage page(printer, *settings.Get(), {kFeatureQuality});
    user.Click(u"Glossy");
    user.Ok();
    EXPECT_TRUE(page.Run());
    EXPECT_THAT(page.TakeReports(), ElementsAre("Quality: Glossy: On"));
}

// --- Sliders ---

TEST_F(KitTest, PrintersWithoutColorKeepTheLevelsThatTheyDontShow) {
    control.Override(u"c1", u"@selector", u"0");
    const CDevModeHolder settings = Settings();
    // The last four levels differ from each other and from 50, so that one reset or put in
    // another's place would show.
    PutWords(*settings.Get(), {kFeatureAdjustmentLevels, {50, 50, 60, 70, 80, 90}});
    ScriptedPage page(printer, *settings.Get(), {kFeatureAdjustmentLevels});
    EXPECT_EQ(page.features[0]->GetHeight(settings.Get()), 69);
    user.Slide(Slider(1), 20);
    // The row must be absent altogether, not merely disabled.
    user.Do([] { EXPECT_EQ(ControlName(Slider(2)).Find(), nullptr); });
    user.Ok();
    EXPECT_TRUE(page.Run());
    // Only the second word, that of slider row 1, goes from 50 to 20. The block has a seventh
    // word, which this test leaves open.
    EXPECT_THAT(ReadWords(*settings.Get(), kFeatureAdjustmentLevels),
                ElementsAre(50, 20, 60, 70, 80, 90, testing::_));
}

// --- Colour profiles ---

class ColorProfiles : public KitTest {
protected:
    // Puts the temporary folder in the place of drive C. The folder is a member, so it exists
    // before this body runs.
    ColorProfiles() { machine->drives[u'c'].folder = drive.Path(); }

    // Each printer language has a folder.
    void Add(int language, const std::string& name) {
        // The files are empty, because these tests go by their names and folders alone.
        drive.Write("Drivers/Profiles/" + std::to_string(language) + "/" + name, "");
    }
    bool Exists(int language, const std::string& name) {
        return std::filesystem::exists(
            drive.Path("Drivers/Profiles/" + std::to_string(language) + "/" + name));
    }
    // Reads the block anew at each call. To see the state between two steps it must be called
    // inside a Do.
    ColorMatchingData Stored(const CDevModeHolder& settings) {
        return ReadBlock<ColorMatchingData>(settings.Get(), kFeatureAdjustmentColorMatching);
    }
    static std::vector<std::string> Tables() {
        std::vector<std::string> texts;
        for (const Row& row : RowsOf(Id(kRgbTable))) texts.push_back(ToUtf8(row.text));
        return texts;
    }

    TemporaryFolder drive;
};

TEST_F(ColorProfiles, AreChosenAndDeletedAmongTheTables) {
    Add(0, "mine.ucs");
    Add(0, "Vivid.ucs");  // called like a table
    // A name of 33 characters is left out of the list, and so is the file with another ending
    // below.
    Add(0, std::string(33, 'x') + ".ucs");
    Add(0, "notes.txt");
    // The same name under a second language gives no second row, but deleting the profile must
    // remove this file too.
    Add(1, "mine.ucs");
    const CDevModeHolder settings = Settings();
    ScriptedPage page(printer, *settings.Get(), {kFeatureAdjustmentColorMatching});
    user.Click(Id(kRgb));
    user.Do([] {
        // Vivid stands here twice, as a table and as a profile, while mine stands once for its two
        // files.
        EXPECT_THAT(Tables(), ElementsAre("Standard", "Vivid", "As the printer prints them",
                                          "Company colours", "mine", "Vivid"));
        EXPECT_FALSE(IsEnabled(Id(kDelete)));
    });
    // Chosen by its row, since the text Vivid fits two of them. The method shows that the table
    // was taken and not the profile.
    user.Choose(Id(kRgbTable), 1);
    user.Do([&] { EXPECT_EQ(Stored(settings).Method, kMatchingRgbTable); });
    user.Choose(Id(kRgbTable), u"mine");
    user.Do([&] {
        EXPECT_EQ(Stored(settings).Method, kMatchingUserProfile);
        EXPECT_EQ(FieldText(Stored(settings).ProfileName), u"mine");
        // A profile of the user counts as a choice under kRgb, so that button stays checked,
        // though the simulation is closed to it.
        EXPECT_TRUE(IsChecked(Id(kRgb)) && IsEnabled(Id(kDelete)) && !IsEnabled(Id(kSimulation)));
        // Written while the page is open. The list can show it only if opening it looks into the
        // folder again.
        Add(0, "new.ucs");
    });
    user.OpenCombo(Id(kRgbTable));
    user.Do([] { EXPECT_THAT(Tables(), testing::Contains("new")); });
    // Closes the list without a choice, so that mine is still the profile that the next click
    // deletes.
    user.Press(VK_ESCAPE);
    user.Click(Id(kDelete));
    user.Do([&] {
        EXPECT_FALSE(Exists(0, "mine.ucs") || Exists(1, "mine.ucs"));
        // The profile that shares its name with a table was never chosen and must survive. The
        // selection falls back to Standard, which can't be deleted.
        EXPECT_TRUE(Exists(0, "Vivid.ucs"));
        EXPECT_EQ(SelectedText(Id(kRgbTable)), u"Standard");
        EXPECT_EQ(Stored(settings).Method, kMatchingRgbTable);
        EXPECT_FALSE(IsEnabled(Id(kDelete)));
    });
    user.Ok();
    EXPECT_TRUE(page.Run());
}

TEST_F(ColorProfiles, AProfileThatIsGoneStaysInTheSettings) {
    const CDevModeHolder settings = Settings();
    // No file of this name is ever written, as after a profile was deleted elsewhere.
    WriteBlock(settings.Get(), kFeatureAdjustmentColorMatching,
               ColorMatchingData{.Method = kMatchingUserProfile, .ProfileName = u"lost"});
    ScriptedPage page(printer, *settings.Get(), {kFeatureAdjustmentColorMatching});
    user.Do([] {
        EXPECT_TRUE(IsChecked(Id(kRgb)));
        // No row is selected instead of a substitute, and Ok must then leave the stored name
        // alone.
        EXPECT_EQ(SelectedRow(Id(kRgbTable)), -1);
        EXPECT_FALSE(IsEnabled(Id(kDelete)));
    });
    user.Ok();
    EXPECT_TRUE(page.Run());
    EXPECT_EQ(FieldText(Stored(settings).ProfileName), u"lost");
}

// --- The colour manager ---

TEST_F(KitTest, TheColorManagerIsStartedOrOffered) {
    // Stands in for the browser. The registry below names it as the program that opens http links,
    // so that an opened link shows up among the program starts.
    machine->programs[u"C:\\b.exe"].function = [](const auto&) { return 0; };
    const std::u16string browser = u"C:\\b.exe \"%1\"";
    HKEY key = nullptr;
    RegCreateKeyExW(HKEY_CLASSES_ROOT, u"http\\shell\\open\\command", 0, nullptr, 0, KEY_ALL_ACCESS,
                    nullptr, &key, nullptr);
    // The size counts bytes and includes the closing zero: 13 characters make 14 * 2 = 28.
    RegSetValueExW(key, u"", 0, REG_SZ, reinterpret_cast<const BYTE*>(browser.c_str()),
                   static_cast<DWORD>(browser.size() + 1) * 2);
    RegCloseKey(key);

    // State 1 starts the manager, state 2 asks whether to open its web page, and state 3 finds it
    // running already. States 0 and 5 leave the button disabled. An answer of 0 means that no
    // notice is expected.
    const struct {
        LPCWSTR state;
        bool isEnabled;
        int answer;  // to the notice, if there is one
        int started;
        int opened;
    } kCases[] = {
        {u"0", false, 0, 0, 0},   {u"1", true, 0, 1, 0},    {u"2", true, IDYES, 0, 1},
        {u"2", true, IDNO, 0, 0}, {u"3", true, IDOK, 0, 0}, {u"5", false, 0, 0, 0},
    };
    control.Record();
    // Two buttons lead to the manager, and both go through all six cases.
    for (const auto& [feature, id] :
         {std::pair{kFeatureBriskColorManager, 11}, {kFeatureAdjustmentColorMatching, +kAdd}}) {
        for (const auto& test : kCases) {
            SCOPED_TRACE(std::to_string(feature) + " " + ToUtf8(test.state));
            control.Override(u"c1", u"colourmanager@state", test.state);
            machine->programStarts.clear();
            // The recorded calls pile up over the cases, unlike the program starts cleared above,
            // so only the growth since here is compared.
            const std::size_t startedBefore = control.GetCalls(u"StartColorManager").size();
            const CDevModeHolder settings = Settings();
            PutWords(*settings.Get(), {kFeatureAdjustmentColorMatching, {kMatchingRgbTable}});
            ScriptedPage page(printer, *settings.Get(), {feature});
            user.Do([&] { EXPECT_EQ(IsEnabled(Id(id)), test.isEnabled); });
            if (test.isEnabled) user.Click(Id(id));
            // Only its own button tells that the manager runs already.
            if (test.answer == IDOK && feature == kFeatureBriskColorManager) {
                user.Do([] {
                    EXPECT_EQ(LayoutOf(ActivePage()).back().text,
                              u"The colour manager is already running.")
                        << "and no link behind it";
                });
                // Closes the notice. The page needs the further Ok below.
                user.Ok();
            }
            if (test.answer == IDYES) user.Ok();
            if (test.answer == IDNO) user.Help();  // which is called "No"
            user.Ok();
            EXPECT_TRUE(page.Run());
            EXPECT_EQ(control.GetCalls(u"StartColorManager").size(), startedBefore + test.started);
            // An assertion that ends the test, because the first entry is read next and an empty
            // list has none.
            ASSERT_EQ(machine->programStarts.size(), test.opened);
            if (test.opened) {
                EXPECT_THAT(machine->programStarts[0].arguments,
                            ElementsAre(u"https://colour.example.com/manager"));
            }
        }
    }
}

// --- Pictures of the quality ---

struct ShownQuality : CFeatureQuality {
    using CFeatureQuality::CFeatureQuality;
    // Lets a test read the picture's number for the value that the feature holds at that moment.
    int Picture() const { return GetPicture(m_value); }
};

TEST_F(KitTest, PicturesShowQualityAndPage) {
    // The number depends on the orientation block as well as on the quality. A quality that the
    // model doesn't know gives 0 and must not borrow another's picture.
    const struct {
        WORD quality;
        std::vector<WORD> orientation;  // turned by degrees, mirrored
        int picture;
    } kCases[] = {
        {1, {1, 0, 0}, 2007},   {0, {2, 0, 0}, 2011}, {2, {2, 90, 1}, 2518},
        {2, {1, 180, 0}, 2021}, {9, {1, 0, 0}, 0},  // from another model
    };
    for (const auto& test : kCases) {
        const CDevModeHolder settings = Settings();
        PutWords(*settings.Get(), {kFeatureQuality, {test.quality}});
        PutWords(*settings.Get(), {kFeatureOrientation, test.orientation});
        // Collate only fills the slot, which is given to the feature under test before the page
        // runs.
        ScriptedPage page(printer, *settings.Get(), {kFeatureCollate});
        auto quality = std::make_unique<ShownQuality>(&printer, kFeatureQuality);
        // Taken before the pointer is moved away. The object itself stays where it is and now
        // belongs to the page, so the reference holds as long as the page keeps it.
        const ShownQuality& shown = *quality;
        page.features[0] = std::move(quality);
        user.Do([&] { EXPECT_EQ(shown.Picture(), test.picture); });
        user.Ok();
        EXPECT_TRUE(page.Run());
    }
}

}  // namespace
