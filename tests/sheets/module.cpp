// Binding the driver to its host, and letting it go.
#include "tests/sheets/sheet_fixture.h"

namespace {

// Calls the driver's entry points for binding and release by name, and judges them by their
// results, the number of loaded libraries and the debug output. The fixture has already bound the
// driver, so the library count at the start includes what a release gives back. Afterwards the
// sheet is opened to show how the driver works in the state that is left.
class ModuleTest : public SheetTest {
protected:
    BOOL Initialize(ICoreHost* to) { return driver.Call("CoreInitialize", to); }
    BOOL Release() { return driver.Call("CoreRelease"); }
};

TEST_F(ModuleTest, BindsWithOrWithoutItsPictures) {
    const int libraries = LoadedLibraryCount();
    EXPECT_FALSE(Initialize(nullptr));
    EXPECT_TRUE(Release());
    EXPECT_EQ(LoadedLibraryCount(), libraries - 1);
    EXPECT_TRUE(Release()) << "nothing left to free";

    // Without this library the call reports failure, yet the sheet must still open and close.
    machine->libraries.erase(u"C:\\Drivers\\tormixur.dll");
    EXPECT_FALSE(Initialize(&host));
    user.Cancel();
    EXPECT_FALSE(ShowDocument()) << "a sheet without some of its icons";
    settings.Release();
}

TEST_F(ModuleTest, LogsWhenItsKeySaysSo) {
    EXPECT_THAT(machine->debugOutput, testing::IsEmpty());
    CRegistryHandler(nullptr, nullptr, 0, u"tormix").SetDword(u"DEBUGLOG", 1);
    Initialize(&host);
    user.Cancel();
    ShowDocument();
    // The pieces are joined so that a line is found even when it was written in several parts.
    std::u16string log;
    for (const std::u16string& text : machine->debugOutput) log += text;
    for (const LPCWSTR part :
         {u"\tReason: PROPSHEETUI_REASON_DESTROY\n",
          u"=== Function CPage::CreateFeature : (bCreate = FALSE) [Collate] ... OK",
          u"=== Function CPage::CreateButton : [Images] ... Failed (empty destination)"})
        EXPECT_NE(log.find(part), log.npos) << ToUtf8(part);
}

}  // namespace
