/*
 * Runs CommonPropertySheetUIW against a fake printer driver and checks which reasons the driver
 * hears, in what order, and which result comes out. A table row adjusts the driver and queues the
 * user's steps; the modal call then plays those steps while the sheet is open. The callback adds
 * the number of each reason to a string, so a whole conversation is compared as one text. INIT has
 * to come first, because it stores the PROPSHEETUI_INFO pointer through which the driver later
 * calls back into the host.
 */
#include "platform/dialogs/print_sheet_host.h"

#include <gtest/gtest.h>

#include "platform/dialogs/property_sheet.h"
#include "platform/drawing/icons.h"
#include "platform/drawing/surface.h"
#include "platform/scripted_user/queries.h"
#include "platform/scripted_user/steps.h"
#include "platform/windows/window_tree.h"
#include "tests/support/dialog_bytes.h"

namespace {

// Stands for the driver: makes pages at INIT and reports the result when one of them is applied.
struct Driver {
    static Driver& Of(const PROPSHEETUI_INFO& info) {
        return *reinterpret_cast<Driver*>(info.lParamInit);
    }

    static LONG Callback(PROPSHEETUI_INFO* info, LPARAM parameter) {
        Driver& driver = Of(*info);
        // Written before the switch, so a reason that no case handles would still show up in the
        // text.
        driver.heard += std::to_string(info->Reason);
        switch (info->Reason) {
            case PROPSHEETUI_REASON_INIT:
                EXPECT_EQ(parameter, info->lParamInit);
                EXPECT_EQ(info->UserData, 0u);
                // Must be stored before AddPage and Call run, since both go through this pointer.
                driver.info = info;
                // A marker that DESTROY looks for, to show that UserData lasts for the whole
                // conversation.
                info->UserData = 42;
                for (int i = 0; i < driver.pageCount; ++i) driver.AddPage();
                // Opens the sheet on the last page: with two pages that is index 1. Without pages
                // there is no back() to read.
                if (driver.pageCount) driver.Call(CPSFUNC_SET_HSTARTPAGE, driver.pages.back());
                return driver.initAnswer;
            case PROPSHEETUI_REASON_GET_INFO_HEADER: {
                auto& header = *reinterpret_cast<PROPSHEETUI_INFO_HEADER*>(parameter);
                EXPECT_EQ(header.cbSize, 40);
                // This clears the title the host had put in, yet the first row still expects the
                // window to be called "Office", the caption given to the call.
                header = {};  // the title with it
                header.Flags = PSUIHDRF_USEHICON | PSUIHDRF_NOAPPLYNOW;
                header.hIcon = CreateIconOf(Surface(16, 16, 32));
                return 1;
            }
            case PROPSHEETUI_REASON_GET_ICON: {
                auto& icon = *reinterpret_cast<PROPSHEETUI_GETICON_INFO*>(parameter);
                icon.hIcon = CreateIconOf(Surface(icon.cxIcon, icon.cyIcon, 32));
                return 1;
            }
            case PROPSHEETUI_REASON_SET_RESULT:
                // CPSUI_OK is 1, so reason 3 with that result reads "3=1".
                driver.heard +=
                    "=" + std::to_string(reinterpret_cast<SETRESULT_INFO*>(parameter)->Result);
                return 1;
            case PROPSHEETUI_REASON_DESTROY:
                EXPECT_EQ(info->UserData, 42u);
                return 1;
        }
        return 0;
    }

    // WM_INITDIALOG brings the PROPSHEETPAGEW whose lParam is the driver. Earlier messages find
    // null in DWLP_USER, which is not followed because only PSN_APPLY uses the driver.
    static LONG_PTR PageProcedure(HWND page, UINT message, WPARAM, LPARAM lParam) {
        if (message == WM_INITDIALOG)
            SetWindowLongPtrW(page, DWLP_USER, reinterpret_cast<PROPSHEETPAGEW*>(lParam)->lParam);
        auto* driver = reinterpret_cast<Driver*>(GetWindowLongPtrW(page, DWLP_USER));
        if (message == WM_NOTIFY && reinterpret_cast<NMHDR*>(lParam)->code == PSN_APPLY &&
            driver->onApply)
            driver->onApply();
        return message == WM_INITDIALOG || message == WM_NOTIFY;
    }

