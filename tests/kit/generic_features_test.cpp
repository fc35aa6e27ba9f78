// Features of the generic kinds, used by mouse and by keyboard, on a page and in a dialog.
#include "blocks/eco_blocks.h"
#include "settings/rules/field_copies.h"
#include "tests/support/kit_fixture.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// One of each kind, and the places of their controls.
const std::vector<DWORD> kOneOfEachKind = {
    kFeatureOutputBin,       kFeatureJamReprint, kFeaturePrintDensity,   kFeatureDryTime,
    kFeatureDriverTonerSave, kFeatureJobTimeout, kFeatureAvailableMemory};
const int kBins = FeatureShelf::Control(0, 12);
const int kReprint = FeatureShelf::Control(1, 13);
const int kDensityPicture = FeatureShelf::Control(2, 12);
const int kDark = FeatureShelf::Control(2, 14);
const int kDryAuto = FeatureShelf::Control(3, 12);
const int kDrySlider = FeatureShelf::Control(3, 13);
const int kSaveSlider = FeatureShelf::Control(4, 13);
const int kTimeout = FeatureShelf::Control(5, 12);
const int kTimeoutArrows = FeatureShelf::Control(5, 13);
const int kMemory = FeatureShelf::Control(6, 12);

struct Use {
    std::string name;
    std::function<void(ScriptedUser&)> act;
    std::vector<std::string> reports;
};

void PrintTo(const Use& use, std::ostream* out) {
    *out << use.name;
}

class GenericFeatures : public KitTest, public testing::WithParamInterface<Use> {
protected:
    // The same features on the same settings, whoever shows them.
    template <class Host>
    std::vector<std::string> Play(const CDevModeHolder& settings) {
        Host host(printer, *settings.Get(), kOneOfEachKind);
        GetParam().act(user);
        std::vector<std::string> reports;
        user.Do([&] { reports = host.TakeReports(); });
        user.Ok();
        EXPECT_EQ(host.Run(), IDOK);
        return reports;
    }
};

TEST_P(GenericFeatures, ReportWhatTheUserDoes) {
    EXPECT_EQ(Play<ScriptedPage>(Settings()), GetParam().reports);
    EXPECT_EQ(Play<ScriptedDialog>(Settings()), GetParam().reports);
}

const Use kUses[] = {
    {"ComboBoxByMouse",
     [](ScriptedUser& user) { user.Choose(kBins, u"Finisher tray"); },
     {"OutputBin: Finisher tray"}},
    {"ComboBoxRowsUnderTheMouse",
     [](ScriptedUser& user) {
         user.OpenCombo(kBins);
         user.Highlight(kBins, u"Upper tray");
         user.Rest();
         user.Highlight(kBins, u"Finisher tray");
         user.Rest();
         user.Press(VK_ESCAPE);
     },
     {"OutputBin? Upper tray", "OutputBin?", "OutputBin? Finisher tray", "OutputBin?"}},
    {"CheckBoxByMouse",
     [](ScriptedUser& user) {
         user.MoveTo(kReprint);
         user.Rest();
         user.Click(kReprint);
         user.MoveTo(kBins);
     },
     {"JamReprint? On", "JamReprint: On", "JamReprint? On"}},
    {"RadioButtonByMouse",
     [](ScriptedUser& user) {
         user.MoveTo(kDark);
         user.Rest();
         user.MoveTo(kBins);
         user.Click(kDark);
         user.Click(kDensityPicture);
         user.Click(kDensityPicture);
     },
     {"PrintDensity? Dark", "PrintDensity?", "PrintDensity: Dark", "PrintDensity: Light",
      "PrintDensity:"}},
    {"SliderByMouse",
     [](ScriptedUser& user) {
         user.Slide(kDrySlider, 8);
         user.Click(kDryAuto);
         user.Do([] { EXPECT_FALSE(IsEnabled(kDrySlider)); });
         user.Click(kDryAuto);
     },
     {"DryTime: 7", "DryTime: 8", "DryTime: Automatic", "DryTime: 8"}},
    {"NumberByMouse",
     [](ScriptedUser& user) {
         user.StepUp(kTimeoutArrows, 2);
         user.StepDown(kTimeoutArrows, 1);
     },
     {"JobTimeout: 1 seconds", "JobTimeout: 2 seconds", "JobTimeout: 1 seconds"}},
    {"AllByKeyboard",
     [](ScriptedUser& user) {
         user.Press(VK_DOWN);  // output tray
         user.Press(VK_TAB);
         user.Press(VK_SPACE);  // reprint
         user.Press(VK_TAB);
         user.Press(VK_DOWN);  // density
         user.Press(VK_TAB);
         user.Press(VK_TAB);
         user.Press(VK_RIGHT);  // drying time
         user.Press(VK_TAB);
         user.Press(VK_RIGHT);  // toner saving
         user.Press(VK_TAB);
         user.Type(u"3x");  // time-out; the letter is refused
         user.Do([] {
             EXPECT_EQ(TextOf(kTimeout), u"3");
             EXPECT_EQ(ShownBalloonTip(ControlName(kTimeout).Find())->title, u"Digits only");
         });
         user.Press(VK_UP);
         user.Press(VK_TAB);
         user.Type(u"99999");  // memory: as much as there is
         user.Press(VK_TAB);
         user.Do([] { EXPECT_EQ(TextOf(kMemory), u"64"); });
     },
     {"OutputBin: Upper tray", "JamReprint: On", "PrintDensity: Dark", "DryTime: 7",
      "DriverTonerSave: 1", "JobTimeout: 3 seconds", "JobTimeout: 4 seconds",
      "AvailableMemory: 9 MB", "AvailableMemory:"}},
};
INSTANTIATE_TEST_SUITE_P(, GenericFeatures, testing::ValuesIn(kUses),
                         [](const auto& test) { return test.param.name; });

