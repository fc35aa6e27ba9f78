// Trays, power saving and fonts, set on a page.
#include "features/device/font_table.h"
#include "features/device/optional_trays.h"
#include "features/device/power_save.h"
#include "tests/support/kit_fixture.h"
#include "tests/support/setting_words.h"

namespace {

using testing::ElementsAre;
using Trays = CFeatureOptionalTray;
using PowerSave = CFeaturePowerSave;
using Fonts = CFeatureSubstitutionTable;

// Each test here queues a user's steps and checks, then lets ShowPage run a page with the chosen
// features over the given settings. Nothing queued happens before that call, so checks of the open
// page go into Do, while checks of the stored words follow ShowPage. ShowPage also returns what
// the page reported: a question mark for a row that is only being looked at, a colon for a real
// change. The page holds one feature at a time, hence place 0 in every control number.
int On(int control) {
    return FeatureShelf::Control(0, control);
}

// --- Trays ---

TEST_F(KitTest, FurtherTraysNeedTheFirst) {
    const CDevModeHolder settings = Settings();
    // The first tray is there from the start, so the list of the second can be used at once.
    PutWords(*settings.Get(), {kFeatureOptionalTray, {1, 0, 0, 0, 0, 0}});
    const int second = On(Trays::ListId(1));
    user.OpenCombo(second);
    user.Highlight(second, u"Installed");
    user.Rest();
    user.Press(VK_ESCAPE);
    user.Choose(second, u"Installed");
    user.Choose(On(Trays::ListId(0)), u"Not installed");
    user.Do([=] {
        EXPECT_FALSE(IsShown(second));
        // The control numbered just before the list hides and returns along with it.
        EXPECT_FALSE(IsShown(second - 1));
        EXPECT_TRUE(IsShown(On(Trays::ListId(0))));
    });
    user.Choose(On(Trays::ListId(0)), u"Installed");
    user.Do([=] {
        EXPECT_TRUE(IsShown(second - 1));
        // Hiding the list didn't lose its choice: the row picked before the first tray went is
        // selected again.
        EXPECT_EQ(SelectedText(second), u"Installed");
    });
    // The reports in order: resting on the row, Escape taking that back, the real choice, the
    // first tray going, and its return. Each tells the difference from the settings at the start,
    // so the last no longer mentions the first tray.
    EXPECT_THAT(ShowPage(settings, {kFeatureOptionalTray}),
                ElementsAre("OptionalTray? Tray 3: Installed", "OptionalTray?",
                            "OptionalTray: Tray 3: Installed",
                            "OptionalTray: Not installed, Tray 3: Installed",
                            "OptionalTray: Tray 3: Installed"));
}

TEST_F(KitTest, FurtherTraysGoWithTheFirst) {
    const CDevModeHolder settings = Settings();
    // The first word is 0 while four others are 1, which validation has to clear.
    PutWords(*settings.Get(), {kFeatureOptionalTray, {0, 1, 1, 0, 1, 1}});
    settings->ValidateDevMode(true);
    EXPECT_THAT(ReadWords(*settings.Get(), kFeatureOptionalTray), testing::Each(0));
}

TEST_F(KitTest, TraysThatTheModelLacksTakeNoRoom) {
    PrinterConfigurator& simple = *host.FindPrinter(u"m1");
    const CDevModeHolder settings(host.CreateDevMode(&simple, nullptr, true));
    const auto trays = CreateFeature(&simple, kFeatureOptionalTray);
    // The sum is 42 + 10 = 52. The height is asked of the feature directly, so no page has to run.
    EXPECT_EQ(trays->GetHeight(settings.Get()), 3 * 14 + 2 * 5);
}

// --- Power saving ---

TEST_F(KitTest, PowerSavingHasADelay) {
    const CDevModeHolder settings = Settings();
    PutWords(*settings.Get(), {kFeaturePowerSave, {7}});  // a delay that isn't offered
    const int delay = On(PowerSave::kDelay);
    // The inner lambda copies isOn, because it runs only when the page does, long after this call
    // has returned.
    const auto expect = [&](bool isOn) {
        user.Do([=] {
            EXPECT_EQ(IsChecked(On(PowerSave::kSwitch)), isOn);
            EXPECT_EQ(IsEnabled(delay), isOn);
            EXPECT_EQ(IsEnabled(On(PowerSave::kDelayText)), isOn);
        });
    };
    expect(false);
    user.Click(On(PowerSave::kSwitch));
    expect(true);
    // Switching on has replaced the 7 with 5 minutes, the first report below; this choice gives
    // the second.
    user.Choose(delay, u"After 1 hour");
    user.Click(On(PowerSave::kSwitch));
    expect(false);
    EXPECT_THAT(
        ShowPage(settings, {kFeaturePowerSave}),
        ElementsAre("PowerSave: After 5 minutes", "PowerSave: After 1 hour", "PowerSave: Off"));
}

TEST_F(KitTest, PowerSavingNeedsADelayToOffer) {
    // This forbids all four delays whatever Lang is, and it must be in place before the page is
    // built.
    control.AddConstraint(
        u"<forbid name=\"PowerSave\" values=\"5 15 30 60\" by=\"Lang\" when=\"*\"/>");
    // Without a delay to offer, the switch isn't merely disabled: the control doesn't exist.
    user.Do([] { EXPECT_EQ(GetDlgItem(ActivePage(), On(PowerSave::kSwitch)), nullptr); });
    ShowPage(Settings(), {kFeaturePowerSave});
}

// --- Fonts ---

class FontTable : public KitTest {
protected:
    // The fonts must be installed before a page lists them. Their order here is the order of the
    // rows that the tests count on.
    FontTable() { machine->fonts = {{u"Arial", u"Verdana", u"Zapf"}}; }

