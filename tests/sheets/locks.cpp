// An administrator fixes settings for everybody.
#include "printer/model_records.h"
#include "tests/support/sheet_fixture.h"

namespace {

// Plays a user's clicks on the document sheet and checks which features are locked in the
// printer's model. The constructor sets the variant first and loads the printer after it, so that
// the tests start with lock boxes. The user's calls only queue steps; ShowDocument opens the
// sheet, plays them and tells whether it was left with OK. Checks inside Do therefore see the open
// sheet, those after ShowDocument see what stayed.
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

    // Cancel has to come first: OK leaves the lock in the model, and the next round would then
    // fail its check that the density starts unlocked.
    for (const bool ok : {false, true}) {
        SCOPED_TRACE(ok);
        user.Do([&] {
            EXPECT_EQ(WindowText(ActivePage()), u"Quality");
            EXPECT_FALSE(IsLocked(kFeaturePrintDensity));
        });
        user.Click(Button(u"Lock", Side::Behind, u"Print density"));
        user.Do([&] { EXPECT_TRUE(IsLocked(kFeaturePrintDensity)); });
        ok ? user.Ok() : user.Cancel();
        EXPECT_EQ(ShowDocument(), ok);
        EXPECT_EQ(IsLocked(kFeaturePrintDensity), ok);
    }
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
    // OK in the popup has already set the lock; the Cancel that follows closes the sheet itself
    // and has to take it back.
    user.Do([&] { EXPECT_TRUE(IsLocked(kFeatureOutputBin)); });
    user.Cancel();
    ShowDocument();
    EXPECT_FALSE(IsLocked(kFeatureOutputBin));
}

TEST_F(Locks, ResetUnlocksAndLoadsDefaultsOnAllPages) {
    user.PickTab(u"Paper");
    user.Choose(Field(u"Paper type"), u"Recycled");
    user.Click(Button(u"Lock", Side::Behind, u"Paper type"));
    user.Do([&] {
        EXPECT_TRUE(IsLocked(kFeaturePaperType));
        EXPECT_FALSE(IsEnabled(Field(u"Paper type")));
    });
    user.PickTab(u"Quality");
    user.Click(u"Reset");
    user.PickTab(u"Paper");
    user.Do([&] {
        // The "or" stands under EXPECT_FALSE, so both the attribute and the box must be clear.
        EXPECT_FALSE(IsLocked(kFeaturePaperType) ||
                     IsChecked(Button(u"Lock", Side::Behind, u"Paper type")));
        EXPECT_TRUE(IsEnabled(Field(u"Paper type")));
        EXPECT_EQ(SelectedText(Field(u"Paper type")), u"Plain");
    });
    user.Cancel();
    EXPECT_FALSE(ShowDocument());
}

}  // namespace