// What the settings hold is what the next page shows.
TEST_F(KitTest, FeaturesShowWhatTheySaved) {
    const CDevModeHolder settings = Settings();
    {
        ScriptedPage page(printer, *settings.Get(), kOneOfEachKind);
        user.Choose(kBins, u"Upper tray");
        user.Click(kReprint);
        user.Click(kDark);
        user.Click(kDryAuto);
        user.Slide(kSaveSlider, 3);
        user.StepUp(kTimeoutArrows);
        user.Ok();
        EXPECT_TRUE(page.Run());
    }
    ScriptedDialog dialog(printer, *settings.Get(), kOneOfEachKind);
    user.Do([] {
        EXPECT_EQ(SelectedText(kBins), u"Upper tray");
        EXPECT_TRUE(IsChecked(kReprint));
        EXPECT_TRUE(IsChecked(kDark));
        EXPECT_TRUE(IsChecked(kDryAuto));
        EXPECT_EQ(SendMessageW(ControlName(kSaveSlider).Find(), TBM_GETPOS, 0, 0), 3);
        EXPECT_EQ(TextOf(kTimeout), u"1");
    });
    user.Cancel();
    EXPECT_EQ(dialog.Run(), IDCANCEL);
}

class Constraints : public KitTest {
protected:
    static constexpr int kStacked = 0;  // of the sorting's radio buttons
    static int Sorting(int choice) { return FeatureShelf::Control(1, 13 + choice); }

    void ExpectTip(ControlName control, const std::u16string& text) {
        user.MoveTo(kBins);  // away from the control, whose tip may have changed
        KitTest::ExpectTip(control, text);
    }
    void Set(IDevMode& settings, ConstraintField field, WORD value) {
        WriteFeatureField(&settings, field, &value);
    }
};

TEST_F(Constraints, ADisabledFeatureSaysWhatWouldHelp) {
    const CDevModeHolder settings = Settings();
    ScriptedPage page(printer, *settings.Get(), {kFeatureOutputBin, kFeatureSortOptions});
    ExpectTip(Sorting(kStacked), u"One set on top of the other.");
    user.Choose(kBins, u"Upper tray");
    user.Do([&] { EXPECT_FALSE(IsEnabled(Sorting(kStacked))); });
    ExpectTip(Sorting(kStacked), u"To use this setting:\n  Choose another output tray");
    user.Choose(kBins, u"Automatic");
    user.Do([&] { EXPECT_TRUE(IsEnabled(Sorting(kStacked))); });
    ExpectTip(Sorting(kStacked), u"One set on top of the other.");
    user.Ok();
    EXPECT_TRUE(page.Run());
}

TEST_F(Constraints, EachRefusedChoiceHasItsOwnReason) {
    const CDevModeHolder settings = Settings();
    Set(*settings.Get(), kFeatureFinisher, 0);
    Set(*settings.Get(), kFeaturePaperSize, 5);
    ScriptedPage page(printer, *settings.Get(), {kFeatureOutputBin, kFeatureSortOptions});
    user.Do([&] {
        EXPECT_FALSE(IsEnabled(Sorting(1)));
        EXPECT_FALSE(IsEnabled(Sorting(2)));
    });
    ExpectTip(Sorting(1), u"To use this setting:\n  Install a finisher");
    ExpectTip(Sorting(2), u"To use this setting:\n  Choose another paper size");
    user.Do([&] {
        const int tips = CountObjects().tips;
        for (int i = 0; i < 10; ++i) page.Refresh();
        EXPECT_EQ(CountObjects().tips, tips);
        Set(*settings.Get(), kFeatureFinisher, 2);
        Set(*settings.Get(), kFeaturePaperSize, 9);
        page.Refresh();
    });
    ExpectTip(Sorting(1), u"Every other set is shifted a little.");
    ExpectTip(Sorting(2), u"Every other set is turned. Needs paper in both directions.");
    user.Ok();
    EXPECT_TRUE(page.Run());
}

