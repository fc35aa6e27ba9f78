// Links: what they open, start and print, and what they leave alone.
#include "controls/hyperlink.h"
#include "platform/spooler/print_jobs.h"
#include "platform/spooler/printer_queues.h"
#include "platform/values/registry.h"
#include "tests/support/control_page.h"
#include "tests/support/kit_fixture.h"
#include "tests/support/temporary_folder.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Checks what becomes of a link's target on its way to the system. Plain addresses go through
// MakeWebAddress, and LaunchUrl puts them into the command line that is registered for the
// browser. The LinkTest fixture clicks a real CFHyperLink on a page and reads from the simulated
// machine what the shell was asked to start. Demo pages take another path and are judged by the
// print jobs that come out.
TEST(WebAddresses, AsABrowserTakesThem) {
    const std::u16string longAddress = u"https://x.example/" + std::u16string(2000, u'a');
    const struct {
        std::u16string given;
        std::u16string opened;
    } cases[] = {
        {u"shop.example", u"http://shop.example"},
        {u"HTTPS://shop.example", u"HTTPS://shop.example"},
        {u"https://shop.example/a%20b", u"https://shop.example/a%20b"},
        {u"[fe80::1%12]", u"http://[fe80::1]"},
        {u"http://shop.example/[a]%20b", u"http://shop.example/[a]%20b"},
        {u"http://x/?q=\" -run \"", u"http://x/?q=%22%20-run%20%22"},
        {u"http://x/\r\n", u""},
        {longAddress, longAddress},
    };
    for (const auto& [given, opened] : cases) EXPECT_EQ(MakeWebAddress(given), opened);
}

TEST_F(KitTest, AnAddressGoesToTheRegisteredBrowser) {
    machine->programs[u"C:\\Browser\\b.exe"].function = [](const auto&) { return 0; };
    const std::u16string program = u"\"C:\\Browser\\b.exe\" ";
    HKEY key = nullptr;
    RegCreateKeyExW(HKEY_CLASSES_ROOT, u"http\\shell\\open\\command", 0, nullptr, 0, KEY_ALL_ACCESS,
                    nullptr, &key, nullptr);
    // The first command has a place for the address, so %1 is replaced and -new stays behind it.
    // The second has none, and the address is added as the last argument.
    for (const std::u16string& command : {program + u"-url \"%1\" -new", program + u"-url"}) {
        // The size counts bytes with the terminating null: the characters plus one, times two for
        // UTF-16.
        RegSetValueExW(key, u"", 0, REG_SZ, reinterpret_cast<const BYTE*>(command.c_str()),
                       static_cast<DWORD>(command.size() + 1) * 2);
        LaunchUrl(u"shop.example");
    }
    RegCloseKey(key);
    ASSERT_EQ(machine->programStarts.size(), 2u);
    EXPECT_THAT(machine->programStarts[0].arguments,
                ElementsAre(u"-url", u"http://shop.example", u"-new"));
    EXPECT_THAT(machine->programStarts[1].arguments, ElementsAre(u"-url", u"http://shop.example"));
}

class LinkTest : public KitTest {
protected:
    // What the click opened: file, and parameters if any.
    std::u16string Click(CHyperLinkBase& link) {
        // Otherwise a click that opens nothing would return the start of the case before it.
        machine->shellStarts.clear();
        user.Click(link.GetWindow(), {5, 5});  // the text alone is the link
        user.Run();
        if (machine->shellStarts.empty()) return u"";
        // The last start counts: when the shell refuses an address, the second attempt is the one
        // of interest.
        const ShellStart& start = machine->shellStarts.back();
        return start.parameters.empty() ? start.file : start.file + u" " + start.parameters;
    }
    void TearDown() override {
        // As a mere member the page would be destroyed only after KitTest::TearDown, so it is
        // released here first.
        page.reset();
        KitTest::TearDown();
    }

    std::unique_ptr<ControlPage> page = std::make_unique<ControlPage>();
};

TEST_F(LinkTest, OpensAddressesAndStartsPrograms) {
    CFHyperLink link(&printer);
    link.Create({page->root, GetStockObject(DEFAULT_GUI_FONT)}, {.text = u"Buy supplies"},
                {0, 0, 200, 20}, 1);
    // Static, so that the lambda below can read it without a capture and each case can change it.
    static std::u16string answer;
    const auto ask = [](void*, HWND, LPCWSTR) { return answer; };
    const std::u16string names = std::u16string(u" \"") + printer.GetPrinterName() + u"\" \"" +
                                 printer.GetQueueName() + u"\"";
    // An answer that is a web address replaces the target, while the relative path is ignored and
    // the target stays. A program name gets the module prefix in front and the printer and queue
    // names, in quotes, behind it.
    const struct {
        LPCWSTR target;
        LPCWSTR answer;
        std::u16string opened;
    } cases[] = {
        {u"http://h.example/a.exe", u"", u"http://h.example/a.exe"},
        {u"mon.exe", u"", printer.GetModulePrefix() + std::u16string(u"mon.exe") + names},
        {u"http://h.example", u"https://shop.example/x.exe", u"https://shop.example/x.exe"},
        {u"http://h.example", u"..\\x.exe", u"http://h.example"},
        {u"", u"", u""},
    };
    link.SetTargetCallback(ask, this);
    for (const auto& [target, answered, opened] : cases) {
        answer = answered;
        link.SetHyperLink(target);
        EXPECT_EQ(Click(link), opened);
    }
    EXPECT_TRUE(link.IsVisited());

    // Without a handler for addresses the shell's own one is tried.
    machine->openByShell = [](const ShellStart& start) {
        // ShellExecute reports success by a value above 32. So 2 makes the address itself fail,
        // and 42 lets the rundll32 start succeed.
        return start.file == u"rundll32.exe" ? 42 : 2;
    };
    answer.clear();
    link.SetHyperLink(u"http://h.example");
    EXPECT_EQ(Click(link), u"rundll32.exe url.dll,FileProtocolHandler http://h.example");
}

TEST_F(LinkTest, PrintsTheDemoPageOfUsersWithoutRights) {
    const TemporaryFolder folder;
    folder.Write("demo.prn", "PAGE");
    folder.Write("empty.prn", "");
    // Drive D: shows the temporary folder, so D:\demo.prn is the file written above.
    machine->drives[u'd'] = {folder.Path(), true};
    // The page has to come out even though the user may not write to the queue.
    FindPrinterQueue(printer.GetQueueName())->mayWrite = false;
    CFHyperLink link(&printer);
    link.Create({page->root, GetStockObject(DEFAULT_GUI_FONT)}, {.text = u"Demo page"},
                {0, 0, 200, 20}, 1);
    const struct {
        LPCWSTR file;
        std::size_t jobs;
    } cases[] = {{u"D:\\demo.prn", 1}, {u"D:\\empty.prn", 0}, {u"D:\\missing.prn", 0}};
    // Takes away jobs left from before, so that the first count holds only what the first click
    // printed.
    TakeFinishedJobs();
    for (const auto& [file, count] : cases) {
        link.SetDemoPageFile(file);
        Click(link);
        const std::vector<PrintJob> jobs = TakeFinishedJobs();
        ASSERT_EQ(jobs.size(), count) << ToUtf8(file);
        for (const PrintJob& job : jobs)
            EXPECT_EQ(std::string(job.bytes.begin(), job.bytes.end()), "PAGE");
    }
}

}  // namespace
