// Colour matching, margins and numbered copies on the real sheet, with settings and models that are
// out of the ordinary.
#include <filesystem>

#include "blocks/colour_blocks.h"
#include "blocks/field_text.h"
#include "blocks/finishing_blocks.h"
#include "platform/windows/input.h"
#include "tests/support/setting_words.h"
#include "tests/support/sheet_fixture.h"
#include "tests/support/temporary_folder.h"

namespace {

using testing::HasSubstr;

// The cases prepare settings or the model, queue what the user does and then let ShowDocument()
// open the sheet and play it. Checks inside the sheet are queued as functions too, so they run
// between two steps, while checks of the stored result follow ShowDocument(). Because queued
// functions run late, they have to keep copies of the local values they use. Some cases replace
// the colour library or drive C, so that requests and files can be watched.
class ColorAndFinishing : public SheetTest {
protected:
    IDevMode& StartFromDefaults() {
        // Replaces the settings of an earlier round, so that loops begin each time from the
        // printer's defaults.
        settings.Attach(host.CreateDevMode(&printer, nullptr, true));
        return *settings.Get();
    }
    void StartWithProfile(std::u16string_view name) {
        // The whole block is read, changed in two fields and written back, so the other fields of
        // the colour matching keep their values.
        auto matching = Matching(StartFromDefaults());
        matching.Method = kMatchingUserProfile;
        SetFieldText(matching.ProfileName, name);
        WriteBlock(settings.Get(), kFeatureAdjustmentColorMatching, matching);
    }
    static ColorMatchingData Matching(IDevMode& settings) {
        return ReadBlock<ColorMatchingData>(&settings, kFeatureAdjustmentColorMatching);
    }
};

// The name would become part of a path and of the library's command text.
TEST_F(ColorAndFinishing, OnlyValidProfilesReachTheLibrary) {
    // Static because the function below becomes a plain function pointer, which can't capture
    // anything.
    static std::string asked;
    const auto ignore = reinterpret_cast<NativeFunction>(+[] {});
    const auto record = +[](const char* text, int*) -> void* {
        asked = text;
        // No handle is given out. The name has been recorded by then, and that is all the case
        // needs.
        return nullptr;
    };
    machine->libraries[printer.GetModulePrefix() + std::u16string(u"cl.dll")].functions = {
        {"Tintra_CreateHandle", reinterpret_cast<NativeFunction>(record)},
        {"Tintra_InitializeConversion", ignore},
        {"Tintra_Process", ignore},
        {"Tintra_ReleaseHandle", ignore},
    };
    // Only the first is a plain name. The second would close the quoted text and add an assignment
    // of its own, the third leads out of the folder, and the fourth would break the line.
    for (const std::u16string_view name :
         {u"abc", u"a\", s_LibFullPath=\"\\\\evil\\s", u"..\\..\\x", u"a\nb", u""}) {
        // Without this the text recorded for "abc" would still be there when the next names are
        // checked.
        asked.clear();
        StartWithProfile(name);
        user.PickTab(u"Colour");
        user.Cancel();
        ShowDocument();
        if (name == u"abc")
            EXPECT_THAT(asked, HasSubstr("\\abc.ucs\""));
        else
            EXPECT_EQ(asked, "");
    }
}

// Without tables there is no list, and so no profile that could be chosen in it.
TEST_F(ColorAndFinishing, NoProfileIsDeletedWithoutAList) {
    // The model offers only the methods 0, 1 and 4, so the profile method exists while the tables
    // don't.
    control.AddConstraint(
        u"<feature name='AdjustmentColorMatching'><item name='Default' value='0'/>"
        u"<item name='ICM' value='1'/><item name='Profile' value='4'/></feature>");
    StartWithProfile(u"mine");
    user.PickTab(u"Colour");
    user.Do([] { EXPECT_FALSE(IsEnabled(u"Delete")); });
    user.Cancel();
    ShowDocument();
}

TEST_F(ColorAndFinishing, AProfileIsFoundInAnyCaseAndDeletedWithoutTables) {
    TemporaryFolder drive;
    machine->drives[u'c'].folder = drive.Path();
    // The file is called "Mine" and the settings say "mine". The button can only delete it if the
    // case of the letters doesn't matter.
    drive.Write("Drivers/Profiles/0/Mine.ucs", "");
    // Forbids all four RGB tables in any language, so there is no table to offer when the profile
    // is gone.
    control.AddConstraint(u"<forbid name='RGBColor' values='0 1 2 3' by='Lang' when='*'/>");
    StartWithProfile(u"mine");
    user.PickTab(u"Colour");
    user.Click(u"Delete");
    // With its only profile deleted, the button has nothing left to work on.
    user.Do([] { EXPECT_FALSE(IsEnabled(u"Delete")); });
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_FALSE(std::filesystem::exists(drive.Path("Drivers/Profiles/0/Mine.ucs")));
    // The settings must not go on naming a deleted profile. They go back to the RGB method with
    // table 0, though the model forbids that table.
    EXPECT_EQ(Matching(*settings.Get()).Method, kMatchingRgbTable);
    EXPECT_EQ(Matching(*settings.Get()).RgbTable, 0);
}

TEST_F(ColorAndFinishing, ArrowsGoRoundTheMethods) {
    // Kept for the end: the arrow keys are meant for the methods and must not move the levels.
    const auto levels = ReadWords(StartFromDefaults(), kFeatureAdjustmentLevels);
    user.PickTab(u"Colour");
    user.Click(u"Automatic");
    // Four steps down pass the three other methods and come back to Automatic. One step up from
    // there reaches the last method, so the round closes in both directions.
    const std::pair<int, LPCWSTR> kSteps[] = {
        {VK_DOWN, u"Colour profiles"}, {VK_DOWN, u"Screen colours"}, {VK_DOWN, u"Regional colours"},
        {VK_DOWN, u"Automatic"},       {VK_UP, u"Regional colours"},
    };
    for (const auto& [key, method] : kSteps) {
        user.Press(key);
        user.Do([=] { EXPECT_TRUE(IsChecked(method)) << ToUtf8(method); });
    }
    // Leaves the group of methods, so that the next arrow picks a region instead of another
    // method.
    user.Press(VK_TAB);
    user.Press(VK_DOWN);  // in the list of regions
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_EQ(Matching(*settings.Get()).Method, kMatchingRegionalTable);
    EXPECT_EQ(Matching(*settings.Get()).RegionalTable, 3);
    EXPECT_EQ(ReadWords(*settings.Get(), kFeatureAdjustmentLevels), levels);
}

// Their dialogs put right what they can't show. While nothing may be changed, OK keeps none of it.
TEST_F(ColorAndFinishing, DetailsThatAreOnlyLookedAtStay) {
    const std::pair<LPCWSTR, SettingWords> kCases[] = {
        {u"Margin…", {kFeatureManualMargin, {0, 7, 0, 9, 0, 1, 2000, 40}}},
        {u"Position…", {kFeatureCopySetNumbering, {0, 0}}},
    };
    // The lock keeps the numbering from being changed, and the poster below does the same for the
    // margin.
    control.SetAttribute(u"CopySetNumbering", {}, u"LOCK", u"true");
    for (const auto& [button, setting] : kCases) {
        PutWords(StartFromDefaults(), {kFeatureLayoutOptions, {2}});  // a poster
        PutWords(*settings.Get(), setting);
        // Read back from the settings, so the comparison is with what they really held before the
        // sheet was opened.
        const auto stored = ReadWords(*settings.Get(), setting.id);
        user.PickTab(u"Finishing");
        user.Click(button);
        // The first OK closes the dialog of the details, the second one the sheet.
        user.Ok();
        user.Ok();
        EXPECT_TRUE(ShowDocument());
        EXPECT_EQ(ReadWords(*settings.Get(), setting.id), stored) << ToUtf8(button);
    }
}

TEST_F(ColorAndFinishing, AHiddenPositionBecomesTheFirstShown) {
    // Takes value 4 out of the list. The dialog then shows "Top left", and OK has to store the
    // matching 2 rather than keep a position the user can't see.
    control.AddConstraint(u"<forbid name='CopySetNumbering' values='4' by='Lang' when='*'/>");
    user.PickTab(u"Finishing");
    user.Click(u"Number the copies");
    user.Click(u"Position…");
    user.Do([] { EXPECT_EQ(SelectedText(Field(u"Position of the number")), u"Top left"); });
    user.Ok();
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    const auto numbering =
        ReadBlock<CopySetNumberingData>(settings.Get(), kFeatureCopySetNumbering);
    EXPECT_EQ(numbering.Position, 2);
}

// The copies are then gray ones, and the output option follows the scaling: no conflict.
TEST_F(ColorAndFinishing, WhatMerelyFollowsIsNotTold) {
    // The list is taken by value and copied again into the queued function, which runs only when
    // the sheet is open.
    const auto expectChanges = [this](std::vector<std::string> expected) {
        user.PickTab(u"Favourites");
        user.Do([=] {
            EXPECT_FALSE(TipNow());
            std::vector<std::string> changes;
            for (const Row& row : RowsOf({u"ListBox", 1})) changes.push_back(ToUtf8(row.text));
            EXPECT_EQ(changes, expected);
        });
    };
    user.PickTab(u"Colour");
    user.Click(u"Greyscale");
    // Just the colour is listed. The gray copies have changed as well, as the end of the case
    // shows, but the user isn't told of them.
    expectChanges({"Colour: "});
    user.PickTab(u"Paper");
    user.Choose(Field(u"Fit to paper"), u"A5 (148 x 210 mm)");
    user.Do([] { EXPECT_FALSE(TipNow()); });
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    // Both settings did follow. The missing tips and rows therefore don't come from nothing having
    // changed.
    EXPECT_EQ(Value(kFeatureGrayCopies), 1);
    EXPECT_EQ(Value(kFeatureOutputOption), 1);
}

}  // namespace
