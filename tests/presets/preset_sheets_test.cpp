// Presets as the user meets them on a document's sheet.
#include "blocks/job_blocks.h"
#include "core/dev_mode_services.h"
#include "core/printer_data.h"
#include "features/jobsecurity/print_mode_dialog.h"
#include "platform/windows/input.h"
#include "platform/windows/window_place.h"
#include "printer/model_agent.h"
#include "tests/presets/preset_fixture.h"
#include "tests/support/temporary_folder.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

// The user's steps are queued first and played when ShowDocument() opens the sheet. A check of the
// open sheet therefore has to stand in user.Do(), while values read after ShowDocument() are those
// of the finished document. ShowDocument() returns true when the sheet ended with OK and false
// when it was cancelled.
TEST_F(PresetSheets, AChosenOneGivesAllPagesItsSettings) {
    user.PickTab(u"Favourites");
    ExpectChosen(u"Last used");
    user.PickRow(kPresets, u"Handout");
    user.PickTab(u"Layout");
    user.Do([] {
        EXPECT_TRUE(IsChecked(u"Two-sided, long edge"));
        // The name stands between three blanks on each side, which belong to the text and have to
        // be compared with it.
        EXPECT_EQ(TextOf(Part(kName)), u"   Handout   ");
        // Settings that equal a preset need no saving, so the button is enabled only after the
        // click on Landscape below.
        EXPECT_FALSE(IsEnabled(u"Save…"));
    });
    // It can be chosen again once its settings were changed.
    user.Click(u"Landscape");
    user.Do([] {
        EXPECT_EQ(TextOf(Part(kName)), u"   Own settings   ");
        EXPECT_TRUE(IsEnabled(u"Save…"));
    });
    user.PickTab(u"Favourites");
    // The empty text stands for no chosen row: after the click the settings equal neither Handout
    // nor the last used ones.
    ExpectChosen(u"");
    user.PickRow(kPresets, u"Handout");
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_EQ(Value(kFeatureDuplex), 1);
    // Landscape would have left 2 here. The 1 shows that choosing Handout a second time took that
    // click back, instead of being ignored because Handout had been chosen before.
    EXPECT_EQ(Value(kFeatureOrientation), 1);

    // What was applied is the last-used preset from now on.
    user.PickTab(u"Favourites");
    // The settings now equal both the last used ones and Handout, and the preset with a name of
    // its own is the one to be shown.
    ExpectChosen(u"Handout");
    // Draft comes in between so that Last used has something to bring back. A duplex value of 1 at
    // the end can then come only from what the first sheet applied.
    user.PickRow(kPresets, u"Draft");
    user.PickRow(kPresets, u"Last used");
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_EQ(Value(kFeatureDuplex), 1);
}

// Each name in the table is refused with a box, and the dialog for the name stays open for the
// next one. The steps after the loop then complete the last name, Wide, and save it.
TEST_F(PresetSheets, SettingsAreSavedUnderANameOfTheirOwn) {
    constexpr int kNameEdit = 12, kPicture = 16;
    user.PickTab(u"Layout");
    user.Click(u"Landscape");
    user.Click(u"Save…");
    struct Case {
        const char16_t* name;
        int answer;
        const char* message;
    };
    // Upper and lower case make no difference to a reserved name, and "Own settings", the text
    // shown for settings without a preset, counts as no name at all. Handout could be replaced,
    // but the answer is No. Wide is a good name and is held up only by the picture that has not
    // been chosen yet.
    const Case cases[] = {
        {u"  ", IDOK, "Enter a name"},           {u"last USED", IDOK, "name is reserved"},
        {u"Own settings", IDOK, "Enter a name"}, {u"Draft", IDOK, "came with the printer"},
        {u"Handout", IDNO, "Replace it?"},       {u"Wide", IDOK, "Choose a picture"},
    };
    for (const Case& each : cases) {
        user.Enter(kNameEdit, each.name);
        // The answer has to be queued before the step that opens the box, since OK does not come
        // back until the box is closed.
        user.AnswerBox(each.answer);
        user.Ok();
    }
    // The point lies within the picture control. Choosing a picture removes the last objection, so
    // the next OK closes the dialog.
    user.Click(kPicture, {80, 20});
    user.Click(u"Share with everybody who uses this printer");
    user.Ok();
    user.Do([] { EXPECT_EQ(TextOf(Part(kName)), u"   Wide   "); });
    user.Cancel();
    // The sheet is cancelled on purpose: a saved preset must not depend on how the sheet ends.
    EXPECT_FALSE(ShowDocument());
    // One box for each case also proves that the final OK was accepted without a box. The
    // assertion stops the test here if there are fewer, because the loop below reads the boxes by
    // index.
    ASSERT_EQ(user.ShownBoxes().size(), std::size(cases));
    for (std::size_t i = 0; i < std::size(cases); ++i)
        EXPECT_THAT(ToUtf8(user.ShownBoxes()[i].text), HasSubstr(cases[i].message));

    // It is there whatever became of the sheet, until it is deleted.
    user.PickTab(u"Favourites");
    user.PickRow(kPresets, u"Wide");
    user.Do([] { EXPECT_TRUE(IsEnabled(u"Delete")); });
    user.AnswerBox(IDYES);
    user.Click(u"Delete");
    user.Do([] {
        EXPECT_THAT(Rows(kPresets), ElementsAre("Last used", "Draft", "Handout", "Confidential"));
        // After the deletion the choice falls back to Last used, which can't be deleted.
        EXPECT_FALSE(IsEnabled(u"Delete"));
    });
    ExpectChosen(u"Last used");
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    // Wide was saved with Landscape, which is 2. Its settings leave together with it, and the
    // cancelled sheet had not made them the last used ones, so the document is back at 1.
    EXPECT_EQ(Value(kFeatureOrientation), 1);
}

