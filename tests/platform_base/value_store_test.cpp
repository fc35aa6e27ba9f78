// The file in which registry and printers keep their values.
#include "platform/values/value_store.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>
#include <thread>

#include "platform/machine/memory.h"
#include "platform/text/wide_format.h"
#include "platform/values/data_protection.h"
#include "tests/support/temporary_folder.h"

namespace {

namespace fs = std::filesystem;

// Tests the value store with real files, down to the error codes it answers: survival of a killed
// writer, two processes at once, permissions, a refused, full or damaged file, and the user's key
// with the data protection built on it. Troubles are provoked for real, by a signal, a size limit
// or overwritten bytes. Standard error is captured where the store must complain exactly once.
// Values are single bytes under their own decimal names, so each can be checked by its number.
class ValueFile : public testing::Test {
protected:
    // Turns the store's error code into a yes or no; number 7 becomes the byte 7 under the name
    // "7".
    static bool WriteNumber(ValueStore& store, std::u16string_view key, BYTE number) {
        return store.Write(u"tree", key, Format(u"%d", number), 3, {&number, 1}) == ERROR_SUCCESS;
    }
    // The code of the read is ignored, since the bytes alone decide.
    static bool HasNumber(ValueStore& store, std::u16string_view key, BYTE number) {
        StoredValue value;
        store.Read(u"tree", key, Format(u"%d", number), value);
        return value.bytes == std::vector<BYTE>{number};
    }

