// Staples, holes, margins and numbered copies: their rows on a page, and their dialogs.
#include "features/finishing/check_with_dialog.h"
#include "features/finishing/copy_numbering_dialog.h"
#include "features/finishing/manual_margin_dialog.h"
#include "features/finishing/staple_punch.h"
#include "tests/support/kit_fixture.h"
#include "tests/support/setting_words.h"

namespace {

using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;
using Words = std::vector<WORD>;
using Margin = CManualMarginDlg;

// Each ShowPage call in this file lists one feature, so the rows here are addressed with 0 as the
// first argument. The ids of the dialogs are used as they are, without this function.
int On(int control) {
    return FeatureShelf::Control(0, control);
}

// Steps on user come before the ShowPage or Run call during which they are played. A check that
// needs live windows therefore sits in user.Do, at its place among the steps; a plain EXPECT
// written there would run before any window exists.
class FinishingPage : public KitTest {
protected:
    // Returns a copy of the block, so a dialog that edits it leaves the settings alone until
    // somebody writes the copy back.
    static ManualMarginData MarginOf(const CDevModeHolder& settings) {
        return ReadBlock<ManualMarginData>(settings.Get(), kFeatureManualMargin);
    }
    // This overload hides the one without arguments in KitTest, so the call below has to name the
    // base class. The words replace what the fresh settings hold for that one feature.
    CDevModeHolder Settings(DWORD id, const Words& words) {
        CDevModeHolder settings = KitTest::Settings();
        PutWords(*settings.Get(), {id, words});
        return settings;
    }
};

// --- Kinds and edges ---

TEST_F(FinishingPage, StaplesHaveAnEdge) {
    using Row = CFeatureComboCombo;
    // The kind starts at 0, which is off, so there is nothing yet that could have an edge.
    user.Do([] { EXPECT_FALSE(IsEnabled(On(Row::kPosition))); });
    user.OpenCombo(On(Row::kKind));
    user.Highlight(On(Row::kKind), u"2 staples");
    user.Rest();
    // Escape drops the highlighted row. The preview goes back to the settings as they were, which
    // is the bare "Stapler?" in the reports.
    user.Press(VK_ESCAPE);
    user.Choose(On(Row::kKind), u"2 staples");
    user.Do([] { EXPECT_TRUE(IsEnabled(On(Row::kPosition))); });
    user.Highlight(On(Row::kPosition), u"Right");
    user.Rest();
    user.Choose(On(Row::kPosition), u"Top");
    user.Choose(On(Row::kKind), u"Off");
    // Switching the staples off disables the edge but doesn't clear it: the box still shows Top,
    // the last choice.
    user.Do([] {
        EXPECT_FALSE(IsEnabled(On(Row::kPosition)));
        EXPECT_FALSE(IsEnabled(On(Row::kPositionCaption)));
        EXPECT_EQ(SelectedText(On(Row::kPosition)), u"Top");
    });
    // A question mark reports a preview and a colon a change. In order: the highlighted kind, the
    // way back after Escape, the chosen kind, the highlighted Right, the way back to Left because
    // Top is chosen instead, Top itself, and Off.
    EXPECT_THAT(
        ShowPage(Settings(kFeatureStapler, {0, 0}), {kFeatureStapler}),
        ElementsAre("Stapler? 2 staples, Edge: Left", "Stapler?", "Stapler: 2 staples, Edge: Left",
                    "Stapler? 2 staples, Edge: Right", "Stapler? 2 staples, Edge: Left",
                    "Stapler: 2 staples, Edge: Top", "Stapler:"));
}

TEST_F(FinishingPage, TheSecondIdHasNoEdge) {
    using Row = CFeatureComboCombo;
    // The second word is 1 although this row has no control for it, so that the end of the test
    // can tell whether it survives.
    const CDevModeHolder settings = Settings(kFeatureHolePunching, {0, 1});
    user.Choose(On(Row::kKind), u"2 holes");
    user.Do([] {
        for (const int id : {Row::kPositionCaption, Row::kPosition})
            EXPECT_EQ(GetDlgItem(ActivePage(), On(id)), nullptr);
    });
    // The page lists the second id, while the settings are written and read under the first: both
    // ids work on one block. Choosing 2 holes turns {0, 1} into {1, 1}, with the second word
    // untouched.
    ShowPage(settings, {kFeatureHolePunching2});
    EXPECT_THAT(ReadWords(*settings.Get(), kFeatureHolePunching), ElementsAre(1, 1));
}

// Nobody can choose what the printer can't do now.
TEST_F(FinishingPage, StaplesNeedAFinisher) {
    using Row = CFeatureComboCombo;
    // Staples are already on when the finisher is taken away, so the row is disabled with a value
    // that it couldn't offer now.
    const CDevModeHolder settings = Settings(kFeatureStapler, {1, 0});
    PutWords(*settings.Get(), {kFeatureFinisher, {0}});
    user.Do([] {
        // The loop relies on the ids of the row running from kKindCaption to kPosition without
        // strangers in between. The id is printed because all checks share one line.
        for (int id = Row::kKindCaption; id <= Row::kPosition; ++id)
            EXPECT_FALSE(IsEnabled(On(id))) << id;
    });
    // Showing the page must not correct the settings silently, as that would appear here as a
    // report.
    EXPECT_THAT(ShowPage(settings, {kFeatureStapler}), IsEmpty());
}

// --- Switches with details ---

TEST_F(FinishingPage, DetailsNeedTheSwitch) {
    using Row = CFeatureCheckButton;
    user.Do([] { EXPECT_FALSE(IsEnabled(On(Row::kDetails))); });
    // A disabled button still has a tip, and it says what to do first. Once the switch is ticked,
    // the same button gets its ordinary description.
    ExpectTip(On(Row::kDetails), u"Tick “Extra margin” first.");
    user.Click(On(Row::kSwitch));
    ExpectTip(On(Row::kDetails), u"How wide the margin is, and where.");
    user.Click(On(Row::kDetails));
    user.Choose(Margin::kEdge, u"Top");
    user.MoveTo(Margin::kReduction);
    user.Rest();  // nothing to preview there
    // Top is chosen and then cancelled, so it must leave no report. The second visit chooses
    // another edge, which lets the last check tell the two apart.
    user.Cancel();
    user.Click(On(Row::kDetails));
    user.Choose(Margin::kEdge, u"Right");
    user.Ok();
    const auto reports = ShowPage(Settings(kFeatureManualMargin, {0, 1}), {kFeatureManualMargin});
    // One report comes from the switch and one from OK. A third would mean that Cancel had let
    // something through. The assertion also guards the index below.
    ASSERT_EQ(reports.size(), 2u);
    EXPECT_THAT(reports[1], testing::HasSubstr("Edge: Right"));
}

// The details can be looked at, with the reason why they can't be changed.
TEST_F(FinishingPage, FixedMarginsAreShown) {
    using Row = CFeatureCheckButton;
    const CDevModeHolder settings = Settings(kFeatureManualMargin, {0, 1});
    PutWords(*settings.Get(), {kFeatureLayoutOptions, {2}});  // a poster
    // The poster blocks the switch but not the button, or the user could never reach the dialog
    // that gives the reason.
    user.Do([] {
        EXPECT_FALSE(IsEnabled(On(Row::kSwitch)));
        EXPECT_TRUE(IsEnabled(On(Row::kDetails)));
    });
    user.Click(On(Row::kDetails));
    user.Do([] {
        for (const int id : {Margin::kType, Margin::kEdge, Margin::kFrontWidth})
            EXPECT_FALSE(IsEnabled(id));
    });
    user.MoveTo(Margin::kType);
    user.Rest();
    user.Do([] {
        // Without a tip the next line would follow a null pointer. ASSERT leaves just this lambda,
        // so the steps after it still run and close the dialog.
        ASSERT_TRUE(TipNow());
        EXPECT_THAT(ToUtf8(TipNow()->text), testing::HasSubstr("poster"));
    });
    // OK is pressed here rather than Cancel, to show that a dialog with fixed values changes
    // nothing even when it is confirmed.
    user.Ok();
    EXPECT_THAT(ShowPage(settings, {kFeatureManualMargin}), IsEmpty());
}

// --- The dialog of margins ---

struct Editing {
    // Also becomes the end of the test's name, so it must be unique and made of letters, digits or
    // underscores.
    std::string name;
    // The block's words at the start. At least three are needed, because the test also reads the
    // third one, the unit, by its index.
    Words margin;
    // Queues the steps inside the dialog. The test adds the closing OK itself, so a case must not
    // press it.
    std::function<void(ScriptedUser&)> act;
    Words result;  // its first fields
};

// googletest finds this by the argument's type, so it has to stay in the same namespace. Without
// it, a failure would print the struct as raw bytes.
void PrintTo(const Editing& editing, std::ostream* out) {
    *out << editing.name;
}

class Margins : public FinishingPage, public testing::WithParamInterface<Editing> {};

// The dialog works on a local copy of the block. The copy is written back and read as words again,
// so that a case can state its start and its result in the same form.
TEST_P(Margins, AreKeptAsTheUserWants) {
    const CDevModeHolder settings = Settings(kFeatureManualMargin, GetParam().margin);
    // With both sides printed, the back gets a margin of its own; the cases below edit it.
    PutWords(*settings.Get(), {kFeatureDuplex, {1}});
    // The preview's unit is set to the margin's, so that the two never disagree: 0 stands for
    // millimetres and 1 for inches.
    PutWords(*settings.Get(), {kFeaturePreviewLayout, {GetParam().margin[2]}});
    ManualMarginData margin = MarginOf(settings);
    GetParam().act(user);
    user.Ok();
    EXPECT_TRUE(CManualMarginDlg(&printer, margin, settings.Get()).Run(nullptr));
    PutWords(*settings.Get(), {kFeatureManualMargin, {}});
    WriteBlock(settings.Get(), kFeatureManualMargin, margin);
    Words result = ReadWords(*settings.Get(), kFeatureManualMargin);
    // Cuts the block to the fields that the case names. If the block were shorter, resize would
    // fill up with zeros, so an expected 0 at the end proves little.
    result.resize(GetParam().result.size());
    EXPECT_EQ(result, GetParam().result);
}

constexpr int Shift(int axis, Margin::ShiftPart part) {
    return Margin::ShiftId(axis, part);
}

// The words are: switch, type, unit, edge, reduction, same on the back, front width and back
// width. After them come the same box of the shifts and pairs of direction and distance: front
// across, front along, back across, back along. Lengths are tenths of a millimetre whatever the
// unit, so 100 is 10 mm.
const Editing kEditings[] = {
    {"TheBackFollowsTheFront",
     {1, 1, 0, 0, 0, 1, 100, 100},
     [](ScriptedUser& user) {
         // The case starts with the sixth word at 1, so the back's field is disabled and merely
         // mirrors the front.
         user.Do([] {
             EXPECT_FALSE(IsEnabled(Margin::kBackWidth));
             EXPECT_FALSE(IsShown(Margin::kShiftSame));
             EXPECT_EQ(TextOf(Margin::kFrontWidthRange), u"0 to 50 mm");
         });
         user.Enter(Margin::kFrontWidth, u"99");
         // The text stays at 99 so that typing isn't disturbed, but the value behind it is already
         // limited to 50, as the back's field shows.
         user.Do([] {
             EXPECT_EQ(TextOf(Margin::kFrontWidth), u"99") << "while it is being typed";
             EXPECT_EQ(TextOf(Margin::kBackWidth), u"50");
         });
         // The step starts from the limited value: 50 becomes 49, and the back follows. Once the
         // box is unticked, the next step takes the back alone from 49 to 48, hence 490 and 480.
         // The last click sets the reduction, the fifth word.
         user.StepDown(Margin::kFrontWidthArrows);
         user.Click(Margin::kBindingSame);
         user.StepDown(Margin::kBackWidthArrows);
         user.Click(Margin::kReduction);
     },
     {1, 1, 0, 0, 1, 0, 490, 480}},
    {"ImagesMoveBothWays",
     {1, 1, 0, 0, 0, 1, 100, 100},
     [](ScriptedUser& user) {
         user.Choose(Margin::kType, u"Move the image");
         // The edge belongs to binding margins and disappears with them. The back's directions are
         // visible but disabled, since the shifts start out the same on both sides.
         user.Do([] {
             EXPECT_FALSE(IsShown(Margin::kEdge));
             EXPECT_FALSE(IsEnabled(Shift(kBackAcross, Margin::kToEnd)));
         });
         user.Click(Shift(kFrontAcross, Margin::kToEnd));
         // A shift ends at 30 mm, so 31 is stored as 300. The back takes it over while it still
         // follows the front, which is why the result holds 300 twice.
         user.Enter(Shift(kFrontAlong, Margin::kDistance), u"31");
         user.Do([] { EXPECT_TRUE(IsChecked(Shift(kBackAcross, Margin::kToEnd))); });
         // From here the back goes its own way, starting from what it has copied. One step up
         // takes its distance across from 100 to 110, while the front's stays at 100.
         user.Click(Margin::kShiftSame);
         user.Click(Shift(kBackAlong, Margin::kToEnd));
         user.StepUp(Shift(kBackAcross, Margin::kDistanceArrows));
     },
     {1, 2, 0, 0, 0, 1, 100, 100, 0, 1, 100, 0, 300, 1, 110, 1, 300}},
    {"InchesKeepWhatIsNotTouched",
     {1, 1, 1, 0, 0, 0, 100, 100},
     [](ScriptedUser& user) {
         // 10 mm are 0.3937 inches, shown as 0.39. Read back from that text they would be 99
         // tenths of a millimetre, so a field that nobody edits must keep its stored 100.
         user.Do([] {
             EXPECT_EQ(TextOf(Margin::kFrontWidth), u"0.39");
             EXPECT_EQ(TextOf(Margin::kFrontWidthRange), u"0.00 to 1.97 inches");
         });
         // 1.5 times 25.4 is 38.1 mm, stored as 381.
         user.Enter(Margin::kBackWidth, u"1.5");
     },
     {1, 1, 1, 0, 0, 0, 100, 381}},
    {"WhatTheModelLacksIsReplaced",
     {1, 7, 0, 9, 0, 1, 2000, 100},
     [](ScriptedUser&) {},
     {1, 1, 0, 0, 0, 1, 500, 500}},
};
// The last case has no steps: opening and confirming is enough to replace type 7 and edge 9 with
// ones that the model has, and to limit 2000 to 500. The back becomes 500 too, as it is marked the
// same. The prefix is left empty, so the names start with Margins.
INSTANTIATE_TEST_SUITE_P(, Margins, testing::ValuesIn(kEditings),
                         [](const auto& test) { return test.param.name; });

// Paper that is printed on one side has no back with a margin of its own.
TEST_F(FinishingPage, OneSideNeedsNoOther) {
    const CDevModeHolder settings = Settings(kFeatureManualMargin, {1, 1});
    PutWords(*settings.Get(), {kFeatureDuplex, {0}});
    ManualMarginData margin = MarginOf(settings);
    // These lie where the hidden box is.
    const auto expectNoReason = [this](int id) {
        // Queues a visit to one control. No tip at all is fine, and so is another tip; what must
        // not appear is the reason of a disabled box that the current type hides.
        user.MoveTo(id);
        user.Rest();
        user.Do([] { EXPECT_FALSE(TipNow() && TipNow()->text.starts_with(u"To use")); });
    };
    user.Do([] { EXPECT_FALSE(IsEnabled(Margin::kBindingSame)); });
    // While the box is visible, its own tip has to appear, although it is disabled.
    user.MoveTo(Margin::kBindingSame);
    user.Rest();
    user.Do([] { EXPECT_TRUE(TipNow()); });
    user.Choose(Margin::kType, u"Move the image");
    user.Do([] { EXPECT_FALSE(IsEnabled(Margin::kShiftSame)); });
    // The box of the binding margin is hidden now. Choosing the other type below swaps the roles,
    // so each of the two boxes gets its turn at being hidden.
    expectNoReason(Shift(kFrontAcross, Margin::kToStart));
    user.Choose(Margin::kType, u"Binding margin");
    expectNoReason(Margin::kEdgeCaption);
    // Leaves the dialog with a type other than the stored one. Otherwise the last check couldn't
    // tell whether OK had written to the settings.
    user.Choose(Margin::kType, u"Move the image");
    user.Ok();
    EXPECT_TRUE(CManualMarginDlg(&printer, margin, settings.Get()).Run(nullptr));
    EXPECT_EQ(MarginOf(settings).MarginType, kMarginBinding) << "the settings are only asked";
}

TEST_F(FinishingPage, MarginsNeedNoMouse) {
    // The ninth word keeps the shifts the same on both sides, and the words after it are left out,
    // so the direction starts with the first.
    const CDevModeHolder settings = Settings(kFeatureManualMargin, {1, 2, 0, 0, 0, 1, 100, 100, 1});
    PutWords(*settings.Get(), {kFeatureDuplex, {1}});
    ManualMarginData margin = MarginOf(settings);
    for (int i = 0; i < 2; ++i) user.Press(VK_TAB);
    user.Press(VK_DOWN);
    user.Press(VK_DOWN);  // round to the first direction
    // Two presses came full circle, so this third one ends on the second direction, stored as 1.
    user.Press(VK_DOWN);
    user.Press(VK_TAB);
    // The typed text replaces the old 10 instead of joining it, so the result is 12 mm, or 120.
    user.Type(u"12");
    // The count depends on which controls are enabled, as Tab passes over disabled ones. A new
    // control in this dialog changes it.
    for (int i = 0; i < 6; ++i) user.Press(VK_TAB);
    user.Do([] { EXPECT_EQ(GetDlgCtrlID(GetFocus()), Margin::kType) << "round the dialog"; });
    user.Press(VK_RETURN);
    EXPECT_TRUE(CManualMarginDlg(&printer, margin, settings.Get()).Run(nullptr));
    EXPECT_EQ(margin.FrontHorizontalDirection, 1);
    EXPECT_EQ(margin.FrontHorizontal, 120);
}

TEST_F(FinishingPage, SimpleModelsMoveTheImageAlone) {
    // The printer is dereferenced unchecked, so the host must know m1. The dialog gets this
    // printer and settings made for it, not those of the fixture.
    PrinterConfigurator& simple = *host.FindPrinter(u"m1");
    const CDevModeHolder settings(host.CreateDevMode(&simple, nullptr, true));
    ManualMarginData margin = MarginOf(settings);
    // With one type to offer, the dialog shows it selected. The box for the back isn't just hidden
    // here: it doesn't exist.
    user.Do([] {
        EXPECT_EQ(SelectedText(Margin::kType), u"Move the image");
        EXPECT_FALSE(GetDlgItem(ActivePage(), Margin::kShiftSame));
    });
    user.Ok();
    EXPECT_TRUE(CManualMarginDlg(&simple, margin, settings.Get()).Run(nullptr));
}

// --- Numbered copies ---

TEST_F(FinishingPage, NumbersHaveAPosition) {
    using Row = CFeatureCheckButton;
    user.Click(On(Row::kSwitch));
    user.Click(On(Row::kDetails));
    // The switch alone already yields a usable position, so the first report names Bottom before
    // anything has been chosen.
    user.Do([] { EXPECT_EQ(SelectedText(CCopySetNumberingDlg::kPosition), u"Bottom"); });
    user.Choose(CCopySetNumberingDlg::kPosition, u"Middle left");
    user.Ok();
    EXPECT_THAT(ShowPage(Settings(kFeatureCopySetNumbering, {0, 0}), {kFeatureCopySetNumbering}),
                ElementsAre("CopySetNumbering: On, Position of the number: Bottom",
                            "CopySetNumbering: On, Position of the number: Middle left"));
}

// --- Previews of both dialogs ---

TEST_F(FinishingPage, PreviewsShowWhatTheMouseRestsOn) {
    // A checksum is enough, as the test asks just whether the picture changes and comes back. The
    // lambda returns a value, which rules out ASSERT; so it records a failure and returns 0, in
    // the type of the other return.
    const auto picture = [] {
        for (const HWND child : ChildWindows(ActivePage()))
            if (IsOfClass(child, u"PreviewWindow")) return PictureChecksum(child);
        ADD_FAILURE() << "no preview";
        return std::uint32_t{};
    };
    const struct {
        SettingWords setting;
        int control;
        // Null means that the control is no list: the mouse rests on the control itself.
        LPCWSTR row;  // of a list
    } kCases[] = {
        {{kFeatureManualMargin, {1, kMarginBinding}}, Margin::kEdge, u"Top"},
        {{kFeatureManualMargin, {1, kMarginImageShift}},
         Shift(kFrontAcross, Margin::kToEnd),
         nullptr},
        {{kFeatureCopySetNumbering, {1, 4}}, CCopySetNumberingDlg::kPosition, u"Top"},
    };
    // Each round queues its steps and then shows a page of its own, which plays them.
    for (const auto& test : kCases) {
        SCOPED_TRACE(test.control);
        // The queued lambdas hold this by reference. They run inside ShowPage at the end of the
        // same round, while it still exists.
        std::uint32_t chosen = 0;
        user.Click(On(CFeatureCheckButton::kDetails));
        user.Do([&] { chosen = picture(); });
        if (test.row)
            user.Highlight(test.control, test.row);
        else
            user.MoveTo(test.control);
        user.Rest();
        user.Do([&] { EXPECT_NE(picture(), chosen); });
        // Escape closes the list without choosing. For a plain control the mouse has to leave, and
        // the caption is a place with nothing to preview. Either way the picture of the chosen
        // settings must return.
        if (test.row)
            user.Press(VK_ESCAPE);
        else
            user.MoveTo(Margin::kTypeCaption);
        user.Do([&] { EXPECT_EQ(picture(), chosen); });
        user.Cancel();
        ShowPage(Settings(test.setting.id, test.setting.words), {test.setting.id});
    }
}

}  // namespace