// Choosing Confidential opens the dialog for the print mode on top of the sheet. OK and Cancel go
// to whichever of the two is open at that moment, so the order of the steps decides what they
// close.
TEST_F(PresetSheets, ASecretJobNeedsThePasswordOfItsUser) {
    constexpr int kUserNames = 25;
    user.PickTab(u"Favourites");
    user.PickRow(kPresets, u"Confidential");
    // This closes the dialog and not the sheet. Without a password the choice is withdrawn, and
    // Last used is chosen again.
    user.Cancel();
    ExpectChosen(u"Last used");
    user.PickRow(kPresets, u"Confidential");
    user.Choose(kUserNames, u"Sign-in name");
    // This answers the box that refuses the OK below, as no password has been entered yet. The
    // dialog stays open and takes the password afterwards.
    user.AnswerBox(IDOK);
    user.Ok();  // it brings no password of its own
    user.Enter(CPrintModeDlg::kPassword, u"2468");
    user.Enter(CPrintModeDlg::kRepeat, u"2468");
    user.Ok();
    ExpectChosen(u"Confidential");
    // It asks no more by itself.
    user.PickRow(kPresets, u"Draft");
    user.PickRow(kPresets, u"Confidential");
    // The space bar opens the dialog for the chosen row on request. The Cancel that follows needs
    // that dialog: if it were not open, Cancel would end the sheet and ShowDocument() would return
    // false. It also shows that cancelling does not take back a password given earlier.
    user.Press(VK_SPACE);
    user.Cancel();
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_EQ(Value(kFeaturePrintMode), kJobPrivate);
}

// Without what makes it special, it looks like the usual settings.
TEST_F(PresetSheets, OneThatThePrinterCannotFulfilIsChosenByTheUserAlone) {
    // With this option at 0 the printer can't fulfil Confidential. The override is set before
    // UsePrinter(), so that the printer is taken up with it.
    control.Override(u"c1", u"device/options@OptionalHDD", u"0");
    UsePrinter(u"c1");
    user.PickTab(u"Layout");
    user.Click(u"Landscape");
    user.Ok();
    EXPECT_TRUE(ShowDocument());

    // The first sheet made Landscape the last used setting, and the document now starts with the
    // usual settings again. Last used doesn't match them, and Confidential would match only for
    // want of its special mode, so no row may be chosen.
    UsePrinter(u"c1");
    user.PickTab(u"Favourites");
    ExpectChosen(u"");
    user.PickRow(kPresets, u"Confidential");
    user.PickTab(u"Layout");
    // The user's own choice holds, even though the settings alone could not tell this preset from
    // the usual ones.
    user.Do([] { EXPECT_EQ(TextOf(Part(kName)), u"   Confidential   "); });
    user.Cancel();
    ShowDocument();
}

