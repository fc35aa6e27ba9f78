// Documents sent to a printer as they are.
#include "platform/spooler/print_jobs.h"

#include <gtest/gtest.h>

#include "platform/spooler/printer_queues.h"

namespace {

// Follows a raw document through the spooler: a queue is added, a printer opened on it, a document
// started, written and ended, and the finished job taken out. Calls that come too early or twice
// are tried in between; they must fail and leave the open document as it was.
DWORD Start(HANDLE printer, std::u16string name, std::u16string type) {
    DOC_INFO_1W info = {name.data(), nullptr, type.data()};
    return StartDocPrinterW(printer, 1, reinterpret_cast<BYTE*>(&info));
}

TEST(PrintJobs, CanBeReadOnceTheyEnded) {
    AddPrinterQueue({.name = u"Office", .port = u"LAN1", .devMode = {}});
    // The list of finished jobs outlives a printer handle, so jobs left by others are dropped
    // first.
    TakeFinishedJobs();
    HANDLE printer = nullptr;
    ASSERT_TRUE(OpenPrinterW(u"Office", &printer, nullptr));

    DWORD written = 0;
    EXPECT_FALSE(WritePrinter(printer, "early", 5, &written));
    ASSERT_NE(Start(printer, u"Demo page", u"RAW"), 0u);
    EXPECT_EQ(Start(printer, u"Second at once", u"RAW"), 0u);
    EXPECT_TRUE(WritePrinter(printer, "page", 4, &written));
    EXPECT_EQ(written, 4u);
    EXPECT_TRUE(TakeFinishedJobs().empty());
    EXPECT_TRUE(EndDocPrinter(printer));
    EXPECT_FALSE(EndDocPrinter(printer));
    ASSERT_NE(Start(printer, u"Given up", u"RAW"), 0u);
    // Closing amid a document discards it, which is why one job is found below and not two.
    EXPECT_TRUE(ClosePrinter(printer));

    const std::vector<PrintJob> jobs = TakeFinishedJobs();
    ASSERT_EQ(jobs.size(), 1u);
    EXPECT_EQ(jobs[0].queue, u"Office");
    EXPECT_EQ(jobs[0].name, u"Demo page");
    EXPECT_EQ(jobs[0].dataType, u"RAW");
    EXPECT_EQ(jobs[0].bytes, (std::vector<BYTE>{'p', 'a', 'g', 'e'}));
    RemovePrinterQueue(u"Office");
}

}  // namespace