    const TemporaryFolder folder_;
    const fs::path file_ = folder_.Path("data/values.db");
};

TEST_F(ValueFile, KeepsWhatAKilledProcessWasToldIsWritten) {
    int told[2];
    ASSERT_EQ(pipe(told), 0);
    const pid_t writer = fork();
    if (writer == 0) {
        ValueStore store;
        store.UseFile(file_);
        // The pipe carries a number only once the store has confirmed it, so whatever the parent
        // reads counts as a promise.
        for (BYTE number = 0;; ++number)
            if (!WriteNumber(store, u"key", number) || write(told[1], &number, 1) != 1) _exit(1);
    }
    BYTE last = 0;
    while (last < 100) ASSERT_EQ(read(told[0], &last, 1), 1);
    kill(writer, SIGKILL);
    // Waits until the writer is really gone, so the file is opened below as a dead process left
    // it.
    waitpid(writer, nullptr, 0);

    ValueStore store;
    ASSERT_TRUE(store.UseFile(file_));
    for (BYTE number = 0; number <= last; ++number)
        EXPECT_TRUE(HasNumber(store, u"key", number)) << int{number};
    close(told[0]);
    close(told[1]);
}

TEST_F(ValueFile, ServesTwoProcessesAtOnce) {
    // Opens its store inside, after the fork, so the two processes share the file but no open
    // store.
    const auto fill = [this](std::u16string_view key) {
        ValueStore store;
        bool good = store.UseFile(file_);
        for (BYTE number = 0; number < 200; ++number)
            good = WriteNumber(store, key, number) && good;
        return good;
    };
    const pid_t other = fork();
    if (other == 0) _exit(fill(u"other") ? 0 : 1);
    EXPECT_TRUE(fill(u"own"));
    int status = 1;
    waitpid(other, &status, 0);
    EXPECT_EQ(status, 0);

    ValueStore store;
    ASSERT_TRUE(store.UseFile(file_));
    for (BYTE number = 0; number < 200; ++number)
        EXPECT_TRUE(HasNumber(store, u"own", number) && HasNumber(store, u"other", number))
            << int{number};
}

TEST_F(ValueFile, IsReadableByItsUserOnly) {
    ValueStore store;
    ASSERT_TRUE(store.UseFile(file_));
    ASSERT_TRUE(WriteNumber(store, u"key", 1));
    // The key lies in a file of its own beside the database; asking for it here puts it under the
    // same check.
    ASSERT_TRUE(store.GetUserKey());
    int files = 0;
    for (const fs::directory_entry& file : fs::directory_iterator(file_.parent_path())) {
        EXPECT_EQ(file.status().permissions(), fs::perms(0600)) << file.path();
        ++files;
    }
    EXPECT_GT(files, 0);
}

TEST_F(ValueFile, IsDoneWithoutWhenItCannotBeWritten) {
    const fs::path text =
        folder_.Write("text", "This is no database, but a text that somebody else needs.");
    ValueStore store;
    for (const fs::path& file : {text / "values.db", text}) {
        testing::internal::CaptureStderr();
        EXPECT_FALSE(store.UseFile(file));
        // The failure stays on record although reading and writing go on working.
        EXPECT_TRUE(store.HasFailed());
        EXPECT_TRUE(WriteNumber(store, u"key", 1));
        EXPECT_TRUE(HasNumber(store, u"key", 1));
        const std::string said = testing::internal::GetCapturedStderr();
        EXPECT_THAT(said, testing::HasSubstr(file.string()));
        EXPECT_EQ(std::count(said.begin(), said.end(), '\n'), 1);
    }
    EXPECT_EQ(fs::file_size(text), 57u);
}

TEST_F(ValueFile, TellsOnceThatItIsFull) {
    // EXPECT_EXIT runs this in a process of its own, so the limit and the ignored signal end with
    // it. The result leaves as exit code 0 or 1.
    const auto fill = [this] {
        ValueStore store;
        store.UseFile(file_);
        // By default this signal would end the process at the limit; ignored, it lets the write
        // fail with an error that the store can report.
        signal(SIGXFSZ, SIG_IGN);
        // Set after the store was opened: the fresh file fits into 100,000 bytes, a value of
        // 200,000 can't.
        const rlimit full{100'000, 100'000};
        setrlimit(RLIMIT_FSIZE, &full);
        const std::vector<BYTE> large(200'000);
        bool isTold = !store.HasFailed();
        // Both writes must answer the fault, while the pattern below admits a single line: the
        // second failure is silent.
        for (const LPCWSTR name : {u"first", u"second"})
            isTold = isTold && store.Write(u"tree", u"key", name, 3, large) == ERROR_WRITE_FAULT;
        _exit(isTold && store.HasFailed() ? 0 : 1);
    };
    EXPECT_EXIT(fill(), testing::ExitedWithCode(0), "^Settings can't be written to [^\n]*\n$");
}

TEST_F(ValueFile, DoesNotTakeDamageForAMissingValue) {
    constexpr std::size_t kPageSize = 4096;
    ValueStore store;
    ASSERT_TRUE(store.UseFile(file_));
    ASSERT_TRUE(WriteNumber(store, u"key", 1));
    StoredValue value;
    // A missing value is an ordinary answer and doesn't mark the store as failed.
    EXPECT_EQ(store.Read(u"tree", u"key", u"2", value), ERROR_FILE_NOT_FOUND);
    EXPECT_FALSE(store.HasFailed());
    // Lets go of the file before it is damaged, so that the store has to read it afresh.
    store.UseMemory();
    // Overwrites the bytes 4096 to 8191. The first page stays whole, so the file still opens and
    // the damage shows only on reading.
    std::fstream(file_).seekp(kPageSize) << std::string(kPageSize, '\xFF');

    testing::internal::CaptureStderr();
    EXPECT_TRUE(store.UseFile(file_));
    // The value was written above, so "not found" would be a false answer. Asking twice shows that
    // the fault is returned each time but told once.
    for (int time = 0; time < 2; ++time)
        EXPECT_EQ(store.Read(u"tree", u"key", u"1", value), ERROR_READ_FAULT);
    const std::string said = testing::internal::GetCapturedStderr();
    EXPECT_THAT(said, testing::MatchesRegex("[^\n]* are damaged.\n"));
    EXPECT_TRUE(store.HasFailed());
}

// --- The user's key ---

TEST_F(ValueFile, HasOneKeyForAllWhoStartAtOnce) {
    // Each round takes a new file, so the threads compete ten times to create a key.
    for (int round = 0; round < 10; ++round) {
        const fs::path file = folder_.Path(std::to_string(round) + ".key");
        std::optional<UserKey> keys[4];
        {
            // The threads are joined at the end of this block, so all keys are set before they are
            // compared.
            std::vector<std::jthread> starters;
            for (auto& key : keys) starters.emplace_back([&] { key = LoadUserKey(file); });
        }
        ASSERT_TRUE(keys[0]);
        // Loading once more shows that the file holds the same key that the threads were given.
        EXPECT_THAT(keys, testing::Each(LoadUserKey(file)));
    }
}

TEST_F(ValueFile, NeverReplacesAKeyThatItCannotUse) {
    // Three bytes in the place where the store looks for its key. The database itself opens; only
    // the key is refused, and its file keeps its size.
    const fs::path key = folder_.Write("data/values.key", "cut");
    ValueStore store;
    ASSERT_TRUE(store.UseFile(file_));
    testing::internal::CaptureStderr();
    EXPECT_FALSE(store.GetUserKey());
    EXPECT_THAT(testing::internal::GetCapturedStderr(), testing::HasSubstr(key.string()));
    EXPECT_EQ(fs::file_size(key), 3u);
}

TEST_F(ValueFile, OpensProtectedBytesOnlyUnchangedAndWithItsKey) {
    // Gives the text, or nothing if the bytes are refused. The plain bytes are allocated by the
    // call and must be released with LocalFree.
    const auto open = [](std::vector<BYTE> bytes) -> std::optional<std::string> {
        const DATA_BLOB sealed{static_cast<DWORD>(bytes.size()), bytes.data()};
        DATA_BLOB plain{};
        if (!CryptUnprotectData(&sealed, nullptr, nullptr, nullptr, nullptr, 0, &plain)) return {};
        const std::string text(plain.pbData, plain.pbData + plain.cbData);
        LocalFree(plain.pbData);
        return text;
    };
    // The protection calls take no store as an argument; they depend on the shared one, as the
    // switch to memory below shows.
    ASSERT_TRUE(ValueStore::Shared().UseFile(file_));
    BYTE secret[] = {'4', '7', '1', '1'};
    const DATA_BLOB plain{sizeof(secret), secret};
    DATA_BLOB sealed{};
    ASSERT_TRUE(CryptProtectData(&plain, nullptr, nullptr, nullptr, nullptr, 0, &sealed));
    const std::vector<BYTE> bytes(sealed.pbData, sealed.pbData + sealed.cbData);
    LocalFree(sealed.pbData);

    ASSERT_TRUE(ValueStore::Shared().UseFile(file_));  // the next start
    EXPECT_EQ(open(bytes), "4711");
    // Flips the lowest bit of every byte in turn and also cuts the data at every length from 0 to
    // one short of the whole. No part may be changed without notice.
    for (std::size_t i = 0; i < bytes.size(); ++i) {
        std::vector<BYTE> changed = bytes;
        changed[i] ^= 1;
        EXPECT_FALSE(open(changed)) << i;
        EXPECT_FALSE(open({bytes.begin(), bytes.begin() + i})) << i;
    }
    // Without the file its key is out of reach, so even the unchanged bytes stay closed.
    ValueStore::Shared().UseMemory();
    EXPECT_FALSE(open(bytes));
    // Refused attempts must not leave an allocated block behind either.
    EXPECT_EQ(LocalBlockCount(), 0);
}

}  // namespace
