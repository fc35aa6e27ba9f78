// Which printer a universal queue stands for: chosen by the user, or told by the device.
#include "entry/device_sheet.h"
#include "entry/sheet_frame.h"
#include "platform/spooler/printer_queues.h"
#include "printer/model_controller.h"
#include "tests/support/kit_fixture.h"

namespace {

using testing::ElementsAre;

// Runs the property sheet of a universal queue with queued user steps and checks which model it
// shows, how many pages that model brings and what the queue stores. Steps wait until ShowSheet,
// which runs the sheet until they close it, so every run has to queue an Ok or a Cancel first.
// SetDevice decides what the connected device answers; called directly it acts before the sheet
// opens, inside Do while it is open. StoredModel reads the queue itself and belongs after
// ShowSheet.
const ControlName kModels(u"ComboBoxEx32", 0);
constexpr LPCWSTR kQueue = u"Any Printer";

class ModelPage : public KitTest {
protected:
    // With the steps so far.
    void ShowSheet() {
        // The queue is given by name, without a handle. The header can live on the stack because
        // the call returns only when the sheet has closed.
        DEVICEPROPERTYHEADER header{sizeof header, 0, nullptr, kQueue};
        // The result is 1 after Cancel as well as after Ok, so it doesn't tell whether anything
        // was stored.
        EXPECT_EQ(CommonPropertySheetUIW(nullptr, CoreDevicePropertySheets,
                                         reinterpret_cast<LPARAM>(&header), nullptr, u"Printer"),
                  1);
    }
    void SetDevice(const char16_t* id) {
        // A null id means that no device answers. An id set earlier then stays overridden, but the
        // device counts as not connected.
        control.Override(u"u1", u"device@connected", id ? u"1" : u"0");
        control.Override(u"u1", u"device@colour", u"0");
        if (id) control.Override(u"u1", u"device@id", id);
    }
    void ExpectModel(const char16_t* model, int pages) {
        // The step copies the pointer, not the text, so model must outlive the run, as a literal
        // does.
        user.Do([=] {
            EXPECT_EQ(ToUtf8(SelectedText(kModels)), ToUtf8(model));
            EXPECT_EQ(PageCount(), pages);
        });
    }
    std::string StoredModel() { return ToUtf8(ReadModelFromPrinterData(host.FindPrinter(kQueue))); }
};

TEST_F(ModelPage, PagesFollowTheModel) {
    ExpectModel(u"Office Colour C1", 5);
    user.Do([] {
        std::vector<std::string> models;
        for (const Row& row : RowsOf(kModels)) models.push_back(ToUtf8(row.text));
        EXPECT_THAT(models, ElementsAre("Office Colour C1", "Small Office M1", "Any office printer",
                                        "Other colour printer", "Other black-and-white printer"));
    });
    user.Choose(kModels, u"Small Office M1");
    ExpectModel(u"Small Office M1", 2);
    // Cancel drops the choice: the queue still has C1 afterwards.
    user.Cancel();
    ShowSheet();
    EXPECT_EQ(StoredModel(), "C1");

    user.Choose(kModels, u"Small Office M1");
    user.Ok();
    ShowSheet();
    EXPECT_EQ(StoredModel(), "M1");
    // This is checked in a new sheet, which opens with the stored model and its two pages.
    ExpectModel(u"Small Office M1", 2);
    user.Cancel();
    ShowSheet();
}

TEST_F(ModelPage, TheDeviceTellsItsModel) {
    SetDevice(nullptr);
    // The answer has to be queued before the click, since the message box opens during the click
    // and would hold up later steps.
    user.AnswerBox(IDOK);
    user.Click(u"Ask the printer");
    user.Do([this] { SetDevice(u"MDL:M1;"); });
    user.Click(u"Ask the printer");
    ExpectModel(u"Small Office M1", 2);
    user.Do([this] { SetDevice(u"MDL:Z9;"); });
    user.Click(u"Ask the printer");
    ExpectModel(u"Other black-and-white printer", 2);
    user.Cancel();
    ShowSheet();
}

// The same printer may have other options by now.
TEST_F(ModelPage, TheSameModelTellsItsOptionsAgain) {
    SetDevice(u"MDL:C1;");
    user.Do([this] {
        // Nothing is changed yet, so the later CanApply can only come from asking the printer.
        EXPECT_FALSE(CanApply());
        control.Override(u"u1", u"device/options@DuplexUnit", u"0");
    });
    user.Click(u"Ask the printer");
    ExpectModel(u"Office Colour C1", 5);
    user.Do([] { EXPECT_TRUE(CanApply()); });
    user.Ok();
    ShowSheet();
    // Settings made afresh from the queue show that the missing duplex unit was stored, not just
    // displayed.
    const CDevModeHolder stored(host.CreateDevMode(host.FindPrinter(kQueue), nullptr, true));
    EXPECT_EQ(ReadBlock<WORD>(stored.Get(), kFeatureDuplexUnit), 0);
}

// Another port may lead to another printer.
TEST_F(ModelPage, ANewPortIsAskedForItsModel) {
    const auto connect = [this](const char16_t* port, const char16_t* device) {
        user.Do([=, this] {
            FindPrinterQueue(kQueue)->port = port;
            SetDevice(device);
            // Neither the port nor the device is changed through a control, so the page is marked
            // as changed by hand for Ok to apply it.
            SendMessageW(CurrentSheet(), PSM_CHANGED, reinterpret_cast<WPARAM>(ActivePage()), 0);
        });
        user.Ok();
        ShowSheet();
    };
    connect(u"USB1", u"MDL:M1;");
    EXPECT_EQ(StoredModel(), "M1");
    // Queued before connect adds its steps, so it is clicked before the port changes. The C1 found
    // at the new port is then not taken over.
    user.Click(u"Choose automatically");
    connect(u"USB2", u"MDL:C1 Series;");
    EXPECT_EQ(StoredModel(), "M1") << "chosen by the user";
}

TEST_F(ModelPage, AModelGetsAQueueOfItsOwn) {
    user.Click(u"Add as a printer…");
    // The new queue is made by the click itself; cancelling the sheet doesn't take it back.
    user.Cancel();
    ShowSheet();
    EXPECT_TRUE(host.FindPrinter(u"Any Printer (C1)"));
    EXPECT_TRUE(machine->programStarts.back().elevated);
}

}  // namespace
