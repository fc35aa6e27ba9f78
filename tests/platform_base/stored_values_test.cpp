// Registry and printer data as the driver reads and writes them.
#include <gtest/gtest.h>

#include <cstring>

#include "platform/machine/handles.h"
#include "platform/machine/last_error.h"
#include "platform/machine/machine.h"
#include "platform/spooler/printer_data.h"
#include "platform/spooler/printer_queues.h"
#include "platform/values/registry.h"
#include "platform/values/value_store.h"

namespace {

// Puts the same bytes into the registry and into a printer's data and compares how the two
// families of calls answer: sizes, short buffers, missing names, refusals and deletion. The
// fixture keeps the shared value store in memory, adds a queue and opens a key and a printer with
// full access. Tests change the machine's faults or the queue's rights after that, so they can
// tell a refused open from a refused write. Numeric answers are Windows error codes: 2 is not
// found, 5 access denied, 6 invalid handle.
constexpr BYTE kStored[] = {1, 2, 3, 4, 5};

class StoredValues : public testing::Test {
protected:
    StoredValues() {
        ValueStore::Shared().UseMemory();
        AddPrinterQueue({.name = u"Office", .port = u"LAN1", .devMode = {}});
        EXPECT_EQ(Create(HKEY_CURRENT_USER, u"SOFTWARE\\Quoris\\Office", &key_), 0);
        // The queue has to exist by now, or there would be nothing to open.
        printer_ = OpenToWrite();
    }
    // Closes what the constructor opened and then counts. A test that opens further handles must
    // close them itself, or it fails here.
    ~StoredValues() override {
        RegCloseKey(key_);
        ClosePrinter(printer_);
        RemovePrinterQueue(u"Office");
        EXPECT_EQ(OpenHandleCount(), 0);
    }

    static LONG Create(HKEY tree, LPCWSTR path, HKEY* opened) {
        return RegCreateKeyExW(tree, path, 0, nullptr, 0, KEY_ALL_ACCESS, nullptr, opened, nullptr);
    }
    static HANDLE OpenToWrite() {
        const PRINTER_DEFAULTSW defaults = {nullptr, nullptr, PRINTER_ALL_ACCESS};
        // Starts as something other than null, so that a null result proves that the failed open
        // has cleared it.
        HANDLE printer = INVALID_HANDLE_VALUE;
        OpenPrinterW(u"OFFICE", &printer, &defaults);
        return printer;
    }

