// A user in front of the driver's sheets, which the print system opens for a sample printer.
#pragma once

#include "blocks/block_access.h"
#include "core/dev_mode_holder.h"
#include "core/registry.h"
#include "platform/dialogs/dialog_window.h"
#include "platform/scripted_user/queries.h"
#include "platform/scripted_user/steps.h"
#include "platform/spooler/printer_queues.h"
#include "platform/text/text_conversion.h"
#include "platform/windows/window_tree.h"
#include "tests/support/host_fixture.h"
#include "tests/support/loaded_driver.h"

// The field behind a caption.
inline ControlName Field(LPCWSTR caption) {
    return {ToUtf8(caption), [name = ControlName(caption)](HWND root) {
                const HWND found = name.In(root);  // may be a page of that title
                return GetWindow(found == ActivePage() ? name.In(found) : found, GW_HWNDNEXT);
            }};
}

// Of several buttons with the same text: the nearest one before or behind another control of the
// page.
enum class Nearest { Before, Behind };
inline ControlName Button(std::u16string text, Nearest nearest, std::u16string control) {
    return {ToUtf8(text), [=](HWND) {
                HWND found = nullptr;
                bool isBehind = false;
                for (const HWND child : ChildWindows(ActivePage())) {
                    const bool isWanted = WindowText(child) == text;
                    if (isWanted && isBehind) return child;
                    if (isWanted) found = child;
                    if (WindowText(child) != control) continue;
                    if (nearest == Nearest::Before) return found;
                    isBehind = true;
                }
                return HWND{};
            }};
}

class SheetTest : public HostTest {
protected:
    explicit SheetTest(LPCWSTR name = u"c1") : printer(*host.FindPrinter(name)) {
        OpenPrinterW(printer.GetQueueName(), &queue, nullptr);
        before = CountObjects();
    }
    ~SheetTest() { ClosePrinter(queue); }
    void TearDown() override {
        settings.Release();
        EXPECT_EQ(CountObjects(), before);
        EXPECT_FALSE(user.HasSteps());
        HostTest::TearDown();
    }

    // The sheet of a document with these settings, at first the printer's defaults. Answers whether
    // the user pressed OK; the settings are then what the application gets.
    bool ShowDocument(DWORD further = 0) {
        if (!settings) settings.Attach(host.CreateDevMode(&printer, nullptr, true));
        std::vector<BYTE> given(settings->GetSize());
        auto* devMode = reinterpret_cast<DEVMODEW*>(given.data());
        settings->GetDevMode(devMode, settings->GetSize());
        std::vector<BYTE> received(given.size());

        DocumentPropertyHeaderWithState header{};
        header.cbSize = sizeof header;
        header.hPrinter = queue;
        header.pszPrinterName = printer.GetQueueName();
        header.pdmIn = devMode;
        header.pdmOut = reinterpret_cast<DEVMODEW*>(received.data());
        header.cbOut = static_cast<DWORD>(received.size());
        header.fMode = DM_IN_PROMPT | DM_IN_BUFFER | DM_OUT_BUFFER | further;
        DWORD result = 0;
        EXPECT_EQ(CommonPropertySheetUIW(nullptr, LoadedDriver::DocumentSheet,
                                         reinterpret_cast<LPARAM>(&header), &result, u"Settings"),
                  1);
        // Without permission OK only closes the sheet.
        if (!(further & DM_NOPERMISSION)) {
            EXPECT_EQ(header.dwApplyState, result);
        }
        settings.Attach(host.CreateDevMode(&printer, header.pdmOut, false));
        return result == CPSUI_OK;
    }
    WORD Value(DWORD featureId) { return ReadBlock<WORD>(settings.Get(), featureId); }

    LoadedDriver driver{host};
    PrinterConfigurator& printer;
    HANDLE queue = nullptr;
    CDevModeHolder settings;
    ScriptedUser user;
    ObjectCounts before;
};
