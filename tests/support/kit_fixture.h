// The sample printer with every setting, the driver's pictures, and a user.
#pragma once

#include "core/module_state.h"
#include "platform/modules/module_table.h"
#include "platform/scripted_user/queries.h"
#include "platform/scripted_user/steps.h"
#include "platform/scripted_user/window_picture.h"
#include "platform/windows/input.h"
#include "tests/support/host_fixture.h"
#include "tests/support/scripted_page.h"

// Sets up a test on the sample printer and checks that it leaves no objects behind. The
// constructor stops the clock and loads two picture libraries, then counts objects; TearDown drops
// the settings holders and expects the same count. In between, a test takes Settings, puts steps
// in `user` and calls ShowPage, which plays them and returns the reports. TearDown also expects
// that no step is left unplayed.
class KitTest : public HostTest {
protected:
    KitTest() {
        machine->clock.running = false;
        Module().instance = OpenPictures(u"C:\\Drivers\\tormixuc.dll", "module");
        Module().resourceLibrary = OpenPictures(u"C:\\Drivers\\tormixur.dll", "library");
        // The count comes after both libraries are open, so they belong to the baseline; the
        // destructor frees them once TearDown has compared.
        before = CountObjects();
    }
    ~KitTest() {
        FreeLibrary(std::exchange(Module().instance, nullptr));
        FreeLibrary(std::exchange(Module().resourceLibrary, nullptr));
    }
    void TearDown() override {
        // Members live until the destructor, so without these releases their objects would still
        // be counted below.
        defaults.Release();
        scratch.Release();
        EXPECT_EQ(CountObjects(), before);
        EXPECT_FALSE(user.HasSteps());
        HostTest::TearDown();
    }

    HMODULE OpenPictures(LPCWSTR path, const char* folder) {
        machine->libraries[path].resources = std::string(PROJECT_FOLDER "/resources/") + folder;
        return LoadLibraryExW(path, nullptr, LOAD_LIBRARY_AS_DATAFILE);
    }

    // The printer's defaults, with the objects beside them that rules need.
    CDevModeHolder Settings() {
        defaults = CDevModeHolder(host.CreateDevMode(&printer, nullptr, true));
        scratch = CDevModeHolder(host.CreateDevMode(&printer, nullptr, false));
        CDevModeHolder settings(defaults->Clone(defaults.Get(), kPlainCopy));
        settings->SetDefaultDevMode(defaults.Get());
        settings->SetScratchDevMode(scratch.Get());
        return settings;
    }

    // The features on a page. The user's steps come before; then OK is pressed.
    std::vector<std::string> ShowPage(const CDevModeHolder& settings,
                                      const std::vector<DWORD>& features) {
        ScriptedPage page(printer, *settings.Get(), features);
        user.Ok();
        EXPECT_TRUE(page.Run());
        return page.TakeReports();
    }
    void ExpectTip(ControlName control, const std::u16string& text) {
        user.MoveTo(control);
        user.Rest();
        // The check is itself a step: it runs after the mouse has rested, when ExpectTip has long
        // returned, hence the copy of the text.
        user.Do([=] { EXPECT_EQ(ToUtf8(TipNow() ? TipNow()->text : u""), ToUtf8(text)); });
    }

    PrinterConfigurator& printer = *host.FindPrinter(u"c1");
    CDevModeHolder defaults;
    CDevModeHolder scratch;
    ScriptedUser user;
    ObjectCounts before;
};
