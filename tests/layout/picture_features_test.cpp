// Settings that are buttons beside a picture: duplex, orientation and document type.
#include "blocks/layout_blocks.h"
#include "features/layout/duplex.h"
#include "features/layout/orientation.h"
#include "tests/support/kit_fixture.h"
#include "tests/support/setting_words.h"

namespace {

// Controls of the first feature on a page.
const int kPicture = FeatureShelf::Control(0, 12);
int Choice(int index) {
    return kPicture + 1 + index;
}
int Row(int index) {
    return FeatureShelf::Control(0, 64 + index);
}
// Somewhere else.
const int kCollate = FeatureShelf::Control(1, 13);

struct Use {
    std::string name;
    DWORD feature;
    std::function<void(ScriptedUser&)> act;
    std::vector<std::string> reports;
    LPCWSTR constraint = nullptr;  // a change of the printer's model
};

void PrintTo(const Use& use, std::ostream* out) {
    *out << use.name;
}

class PictureFeatures : public KitTest, public testing::WithParamInterface<Use> {};

TEST_P(PictureFeatures, ReportWhatTheUserDoes) {
    if (GetParam().constraint) control.AddConstraint(GetParam().constraint);
    printer.Load();
    const CDevModeHolder settings = Settings();
    ScriptedPage page(printer, *settings.Get(), {GetParam().feature, kFeatureCollate});
    GetParam().act(user);
    user.Ok();
    EXPECT_TRUE(page.Run());
    EXPECT_EQ(page.TakeReports(), GetParam().reports);
}

const Use kUses[] = {
    {"DuplexByMouse",
     kFeatureDuplex,
     [](ScriptedUser& user) {
         user.MoveTo(Choice(2));
         user.Rest();
         user.MoveTo(kCollate);
         user.Click(Choice(2));
         user.Click(Row(0));
         user.Click(kPicture);
         user.Do([] { EXPECT_TRUE(IsChecked(Choice(3)) && IsChecked(Row(0))); });
         user.Click(kPicture);  // round to the first choice, which has no reverse order
         user.MoveTo(Row(0));
         user.Rest();
         user.Do([] {
             EXPECT_FALSE(IsEnabled(Row(0)) || IsChecked(Row(0)));
             EXPECT_EQ(ToUtf8(TipNow().value().text), "Choose two-sided printing first.");
         });
     },
     {"Duplex? Two-sided, long edge", "Duplex?", "Duplex: Two-sided, long edge",
      "Duplex: Two-sided, long edge, Begin with the last page: On",
      "Duplex: Two-sided, short edge, Begin with the last page: On", "Duplex:"}},
    {"DuplexWithAChoiceThatIsRefused",
     kFeatureDuplex,
     [](ScriptedUser& user) {
         user.Click(Choice(1));
         user.Do([] { EXPECT_FALSE(IsEnabled(Choice(2))); });
         user.Click(kPicture);
     },
     {"Duplex: One-sided", "Duplex: Two-sided, short edge"},
     u"<forbid name=\"Duplex\" values=\"1\" by=\"PaperType\" when=\"0\"/>"},
    {"OrientationByMouse",
     kFeatureOrientation,
     [](ScriptedUser& user) {
         user.Click(kPicture);
         user.OpenCombo(Row(2));
         user.Highlight(Row(2), u"90");
         user.Rest();
         user.Press(VK_ESCAPE);
         user.Choose(Row(2), u"180");
         user.MoveTo(Row(4));
         user.Rest();
     },
     {"Orientation: Landscape", "Orientation? Landscape, Rotate by: 90", "Orientation? Landscape",
      "Orientation: Landscape, Rotate by: 180",
      "Orientation? Landscape, Rotate by: 180, Mirror image: On",
      "Orientation? Landscape, Rotate by: 180"}},
    {"OrientationWithTwoRotations",
     kFeatureOrientation,
     [](ScriptedUser& user) {
         user.Click(Row(0));
         user.Do([] { EXPECT_TRUE(IsChecked(Row(0))); });
         user.Click(Row(0));
         user.Do([] { EXPECT_FALSE(IsChecked(Row(0))); });
     },
     {"Orientation: Rotate by: 90", "Orientation:"},
     u"<forbid name=\"Orientation\" values=\"180\" by=\"Lang\" when=\"*\"/>"},
    {"OrientationWithFourRotations",
     kFeatureOrientation,
     [](ScriptedUser& user) { user.Do([] { EXPECT_EQ(RowsOf(Row(2)).size(), 3u); }); },
     {},
     u"<feature name='Orientation' merge='true'><item name='Rotate270' value='270'/></feature>"},
    {"OrientationByKeyboard",
     kFeatureOrientation,
     [](ScriptedUser& user) {
         user.Press(VK_DOWN);
         user.Press(VK_DOWN);  // arrow keys stay among the two buttons
         user.Press(VK_UP);
         user.Press(VK_TAB);
         user.Press(VK_DOWN);
         user.Press(VK_TAB);
         user.Press(VK_SPACE);
     },
     {"Orientation: Landscape", "Orientation:", "Orientation: Landscape",
      "Orientation: Landscape, Rotate by: 90",
      "Orientation: Landscape, Rotate by: 90, Mirror image: On"}},
    {"DocumentTypeByMouse",
     kFeatureDocumentType,
     [](ScriptedUser& user) {
         user.Click(Choice(4));
         user.Click(kPicture);
         user.Click(kPicture);
     },
     {"DocumentType: Web pages", "DocumentType:", "DocumentType: Photos"}},
};
INSTANTIATE_TEST_SUITE_P(, PictureFeatures, testing::ValuesIn(kUses),
                         [](const auto& test) { return test.param.name; });

// Settings of applications can hold values that have no button.
TEST_F(KitTest, ValuesWithoutAButton) {
    control.AddConstraint(u"<forbid name='Duplex' values='2' by='Lang' when='*'/>");
    printer.Load();
    const struct {
        DWORD feature;
        WORD value;
        int checked;  // -1: none
        int checkedAfterClick;
    } cases[] = {{kFeatureDuplex, 2, -1, 0},
                 {kFeatureDocumentType, 9, -1, -1},
                 {kFeatureOrientation, 9, 1, 0}};
    const auto findChecked = [] {
        for (int choice = 0; choice < 2; ++choice)
            if (IsChecked(Choice(choice))) return choice;
        return -1;
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.feature);
        const CDevModeHolder settings = Settings();
        PutWords(*settings.Get(), {test.feature, {test.value}});
        ScriptedPage page(printer, *settings.Get(), {test.feature});
        user.Do([&] { EXPECT_EQ(findChecked(), test.checked); });
        user.Click(kPicture);
        user.Do([&] { EXPECT_EQ(findChecked(), test.checkedAfterClick); });
        user.Ok();
        EXPECT_TRUE(page.Run());
    }
}

