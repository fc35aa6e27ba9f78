// The page layout and eco printing on the document's sheet, with its rules running.
#include "blocks/eco_blocks.h"
#include "tests/support/setting_words.h"
#include "tests/support/sheet_fixture.h"

namespace {

using testing::ElementsAre;

// Runs the sheet's rules for layout and eco printing and checks the words left in the settings.
// StartWith replaces the settings by fresh ones and writes the given words into them; the user's
// steps are queued after it and played by ShowDocument. Where a test loads the printer anew, it
// does so before StartWith, since the settings are created for the printer as it is then.
class LayoutAndEco : public SheetTest {
protected:
    void StartWith(std::initializer_list<SettingWords> changes) {
        settings.Attach(host.CreateDevMode(&printer, nullptr, true));
        for (const SettingWords& change : changes) PutWords(*settings.Get(), change);
    }
};

TEST_F(LayoutAndEco, PagesTurnOnlyAsTheModelCan) {
    control.AddConstraint(
        u"<feature name='Orientation'><item name='Rotate0' value='0'/>"
        u"<item name='Rotate90' value='90'/></feature>");
    printer.Load();
    // Starts at 180, which the constraint above, with 0 and 90 only, doesn't offer. The box is
    // therefore off, and choosing Landscape also clears the other two words.
    StartWith({{kFeatureOrientation, {kPortrait, 180, 1}}});
    user.PickTab(u"Layout");
    user.Do([] { EXPECT_FALSE(IsChecked(u"Rotate the page")); });
    user.Click(u"Landscape");
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_THAT(ReadWords(*settings.Get(), kFeatureOrientation), ElementsAre(kLandscape, 0, 0));
}

// By the duplex unit or by hand, in the same place.
TEST_F(LayoutAndEco, TwoSidedPrintingLeavesNoGap) {
    for (const LPCWSTR variant : {u"", u"simplex", u"lock"}) {
        SCOPED_TRACE(ToUtf8(variant));
        control.Variant(u"c1", variant);
        printer.Load();
        StartWith({});
        user.PickTab(u"Layout");
        user.Do([] {
            // A hidden row that still took its place would push the gap to 30 or more; rows that
            // touch or overlap give 0 or less.
            const int gap = PlaceOf(u"Portrait").top - PlaceOf(u"Begin with the last page").bottom;
            EXPECT_GT(gap, 0);
            EXPECT_LT(gap, 30);
        });
        user.Cancel();
        ShowDocument();
    }
}

TEST_F(LayoutAndEco, BookletsInSetsAreNotStapled) {
    user.PickTab(u"Eco");
    user.Choose(Field(u"Eco printing"), u"On");
    user.Choose(Field(u"Layout"), u"Booklet");
    // In sets comes first: the click on the greyed Fold and staple must do nothing there, while
    // the same click in the second round selects it, which gives the value checked at the end.
    for (const bool inSets : {true, false}) {
        user.Click(u"Layout options…");
        user.Choose(Field(u"Fold"), inSets ? u"In sets" : u"All sheets together");
        user.Click(u"More options…");
        // Copies inSets, as the loop is over when the step runs.
        user.Do([=] { EXPECT_EQ(IsEnabled(u"Fold and staple"), !inSets); });
        user.Click(u"Fold and staple");
        user.Ok();
        user.Ok();
    }
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_EQ(Value(kFeatureBookletFinishing), kBookletFoldStitch);
}

TEST_F(LayoutAndEco, ASilentPrinterTakesNoSavingsAway) {
    control.Override(u"c1", u"device@connected", u"0");
    // Each with the colour mode that a record of zeros would change.
    const std::pair<LPCWSTR, WORD> cases[] = {{u"On", 1}, {u"As set at the printer", 0}};
    for (const auto& [type, color] : cases) {
        SCOPED_TRACE(ToUtf8(type));
        StartWith({{kFeatureTonerSave, {kTonerSaveOn}},
                   {kFeatureSkipBlankPages, {1}},
                   {kFeatureColorMode, {color}}});
        user.PickTab(u"Quality");
        user.Click(u"Draft");
        user.PickTab(u"Eco");
        // Goes through On in both cases, so that eco printing has been chosen before the type
        // under test is.
        user.Choose(Field(u"Eco printing"), u"On");
        user.Choose(Field(u"Eco printing"), type);
        user.Ok();
        EXPECT_TRUE(ShowDocument());
        EXPECT_EQ(Value(kFeatureTonerSave), kTonerSaveOn);
        EXPECT_EQ(Value(kFeatureSkipBlankPages), 1);
        EXPECT_EQ(ReadWords(*settings.Get(), kFeatureColorMode)[0], color);
        EXPECT_EQ(ReadWords(*settings.Get(), kFeatureQuality)[0], 2);
    }
}

// None of the two is in force, so the settings are the user's own.
TEST_F(LayoutAndEco, TypesThatAreOffLeaveTheSettingsAlone) {
    for (const LPCWSTR connected : {u"1", u"0"}) {
        SCOPED_TRACE(ToUtf8(connected));
        control.Override(u"c1", u"device@connected", connected);
        StartWith({{kFeatureLayoutOptions, {kLayoutNup, 2}},
                   {kFeatureDuplex, {kDuplexLongEdge}},
                   {kFeatureColorMode, {0}}});
        user.PickTab(u"Eco");
        user.Choose(Field(u"Eco printing"), u"As set at the printer");
        // Goes on to a type and back to Off without closing the sheet; the layout, the duplex and
        // the switched-off colour from StartWith must all survive, whether the printer is
        // connected or not.
        user.Choose(Field(u"Eco printing"), u"Off");
        user.Ok();
        EXPECT_TRUE(ShowDocument());
        EXPECT_TRUE(settings->IsNupLayout());
        EXPECT_TRUE(settings->IsDuplexOn(false));
        EXPECT_FALSE(settings->IsColorOn());
    }
}

}  // namespace