TEST_F(PresetSheets, AGrayButtonExplainsItselfOnlyWhileItIsShown) {
    // The count is copied into the inner function because that one runs later, when this call has
    // long returned.
    const auto expectReasons = [&](int count) {
        user.Do([=] {
            const auto isReason = [](const TipTool& tip) {
                return tip.text.starts_with(u"These settings are");
            };
            // The tips of the active page are counted and not those on screen, so a tip left
            // behind for a hidden button would be noticed.
            EXPECT_EQ(std::ranges::count_if(TipsOf(ActivePage()), isReason), count);
        });
    };
    user.PickTab(u"Layout");
    expectReasons(1);
    // Index 1 is the inner row of tabs within the page. Index 0 is the sheet's own row, which
    // PickTab() uses elsewhere.
    user.PickRow({u"SysTabControl32", 1}, u"Details");
    expectReasons(0);
    user.PickRow({u"SysTabControl32", 1}, u"Layout");
    expectReasons(1);
    user.Cancel();
    ShowDocument();
}

// Handout sets duplex to 1, which the added rule forbids while the paper type is 0. The page must
// then list the change that the preset makes and the conflict separately, and explain the conflict
// on request.
TEST_F(PresetSheets, WhatThePrinterCannotDoIsExplained) {
    control.AddConstraint(u"<forbid name='Duplex' values='1' by='PaperType' when='0'/>");
    // Both lists have the same window class and are told apart by their order on the page: changes
    // come first, problems second.
    const ControlName changes{u"LISTBOX", 0};
    const ControlName problems{u"LISTBOX", 1};
    user.PickTab(u"Favourites");
    user.PickRow(kPresets, u"Handout");
    user.PickTab(u"Layout");
    user.PickRow({u"SysTabControl32", 1}, u"Details");
    user.Do([=] {
        EXPECT_THAT(Rows(changes), ElementsAre("Page layout: "));
        EXPECT_THAT(Rows(problems), ElementsAre("Two-sided printing: "));
    });
    user.Click(u"Why?");
    user.Do([] {
        // The explanation names the forbidden value first and, indented on the next line, the
        // setting that stands against it.
        EXPECT_THAT(ToUtf8(TextOf({u"STATIC", 0})),
                    HasSubstr("Two-sided, long edge\n  Paper type"));
    });
    // This OK closes the explanation. The sheet stays open for the click that follows.
    user.Ok();
    user.Click(u"Landscape");  // what is set now is no preset
    user.Do([=] { EXPECT_THAT(Rows(changes), ElementsAre()); });
    user.Cancel();
    ShowDocument();
}

// --- The editor of printers without a page for presets ---

void Rename(ScriptedUser& user, const char16_t* name) {
    // The click puts the caret somewhere in the field. Home and then Shift+End select the whole
    // text from there, so that typing replaces the old name instead of adding to it.
    user.Click(Part(kName), {5, 5});
    user.Press(VK_HOME);
    user.Press(VK_END, {.shift = true});
    user.Type(name);
}
// Queues a check of the three buttons of the editor. The expected values are copied, since the
// check runs only when the sheet is shown.
void ExpectButtons(ScriptedUser& user, bool add, bool update, bool remove) {
    user.Do([=] {
        EXPECT_EQ(IsEnabled(Part(kAdd)), add);
        EXPECT_EQ(IsEnabled(Part(kUpdate)), update);
        EXPECT_EQ(IsEnabled(Part(kDelete)), remove);
    });
}

