// Eco printing on its page, its dialogs, and how much it saves.
#include "features/eco/eco_printing.h"
#include "core/registry.h"
#include "features/eco/eco_confirm_dialog.h"
#include "features/eco/eco_layout_dialogs.h"
#include "features/eco/eco_password_dialog.h"
#include "features/eco/eco_preview.h"
#include "features/eco/eco_savings.h"
#include "features/eco/savings_estimate.h"
#include "features/layout/booklet_fold_dialog.h"
#include "tests/support/kit_fixture.h"

namespace {

using Eco = CFeatureEcoPrinting;

// Checks the eco printing page, its layout, booklet and password dialogs, the preview switch, the
// question before a job and the estimated savings. Steps are queued first; Show builds a page over
// the given settings, adds the closing Ok and runs it. The page writes into those same settings
// while it is open, so steps can read them through EcoOf between two clicks. The second parameter
// here is the feature's place on the page, which matters where two features are shown together.
int On(int control, int feature = 0) {
    return FeatureShelf::Control(feature, control);
}

// Both Settings overloads hide the one of KitTest, so a test that wants unchanged defaults has to
// call KitTest::Settings by its full name.
class EcoPrinting : public KitTest {
protected:
    static EcoPrintingData EcoOf(const CDevModeHolder& settings) {
        return ReadBlock<EcoPrintingData>(settings.Get(), kFeatureEcoPrinting);
    }
    CDevModeHolder Settings(const std::function<void(EcoPrintingData&)>& change) {
        CDevModeHolder settings = KitTest::Settings();
        // Only what change touches differs from the defaults; the rest of the block is written
        // back as it was read.
        EcoPrintingData eco = EcoOf(settings);
        change(eco);
        WriteBlock(settings.Get(), kFeatureEcoPrinting, eco);
        return settings;
    }
    CDevModeHolder Settings(WORD type) {
        return Settings([=](EcoPrintingData& eco) { eco.EcoType = type; });
    }
    // The user's steps come before.
    void Show(const CDevModeHolder& settings, const std::vector<DWORD>& ids) {
        ScriptedPage page(printer, *settings.Get(), ids);
        // This Ok closes the page and comes after all steps of the test. Dialogs opened by those
        // steps need their own Ok or Cancel before.
        user.Ok();
        EXPECT_TRUE(page.Run());
    }
};

// Puts the main fields into one line, so that a single comparison covers them. Password, device
// status and the finer layout fields such as SheetsPerSet are left out and need checks of their
// own.
std::string Describe(const EcoPrintingData& eco) {
    return "type " + std::to_string(eco.EcoType) + ", duplex " + std::to_string(eco.Duplex.Mode) +
           (eco.Duplex.Reverse ? " reversed" : "") + ", layout " + std::to_string(eco.Layout.Type) +
           "/" + std::to_string(eco.Layout.PagesPerSideIndex) + ", colour " +
           std::to_string(eco.ColorMode) + ", toner " + std::to_string(eco.TonerSave);
}

TEST_F(EcoPrinting, TakesOverHowThePrinterSaves) {
    const CDevModeHolder settings = Settings([](EcoPrintingData& eco) {
        eco.EcoType = kEcoNone;
        // A value that the printer has no say in, to show that switching on doesn't overwrite it.
        eco.Layout.SheetsPerSet = 7;
    });
    user.Do([] { EXPECT_FALSE(IsEnabled(On(Eco::kDuplex))); });
    user.Choose(On(Eco::kType), u"On");
    user.Do([&] {
        // The user has only chosen On; duplex, two pages per side, greyscale and toner saving all
        // came from the printer.
        EXPECT_EQ(Describe(EcoOf(settings)), "type 1, duplex 1, layout 1/1, colour 0, toner 2");
        EXPECT_EQ(EcoOf(settings).Layout.SheetsPerSet, 7) << "the printer makes no booklets";
        EXPECT_EQ(SelectedText(On(Eco::kColor)), u"Greyscale");
        EXPECT_TRUE(IsEnabled(On(Eco::kDuplex)));
    });
    user.Choose(On(Eco::kDuplex), u"Two-sided, short edge, reversed");
    user.Choose(On(Eco::kLayout), u"9 pages per side");
    user.Choose(On(Eco::kColor), u"Colour");
    user.Do([&] {
        // Nine pages per side are stored as index 4, not as 9. Toner saving wasn't touched and
        // keeps the printer's 2.
        EXPECT_EQ(Describe(EcoOf(settings)),
                  "type 1, duplex 2 reversed, layout 1/4, colour 1, toner 2");
    });
    user.Choose(On(Eco::kType), u"Off");
    user.Do([&] {
        // Off doesn't only change the type: the choices made above are reset too.
        EXPECT_EQ(Describe(EcoOf(settings)), "type 0, duplex 3, layout 0/0, colour 1, toner 0");
    });
    Show(settings, {kFeatureEcoPrinting});
}

// What the user had changed himself stays when the printer doesn't save.
TEST_F(EcoPrinting, ThePrinterCanDecide) {
    // Each round starts from these same settings, so the results differ only by the printer's
    // status.
    const auto saving = [](EcoPrintingData& eco) {
        eco.EcoType = kEcoPrinting;
        eco.Duplex.Mode = kDuplexShortEdge;
        eco.ColorMode = 0;  // as the printer has it
        eco.TonerSave = kTonerSaveOff;
    };
    // With status 1 or 3 the settings become the printer's, the same values that On gives in the
    // test above. With status 0 toner saving is 1 afterwards, where choosing Off left 0.
    for (const auto& [status, isOn, eco] :
         {std::tuple{u"0", false, "type 2, duplex 3, layout 0/0, colour 1, toner 1"},
          std::tuple{u"1", true, "type 2, duplex 1, layout 1/1, colour 0, toner 2"},
          std::tuple{u"3", true, "type 2, duplex 1, layout 1/1, colour 0, toner 2"}}) {
        // The status must be set before the page is built in this round.
        control.Override(u"c1", u"device/eco@status", status);
        const CDevModeHolder settings = Settings(saving);
        user.Choose(On(Eco::kType), u"As set at the printer");
        user.Do([=] { EXPECT_EQ(IsEnabled(On(Eco::kColor)), isOn); });
        Show(settings, {kFeatureEcoPrinting});
        EXPECT_EQ(Describe(EcoOf(settings)), eco);
    }
}

TEST_F(EcoPrinting, LayoutHasDetails) {
    const CDevModeHolder settings = Settings(kEcoPrinting);
    // The layout at the start has no details to set; the button needs one with several pages or a
    // booklet.
    user.Do([] { EXPECT_FALSE(IsEnabled(On(Eco::kLayoutButton))); });
    user.Choose(On(Eco::kLayout), u"2 pages per side");
    user.Click(On(Eco::kLayoutButton));
    // Controls in dialogs are found by their own numbers. On is just for those that belong to a
    // feature on the page.
    user.Choose(CEcoLayoutDialog::kOrder, u"Right to left");
    user.Choose(CEcoLayoutDialog::kBorderList, u"Dashes");
    user.Ok();
    user.Do([&] {
        // With two pages per side, right to left is stored as one of the general page orders.
        EXPECT_EQ(EcoOf(settings).Layout.PageOrder, kOrderLeftThenDown);
        EXPECT_EQ(EcoOf(settings).Layout.Border, 1);
    });
    user.Choose(On(Eco::kLayout), u"Booklet");
    user.Click(On(Eco::kLayoutButton));
    user.Choose(CEcoBookletDialog::kFold, u"In sets");
    user.Enter(CEcoBookletDialog::kSheets, u"5");
    // Changing the fold or the sheets isn't enough for undo; it waits for an Ok in the options
    // dialog.
    user.Do([] { EXPECT_FALSE(IsEnabled(CEcoBookletDialog::kUndo)); });
    user.Click(CEcoBookletDialog::kOptions);
    user.Click(CBookletFoldMethodDlg::kRightBinding);
    // Closes the inner options dialog. The Ok after the next check closes the booklet dialog, and
    // only then are its values looked at.
    user.Ok();
    user.Do([] { EXPECT_TRUE(IsEnabled(CEcoBookletDialog::kUndo)); });
    user.Ok();
    user.Do([&] {
        const LayoutOptionsData layout = EcoOf(settings).Layout;
        EXPECT_EQ(layout.FoldMethod, kFoldInSets);
        EXPECT_EQ(layout.SheetsPerSet, 5);
        EXPECT_EQ(layout.PassRightPage, 1);
    });
    Show(settings, {kFeatureEcoPrinting});
}

// What the dialog doesn't offer stays until the user wants something else.
TEST_F(EcoPrinting, ABorderCanBeACheckBox) {
    // With just none and one kind of line on offer, the dialog shows a check box in place of the
    // list of borders.
    control.AddConstraint(
        u"<feature name='NupBorder'><item name='None' value='0'/>"
        u"<item name='SingleLine' value='8'/></feature>");
    // Loads after the items were added, so that the printer's borders are these two.
    printer.Load();
    const CDevModeHolder settings = Settings([](EcoPrintingData& eco) {
        eco.EcoType = kEcoPrinting;
        // Neither border 5 nor this page order is among the choices of the dialog.
        eco.Layout = {.Type = kLayoutNup,
                      .PagesPerSideIndex = 1,
                      .Border = 5,
                      .PageOrder = kOrderDownThenLeft};
    });
    // The rounds follow on from each other. The first opens with 5 and only presses Ok, so 5
    // stays. The second still finds 5, unchecked, and its click gives 8. The third finds 8,
    // checked, and its click gives 0.
    for (const WORD border : {5, 8, 0}) {
        user.Click(On(Eco::kLayoutButton));
        user.Do([=] {
            // Looks at the box before the click, so it shows the border of the round before:
            // checked only when that was 8.
            EXPECT_EQ(IsChecked(CEcoLayoutDialog::kBorderCheck), border == 0);
            EXPECT_EQ(SelectedRow(CEcoLayoutDialog::kOrder), -1);
        });
        if (border != 5) user.Click(CEcoLayoutDialog::kBorderCheck);
        user.Ok();
        // The copy of border is needed: the loop is over by the time this step runs.
        user.Do([&, border] { EXPECT_EQ(EcoOf(settings).Layout.Border, border); });
    }
    Show(settings, {kFeatureEcoPrinting});
    // Three times Ok without a selected order haven't changed it.
    EXPECT_EQ(EcoOf(settings).Layout.PageOrder, kOrderDownThenLeft);
}

TEST_F(EcoPrinting, OptionsOfBookletsCanBeUndone) {
    const CDevModeHolder settings = Settings([](EcoPrintingData& eco) {
        eco.EcoType = kEcoPrinting;
        eco.Layout.Type = kLayoutBooklet;
    });
    user.Click(On(Eco::kLayoutButton));
    user.Click(CEcoBookletDialog::kOptions);
    user.Click(u"Fold and staple");
    user.Choose(CBookletFoldMethodDlg::kPageCount, u"4");
    user.Ok();
    user.Click(CEcoBookletDialog::kUndo);
    user.Do([] {
        EXPECT_FALSE(IsEnabled(CEcoBookletDialog::kUndo));
        // Undo disables itself while it has the focus, which therefore has to move to a control
        // that can take it.
        EXPECT_EQ(GetDlgCtrlID(GetFocus()), CEcoBookletDialog::kOptions);
    });
    user.Ok();
    Show(settings, {kFeatureEcoPrinting});
    EXPECT_EQ(EcoOf(settings).Layout.BookletPagesPerSideIndex, 0);
    // The finishing is kept in a block of its own, outside the eco data, and undo has to reach it
    // as well.
    EXPECT_EQ(ReadBlock<WORD>(settings.Get(), kFeatureBookletFinishing), kBookletUnfolded);
}

TEST_F(EcoPrinting, RowsUnderTheMouseAreOnlyShown) {
    const CDevModeHolder settings = Settings([](EcoPrintingData& eco) {
        eco.EcoType = kEcoPrinting;
        eco.Layout.Type = kLayoutBooklet;
    });
    // Leaves the list open on the row without choosing it; each use has to end it with Escape.
    const auto restOn = [&](int list, LPCWSTR row) {
        user.OpenCombo(list);
        user.Highlight(list, row);
        user.Rest();
    };
    restOn(On(Eco::kType), u"Off");
    user.Press(VK_ESCAPE);

    const auto look = [] {
        return PictureChecksum(ControlName(CEcoBookletDialog::kPicture).Find());
    };
    // Declared outside the steps because one step fills it and later ones compare with it. It must
    // live until ShowPage has run them.
    decltype(look()) steady{};
    user.Click(On(Eco::kLayoutButton));
    user.Do([&] { steady = look(); });
    restOn(CEcoBookletDialog::kFold, u"In sets");
    user.Wait(250);
    // The picture already shows the row under the mouse, though nothing is chosen.
    user.Do([&] { EXPECT_NE(look(), steady); });
    user.Press(VK_ESCAPE);
    user.Do([&] { EXPECT_EQ(look(), steady); });
    user.Cancel();
    // Only the page's own list reports what is being looked at. Looking around in the booklet
    // dialog leaves no trace here.
    EXPECT_THAT(ShowPage(settings, {kFeatureEcoPrinting}),
                testing::ElementsAre("EcoPrinting? Off", "EcoPrinting?"));
    EXPECT_EQ(EcoOf(settings).EcoType, kEcoPrinting);
}

TEST_F(EcoPrinting, AdministratorsLockIt) {
    control.Override(u"c1", u"environment@ecoForced", u"1");
    control.Override(u"c1", u"device/eco@password", u"1234");
    const CDevModeHolder settings = Settings(kEcoPrinting);
    user.Do([] {
        EXPECT_FALSE(IsEnabled(On(Eco::kType)));
        EXPECT_TRUE(IsEnabled(On(Eco::kPasswordButton)));
    });
    user.Click(On(Eco::kPasswordButton));
    // The first entry is too short, the second has a fitting length but is wrong. The dialog stays
    // open after both, so the next entry needs no new click on the button.
    for (const auto& [entry, answer] :
         {std::pair{u"12", "The password has 4 to 8 digits."},
          std::pair{u"9999", "This isn’t the administrator’s password."}}) {
        user.Enter(CEcoPasswordDialog::kPassword, entry);
        // Queued ahead of Ok, which opens the box and waits for its answer.
        user.AnswerBox(IDOK);
        user.Ok();
        user.Do([=, this] { EXPECT_EQ(ToUtf8(user.ShownBoxes().back().text), answer); });
    }
    // The letter doesn't count: the digits left over are the right password, and the dialog
    // accepts them.
    user.Enter(CEcoPasswordDialog::kPassword, u"12a34");
    user.Ok();
    user.Do([] {
        EXPECT_TRUE(IsEnabled(On(Eco::kType)));
        // Once unlocked, the page has no more use for the password button.
        EXPECT_FALSE(IsEnabled(On(Eco::kPasswordButton)));
    });
    Show(settings, {kFeatureEcoPrinting});
}

// --- Preview ---

TEST_F(EcoPrinting, PreviewsCanBeInstalled) {
    const CDevModeHolder settings = KitTest::Settings();
    // The guide is hidden as long as what the preview needs is installed.
    user.Do([] { EXPECT_FALSE(IsShown(On(CFeatureEcoPreview::kGuide))); });
    user.Click(On(CFeatureEcoPreview::kSwitch));
    Show(settings, {kFeatureEcoPrintingPreview});
    // Switching on stores 2, not 1, although both count as on.
    EXPECT_EQ(ReadBlock<DWORD>(settings.Get(), kFeatureEcoPrintingPreview), 2u);

    control.Override(u"c1", u"environment@netInstalled", u"0");
    // The settings still hold the 2 from the first page, yet the switch can't be used.
    user.Do([] { EXPECT_FALSE(IsEnabled(On(CFeatureEcoPreview::kSwitch))); });
    user.Click(On(CFeatureEcoPreview::kGuide));
    user.Do([] { EXPECT_EQ(TextOf({u"Edit", 0}), u"https://framework.example.com/download"); });
    user.Click(u"No");
    Show(settings, {kFeatureEcoPrintingPreview});
}

// --- The question before a job ---

TEST_F(EcoPrinting, HostsAskOnlyWhoWantsIt) {
    // Without data to ask about, the job simply goes on.
    EXPECT_EQ(AskAboutEcoPrinting(&printer, nullptr, nullptr), IDYES);
    EcoConfirmData question = {3, 1, 1, 2, 1, 5, {}, 99};
    EXPECT_EQ(AskAboutEcoPrinting(&printer, &question, nullptr), IDYES);
    // Without the registry value no dialog appears, the answer is yes, and the caller reads 0
    // here.
    EXPECT_EQ(question.ShowDialog, 0u);

    CRegistryHandlerEx(&printer).SetDword(u"ShowConfirmDlg", 1);
    // These steps wait for the dialog that the last call of AskAboutEcoPrinting opens.
    user.Do([] {
        EXPECT_EQ(ToUtf8(TextOf(CEcoPrintingConfirmDialog::kQuestion)),
                  "The printer is set to save paper and toner.\n"
                  "Print the document with these settings?\n\n"
                  "Colour - Greyscale\n"
                  "Two-sided printing - Two-sided, long edge\n"
                  "Several pages per side - 6\n"
                  "Print quality - Draft\n"
                  "Toner saving - Off\n"
                  "Skip blank pages - On");
        EXPECT_TRUE(IsChecked(CEcoPrintingConfirmDialog::kAskAgain));
    });
    // The box is ticked when the dialog opens, so this click clears it, and ShowDialog is 0
    // afterwards.
    user.Click(CEcoPrintingConfirmDialog::kAskAgain);
    user.Click(u"No");
    EXPECT_EQ(AskAboutEcoPrinting(&printer, &question, nullptr), IDNO);
    EXPECT_EQ(question.ShowDialog, 0u);
}

// --- Savings ---

TEST_F(EcoPrinting, SavingsAreEstimated) {
    // Savings are percentages of carbon dioxide, energy and paper. Energy fits the printed sides,
    // paper the sheets: two pages per side on both sides give 1 - 1/2 = 50 and 1 - 1/4 = 75. Index
    // 3 with duplex is six pages per side, so 1 - 1/6 = 83 and 1 - 1/12 = 92, rounded. A booklet
    // counts as two pages per side on both sides, though its index is 0.
    const struct {
        WORD duplex;
        LayoutType layout;
        WORD index;
        WORD color;
        WORD toner;
        Savings savings;
    } kCases[] = {
        {kDuplexOff, kLayoutSinglePage, 0, 1, kTonerSaveOn, {0, 0, 0}},
        {kDuplexLongEdge, kLayoutNup, 1, 0, kTonerSaveOn, {74, 50, 75}},
        {kDuplexLongEdge, kLayoutNup, 1, 1, kTonerSaveOn, {73, 50, 75}},
        {kDuplexLongEdge, kLayoutBooklet, 0, 1, kTonerSaveOff, {71, 50, 75}},
        {kDuplexOff, kLayoutNup, 5, 1, kTonerSaveOff, {90, 94, 94}},
        {kDuplexShortEdge, kLayoutNup, 3, 0, kTonerSaveOn, {91, 83, 92}},
    };
    for (const auto& [duplex, layout, index, color, toner, savings] : kCases) {
        // With eco printing off the same fields must save nothing, whatever they say.
        for (const bool isOn : {true, false}) {
            const CDevModeHolder settings = Settings([&](EcoPrintingData& eco) {
                eco.EcoType = isOn ? kEcoPrinting : kEcoNone;
                eco.Duplex.Mode = duplex;
                eco.Layout.Type = layout;
                eco.Layout.PagesPerSideIndex = index;
                eco.ColorMode = color;
                eco.TonerSave = toner;
            });
            const Savings found = EstimateSavings(&printer, settings.Get(), kDefaultEcoSimulation);
            const Savings expected = isOn ? savings : Savings{};
            EXPECT_EQ(found.carbonDioxide, expected.carbonDioxide) << duplex << layout << color;
            EXPECT_EQ(found.energy, expected.energy);
            EXPECT_EQ(found.paper, expected.paper);
        }
    }
}

TEST_F(EcoPrinting, ThePanelFollows) {
    using Panel = CFeatureEcoSimulation;
    // The panel is the second feature on the page, hence place 1. A figure's control number is the
    // line's number plus kFigure.
    const auto figure = [](int line) { return TextOf(On(line + Panel::kFigure, 1)); };
    user.Do([=] { EXPECT_EQ(figure(Panel::kPaper), u"0 %"); });
    user.Choose(On(Eco::kType), u"On");
    user.Do([=] {
        // On takes two-sided printing and two pages per side from the printer: a quarter of the
        // sheets and half of the printed sides remain.
        EXPECT_EQ(figure(Panel::kPaper), u"75 %");
        EXPECT_EQ(figure(Panel::kEnergy), u"50 %");
    });
    // The order of the ids decides the places that On counts by, so eco printing has to come
    // first.
    Show(Settings(kEcoNone), {kFeatureEcoPrinting, kFeatureEcoPrintingSimulator});
}

}  // namespace
