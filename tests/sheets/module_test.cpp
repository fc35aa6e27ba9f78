// Binding the driver to its host, and letting it go.
#include "platform/xml/dom_interfaces.h"
#include "tests/support/sheet_fixture.h"

namespace {

namespace fs = std::filesystem;

// Binds the driver to a host, releases it and counts the libraries that stay loaded. The fixture's
// tests begin with a driver that is already bound, and call its entry points by name. The last
// test does without the fixture: it loads modules itself against one host, makes a chosen service
// fail and checks that nothing is left over.
class ModuleTest : public SheetTest {
protected:
    BOOL Initialize(ICoreHost* to) { return driver.Call("CoreInitialize", to); }
    BOOL Release() { return driver.Call("CoreRelease"); }
};

TEST_F(ModuleTest, BindsWithOrWithoutItsPictures) {
    const int libraries = LoadedLibraryCount();
    EXPECT_FALSE(Initialize(nullptr));
    EXPECT_TRUE(Initialize(&host)) << "a second time";
    EXPECT_TRUE(Release());
    // One release is enough after two bindings: had the second one loaded the library again, the
    // count would still be the same as at the start.
    EXPECT_EQ(LoadedLibraryCount(), libraries - 1);
    EXPECT_TRUE(Release()) << "nothing left to free";

    // Binding reports failure when this library is gone, but the driver stays usable enough to
    // show its sheet.
    machine->libraries.erase(u"C:\\Drivers\\tormixur.dll");
    EXPECT_FALSE(Initialize(&host));
    user.Cancel();
    EXPECT_FALSE(ShowDocument()) << "a sheet without some of its icons";
    settings.Release();
}

TEST_F(ModuleTest, LogsWhenItsKeySaysSo) {
    EXPECT_THAT(machine->debugOutput, testing::IsEmpty());
    CRegistryHandler(nullptr, nullptr, 0, u"tormix").SetDword(u"DEBUGLOG", 1);
    // The driver is bound from the fixture, so it is released first and then meets the new
    // DEBUGLOG value when it is bound afresh.
    Release();
    Initialize(&host);
    user.Cancel();
    ShowDocument();
    std::u16string log;
    for (const std::u16string& text : machine->debugOutput) log += text;
    for (const LPCWSTR part :
         {u"\tReason: PROPSHEETUI_REASON_DESTROY\n",
          u"=== Function CPage::CreateFeature : (bCreate = FALSE) [Collate] ... OK",
          u"=== Function CPage::CreateButton : [Images] ... Failed (empty destination)"})
        EXPECT_NE(log.find(part), log.npos) << ToUtf8(part);
}

// Whatever fails on the way to the driver's services, nothing of it stays behind.
TEST(ModuleSteps, AreAllTakenBack) {
    const EmptyStore store;
    const MachineScope machine;
    CoreHost host{PROJECT_FOLDER "/host/printers"};
    const HostControl control{host};
    // A module that doesn't exist is never bound. The others are bound, and lose their
    // capabilities when one of the three named calls fails; the last row is the one that succeeds.
    constexpr struct {
        const char* module;
        LPCWSTR failing;
        bool isBound;
        bool hasCapabilities;
    } kCases[] = {
        {"missing.so", u"", false, false},     {"tormixuc.so", u"GetConfigurator", true, false},
        {"tormixuc.so", u"Load", true, false}, {"tormixuc.so", u"CreateDevMode", true, false},
        {"tormixuc.so", u"", true, true},
    };
    HANDLE queue = nullptr;
    OpenPrinterW(u"Office Colour", &queue, nullptr);
    for (const auto& test : kCases) {
        // The inner block ends the lives of the document and the driver before anything is
        // counted. Without it they would still hold their library and objects, and the checks
        // below would fail.
        SCOPED_TRACE(ToUtf8(test.failing) + " of " + test.module);
        {
            const DriverModule driver(host, fs::path(BUILD_FOLDER) / test.module,
                                      PROJECT_FOLDER "/resources");
            ASSERT_EQ(static_cast<bool>(driver), test.isBound);
            if (driver) {
                // The failure is ordered only after the module is bound, so that it strikes while
                // the capabilities are being fetched.
                host.GetJournal().FailNext(test.failing);
                ComPtr<IXMLDOMDocument2> document;
                IPrintTicketCore& tickets = *host.GetCore()->GetPrintTicketCore();
                EXPECT_EQ(
                    SUCCEEDED(tickets.PSGetPrintCapabilities(queue, nullptr, document.Receive())),
                    test.hasCapabilities);
            }
        }
        // The host serves all rows, so every row must end with nothing loaded and nothing leaked,
        // or the rest would be blamed on the next one.
        EXPECT_EQ(LoadedLibraryCount(), 0);
        EXPECT_THAT(control.Leaks(), testing::IsEmpty());
    }
    ClosePrinter(queue);
}

}  // namespace