    LONG_PTR Call(UINT function, LPARAM first, LPARAM second = 0) {
        return info->pfnComPropSheet(info->hComPropSheet, function, first, second);
    }

    void AddPage() {
        PROPSHEETPAGEW page{};
        page.dwSize = sizeof page;
        page.dwFlags = PSP_DLGINDIRECT;
        page.pResource = bytes.Get();
        page.pfnDlgProc = PageProcedure;
        page.lParam = reinterpret_cast<LPARAM>(this);
        const auto handle = reinterpret_cast<LPARAM>(CreatePropertySheetPageW(&page));
        // The host returns its own handle for the page. It is this value, not the HPROPSHEETPAGE,
        // that selects the start page and deletes pages.
        pages.push_back(Call(CPSFUNC_ADD_HPROPSHEETPAGE, handle));
        EXPECT_GT(pages.back(), 0);
    }

    int pageCount = 2;
    LONG initAnswer = 1;
    std::function<void()> onApply;

    const TemplateBytes bytes = DialogBytes(100, 50);
    PROPSHEETUI_INFO* info = nullptr;
    std::vector<LONG_PTR> pages;
    std::string heard;
};

struct Ending {
    const char* name;
    void (*prepare)(Driver& driver, ScriptedUser& user);
    const char* heard;
    DWORD result;
};

// In the expected texts 0 is INIT, 1 the header, 4 the icon, 3 the result and 2 DESTROY. "0143=12"
// is therefore a sheet that was opened, given result 1 and destroyed.
constexpr Ending kEndings[] = {
    {"OK with a result",
     [](Driver& driver, ScriptedUser& user) {
         driver.onApply = [&] { EXPECT_GT(driver.Call(CPSFUNC_SET_RESULT, 0, CPSUI_OK), 0); };
         user.Do([] {
             EXPECT_EQ(ActivePageIndex(), 1);
             EXPECT_EQ(WindowText(CurrentSheet()), u"Office");
         });
         user.Ok();
     },
     "0143=12", CPSUI_OK},
    {"Cancel", [](Driver&, ScriptedUser& user) { user.Cancel(); }, "0142", CPSUI_CANCEL},
    {"all pages changed while one is applied",
     [](Driver& driver, ScriptedUser& user) {
         driver.onApply = [&] {
             driver.onApply = nullptr;
             // The list is emptied before the deletions, so that AddPage starts a new one.
             for (const LONG_PTR page : std::exchange(driver.pages, {}))
                 EXPECT_GT(driver.Call(CPSFUNC_DELETE_HCOMPROPSHEET, page), 0);
             EXPECT_EQ(PageCount(), 0);
             for (int i = 0; i < 3; ++i) driver.AddPage();
         };
         // Sent as a message because the header asks for a sheet without an Apply button.
         user.Do([] { SendMessageW(CurrentSheet(), PSM_APPLY, 0, 0); });
         user.Do([] {
             EXPECT_EQ(PageCount(), 3);
             EXPECT_TRUE(IsWindowVisible(ActivePage()));
         });
         // No handler has set a result, so the outcome is CPSUI_CANCEL although pages were
         // applied.
         user.Cancel();
     },
     "0142", CPSUI_CANCEL},
    {"no page", [](Driver& driver, ScriptedUser&) { driver.pageCount = 0; }, "02", CPSUI_CANCEL},
    {"a refused INIT", [](Driver& driver, ScriptedUser&) { driver.initAnswer = 0; }, "02",
     CPSUI_CANCEL},
};

TEST(PrintSheetHost, CallsTheDriverFromInitToDestroy) {
    for (const Ending& row : kEndings) {
        SCOPED_TRACE(row.name);
        const ObjectCounts before = CountObjects();
        Driver driver;
        ScriptedUser user;
        // The steps must be queued before the call, which returns only when the sheet has ended.
        row.prepare(driver, user);
        DWORD result = 0;
        EXPECT_EQ(CommonPropertySheetUIW(nullptr, Driver::Callback,
                                         reinterpret_cast<LPARAM>(&driver), &result, u"Office"),
                  driver.initAnswer);
        EXPECT_EQ(driver.heard, row.heard);
        EXPECT_EQ(result, row.result);
        EXPECT_EQ(CountObjects(), before);
    }
}

}  // namespace
