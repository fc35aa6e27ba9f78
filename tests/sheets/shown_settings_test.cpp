// What the pages show is what the job gets, whoever has changed a setting: the user, a rule, or a
// control of another setting.
#include <functional>

#include "blocks/layout_blocks.h"
#include "platform/dialogs/property_sheet.h"
#include "platform/windows/input.h"
#include "platform/windows/message_loop.h"
#include "settings/rules/field_copies.h"
#include "tests/support/sheet_fixture.h"

namespace {

// Runs a table of cases against the document sheet. Each case writes settings into a fresh
// DEVMODE, lets the scripted user take its steps and press OK, and compares the fields listed as
// printed. It does so twice from the same start, once walking through the pages before OK and once
// not. A third opening then checks that the stored result is shown just as the first round showed
// it. Steps are only queued by the helpers and run while ShowDocument has the sheet open.
constexpr ConstraintField kPagesPerSide{kFeatureLayoutOptions,
                                        offsetof(LayoutOptionsData, PagesPerSideIndex)};
constexpr ConstraintField kPercentage{kFeatureScaling, offsetof(ScalingData, Percentage)};
constexpr ConstraintField kCoverMode{kFeatureCoverPage};

struct Setting {
    ConstraintField field;
    WORD value;
};

// Members left out keep their defaults, and an empty tamper or steps is skipped. Only the fields
// listed in printed are compared, so a case says nothing about the rest.
struct Case {
    std::string name;
    LPCWSTR printer = u"c1";
    LPCWSTR mostColorCopies = nullptr;         // null: as the model has it
    std::vector<Setting> given;                // in the application's DEVMODE
    std::function<void(DEVMODEW&)> tamper;     // with its public fields
    std::function<void(ScriptedUser&)> steps;  // before OK
    std::vector<Setting> printed;
};

// GoogleTest finds this by argument type and prints the name instead of the raw bytes of the case.
void PrintTo(const Case& test, std::ostream* out) {
    *out << test.name;
}

// --- What a user sees ---

// Empty for controls that show no value.
std::u16string ReadControl(HWND control) {
    if (IsOfClass(control, u"ComboBoxEx32") || IsOfClass(control, u"ComboBox"))
        return u"list: " + SelectedText(control);
    if (IsOfClass(control, u"Edit")) return u"field: " + WindowText(control);
    if (IsOfClass(control, u"Button") && IsChecked(control)) return WindowText(control);
    // An unchecked button also gets this far and gives an empty string, which ReadAllPages leaves
    // out.
    std::u16string rows;
    if (IsOfClass(control, u"SysListView32"))
        for (int row = 0; row < static_cast<int>(RowsOf(control).size()); ++row)
            rows += CellText(control, row, 0) + u", " + CellText(control, row, 2) + u"; ";
    return rows;
}

// Favourites tell of the way to the settings, and so does the editor beside the special pages.
std::vector<std::string> ReadAllPages() {
    std::vector<std::string> lines;
    for (int page = 0; page < PageCount(); ++page) {
        // A property sheet creates a page when it is first selected, so each page has to be
        // selected before its controls can be read.
        SendMessageW(CurrentSheet(), PSM_SETCURSEL, page, 0);
        const std::u16string title = WindowText(ActivePage());
        if (title == u"Favourites") continue;
        for (const HWND control : ChildWindows(ActivePage())) {
            if (!IsShown(control) || (title == u"Covers" && !IsOfClass(control, u"SysListView32")))
                continue;
            if (const std::u16string value = ReadControl(control); !value.empty())
                lines.push_back(ToUtf8(title + u": " + value));
        }
    }
    return lines;
}

// --- Steps ---

const ControlName kCopies = Field(u"Copies (1 to 999)");
const ControlName kColorCopies = Field(u"In colour (0 to 999)");
const ControlName kGrayCopies = Field(u"In greyscale (0 to 999)");

void ExpectText(ScriptedUser& user, const ControlName& field, const char* text) {
    // Captures by value because the step runs after this function has returned. Of the text only
    // the pointer is copied, so callers pass string literals.
    user.Do([=] { EXPECT_EQ(ToUtf8(TextOf(field)), text); });
}

// Leaves the copies dialog open. A case that uses it needs its own Ok for the dialog, as the one
// in the test body is for the sheet.
void OpenCopies(ScriptedUser& user) {
    user.PickTab(u"Paper");
    user.Click(u"Copies…");
}

void ChooseLayout(ScriptedUser& user, LPCWSTR layout) {
    user.PickTab(u"Layout");
    user.Choose(Field(u"Layout"), layout);
}

void AddCover(ScriptedUser& user) {
    user.PickTab(u"Covers");
    user.Click(u"Add");
}

const Case kCases[] = {
    {.name = "CopiesAreTheSumOfBothKinds",
     .steps =
         [](ScriptedUser& user) {
             OpenCopies(user);
             user.Enter(kCopies, u"12");
             user.Enter(kColorCopies, u"25");
             user.Enter(kGrayCopies, u"10");
             // The 12 typed first gives way to the sum, 25 + 10 = 35.
             ExpectText(user, kCopies, "35");
             // Working out the sum is not a correction, so no tip may appear.
             user.Do([] { EXPECT_FALSE(TipNow()); });
             user.Ok();
         },
     .printed = {{kFeatureCopies, 35}}},
    {.name = "CopiesGoBackToOne",
     .steps =
         [](ScriptedUser& user) {
             OpenCopies(user);
             user.Enter(kColorCopies, u"25");
             user.Enter(kCopies, u"1");
             // Lowering the total to 1 pulls the 25 colour copies down with it.
             ExpectText(user, kColorCopies, "1");
             user.Ok();
         },
     .printed = {{kFeatureCopies, 1}}},
    {.name = "TooManyCopiesStayUntilTheFieldIsLeft",
     .mostColorCopies = u"500",
     .steps =
         [](ScriptedUser& user) {
             OpenCopies(user);
             // 800 is within the 999 of the label but above the 500 set for this case. It may
             // stand while typing goes on, and becomes 500 when Tab leaves the field.
             user.Enter(kCopies, u"800");
             ExpectText(user, kCopies, "800");
             user.Press(VK_TAB);
             ExpectText(user, kCopies, "500");
             user.Click(kCopies);
             user.Press(VK_UP);  // and back to where it was
             ExpectText(user, kCopies, "500");
             user.Ok();
         },
     .printed = {{kFeatureCopies, 500}}},

    {.name = "ACoverStays", .steps = AddCover, .printed = {{kCoverMode, 1}}},
    {.name = "ABookletTakesTheCoverAway",
     .steps =
         [](ScriptedUser& user) {
             // The order matters: the cover is there first, and the later choice of a booklet wins
             // over it.
             AddCover(user);
             ChooseLayout(user, u"Booklet");
         },
     .printed = {{kFeatureLayoutOptions, kLayoutBooklet}, {kCoverMode, 0}}},

    {.name = "BookletFinishingFromTheLayout",
     .steps =
         [](ScriptedUser& user) {
             ChooseLayout(user, u"Booklet");
             // Visits Finishing before the setting is changed from another page. A stale value
             // kept by that page would then show up in the job.
             user.PickTab(u"Finishing");
             user.PickTab(u"Layout");
             user.Click(u"More options…");
             user.Click(u"Fold and staple");
             user.Ok();
         },
     .printed = {{kFeatureBookletFinishing, 2}}},
    {.name = "BookletFinishingEndsWithTheBooklet",
     .steps =
         [](ScriptedUser& user) {
             ChooseLayout(user, u"Booklet");
             user.PickTab(u"Finishing");
             user.Choose(Field(u"Booklet finishing"), u"Fold and staple");
             // The finishing was chosen for a booklet, so it has to fall back once the layout is
             // no longer one.
             ChooseLayout(user, u"One page per side");
         },
     .printed = {{kFeatureBookletFinishing, kBookletUnfolded}}},
    {.name = "BookletFinishingFromEcoPrinting",
     .steps =
         [](ScriptedUser& user) {
             user.PickTab(u"Eco");
             user.Choose(Field(u"Eco printing"), u"On");
             user.Choose(Field(u"Layout"), u"Booklet");
             user.PickTab(u"Finishing");
             user.PickTab(u"Eco");
             user.Click(u"Layout options…");
             user.Click(u"More options…");
             user.Click(u"Fold and staple");
             // Two dialogs are open, one from the other, and each takes an Ok. The sheet gets its
             // own in the test body.
             user.Ok();
             user.Ok();
         },
     .printed = {{kFeatureBookletFinishing, 2}}},

    // Without steps the user presses OK at once: most pages are never shown.
    {.name = "MoreCopiesThanTheModelPrints",
     .printer = u"m1",
     .given = {{kFeatureCopies, 500}},
     .printed = {{kFeatureCopies, 99}}},
    {.name = "NoCopies",
     .printer = u"m1",
     .given = {{kFeatureCopies, 0}},
     .printed = {{kFeatureCopies, 1}}},
    {.name = "ABookletThatIsNotOffered",
     .printer = u"m1",
     .given = {{kFeatureLayoutOptions, kLayoutBooklet}},
     .printed = {{kFeatureLayoutOptions, kLayoutSinglePage}}},
    {.name = "SeveralPagesThatAreOne",
     .given = {{kFeatureLayoutOptions, kLayoutNup}, {kPagesPerSide, 0}},
     .printed = {{kFeatureLayoutOptions, kLayoutNup}, {kPagesPerSide, 1}}},
    {.name = "TooLargeAScale", .given = {{kPercentage, 900}}, .printed = {{kPercentage, 400}}},
    {.name = "FieldsOutOfRange",
     .tamper =
         [](DEVMODEW& fields) {
             // None of these values may reach the job. The -1 would be 65535 if read as an
             // unsigned word, yet one copy is expected.
             fields.dmOrientation = 7;
             fields.dmColor = 9;
             fields.dmMediaType = 999;
             fields.dmCopies = -1;
         },
     .printed = {{kFeatureOrientation, kPortrait},
                 {kFeatureColorMode, 1},
                 {kFeaturePaperType, 0},
                 {kFeatureCopies, 1}}},
    {.name = "APaperOfTheApplication",
     .tamper =
         [](DEVMODEW& fields) {
             // 256 is DMPAPER_USER, with width and length in tenths of a millimetre: 1500 is 150
             // mm, the number looked for in the list below.
             fields.dmPaperSize = 256;
             fields.dmPaperWidth = 1500;
             fields.dmPaperLength = 2000;
         },
     .steps =
         [](ScriptedUser& user) {
             user.PickTab(u"Paper");
             user.Do([] {
                 EXPECT_THAT(ToUtf8(SelectedText(Field(u"Paper size"))), testing::HasSubstr("150"));
             });
         },
     .printed = {{kFeaturePaperSize, 256}}},
};

class ShownSettings : public SheetTest, public testing::WithParamInterface<Case> {
protected:
    // GetParam is static in GoogleTest, so it can already be used to pick the printer for the base
    // class. The limit is set here, before a test creates a DEVMODE or opens a sheet.
    ShownSettings() : SheetTest(GetParam().printer) {
        if (const LPCWSTR most = GetParam().mostColorCopies)
            control.SetAttribute(u"ColorCopies", {}, u"MAX", most);
    }