// Sheets are turned over by the printer or by hand: the other setting isn't shown, not even to
// users who may only look.
TEST_F(KitTest, OneOfBothDuplexSettingsShows) {
    for (const bool byHand : {false, true}) {
        control.Variant(u"c1", byHand ? u"simplex" : u"");
        printer.Load();
        const CDevModeHolder settings = Settings();
        settings->SetMode(1);
        ScriptedPage page(printer, *settings.Get(), {kFeatureDuplex, kFeatureDuplexManual});
        user.Do([=] {
            EXPECT_EQ(IsShown(kPicture), !byHand);
            EXPECT_EQ(IsShown(FeatureShelf::Control(1, 12)), byHand);
        });
        user.Ok();
        EXPECT_TRUE(page.Run());
    }
}

TEST_F(KitTest, TurnedPagesHaveTheirStapleElsewhere) {
    const CDevModeHolder settings = Settings();
    PutWords(*settings.Get(), {kFeatureStapler, {1}});
    PutWords(*settings.Get(), {kFeaturePaperSource, {2}});
    ScriptedPage page(printer, *settings.Get(), {kFeatureOrientation});
    user.Click(Choice(1));
    user.Do([] { EXPECT_EQ(ToUtf8(WindowText(GetActiveWindow())), "Staple position"); });
    user.Ok();
    user.Click(Choice(0));  // as the paper lies
    user.Ok();
    EXPECT_TRUE(page.Run());
}

template <class Feature>
struct Shown : Feature {
    using Feature::Feature;
    WORD Picture() const { return this->GetPicture(this->m_value); }
};

TEST_F(KitTest, PicturesShowHowPagesLie) {
    const struct {
        std::vector<WORD> orientation;  // turned by degrees, mirrored
        std::vector<WORD> duplex;       // reversed
        int orientationPicture;
        int duplexPicture;
    } cases[] = {
        {{1, 0, 0}, {3, 0}, 2003, 2040},    {{2, 0, 0}, {1, 0}, 2004, 2026},
        {{1, 90, 0}, {0, 0}, 2002, 2053},   {{2, 180, 1}, {2, 0}, 2506, 2533},
        {{1, 90, 1}, {1, 1}, 2502, 2563},   {{1, 90, 1}, {2, 1}, 2502, 2558},
        {{2, 90, 1}, {2, 1}, 2501, 2564},   {{1, 0, 0}, {0, 1}, 2003, 2037},
        {{9, 45, 7}, {900, 5}, 2504, 2525},  // from a foreign application
    };
    const CDevModeHolder settings = Settings();
    Shown<CFeatureOrientation> orientation(&printer, kFeatureOrientation);
    Shown<CFeatureDuplex> duplex(&printer, kFeatureDuplex);
    for (const auto& test : cases) {
        SCOPED_TRACE(test.duplexPicture);
        PutWords(*settings.Get(), {kFeatureOrientation, test.orientation});
        PutWords(*settings.Get(), {kFeatureDuplex, test.duplex});
        orientation.LoadFromSettings(settings.Get());
        duplex.LoadFromSettings(settings.Get());
        EXPECT_EQ(orientation.Picture(), test.orientationPicture);
        EXPECT_EQ(duplex.Picture(), test.duplexPicture);
    }

    // With the last page first, the picture of the short edge follows that of the long one.
    const struct {
        std::vector<WORD> orientation;
        int longEdge;
    } reversed[] = {
        {{1, 0, 0}, 2041},   {{1, 0, 1}, 2541},   {{2, 0, 0}, 2029},   {{2, 0, 1}, 2529},
        {{1, 90, 0}, 2063},  {{2, 90, 0}, 2057},  {{1, 180, 0}, 2047}, {{1, 180, 1}, 2547},
        {{2, 180, 0}, 2035}, {{2, 180, 1}, 2535},
    };
    for (const auto& test : reversed) {
        PutWords(*settings.Get(), {kFeatureOrientation, test.orientation});
        for (const WORD mode : {kDuplexLongEdge, kDuplexShortEdge}) {
            PutWords(*settings.Get(), {kFeatureDuplex, {mode, 1}});
            duplex.LoadFromSettings(settings.Get());
            EXPECT_EQ(duplex.Picture(), test.longEdge + (mode == kDuplexShortEdge));
        }
    }
}

}  // namespace