TEST_F(Constraints, ListsMarkWhatCantBeChosen) {
    const CDevModeHolder settings = Settings();
    Set(*settings.Get(), kFeaturePaperType, 5);
    ScriptedPage page(printer, *settings.Get(), {kFeatureOutputBin, kFeatureSortOptions});
    user.OpenCombo(kBins);
    user.Do([] {
        std::vector<int> marks;
        for (const Row& row : RowsOf(kBins)) marks.push_back(row.image);
        EXPECT_THAT(marks, ElementsAre(-1, -1, 0)) << "transparencies don't go into the finisher";
    });
    user.Press(VK_ESCAPE);
    user.Ok();
    EXPECT_TRUE(page.Run());
}

TEST_F(Constraints, ChoicesThatTheModelHidesLeaveTheOthersTheirTips) {
    control.AddConstraint(u"<forbid name=\"PrintDensity\" values=\"0\" by=\"Lang\" when=\"*\"/>");
    control.AddConstraint(u"<forbid name=\"TonerSave\" values=\"*\" by=\"Lang\" when=\"*\"/>");
    printer.Load();
    const CDevModeHolder settings = Settings();
    ScriptedPage page(printer, *settings.Get(),
                      {kFeatureOutputBin, kFeaturePrintDensity, kFeatureTonerSave});
    const int picture = FeatureShelf::Control(2, 12);
    ExpectTip(FeatureShelf::Control(1, 13), u"More toner, for pale originals.");
    user.Click(picture);  // there is nothing to choose
    user.Ok();
    EXPECT_TRUE(page.Run());
    EXPECT_THAT(page.TakeReports(), Not(testing::Contains(testing::StartsWith("TonerSave"))));
}

TEST_F(Constraints, APictureStepsFromNoChoiceToTheFirst) {
    const CDevModeHolder settings = Settings();
    Set(*settings.Get(), kFeaturePrintDensity, 9);
    user.Click(FeatureShelf::Control(0, 12));
    EXPECT_THAT(ShowPage(settings, {kFeaturePrintDensity}), ElementsAre("PrintDensity: Normal"));
}

TEST_F(Constraints, ACheckBoxStoresTheValuesOfTheModel) {
    control.SetAttribute(u"JamReprint", u"Off", u"value", u"3");
    control.SetAttribute(u"JamReprint", u"On", u"value", u"7");
    const CDevModeHolder settings = Settings();
    Set(*settings.Get(), kFeatureJamReprint, 3);
    for (const WORD value : {7, 3}) {
        user.Click(FeatureShelf::Control(0, 13));
        ShowPage(settings, {kFeatureJamReprint});
        EXPECT_EQ(ReadField(settings.Get(), kFeatureJamReprint), value);
    }
}

TEST_F(Constraints, ACheckBoxThatEcoPrintingRulesHasALeaf) {
    const CDevModeHolder settings = Settings();
    for (const WORD eco : {kEcoPrinting, kEcoNone}) {
        Set(*settings.Get(), kFeatureEcoPrinting, eco);
        user.Do([eco] {
            const HWND box = ControlName(FeatureShelf::Control(0, 13)).Find();
            EXPECT_EQ(IsShown(GetWindow(box, GW_HWNDNEXT)), eco == kEcoPrinting);
        });
        ShowPage(settings, {kFeatureSkipBlankPages});
    }
}

// Two sides are printed by hand while the printer has no unit for it.
TEST_F(Constraints, AHiddenFeatureComesBack) {
    const CDevModeHolder settings = Settings();
    ScriptedPage page(printer, *settings.Get(), {kFeatureDuplexManual});
    user.Do([&] {
        const int picture = FeatureShelf::Control(0, 12);
        EXPECT_FALSE(IsShown(picture));
        Set(*settings.Get(), kFeatureDuplexUnit, 0);
        page.Refresh();
        EXPECT_TRUE(IsShown(picture));
    });
    user.Ok();
    EXPECT_TRUE(page.Run());
}

// The kinds that most settings of a printer have need no class of their own.
TEST_F(KitTest, EveryGenericFeatureHasBothItsParts) {
    std::vector<DWORD> ids = {7,   8,   12,  14,  17,  18,  19,  20,  21,  22,  26,  27,  28,  33,
                              34,  39,  41,  42,  47,  48,  50,  54,  55,  56,  57,  58,  101, 103,
                              104, 106, 107, 109, 110, 111, 112, 113, 114, 115, 116, 117, 118, 119,
                              120, 121, 122, 125, 128, 129, 130, 131, 133, 139, 141, 142, 144, 145,
                              148, 149, 150, 152, 153, 154, 156, 157, 158, 159, 160, 165, 168};
    for (DWORD id = kFeatureCMS01; id <= kFeatureCMS40; ++id) ids.push_back(id);
    for (const DWORD id : ids) {
        const std::unique_ptr<IFeature> feature = CreateFeature(&printer, id);
        ASSERT_TRUE(feature) << id;
        EXPECT_EQ(feature->GetFeatureId(), id);
        EXPECT_TRUE(CreateFeatureCore(&printer, id)) << id;
    }
    for (const DWORD id : {0, 123, 169}) EXPECT_FALSE(CreateFeature(&printer, id)) << id;
}

}  // namespace