// Follows one preset through the editor in three sheets: it is added, renamed and changed in the
// first, changed again in the second and deleted in the third. Each sheet begins with what the one
// before it stored.
TEST_F(PresetSheets, TheEditorAddsChangesAndDeletes) {
    UsePrinter(u"m1");
    ExpectButtons(user, false, false, false);
    user.Click(u"Landscape");
    // Settings that differ from the standard ones can be added, but there is no preset yet that
    // could be updated or deleted.
    ExpectButtons(user, true, false, false);
    user.AnswerBox(IDOK);
    user.Click(Part(kAdd));  // the name is still the one for none
    // The second attempt is refused like the first: the name for no preset is reserved in any
    // mixture of upper and lower case.
    Rename(user, u"standard SETTINGS");
    user.AnswerBox(IDOK);
    user.Click(Part(kAdd));
    Rename(user, u"Wide");
    user.Click(Part(kAdd));
    ExpectButtons(user, false, false, true);
    Rename(user, u"Wider");
    // A new name alone is enough to allow an update, and the preset can still be deleted.
    ExpectButtons(user, false, true, true);
    user.Click(Part(kUpdate));

    user.Click(u"Rotate the page");
    // Changed settings allow the update too, but Delete stays grey until they have been stored.
    ExpectButtons(user, false, true, false);
    user.Click(Part(kUpdate));
    ExpectButtons(user, false, false, true);
    user.Choose(Part(kName), u"Standard settings");
    user.Do([] { EXPECT_TRUE(IsChecked(u"Portrait")); });
    user.Ok();
    EXPECT_TRUE(ShowDocument());

    // Renaming changed the preset in place. Had it made a second one, Wide would still be listed
    // here.
    user.Do([] { EXPECT_THAT(Rows(Part(kName)), ElementsAre("Standard settings", "Wider")); });
    user.Choose(Part(kName), u"Wider");
    user.Do([] { EXPECT_TRUE(IsChecked(u"Landscape") && IsChecked(u"Rotate the page")); });
    user.Click(u"Collate copies");
    user.Click(Part(kUpdate));
    user.Ok();
    EXPECT_TRUE(ShowDocument());

    // Going to the standard settings and back makes the editor load Wider anew, so the check sees
    // the stored state and not what the page happened to show.
    user.Choose(Part(kName), u"Standard settings");
    user.Choose(Part(kName), u"Wider");
    user.Do([] { EXPECT_FALSE(IsChecked(u"Collate copies")); });
    user.AnswerBox(IDYES);
    user.Click(Part(kDelete));
    // Deleting takes away the name but not the settings, which go on as the user's own. That is
    // why the document ends up with orientation 2 below.
    user.Do([] { EXPECT_EQ(TextOf(Part(kName)), u"Own settings"); });
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_EQ(Value(kFeatureOrientation), 2);
}

// What another model did with its paper comes back when that printer does.
TEST_F(PresetSheets, ANewNameLosesNoSettings) {
    constexpr WORD kForeignPaper = 0x7001;
    UsePrinter(u"m1");
    // Orientation 2 gives the preset something that this printer can do, and the paper is one that
    // it doesn't know.
    StorePreset(u"Wide", [](CPreset& preset) {
        PutWords(*preset.m_applicable.Get(), {kFeatureOrientation, {2}});
        PutWords(*preset.m_applicable.Get(), {kFeaturePaperSize, {kForeignPaper}});
    });

    user.Choose(Part(kName), u"Wide");
    Rename(user, u"Wider");
    // Only the name has changed. The update must not replace the stored settings by those that
    // were fitted to this printer.
    user.Click(Part(kUpdate));
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    const auto presets = LoadPresets();
    const CPreset* renamed = presets->FindPreset(u"Wider");
    ASSERT_TRUE(renamed);
    // m_applicable holds what fits the present printer, so the foreign paper has to be looked for
    // in m_stored.
    EXPECT_EQ(ReadWords(*renamed->m_stored.Get(), kFeaturePaperSize)[0], kForeignPaper);
}

// With its paper gone, Card amounts to the same settings as the standard ones. Comparing settings
// can't tell the two apart, so the editor has to remember which one the user chose, or Delete
// would have nothing to work on.
TEST_F(PresetSheets, TheEditorKeepsTheChosenOneOfTwoAlike) {
    UsePrinter(u"m1");
    StorePreset(u"Card", [](CPreset& preset) {
        PutWords(*preset.m_applicable.Get(), {kFeaturePaperSize, {0x7001}});  // since deleted
    });
    user.Choose(Part(kName), u"Card");
    user.Do([] { EXPECT_EQ(TextOf(Part(kName)), u"Card"); });
    user.AnswerBox(IDYES);
    user.Click(Part(kDelete));
    user.Cancel();
    ShowDocument();
    // The one that is left has an empty name: it is the entry for the last used settings, which
    // comes first in the list. Cancelling the sheet did not bring Card back.
    EXPECT_THAT(Names(*LoadPresets()), ElementsAre(""));
}

TEST_F(PresetSheets, TheEditorReplacesANamesakeWhenTheUserAgrees) {
    UsePrinter(u"m1");
    // Stores two presets that differ in one setting each, so that the end of the test can tell
    // whose settings survived: Wide has orientation 2, and Three has 3 copies.
    for (const SettingWords& setting :
         {SettingWords{kFeatureOrientation, {2}}, {kFeatureCopies, {3}}})
        StorePreset(setting.id == kFeatureCopies ? u"Three" : u"Wide",
                    [&](CPreset& preset) { PutWords(*preset.m_applicable.Get(), setting); });
    user.Choose(Part(kName), u"Three");
    // The name differs from Wide only in its capitals and still counts as the same.
    Rename(user, u"WIDE");
    user.AnswerBox(IDNO);
    user.Click(Part(kUpdate));
    user.Do(
        [] { EXPECT_THAT(Rows(Part(kName)), ElementsAre("Standard settings", "Wide", "Three")); });
    // With Yes the old Wide is removed and Three takes over its name in the spelling just typed.
    user.AnswerBox(IDYES);
    user.Click(Part(kUpdate));
    user.Do([] { EXPECT_EQ(SelectedText(Part(kName)), u"WIDE"); });
    user.Cancel();
    ShowDocument();
    const auto presets = LoadPresets();
    ASSERT_THAT(Names(*presets), ElementsAre("", "WIDE"));
    // The 3 copies show that the settings of the renamed preset were kept and not those of the one
    // it replaced.
    EXPECT_EQ(ReadWords(*presets->GetPreset(1)->m_applicable.Get(), kFeatureCopies)[0], 3);
}

