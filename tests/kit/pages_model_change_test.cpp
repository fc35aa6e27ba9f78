// A universal queue gets another printer model while its sheet is open.
#include <algorithm>

#include "entry/device_sheet.h"
#include "entry/sheet_frame.h"
#include "pages/page.h"
#include "platform/spooler/printer_queues.h"
#include "platform/windows/message_loop.h"
#include "printer/model_list.h"
#include "tests/support/kit_fixture.h"

namespace {

class ModelChange : public KitTest {
protected:
    // With steps of the user, who may be on any page when the model changes: the test says what the
    // setting of the model would say.
    void ShowSheet() {
        DEVICEPROPERTYHEADER header{sizeof header, flags, nullptr, kQueue};
        EXPECT_EQ(CommonPropertySheetUIW(nullptr, Callback, reinterpret_cast<LPARAM>(&header),
                                         nullptr, u"Printer"),
                  1);
    }
    static LONG Callback(PROPSHEETUI_INFO* info, LPARAM parameter) {
        open = info;
        return CoreDevicePropertySheets(info, parameter);
    }
    static CCommonPageData& Data() { return *GetSheetData(*open); }

    void PickModel(LPCWSTR model) {
        user.Do([=] {
            SetModelToDevMode(Data().GetWorking(), model);
            Data().m_modelChanged = true;
            PostMessageW(ActivePage(), kPagesToBuild, 0, 0);
        });
    }
    // The queue's own model, behind the page that shows it.
    void ApplyModel(LPCWSTR model) {
        user.Do([=] {
            SetModelToDevMode(Data().GetWorking(), model);
            Data().m_modelChanged = true;
            SendMessageW(CurrentSheet(), PSM_CHANGED, 0, 0);
        });
        user.Apply();
    }

    // What the smaller model doesn't have.
    static bool HasSystemPage() {
        const std::vector<Row> tabs = RowsOf({u"SysTabControl32", 0});
        return std::ranges::any_of(tabs, [](const Row& tab) { return tab.text == u"System"; });
    }

    static inline PROPSHEETUI_INFO* open = nullptr;
    static constexpr LPCWSTR kQueue = u"Any Printer";
    WORD flags = 0;
};

TEST_F(ModelChange, PagesFollowThePickedModel) {
    flags = 1;  // the user may only look
    user.PickTab(u"System");
    PickModel(u"M1");
    user.Do([] {
        EXPECT_FALSE(HasSystemPage());
        EXPECT_EQ(ActivePageIndex(), 0);
        EXPECT_EQ(Data().GetDocument()->GetMode(), 1u);
        EXPECT_FALSE(CountObjects().updateLocked);
    });
    PickModel(u"C1");
    user.Do([] {
        EXPECT_TRUE(HasSystemPage());
        EXPECT_EQ(Data().GetDocument()->GetMode(), 1u);
        EXPECT_EQ(Data().GetWorking()->GetMode(), 1u);
    });
    user.Cancel();
    ShowSheet();
}

TEST_F(ModelChange, ApplySwitchesTheQueue) {
    // The printer behind the new port is asked for its model.
    control.Override(u"u1", u"device@connected", u"1");
    control.Override(u"u1", u"device@id", u"MFG:Sample;MDL:M1;");
    user.Do([] { FindPrinterQueue(kQueue)->port = u"USB1"; });
    ApplyModel(u"M1");
    user.Do([] {
        EXPECT_FALSE(HasSystemPage());
        EXPECT_EQ(Data().m_portName, u"USB1");
    });
    user.Ok();
    control.Record();
    ShowSheet();
    EXPECT_THAT(control.GetCalls(u"PrinterDataStored"), testing::SizeIs(2)) << "at Apply and at OK";
    user.Do([] { EXPECT_FALSE(HasSystemPage()); });
    user.Cancel();
    ShowSheet();
}

// The printer's data are those of the model that the queue still has.
TEST_F(ModelChange, AQueueThatKeepsItsModelKeepsItsPages) {
    control.FailNext(u"Controller");
    control.Record();
    ApplyModel(u"M1");
    user.Do([&] {
        EXPECT_TRUE(HasSystemPage());
        EXPECT_THAT(control.GetCalls(u"PrinterDataStored"), testing::IsEmpty());
    });
    user.Cancel();
    ShowSheet();
}

// The old pages stay in sight, but do nothing any more.
TEST_F(ModelChange, ASheetWithoutNewPagesCanBeClosed) {
    for (const bool isQueueMissing : {true, false}) {
        SCOPED_TRACE(isQueueMissing);
        user.Do([=, this] {
            if (isQueueMissing)
                RemovePrinterQueue(kQueue);
            else
                control.FailNext(u"GetPageNode", 1000);
        });
        ApplyModel(u"M1");
        user.PickTab(u"Options");
        user.Click(u"Hard disk");
        user.Do([] {
            EXPECT_TRUE(Data().m_pages.empty());
            EXPECT_FALSE(CountObjects().updateLocked);
        });
        user.Cancel();
        ShowSheet();
        control.Reset();
        if (isQueueMissing) AddPrinterQueue({kQueue, u"LAN2", {}, true});
    }
}

}  // namespace