    // Starts from a new DEVMODE at each call. The public fields are changed last, on top of the
    // features written before.
    void GiveSettings() {
        settings.Attach(host.CreateDevMode(&printer, nullptr, true));
        for (const auto& [field, value] : GetParam().given)
            WriteFeatureWord(settings.Get(), field, value);
        if (GetParam().tamper) GetParam().tamper(*settings->GetDevModePtr());
    }
};

TEST_P(ShownSettings, AreThoseOfTheJob) {
    std::vector<std::string> shown;
    // Looking at all pages must not be what puts the settings right.
    for (const bool looks : {true, false}) {
        // Starts the second round from the same input, not from the result of the first.
        GiveSettings();
        if (GetParam().steps) GetParam().steps(user);
        // Read after the steps and before OK, so these are the values the user agrees to.
        if (looks) user.Do([&] { shown = ReadAllPages(); });
        user.Ok();
        EXPECT_TRUE(ShowDocument());
        for (const auto& [field, value] : GetParam().printed)
            EXPECT_EQ(ReadField(settings.Get(), field), value) << "feature " << field.feature;
    }

    // The settings now come from the round that did not look at the pages, while the expected
    // lines come from the one that did. A difference means that looking changed something or that
    // the result is shown otherwise when reopened.
    user.Do([&] { EXPECT_EQ(ReadAllPages(), shown); });
    user.Cancel();
    ShowDocument();
}

// The empty prefix is allowed by GoogleTest. Case names become test names, so they must be unique
// and consist of letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(, ShownSettings, testing::ValuesIn(kCases),
                         [](const auto& test) { return test.param.name; });

}  // namespace