    const int faces = On(Fonts::kFaces);
    const int deviceFont = On(Fonts::kDeviceFont);
};

// Computers with other fonts may share the printer: their rows stay. One whose device font is gone
// doesn't.
TEST_F(FontTable, FontsHaveSubstitutes) {
    const CDevModeHolder settings = Settings();
    // One row of each kind: a substitute that works, one whose device font is missing, and one for
    // a font this computer lacks. Arial has none.
    WriteSubstitutionTable(settings.Get(),
                           {{u"Verdana", u"Helvetica"}, {u"Zapf", u"Gone"}, {u"Away", u"Times"}});
    user.Do([this] {
        EXPECT_EQ(SelectedRow(faces), 0);
        EXPECT_EQ(SelectedText(deviceFont), u"Itself");
        EXPECT_EQ(CellText(faces, 1, 1), u"Helvetica");
        EXPECT_EQ(CellText(faces, 2, 1), u"Itself");
    });
    // Row 0 is selected when the page opens, so this changes Arial without picking it first.
    user.Choose(deviceFont, u"Courier");
    user.PickRow(faces, u"Verdana");
    user.Do([this] { EXPECT_EQ(SelectedText(deviceFont), u"Helvetica"); });
    // Choosing the font itself removes Verdana's row from the table instead of storing a
    // substitute.
    user.Choose(deviceFont, u"Itself");
    user.Do([this] {
        EXPECT_EQ(CellText(faces, 0, 1), u"Courier");
        EXPECT_EQ(CellText(faces, 1, 1), u"Itself");
    });
    // Zapf's lost substitute is reported with the first change, although the user never touched
    // that row.
    EXPECT_THAT(ShowPage(settings, {kFeatureSubstitutionTable}),
                ElementsAre("SubstitutionTable: Arial: Courier, Zapf: Itself",
                            "SubstitutionTable: Arial: Courier, Verdana: Itself, Zapf: Itself"));
    EXPECT_THAT(ReadSubstitutionTable(settings.Get()),
                testing::UnorderedElementsAre(FontSubstitution{u"Arial", u"Courier"},
                                              FontSubstitution{u"Away", u"Times"}));
}

// What doesn't fit into the settings isn't shown as if it did.
TEST_F(FontTable, AFullTableTakesNoMore) {
    const CDevModeHolder settings = Settings();
    SubstitutionTable table;
    // Adds rows until writing fails. The names differ by their letter, starting at a, so no row
    // repeats another.
    while (WriteSubstitutionTable(settings.Get(), table))
        table.push_back({std::u16string(31, static_cast<WCHAR>(u'a' + table.size())), u"Times"});
    // The last row is the one that didn't fit. Without it, the write below leaves the largest
    // table that the settings can hold.
    table.pop_back();
    ASSERT_TRUE(WriteSubstitutionTable(settings.Get(), table));
    // This font isn't in the table, so a substitute for it would need one row more.
    machine->fonts = {{std::u16string(31, u'X')}};
    user.Choose(deviceFont, u"Helvetica");
    user.Do([this] {
        // The choice is refused, and both the row and the list go back to what is stored.
        EXPECT_EQ(CellText(faces, 0, 1), u"Itself");
        EXPECT_EQ(SelectedText(deviceFont), u"Itself");
    });
    ShowPage(settings, {kFeatureSubstitutionTable});
    EXPECT_EQ(ReadSubstitutionTable(settings.Get()), table);
}

}  // namespace
