// The settings of a printer.
#include "core/dev_mode_services.h"
#include "platform/windows/input.h"
#include "platform/windows/window_place.h"
#include "tests/support/sheet_fixture.h"

namespace {

// Drives the printer's device sheet as a user would and checks what is greyed, what is stored and
// what the caller is told. Calls on user only queue steps; ShowDevice opens the modal sheet, which
// plays them, so steps stand before the show that runs them, while plain expectations after it see
// the outcome. A second show reads back what the first one stored. UniversalQueue does the same on
// a queue whose model can be switched.
class DeviceSheet : public SheetTest {
protected:
    using SheetTest::SheetTest;

    // The check of the return value matters: result starts at 0, which is also CPSUI_CANCEL, so a
    // sheet that failed to open would otherwise pass for a cancelled one.
    DWORD ShowDevice(WORD flags = 0) {
        DEVICEPROPERTYHEADER header{sizeof header, flags, queue, printer.GetQueueName()};
        DWORD result = 0;
        EXPECT_EQ(CommonPropertySheetUIW(nullptr, LoadedDriver::DeviceSheet,
                                         reinterpret_cast<LPARAM>(&header), &result, u"Printer"),
                  1);
        return result;
    }
    DWORD ReloadCount() {
        CRegistryHandler registry(&printer, nullptr, 0, nullptr);
        DWORD count = 0;
        registry.GetDword(u"ReloadConfiguration", &count);
        return count;
    }
};

TEST_F(DeviceSheet, StoresWhatIsInstalled) {
    user.Click(u"Detect installed options");
    user.Do([] { EXPECT_FALSE(IsEnabled(u"RAM disk")) << "beside a hard disk"; });
    user.Click(u"Hard disk");
    user.Do([] { EXPECT_TRUE(IsEnabled(u"RAM disk")); });
    user.PickTab(u"System");
    user.Click(u"Used at high altitude");
    user.Ok();
    control.Record();
    EXPECT_EQ(ShowDevice(), CPSUI_OK);
    EXPECT_THAT(control.GetCalls(u"PrinterDataStored"), testing::SizeIs(1));
    EXPECT_EQ(ReloadCount(), 1u);

    user.Do([] { EXPECT_FALSE(IsChecked(u"Hard disk")); });
    user.PickTab(u"System");
    user.Do([] { EXPECT_TRUE(IsChecked(u"Used at high altitude")); });
    user.Cancel();
    EXPECT_EQ(ShowDevice(), CPSUI_CANCEL);
    // The counter has gone up after a cancelled sheet too, from 1 to 2, so it doesn't tell whether
    // anything was stored.
    EXPECT_EQ(ReloadCount(), 2u);
}

// With this flag the driver stores a document's settings before it has applied the printer's.
TEST_F(DeviceSheet, AnOpenedDocumentLeavesThePrintersSettingsAlone) {
    control.Override(u"c1", u"flags@capability", u"4");
    user.Click(u"Detect installed options");
    user.Click(u"Hard disk");
    user.PickTab(u"System");
    user.Click(u"Show printer messages");
    user.Ok();
    EXPECT_EQ(ShowDevice(), CPSUI_OK);
    user.Cancel();
    ShowDocument();

    user.Do([] {
        EXPECT_FALSE(IsChecked(u"Detect installed options"));
        EXPECT_FALSE(IsChecked(u"Hard disk"));
    });
    // Detection goes back on, so the choice made by hand, no hard disk, must give way to the
    // device's own report.
    user.Click(u"Detect installed options");
    user.PickTab(u"System");
    user.Do([] { EXPECT_FALSE(IsChecked(u"Show printer messages")); });
    user.Ok();
    EXPECT_EQ(ShowDevice(), CPSUI_OK);
    const CDevModeHolder stored(AcquireDefaultDevMode(&printer));
    EXPECT_TRUE(stored->FindAdvancedTrayOption(2));
    EXPECT_EQ(ReadBlock<WORD>(stored.Get(), kFeatureOptionalHDD), 1) << "as the device reports";
}

TEST_F(DeviceSheet, DefaultsTakePrinterFontsBackToo) {
    const auto expectFont = [this](std::u16string font) {
        // Copies font, since the step runs in ShowDevice, when this call's parameter is long gone.
        user.Do([=] { EXPECT_EQ(ToUtf8(CellText({u"SysListView32", 0}, 0, 1)), ToUtf8(font)); });
    };
    user.PickTab(u"System");
    user.Choose({u"ComboBoxEx32", 2}, u"Courier");
    expectFont(u"Courier");
    // The answer is queued ahead of the click, because the box is modal and waits inside it.
    user.AnswerBox(IDYES);
    user.Click(u"Defaults");
    expectFont(u"Itself");
    user.Cancel();
    ShowDevice();
}

TEST_F(DeviceSheet, EnterFollowsALinkAndLeavesTheSheetOpen) {
    user.PickTab(u"About");
    user.Do([] { SetFocus(ControlName(u"Help with this printer").Find()); });
    // Enter would normally press the sheet's default button; the CPSUI_CANCEL below shows that the
    // sheet was still open for the Cancel.
    user.Press(VK_RETURN);
    user.Cancel();
    EXPECT_EQ(ShowDevice(), CPSUI_CANCEL);
    EXPECT_EQ(machine->shellStarts.size(), 1u);
}

// They stand beside the DEVMODE.
TEST_F(DeviceSheet, TakesWhatTheTraysHoldFromAPopup) {
    host.SetChanges(*ReadConfigText(
        u"<changes><layout>"
        u"<Page ID='Trays' NAME='Title'><Feature ID='OptionalTray'/>"
        u"<Button NAME='Papers' POPUP='Papers'/></Page>"
        u"<Page ID='Papers' NAME='Title' TYPE='popup'><Feature ID='AdvancedTrayOptions'/></Page>"
        u"</layout></changes>"));
    user.PickTab(u"Trays");
    user.Click(u"Papers");
    user.Choose(Field(u"Paper size"), u"A3 (297 x 420 mm)");
    user.Ok();
    user.Ok();
    EXPECT_EQ(ShowDevice(), CPSUI_OK);
    const CDevModeHolder stored(AcquireDefaultDevMode(&printer));
    ASSERT_TRUE(stored->FindAdvancedTrayOption(1));
    // 8 is DMPAPER_A3, the size picked in the popup.
    EXPECT_EQ(stored->FindAdvancedTrayOption(1)->Size, 8);
}

TEST_F(DeviceSheet, ShowsItsSettingsToWhoMayNotChangeThem) {
    user.Do([] { EXPECT_FALSE(IsEnabled(u"Hard disk") || IsEnabled(Field(u"Finisher"))); });
    user.Ok();
    control.Record();
    // 1 is DPS_NOPERMISSION. OK is pressed all the same and still must store nothing.
    ShowDevice(1);
    EXPECT_THAT(control.GetCalls(u"PrinterDataStored"), testing::IsEmpty());
}

// A queue that can have any model; at first it has that of the colour printer.
class UniversalQueue : public DeviceSheet {
protected:
    UniversalQueue() : DeviceSheet(u"u1") {}