TEST_F(PresetSheets, ChangesLeadToTheirPageAndCanBeTakenBack) {
    UsePrinter(u"m1");
    user.PickTab(u"Quality");
    user.Click(u"Draft");
    user.PickTab(u"Basic");
    user.Click(u"Landscape");
    user.Do([] {
        // Changes from all pages are listed, not just those of the page that shows the list.
        EXPECT_THAT(Rows(Part(kChanges)), ElementsAre("Print quality: ", "Orientation: "));
        RECT list{};
        GetClientRect(Part(kChanges).Find(), &list);
        // The button that takes a change back is at the right end of its row. The point is 10
        // pixels from the right edge and 10 from the top, which is in the first row.
        const LPARAM button = MAKELPARAM(list.right - 10, 10);
        SendMessageW(Part(kChanges).Find(), WM_LBUTTONDOWN, 0, button);
        // Windows reports the second press of a quick pair as a double click. By then Orientation
        // has moved up under the mouse, and it must not be taken back as well: one row goes, not
        // two.
        SendMessageW(Part(kChanges).Find(), WM_LBUTTONDBLCLK, 0, button);
        EXPECT_THAT(Rows(Part(kChanges)), ElementsAre("Orientation: "));
    });
    user.PickTab(u"Quality");
    user.Do([] { EXPECT_FALSE(IsChecked(u"Draft")); });
    user.Click(u"Draft");
    user.PickTab(u"Basic");
    user.PickRow(Part(kChanges), u"Print quality: ");
    user.Do([] { EXPECT_EQ(ActivePageIndex(), 1); });
    user.PickTab(u"Basic");
    // The row is already the chosen one, so the list can't rely on a change of selection to lead
    // to the page.
    user.PickRow(Part(kChanges), u"Print quality: ");
    user.Do([] { EXPECT_EQ(ActivePageIndex(), 1) << "though it was chosen before"; });

    // Keys go on in the same list, or through the tabs where the page has none.
    user.PickTab(u"Finishing");
    // The focus is set by hand because the arrow keys go to the window that has it.
    user.Do([] { SetFocus(Part(kChanges).Find()); });
    user.Press(VK_UP);
    user.Do([] {
        EXPECT_EQ(ActivePageIndex(), 0);
        // Each page has a list of its own, so the focus must have moved to the one on the page
        // just opened.
        EXPECT_EQ(GetFocus(), Part(kChanges).Find());
    });
    user.Press(VK_DOWN);
    user.Do([] {
        EXPECT_EQ(ActivePageIndex(), 1);
        EXPECT_EQ(GetFocus(), ControlName(u"SysTabControl32", 0).Find());
    });
    user.Ok();
    EXPECT_TRUE(ShowDocument());
}

// --- All presets together ---

class PresetOptions : public PresetSheets {
protected:
    // These are the numbers of the dialog's buttons, counting on from 11 to 15.
    enum { kShare = 11, kUp, kDown, kImport, kExport };

    // Drive C of the simulated machine leads to the temporary folder. A path such as C:\mine.qtx
    // in a script is therefore a real file there.
    PresetOptions() { machine->drives[u'c'].folder = folder.Path(); }
    void Open() {
        user.PickTab(u"Favourites");
        user.Click(u"Options…");
    }
    // Hides the function of the same name above, which checks the buttons of the editor. This one
    // checks those of the options dialog.
    void ExpectButtons(bool share, bool up, bool down) {
        user.Do([=] {
            EXPECT_EQ(IsEnabled(kShare), share);
            EXPECT_EQ(IsEnabled(kUp), up);
            EXPECT_EQ(IsEnabled(kDown), down);
        });
    }
    TemporaryFolder folder;
};