    MachineScope machine_;
    HKEY key_ = nullptr;
    HANDLE printer_ = nullptr;
};

TEST_F(StoredValues, TellTheirSizeAndFitOrNot) {
    ASSERT_EQ(RegSetValueExW(key_, u"Data0", 0, REG_BINARY, kStored, 5), 0);
    ASSERT_EQ(SetPrinterDataExW(printer_, u"Driver", u"Data0", REG_BINARY, kStored, 5), 0u);

    // The families differ in the first row: without a buffer the registry answers success, the
    // printer that there is more data. Both tell the size, 5.
    constexpr struct {
        const char* what;
        LPCWSTR name;
        bool hasBuffer;
        DWORD room;
        DWORD registryAnswer;
        DWORD printerAnswer;
    } kCases[] = {
        {"size asked", u"Data0", false, 0, ERROR_SUCCESS, ERROR_MORE_DATA},
        {"a byte short", u"Data0", true, 4, ERROR_MORE_DATA, ERROR_MORE_DATA},
        {"fits exactly", u"Data0", true, 5, ERROR_SUCCESS, ERROR_SUCCESS},
        {"another case", u"dATA0", true, 9, ERROR_SUCCESS, ERROR_SUCCESS},
        {"missing", u"Data1", true, 9, ERROR_FILE_NOT_FOUND, ERROR_FILE_NOT_FOUND},
    };
    for (const auto& c : kCases) {
        SCOPED_TRACE(c.what);
        // A value that exists tells its size and type even when it doesn't fit. For a missing one
        // the registry leaves both variables alone, while the printer call sets the needed size to
        // 0.
        const bool stored = c.registryAnswer != ERROR_FILE_NOT_FOUND;
        // The filler shows that a failed call writes nothing, not even the four bytes that would
        // fit, and that a successful one stops after the fifth.
        const std::vector<BYTE> untouched(9, 0xEE);
        std::vector<BYTE> expected = untouched;
        // The printer's answer decides for both families, because it is success just where bytes
        // are copied. The registry's is also success when only the size is asked.
        if (c.printerAnswer == ERROR_SUCCESS) std::copy_n(kStored, 5, expected.begin());

        std::vector<BYTE> buffer = untouched;
        DWORD type = 0;
        DWORD size = c.room;
        EXPECT_EQ(DWORD(RegQueryValueExW(key_, c.name, nullptr, &type,
                                         c.hasBuffer ? buffer.data() : nullptr, &size)),
                  c.registryAnswer);
        EXPECT_EQ(size, stored ? 5 : c.room);
        EXPECT_EQ(type, stored ? REG_BINARY : 0);
        EXPECT_EQ(buffer, expected);

        buffer = untouched;
        DWORD needed = 0;
        EXPECT_EQ(GetPrinterDataExW(printer_, u"Driver", c.name, &type,
                                    c.hasBuffer ? buffer.data() : nullptr, c.room, &needed),
                  c.printerAnswer);
        EXPECT_EQ(needed, stored ? 5u : 0u);
        EXPECT_EQ(buffer, expected);
    }
}

TEST_F(StoredValues, EndDeleteLoopsWithTheLastValue) {
    // A loop that deletes until it fails ends only if the second deletion answers 2. The empty
    // name stands for the key's unnamed value.
    for (LPCWSTR name : {u"Preset0", u"Preset1", u""}) {
        RegSetValueExW(key_, name, 0, REG_BINARY, kStored, 5);
        SetPrinterDataExW(printer_, u"Driver", name, REG_BINARY, kStored, 5);
        EXPECT_EQ(RegDeleteValueW(key_, name), 0);
        EXPECT_EQ(RegDeleteValueW(key_, name), 2);
        EXPECT_EQ(DeletePrinterDataExW(printer_, u"Driver", name), 0u);
        EXPECT_EQ(DeletePrinterDataExW(printer_, u"Driver", name), 2u);
    }
    // The unnamed value takes the key itself with it as little as the others do.
    HKEY again = nullptr;
    EXPECT_EQ(RegOpenKeyExW(HKEY_CURRENT_USER, u"software\\quoris\\office", 0, KEY_READ, &again),
              0);
    RegCloseKey(again);
}

TEST_F(StoredValues, LieBelowKeysThatComeAndGo) {
    HKEY user = nullptr;
    // The same tree is reached through this handle and through HKEY_CURRENT_USER: what is made
    // below one is found below the other.
    ASSERT_EQ(RegOpenCurrentUser(KEY_ALL_ACCESS, &user), 0);
    HKEY temporary = nullptr;
    // Paths are joined from parts that may be empty.
    ASSERT_EQ(Create(user, u"SOFTWARE\\Quoris\\\\Temp_7\\", &temporary), 0);
    // The bytes needn't be a string; the value is only there to vanish with its key.
    ASSERT_EQ(RegSetValueExW(temporary, u"QueueName", 0, REG_SZ, kStored, 4), 0);
    RegCloseKey(temporary);

    HKEY parent = nullptr;
    EXPECT_EQ(RegOpenKeyExW(HKEY_CURRENT_USER, u"SOFTWARE\\Quoris", 0, KEY_READ, &parent), 0);
    // Read access to the parent is enough to delete the key, along with the value in it, and to
    // create it again further down.
    EXPECT_EQ(RegDeleteKeyW(parent, u"Temp_7"), 0);
    EXPECT_EQ(RegDeleteKeyW(parent, u"Temp_7"), 2);
    EXPECT_EQ(RegOpenKeyExW(parent, u"Temp_7", 0, KEY_READ, &temporary), 2);
    // The variable still held the handle closed above, so the failed open must have reset it.
    EXPECT_EQ(temporary, nullptr);
    // The key made anew must not bring back the value of its earlier life.
    ASSERT_EQ(Create(parent, u"Temp_7", &temporary), 0);
    EXPECT_EQ(RegQueryValueExW(temporary, u"QueueName", nullptr, nullptr, nullptr, nullptr), 2);
    for (HKEY key : {temporary, parent, user}) RegCloseKey(key);
}

TEST_F(StoredValues, AreRefused) {
    // A copy that isn't null, so that the refusal can be seen to clear it, while key_ stays valid
    // for the destructor.
    HKEY key = key_;
    EXPECT_EQ(Create(HKEY_LOCAL_MACHINE, u"SOFTWARE\\Quoris", &key), 5);
    EXPECT_EQ(key, nullptr);
    // Sets three faults at once: opening the user's tree, one closed key, and writing. key_ was
    // opened before, so the refusal of its write comes from the write itself.
    machine_->registryFaults = {
        .currentUser = true, .keys = {{u"SOFTWARE\\Quoris\\Closed", true}}, .writes = true};
    EXPECT_EQ(RegOpenCurrentUser(KEY_ALL_ACCESS, &key), 5);
    EXPECT_EQ(Create(HKEY_CURRENT_USER, u"software\\quoris\\closed", &key), 5);
    EXPECT_EQ(RegSetValueExW(key_, u"Data0", 0, REG_BINARY, kStored, 5), 5);

    // A key or printer that could not be opened.
    DWORD size = 0;
    // Each call answers a null handle with 6, so code that goes on after a failed open gets an
    // error code every time.
    EXPECT_EQ(RegOpenKeyExW(nullptr, u"x", 0, KEY_READ, &key), 6);
    EXPECT_EQ(Create(nullptr, u"x", &key), 6);
    EXPECT_EQ(RegQueryValueExW(nullptr, u"x", nullptr, nullptr, nullptr, &size), 6);
    EXPECT_EQ(RegSetValueExW(nullptr, u"x", 0, REG_BINARY, kStored, 5), 6);
    EXPECT_EQ(RegDeleteValueW(nullptr, u"x"), 6);
    EXPECT_EQ(RegDeleteKeyW(nullptr, u"x"), 6);
    EXPECT_EQ(RegCloseKey(nullptr), 6);
    EXPECT_EQ(GetPrinterDataExW(nullptr, u"k", u"x", nullptr, nullptr, 0, &size), 6u);
    EXPECT_EQ(SetPrinterDataExW(nullptr, u"k", u"x", REG_BINARY, kStored, 5), 6u);
    EXPECT_EQ(DeletePrinterDataExW(nullptr, u"k", u"x"), 6u);
}

TEST_F(StoredValues, OfAPrinterNeedTheRightToWrite) {
    // The right is checked when a printer is opened: full access is now refused, while an open
    // without wishes is granted but can't write or delete.
    FindPrinterQueue(u"Office")->mayWrite = false;
    EXPECT_EQ(OpenToWrite(), nullptr);
    EXPECT_EQ(GetLastError(), ERROR_ACCESS_DENIED);

    HANDLE reader = nullptr;
    ASSERT_TRUE(OpenPrinterW(u"Office", &reader, nullptr));
    EXPECT_EQ(SetPrinterDataExW(reader, u"Driver", u"Data0", REG_BINARY, kStored, 5), 5u);
    EXPECT_EQ(DeletePrinterDataExW(reader, u"Driver", u"Data0"), 5u);
    EXPECT_TRUE(ClosePrinter(reader));
    EXPECT_FALSE(ClosePrinter(reader));

    // The name must match as a whole; one more letter finds nothing, and the handle is cleared.
    EXPECT_FALSE(OpenPrinterW(u"Offices", &reader, nullptr));
    EXPECT_EQ(reader, nullptr);
}

TEST_F(StoredValues, OfAQueueComeInOneBlock) {
    DWORD needed = 0;
    // The first call only tells the size. The second fills the block with the structure and the
    // data it points to, so those pointers hold only until the block is resized.
    EXPECT_FALSE(GetPrinterW(printer_, 2, nullptr, 0, &needed));
    std::vector<BYTE> block(needed);
    ASSERT_TRUE(GetPrinterW(printer_, 2, block.data(), needed, &needed));
    // A queue without settings yields a null pointer, not an empty structure.
    EXPECT_EQ(reinterpret_cast<PRINTER_INFO_2W*>(block.data())->pDevMode, nullptr);

    PrinterQueue& queue = *FindPrinterQueue(u"Office");
    // Three bytes beyond the public structure must be copied too. The block sized before no longer
    // suffices, so the next call fails and tells the new size.
    queue.devMode.assign(sizeof(DEVMODEW) + 3, 0x5A);
    queue.port = u"LAN2";
    EXPECT_FALSE(GetPrinterW(printer_, 2, block.data(), needed, &needed));
    block.resize(needed);
    ASSERT_TRUE(GetPrinterW(printer_, 2, block.data(), needed, &needed));
    const auto& info = *reinterpret_cast<PRINTER_INFO_2W*>(block.data());
    EXPECT_EQ(std::memcmp(info.pDevMode, queue.devMode.data(), queue.devMode.size()), 0);
    EXPECT_EQ(std::u16string_view(info.pPortName), u"LAN2");

    // Level 5 is another structure with a size of its own, so the size is asked anew.
    EXPECT_FALSE(GetPrinterW(printer_, 5, nullptr, 0, &needed));
    block.assign(needed, 0);
    ASSERT_TRUE(GetPrinterW(printer_, 5, block.data(), needed, &needed));
    const auto& info5 = *reinterpret_cast<PRINTER_INFO_5W*>(block.data());
    EXPECT_EQ(std::u16string_view(info5.pPrinterName), u"Office");
    EXPECT_EQ(std::u16string_view(info5.pPortName), u"LAN2");
}

}  // namespace
