// An administrator fixes settings for everybody.
#include "platform/drawing/icons.h"
#include "platform/windows/input.h"
#include "printer/model_records.h"
#include "tests/support/sheet_fixture.h"

namespace {

// Checks locks from the click on a box to the printer's model, the returned settings, the help
// call and the flags of the sheet's header. The user's calls queue steps that ShowDocument plays
// on the open sheet, so checks inside Do run between the clicks and the others after the sheet has
// closed. The tests change the model through control, and have to load the printer again before it
// counts. Only the last test asks the driver's sheet function directly, without a user.
class Locks : public SheetTest {
protected:
    Locks() {
        control.Variant(u"c1", u"lock");
        printer.Load();
    }

    bool IsLocked(DWORD featureId) {
        return printer.GetFeatureNode(featureId)->GetBoolAttribute(u"LOCK");
    }
};

TEST_F(Locks, StayAfterOkAndGoWithCancel) {
    // The sheet opens on another page than the first, which then has no window.
    user.PickTab(u"Quality");
    user.Click(u"Open the settings on this page");
    user.Cancel();
    ShowDocument();

    // The round with Cancel goes first because the one with OK leaves the density locked, which
    // would break the check at the start of another round.
    for (const bool ok : {false, true}) {
        SCOPED_TRACE(ok);
        user.Do([&] {
            EXPECT_EQ(WindowText(ActivePage()), u"Quality");
            EXPECT_FALSE(IsLocked(kFeaturePrintDensity));
        });
        user.Click(Button(u"Lock", Nearest::Behind, u"Print density"));
        user.Do([&] { EXPECT_TRUE(IsLocked(kFeaturePrintDensity)); });
        ok ? user.Ok() : user.Cancel();
        EXPECT_EQ(ShowDocument(), ok);
        EXPECT_EQ(IsLocked(kFeaturePrintDensity), ok);
    }
}

TEST_F(Locks, KeepTheColorModeThatWasChosen) {
    user.PickTab(u"Colour");
    user.Click(u"Greyscale");
    user.Click(Button(u"Lock", Nearest::Behind, u"Greyscale"));
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_TRUE(IsLocked(kFeatureColorMode));
    EXPECT_FALSE(settings->IsColorOn());

    // For users the printer's default counts.
    control.Variant(u"c1", u"");
    // Here the lock is part of the model instead of a user's click, and the variant with the boxes
    // is gone. The grey chosen above must give way: OK now returns colour.
    control.SetAttribute(u"ColorMode", {}, u"LOCK", u"true");
    printer.Load();
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_TRUE(settings->IsColorOn());
}

TEST_F(Locks, OfAPopupGoWithTheSheet) {
    user.PickTab(u"Paper");
    user.Click(u"Output…");
    user.Do([] {
        EXPECT_EQ(std::ranges::count(ChildWindows(ActivePage()), u"Lock", WindowText), 4)
            << "staples and holes have theirs where they are shown first";
    });
    user.Click(u"Lock");
    user.Ok();
    // The popup's OK sets the lock while the sheet is still open, and the sheet's own Cancel
    // undoes it.
    user.Do([&] { EXPECT_TRUE(IsLocked(kFeatureOutputBin)); });
    user.Cancel();
    ShowDocument();
    EXPECT_FALSE(IsLocked(kFeatureOutputBin));
}

TEST_F(Locks, ResetUnlocksAndLoadsDefaultsOnAllPages) {
    user.PickTab(u"Paper");
    user.Choose(Field(u"Paper type"), u"Recycled");
    user.Click(Button(u"Lock", Nearest::Behind, u"Paper type"));
    user.Do([&] {
        EXPECT_TRUE(IsLocked(kFeaturePaperType));
        EXPECT_FALSE(IsEnabled(Field(u"Paper type")));
    });
    user.PickTab(u"Job");
    user.Click(u"Lock");
    user.Click(u"Lock");
    user.Do([&] { EXPECT_TRUE(IsLocked(kFeatureAdminJobAccounting)); });
    // Reset is pressed on the Job page, although the paper type was changed and locked on the
    // Paper page. The checks on both pages show that it reaches further than the page in view.
    user.Click(u"Reset");
    user.Do([&] { EXPECT_FALSE(IsLocked(kFeatureAdminJobAccounting)); });
    user.PickTab(u"Paper");
    user.Do([&] {
        EXPECT_FALSE(IsLocked(kFeaturePaperType) ||
                     IsChecked(Button(u"Lock", Nearest::Behind, u"Paper type")));
        EXPECT_TRUE(IsEnabled(Field(u"Paper type")));
        EXPECT_EQ(SelectedText(Field(u"Paper type")), u"Plain");
    });
    user.Cancel();
    EXPECT_FALSE(ShowDocument());
}

// All boxes share an id, whose high byte is also the index of a feature on a long page.
TEST_F(Locks, BoxesBelongToTheirOwnFeature) {
    user.PickTab(u"Quality");
    user.Click(u"More settings…");
    user.Do([] {
        // Controls with another text pass by the first half of the condition; a lock box must have
        // some height, or it would be there without being seen.
        for (const PlacedControl& box : LayoutOf(ActivePage()))
            EXPECT_TRUE(box.text != u"Lock" || box.place.bottom > box.place.top) << box.place.top;
    });
    user.Click(u"Lock");
    // The click leaves the focus on the box, so F1 asks for help on the feature that the box
    // belongs to. A mix-up of features would show as another name in the recorded call.
    user.Press(VK_F1);
    user.Cancel();
    user.Cancel();
    // Recording has to start before ShowDocument, which is what plays the queued F1.
    control.Record();
    ShowDocument();
    EXPECT_THAT(control.GetCalls(u"ShowHelp"),
                testing::ElementsAre(u"ShowHelp(true-type-mode, 0)"));
}

// Locks work at once, so there is nothing to apply.
TEST_F(Locks, TakeTheApplyButtonAway) {
    DOCUMENTPROPERTYHEADER document{sizeof document, 0, queue, printer.GetQueueName()};
    PROPSHEETUI_INFO info{};
    info.Reason = PROPSHEETUI_REASON_GET_INFO_HEADER;
    info.lParamInit = reinterpret_cast<LPARAM>(&document);
    const auto askFlags = [&] {
        PROPSHEETUI_INFO_HEADER header{};
        EXPECT_EQ(LoadedDriver::DocumentSheet(&info, reinterpret_cast<LPARAM>(&header)), 1);
        // Each call hands out an icon that nobody else destroys here, since no real sheet takes it
        // over.
        DestroyIcon(header.hIcon);
        return header.Flags;
    };
    EXPECT_EQ(askFlags(), PSUIHDRF_USEHICON | PSUIHDRF_NOAPPLYNOW);
    control.Variant(u"c1", u"");
    printer.Load();
    EXPECT_EQ(askFlags(), PSUIHDRF_USEHICON);
}

}  // namespace