TEST_F(PresetOptions, PutThemInOrderAndShareThem) {
    Open();
    // Last used keeps its place at the top and can't be shared.
    ExpectButtons(false, false, false);
    user.PickRow(kPresets, u"Draft");
    // Draft came with the printer, so sharing is not up to the user. It can't go up either, as
    // only Last used is above it.
    ExpectButtons(false, false, true);
    user.PickRow(kPresets, u"Handout");
    ExpectButtons(true, true, true);
    user.Click(kShare);
    user.Click(kDown);
    ExpectButtons(true, true, false);
    // The click on Down made Handout the last row and greyed the very button that had the focus.
    // Without a new home for the focus the keyboard would be of no use.
    user.Do([] { EXPECT_EQ(GetFocus(), kPresets.Find()) << "the button greyed itself"; });
    // This Cancel belongs to the options dialog: the new order is dropped and the sheet stays
    // open.
    user.Cancel();
    user.Do([] {
        EXPECT_THAT(Rows(kPresets), ElementsAre("Last used", "Draft", "Handout", "Confidential"));
    });
    user.Click(u"Options…");
    user.PickRow(kPresets, u"Handout");
    user.Click(kUp);
    user.Ok();
    user.Do([] {
        EXPECT_THAT(Rows(kPresets), ElementsAre("Last used", "Handout", "Draft", "Confidential"));
    });
    // Moving rows changes their positions, but the choice must stay with the same preset.
    ExpectChosen(u"Last used");
    user.Cancel();
    ShowDocument();
}

// Its buttons can't show a picture, so they are drawn by the driver.
TEST_F(PresetOptions, WorkOnTheOldestSystem) {
    // Version 5.0 is Windows 2000.
    machine->version = {5, 0};
    Open();
    user.PickRow(kPresets, u"Handout");
    user.Click(kShare);
    user.Click(kDown);
    ExpectButtons(true, true, false);
    user.Ok();
    // The options were confirmed with OK, so the new order and the sharing are kept although the
    // sheet itself is cancelled.
    user.Cancel();
    ShowDocument();
    const auto presets = LoadPresets();
    EXPECT_THAT(Names(*presets), ElementsAre("Last used", "Draft", "Confidential", "Handout"));
    EXPECT_TRUE(presets->GetList().back()->m_isShared);
}

// Exports the presets, deletes one and gets it back from the file. In between come a folder that
// doesn't exist, a file for another kind of printer and one that is cut off. Each of them must
// lead to a box and leave the dialog usable.
TEST_F(PresetOptions, CarryThemInFiles) {
    Open();
    user.AnswerFile(u"C:\\nowhere\\mine.qtx");
    user.AnswerBox(IDOK);
    user.Click(kExport);
    // The name is given without an extension. The export adds it, which is why the import below
    // finds C:\mine.qtx.
    user.AnswerFile(u"C:\\mine");
    user.Click(kExport);
    user.Cancel();
    user.PickRow(kPresets, u"Handout");
    user.AnswerBox(IDYES);
    user.Click(u"Delete");
    user.Click(u"Options…");
    user.Do([this] { folder.Write("other.qtx", "<Presets TYPE='2'><Preset ID='A'/></Presets>"); });
    user.AnswerFile(u"C:\\other.qtx");
    user.AnswerBox(IDOK);
    user.Click(kImport);
    user.Do([this] { folder.Write("cut.qtx", "<Presets"); });
    user.AnswerFile(u"C:\\cut.qtx");
    user.AnswerBox(IDOK);
    user.Click(kImport);
    user.AnswerFile(u"C:\\mine.qtx");
    user.Click(kImport);
    user.Ok();
    user.Do([] {
        // Handout returns at the end of the list and not in its old place, while the presets that
        // are still there are not doubled.
        EXPECT_THAT(Rows(kPresets), ElementsAre("Last used", "Draft", "Confidential", "Handout"));
    });
    user.Cancel();
    ShowDocument();
    // Had one of the expected dialogs or boxes not appeared, its queued answer would be left over.
    EXPECT_TRUE(user.AllUsed());
    EXPECT_THAT(ToUtf8(user.ShownBoxes()[0].text), HasSubstr("The folder was not found."));
    EXPECT_EQ(user.ShownBoxes()[0].caption, u"Favourites");
    // Boxes are counted in the order they appeared. Number 1 is the question before deleting, so
    // the refused imports are 2 and 3.
    EXPECT_THAT(ToUtf8(user.ShownBoxes()[2].text), HasSubstr("another kind of printer"));
    EXPECT_THAT(ToUtf8(user.ShownBoxes()[3].text), HasSubstr("can’t be read"));
}