    // Takes the first combo box of the page in front, so the sheet must be on its first page.
    void PickSmallModel() { user.Choose({u"ComboBoxEx32", 0}, u"Small Office M1"); }
};

TEST_F(UniversalQueue, CancelTakesAPickedModelBack) {
    PickSmallModel();
    user.Cancel();
    EXPECT_EQ(ShowDevice(), CPSUI_CANCEL);
    user.PickTab(u"Eco");  // which the small model doesn't have
    user.Cancel();
    ShowDocument();
}

// The small model has a higher page.
TEST_F(UniversalQueue, ASheetThatGrowsKeepsItsButtonsOnTheScreen) {
    machine->screen.size = {1920, 1080};
    PickSmallModel();
    user.Do([] {
        const RECT place = RectInParent(CurrentSheet());
        EXPECT_GE(place.top, 0);
        EXPECT_LE(place.bottom, 1080);
    });
    user.Cancel();
    ShowDevice();
}

TEST_F(UniversalQueue, KeepsItsSettingsWhenItKeepsItsModel) {
    user.PickTab(u"Options");
    user.Click(u"Detect installed options");
    user.PickTab(u"System");
    user.Click(u"Used at high altitude");
    user.Ok();
    EXPECT_EQ(ShowDevice(), CPSUI_OK);

    // Makes the switch of the model fail once; the show after this one must find the old settings
    // in place, and the switch there succeeds.
    control.FailNext(u"Controller");
    PickSmallModel();
    user.Ok();
    EXPECT_NE(ShowDevice(), CPSUI_OK);

    user.PickTab(u"System");
    user.Do([] { EXPECT_TRUE(IsChecked(u"Used at high altitude")); });
    user.PickTab(0);
    PickSmallModel();
    user.Apply();
    // Cancel can't take back what Apply has done, so the result is still CPSUI_OK.
    user.Cancel();
    EXPECT_EQ(ShowDevice(), CPSUI_OK) << "this time the queue was switched";
}

}  // namespace
