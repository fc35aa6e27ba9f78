// Whatever goes wrong while a sheet opens, is used or closes: everything comes back, and only once.
// The fixture counts.
#include "platform/machine/last_error.h"
#include "tests/support/sheet_fixture.h"

namespace {

// Drives the document and device sheets of the driver, some tests by calling the sheet function
// with a hand-made PROPSHEETUI_INFO, others through Show, which runs a whole sheet. Failures are
// planned on the fixture's control object before the sheet opens, or from a user step while it is
// open. User steps are queued before Show, as Show returns only when the sheet is over. Results
// are judged by return value, last error, UserData and the leak count.
class SheetFailures : public SheetTest {
protected:
    static DOCUMENTPROPERTYHEADER DocumentOf(LPCWSTR printer) {
        DOCUMENTPROPERTYHEADER header{};
        header.cbSize = sizeof header;
        header.pszPrinterName = printer;
        header.fMode = DM_IN_PROMPT;
        return header;
    }
    // Both headers are built, but only the one that fits the sheet is passed on. They can be
    // locals because the call returns after the sheet has closed.
    LONG Show(PFNPROPSHEETUI sheet, LPCWSTR printer = u"Office Colour") {
        DOCUMENTPROPERTYHEADER document = DocumentOf(printer);
        DEVICEPROPERTYHEADER device{sizeof device, 0, nullptr, printer};
        const bool isDocument = sheet == LoadedDriver::DocumentSheet;
        return CommonPropertySheetUIW(
            nullptr, sheet,
            isDocument ? reinterpret_cast<LPARAM>(&document) : reinterpret_cast<LPARAM>(&device),
            nullptr);
    }

    static constexpr PFNPROPSHEETUI kSheets[] = {LoadedDriver::DocumentSheet,
                                                 LoadedDriver::DeviceSheet};
};

TEST_F(SheetFailures, ARefusedSheetSaysWhy) {
    DOCUMENTPROPERTYHEADER header = DocumentOf(u"Office Colour");
    for (const LPCWSTR operation : {u"Load", u"AreCapabilitiesAvailable", u"CreateDevMode"}) {
        SCOPED_TRACE(ToUtf8(operation));
        // Nine planned failures cover repeated calls of the operation; the Reset at the end of the
        // round drops those left over, so the next operation is tested alone.
        control.FailNext(operation, 9);
        PROPSHEETUI_INFO info{};
        EXPECT_EQ(
            driver.Core().DocumentPropertySheets(&info, reinterpret_cast<LPARAM>(&header), 0, 0),
            0);
        EXPECT_EQ(GetLastError(), ERROR_INVALID_DATA);
        EXPECT_EQ(info.UserData, 0u);
        control.Reset();
    }
}

TEST_F(SheetFailures, CallsThatLackTheirRecordAreRefused) {
    DOCUMENTPROPERTYHEADER header = DocumentOf(u"Office Colour");
    for (const WORD reason : {PROPSHEETUI_REASON_INIT, PROPSHEETUI_REASON_GET_INFO_HEADER,
                              PROPSHEETUI_REASON_SET_RESULT, PROPSHEETUI_REASON_GET_ICON}) {
        PROPSHEETUI_INFO info{};
        info.Reason = reason;
        // The header is in place here, so the refusal can only come from the missing lParam.
        info.lParamInit = reinterpret_cast<LPARAM>(&header);
        // Clears the error of the round before, which would otherwise satisfy the check even if
        // this call set none.
        SetLastError(0);
        EXPECT_EQ(LoadedDriver::DocumentSheet(&info, 0), 0) << reason;
        EXPECT_EQ(GetLastError(), ERROR_INVALID_PARAMETER) << reason;
    }
}

TEST_F(SheetFailures, WithoutAPromptThereAreNoPages) {
    DOCUMENTPROPERTYHEADER header = DocumentOf(u"Office Colour");
    header.fMode = 0;
    // The zeroed record already stands for the opening call, as PROPSHEETUI_REASON_INIT is 0.
    PROPSHEETUI_INFO info{};
    EXPECT_EQ(LoadedDriver::DocumentSheet(&info, reinterpret_cast<LPARAM>(&header)), 1);
    EXPECT_EQ(info.UserData, 0u);
}

TEST_F(SheetFailures, ADeviceSheetThatNeverOpenedEndsToo) {
    DEVICEPROPERTYHEADER header{sizeof header, 0, nullptr, u"Office Colour"};
    PROPSHEETUI_INFO info{};
    // The end comes without an INIT before it, so UserData is still zero.
    info.Reason = PROPSHEETUI_REASON_DESTROY;
    info.lParamInit = reinterpret_cast<LPARAM>(&header);
    control.Record();
    EXPECT_EQ(LoadedDriver::DeviceSheet(&info, 0), 1);
    EXPECT_THAT(control.GetCalls(u"SetSheetActive"), testing::ElementsAre(u"SetSheetActive(0)"));
}

TEST_F(SheetFailures, NothingStaysBehind) {
    constexpr LPCWSTR operations[] = {u"CreateDevMode", u"CreateRegistryHandler", u"Realloc",
                                      u"GetPageNode", u"GetLayoutNode"};
    for (const LPCWSTR operation : operations) {
        for (const PFNPROPSHEETUI sheet : kSheets) {
            // One call fails, later and later, until the sheet is closed before its turn.
            int after = 0;
            // The failure is put off by 0, 1, 3, 7 calls and so on. The step also runs after the
            // last round: with no failure at all it ends at 1, with one failing round at 3, which
            // is what the check below tells apart.
            for (bool hasFailed = true; hasFailed; after = 2 * after + 1) {
                SCOPED_TRACE(ToUtf8(operation) + " after " + std::to_string(after));
                control.FailNext(operation, 1, after);
                ScriptedUser hasty;  // may find no sheet
                hasty.Ok();
                Show(sheet);
                // A failure still waiting means the sheet closed before its turn, so the loop can
                // end. It must be asked before Reset clears it.
                hasFailed = !control.HasFailures();
                control.Reset();
                ASSERT_THAT(control.Leaks(), testing::IsEmpty());
            }
            EXPECT_GT(after, 1) << "no call failed";
        }
    }
}

TEST_F(SheetFailures, ASheetWithoutPagesDoesNotOpen) {
    for (const PFNPROPSHEETUI sheet : kSheets) {
        // Refuses page after page, where a single failure would leave the other pages to open.
        control.FailNext(u"GetPageNode", 1000);
        EXPECT_EQ(Show(sheet), 0);
    }
}

// The manager of universal queues can forbid the sheet: it closes before the user sees it.
TEST_F(SheetFailures, ASheetThatTheAgentForbidsClosesByItself) {
    control.Variant(u"u1", u"agent");
    control.Override(u"u1", u"agent@result", u"0");
    // No user step is queued, so nothing here would press OK. The result is 1, unlike the 0 of a
    // sheet that fails to open.
    for (const PFNPROPSHEETUI sheet : kSheets) EXPECT_EQ(Show(sheet, u"Any Printer"), 1);
}

TEST_F(SheetFailures, SheetsEndWithoutTheirPrinter) {
    for (const LPCWSTR operation : {u"Load", u"AreCapabilitiesAvailable"}) {
        for (const PFNPROPSHEETUI sheet : kSheets) {
            // Planned from a user step, so that opening succeeds and only later calls fail.
            user.Do([&] { control.FailNext(operation, 9); });
            user.Ok();
            EXPECT_EQ(Show(sheet), 1);
            control.Reset();
            EXPECT_THAT(control.Leaks(), testing::IsEmpty());
        }
    }
}

}  // namespace