// --- The sheet's end ---

TEST_F(PresetSheets, AreLeftAloneWhenThePrinterIsGoneAtTheEnd) {
    const auto isStored = [this] { return !PresetRegistry(on).Get(1).empty(); };
    user.PickTab(u"Favourites");
    // The failure is set up while the sheet is already open, so that it strikes at the end and not
    // while the presets are being read.
    user.Do([this] { control.FailNext(u"Load", 9); });
    user.Cancel();
    ShowDocument();
    EXPECT_FALSE(isStored());
    control.Reset();
    // The same steps without the failure do store the presets. This shows that nothing else kept
    // the first sheet from doing so.
    user.Cancel();
    ShowDocument();
    EXPECT_TRUE(isStored());
}

TEST_F(PresetSheets, ASheetThatWasOnlyLookedAtUndoesNothing) {
    // The presets are stored beforehand, so that the sheet finds them and has no reason of its own
    // to write them.
    LoadPresets()->Store();
    user.PickTab(u"Favourites");
    user.PickRow(kPresets, u"Handout");
    user.Click(u"Options…");
    user.Ok();
    // This stands for another program that saves a preset while the sheet is open. If the sheet
    // wrote back the list it had read at the start, the new one would be lost.
    user.Do([this] { StorePreset(u"Meanwhile", [](CPreset&) {}); });
    user.Cancel();
    ShowDocument();
    EXPECT_TRUE(LoadPresets()->FindPreset(u"Meanwhile"));
}

TEST_F(PresetSheets, TurnedByHandTheyStayTwoSidedWithAUnit) {
    control.Variant(u"c1", u"simplex");
    UsePrinter(u"c1");
    StorePreset(u"Two-sided", [](CPreset& preset) {
        PutWords(*preset.m_applicable.Get(), {kFeatureDuplexManual, {2}});
    });
    // The preset was stored while sheets had to be turned by hand. From here on the printer has
    // its duplex unit again, and the manual value 2 has to become the same value for the unit.
    control.Reset();
    UsePrinter(u"c1");
    user.PickTab(u"Favourites");
    user.PickRow(kPresets, u"Two-sided");
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_EQ(Value(kFeatureDuplex), 2);
}

TEST_F(PresetSheets, AreRecognisedWhereSheetsAreTurnedByHand) {
    control.Variant(u"c1", u"simplex");
    UsePrinter(u"c1");
    user.PickTab(u"Layout");
    user.Click(u"Two-sided, long edge");
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    user.PickTab(u"Favourites");
    // Two-sided printing by hand has a setting of its own. If the comparison left it out or
    // converted one side only, no row would be chosen here.
    ExpectChosen(u"Last used");
    user.Cancel();
    ShowDocument();
}

// No list has the printer's default there, so nothing would be selected.
TEST_F(PresetSheets, AreOneSidedWhereOnlyAUnitKnowsThePrintersDefault) {
    control.Variant(u"c1", u"simplex");
    control.Override(u"c1", u"device/eco@status", u"1");
    UsePrinter(u"c1");
    user.PickTab(u"Favourites");
    user.PickRow(kPresets, u"Draft");
    user.PickTab(u"Layout");
    user.Do([] { EXPECT_TRUE(IsChecked(u"One-sided")); });
    user.Ok();
    EXPECT_TRUE(ShowDocument());
}

TEST_F(PresetSheets, StayGreyWhenTheJobNoLongerMustBe) {
    // The click toggles the box: it is set in the first round and cleared in the second, which
    // starts with what the first one applied.
    for (const bool mustBeGrey : {true, false}) {
        user.PickTab(u"Quality");
        user.Click(u"More settings…");
        user.Click(u"Always print in greyscale");
        user.Do([=] { EXPECT_EQ(IsChecked(u"Always print in greyscale"), mustBeGrey); });
        user.Ok();
        // The first OK closes the dialog with more settings and the second one the sheet.
        user.Ok();
        EXPECT_TRUE(ShowDocument());
    }
    // Clearing the box lifts the obligation but doesn't switch to colour, so the colour mode stays
    // at 0.
    EXPECT_EQ(ReadWords(*LoadPresets()->GetLastUsed()->m_applicable.Get(), kFeatureColorMode)[0],
              0);
}

// --- Universal queues ---

TEST_F(PresetSheets, WorkOnAUniversalQueue) {
    UsePrinter(u"u1");
    StorePreset(u"Foreign", [](CPreset& preset) {
        PutWords(*preset.m_applicable.Get(), {kFeatureDuplex, {1}});
        PutWords(*preset.m_applicable.Get(), {kFeaturePaperType, {5}});  // one-sided only
    });
    user.PickTab(u"Favourites");
    user.PickRow(kPresets, u"Handout");
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_EQ(Value(kFeatureDuplex), 1);

    // The next model may be another one: what was last used isn't offered to it.
    const auto presets = LoadPresets();
    // The sheet applied duplex 1 to the document, but the entry for the last used settings must
    // not have taken it over.
    EXPECT_NE(ReadWords(*presets->GetPreset(0)->m_applicable.Get(), kFeatureDuplex)[0], 1);
    EXPECT_TRUE(presets->FindPreset(u"Handout")->m_isCompatible);
    EXPECT_FALSE(presets->FindPreset(u"Foreign")->m_isCompatible);
}

// Another model's defaults aren't older ones of this model, and its papers aren't the user's.
TEST_F(PresetSheets, OutliveAnotherModel) {
    constexpr WORD kA3 = 8, kA4 = 9;
    UsePrinter(u"u1");
    StorePreset(u"Grey", [this](CPreset& preset) {
        PutWords(*preset.m_applicable.Get(), {kFeatureColorMode, {0}});
        PaperSizeData paper{.Value = kA3};
        // Only the number of the paper is given. The printer fills in the rest, so that the block
        // is as complete as one the user chose.
        on->CompletePaperSize(&paper);
        WriteBlock(preset.m_applicable.Get(), kFeaturePaperSize, paper);
    });
    // The first model has no A3 and must offer A4 instead, the second one has it. Lengths are in
    // tenths of a millimetre: 2970 for A4 and 4200 for A3.
    for (const auto& [model, size, length] : {std::tuple{u"m1", kA4, 2970}, {u"c1", kA3, 4200}}) {
        on->SelectModel(model);
        // The settings at hand belong to the model before. They are replaced by fresh ones, so
        // that the presets are loaded against the model just selected.
        usual.Release();
        settings.Attach(host.CreateDevMode(on, nullptr, true));
        const auto presets = LoadPresets();
        IDevMode* grey = presets->FindPreset(u"Grey")->m_applicable.Get();
        EXPECT_EQ(ReadWords(*grey, kFeatureColorMode)[0], 0);
        const auto paper = ReadBlock<PaperSizeData>(grey, kFeaturePaperSize);
        EXPECT_EQ(paper.Value, size);
        EXPECT_EQ(paper.Length, length);
        presets->NoteChange();
        // The list is written back under this model. A3 in the second round thus proves that the
        // first model, which showed A4, did not store its substitute over the user's paper.
        presets->Store();
    }
}

// Stands in for the agent of the printer's driver: it fails whenever a preset was made and agrees
// to everything else.
LONGLONG RefusePresets(PRINTERINFO* request, DEVMODEW*, void*) {
    return request->Event == kEventPresetMade ? kAgentFailed : kAgentDone;
}

TEST_F(PresetSheets, ThoseThatTheAgentRefusesOnceComeBack) {
    control.Variant(u"u1", u"agent");
    UsePrinter(u"u1");
    const auto showWithRefusals = [&] {
        // The changes to the machine last until the end of this function, so the agent refuses
        // presets only while the sheet is shown.
        const MachineScope refusing;
        machine->libraries[on->GetAgentLibraryPath()].functions = {
            {"ProcessXLDAgent", reinterpret_cast<NativeFunction>(RefusePresets)}};
        user.PickTab(u"Favourites");
        // Refused presets are not offered, but closing the sheet with OK must not delete them from
        // the store either.
        user.Do([] { EXPECT_THAT(Rows(kPresets), ElementsAre("Last used")); });
        user.Ok();
        EXPECT_TRUE(ShowDocument());
    };
    showWithRefusals();  // at the first use
    // This happens outside the function above, when nothing is refused, so Mine is stored and
    // shared normally before the second sheet.
    StorePreset(u"Mine", [](CPreset& preset) { preset.m_isShared = true; });
    showWithRefusals();
    EXPECT_THAT(Names(*LoadPresets()), ElementsAre("", "Draft", "Handout", "Confidential", "Mine"));
    // The shared records that stand with the printer have to survive the refusal as well as the
    // user's own.
    EXPECT_FALSE(CPrinterRegistryHandler(on, false).GetBinary(u"Preset1").empty());
}

}  // namespace
